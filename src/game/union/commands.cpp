// What the union asks of the server.
#include <algorithm>
#include "cs/club.h"
#include "game/bag/bag.h"
#include "game/union/keys.h"
#include "game/union/rules.h"
#include "gameui/dialog.h"
#include "gameui/keys.h"

namespace game::union_ {

namespace ask = cs::club;

static UnionProxy& unions() { return proxy<UnionProxy>(); }

// Closes a screen through its panel rather than through its key. Nothing happens if the screen is
// not shown or its view is not a PanelUI.
void closeScreen(View<> screen) {
    const auto& all = session().shown();
    const auto shown = std::ranges::find(all, std::string_view(screen.key), &Session::Shown::key);
    if (auto* panel = shown == all.end() ? nullptr : dynamic_cast<PanelUI*>(shown->view.get())) panel->close();
}

// ---- coming and going

static void arrive() {
    unionCreateView.hide();
    enterUnionMenu("");
}

// The weixin text travels in the field quvel, and the tick becomes 1 or 0. The notice is not sent
// here; saveUnionInfo does that.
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
    enterUnion();
    unionSearchView.hide();
    unionRankView.hide();
    // An application need not make him a member at once, so membership is looked up again after
    // the reply. Only somebody still without a union has this screen closed.
    if (!unions().isInUnion()) closeScreen(addUnionView);
}

static void left() {
    exitUnionMenu();
    // Cleared before the signal goes out, so that whoever listens to it already finds the record
    // gone.
    unions().hasRecord = false;
    unions().left();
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
        // 1 opens the ranking on its first tab, the one filled from the club list.
        newCS(ask::clubList{.cid = id}).before([] { unionRankView.show(1); }).send();
    });
    package.command(exitUnion, [] { newCS(ask::outClub{}).before(left).send(); });
    package.command(dismissUnion, [](const std::string& password) {
        newCS(ask::delClub{.password = password}).before(dismissed).send();
    });
}

// ---- running it

static void appoint(const wire::membersInfo& member, Id post) {
    // Post and name are copied, since the tip is shown only after the reply. The post is part of
    // the text's key: post 3 reads "union.changeTip3".
    const auto tell = [post, name = member.name] { tip(lang("union.changeTip" + toText(post), name)); };
    newCS(ask::memberPost{.fuid = member.id, .postid = post}).then(tell).send();
}

static void decide(Id applicant, bool accepts) {
    if (applicant == 0) return;  // to the server that would mean all of them
    // Refusals go through the same command that can also refuse everybody with 0, which is why the
    // check above must come first.
    if (accepts) newCS(ask::yesJoin{.fuid = applicant}).send();
    else reject(applicant);
}

// The list is asked for in either case; the flag decides only whether its dialog opens, so false
// refreshes the data quietly.
static void listApplicants(bool shows) {
    const auto show = [shows] {
        if (shows) unionApplyListView.show();
    };
    newCS(ask::applyList{}).before(show).send();
}

// The name can be changed from the union's dialog or from the bag's, and this one reply hides
// both. The payment is passed on unchanged as the request's type.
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
    package.command(allowRandomJoin, [](Id join) {
        const auto draw = [] { proxy<Bindings>().noteChange(); };  // a refusal takes the tick back
        newCS(ask::isJoin{.join = join}).end(draw).send();
    });
    package.command(changePosition, appoint);
    package.command(showTransferView, [] { newCS(ask::transList{}).then(transferView).send(); });
    package.command(transWang, [](const std::string& password, Id heir) {
        newCS(ask::transWang{.password = password, .fuid = heir}).then(tells(&UnionProxy::closeTransView)).send();
    });
    package.command(modifyPwd, [](const std::string& password) {
        newCS(ask::clubPwd{.password = password}).then([] { tip("修改密码成功"); }).send();
    });
    package.command(modifyUnionName, rename);
    package.command(saveUnionInfo, [](const Details& club) {
        // Only these four fields are saved. Name, password and the tick in Details have requests
        // of their own, so whatever they hold here is ignored.
        newCS(ask::clubInfoSave{.qq = club.qq, .quvel = club.weixin, .outmsg = club.outmsg, .notice = club.notice})
            .send();
    });
}

void addCommands(Package& package) {
    // Both functions need the same signature, or the type of the braced list could not be deduced.
    for (const auto add : {addMembership, addRunning}) add(package);
}

}  // namespace game::union_
