/*
 * Runs the screen of every boss festival, with the differences between them taken from a Look and
 * the state from game/activity. A tool played in the tool box goes out through newActPlay with the
 * current stage, and the doAction that comes back starts the animation of the look. To that script
 * the screen adds its own steps, which redraw the bar, float the awards and end the busy state.
 * Apart from hits, refill draws everything from the festival's state, and the stage it works out
 * is the one sent with the next tool. At the start, init registers the views and ties the opening
 * of a festival to the view its look names.
 */
#include "game/festivalBoss/festivalBoss.h"
#include <algorithm>
#include <set>
#include "game/activity/activity.h"
#include "game/festivalBoss/looks.h"
#include "gameui/dialog.h"
#include "gameui/effects.h"
#include "gameui/parts/marquee.h"
#include "gameui/parts/prizes.h"
#include "gameui/switches.h"
#include "gameui/text_values.h"
#include "gameui/twilight.h"
#include "sc/boss_festivals.h"
#include "sornmvc/process.h"

namespace game::festivalBoss {

using activity::ActivityProxy, activity::Festival, activity::festival;
namespace festivals = activity::festivals;

// Two festivals have an end of sale of their own, and a next of 0 means that it has passed. For
// the others the answer is false, so refill leaves their shop and charge buttons visible.
static bool isSaleOver(Id event) {
    if (event == festivals::arborDay) return sc::zshuodong().cfg.cd.next == 0;
    return event == festivals::foolsDay && sc::baixi().cfg.cd.next == 0;
}

// Festivals that share the dot read one common flag; the others ask their own state whether a
// recharge reward can be claimed.
static bool canCharge(Id event) {
    return festivals::sharesDot(event) ? proxy<ActivityProxy>().canActCharge : festival(event).canClaimRecharge();
}

namespace {
class FestivalView : public Screen {
public:
    FestivalView(const Look& look, Id event);

private:
    double share() const;  // of the target, in per cent
    // A target with health is done at 0 or below, one that is filled at 100 per cent or above. The
    // chest, the bar and the story at the opening all hang on this test.
    bool isFinished() const { return look_.isHealth ? festival(event_).boss <= 0 : share() >= 100; }
    std::vector<Tool> tools() const;
    Texts log() const;
    void addButtons();
    void refill();
    void showBar() const;
    void showTarget();
    void hit(Id tool, Id stage);
    void tellIfEarly() const;

