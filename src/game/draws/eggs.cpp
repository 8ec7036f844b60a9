// Eggs are smashed for gold, and their shells are exchanged.
#include <algorithm>
#include "cs/huodong.h"
#include "game/activity/activity.h"
#include "game/bag/bag.h"
#include "game/draws/games.h"
#include "game/player/player.h"
#include "gameui/early_tap.h"
#include "gameui/effects.h"
#include "gameui/keys.h"
#include "gameui/list.h"
#include "gameui/parts/ask_gold.h"
#include "gameui/parts/marquee.h"
#include "gameui/parts/part.h"
#include "gameui/parts/steps.h"
#include "gameui/twilight.h"
#include "sc/tracks.h"
#include "sornmvc/latest.h"

namespace game::draws {

// Runs the egg game and the exchange of shells. A tap leads, perhaps through a question, to
// zdPlay, which sends the request, stores the win in the state and then raises doZdAction. The
// screen answers that signal with the cracking egg and shows the prizes, whose dialog can call
// zdPlay again. The exchange is a dialog of its own and works through zdCollect.
static constexpr View<Id, std::vector<Reward>> spRewordView{"game.activity.SpRewordView"};
static constexpr Id event = 291;

static const wire::Ssdhdrwd& eggs() { return sc::sdhuodong().zadan.cfg.rwd; }
static bool isWithCandy() { return sc::sdhuodong().zadan.cfg.info.pindex != event; }  // its second presentation

// Handed to the marquee as a function, so the lines can be made anew from the winners in the
// state.
static Texts winners() {
    Texts lines;
    for (const auto& winner : sc::sdhuodong().sdzmd)
        lines.push_back(lang("activity.zdtips", winner.name, winnings(eggs().list, winner.list)));
    return lines;
}

// Any count but 10 costs the single price.
static std::int64_t priceOf(Id count) { return count == 10 ? eggs().needTen : eggs().need; }

static void askFirst(const std::string& question, const Price& price, const std::string& never) {
    // The mark means never ask again, so it is the reverse of what is sent: ticked sends 0,
    // unticked 1. With atEachTick this does not wait for him to agree to the price.
    const auto keep = [](bool isTicked) { setShowTips(isTicked ? 0 : 1); };
    askGold({.price = price,
             .text = question,
             .mark = Mark{.keep = keep, .atEachTick = true, .label = never},
             .go = [] { zdPlay(1); },
             .view = "game.activity.ActSureView"});
}

static void smashOne() {
    // Only a setting of 1 asks first; anything else smashes at once.
    if (sc::sdhuodong().zadan.cons != 1) return zdPlay(1);
    sureBuyTips(
        lang("acitivity.zd_sure_mgs1"), [] { return priceOf(1); }, lang("activity.notbuytips"));
}

// Ten eggs go through the question regardless of that setting.
static void smashTen() {
    bag::newThingSure(
        bag::gold, lang("acitivity.zd_sure_mgs10"), [] { return priceOf(10); }, [] { zdPlay(10); });
}

static void showPrize(const Node& place, const Reward& prize) {
    const Node icon = thingIcon(place, thingOf(prize));
    if (prize.tip == 1) loop(icon, "frame", 1.3f);
}

namespace {
class ChristmasView : public Screen {
public:
    explicit ChristmasView(Id);

private:
    void refill();
    void smash(Id count);

