/*
 * Leads from a daily task to the place where it is done, and opens the tasks again once that place
 * has closed. jumpTo looks the task up in a table, asks whether anything stands in the way, shows
 * the fitting main page and sets out through the door. A Trip remembers that a place is still
 * expected to open; the showView command takes that mark and starts to wait for the screen's end.
 * The mark must be set before the door is tried, as a screen may open at once.
 */
#include "game/task/jumps.h"
#include "conf/dailyTask.h"
#include "conf/player.h"
#include "game/book/book.h"
#include "game/cell/cell.h"
#include "game/city/city.h"
#include "game/feast/feast.h"
#include "game/fight/fight.h"
#include "game/home/home.h"
#include "game/huaan/huaan.h"
#include "game/look/look.h"
#include "game/player/player.h"
#include "game/popups/popups.h"
#include "game/rank/rank.h"
#include "game/shiye/shiye.h"
#include "game/taofa/taofa.h"
#include "game/task/task.h"
#include "game/trade/trade.h"
#include "game/union/union.h"
#include "game/universe/universe.h"
#include "game/welfare/welfare.h"
#include "game/yamen/yamen.h"
#include "gameui/switches.h"
#include "sc/family.h"
#include "sc/union.h"
#include "sornmvc/here.h"
#include "sornmvc/popup.h"
#include "sornmvc/timers.h"

namespace game::task {

// ---- what may stand in the way: the tip that tells it, or nothing

static std::string unless(bool isOpen, std::string_view tip) { return isOpen ? "" : lang(tip); }
static bool hasRank(Id level) { return sc::user().user.level >= level; }
static bool isBuilt(Id building) { return proxy<universe::UniverseProxy>().isOpen(building); }
static bool hasInnerCourt() { return proxy<home::HomeProxy>().isShowYard; }

// Both conditions must hold: 15 servants of whom the best has level 59 still get the tip, and so
// do 14 with one at level 60.
static std::string needsDebaters() {
    constexpr Id fewest = 15, level = 60;
    const auto& servants = sc::hero().heroList;
    const bool hasOne = std::ranges::any_of(servants, [](const auto& servant) { return servant.level >= level; });
    return unless(std::ssize(servants) >= fewest && hasOne, "mission.tip1");
}

static std::string needsRankForUnion() {
    // The switch may move the limit; without a number there, rank 6 counts. The tip names the
    // rank, which is why unless() does not serve here.
    const Id level = proxy<GobalSwitchProxy>().getNumber("unionOpenLv").value_or(6);
    return hasRank(level) ? "" : lang("common.limiteOpenMsg", conf().officer[level].name);
}

/// Who looks for his first wife by himself is not led to her any more.
static std::string needsWife() {
    constexpr Id afterAllGuides = 1000000;
    // Happens before the check, so it takes effect even if the closed inner court then refuses the
    // jump.
    if (proxy<popups::AwardProxy>().isFirstWifeGuide) proxy<player::PlayerProxy>().gnew = afterAllGuides;
    return unless(hasInnerCourt(), "mission.tip6");
}

// ---- the way back

namespace {
struct Trip : Proxy {
    bool isDue = false;  // the place has not opened yet

