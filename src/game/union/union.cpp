#include "game/union/union.h"
#include <algorithm>
#include "game/time/time.h"
#include "game/union/keys.h"
#include "gameui/keys.h"
#include "gameui/parts/boss_hit_screen.h"
#include "sc/event_hubs.h"

namespace game::union_ {

std::string getPosition(Id post) {
    return post >= post::leader && post <= post::expelled ? lang("union.pos" + toText(post)) : "";
}

const row::Union& getUnionConf(Id level) {
    static const row::Union none;
    const auto* row = conf().union_.find(std::max<Id>(level, 1));
    return row ? *row : none;
}

Id maxMember(Id level) { return std::max<Id>(1, getUnionConf(level).maxMember); }

const wire::SClubInfo* UnionProxy::unionInfo() const {
    const auto& club = sc::club();
    const bool isAnother = hasMembership && (!isInUnion() || club.memberInfo.cid != club.clubInfo.id);
    return hasRecord && !isAnother ? &club.clubInfo : nullptr;
}

const wire::SMemberInfo* UnionProxy::memberInfo() const { return hasMembership ? &sc::club().memberInfo : nullptr; }

const wire::membersInfo* UnionProxy::getMemberInfoById(Id uid) const {
    const auto* own = unionInfo();
    return own ? findById(own->members, uid) : nullptr;
}

static void bindUnion(Package& package) {
    const auto& club = sc::club();
    package.bind(club.clubInfo, [](const auto&) {
        auto& unions = proxy<UnionProxy>();
        unions.hasRecord = true;
        unions.updateUnionInfo();
        unions.upManDlg();
        unions.upBuildPrompt();
        unions.upClubfightDlg();
    });
    package.bind(club.memberInfo, [](const auto& own) {
        proxy<UnionProxy>().hasMembership = true;
        proxy<time::TimeProxy>().checkTime(time::Countdown{own.ltime.next, own.ltime.label, true});
        proxy<UnionProxy>().updateMemberInfo();
    });
    package.bind(club.applyList, [](const auto& applicants) {
        proxy<UnionProxy>().updateApplyListList();
        mark(static_cast<int>(applicants.size()), "union/apply");
    });
    package.bind(sc::bhczhuodong(), [](const auto&) {
        auto& unions = proxy<UnionProxy>();
        unions.hasChargeEvent = true;
        unions.updateChargeInfo();
        unions.updateRedDot();
    });
    package.bind(club.clubList, tells(&UnionProxy::updateClubList));
    package.bind(club.myClubRid, tells(&UnionProxy::upMyRank));
    package.bind(club.shopList, tells(&UnionProxy::updateShopList));
    package.bind(club.clubKuaInfo, tells(&UnionProxy::upClubfightDlg));
    package.bind(club.clubLog, tells(&UnionProxy::updateClubLogList));
}

static void bindBosses(Package& package) {
    const auto& club = sc::club();
    package.bind(club.bossInfo, [](const auto& bosses) {
        for (const auto& boss : bosses) proxy<time::TimeProxy>().checkTime(boss.ltime);
        proxy<UnionProxy>().updateBossList();
        proxy<UnionProxy>().upManDlg();
    });
    package.bind(club.bigBossInfo, [](const auto& bosses) {
        if (!bosses.empty()) proxy<time::TimeProxy>().checkTime(bosses.front().ltime);
        proxy<UnionProxy>().updateEliteBoss();
    });
    package.bind(club.bossInfoList, [](const auto&) { proxy<UnionProxy>().hasBossCounts = true; });
    package.bind(club.bossft, [](const auto& states) {
        proxy<UnionProxy>().updateFighterList();
        updateServant(fightStates(states));
    });
    package.bind(club.win, tells(&UnionProxy::updateReport));
    package.bind(club.bigWin, tells(&UnionProxy::updateBigReport));
    package.bind(club.uidLog, tells(&UnionProxy::updateFightRankList));
    package.bind(club.heroLog, tells(&UnionProxy::updateFightInfoList));
    package.bind(club.bigHeroLog, tells(&UnionProxy::updateEliteFightInfoList));
}

void init(Package& package) {
    for (const auto add : {addCommands, addJoining, addHall, addLogs, addMembers, addManagement, addConstruction,
                           addCharge, addWorks, addWorksSite, addBosses, addBossFights})
        add(package);
    bindUnion(package);
    bindBosses(package);
}

}  // namespace game::union_
