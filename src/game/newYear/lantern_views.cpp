// Flour and filling are handed in, for points of one's own and for the steps of the union.
#include <cmath>
#include "game/activity/activity.h"
#include "game/newYear/newYear.h"
#include "gameui/effects.h"
#include "gameui/parts/marquee.h"
#include "gameui/parts/milestones.h"
#include "gameui/parts/prizes.h"
#include "gameui/parts/reward_dialog.h"
#include "gameui/parts/rules.h"
#include "gameui/parts/speech_bubble.h"
#include "gameui/parts/steps.h"
#include "gameui/parts/tool_box.h"
#include "gameui/rich_text.h"
#include "sc/events.h"
#include "sornmvc/format.h"

namespace game::newYear {

static const wire::Syuanxiaohd& pot() { return sc::yxhuodong().yuanxiao; }

// ToolBox gets this function rather than a finished list, so each call reads the current stock of
// flour and filling from pot().
static std::vector<Tool> tools() {
    const Thing first = getSomeByKindAndId(1, flourItem), second = getSomeByKindAndId(1, fillingItem);
    return {{flour, first.name, first.icon, pot().hasmf}, {filling, second.name, second.icon, pot().hasxl}};
}

static Texts givers() {
    Texts lines;
    // Two texts share the same placeholders: name, number, prizes. Whatever is not flour takes the
    // text for filling.
    for (const auto& giver : sc::yxhuodong().yxzmd)
        lines.push_back(lang(giver.type == flour ? "activity.yxzmd1" : "activity.yxzmd2", giver.name, giver.num,
                             prizeText(prizesOf(giver.list))));
    return lines;
}

// A step is reached at exactly its jifen: if it asks for 500, then 499 leaves it locked and 500
// makes it ready. Payment is not marked here; PreRwdView works that out from the number of ready
// steps.
static std::vector<Milestone> unionSteps() {
    std::vector<Milestone> boxes;
    for (const auto& step : pot().cfg.crwd)
        boxes.push_back({.id = step.id,
                         .need = static_cast<double>(step.jifen),
                         .state = pot().clubCons >= step.jifen ? Claim::ready : Claim::locked});
    return boxes;
}

/// The chests behind the union, and its share of the way to the next.
static double unionPosition() {
    // The whole part counts the steps passed, the fraction is the way to the next. With steps at
    // 100 and 300, a score of 50 gives 0.5, 100 gives 1, 200 gives 1 + 100/200 = 1.5, and 300 or
    // more gives 2. This relies on crwd listing its steps by rising jifen.
    const auto boxes = unionSteps();
    const auto score = static_cast<double>(pot().clubCons);
    if (boxes.empty() || score <= 0) return 0;
    std::size_t passed = 0;
    while (passed < boxes.size() && boxes[passed].need < score) ++passed;
    // Has to come before boxes[passed] is read: beyond the last step the loop ends with passed
    // equal to boxes.size(), which is no valid index.
    if (score >= boxes.back().need) return static_cast<double>(boxes.size());
    const double from = passed == 0 ? 0 : boxes[passed - 1].need;
    return static_cast<double>(passed) + (score - from) / (boxes[passed].need - from);
}

/// A chest stands in the middle of its share of the bar; farther along, the bar runs a little ahead.
static double unionFill() {
    const double position = unionPosition(), all = static_cast<double>(pot().cfg.crwd.size());
    // The ends are settled apart, because the subtraction below would leave the bar short of full
    // even with the last step reached.
    if (position <= 0 || position >= all) return position > 0 ? 100 : 0;
    // The part of a step taken off shrinks from 1/2 to 1/2.5, 1/3 and 1/3.5. Position 1 of 5 fills
    // 0.5 of 5 shares; position 4 of 12 fills 3.6 of 12.
    const double lag = position < 4 ? 2 : position < 8 ? 2.5 : position < 10 ? 3 : 3.5;
    return percent(position - 1 / lag, all);
}

// Rounded down, so the list moves on when a step is reached and rests while the score climbs
// between two.
static double unionScroll() { return percent(std::floor(unionPosition()), static_cast<double>(pot().cfg.crwd.size())); }

// Ten at once open a dialog whose button hands in ten more of the same tool. For other counts the
// prizes float by, and won is not used.
static void showPrizes(Id tool, Id count, const std::vector<Reward>& won) {
    if (count != 10) return floatAwards();
    activity::showComPreRwd(
        {.rewards = won, .again = [=] { yxUpPlay(tool, count); }, .btnTxt = lang("activity.tenMore")});
}

// An id that names no step gives an empty spec instead of reading through a null pointer.
static RewardDialogSpec previewOf(Id id) {
    const auto* step = findById(pot().cfg.crwd, id);
    if (!step) return {};
    return {.text = lang("activity.yxtip", step->jifen), .rewards = rewards(step->items)};
}

namespace {
// A tap on a tool sends yxUpPlay; the command asks the server, and its answer comes back through
// NewYearProxy::handedIn to handIn, which plays the flight and then shows the prizes. The totals
// are redrawn by refill, apart from that.
class LanternView : public Screen {
public:
    explicit LanternView(Id event);

private:
    void refill() const;
    void handIn(Id tool, Id count);

