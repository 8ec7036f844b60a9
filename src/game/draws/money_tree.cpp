// The money tree is shaken for gold, now and then for nothing. Its points lead past chests.
#include "cs/huodong.h"
#include "engine/action.h"
#include "game/activity/activity.h"
#include "game/bag/bag.h"
#include "game/draws/games.h"
#include "game/player/player.h"
#include "gameui/chance.h"
#include "gameui/effects.h"
#include "gameui/keys.h"
#include "gameui/parts/ask_gold.h"
#include "gameui/parts/free_button.h"
#include "gameui/parts/marquee.h"
#include "gameui/parts/milestones.h"
#include "gameui/parts/steps.h"
#include "gameui/placing.h"
#include "sc/events.h"
#include "sornmvc/process.h"

namespace game::draws {

static constexpr View<Id, std::vector<Reward>> cashCowRewordView{"game.activity.CashCowRewordView"};
static constexpr Id event = 294;

static const wire::Szhaocai& tree() { return sc::zchuodong().zhaocai; }
static const wire::Szcrwd& pool() { return tree().cfg.rwd; }

// Only two bundles have a price: 10 takes needTen and any other count takes the price of a single
// shake, so a new bundle size needs a case of its own here.
static std::int64_t priceOf(Id count) { return count == 10 ? pool().needTen : pool().need; }

// The amounts come from the winner's own record; the pool only tells which thing it is. A prize id
// that the pool lacks is passed over, but the winner still gets a line with whatever remains.
static Texts winners() {
    Texts lines;
    for (const auto& winner : sc::zchuodong().zczmd) {
        std::vector<Reward> things;
        for (const auto& one : winner.list)
            if (const auto* prize = findById(pool().list, one.id))
                things.push_back({prize->items.kind, prize->items.id, one.count});
        lines.push_back(lang("activity.cashCowTip1", winner.name, prizeText(things)));
    }
    return lines;
}

// Going ahead shakes first and then sends the tick as a setting: 0 if ticked, 1 if not. 0 is the
// value of `set` at which shakeOnce no longer asks.
static void askBeforeShaking(const std::function<void()>& shake) {
    // Shared, because one callback notes the tick and another reads it later, after this function
    // has returned.
    const auto isTicked = std::make_shared<bool>();
    const auto go = [shake, isTicked] {
        shake();
        cashCowSet(*isTicked ? 0 : 1);
    };
    askGold({.price = [] { return priceOf(1); },
             .text = lang("activity.cashCowTip5"),
             .mark = Mark{.keep = [isTicked](bool is) { *isTicked = is; }, .label = lang("activity.cashCowTip7")},
             .go = go,
             .view = "game.activity.CashSureView"});
}

// A free shake goes off without a question, whatever the setting. A paid one asks first unless
// `set` is 0.
static void shakeOnce(bool isFree) {
    if (isFree || tree().set == 0) cashCowShakeTree(1);
    else showCashSureView([] { cashCowShakeTree(1); });
}

static void shakeTen() {
    bag::newThingSure(
        bag::gold, lang("activity.cashCowTip6"), [] { return priceOf(10); }, [] { cashCowShakeTree(10); });
}

// ---- the milestones

static constexpr Id claimable = 0, claimed = 2;  // their `isGet`

// The boxes keep the order of the configuration, and barFill relies on it: it takes the last one
// for the farthest. An isGet that is neither 0 nor 2 counts as locked.
static std::vector<Milestone> milestones() {
    std::vector<Milestone> boxes;
    for (const auto& box : tree().cfg.jifen)
        boxes.push_back({.id = box.id,
                         .need = static_cast<double>(box.need),
                         .state = box.isGet == claimable ? Claim::ready
                                  : box.isGet == claimed ? Claim::claimed
                                                         : Claim::locked});
    return boxes;
}

/// However many there are, they stand evenly between two places of the bar.
static std::vector<Knot> knots() {
    constexpr double first = 12, last = 98.5;
    const auto boxes = milestones();
    // Five boxes stand 86.5 / 4 = 21.625 apart: at 12, 33.625, 55.25, 76.875 and 98.5. The lower
    // limit of 1 keeps a single box from dividing by zero; it stands at 12.
    const double apart = (last - first) / static_cast<double>(std::max<std::ptrdiff_t>(1, std::ssize(boxes) - 1));
    std::vector<Knot> knots;
    // size() is read before the new knot goes in, so it is that knot's index from 0.
    for (const Milestone& box : boxes) knots.push_back({box.need, first + apart * static_cast<double>(knots.size())});
    return knots;
}

static double score() { return static_cast<double>(tree().cons); }

// The last chest stands at 98.5, so the fill jumps to 100 once its need is met. Below that the
// knots decide, since equal steps on the bar may stand for unequal scores.
static double barFill() {
    const auto places = knots();
    return places.empty() ? 0 : score() >= places.back().need ? 100 : barPercent(places, score());
}

// Milestone 0 asks for the whole pool, as the "preView" event does. An id that is not in the
// configuration ends up there too.
static RewardDialogSpec previewOf(Id milestone) {
    const auto* box = findById(tree().cfg.jifen, milestone);
    if (milestone != 0 && box)
        return {.text = lang("activity.cashCowTip12", box->need),
                .rewards = rewards(box->items),
                .grid = {.glows = true, .fill = true}};
    // A copy, so that sorting by id leaves the order of the shared pool alone.
    auto prizes = pool().list;
    std::ranges::sort(prizes, {}, &wire::Szclist::id);
    return {.text = lang("rwd.huode"),
            .rewards = prizesOf(prizes),
            .grid = {.glows = true, .onlyTips = true, .fill = true, .counts = false}};
}

static std::vector<Reward> prizesAt(const std::vector<wire::ZPWin>& places) {
    std::vector<Reward> prizes;
    for (const auto& place : places)
        if (const auto* prize = findById(pool().list, place.id)) prizes.push_back(prizeOf(*prize));
    return prizes;
}

// Shaking again goes straight to the command, without the question that shakeOnce may ask, and
// reports true before the server has answered. The price is passed as a function, so it can be
// read afresh.
static RewardDialogSpec resultOf(Id count, const std::vector<Reward>& prizes) {
    const auto again = [count] {
        cashCowShakeTree(count);
        return true;
    };
    return drawResult(prizes, count, again, [count] { return priceOf(count); });
}

// ---- the screens

namespace {
class CashCowView : public Screen {
public:
    CashCowView();

private:
    void placeChests() const;
    void showHint() const;
    void refill() const;
    void shake(Id count);
    void payOut(Id count) const;

