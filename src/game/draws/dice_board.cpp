// A horse walks around a board of 22 cells, as far as the die says. Laps open chests.
#include "cs/huodong.h"
#include "engine/action.h"
#include "game/activity/activity.h"
#include "game/draws/games.h"
#include "gameui/effects.h"
#include "gameui/keys.h"
#include "gameui/parts/milestones.h"
#include "gameui/parts/steps.h"
#include "gameui/pictures.h"
#include "gameui/twilight.h"
#include "gameui/world.h"
#include "sc/events.h"

namespace game::draws {

// Shows the dice board and plays each throw. xbPlay only sends the request; the answer raises
// playAction, and roll then turns the new state into timed steps: die, walk, black hole or awards,
// landing. ActUI remembers in cindex_ where the horse was last drawn, while run() already holds
// where it ends. The walk must therefore be built before initDot brings cindex_ up to the server's
// cell.
constexpr ArtPaths getActDiceImgUrl{"actnew/se*.png"};  // adventure dice face

static constexpr View<Reward> actXbRwdView{"game.activity.ActXbRwdView"};
static constexpr Command<Reward> showXbRwd{"game.activity.ActivityCommand.showXbRwd"};
static constexpr Id event = 293;
static constexpr Id cellCount = 22, startCell = 1;
static constexpr double fading = 0.5;  // seconds

static const wire::Sxunbaorun& run() { return sc::xbhuodong().run; }
static const wire::Ssdxbcfg& board() { return sc::xbhuodong().xunbao.cfg; }

// Cells count from 1 and wrap: 21 gives 22, and 22 gives 22 % 22 + 1 = 1.
static Id cellAfter(Id cell) { return cell % cellCount + 1; }
// A cell whose item has id 0 holds no prize, and that alone marks the hole.
static bool isBlackHole(const wire::Ssdxblist& cell) { return cell.items.id == 0; }

// ---- the board

namespace {
// The board with its horse, inside a world that scrolls sideways. cindex_ is the cell shown, which
// lags behind the server's from the answer until the landing.
class ActUI {
public:
    explicit ActUI(const Node& place);

    void initDot();  // as the server has it
    void refill();   // the same, but the scene moves only if the horse does
    /// The way from where the horse stands. It begins at the time given, which moves on to its end.
    std::vector<Step> doWalk(Id cells, double& time);
    Node horse() const { return horse_; }

private:
    static constexpr float length = 750, aboveCell = 50;

    Node dot(Id cell) const { return box_.at("dot" + toText(cell)); }
    void showPrizes(bool alsoTaken);
    void face(Id from, Id to) const;
    void follow(Id cell);
    void beginLap() const;

