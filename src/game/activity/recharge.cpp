// Rewards for buying gold: in one day, in all, and day after day.
#include <algorithm>
#include "game/activity/sections.h"
#include "game/player/player.h"
#include "gameui/parts/countdown.h"
#include "gameui/parts/event_rows.h"
#include "sc/exchanges.h"

namespace game::activity {

// Shows three recharge events as tabs of one screen. A tab number becomes an event id, and that id
// picks the server record, the row layout and the texts, so the tabs share one path and part ways
// at comparisons with the id. A redraw starts in showTabs, which finds the open events; it then
// either cuts to another tab, which leads to choose and a new claim list, or refreshes the header
// of the current one.
static constexpr View<> actPopView4{"game.activity.ActPopView4"};
static constexpr Id daily = 260, total = 261, days = 262;

static const wire::Sxshuodong& recordOf(Id event) {
    const auto& all = sc::czhuodong();
    return event == daily ? all.day : event == total ? all.total : all.leitian;
}

static std::vector<ClaimRow> rowsOf(Id event) {
    const auto& record = recordOf(event);
    auto rows = claimRows(record.cfg.rwd, record.rwd, record.cons, event == total ? "activity.ljcz" : "activity.xscz");
    for (ClaimRow& row : rows) {
        // claimRows was given this same list, so the lookup is dereferenced with no null check. An
        // id that isn't in cfg.rwd must not get into rows.
        const std::int64_t need = findById(record.cfg.rwd, row.id)->need;
        if (event == total) row.progress = "￥" + row.progress;
        if (event == days) row.title = lang("activity.leitian.title", need, record.cons, need);
    }
    return rows;
}

static ClaimListSpec stepsOf(Id event) {
    const auto showWorth = [event](const Node& box, const ClaimRow& row) {
        // The step is looked up when the row is drawn, not captured, so it follows the current
        // record; a step that has gone gives an empty text.
        const auto* step = findById(recordOf(event).cfg.rwd, row.id);
        if (event == days) box.at("goldFnt").text(step ? toText(step->jiazhi) : "");
        if (event == total && !row.rewards.empty()) box.at("Text_9").text("x" + toText(row.rewards[0].count));
    };
    // These functions outlive the call, so they capture the event by value. Claiming sends 0
    // whichever row was pressed, and a locked row leads to buying gold.
    return {.rows = [event] { return rowsOf(event); },
            .row = event == daily   ? "common/claimRow"
                   : event == total ? "activity/actPopItem4_2"
                                    : "activity/actPopItem4_3",
            .lockedText = lang("activity.noget"),
            .grid = {.perLine = 5, .glows = true, .fill = event == days},
            .claim = [event](Id) { getActRwd(event, 0); },
            .locked = [](Id) { player::goldBuy(); },
            .more = showWorth};
}

namespace {
class ActPopView4 : public Screen {
public:
    ActPopView4();

private:
    void showTabs();
    void draw(Id event) const;
    void choose(Id event);

    TabFM tabs_;
    // Empty until a tab has been chosen for the first time.
    std::optional<ClaimList> steps_;
};
}  // namespace

// Tabs count from 1, so tab 1 gives 260 and tab 3 gives 262. This needs consecutive ids and
// buttons added in the same order.
static Id eventOf(int tab) { return daily + tab - 1; }

ActPopView4::ActPopView4() : Screen("activity.actPopView4") {
    for (const char* button : {"btn1", "btn2", "btn3"}) tabs_.addBtn(at(button));
    tabs_.onCut([this](int tab) { choose(eventOf(tab)); });
    draws([this] { showTabs(); });
}

/// Those of the events that are open close ranks.
void ActPopView4::showTabs() {
    std::vector<int> open;
    const auto buttonOf = [this](std::int64_t tab) { return at("btn" + toText(tab)); };
    for (int tab = 1; tab <= tabs_.getSize(); ++tab) {
        const Node button = buttonOf(tab).visible(entryOf(eventOf(tab)).type == types::recharge);
        if (!button.visible()) continue;
        open.push_back(tab);
        // The new size of open is the slot to fill. With tabs 1 and 3 open, tab 3 is second and
        // takes the laid-out place of btn2. The laid-out place is read because an earlier draw may
        // have moved that button.
        const Point place = buttonOf(std::ssize(open)).laidOut().place;
        button.place(place.x, place.y);
    }
    for (const char* part : {"info", "page"}) at(part).visible(!open.empty());
    if (open.empty()) return;
    // When the chosen tab has closed, the first open one takes over. Otherwise the list and its
    // scroll position stay.
    if (std::ranges::count(open, tabs_.getId()) == 0) tabs_.cut(open.front());
    else draw(eventOf(tabs_.getId()));
}

void ActPopView4::draw(Id event) const {
    const auto& record = recordOf(event);
    const auto& info = record.cfg.info;
    at("info/Text_1")
        .visible(info.id != 0)
        .text(lang("activity.time") + dateRange(info.sTime, info.eTime, DateForm::years));
    at("info/Text_2").visible(info.id != 0 && event == daily).text(lang("activity.brcz", record.cons));
}

void ActPopView4::choose(Id event) {
    draw(event);
    countDown(at("info/Text_3"), {.end = [event] { return endOf(event); }, .key = "activity.endtime"});
    // The row layout depends on the event, so the list is built anew instead of refilled.
    steps_.emplace(*this, "page/listView", stepsOf(event));
    // The scroll node is shared by the tabs and would keep the position of the last one.
    at("page/listView").as<Scroll>().to(0);
}

void addRecharge(Package& package) { package.view<ActPopView4>(actPopView4); }

}  // namespace game::activity
