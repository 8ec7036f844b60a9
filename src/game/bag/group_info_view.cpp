/*
 * Shows one recipe with its materials and lets the player choose how many to make. Each draw runs
 * refill, which reads the recipe and the stock anew and sets most_, the upper end of the slider;
 * make then relies on both before it sends the group command. The recipe is fetched through
 * recipe() every time, because a reply may replace or remove it.
 */
#include "game/bag/group_info_view.h"
#include "gameui/icons.h"
#include "gameui/parts/countdown.h"

namespace game::bag {

static void fillMaterial(const Node& box, const Reward& need) {
    const auto has = owned(need.id);
    setThing(box.at("icon/box"), getSomeByKindAndId(1, need.id));
    const Node text = box.at("need").text(lang("bag.groupNeed", has, need.count));
    // Long texts shrink to fit and short ones are not enlarged. In a box 132 wide, a text of 160
    // is scaled to 120 / 160 = 0.75, and one of 80 stays at 1.
    text.scale(std::min(1.0f, (box.size().w - 12) / text.size().w));
    text.colour(has < need.count ? "crimson" : "pine");
}

static std::optional<std::int64_t> endOf(const Recipe* recipe) {
    return recipe && recipe->limit ? std::optional(recipe->limit->outTime) : std::nullopt;
}

GroupInfoView::GroupInfoView(Id product)
    : Dialog("window.window9"), product_(product), needs_(*this, "needs", "item/material", fillMaterial) {
    // An item that the table lacks leaves the fields blank.
    const Thing thing = bag_.getThingById(product).value_or(Thing());
    thingIcon(at("iconBox"), {.icon = thing.icon}).at("btn").touchable(false);
    at("name").text(lang("bag.name", thing.name));
    at("explain").text(thing.explain);
    on("make", [this] { make(); });
    countDown(at("time"), {.end = [this] { return endOf(recipe()); }, .over = "", .extra = 0});
    draws([this] { refill(); });
}

void GroupInfoView::refill() {
    constexpr std::int64_t unbounded = 9999;  // as far as a slider goes
    // The recipe may be gone after a reply; there is nothing left to show then.
    if (!recipe()) return close();
    const auto& limit = recipe()->limit;
    at("limit").text(limit ? lang("bag.hcMax", limit->buyCount, limit->totalBuyCount) : "");
    at("time").visible(limit.has_value());
    needs_.show(recipe()->need);

    // The old slider is read before most_ changes and before emplace destroys it. Above 0, most_
    // also tells that an earlier run has made one.
    const auto start = most_ > 0 ? slider_->count() : 1;  // what he has chosen outlasts a change of his stock
    const auto enough = bag_.enoughFor(*recipe()).value_or(unbounded);
    // With 5 left on offer and material for 3 this gives 3; an offer with 0 left gives 0. Without
    // a limit the material alone decides.
    most_ = limit ? std::clamp<std::int64_t>(limit->buyCount, 0, enough) : enough;
    const auto showCount = [this](std::int64_t count) { at("count").text(toText(count)); };
    slider_.emplace(*this, "slider", CountSliderSpec{.first = 0, .last = most_, .start = start, .changed = showCount});
    showCount(slider_->count());
    // The colour speaks of the material only, so a sold-out offer can still be in pine.
    at("count").colour(enough > 0 ? "pine" : "blood");
    at("most").text("/" + toText(most_));
}

void GroupInfoView::make() const {
    if (!recipe()) return;
    // Being sold out is named before a lack of material if both hold. This test also guards the
    // next line: most_ differs from 0 only once refill has made the slider.
    if (most_ == 0) return tip(lang(recipe()->isSoldOut() ? "hecheng.tip2" : "hecheng.tip"));
    if (slider_->count() == 0) return tip(lang("hecheng.tip1"));
    group(product_, slider_->count());
}

}  // namespace game::bag
