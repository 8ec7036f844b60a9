/*
 * Draws the table of the recruit event, its points boxes, its ranking and the previews of its
 * prizes. The screens keep no copy of the event: they read the server's last message through cfg()
 * and the row builders whenever they draw. Toasts and claims leave as commands, and the answers
 * come back as signals of RecruitProxy, which start the animation or close a box preview. The
 * ranking rows and the player's own line are built once here and shared by the screens that show
 * them.
 */
#include "engine/action.h"
#include "game/help/help.h"
#include "game/player/player.h"
#include "game/recruit/recruit.h"
#include "gameui/parts/ask_gold.h"
#include "gameui/parts/countdown.h"
#include "gameui/parts/event_rows.h"
#include "gameui/parts/prizes.h"
#include "gameui/parts/reward_dialog.h"
#include "gameui/parts/steps.h"
#include "gameui/pictures.h"
#include "gameui/rankings.h"
#include "gameui/twilight.h"
#include "sc/contests.h"
#include "sornmvc/format.h"

namespace game::recruit {

static const wire::Szmhdcfg& cfg() { return sc::zmhuodong().zhaomu.cfg; }
static std::vector<RankRow> getRankInfo() { return rankRows(sc::zmhuodong().zmlist); }

// An own line counts as arrived as soon as one of its fields differs from its default. Until then
// the name comes from the player's own data, while the place and the score are shown from the
// defaults.
static OwnLine myRid() {
    const auto& own = sc::zmhuodong().myZmRid;
    const bool hasArrived = own.rid != 0 || own.score != 0 || !own.name.empty();
    return {hasArrived ? own.name : sc::user().user.name, placeOrUnranked(own.rid), toText(own.score)};
}

// ---- the table

/// Who cannot pay, or comes too late, is told so at once.
static void offer(Id count) {
    constexpr Id event = 337;
    const auto toast = [count] { sendRecruit(count); };
    // These are the same two tests that sendRecruit makes. Going straight to the command lets it
    // show the fitting tip, and the player is not asked to confirm something that would be
    // refused.
    const bool isOver = proxy<ServerClock>().second > cfg().info.eTime;
    if (isOver || RecruitProxy::priceOf(count) > sc::user().user.cash) return toast();
    askGold({.price = [count] { return RecruitProxy::priceOf(count); },
             .text = lang("recruit.ask"),
             .mark = dayMark(event),
             .go = toast});
}

namespace {
class RecruitView : public Screen {
public:
    RecruitView();

private:
    void refill() const;
    void playAnim(Id count);