    // The order of these members matters: box_ is made from world_ during initialisation.
    LineWorld world_;
    const Node box_ = world_.addItem(1);
    Node horse_;
    Id cindex_ = 0;  // 0: nowhere on the board
};
}  // namespace

// The layout has to be built before the horse can be found in it, and initDot needs both.
ActUI::ActUI(const Node& place) : world_(place, place.size(), length, 0) {
    build(box_, layoutOf("activity.actUI"));
    horse_ = box_.at("ma");
    initDot();
}

// A position outside 1 to 22 counts as 0, so dot() is not asked for a cell that does not exist.
static Id cellOfHorse() { return run().cons >= 1 && run().cons <= cellCount ? run().cons : 0; }

void ActUI::refill() {
    if (cindex_ == cellOfHorse()) showPrizes(false);
    else initDot();
}

void ActUI::initDot() {
    showPrizes(false);
    cindex_ = cellOfHorse();
    // A move still running would carry the horse off the cell it is placed on below, so it is
    // stopped first.
    horse_.stopActions().visible(cindex_ != 0);
    if (cindex_ == 0) return;
    face(cindex_, cellAfter(cindex_));
    horse_.place(dot(cindex_).place().x, dot(cindex_).place().y + aboveCell);
    follow(cindex_);
}

// The hole is tested first because its item has no id to look up. Type 0 is an ordinary thing with
// its own info; other types open the reward dialog.
static void explain(const wire::Ssdxblist& cell) {
    const wire::ItemInfo& prize = cell.items;
    if (isBlackHole(cell)) tip(lang("activity.black"));
    else if (cell.type == 0) thingInfo(getSomeByKindAndId(prize.kind, prize.id));
    else showXbRwd(rewardOf(prize));
}

// Normally a prize already taken is hidden. With alsoTaken, used when a new lap starts, all prizes
// fade in again whatever the state says of them.
void ActUI::showPrizes(bool alsoTaken) {
    constexpr ArtPaths special{"actnew/d*.png"};
    for (Id number = 1; const auto& cell : board().gezi.list) {
        // Entries beyond the 22 cells have no node to go to.
        if (number > cellCount) return;
        const Node place = dot(number++), prize = place.at("Image_8"), hole = place.at("heidong");
        hole.visible(isBlackHole(cell));
        prize.visible(!isBlackHole(cell) && (alsoTaken || cell.isGet != 1));
        // The tap keeps a copy of the cell, so it does not depend on the list it came from. It
        // sits on whichever of the two pictures is shown.
        world_.addBtn(hole.visible() ? hole : prize, [cell] { explain(cell); });
        if (isBlackHole(cell)) continue;
        prize.image(cell.type == 0 ? getSomeByKindAndId(cell.items.kind, cell.items.id).icon : special(cell.type));
        // Starts from nothing, since beginLap has faded the prizes out; stopping first keeps a
        // leftover fade from hiding them again.
        if (alsoTaken) prize.stopActions().opacity(0).run(engine::fadeIn(fading));
    }
}

/// Its pictures look to the left.
void ActUI::face(Id from, Id to) const {
    const Point way = dot(to).place() - dot(from).place();
    // Mirroring covers moves to the right and straight down, climbing covers moves up and straight
    // left. So a way of (60, 0) plays Animation1 mirrored, (0, 80) Animation2 as drawn, (-60, 0)
    // Animation2 as drawn, and (0, -80) Animation1 mirrored.
    const bool isMirrored = way.x > 0 || (way.x == 0 && way.y < 0), climbs = way.y > 0 || (way.y == 0 && way.x < 0);
    horse_.scale(isMirrored ? -1 : 1, 1).as<Animation>().play(climbs ? "Animation2" : "Animation1");
}

// Cells 8 to 13 ask for the right end, 19 to 22 and 1 to 3 for the left. Between them the scroll
// is half the cell's x, so a cell at 600 gives 300.
void ActUI::follow(Id cell) {
    const bool isAtRight = cell >= 8 && cell <= 13, isAtLeft = cell >= 19 || cell <= 3;
    world_.moveTo(isAtRight ? length : isAtLeft ? 0 : dot(cell).place().x / 2);
}

/// The prizes vanish, and a light goes up from each cell.
void ActUI::beginLap() const {
    for (Id cell = 1; cell <= cellCount; ++cell) {
        const Node light = dot(cell).at("newLap");
        dot(cell).at("Image_8").run(engine::inTurn({engine::fadeOut(fading), engine::hide()}));
        // Waits as long as the prizes take to fade.
        light.after(0.5, [light] { playOnce(light); });
    }
}

// Only lists the steps; nothing moves until they are played. From cell 21 with 3 cells and time
// 1.1, the moves start at 1.1 to 22, at 1.8 to 1 and at 3.3 to 2, and time ends at 4.0. The move
// onto the start cell is followed by the longer rest, which leaves room for the lap's light.
std::vector<Step> ActUI::doWalk(Id cells, double& time) {
    constexpr double moving = 0.5, rest = 0.2, restAtStart = 1;
    std::vector<Step> steps;
    // A horse that is nowhere, or a count of 0, gives no steps and leaves time as it was.
    for (Id from = cindex_; from != 0 && cells-- > 0; from = cellAfter(from)) {
        const Id to = cellAfter(from);
        // from and to are copied, as the loop has long ended when the step runs.
        const auto move = [=, this] {
            face(from, to);
            horse_.run(engine::moveTo(moving, dot(to).place() + Point{10, aboveCell}));
            if (to == startCell) beginLap();
        };
        steps.push_back({time, move});
        time += moving + (to == startCell ? restAtStart : rest);
        // Due after the rest, when the old prizes have faded and been hidden.
        if (to == startCell) steps.push_back({time, [this] { showPrizes(true); }});
        steps.push_back({time, [this, to] { follow(to); }});
    }
    return steps;
}

// ---- the screen around it

static std::vector<Milestone> chests() {
    std::vector<Milestone> boxes;
    for (const auto& chest : board().rwd)
        boxes.push_back({.id = chest.id,
                         .need = static_cast<double>(chest.need),
                         .label = lang("activity.quan", chest.need),
                         .state = reportedClaim(chest.isGet)});
    return boxes;
}

static double lapsRun() { return static_cast<double>(run().quan); }

/// Five chests stand at 1, 3, 5, 7 and 10 laps.
static double lapFill() {
    const double laps = lapsRun();
    // Spaces the chests evenly though their laps are not: 1 lap gives 0, 3 give 25, 5 give 50 and
    // 7 give 75. From there each lap adds 8, so 10 laps give 99.
    return laps <= 1 ? 0 : laps <= 7 ? 12.5 * (laps - 1) : 8 * (laps - 7) + 75;
}

namespace {
class ZillionaireView : public Screen {
public:
    explicit ZillionaireView(Id);

private:
    void refill();
    void roll();
    void land();

