/*
 * Registers the tavern's commands and views, sends its requests and copies the server's state into
 * FeastProxy. Two taverns are served at once: isRevised() is asked at each action and picks the
 * request, the shop or the view, while the state sections of both are bound to the same proxy. A
 * visit empties presentInfo, the bindings fill it again, and the hall that is shown afterwards
 * reads it from there. Dialogs that wait for an answer are closed through the proxy's signals.
 */
#include "game/feast/feast.h"
#include <cmath>
#include "conf/boite.h"
#include "conf/conf.h"
#include "cs/boite.h"
#include "cs/jiulou.h"
#include "game/bag/bag.h"
#include "game/feast/feast_views.h"
#include "game/guide/guide.h"
#include "game/time/time.h"
#include "gameui/switches.h"
#include "sc/banquet.h"
#include "sc/banquet_revised.h"

namespace game::feast {

bool isRevised() { return isSwitchedOn("jiulouRevision"); }
// With both switches on the revised tavern wins, and nothing is shut.
bool isShut() { return isSwitchedOn("jiulou") && !isRevised(); }

// ---- the shop

/// Each purchase makes it a fifth dearer, until nobody can pay.
static std::int64_t priceAfter(std::int64_t cost, std::int64_t purchases) {
    // The limit keeps the result within what a 64-bit integer can hold; without it the cast would
    // be undefined after enough purchases. It also lies below 2^53, up to which a double holds
    // every integer exactly. Fractions are dropped: a cost of 100 after 3 purchases is 172.8 and
    // becomes 172.
    constexpr double highest = 9e15;
    return static_cast<std::int64_t>(std::min(highest, static_cast<double>(cost) * std::pow(1.2, purchases)));
}

// In the old tavern the server sends complete offers with price, discount and whether they are
// bought. In the revised one the goods come from the configuration and the server only counts
// purchases, so discount and isBought keep their defaults.
Shop FeastProxy::shopInfo() {
    Shop shop{isRevised() ? sc::boite().jlShop.score : sc::jiulou().jlShop.score};
    if (!isRevised()) {
        for (const auto& line : sc::jiulou().jlShop.list)
            shop.goods.push_back({line.id, rewardOf(line.item), line.cost, line.discount, line.buy != 0});
        return shop;
    }
    for (const auto& row : conf().exchangeShop.rows()) {
        // No entry means that nothing was bought yet, which leaves the price at its base.
        const auto* bought = findById(sc::boite().jlShop.list, row.id);
        shop.goods.push_back({row.id, rewardOf(row.good), priceAfter(row.cost, bought ? bought->num : 0)});
    }
    return shop;
}

// ---- requests

/// What both taverns understand goes to the one that is open.
static cs::Request ask(const std::string& action, const cs::Fields& fields = {}) {
    // "jlInfo" becomes "boite.jlInfo" or "jiulou.jlInfo". Only actions with the same fields in
    // both can go this way; join builds its requests itself because theirs differ.
    return newCS((isRevised() ? "boite." : "jiulou.") + action, fields);
}

static void enter(const std::function<void()>& opened) {
    if (isShut()) return tip(lang("feast.hidetips"));
    // The screen is shown before the callback runs, so whatever that opens comes after it. The
    // callback may be empty, hence the test.
    const auto open = [opened] {
        feastView.show();
        if (opened) opened();
        guide::hideNewFuncGuide();
    };
    ask("jlInfo").then(open).send();
}

static void hold(Id kind) {
    auto& tavern = proxy<FeastProxy>();
    // The hall is shown before the message, which therefore comes up last. If the request brings
    // no answer, the hold dialog is still open for another try.
    const auto begin = [&tavern, kind] {
        tavern.closeHoldView();
        dinnerView.show();
        sucView.show(kind);
    };
    ask("yhHold", {{"type", kind}, {"isOpen", tavern.isOpen}}).then(begin).send();
}

static void visit(const cs::Value& host, bool isOwn) {
    // A foreign host is greeted with gotoView. At his own banquet the player gets the interim
    // results while isover is 0 and the final ones otherwise; without results he just sees the
    // hall.
    const auto arrive = [isOwn] {
        auto& tavern = proxy<FeastProxy>();
        dinnerView.show();
        if (!isOwn) gotoView.show();
        else if (tavern.guestwin && tavern.guestwin->isover == 0) feastMesView.show();
        else if (tavern.guestwin) overView.show();
        tavern.closeFindView();
    };
    const auto leave = [] { proxy<FeastProxy>().presentInfo = {}; };  // the banquet that he has visited before
    ask("yhGo", {{"fuid", host}}).before(leave).then(arrive).send();
}

// The text goes to the server as it was typed. The number only serves to recognise the player's
// own uid, so text that is no number counts as somebody else's.
static void visitTyped(const std::string& host) {
    double uid = 0;
    visit(host, fromText(host, uid) && uid == static_cast<double>(sc::user().user.uid));
}

// The third value is a servant's id in the revised tavern, but in the old one a gift from 1 to 3
// or trouble.
static void join(Id host, Id seat, Id brought) {
    const auto seated = tells(&FeastProxy::closeChooseView);
    if (isRevised())
        return newCS(cs::boite::yhChi{.xwid = seat, .hid = brought, .fuid = host})
            .then(seated)
            .then(floatAwards)
            .send();
    // The award dialog floats the awards itself after a while, so only trouble, which gets no such
    // dialog, does it here.
    const auto thank = [brought] {
        if (brought != trouble) return awardView.show();
        tip(lang("feast.badtip"));
        floatAwards();
    };
    newCS(cs::jiulou::yhChi{.xwid = seat, .fuid = host, .type = brought}).then(seated).then(thank).send();
}

static void refreshShop() {
    bag::thingSure(
        bag::gold, lang("feast.refresh"), [] { return sc::jiulou().jlShopfresh.fcost; },
        [] { newCS(cs::jiulou::shopRefresh{}).send(); });
}

// ---- the package

/// The end of a banquet is nothing to tell the server.
static void watch(const wire::CdLabel& end) {
    proxy<time::TimeProxy>().checkTime(time::Countdown{end.next, end.label, true});
}

// A template because the two sections differ in type but name these parts alike.
template <class Section> static void bindTavern(Package& package, const Section& section) {
    auto& tavern = proxy<FeastProxy>();
    package.bind(section.yhshow, [&tavern](const auto& list) { tavern.feastList = list; });
    package.bind(section.win, [&tavern](const auto& win) { tavern.guestwin = win.yhnew; });
    package.bind(section.yhType, [&tavern](const auto& own) { tavern.feastType = own.type; });
    package.bind(section.yhInfo, [&tavern](const auto& visited) {
        tavern.presentInfo = visited;
        watch(visited.ltime);
    });
    package.bind(section.yhBaseInfo, [&tavern](const auto& found) {
        // The result must be stored before the signal goes out, since the signal carries nothing
        // and its listeners have to look in the proxy.
        tavern.fuser = found;
        watch(found.ltime);
        tavern.upFindUser();
    });
}

static void addViews(Package& package) {
    package.view<FeastView>(feastView);
    package.view<HoldView>(holdView, showHoldView);
    package.view<DinnerView>(dinnerView);
    package.view<GotoView>(gotoView);
    package.view<ChooseView>(chooseView);
    package.view<ChooseView2>(chooseView2);
    package.view<SucView>(sucView);
    package.view<AwardView>(awardView);
    package.view<FeastMesView>(feastMesView);
    package.view<OverView>(overView);
    package.view<MesView>(mesView, showMesView);
    package.view<FindView>(findView);
    package.view<RankView>(rankView);
    package.view<ExchangeView>(exchangeView, showExchangeView);
}

void init(Package& package) {
    auto& tavern = proxy<FeastProxy>();
    addViews(package);
    package.command(showFeastView, enter);
    package.command(setIsOpen, [&tavern](bool isOpen) { tavern.isOpen = isOpen; });
    package.command(holdFeast, hold);
    package.command(goto_, [](Id host) { visit(host, host == sc::user().user.uid); });
    package.command(gotoTyped, visitTyped);
    package.command(showChooseView, [](Id host, Id seat) {
        // Decided at each tap and not once here, because the tavern can change while the game
        // runs.
        if (isRevised()) chooseView2.show(host, seat);
        else chooseView.show(host, seat);
    });
    package.command(joinFeast, join);
    package.command(closeDinnerView, [&tavern] { tavern.closeDinnerView(); });
    package.command(showFindView, [&tavern] {
        // Forgets the last result, or the new search would open with a banquet found earlier.
        tavern.fuser.reset();
        findView.show();
    });
    package.command(find, [](const std::string& host) { ask("yhFind", {{"fuid", host}}).send(); });
    package.command(rank, [] { ask("jlRanking").then(rankView).send(); });
    package.command(exchangeProp, [](Id good) { ask("shopChange", {{"id", good}}).then(floatAwards).send(); });
    package.command(shopRefresh, refreshShop);

    // Both are bound whichever is open now, so a later switch finds the proxy connected.
    bindTavern(package, sc::jiulou());
    bindTavern(package, sc::boite());
    package.bind(sc::jiulou().jlShop, [](const auto& shop) { proxy<time::TimeProxy>().checkTime(shop.ltime); });
}

}  // namespace game::feast