    Busy busy_{*this, {"onebtn", "tenbtn"}};
    RankList ranks_{*this, "listView", {.rows = getRankInfo, .row = "activity/recruit/recruitItem", .medal = false}};
};
}  // namespace

RecruitView::RecruitView() : Screen("activity.recruit.recruitView") {
    // The portrait is set once, while the prices stand in a draw function and can follow a new
    // configuration.
    at("img_role").image(getServantFullIconUrl(cfg().set.hero));
    draws([this] {
        at("oneTxt").text(toText(cfg().set.price));
        at("tenTxt").text(toText(cfg().set.tenPrice));
    });
    // The end is a function and is read from the current configuration, but the text for a
    // finished countdown is chosen once, when the screen is built.
    countDown(at("lb_cd"),
              {.end = [] { return cfg().info.eTime; },
               .text = [](const std::string& time) { return lang("recruit.desc4") + lang("recruit.time", time); },
               .over = lang(hasDates(cfg().info) ? "act.baiFu.actOver" : "activity.notBegun"),
               .extra = 0});
    on("one", [] { offer(1); });
    on("ten", [] { offer(10); });
    on("rwdPre", showGearView);
    on("reward", showRewardPreView);
    on("rank", showRankView);
    on("rankreward", showRewardRankView);
    on("helpEvent", [] { help::showHelp("recruit"); });
    on("buyGold", [this] {
        player::goldBuy();
        close();
    });
    // The command in recruit.cpp raises this signal only while the table is shown; for a closed
    // table it goes directly to the result.
    listen(proxy<RecruitProxy>().playAnim, [this](Id count) { playAnim(count); });
    player::followGold(*this, "imgGoldBg/txtGold");
    draws([this] { refill(); });
    restOutOfTime(*this, cfg().info, {"onebtn", "tenbtn"});
}

// Redraws what a reply can change: the player's line in the ranking and the red mark for boxes
// that can be claimed.
void RecruitView::refill() const {
    const OwnLine own = myRid();
    at("pnl_myrank/lb_rank").text(own.place);
    at("pnl_myrank/lb_name").text(own.name);
    at("pnl_myrank/lb_score").text(own.value);
    at("btn_gear/img_red").visible(RecruitProxy::hasGearReward());
}

// The cups fade out for half a second, then the effect is raised over the darkened table. At the
// end mark the result is requested, the effect is taken away and the cups fade in again.
void RecruitView::playAnim(Id count) {
    constexpr double fading = 0.5, end = 2.5;
    const Node cups = at("img_desk/cups"), effect = at("node_effect");
    const auto raise = [effect] {
        showDark(effect);
        effect.at("toast").as<Animation>().play(0, Animation::Times::once);
    };
    // The prizes are copied now. A later reply may overwrite win before this step runs, and the
    // result must still show what this toast brought.
    const auto showWon = [count, won = prizesOf(sc::zmhuodong().win)] { showRecruitRwd(count, won); };
    const auto putDown = [=] {
        hideDark(effect);
        cups.run(engine::fadeIn(fading));
    };
    // A fade left over from an earlier toast is stopped first, or the two would work on the same
    // cups.
    cups.stopActions().run(engine::fadeOut(fading));
    // busy_.start() is called while this list is built, so the buttons are taken at the beginning;
    // what it returns runs as the last step.
    play(*this, {{fading, raise}, {end, showWon, Keep::atOnce}, {end, putDown}, {end, busy_.start()}});
}

// ---- the boxes

static Claim stateOf(Id id) {
    // A box that is not in the configuration counts as locked, so it cannot be claimed.
    const auto* box = findById(cfg().baoxiang, id);
    return box ? reportedClaim(box->isGet) : Claim::locked;
}

// One score, cons, is held against the points of each box in turn. The state comes from the
// server's isGet and not from this comparison, so a full bar alone does not open a box.
static std::vector<ClaimRow> boxRows() {
    const std::int64_t score = sc::zmhuodong().zhaomu.cons;
    std::vector<ClaimRow> rows;
    for (const auto& box : cfg().baoxiang)
        rows.push_back({.id = box.id,
                        .title = lang("recruit.needScore1") + "：" + toText(box.jifen),
                        .progress = outOf(score, box.jifen),
                        .percent = percent(score, box.jifen, 100),
                        .state = stateOf(box.id)});
    return rows;
}

static void colourTitle(const Node& box, const ClaimRow& row) {
    // Boxes already claimed share the colour of those that can be claimed.
    box.find("titleText").colour(row.state == Claim::locked ? "blood" : "pine");
}

// Text and rewards are taken once, when the dialog is built, but the state is looked up by id each
// time it is asked for, so no pointer into the configuration is kept. An unknown id gives an empty
// text, no rewards and a locked claim. The dialog closes on upGearView, which follows the reply to
// a claim.
static RewardDialogSpec previewOf(Id id) {
    const auto* box = findById(cfg().baoxiang, id);
    return {.text = box ? lang("recruit.needScore", box->jifen) : "",
            .rewards = box ? rewards(box->items) : std::vector<Reward>(),
            .grid = {.fill = true},
            .claim = ClaimSpec{.state = [id] { return stateOf(id); }, .claim = [id] { getBoxReward(id); }},
            .closeOn = {&proxy<RecruitProxy>().upGearView}};
}

// The possible drops come first and the certain ones are appended after them.
static std::vector<Reward> getPreInfo() {
    auto drops = prizesOf(cfg().drop.may);
    for (const auto& drop : cfg().drop.must) drops.push_back(prizeOf(drop));
    return drops;
}

namespace {
struct GearView : Dialog {
    GearView() : Dialog("activity.recruit.gearView") {
        draws([this] { at("expLab").text(lang("recruit.curScore") + toText(sc::zmhuodong().zhaomu.cons)); });
    }

    // Claiming and looking are both commands that take the box id, so a row needs no code of its
    // own here.
    ClaimList boxes{*this,
                    "listView",
                    {.rows = boxRows,
                     .row = "common/claimChestRow",
                     .lockedMark = true,
                     .chest = {.glow = 0},
                     .claim = getBoxReward,
                     .look = showBoxPreView,
                     .more = colourTitle}};
};

struct BoxPreView : RewardDialog {
    explicit BoxPreView(Id box) : RewardDialog(previewOf(box)) {}
};

// ---- what only tells

struct RankView : RankScreen<Screen> {
    RankView()
        : RankScreen({.layout = "activity.recruit.rankView", .tabs = {{.list = {.rows = getRankInfo}, .own = myRid}}}) {
    }
};

struct RewardRankView : Screen {
    RewardRankView() : Screen("activity.recruit.rewardView") {
        draws([this] { at("myRank").text(lang("activity.ranktips", myRid().place)); });
        on("rankEvent", showRankView);
    }

    // The tiers are read from the configuration through a function, so the list keeps no copy of
    // them.
    TierList tiers{*this, "page/listView", {.tiers = [] { return rankTiers(cfg().rank); }, .badges = 1}};
};

struct RewardPreView : RewardDialog {
    RewardPreView()
        : RewardDialog({.text = lang("recruit.preget"),
                        .rewards = getPreInfo(),
                        .grid = {.cell = {128, 158}, .glows = true, .onlyTips = true, .fill = true, .names = true}}) {}
};
}  // namespace

// Ties each view to the command that opens it; arguments such as the box id pass from the command
// to the constructor.
void addViews(Package& package) {
    package.view<RecruitView>(recruitView, showView);
    package.view<GearView>(gearView, showGearView);
    package.view<BoxPreView>(boxPreView, showBoxPreView);
    package.view<RankView>(rankView, showRankView);
    package.view<RewardRankView>(rewardRankView, showRewardRankView);
    package.view<RewardPreView>(rewardPreView, showRewardPreView);
}

}  // namespace game::recruit
