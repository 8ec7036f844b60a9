/*
 * Turns the server's data into the lists that the pickers show, and ties the commands to requests
 * and views. A request takes its ids from `curMate` or from its arguments; the replies stand in
 * `sc::xingqin()`, from which the result views read them. The set `seen` puts out a relative's red
 * dot locally, until fresh news arrives.
 */
#include "game/xingQin/xingQin.h"
#include <algorithm>
#include <tuple>
#include "cs/xingqin.h"
#include "game/bag/bag.h"
#include "game/child/child.h"
#include "game/player/player.h"
#include "game/xingQin/dialogs.h"
#include "gameui/switches.h"

namespace game::xingQin {

static XinQinProxy& visits() { return proxy<XinQinProxy>(); }

// False for a relative without an entry in the news, and for one whose guests have been looked at
// since.
bool isXQHD(Id relative) {
    const auto* news = findBy(sc::xingqin().checknew.newListQj, &wire::Xq_NewsQj::fuid, relative);
    return news && news->isNew == 1 && !visits().seen.contains(relative);
}

const wire::Xq_xingqin* XinQinProxy::visitOf(Id child) const {
    const auto& all = sc::xingqin().xingqinlist;
    // Searches from the back, so the latest entry wins: for child 7 in the order 7, 9, 7 it finds
    // the third.
    const auto found = std::ranges::find(all.rbegin(), all.rend(), child, &wire::Xq_xingqin::sid);
    return found == all.rend() ? nullptr : &*found;
}

child::Children XinQinProxy::getChildXingQinList() const {
    auto list = proxy<child::ChildProxy>().minorList();
    std::erase_if(list, [this](const child::Child& own) {
        const auto* last = visitOf(own.id);
        return own.name.empty() || own.isxingqin == 1 || (last && last->is_xingqin == 1);
    });
    // Keys sort upwards and false comes before true, so children without a visit lead, and the
    // negated values put the strongest of them first: level 5 with 300 beats level 5 with 200. The
    // others follow by the end of their rest, the earliest first.
    std::ranges::stable_sort(list, {}, [this](const child::Child& own) -> std::tuple<bool, Id, Id> {
        if (const auto* last = visitOf(own.id)) return {true, last->cd.next, 0};
        return {false, -child::topLevel(own), -child::totalEp(own)};
    });
    return list;
}

child::Children XinQinProxy::getChildRecallList() const {
    auto list = proxy<child::ChildProxy>().minorList();
    std::erase_if(list, [](const child::Child& own) { return own.isxingqin != 1; });
    // A child without a recorded visit gets time 0 and so comes first.
    std::ranges::stable_sort(list, {}, [this](const auto& own) { return visitOf(own.id) ? visitOf(own.id)->time : 0; });
    return list;
}

std::vector<wire::WifeInfo> XinQinProxy::getWifeXingQinList() const {
    auto list = sc::wife().wifeList;
    std::erase_if(list, [](const auto& wife) {
        // Leaves out the banished, and whoever already stands in the server's `wifelist`.
        return wife.banish != 0 || findBy(sc::xingqin().wifelist, &wire::Xq_wife::wid, wife.id);
    });
    std::ranges::stable_sort(list, std::greater(), &wire::WifeInfo::love);
    return list;
}

static void showReturns() {
    Visits unseen = sc::xingqin().successlist;
    std::erase_if(unseen, [](const auto& visit) { return visit.is_win != 0; });
    showXQSuccessView(unseen);
}

static void addSending(Package& package) {
    package.view<ChildListView>(childListView, showChildView);
    package.view<RecallListView>(recallListView, showRecallListView);
    package.view<XinQinSuccessView>(xinQinSuccessView);
    package.command(showUseItemView, [] {
        constexpr Id sedanChair = 216;
        // Reads `curMate` only when it is called, so the child must have been chosen by then.
        const auto go = [] { sendDoXQlist(visits().curMate.relative.uid, visits().curMate.sid); };
        bag::thingSure(Id{sedanChair}, lang("xq.desc14"), always(1), go);
    });
    package.command(sendDoXQlist, [](Id relative, Id child) {
        const auto tell = [] { tip(lang("xq.desc15")); };
        newCS(cs::xingqin::doxingqin{.fuid = relative, .sid = child}).then(tell).send();
    });
    package.command(sendDoZHlist, [] {
        const auto tell = [] {
            showDoIntervieView(lang("xq.desc10"), onlyTells);
            floatAwards();
        };
        newCS(cs::xingqin::dozhaohui{.sid = visits().curMate.zhsid}).then(tell).send();
    });
    package.command(sendXQCGlist, [] { newCS(cs::xingqin::xingqinsuc{}).then(showReturns).send(); });
    package.command(showXQSuccessView, [](Visits list) {
        // Runs again for each visit in the chain, since the view passes its remainder back here.
        // It drops children whom the player no longer has.
        std::erase_if(list, [](const auto& visit) { return !proxy<child::ChildProxy>().getChildById(visit.sid); });
        if (isSwitchedOn("isXingQin") && !list.empty()) xinQinSuccessView.show(list);
    });
}

static void addReceiving(Package& package) {
    package.view<IntervieListView>(intervieListView);
    package.view<WifeListView>(wifeListView);
    package.view<IntervieSuccView>(intervieSuccView);
    for (const auto& key : {showWifeListView, showWifeList}) package.command(key, wifeListView);
    package.command(sendJJlist, [] {
        // Copied when the request is sent: `curMate` may name another relative by the time the
        // reply comes, and the wrong dot would go out.
        const Id relative = visits().curMate.relative.uid;
        const auto open = [relative](const auto&) {
            proxy<player::PlayerProxy>().showFriendBtnRedDot(false);
            // Has to come before noteChange, so that whatever is drawn anew finds the relative in
            // `seen` through isXQHD.
            visits().seen.insert(relative);
            proxy<Bindings>().noteChange();
            intervieListView.show();
        };
        newCS(cs::xingqin::jiejianlist{.fuid = relative}).take(sc::xingqin().jiejianlist, open).send();
    });
    package.command(sendDoJJlist, [] {
        const auto& chosen = visits().curMate;
        const auto tell = [](const auto&) {
            visits().closeWifeListView();
            intervieSuccView.show();
        };
        newCS(cs::xingqin::dojiejian{.wifeid = chosen.jjwifeid, .fuid = chosen.guest.fuid, .sid = chosen.guest.sid})
            .take(sc::xingqin().jiejianres, tell)
            .send();
    });
}

// Each change of `checknew` empties `seen`, so new visitors can light a dot that was put out
// before.
void init(Package& package) {
    package.view<HudongView>(hudongView);
    package.view<DoIntervieView>(doIntervieView, showDoIntervieView);
    package.bind(sc::xingqin().checknew, [](const auto&) { visits().seen.clear(); });
    package.command(sendXQlist, [] { newCS(cs::xingqin::xingqininfo{}).send(); });
    package.command(showHudongView, [](const Relative& relative) {
        visits().curMate.relative = relative;
        hudongView.show();
    });
    package.command(visitRelative, [](const std::function<void()>& closeMenu) {
        // Copied before the menu closes, so the call does not depend on `curMate` staying as it
        // is. Without a function the menu stays open.
        const auto visit = visits().curMate.relative.visitFunc;
        if (!visit) return;
        closeMenu();
        visit();
    });
    addSending(package);
    addReceiving(package);
}

}  // namespace game::xingQin
