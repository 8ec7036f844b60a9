/*
 * Asks for a number and passes it to `done`. Without a price a slider chooses it; with one,
 * buttons add or take 1 or 10 and the sum is shown. Both ways end in `CountPicker::set`, which
 * limits the count, stores it and writes the text. `agree` then closes the dialog and reports,
 * unless the price has moved meanwhile.
 */
#include "gameui/parts/count_picker.h"
#include <algorithm>
#include "gameui/icons.h"
#include "gameui/parts/rules.h"
#include "gameui/rich_text.h"
#include "sornmvc/numbers.h"
#include "sornmvc/process.h"

CountSlider::CountSlider(const Site& site, std::string_view group, CountSliderSpec spec)
    : spec_(std::move(spec)), slider_(site.at(group).at("Slider")) {
    // The slider itself runs from 0, and `first` is added on reading: for 3 to 10 its range is 7,
    // and its value 2 means 5.
    slider_.range(std::max<std::int64_t>(0, spec_.last - spec_.first));
    set(spec_.start);
    if (spec_.changed) slider_.onMove([this](std::int64_t value) { spec_.changed(spec_.first + value); });
    slider_.parent().find("minus").onTap([this] { step(-1); });
    slider_.parent().find("plus").onTap([this] { step(1); });
}

void CountSlider::set(std::int64_t count) const {
    // With 3 to 10, a count of 12 becomes 10 and the value 7; a count of 1 gives -2, which is
    // raised to 0 and reads as 3.
    slider_.value(std::max<std::int64_t>(0, std::min(count, spec_.last) - spec_.first));
}

void CountSlider::step(std::int64_t more) const {
    set(count() + more);
    // `set` tells nobody, so a step reports by itself, also when the count was already at its
    // limit.
    if (spec_.changed) spec_.changed(count());
}

static std::string layoutFor(const CountSpec& spec) {
    if (!spec.layout.empty()) return spec.layout;
    return spec.price ? "window.window14" : "window.window5";
}

CountPicker::CountPicker(CountSpec spec) : Dialog(layoutFor(spec)), spec_(std::move(spec)) {
    if (spec_.price) {
        constexpr std::pair<std::string_view, int> steps[] = {{"add", 1}, {"addTen", 10}, {"sub", -1}, {"subTen", -10}};
        for (const auto& [event, more] : steps) on(event, [this, more] { set(count_ + more); });
    } else {
        const auto changed = [this](std::int64_t count) { set(count); };
        // The slider sets its start before it listens for moves, so the picker has to call `set`
        // itself to fill `count_` and the text.
        slider_.emplace(*this, "count", CountSliderSpec{spec_.first, spec_.last, spec_.start, changed});
    }
    on(spec_.price ? "buy" : "b3On", [this] { agree(); });
    drawThing();
    set(spec_.start);
    if (spec_.price) draws([this] { set(count_); });
}

void CountPicker::agree() {
    const auto price = spec_.price ? spec_.price() : price_;
    // If the price went from 20 to 25 since the last drawing, the tap only shows the new sum and
    // the dialog stays. Without a price function both sides are 0 and this passes. A price
    // function that returns nothing closes the dialog without `done`.
    if (price && price != price_) return set(count_);  // he has not read this sum yet
    close();
    if (price && spec_.done) spec_.done(count_);
}

void CountPicker::drawThing() const {
    Thing thing = spec_.thing.id == 0 ? Thing() : getSomeByKindAndId(spec_.thing.kind, spec_.thing.id);
    const bool hasPicture = !spec_.picture.empty() && process().files.exists(spec_.picture);
    if (hasPicture) thing.icon = spec_.picture;
    // A picture of the spec's own, or a dialog without a price, leaves the icon deaf to taps.
    if (!thing.icon.empty()) thingIcon(find("iconBox"), thing).at("btn").touchable(bool(spec_.price) && !hasPicture);
    find("t2").text(spec_.name.empty() ? thing.name : spec_.name);
    find("t3").text(spec_.explain.empty() ? thing.explain : spec_.explain);
}

void CountPicker::set(std::int64_t count) {
    const bool isBounded = !spec_.price || spec_.last > 0;
    // The lower limit is applied last and wins: the count is never below `first`, even if `last`
    // is.
    count_ = std::max(spec_.first, isBounded ? std::min(count, spec_.last) : count);
    if (spec_.price) {
        price_ = spec_.price().value_or(0);
        at("num").text(spec_.line ? spec_.line(count_) : toText(count_));
        at("con/gold_num").text(toText(product(count_, price_)));
        return;
    }
    const std::string line =
        spec_.line ? spec_.line(count_) : lang("bag.useNum") + "#G" + toText(count_) + "#D/" + toText(spec_.last);
    at("numBox").as<RichText>().runs(formatRichText(line, 26));
}

// `last` is 0 by default, which means no limit with a price but nothing to choose from without
// one.
static bool isOnOffer(const CountSpec& spec) { return spec.last >= spec.first || (spec.price && spec.last == 0); }

void askCount(const CountSpec& spec) {
    constexpr Key useMoreView{"game.bag.UseMoreView"}, buySingleView{"game.bag.BuySingleView"};
    if (!isOnOffer(spec)) return;
    showPart<CountPicker>(spec.price ? buySingleView : useMoreView, spec);
}

void askCount(const CountSpec& spec, View<CountSpec> view) {
    if (isOnOffer(spec)) view.show(spec);
}

void useSome(const UseSpec& spec) {
    const auto most = useCount(spec.owned, spec.askFrom, spec.most);
    // No count to ask about: one is used at once, without a dialog.
    if (!most) return spec.use(1);
    askCount({.thing = {.id = spec.item}, .last = *most, .done = spec.use});
}
