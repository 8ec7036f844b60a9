// What the union asks of the server.
#include <algorithm>
#include "cs/club.h"
#include "cs/huodong.h"
#include "game/bag/bag.h"
#include "game/guide/guide.h"
#include "game/union/keys.h"
#include "game/union/rules.h"
#include "gameui/dialog.h"
#include "gameui/keys.h"

namespace game::union_ {

namespace ask = cs::club;

static UnionProxy& unions() { return proxy<UnionProxy>(); }

/// Unlike hiding it, this brings a main screen back where nothing else is left.
static void closeScreen(View<> screen) {
    const auto& all = session().shown();
    const auto shown = std::ranges::find(all, std::string_view(screen.key), &Session::Shown::key);
    if (auto* panel = shown == all.end() ? nullptr : dynamic_cast<PanelUI*>(shown->view.get())) panel->close();
}

// ---- the way in

static void enter() {
    if (unions().isInUnion()) enterUnionMenu("");
    else addUnionView.show();
    guide::hideNewFuncGuide();
}

static void requestHall(bool isOnlyShowMenu, const std::string& act) {
    const bool toShop = act == "requestShopList", toConstruction = act == "requestConstructionList";
    auto request = newCS(ask::clubInfo{});
    if (toShop) request.set(ask::shopList{});
    if (toConstruction) unions().updateMemberInfo();
    const auto show = [=] {
        unions().upManDlg();
        unionMenuView.show();
        if (!isOnlyShowMenu) openMoreView(true, unionLog);
        if (toShop) unionConvertView.show();
        if (toConstruction) unions().toConstruction();
    };
    // Who has just joined sees the way in until the hall stands, and not the residence in between.
    request.then(show).end([] { closeScreen(addUnionView); }).send();
}

static void leaveHall() {
    closeScreen(unionMenuView);
    openMoreView(false, 0);
}

static void addEntering(Package& package) {
    package.command(enterUnion, enter);
    package.command(enterUnionConstruction, [] {
        enter();
        unions().toConstruction();
    });
    package.command(enterCrossUnionFight, [] {
        enter();
        unions().toUnionWar();
    });
    package.command(enterUnionMenu, [](const std::string& act) { requestEnterUnion(false, act); });
    package.command(requestEnterUnion, requestHall);
    package.command(exitUnionMenu, leaveHall);
    package.command(openMoreView, [](bool isOpen, Id log) {
        if (isOpen) moreView.show(log);
        else moreView.hide();
    });
}

// ---- coming and going

static void arrive() {
    unionCreateView.hide();
    enterUnionMenu("");
}

static void create(const Details& club) {
    newCS(ask::clubCreate{.qq = club.qq,
                          .isJoin = club.isJoin ? 1 : 0,
                          .quvel = club.weixin,
                          .password = club.password,
                          .outmsg = club.outmsg,
                          .name = club.name})
        .before(arrive)
        .send();
}

static void applied() {
    enter();
    unionSearchView.hide();
    unionRankView.hide();
    if (!unions().isInUnion()) closeScreen(addUnionView);
}

static void left() {
    exitUnionMenu();
    unions().hasRecord = unions().hasChargeEvent = false;
}

static void dismissed() {
    addUnionView.show();
    unionManageView.hide();
    unionConfirm.hide();
    exitUnionMenu();
    unions().hasRecord = false;
}

static void addMembership(Package& package) {
    package.command(createUnion, create);
    package.command(applyUnion, [](const cs::Value& id) { newCS(ask::clubApply{.cid = id}).then(applied).send(); });
    package.command(randomAddUnion, [] { newCS(ask::clubRand{}).before(arrive).send(); });
    package.command(searchUnion, [](const std::string& id) { newCS(ask::clubFind{.cid = id}).send(); });
    package.command(requestRankList, [](const cs::Value& id) {
        newCS(ask::clubList{.cid = id}).before([] { unionRankView.show(1); }).send();
    });
    package.command(exitUnion, [] { newCS(ask::outClub{}).before(left).send(); });
    package.command(dismissUnion, [](const std::string& password) {
        newCS(ask::delClub{.password = password}).before(dismissed).send();
    });
}

// ---- running it

static void appoint(const wire::membersInfo& member, Id post) {
    const auto tell = [post, name = member.name] {
        tip(lang("union.changeTip" + toText(post), name));
        unions().updateMembers();
    };
    newCS(ask::memberPost{.fuid = member.id, .postid = post}).then(tell).send();
}

static void decide(Id applicant, bool accepts) {
    if (applicant == 0) return;  // to the server that would mean all of them
    if (accepts) newCS(ask::yesJoin{.fuid = applicant}).send();
    else reject(applicant);
}

static void listApplicants(bool shows) {
    const auto show = [shows] {
        if (shows) unionApplyListView.show();
    };
    newCS(ask::applyList{}).before(show).send();
}

static void rename(const std::string& name, Id payment) {
    const auto hide = [] {
        unionRename.hide();
        bag::unionRenameView.hide();
    };
    newCS(ask::clubName{.name = name, .type = payment}).before(hide).send();
}

static void addRunning(Package& package) {
    package.command(getApplyList, listApplicants);
    package.command(joinResult, decide);
    package.command(reject, [](Id applicant) { newCS(ask::noJoin{.fuid = applicant}).send(); });
    package.command(allowRandomJoin, [](Id join) { newCS(ask::isJoin{.join = join}).send(); });
    package.command(showChangePositionView, [](const auto& member) { changePositionView.show(member); });
    package.command(changePosition, appoint);
    package.command(showTransferView, [] { newCS(ask::transList{}).then([] { transferView.show(); }).send(); });
    package.command(transWang, [](const std::string& password, Id heir) {
        newCS(ask::transWang{.password = password, .fuid = heir}).then(tells(&UnionProxy::closeTransView)).send();
    });
    package.command(modifyPwd, [](const std::string& password) {
        newCS(ask::clubPwd{.password = password}).then([] { tip("修改密码成功"); }).send();
    });
    package.command(modifyUnionName, rename);
    package.command(saveUnionInfo, [](const Details& club) {
        newCS(ask::clubInfoSave{.qq = club.qq, .quvel = club.weixin, .outmsg = club.outmsg, .notice = club.notice})
            .send();
    });
}

static void addRewards(Package& package) {
    package.command(dayGongXian, [](Id kind, const Call& ended) {
        newCS(ask::dayGongXian{.dcid = kind}).then(floatAwards).end(ended).send();
    });
    package.command(requestShopList, [] { newCS(ask::shopList{}).before([] { unionConvertView.show(); }).send(); });
    package.command(buyGoods, [](Id goods) { newCS(ask::shopBuy{.id = goods}).then(floatAwards).send(); });
    package.command(requestUnionCharge, [] { newCS(cs::huodong::hd445Info{}).then(showUnionChargeView).send(); });
    package.command(showUnionChargeView, [] { unionChargeView.show(); });
    package.command(requestReceivRwd, [](Id tier, Id day) {
        newCS(cs::huodong::hd445Rwd{.id = tier, .day = day}).then(floatAwards).send();
    });
}

// ---- the works

static void endDispatch() {
    unions().initServant();
    ka(0);
}

static void askProgress(Id building, Id servant) {
    const auto isSent = std::make_shared<bool>(false);  // the servant; then that request ends the dispatch
    const auto goOn = [=] {
        *isSent = !getSingleHouseInfo(building).isDone();
        if (*isSent) sendHouseHoldMake(building, servant);
        if (building == 0) houseHoldView.show();
        sendHouseHoldCjInfo(false);
    };
    const auto release = [=] {
        if (building != 0 && !*isSent) endDispatch();
    };
    newCS(ask::householdInfo{}).then(goOn).end(release).send();
}

static void dispatch(Id building, Id servant) {
    const auto show = [] {
        unions().initServant();
        unions().updateHouseDetailView();
        floatAwards();
        unions().gotoItem();
    };
    newCS(ask::householdMake{.heroid = servant, .id = building}).then(show).end(endDispatch).send();
}

static void claimWork(Id building) {
    const auto show = [building] {
        houseHoldGetSuccView.show(building);
        unions().initAchievementList();
        unions().updateGoldTicket();
        unions().updateView();
    };
    newCS(ask::householdRwd{.id = building}).then(show).send();
}

static void addWorking(Package& package) {
    package.command(sendHouseHoldInfo, askProgress);
    package.command(sendHouseHoldMake, dispatch);
    package.command(sendHouseHoldReward, claimWork);
    package.command(sendHouseHoldCjInfo, [](bool shows) {
        const auto show = [shows] {
            if (shows) houseHoldAchievementView.show();
            unions().updateView();
        };
        newCS(ask::householdCjInfo{}).then(show).send();
    });
    package.command(sendHouseHoldRankInfo, [](Id building) {
        newCS(ask::householdRankInfo{.id = building})
            .take(sc::club().msmyScore)
            .take(sc::club().msscoreRank)
            .then([building] { houseHoldRecordView.show(building); })
            .send();
    });
    package.command(recoveryServantWin, [](Id servant) {
        constexpr Id orderOfBattle = 124;
        bag::newThingSure(orderOfBattle, lang("houseHold.oneKeyResetAct"), 1, [servant] {
            newCS(ask::clubMsHeroCone{.id = servant}).then(tells(&UnionProxy::initServant)).send();
        });
    });
}

// ---- the bosses

static void openBoss(Id boss, Id payment) {
    const auto hide = [] {
        unionCopyOpenView.hide();
        unionCopyOpenView1.hide();
        unions().updateGoldTicket();
    };
    newCS(ask::clubBossOpen{.cbid = boss, .type = payment}).before(hide).send();
}

static void hitBoss(Id boss, Id servant, const Call& ended) {
    constexpr int died = 2;
    newCS(ask::clubBossPK{.cbid = boss, .id = servant})
        .take(sc::club().win)
        .before([] { unions().hasBossDie = false; })
        .before(died, [] { unions().hasBossDie = true; })
        .end(ended)
        .send();
}

static void addFighting(Package& package) {
    package.command(requestBossList, [] { newCS(ask::clubBossInfo{}).send(); });
    package.command(requestEliteBoss, [] {
        const auto show = [] { unionCopyView.show(isOpenHd(eliteBoss) && getEliteIsOpen() ? 2 : 1); };
        newCS(ask::clubBigBossInfo{}).then(show).send();
    });
    package.command(reqOpenCopy, openBoss);
    package.command(showEliteDialog, [](const Call& yes) { unionEliteDialogView.show(yes); });
    package.command(requestOpenEliteBoss, [](Id boss, Id payment, const Call& opened) {
        newCS(ask::clubBigBossOpen{.cbid = boss, .type = payment}).then(opened).send();
    });
    package.command(unionFight, hitBoss);
    package.command(requestPlayEliteBoss, [](Id boss, Id servant, const Call& ended) {
        newCS(ask::clubBigBossPK{.cbid = boss, .id = servant})
            .take(sc::club().bigWin)
            .take(sc::msgwin())
            .end(ended)
            .send();
    });
    package.command(reliveServant, [](Id servant, const Call& revived) {
        newCS(ask::clubHeroCone{.id = servant}).then(revived).send();
    });
    package.command(requestFightRank, [](Id boss, Id exp) {
        const auto open = [=](const auto&) { unionFightRank.show(boss, exp); };
        newCS(ask::clubBossHitList{.id = boss}).take(sc::club().uidLog, open).send();
    });
    package.command(requestFightInfo, [](Id boss) {
        const auto show = [](const auto&) { unions().updateFightInfoList(); };
        newCS(ask::clubBosslog{.id = boss}).take(sc::club().heroLog, show).send();
    });
    package.command(requestEliteFightInfo, [](Id boss) {
        const auto show = [](const auto&) { unions().updateEliteFightInfoList(); };
        newCS(ask::clubBigBosslog{.id = boss}).take(sc::club().bigHeroLog, show).send();
    });
    package.command(requestEliteHurtinfo, [](Id boss) {
        const auto show = [](const auto&) { unions().updateFightRankList(); };
        newCS(ask::clubBigBossHitList{.id = boss}).take(sc::club().uidLog, show).send();
    });
}

void addCommands(Package& package) {
    for (const auto add : {addEntering, addMembership, addRunning, addRewards, addWorking, addFighting}) add(package);
}

}  // namespace game::union_