    // A shake is free only if a go is left in `num` and no waiting time stands in `next`; either
    // one alone is not enough.
    FreeButton once_{*this,
                     "oneBtn",
                     {.next = [] { return pool().cd.next; },
                      .isFree = [] { return pool().cd.next == 0 && pool().cd.num != 0; },
                      .freeText = lang("activity.cashCowTip2"),
                      .paidText = lang("activity.cashCowTip3"),
                      .price = "onePrice",
                      .time = "cdtime",
                      .tap = shakeOnce}};
    Milestones chests_{*this,
                       "loadNode",
                       {.boxes = milestones,
                        .value = score,
                        .percent = barFill,
                        .inView = 5,
                        .claim = cashCowGetReward,
                        .look = showCashCowPreView}};
};

struct CashCowPreView : RewardDialog {
    explicit CashCowPreView(Id milestone) : RewardDialog(previewOf(milestone)) {}
};

struct CashCowRewordView : RewardDialog {
    CashCowRewordView(Id count, const std::vector<Reward>& prizes) : RewardDialog(resultOf(count, prizes)) {}
};
}  // namespace

CashCowView::CashCowView() : Screen("activity.cashCow") {
    runLines(at("racePanel"), {.lines = winners});
    repeatScale(at("rankRwd"));
    swellUnderFinger(at("tenBtn"));
    showHint();
    // This stands outside the drawing callback, so the chests get their places once per screen,
    // while refill looks after the texts and prices.
    placeChests();
    draws([this] { refill(); });

    on("tenEvent", shakeTen);
    on("rankEvent", [] { activity::forNewRanMes(1, event); });
    on("rankRwd", [] { activity::openRewardView(event); });
    on("buyGold", player::goldBuy);
    on("preView", [] { showCashCowPreView(0); });
    // The movement starts from the signal and not from a tap. The buttons and the "again" of the
    // result dialog all go through cashCowShakeTree, so each of them ends up here.
    listen(proxy<DrawsProxy>().shakeTree, [this](Id count) { shake(count); });
    restOutOfTime(*this, tree().cfg.info, {"oneBtn", "tenBtn"});
}

void CashCowView::placeChests() const {
    const float length = at("loadNode/few/loadingBar").size().w;
    for (int i = 1; const Knot& knot : knots()) {
        const Node chest = find("gPoint" + toText(i++));
        // Percent becomes an offset from the middle of the bar: at a length of 400, 12 percent
        // gives -152 and 98.5 percent gives 194. The nodes are named from gPoint1, so the layout
        // needs one for each milestone.
        chest.place(length * static_cast<float>(knot.percent / 100 - 0.5), chest.place().y);
    }
}

void CashCowView::showHint() const {
    using namespace engine;
    constexpr std::size_t praised = 3;  // the milestone that it is about, from 0
    const auto& boxes = tree().cfg.jifen;
    // The size is checked before the fourth box is read. With fewer than four milestones, or once
    // the fourth is claimed, the hint does not run.
    if (boxes.size() <= praised || boxes[praised].isGet == claimed) return;
    const Action comes = together({fadeIn(1), scaleTo(0.5, 1)});
    const Action goes = together({fadeOut(0.6), scaleTo(0.6, 0), moveBy(0.6, {0, -50})});
    at("tipnode").run(inTurn({engine::show(), comes, wait(5), goes, engine::hide()}));
}

void CashCowView::refill() const {
    at("datetxt").text(eventDates(tree().cfg.info, DateForm::hours));
    at("onePrice/cost").visible(priceOf(1) > 0).at("oneCost").text(toText(priceOf(1)));
    at("tenPrice").visible(priceOf(10) > 0).at("tenCost").text(toText(priceOf(10)));
    at("curScore").text(lang("activity.newactc", tree().cons));
    showGold(*this);
}

void CashCowView::shake(Id count) {
    using namespace engine;
    const double shaking = count == 1 ? 1.2 : 1.7;
    const double beat = count == 1 ? 0.05 : 0.03;
    // The turns of 3, -6 and 3 degrees add up to 0, so the tree ends upright however often they
    // repeat. One sway takes 4 beats: 0.2 seconds for a single shake, and 4 times 0.12 = 0.48 for
    // ten.
    const Action sway = repeat(count == 1 ? 1 : 4, inTurn({turnBy(beat, 3), turnBy(2 * beat, -6), turnBy(beat, 3)}));
    at("tree").run(sway);
    at("leaves").run(inTurn({sway, call([this, count] { payOut(count); })}));
    // The prizes are worked out now and kept in the callback, because `win` is shared and a later
    // answer may replace it before the dialog opens after 1.1 or 1.6 seconds.
    const auto showPrizes = [count, prizes = prizesAt(sc::zchuodong().win)] { cashCowRewordView.show(count, prizes); };
    playLocked(*this,
               {{shaking - 0.1, showPrizes, Keep::atOnce}, {shaking - 0.1, [this] { at("yuanbao").visible(false); }}});
}

void CashCowView::payOut(Id count) const {
    using namespace engine;
    constexpr Id bags = 3;
    // A single shake drops one of the three bags at random; ten shakes drop all three.
    const Id chosen = process().random.between(1, bags);
    playOnce(at("yuanbao"), "Animation1").speed(0.8f);
    for (Id i = 1; i <= bags; ++i) {
        if (count == 1 && i != chosen) continue;
        const Node bag = at("leaves/fbag" + toText(i));
        // Run both before and after a fall. A fall that was cut short leaves the bag low, turned
        // and faded, and the relative moves below would start from there.
        const auto hangUp = [bag] { putBack(bag).turn(0).opacity(255); };
        const float degrees = roll(-60, 60);
        hangUp();
        bag.stopActions().run(
            inTurn({together({moveBy(0.8, {0, -300}), turnBy(0.8, degrees), fadeOut(1.2)}), call(hangUp)}));
    }
}

// The signal waits for the answer, because CashCowView::shake reads the prizes from `win` as soon
// as it hears it.
static void shakeTree(Id count) {
    const auto shake = [count] { proxy<DrawsProxy>().shakeTree(count); };
    newCS(cs::huodong::hd294Zao{.num = count}).take(sc::zchuodong().win).then(shake).send();
}

void addMoneyTree(Package& package) {
    package.view<CashCowView>(cashCowView);
    package.view<CashCowPreView>(cashCowPreView, showCashCowPreView);
    package.view<CashCowRewordView>(cashCowRewordView);
    activity::onInfo(activity::types::moneyTree, event, [](Id) { cashCowView.show(); });
    package.command(showCashSureView, askBeforeShaking);
    package.command(cashCowShakeTree, shakeTree);
    package.command(cashCowSet, [](Id asks) { newCS(cs::huodong::hd294Set{.type = asks}).send(); });
    package.command(cashCowGetReward,
                    [](Id milestone) { newCS(cs::huodong::hd294Get{.id = milestone}).then(floatAwards).send(); });
    bindFreeGoes(package, pool().cd);
}

}  // namespace game::draws