    const Node bubble_ = at("dlgImgF");
    ToolBox tools_{*this, "gBack", {.tools = tools, .uses = {1, 10}, .play = yxUpPlay}};
    // The functions are called for fresh values, so the chests follow clubCons without a copy kept
    // here. Tapping one runs showComRwd, which addLanterns ties to ComTaskRwdView.
    Milestones steps_{*this,
                      "rwdListView",
                      {.boxes = unionSteps,
                       .value = [] { return static_cast<double>(pot().clubCons); },
                       .percent = unionFill,
                       .inView = 5,
                       .scroll = unionScroll,
                       .look = showComRwd}};
};

struct PreRwdView : Dialog {
    PreRwdView() : Dialog("activity.preRewordView") {
        on("getRwd", getLanternRwd);
        draws([this] { refill(); });
    }

    // What is listed covers every reached step, paid ones included. The button compares getClub
    // with the number reached: 2 against 3 leaves it lit, 3 against 3 greys it, and so does 0
    // against 0 before the first step.
    void refill() const {
        const auto earned = NewYearProxy::preRwd();
        createRichText(at("needTip"), formatRichText(lang("activity.yxscore", pot().cfg.need.gscore)));
        showIcons(at("rwdListView"), earned);
        showEmpty(at("rwdListView"), earned.empty());
        const auto reached = std::ranges::count(unionSteps(), Claim::ready, &Milestone::state);
        at("getBtn").grey(pot().getClub >= reached);  // all has been paid; a tap still tells why
    }
};

struct ComTaskRwdView : RewardDialog {
    explicit ComTaskRwdView(Id step) : RewardDialog(previewOf(step)) {}
};
}  // namespace

LanternView::LanternView(Id event) : Screen("activity.lanternView") {
    repeatScale(at("shop"));
    sayAgain(bubble_);
    runLines(at("racePanel"), {.lines = givers});
    draws([this] { refill(); });

    // The handlers run long after the constructor has returned, so they hold the event's id by
    // value.
    on("excEvent", [event] { activity::openNewExcView(event); });
    on("proBuy", [event] { actSpShopView.show(event); });
    on("canGet", [event] { lanternRwdView.show(event); });
    on("preRwd", preRwdView);
    listen(proxy<NewYearProxy>().handedIn, [this](Id tool, Id count) { handIn(tool, count); });
    restOutOfTime(*this, pot().cfg.info, {"gBack/useBt", "gBack/useBt2"});
}

void LanternView::refill() const {
    const auto& info = pot().cfg.info;
    at("datetxt").text(datesIn("activity.dateyxtips", info.sTime, info.eTime));
    at("clubtxt").text(lang("activity.yxclub", pot().clubCons));
    at("curScore").text(lang("activity.newactc", pot().leftCons));
    at("totalScore").text(lang("activity.newactt", pot().cons));
}

void LanternView::handIn(Id tool, Id count) {
    const auto thank = [this] { say(bubble_, lang("activity.yxsp")); };
    tools_.fly(tool, at("center"));
    // The prizes are copied now, since pay runs half a second after the flight ends and
    // sc::yxhuodong().win may hold something else by then.
    const auto pay = [=, won = prizesOf(sc::yxhuodong().win)] { showPrizes(tool, count, won); };
    playLocked(*this, {{ToolBox::flight, thank}, {ToolBox::flight + 0.5, pay, Keep::atOnce}});
}

void addLanterns(Package& package) {
    package.view<LanternView>(lanternView);
    package.view<PreRwdView>(preRwdView);
    package.view<ComTaskRwdView>(comTaskRwdView, showComRwd);
}

}  // namespace game::newYear
