// Members, applicants and heirs, and the menus of those who may decide about them.
#include <algorithm>
#include <tuple>
#include "conf/player.h"
#include "conf/union.h"
#include "game/marks/marks.h"
#include "game/rank/rank.h"
#include "game/union/keys.h"
#include "gameui/dialog.h"
#include "gameui/effects.h"
#include "gameui/list.h"
#include "gameui/names.h"
#include "gameui/parts/countdown.h"
#include "gameui/parts/part.h"
#include "gameui/pictures.h"
#include "gameui/placing.h"
#include "gameui/portraits.h"
#include "gameui/switches.h"
#include "sc/player.h"
#include "sornmvc/format.h"

namespace game::union_ {
namespace {

using Member = wire::membersInfo;

// A template, because members and applicants arrive as different records. The list of applicants
// uses it as it is, and showMember builds on it.
template <class Player> void showPlayer(const Node& box, const Player& player) {
    addHeadImg(box.at("head"), figureOf(player));
    // The tap keeps a copy of the id and no reference to the player, whose record may be replaced
    // before anybody taps.
    box.at("head").onTap([uid = player.id] { rank::showRoleView(uid, rank::Card::plain); });
    box.at("name").text(player.name);
    box.at("power").text(lang("union.shilitip") + toText(player.shili));
    box.at("office").text(lang("union.guantip") + officeOf(player.level).name);
}

// showPlayer has to run first: it writes the bare name, which is then replaced by the name with
// the post behind it.
void showMember(const Node& box, const Member& member) {
    showPlayer(box, member);
    const Node name = box.at("name").text(member.name + "(" + getPosition(member.post) + ")");
    const Node mark = box.at("mark").visible(member.jianshe > 0);
    // The picture is chosen by the number, so it is asked for only when that is above 0.
    if (member.jianshe > 0) mark.image(ArtPaths{"stage/union/hint/dedicate/hint*.png"}(member.jianshe));
    placeAfter(mark, name, 8);
    const std::string& contact = ownUnion().quvel;
    // The contact belongs to the union and not to a member. It stands in the leader's row only,
    // and nowhere when the union has given none.
    box.at("weixin").visible(isMengZhu(member.post) && !contact.empty()).text(lang("union.wtip") + contact);
    box.at("contribution").text(lang("union.perGx", member.gx, member.allGx));
    box.at("login").text(dateDiff(member.loginTime));
}

// Lists the player's own union. Each draw sorts and shows the members anew; a tap on a row's
// button opens the menu of posts for that member.
class UnionMemberView : public Dialog {
public:
    UnionMemberView() : Dialog("union.union11") {
        on("quitEvent", [this] { askToLeave(); });
        members_.on("postEvent", showChangePositionView);
        draws([this] { refill(); });
    }

private:
    static void fill(const Node& box, const Member& member) {
        showMember(box, member);
        // A lower number is a higher post. A deputy (2) gets the button for 3 and 4, but not for
        // the leader, another deputy or himself.
        box.at("postBtn").visible(isManager() && member.post > sc::club().memberInfo.post);
    }

    void refill() {
        // A copy, because sorting must not reorder the shared state.
        auto members = ownUnion().members;
        // By post first, then the latest login first, hence the minus. A leader, a member seen at
        // 100 and one seen at 200 come out as leader, 200, 100.
        std::ranges::stable_sort(members, {}, [](const Member& one) { return std::tuple(one.post, -one.loginTime); });
        at("count").text(headCount(members.size(), ownUnion().level));
        // The leader cannot simply quit. His ways out are in UnionManageView: handing the union
        // over or dissolving it.
        at("quitBtn").visible(!isMengZhu(sc::club().memberInfo.post));
        members_.show(std::move(members));
    }

    void askToLeave() {
        // Null when the union's record is not there or does not list the player; the time passed
        // on is then 0.
        const Member* own = proxy<UnionProxy>().getMemberInfoById(sc::user().user.uid);
        const auto leave = [this] {
            exitUnion();
            close();
        };
        // The answer comes later from another dialog, so whileAlive keeps it from touching this
        // view once that is gone.
        unionExitView.show(own ? own->inTime.next : 0, lang("union.quit"), whileAlive(leave));
    }

