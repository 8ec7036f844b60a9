/*
 * Shows three columns from one table that names their nodes and points to the fields with their
 * counter, total and yield. A granted collection is played in steps: upAwards schedules flights
 * and flashes, letFly sends icons from the column's scene to the total, and arrive counts that
 * total up. While a flight holds a copy of flights_, redraws leave the totals alone; the end of a
 * count sets them to what the player owns.
 */
#include "game/huaan/huaan_view.h"
#include "engine/action.h"
#include "game/guide/guide.h"
#include "gameui/chance.h"
#include "gameui/effects.h"
#include "gameui/overseas.h"
#include "gameui/parts/float_text.h"
#include "gameui/pictures.h"
#include "gameui/placing.h"
#include "sornmvc/format.h"

namespace game::huaan {

namespace {

struct Column {
    Id resource;
    const char *number, *name, *total;  // in the names of its nodes
    wire::CdjyNum wire::SC_JyngYing::*counter;
    std::int64_t wire::UserInfo::*owned;
    std::int64_t wire::FourEp::*yield;
    double pause;  // seconds between two flights

    // For silver, path("b") is "column1/b". The callers append the number or the name themselves,
    // which makes "column1/b1" and "column1/txt_coinNum".
    std::string path(const std::string& node) const { return "column" + toText(number) + "/" + node; }
};

constexpr Column columns[] = {
    {silver, "1", "coin", "money", &wire::SC_JyngYing::coin, &wire::UserInfo::coin, &wire::FourEp::e2, 0.25},
    {food, "2", "food", "food", &wire::SC_JyngYing::food, &wire::UserInfo::food, &wire::FourEp::e3, 1},
    {soldiers, "3", "army", "soldier", &wire::SC_JyngYing::army, &wire::UserInfo::army, &wire::FourEp::e4, 1}};

// The table must keep the order of the ids, without gaps: silver, 2, is at index 0 and soldiers,
// 4, at index 2. Any other id would read outside it.
const Column& columnOf(Id resource) { return columns[resource - silver]; }

}  // namespace

HuaanView::HuaanView() : Dialog("jingying") {
    on("jyCoin", jyCoin);
    on("jyFood", jyFood);
    on("jyAmry", jyArmy);
    on("oneKey", oneKey);
    for (Id row = 1; row <= 3; ++row) on("reset" + toText(row), [row] { reset(row); });

    for (const Column& column : columns) {
        // Holds a reference to the counter and reads it at every call, so it gives the present
        // numbers and not those of the time the dialog was built.
        const auto stock = [&counter = sc::jingYing().*column.counter] {
            return Stock{counter.num, counter.max, counter.next};
        };
        counters_.emplace_back(*this, RefillSpec{.stock = stock,
                                                 .act = column.path("b") + column.number,
                                                 .refill = column.path("r") + column.number,
                                                 .text = column.path("txt_") + column.name + "Num"});
    }
    listen(proxy<HuaanProxy>().upAwards, [this] { upAwards(); });
    draws([this] {
        showFavours();
        showColumns();
        // One use is the view's own pointer. A higher count means that a flight is under way, and
        // its total must not jump ahead of the icons.
        if (flights_.use_count() == 1) upUserInfo();
    });
}

void HuaanView::close() {
    constexpr Id afterTheEstate = 6;
    Dialog::close();
    guide::showGuide(afterTheEstate);
}

/// What a look of the residence and his rank bring.
void HuaanView::showFavours() const {
    constexpr Id newYearsEve = 4, oneKeyFrom = 10;
    const bool hasScene = std::ranges::count(sc::user().changjing.list, newYearsEve, &wire::SCJhlist::id) > 0;
    at("haveImg").visible(hasScene);
    at("havetxt").visible(hasScene);
    at("ordinary").visible(!hasScene);
    const bool hasOneKey = sc::user().user.level >= oneKeyFrom;
    at("btn_oneKey").visible(hasOneKey);
    at("txt_oneKey").visible(!hasOneKey);
    changeOneKeyText(body_);
}

void HuaanView::showColumns() const {
    for (const Column& column : columns) {
        const bool isEmpty = (sc::jingYing().*column.counter).num <= 0;
        at(column.path("img_") + column.name).visible(isEmpty);
        at(column.path("txtBtnTip") + column.number).text(lang(isEmpty ? "producing.reset" : "producing.produce"));
        for (const Node& value : at(column.path("values")).children()) value.text(toText(sc::user().ep.*column.yield));
    }
}

void HuaanView::upUserInfo() {
    for (const Column& column : columns) {
        // shown_ is set together with the text, so the next count starts from the number on the
        // screen.
        const std::int64_t owned = shown_[column.resource] = sc::user().user.*column.owned;
        at(column.total).at("txtValue").text(parseNum(owned));
    }
}

// ---- what a collection has brought

void HuaanView::upAwards() {
    for (const Column& column : columns) {
        // Both start anew for each column, so the columns play side by side. Three silver items
        // leave at 0, 0.25 and 0.5 seconds, three of food at 0, 1 and 2; the flashes of a column
        // are a second apart.
        int flights = 0, hits = 0;
        for (const auto& item : sc::msgwin().items)
            if (item.id == column.resource)
                timers.after(column.pause * flights++,
                             [this, item, flight = flights_] { letFly(item.id, item.count, flight); });
        const auto flash = [this, place = at(column.path("scene"))] {
            const Point middle = middleOf(place, effects_);
            const auto effect = effects_.add(animation("baojiEffect")).name("baojiEffect").place(middle.x, middle.y);
            removeAtEnd(playOnce(effect));
        };
        for (const auto& hit : sc::jingYing().win.haoshi)
            if (hit.zyid == column.resource) timers.after(hits++, flash);
    }
}

void HuaanView::letFly(Id resource, std::int64_t count, const std::shared_ptr<void>& flight) {
    using namespace engine;
    // A flight can fall due while the dialog is closing. It then ends here, uncounted.
    if (isClosing) return;
    const Column& column = columnOf(resource);
    const Point from = middleOf(at(column.path("scene")), effects_), to = middleOf(at(column.total), effects_);
    constexpr int icons = 5;
    for (int i = 0; i < icons; ++i) {
        const Point start = from + Point{roll(-80, 80), roll(-50, 50)}, way = to - start;
        std::vector steps{fadeIn(0.3), wait(roll(30, 70) / 100),
                          ease(Curve::sineIn, moveAlong(0.5, {}, way * 0.5f, way))};
        // Five icons fly, but the first alone carries the count; otherwise the total would be
        // counted up five times for one item.
        if (i == 0) steps.push_back(call([=, this] { arrive(resource, count, flight); }));
        steps.push_back(engine::remove());
        const Node icon = effects_.add(picture(getResIconUrl(resource))).name("flying");
        icon.place(start.x, start.y).opacity(0).run(inTurn(std::move(steps)));
    }
}

/// The end of another count may have told of it already, and no total tells of more than he owns.
void HuaanView::arrive(Id resource, std::int64_t count, const std::shared_ptr<void>& flight) {
    const Column& column = columnOf(resource);
    std::int64_t& shown = shown_[resource];
    // With 1000 shown and 1200 owned, two items of 100 take the total to 1100 and then to 1200.
    // Had the first count ended before the second item arrived, upUserInfo would have put 1200 in
    // shown, and more would be 0.
    const std::int64_t more = std::min(count, sc::user().user.*column.owned - shown);
    addNumEffect(at(column.total).at("txtValue"), shown, more, [this, flight] { upUserInfo(); });
    shown += more;  // the next one may arrive while this one is still being counted
    floatText(at(column.total), "+" + toText(count), {.points = 36, .from = 36, .rising = 0.5},
              getResIconUrl(resource));
}

}  // namespace game::huaan