    ActUI board_{at("board")};
    Busy busy_{*this, {"Image_33"}};
    Milestones chests_{*this,
                       "laps",
                       {.boxes = chests,
                        .value = lapsRun,
                        .percent = lapFill,
                        .inView = 5,
                        .chest = {.sway = 5},
                        .claim = getXbRwd,
                        .look = showRwd}};
};

struct ActXbRwdView : RewardDialog {
    explicit ActXbRwdView(const Reward& prize)
        : RewardDialog({.rewards = {prize}, .grid = {.cell = {128, 158}, .names = true}}) {}
};
}  // namespace

ZillionaireView::ZillionaireView(Id) : Screen("activity.zillionaireView") {
    draws([this] { refill(); });
    on("addDiceEvent", actTaskView);
    on("playEvent", xbPlay);
    listen(proxy<DrawsProxy>().playAction, [this] { roll(); });
    restOutOfTime(*this, board().info, {"Image_33"});
}

void ZillionaireView::refill() {
    board_.refill();
    at("datetxt").text(eventDates(board().info));
    at("diceCount").text(lang("activity.xbdice", run().num));
    at("ringCount").text(lang("activity.ring", run().quan));
    at("Button_6/imgRed").visible(isAnyReady(board().touzi));
}

void ZillionaireView::roll() {
    constexpr double rolling = 1.1;
    // Keeps the walk to one round at most, whatever number arrives.
    const Id rolled = std::clamp<Id>(run().yao, 0, cellCount);
    const Node die = at("shaizi").visible(true), horse = board_.horse();
    die.as<Animation>().speed(1.4f).play(0, Animation::Times::once);

    double time = rolling;
    // Moves time on to the end of the walk: 3 cells that do not cross the start take 3 * 0.7, so
    // 1.1 becomes 3.2.
    auto steps = board_.doWalk(rolled, time);
    // Added after the walk but due as it begins, so the list is not in order of time. An earlier
    // landing may have left the picture fading, hence the stop and the full opacity.
    steps.push_back({rolling, [=, this] {
                         die.visible(false);
                         at("resultImg").stopActions().opacity(255).image(getActDiceImgUrl(rolled)).visible(true);
                     }});
    // The throw ended in a black hole: no awards float, and the landing waits for the horse to
    // fade, at 3.7 instead of 3.2 in the example above.
    if (run().sid == 1) {
        steps.push_back({time, [] { tip(lang("activity.black")); }});
        steps.push_back({time, [horse] { horse.run(engine::fadeOut(fading)); }});
        time += fading;
    } else {
        steps.push_back({time, floatAwards, Keep::atOnce});
    }
    steps.push_back({time, [this] { land(); }});
    // start() is called right here, while the steps are being built; what it returns runs as the
    // last step, after land.
    steps.push_back({time, busy_.start()});
    playLocked(*this, std::move(steps));
}

// Puts the horse where the server has it, which after a hole need not be where the walk ended, and
// lets the next walk start there. initDot does not touch the opacity, so the fade-in has to
// follow.
void ZillionaireView::land() {
    board_.initDot();
    board_.horse().run(engine::fadeIn(0.5));  // out of a black hole
    hideDark(at("resultImg"));
}

void addDiceBoard(Package& package) {
    package.view<ZillionaireView>(zillionaireView);
    package.view<ActXbRwdView>(actXbRwdView, showXbRwd);
    activity::onInfo(activity::types::diceBoard, event, zillionaireView);
    package.command(xbPlay, [] { newCS(cs::huodong::hd293Run{}).then(tells(&DrawsProxy::playAction)).send(); });
}

}  // namespace game::draws