    List<Member> members_{*this, "listView", "union/union12", fill};
};

// Shows the candidates from transInfo, not the whole list of members. Choosing one opens the
// password box with the purpose "trans", and closeTransView then closes this view along with that
// box.
class TransferView : public Dialog {
public:
    TransferView() : Dialog("union.transferView") {
        heirs_.on("postEvent", [](const Member& heir) { unionConfirm.show("trans", heir.id); });
        draws([this] {
            at("rule").text(lang(isSwitchedOn("changePos") ? "union.duixiang2" : "union.duixiang"));
            at("fund").text(lang("union.cfz", ownUnion().fund));
            showOrEmpty(heirs_, sc::club().transInfo);
        });
        listen(proxy<UnionProxy>().closeTransView, [this] { close(); });
    }

private:
    static void fill(const Node& box, const Member& heir) {
        showMember(box, heir);
        // The row's layout is shared with the list of members, so its button gets another text
        // here.
        box.at("postBtn").text(lang("union.transfer"));
    }

    List<Member> heirs_{*this, "listView", "union/union12", fill};
};

class UnionApplyListView : public Dialog {
public:
    UnionApplyListView() : Dialog("union.union9") {
        on("joinEvent", [](const ControlEvent& box) { allowRandomJoin(box.checked ? 1 : 0); });
        // The 0 stands where joinResult would name one applicant.
        on("refuseAllEvent", [] { reject(0); });
        applicants_.on("acceptEvent", [](const Applicant& one) { joinResult(one.id, true); });
        applicants_.on("refuseEvent", [](const Applicant& one) { joinResult(one.id, false); });
        draws([this] { refill(); });
    }

private:
    using Applicant = wire::SapplyList;

    void refill() {
        const auto& all = sc::club().applyList;
        // Set from the union's record at each draw, so the box shows what the state says and not
        // what was last tapped.
        at("isJoin").as<CheckBox>().checked(ownUnion().isJoin == 1);
        at("count").text(lang("union.apply", all.size()));
        showOrEmpty(applicants_, all);
    }

    List<Applicant> applicants_{*this, "listView", "union/union10", showPlayer<Applicant>};
};

// Asks before a player leaves or is expelled. With the switch checkClubInOut on, the ok button
// stays off until lockedUntil; with it off, ok works at once.
struct UnionExitView : Dialog {
    UnionExitView(Id lockedUntil, const std::string& question, const Call& yes) : Dialog("common.dialog") {
        at("Text_1").text(question);
        at("gCancel/btnName").text(lang("common.cancel"));
        at("gOk/btnName").text(lang("fight.sure"));
        at("gCancel/btn").onTap([this] { PanelUI::close(); });
        // The answer runs before the dialog closes, and an empty one just closes it.
        const Node ok = at("gOk/btn").onTap([this, yes] {
            if (yes) yes();
            close();
        });
        if (!isSwitchedOn("checkClubInOut")) return;
        // The remaining time takes the place of the button's text, and the button is on only when
        // nothing is left. Then the usual text returns.
        countDown(at("gOk/btnName"), {.end = [lockedUntil] { return lockedUntil; },
                                      .over = lang("fight.sure"),
                                      .look = [ok](std::int64_t left) { buttonClickEnabled(ok, left == 0); }});
    }
};

// ---- menus

/// Buttons one under the other, in a frame that grows with them.
class Menu : public Dialog {
protected:
    // The menus below fill this by position in places, so the order of text, tap, isOn and
    // isCurrent matters.
    struct Choice {
        std::string text;
        Call tap;
        bool isOn = true, isCurrent = false;
        int waiting = 0;  // the count on its red dot
    };

    explicit Menu(Id headline) : Dialog("union.union7") {
        at("box/headline").image(ArtPaths{"stage/union/headline/headline*.png"}(headline));
        // Called without a check: each choice has to bring a tap.
        choices_.on("chooseEvent", [](const Choice& choice) { choice.tap(); });
    }

    void offer(std::vector<Choice> choices) {
        // The count becomes a float before 1 is taken off, so an empty list gives -1 and then 0,
        // where an unsigned count would wrap round.
        const float row = choices_.area().laidOut().size.h,
                    more = std::max(0.f, static_cast<float>(choices.size()) - 1);
        // The size from the layout and not the present one, because offer runs again at every draw
        // of UnionManageView and the frame would otherwise keep growing. Four choices with rows of
        // 80 add 240 to it.
        const Size first = at("box").laidOut().size;
        at("box").size({first.w, first.h + more * row});
        choices_.show(std::move(choices));
    }

private:
    static void fill(const Node& box, const Choice& choice) {
        buttonClickEnabled(box.at("button").text(choice.text), choice.isOn);
        box.at("current").visible(choice.isCurrent);
        box.at("reddot").visible(choice.waiting > 0).at("count").text(toText(choice.waiting));
    }