    List<Reward> prizes_{*this, "ListView", "activity/actRwdItem",
                         [](const Node& box, const Reward& prize) { showPrize(box.at("proImg"), prize); }};
};

// The repeat smashes the same number at the price for that number. It only sends the request; the
// new prizes come through doZdAction as the first ones did.
struct SpRewordView : RewardDialog {
    SpRewordView(Id count, const std::vector<Reward>& prizes)
        : RewardDialog(drawResult(
              prizes, count,
              [count] {
                  zdPlay(count);
                  return true;
              },
              [count] { return priceOf(count); })) {}
};
}  // namespace

ChristmasView::ChristmasView(Id) : Screen("activity.christmasView") {
    at("Image_9").visible(!isWithCandy());
    at("timetxt").text(lang(isWithCandy() ? "activity.zdcomtip2" : "activity.lingtips"));
    if (isWithCandy()) at("rank").as<engine::Button>().images("assetsRes/res/actnew/27_1.png");
    repeatScale(at("rank").onTap(actConvertView));
    swellUnderFinger(at("TenBtn"));
    draws([this] { refill(); });
    runLines(at("racePanel"), {.lines = winners});

    on("zdOneEvent", smashOne);
    on("zdTenEvent", smashTen);
    on("buyGold", player::goldBuy);
    // Waits for the signal rather than the tap, so the first go and a repeat from the prize dialog
    // take the same way.
    listen(proxy<DrawsProxy>().doZdAction, [this](Id count) { smash(count); });
    restOutOfTime(*this, sc::sdhuodong().zadan.cfg.info, {"OneBtn", "TenBtn"});
}

void ChristmasView::refill() {
    // A price of 0 hides its text.
    at("nOneCostText").visible(eggs().need > 0).text(lang("activity.costtips", eggs().need));
    at("nTenCostText").visible(eggs().needTen > 0).text(lang("activity.costtips", eggs().needTen));
    at("datetxt").text(eventDates(sc::sdhuodong().zadan.cfg.info));
    showOrEmpty(prizes_, prizesOf(eggs().list));
    showGold(*this);
}

void ChristmasView::smash(Id count) {
    constexpr double end = 1.5;
    const Node whole = at("zadan").visible(false), cracking = at("zadantexiao").visible(true);
    const auto mend = [=] {  // the next egg comes when he has seen what was in this one
        // Looks again at each step while the prize dialog is open. Once it is closed, the cracked
        // egg goes, the watch removes itself and the whole egg returns.
        cracking.onStep([=] {
            if (spRewordView.isShown()) return;
            cracking.visible(false).onStep({});
            showDark(whole);
        });
    };
    // Takes the prizes now, so that a later win in the state cannot change what this egg shows.
    const auto showPrizes = [count, prizes = prizesOf(sc::sdhuodong().win)] { spRewordView.show(count, prizes); };
    // On a repeat the last egg's watch may still be running; left alone, it would see the dialog
    // closed and hide this egg while it cracks.
    cracking.onStep({}).as<Animation>().play(0, Animation::Times::once);
    hold(*this, 2);
    // Both are due at 1.5, and their order counts: the watch set by mend would take a dialog not
    // yet shown for one already closed.
    play(*this, {{end, showPrizes, Keep::atOnce}, {end, mend}});
}

// ---- the exchange

static std::int64_t heldOf(Id item) {
    constexpr Id goldShell = 330, silverShell = 375;
    // Shells are counted by the event itself, not in the bag, and both kinds share one count.
    return item == goldShell || item == silverShell ? sc::sdhuodong().souji.cons : bag::owned(item);
}

static void showOffer(const Node& box, const wire::Ssdsjrwd& row) {
    // Only the first thing needed is shown. An offer that needs nothing gets a count of 0 and no
    // picture.
    const wire::ItemInfo price = row.need.empty() ? wire::ItemInfo{.count = 0} : row.need.front();
    const std::int64_t held = heldOf(price.id);
    const Node icon = box.at("proImg").visible(!row.need.empty());
    if (!row.need.empty()) thingIcon(icon, getSomeByKindAndId(price.kind, price.id));
    showPrize(box.at("spImg"), prizeOf(row));
    box.at("have").text(toText(held)).colour(held >= price.count ? "pine" : "blood");
    box.at("need").text("/" + toText(price.count));
    box.at("countText").visible(row.limit == 1).text(lang("activity.exchangetips", row.lnum, row.maxnum));
    // The button goes by the exchanges left alone. Whether he holds enough shows only in the
    // colour above: 3 held of 5 needed is blood, 5 of 5 is pine.
    buttonClickEnabled(box.at("Button"), row.lnum > 0);
}

namespace {
class ActConvertView : public Dialog {
public:
    ActConvertView() : Dialog("activity.actConvertView") {
        if (isWithCandy()) at("tip2Text").text(lang("activity.zdcomtip"));
        offers_.on("exchange", [](const wire::Ssdsjrwd& row) {
            notePaysPoints();  // shells
            zdCollect(row.dc);
        });
        draws([this] { refill(); });
    }

private:
    void refill() {
        auto rows = latest(sc::sdhuodong().souji.cfg.rwd, &wire::Ssdsjrwd::dc);
        // false sorts before true, so offers used up go last: dc 5 with 3 left comes before dc 2
        // with none.
        std::ranges::stable_sort(rows, {}, [](const auto& row) { return std::pair(row.lnum == 0, row.dc); });
        showOrEmpty(offers_, std::move(rows));
    }

    List<wire::Ssdsjrwd> offers_{*this, "listView", "activity/actConvertItem", showOffer};
};
}  // namespace

void addEggs(Package& package) {
    package.view<ChristmasView>(christmasView);
    package.view<SpRewordView>(spRewordView);
    package.view<ActConvertView>(actConvertView);
    activity::onInfo(activity::types::eggs, event, christmasView);
    package.command(zdPlay, [](Id count) {
        const auto smash = [count] { proxy<DrawsProxy>().doZdAction(count); };
        // The win has to be in the state before the signal, because smash reads it from there.
        newCS(cs::huodong::hd291Zadan{.num = count}).take(sc::sdhuodong().win).then(smash).send();
    });
    package.command(sureBuyTips, askFirst);
    package.command(setShowTips, [](Id asks) { newCS(cs::huodong::hd291Set{.type = asks}).send(); });
    package.command(zdCollect, [](Id row) { newCS(cs::huodong::hd292exchange{.id = row}).then(floatAwards).send(); });
}

}  // namespace game::draws
