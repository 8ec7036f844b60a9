/*
 * Announces features that have opened, one at a time, and leads the player to the one he picks.
 * Waiting features lie in the proxy's tempIds. Whenever a view is shown or hidden, changeView()
 * drops those the player has reached by himself and, if nothing but a main screen is open, has
 * announce() called a little later. The dialog takes the waiting feature with the lowest id, and
 * its button sends goCmd, which goTo() resolves through the table of ways. The same view changes
 * also start the first wife's tutorial.
 */
#include "game/newFuncOpen/newFuncOpen.h"
#include "game/book/book.h"
#include "game/boss/boss.h"
#include "game/chat/chat.h"
#include "game/city/city.h"
#include "game/fight/fight.h"
#include "game/friend/friend.h"
#include "game/guide/guide.h"
#include "game/home/home.h"
#include "game/huaan/huaan.h"
#include "game/marry/marry.h"
#include "game/player/player.h"
#include "game/popups/popups.h"
#include "game/shiye/shiye.h"
#include "gameui/effects.h"
#include "gameui/pictures.h"
#include "gameui/rich_text.h"
#include "gameui/switches.h"
#include "gameui/twilight.h"
#include "sc/family.h"
#include "sornmvc/timers.h"

namespace game::newFuncOpen {

namespace {

// ---- the way to a feature

using player::capital, player::innerCourt, player::residence;
using universe::SysFunc;

// A feature's pointer has the feature's id plus 10000: feature 11 uses guide 10011.
void pointAt(const SysFunc& func) {
    constexpr Id firstPointer = 10000;
    guide::showNewFuncGuide(firstPointer + func.row.id);
}

// The building stands in the capital, so this relies on goTo() having shown that page first.
void scrollTo(const SysFunc& func) {
    proxy<city::CityProxy>().scrollToBuildingOne(func.row.ui);
    pointAt(func);
}

// Without a page, go is called from whatever screen is shown at the time.
struct Way {
    Id feature;
    std::optional<Id> page;  // the main screen that comes first
    void (*go)(const SysFunc& func);
};
// Feature 10 has an empty go, since showing the residence is the whole way. A new feature needs a
// row here; for an id without one, goTo() does nothing.
constexpr Way ways[] = {{1, std::nullopt, [](const SysFunc&) { city::enterPalace(); }},
                        {2, std::nullopt, [](const SysFunc&) { fight::fightView.show(); }},
                        {3, capital, [](const SysFunc&) { boss::inBossView(); }},
                        {4, capital, scrollTo},
                        {5, capital, scrollTo},
                        {6, capital, scrollTo},
                        {7, capital, scrollTo},
                        {8, capital, scrollTo},
                        {9, capital, scrollTo},
                        {10, residence, [](const SysFunc&) {}},
                        {11, residence, pointAt},
                        {12, std::nullopt, [](const SysFunc&) { chat::openChat(chat::serverChannel); }},
                        {13, innerCourt, [](const SysFunc&) { home::showWifeView(); }},
                        {14, innerCourt, [](const SysFunc&) { marry::marryView.show(); }},
                        {15, innerCourt, [](const SysFunc&) { home::showSonView(); }},
                        {16, residence, [](const SysFunc&) { book::bookView.show(); }},
                        {17, residence, [](const SysFunc&) { huaan::showHuaanView(); }},
                        {18, residence, [](const SysFunc&) { shiye::shiyeView.show(); }},
                        {19, capital, scrollTo},
                        {20, capital, scrollTo},
                        {21, capital, scrollTo},
                        {22, capital, scrollTo},
                        {23, capital, [](const SysFunc&) { friend_::getQjList(); }},
                        {24, capital, scrollTo}};

void goTo(const SysFunc& func) {
    for (const Way& way : ways) {
        if (way.feature != func.row.id) continue;
        // The page has to come first, because scrollTo() and pointAt() work on what it shows.
        if (way.page) player::showHomePage(*way.page);
        way.go(func);
    }
}

// ---- the announcement

class NewFuncOpenView : public Dialog {
public:
    NewFuncOpenView();
    void close() override;

private:
    NewFuncOpenProxy& proxy_ = proxy<NewFuncOpenProxy>();
    // A copy, because close() erases the entry in tempIds while the button still needs the feature
    // afterwards. If nothing waits, the dialog gets an empty SysFunc instead of reading past the
    // end of the map.
    const SysFunc func_ = proxy_.tempIds.empty() ? SysFunc() : proxy_.tempIds.begin()->second;
};

NewFuncOpenView::NewFuncOpenView() : Dialog("common.newFuncOpenView", "cancleEvt") {
    on("goEvt", [this] {
        close();
        goCmd(func_);
    });
    const Runs words = formatRichText(lang("newFuncOpen.intro", func_.row.title), 30, {255, 255, 255});
    at("Image_31/titleNode").add(richText(words, {730, 0})).place(0, 20).as<RichText>().spacing(6, -2);
    at("window/picture").image(getFuncPreivewIbgUrl(func_.row.id));
    at("offer").text(func_.row.errmsg2);
    repeatRotateCircle(at("rays"));
}

void NewFuncOpenView::close() {
    // Erased before the dialog goes, so that the view change that follows does not announce the
    // same feature again. With 4 and 7 waiting, closing 4 leaves 7 for the next announcement.
    proxy_.tempIds.erase(func_.row.id);
    Dialog::close();
}

// ---- the right moment

/// Nothing is open but the residence or the capital, with what lies beside the screens.
bool isAtBase(bool isSoon = false) {  // once all that closes has gone
    // Layers do not count. With isSoon, views that are already closing are passed over too. If
    // nothing is shown at all, the answer is true, which is why callers that need a main screen
    // also ask showsBase().
    for (const auto& shown : session().shown())
        if (!shown.isLayer && !(isSoon && shown.view && shown.view->isClosing) &&
            shown.key != home::homeView.key.text && shown.key != city::cityView.key.text)
            return false;
    return true;
}

// Runs after a delay, so it tests anew whether the base is still free. A vigour of 0 holds the
// tutorial back once the server has reported it; before that, 0 may just mean that nothing has
// come. The flag is cleared before the guide starts, so one request starts it once.
void checkFirstWife() {
    auto& awards = proxy<popups::AwardProxy>();
    const auto& vigour = sc::wife().jingLi;
    const bool isTired = vigour.num <= 0 && proxy<NewFuncOpenProxy>().knowsVigour;
    const bool isOnHisWay = proxy<guide::GuideProxy>().newFuncGuidId.has_value();  // to a feature that has opened
    if (!isAtBase() || !awards.isFirstWifeGuide || isTired || isOnHisWay) return;
    awards.isFirstWifeGuide = false;
    guide::showGuide(guide::firstWifeGuide);
}

// While a guide to an opened feature is running, the others keep waiting.
bool hasNews() { return !proxy<NewFuncOpenProxy>().tempIds.empty() && !proxy<guide::GuideProxy>().newFuncGuidId; }

void announce() {
    if (isAtBase() && hasNews()) newFuncOpenView.show();  // else a story has come with the main screen
}

bool showsBase() { return home::homeView.isShown() || city::cityView.isShown(); }

/// An announcement follows the view that closes or opens now.
bool isDue() {
    const bool mayCome = !proxy<player::PlayerProxy>().isGuided() && isSwitchedOn("newFuncGuide");
    // The closing view may still be among those shown, hence isAtBase(true) here, where announce()
    // asks for a base that is free already.
    return mayCome && hasNews() && showsBase() && isAtBase(true);
}

// Feature 7 has two rows because either union screen counts as having found it. Features without a
// row, such as 1 or 12, are not dropped by a visit and wait for their announcement.
constexpr std::pair<std::string_view, Id> screens[] = {
    {"game.cell.CellView", 4},       {"game.yamen.YamenView", 5},
    {"game.feast.FeastView", 6},     {"game.union.AddUnionView", 7},
    {"game.union.UnionMenuView", 7}, {"game.government.GovernmentView", 8},
    {"game.taofa.TaoFaView", 9},     {"game.look.LookView", 11},
    {"game.marry.MarryView", 14},    {"game.child.ChildView", 15},
    {"game.book.BookView", 16},      {"game.trade.TradeView", 19},
    {"game.exile.ExileView", 21},    {"game.nun.NunView", 22},
    {"game.friend.FriendView", 23},  {"game.imperialTask.ImperialTaskMainView", 24}};

// Features already found are dropped first, even during a tutorial, so they are not announced
// after it. The announcement is due after 100 and the wife's tutorial after 200: if the dialog has
// opened by then, checkFirstWife() finds the base taken and leaves its flag for a later change.
void changeView(const std::string& view) {
    constexpr Id tavern = 6;
    for (const auto& [screen, feature] : screens)
        if (screen == view) proxy<NewFuncOpenProxy>().tempIds.erase(feature);  // he has found it by himself
    if (proxy<player::PlayerProxy>().isGuided()) return;
    const bool isFree = isAtBase();
    if (isFree && home::homeView.isShown()) delayCall(checkFirstWife, 200);
    if (!isSwitchedOn("newFuncGuide")) return;
    // With this switch on, the tavern is taken off the list and so not announced.
    if (isSwitchedOn("jiulou")) proxy<NewFuncOpenProxy>().tempIds.erase(tavern);
    if (isFree && showsBase()) delayCall(announce, 100);
}

}  // namespace

void init(Package& package) {
    package.view<NewFuncOpenView>(newFuncOpenView);
    package.command(goCmd, goTo);
    // Hiding counts as much as showing, since a closing dialog can be what leaves the main screen
    // free.
    for (const auto& change : {showView, hideView}) package.command(change, changeView);
    expectDialog(isDue);
    package.bind(sc::wife().jingLi, [](const auto&) { proxy<NewFuncOpenProxy>().knowsVigour = true; });
}

}  // namespace game::newFuncOpen