    List<Choice> choices_{*this, "box/listView", "union/unionManageItem", fill};
};

// Works on its own copy of the member and builds its choices once, so they show the state at the
// time of opening.
class ChangePositionView : public Menu {
public:
    explicit ChangePositionView(Member member) : Menu(11), member_(std::move(member)) {
        at("box/hint").text(member_.name);
        std::vector<Choice> choices;
        // Only posts below the player's own can be given: 2 to 5 by the leader, 3 to 5 by a
        // deputy. Anybody else gets an empty menu.
        for (Id given = sc::club().memberInfo.post + 1; isManager() && given <= post::expelled; ++given)
            choices.push_back(choiceOf(given));
        offer(std::move(choices));
    }

private:
    // The post that the member already holds is marked and switched off. Deputy and elite also
    // show how many of their seats are taken; member and expelled have no limit and return early.
    Choice choiceOf(Id given) {
        const bool isCurrent = given == member_.post;
        Choice choice{getPosition(given), [this, given] { choose(given); }, !isCurrent, isCurrent};
        if (given == post::expelled) choice.text = lang("union.expel");
        if (given >= post::member) return choice;
        const auto& rules = getUnionConf(ownUnion().level);
        // The table's column leader gives the seats for deputies.
        const Id seats = given == post::deputy ? rules.leader : rules.elite;
        const Id taken = std::ranges::count(ownUnion().members, given, &Member::post);
        choice.text += "(" + outOf(taken, seats) + ")";
        choice.isOn = choice.isOn && taken != seats;
        return choice;
    }

    // Expelling goes through the dialog that may make him wait, with the member's own inTime as
    // the end. Other posts are given at once if the contribution suffices: with the switch on,
    // 1500 is enough for elite but not for deputy, and exactly 1000 is not enough for elite.
    void choose(Id given) {
        const auto appoint = whileAlive([this, given] {
            changePosition(member_, given);
            close();
        });
        if (given == post::expelled)
            return unionExitView.show(member_.inTime.next, lang("union.changePosTip5"), appoint);
        const Id needed = given == post::deputy ? 2000 : 1000;  // of his contribution; it has to be more
        if (given < post::member && isSwitchedOn("changePos") && member_.allGx <= needed)
            return tip(lang("union.changePosNoGx", needed));
        appoint();
    }

    const Member member_;
};

class UnionManageView : public Menu {
public:
    UnionManageView() : Menu(6) {
        at("box/hint").text(lang("union.bangTip"));
        listen(proxy<UnionProxy>().closeTransView, [this] { close(); });
        draws([this] { refill(); });
    }

private:
    // The choices are rebuilt at each draw, so that the red dot follows the number of applicants.
    void refill() {
        std::vector<Choice> choices{{.text = lang("union.auth1"), .tap = unionInfoModification},
                                    {.text = lang("union.auth2"),
                                     .tap = [] { getApplyList(true); },
                                     .waiting = proxy<marks::MarkProxy>().getVal("union/apply")}};
        if (isLeader_) {
            choices.push_back({lang("union.auth3"), showTransferView});
            choices.push_back({lang("union.auth4"), [] { unionConfirm.show("dismiss", 0); }});
        }
        offer(std::move(choices));
    }

    // Read once, before the constructor's body runs, so it is set for every refill. A change of
    // post shows when the view is opened again.
    const bool isLeader_ = isMengZhu(sc::club().memberInfo.post);
};

}  // namespace

// The menu of posts is registered with showChangePositionView as well, through which the list of
// members passes on the tapped member.
void addMembers(Package& package) {
    package.view<UnionMemberView>(unionMemberView);
    package.view<TransferView>(transferView);
    package.view<UnionApplyListView>(unionApplyListView);
    package.view<UnionExitView>(unionExitView);
    package.view<ChangePositionView>(changePositionView, showChangePositionView);
    package.view<UnionManageView>(unionManageView);
}

}  // namespace game::union_