    // A reference suffices because lookOf returns a row of a static table, which outlives every
    // view.
    const Look& look_;
    const Id event_;
    // Set by showTarget while the festival runs. Once the target is finished it keeps its last
    // value.
    Id stage_ = 1;
    const Node charge_ = find("chargeBtn");  // not everywhere
    Busy busy_{*this, {"gBack/useBt"}};
    // Members are initialised in the order of declaration, so look_ and event_ must stay above
    // this one, which reads event_ at once for kept. The pointer into useId stays valid while
    // other festivals are added, since a std::map does not move its elements. It also lets the
    // chosen tool survive the closing of the screen.
    ToolBox tools_{*this,
                   "gBack",
                   {.tools = [this] { return tools(); },
                    .showsNone = false,
                    .play = [this](Id tool, int) { activity::newActPlay(event_, tool, stage_); },
                    .kept = &proxy<FestivalBossProxy>().useId[event_],
                    .tapped = [this] { tellIfEarly(); }}};
};

// A view is opened with the event alone, so the choice between the two looks has to be part of the
// type.
template <bool ForReview> struct FestivalOf : FestivalView {
    explicit FestivalOf(Id event) : FestivalView(lookOf(event, ForReview), event) {}
};
}  // namespace

FestivalView::FestivalView(const Look& look, Id event) : Screen(look.layout), look_(look), event_(event) {
    changeTextContent(find("Text_14"), "arborday.tips");  // an edition may word it otherwise
    runLines(at("racePanel"), {.lines = [this] { return log(); }});
    addButtons();
    draws([this] { refill(); });
    // The story waits for the next turn of the timers, when this constructor is done. The handler
    // holds the event and not the view.
    if (!isFinished()) timers.after(0, [event] { activity::openstory(event); });
    listen(proxy<ActivityProxy>().doAction, [this](Id tool, Id stage) { hit(tool, stage); });
}

void FestivalView::addButtons() {
    // A local copy lets the handlers capture the id by value without holding on to the view.
    const Id event = event_;
    repeatScale(at("pros").onTap([event] { activity::openActShopView(event); }));
    at("rank").onTap([event] { activity::forNewRanMes(1, event); });
    at("scoreBt").onTap([event] { activity::openExcView(event); });
    at("rankBt").onTap([event] { activity::openRewardView(event); });
    at("finish/baoxiang").onTap([event] { activity::getActBossRwd(event); });
    charge_.onTap([event] { activity::actChargeView.show(event); });
}

// With 30 left of 120 the share is 25. For a target with health that is what remains, for the
// others what has been filled.
double FestivalView::share() const {
    const Festival state = festival(event_);
    return percent(state.boss, state.bossFull, look_.isHealth ? 0 : 100);
}

std::vector<Tool> FestivalView::tools() const {
    const Festival state = festival(event_);
    std::vector<Tool> tools;
    // The ids run on from the first: 256 gives 256 to 259.
    for (Id id = look_.firstTool; id < look_.firstTool + toolCount; ++id) {
        const Thing thing = getSomeByKindAndId(1, id);
        Tool tool{.id = id, .name = thing.name, .picture = thing.icon};
        if (const auto* held = findById(state.bag, id)) tool.count = held->count;
        // Several rows of the shop may sell the same tool; the largest max becomes its cap.
        for (const auto& row : state.shop)
            if (look_.showsCap && row.items.id == id) tool.most = std::max(tool.most, row.max);
        // The size before push_back is the index of this tool, so the third tool takes its name
        // from the third row of the shop. When the shop has fewer rows, the name of the thing
        // stays.
        if (const auto slot = tools.size(); look_.namesFromShop && slot < state.shop.size())
            tool.name = prizeName({state.shop[slot].items.kind, state.shop[slot].items.id});
        tools.push_back(tool);
    }
    return tools;
}

Texts FestivalView::log() const {
    Texts lines;
    for (const auto& use : festival(event_).rwdLog)
        lines.push_back(lang(look_.log, use.name, prizeName({.id = use.uitem}), prizeName({.id = use.item})));
    return lines;
}

void FestivalView::refill() {
    const Festival state = festival(event_);
    const wire::XgScore& score = state.score;
    at("datetxt").text(eventDates(state.info, look_.dates));
    at("timetxt").text(lang("activity.timetips", state.playTime.startTime, state.playTime.endTime));
    at("curScore").text(lang("activity.newactc", score.score));
    at("totalScore").text(lang("activity.newactt", score.hdscore));
    charge_.visible(!isSaleOver(event_)).find("imgRed").visible(canCharge(event_));
    at("pros").visible(!isSaleOver(event_));
    greyAfter(state.info.eTime, at("gBack/useBt"));
    showTarget();

    const Node finish = at("finish").visible(isFinished());
    // A kill_rwd of 0 means that the chest has not been opened yet. Exactly one of the closed and
    // the open chest is visible.
    finish.at("baoxiang").visible(score.kill_rwd == 0);
    finish.at("open").visible(score.kill_rwd != 0);
    finish.at("rwdImg").visible(!look_.finish.empty());
    if (!look_.finish.empty()) finish.at("rwdImg/rwdTxt").text(lang(look_.finish));
}

void FestivalView::showBar() const {
    const bool isOver = isFinished();
    // A finished target shows its exact end and not the share, so a last hit that overshoots, to
    // 104 per cent or to -5 health, still reads 100% or 0%.
    const double shown = !isOver ? share() : look_.isHealth ? 0 : 100;
    const Node bar = at("loadingBg");
    bar.at("loadingBar").as<Bar>().percent(shown);
    bar.at("progressText").text(isOver ? toText(shown) + "%" : percentText(shown));
}

void FestivalView::showTarget() {
    const bool isOver = isFinished();
    showBar();
    at("loadingBg").visible(!isOver || look_.keepsBar);
    showSoftly(at("gBack"), !isOver);  // all that follows, too
    find("lanBg").visible(!isOver);    // a target that leaves
    find("feast").visible(isOver);     // and those who remain
    if (isOver) return;
    stage_ = stageOf(event_, share());
    // The namespace is needed, because the member of the same name hides the function that changes
    // the picture.
    festivalBoss::showTarget(body_, event_, stage_, false);
}

// The slot is the distance from the first tool: with 256 as the first, tool 258 has slot 2. A tool
// from outside the four gets the last slot, 3, which keeps the slot within the table of movements
// in blow.
void FestivalView::hit(Id tool, Id stage) {
    const bool isOurs = tool >= look_.firstTool && tool < look_.firstTool + toolCount;
    Script script = look_.hit({body_, tools_, event_, tool, isOurs ? tool - look_.firstTool : toolCount - 1, stage});
    script.steps.push_back({script.floatAt, [this] { showBar(); }});  // before it flees
    script.steps.push_back({script.floatAt, floatAwards, Keep::onTime});
    // The busy state begins now, while the list is being built. What start returns is run at the
    // end of the script and closes it.
    script.steps.push_back({script.end, busy_.start()});
    play(*this, std::move(script.steps));
}

// This is a hint and no barrier: nothing is returned to the tool box.
void FestivalView::tellIfEarly() const {
    const bool isEarly = process().loop.clock().second() < festival(event_).info.sTime;
    if (isEarly && look_.tellsStart) tip(lang("activity.opentips"));
}

void init(Package& package) {
    std::set<std::string_view> known;
    for (const Look& look : looks()) {
        // Two looks may name one view, as the beast and the truant do outside review. The first
        // registers it for both, and lookOf finds the right row by the event when the view is
        // opened.
        if (!known.insert(look.view).second) continue;
        if (look.isForReview) package.view<FestivalOf<true>>(View<Id>{look.view});
        else package.view<FestivalOf<false>>(View<Id>{look.view});
    }
    activity::onInfo(activity::types::bossFestival,
                     [](Id event) { View<Id>{lookOf(event, isSwitchedOn("isProForCheck")).view}.show(event); });
}

}  // namespace game::festivalBoss
