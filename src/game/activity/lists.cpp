// Events that share one icon: those against time, the races, and those across servers.
#include <algorithm>
#include "game/activity/sections.h"
#include "game/crossclose/crossclose.h"
#include "game/crossshili/crossshili.h"
#include "game/crossyamen/crossyamen.h"
#include "gameui/dialog.h"
#include "gameui/list.h"
#include "gameui/parts/countdown.h"
#include "gameui/parts/part.h"

namespace game::activity {

// Fills the windows that gather several events under one icon. Two of them are the same EventList,
// built for one event type each, whose entries lead on to getActInfo. The third, ActView9, picks
// its entries by id, draws each with the phase it is in now, and opens the window of the matching
// game module. addLists ties event types to windows, and both cross-server types lead to ActView9.
constexpr ArtPaths getActBgUrl{"activity/*/bg*.jpg"};  // activity background

static constexpr View<> actView2{"game.activity.ActView2"}, actView3{"game.activity.ActView3"};
using types::crossHall, types::crossRaces, types::limited;

// A race differs from the rest in two ways: its dates are given to the hour, and its countdown has
// a label text.
static void fillEvent(const Node& box, const wire::Shdallinfo& event) {
    const bool isRace = event.type == types::races;
    box.at("bg").image(getActBgUrl(event.type, event.id));
    box.at("sign").image(getActSignUrl(event.id));
    box.at("titleImg").image(getActTitleUrl(event.type, event.id));
    box.at("time").text(dateRange(event.sTime, event.eTime, isRace ? DateForm::hours : DateForm::days));
    box.at("imgRed").visible(event.news > 0);
    countDown(box.at("ltime"), {.end = fixedEnd(event.cd.next), .key = isRace ? "activity.acting" : ""});
}

namespace {
// The type number becomes part of the layout's name, so using this for another type needs a layout
// named to match.
template <Id Type> class EventList : public Screen {
public:
    EventList() : Screen("activity.actView" + toText(Type)) {
        list_.on("open", [](const wire::Shdallinfo& event) { getActInfo(event.id, event.type); });
        draws([this] { refill(); });
    }

private:
    void refill() { showOrEmpty(list_, proxy<ActivityProxy>().openActivities(Type)); }

    List<wire::Shdallinfo> list_{*this, "listView", "activity/actItem2", fillEvent};
};

// ---- across servers

struct Phase {
    // The last second that still belongs to the phase, since phaseOf compares with <=.
    std::int64_t end;
    const char* title;
};
}  // namespace

/// After the last one that one stays.
static Phase phaseOf(const wire::Shdallinfo& event) {
    // Both tables must stay in order of time, because the first phase that has not ended is taken.
    const Phase ofHall[] = {{event.yueTime, "crossyamen.state1"},
                            {event.yushowTime, "crossyamen.state2"},
                            {event.eTime, "crossyamen.state3"},
                            {event.showTime, "crossyamen.state4"}};
    const Phase ofRace[] = {{event.yueTime, "crossyamen.pre_counttime"},
                            {event.eTime, "crossyamen.end_counttime"},
                            {event.showTime, "crossyamen.reward_counttime"}};
    const auto phases = event.id == races::crossHall ? std::span<const Phase>(ofHall) : ofRace;
    // With ends at 100, 200, 300 and 400, a clock at 200 still gives the second phase and one at
    // 201 gives the third.
    const auto running = std::ranges::find_if(phases, [](Phase one) { return proxy<ServerClock>().second <= one.end; });
    return running == phases.end() ? phases.back() : *running;
}

static void fillCrossEvent(const Node& box, const wire::Shdallinfo& event) {
    using namespace races;
    const std::string folder = "assetsRes/res/crossshili/";
    const std::string picture = event.id == crossPower ? "2" : event.id == crossIntimacy ? "3" : "hall";
    box.at("content").image(folder + picture + ".jpg");
    // The title of crossPower has no number in its file name; the others add their event id.
    box.at("imgTitle").image(folder + (event.id == crossPower ? "title" : "title" + toText(event.id)) + ".png");
    box.at("sign").image(getActSignUrl(event.id));
    box.at("tip").text(lang("crossyamen.actTime") + dateRange(event.sTime, event.eTime, DateForm::days));
    // Box and event are captured by value, since the countdown goes on using this function after
    // fillCrossEvent has returned.
    const auto showPhase = [box, event](std::int64_t) {
        constexpr float gap = 8;
        const Node title = box.at("timeTitle").text(lang(phaseOf(event).title));
        // Titles differ in width from phase to phase, so the time is moved to stand right behind
        // the current one: a title at x 20 that is 100 wide puts it at 128.
        box.at("timeContent").place(title.place().x + title.size().w + gap, title.place().y);
    };
    // The end is a function, so once a phase is over the countdown can go on to the end of the
    // next one.
    countDown(box.at("timeContent"), {.end = [event] { return phaseOf(event).end; }, .look = showPhase});
}

namespace {
class ActView9 : public Dialog {
public:
    ActView9() : Dialog("crossyamen.crossActivityView") {
        // refill lets in three ids only, so the last branch stands for crossIntimacy.
        list_.on("enter", [](const wire::Shdallinfo& event) {
            if (event.id == races::crossHall) crossyamen::enterCrossYamen();
            else if (event.id == races::crossPower) crossshili::raceKeys.showView();
            else crossclose::raceKeys.showView();
        });
        draws([this] { refill(); });
    }

private:
    void refill() {
        std::vector<wire::Shdallinfo> events;
        // The order of this list is the order on the screen.
        for (const Id id : {races::crossHall, races::crossPower, races::crossIntimacy}) {
            const auto& event = entryOf(id);
            // An entry must carry the type that belongs to its id, and its showTime must pass the
            // time check, or it is left out.
            if (event.type == (id == races::crossHall ? crossHall : crossRaces) &&
                ActivityProxy::isInTime(event.showTime))
                events.push_back(event);
        }
        showOrEmpty(list_, std::move(events));
    }

    List<wire::Shdallinfo> list_{*this, "listView", "crossyamen/itemCrossActivity", fillCrossEvent};
};
}  // namespace

void addLists(Package& package) {
    package.view<EventList<limited>>(actView2);
    package.view<EventList<types::races>>(actView3);
    package.view<ActView9>(actView9);
    onOpen(limited, [] { actView2.show(); });
    onOpen(types::races, [] { actView3.show(); });
    for (const Id type : {crossHall, crossRaces}) onOpen(type, [] { actView9.show(); });
}

}  // namespace game::activity