    Trip() {
        listen(proxy<PopupProxy>().upWaiting, [this] { endIfRefused(); });
    }
    /// By the server, or by the place itself.
    void endIfRefused() { isDue = isDue && proxy<PopupProxy>().isWaiting(); }
};
}  // namespace

static bool isOnMainScreen() { return dynamic_cast<player::MainScreen*>(frontView()) != nullptr; }

/// One screen may lead to another.
static void awaitReturn() {
    // Ends without a panel in front, or when the tasks are open already. Otherwise it runs again
    // each time the front panel goes: from a place to a second screen, back to the main screen,
    // and there the tasks open.
    auto* const here = dynamic_cast<PanelUI*>(frontView());
    if (!here || here->key == taskView.key.text) return;
    if (isOnMainScreen()) player::task();
    else here->whenGone(awaitReturn);
}

void addWayBack(Package& package) {
    package.command(showView, [](const std::string&) {
        // The order matters: a main screen that is shown on the way does not use up the mark,
        // since exchange is reached only for other screens.
        if (!isOnMainScreen() && std::exchange(proxy<Trip>().isDue, false)) awaitReturn();
    });
}

// During a guide no way back is prepared. A door that opens its screen at once has already cleared
// the mark when endIfRefused looks; one that waits for the server keeps it.
template <class Door> static void setOut(Door door) {
    auto& trip = proxy<Trip>();
    trip.isDue = !proxy<player::PlayerProxy>().isGuided();
    door();
    trip.endIfRefused();
}

// ---- the ways in

static void enterCampaign() {
    fight::fightView.show();
    fight::checkGuide();
}

static void enterConstruction() {
    // A cid of 0 means that the player belongs to no union, so he is shown how to join one first.
    if (sc::club().memberInfo.cid == 0) union_::addUnionView.show();
    else union_::enterUnionMenu("requestConstructionList");
}

static void throughInnerCourt(Command<> door) {
    player::showHomePage(player::innerCourt);
    // jumpTo has already set out once to get here, and that trip may end before the delayed door
    // is tried. Setting out again gives the door a mark of its own.
    delayCall([door] { setOut(door); });  // that has asked the server, too
}

namespace {
struct Jump {
    std::string_view type, val;
    void (*enter)();
    std::string (*obstacle)() = nullptr;
};
constexpr Id prison = 8, tavern = 13;
// A task matches by type and val together. The type also picks the main page, and an entry without
// an obstacle is open to everybody.
constexpr Jump jumps[] = {
    {"city", "fight", enterCampaign},
    {"city", "yamen", [] { yamen::showMainView(); }, needsDebaters},
    {"city", "laofang", [] { cell::showCellView(); }, [] { return unless(isBuilt(prison), "mission.tip2"); }},
    {"city", "feast", [] { feast::showFeastView({}); }, [] { return unless(isBuilt(tavern), "mission.tip3"); }},
    {"city", "palace", [] { city::enterPalace(); }},
    {"city", "union_construc", enterConstruction, needsRankForUnion},
    {"city", "taofa", [] { taofa::showTaoFa(); }, [] { return unless(hasRank(9), "mission.tip4"); }},
    {"city", "trade", [] { trade::showTradeView(); }, [] { return unless(hasRank(10), "mission.tip5"); }},
    {"home", "servant1", [] { player::servant(); }},
    {"home", "servant2", [] { player::servant(); }},
    {"home", "wife", [] { throughInnerCourt(home::showWifeView); }, needsWife},
    {"home", "look", [] { look::enterLookView(); }, [] { return unless(hasRank(3), "mission.tip7"); }},
    {"home", "nianka", [] { welfare::openCardView(welfare::yearly); }},
    {"home", "jingying", [] { huaan::showHuaanView(); }},
    {"home", "shiye", [] { shiye::shiyeView.show(); }},
    {"home", "local_rank", [] { rank::showLocalView(); }},
    {"home", "monthlyCard", [] { welfare::openCardView(welfare::monthly); }},
    {"home", "child", [] { throughInnerCourt(home::showSonView); },
     [] { return unless(hasInnerCourt(), "mission.tip8"); }},
    {"home", "book", [] { book::bookView.show(); }}};
}  // namespace

bool jumpTo(const row::DailyTask& task) {
    const auto* jump =
        std::ranges::find_if(jumps, [&](const Jump& one) { return one.type == task.jump && one.val == task.jumpVal; });
    if (jump == std::end(jumps)) {
        player::showHomePage(player::current);
        return true;
    }
    // Asked before any page changes, so a refused player stays where he is, with the tip.
    if (const auto why = jump->obstacle ? jump->obstacle() : ""; !why.empty()) {
        tip(why);
        return false;
    }
    // The main page comes first, so that the place opens above it and awaitReturn finds it when
    // the place has closed.
    player::showHomePage(jump->type == "city" ? player::capital : player::residence);
    setOut(jump->enter);
    return true;
}

}  // namespace game::task
