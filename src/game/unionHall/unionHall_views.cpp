/*
 * Runs the hall's screen: a scrolling menu of ways to the union's features, a card with the
 * union's figures, the steward's bubble, the notice and the newest chat line. One table gives each
 * menu entry its tap and its condition. The constructor binds taps and listeners once, and
 * refill() then redraws everything but the chat line from the union proxy and the server's club
 * data, in steps whose order matters. The requests for applicants and for the password run after a
 * delay as free functions, holding no pointer to the screen.
 */
#include "game/unionHall/unionHall_views.h"
#include <algorithm>
#include "engine/action.h"
#include "game/activity/activity.h"
#include "game/chat/chat.h"
#include "game/marks/marks.h"
#include "game/redPacket/redPacket.h"
#include "game/unionBosses/unionBosses.h"
#include "game/unionCharge/unionCharge.h"
#include "game/unionConstruction/unionConstruction.h"
#include "game/unionWar/unionWar.h"
#include "game/unionWorks/unionWorks.h"
#include "gameui/colours.h"
#include "gameui/effects.h"
#include "gameui/icons.h"
#include "gameui/placing.h"
#include "gameui/rich_text.h"
#include "gameui/switches.h"
#include "gameui/twilight.h"
#include "sornmvc/config.h"
#include "sornmvc/format.h"
#include "sornmvc/process.h"
#include "sornmvc/timers.h"

namespace game::unionHall {

using namespace union_;

bool hasWar() { return isSwitchedOn("mengZhan"); }

namespace {

// Hangs on a running activity and not on a switch: with none of this type open, the search gives
// null and the entry stays hidden.
bool hasRedPackets() {
    const auto open = proxy<activity::ActivityProxy>().openActivities();
    return findBy(open, &wire::Shdallinfo::type, activity::types::redPacket) != nullptr;
}

void askForBosses() {
    unionBosses::requestBossList();
    unionBosses::requestEliteBoss();
}

// The name is that of the node in the menu, and the order here is the order of the icons. Both
// functions are plain pointers, so their lambdas can capture nothing. An entry that names no
// condition applies at any time.
constexpr struct Entry {
    std::string_view name;
    void (*tap)();
    bool (*applies)() = [] { return true; };
} entries[] = {
    {"manage", [] { unionManageView.show(); }, isManager},
    {"build", [] { unionConstruction::unionConstructionView.show(); }},
    {"member", [] { unionMemberView.show(); }},
    {"convert", [] { unionConstruction::requestShopList(); }},
    {"copy", askForBosses},
    {"neiwu", [] { unionWorks::sendHouseHoldInfo(0, 0); }, [] { return isSwitchedOn("isOpenHouseHold"); }},
    {"unionFight", [] { unionWar::kuaPKinfo(); }, hasWar},
    {"rank", [] { requestRankList({}); }, [] { return config().appHide != "1"; }},
    {"redPacket", [] { redPacket::getRedPacketInfo(0); }, hasRedPackets},
};

// Asks more than the phase: the union must also have reached the level from which the war is open.
// Phase 1 is signingUp in hub.cpp.
bool isSigningUp() { return ownUnion().level >= unionWar::fromLevel && sc::club().clubKuaInfo.tType == 1; }
// Sending a servant is the signing up, so a heroid of 0 means that it is still to be done.
bool hasSignedUp() { return sc::club().clubKuaInfo.heroid != 0; }

/// From 1:00 to 23:30, for three rounds of the bosses.
bool isTimeForBosses() {
    constexpr int rounds = 3;
    // The server's time gives the day as well as the moment, so a wrong clock on the device does
    // not shift the hours.
    const std::int64_t now = proxy<ServerClock>().second;
    const std::string today = process().clock.format("%Y%m%d", now);
    // The start counts and the end does not: at 23:30:00 sharp the time is over. With num at 3 the
    // last test fails, as 3 < 3 is false, even at noon.
    return now >= reallyTime(today, 1, 0, 0) && now < reallyTime(today, 23, 30, 0) &&
           sc::club().bossInfoList.num < rounds;
}

/// Its words can be read at any time.
void flash(const Node& tag, bool isOn) {
    using namespace engine;
    // A redraw that changes nothing leaves here, so that a light already blinking goes on without
    // a jump back to dark.
    if (tag.visible() == isOn) return;
    // The old blink is stopped and the light made dark first. A tag switched on starts from
    // nothing, and one switched off keeps no endless action.
    const Node light = tag.visible(isOn).at("light").stopActions().opacity(0);
    if (isOn) light.run(forever(inTurn({fadeIn(0.8), wait(0.1), fadeOut(0.8)})));
}

// These steps outlast the hall, and so may find the player without a union.

void askForApplicants() {
    // Asked when the delay is over, since the post may have changed meanwhile.
    if (isManager()) getApplyList(false);
}

void askForPassword() {
    const auto ask = [] {
        // Read after the delay too, so a tip that has been settled in between opens nothing.
        if (ownUnion().pwdTip == 1) pwdRestView.show();
    };
    delayCall(ask, 3);
}

}  // namespace

UnionMenuView::UnionMenuView() : Screen("union.union6") {
    using namespace engine;
    // Taps are bound once. sortMenuIcon() later just shows, hides and moves these nodes.
    for (const Entry& entry : entries) menu_.find(entry.name).onTap(entry.tap);
    on("noticeEvent", [this] { showSoftly(at("notice"), false); });
    on("infoEvent", showOwnUnion);
    on("chatEvent", [] { chat::showChatView(chat::unionChannel); });
    on("unionCharge", unionCharge::requestUnionCharge);
    repeatUpAndDown(at("bubble"));
    at("arrow").run(forever(inTurn({scaleTo(1, 1.2f), scaleTo(0.8, 1.4f)})));
    // Scrolling changes what lies below, and so does a new layout, which is why sortMenuIcon()
    // sets the arrow as well.
    menu_.onScroll([this](Scroll::Event) { at("arrow").visible(hasMore(menu_)); });
    notice_.onScroll([this](Scroll::Event) { at("notice/further").visible(hasMore(notice_)); });
    marks::showMark(*this, menu_.find("redPacket/reddot"), "activity/" + toText(activity::types::redPacket));
    listen(proxy<chat::ChatProxy>().clubMes.changed, [this] { upChatClub(); });
    listen(unions_.updateUnionInfo, askForPassword);
    // requestHall() may open this view along with the hall, so it has to go with the hall.
    whenGone([] { openMoreView(false, 0); });
    delayCall(askForApplicants, 10);
    // The listeners above hear what changes from now on. What is already there at the opening is
    // taken up here by hand.
    askForPassword();
    upChatClub();
    draws([this] { refill(); });
}

// sortMenuIcon() comes first, because upClubfightDlg() asks whether the war's entry is visible.
// upClubfightDlg() follows upManDlg(), because both write to the one bubble and the later words
// stand.
void UnionMenuView::refill() {
    sortMenuIcon();
    updateUnionInfo();
    updateMemberInfo();
    upManDlg();
    upClubfightDlg();
    setUnionCharge();
    const int applicants = proxy<marks::MarkProxy>().getVal("union/apply");
    menu_.find("manage/reddot").visible(applicants > 0).at("count").text(toText(applicants));
}

// Packs the entries that apply into lines of four, without gaps, and makes the menu scroll when
// there are more than two lines.
void UnionMenuView::sortMenuIcon() {
    constexpr Size cell{171, 136};
    constexpr std::size_t perLine = 4, linesInView = 2;
    std::vector<Node> shown;
    for (const Entry& entry : entries) {
        // Without the player's own member info no entry is shown, and the conditions are not even
        // asked.
        const Node node = menu_.find(entry.name).visible(unions_.memberInfo() && entry.applies());
        if (node.visible()) shown.push_back(node);
    }
    // Too low a level turns the war grey but leaves it in its place. Hiding it is left to the
    // entry's condition.
    menu_.find("unionFight/icon").grey(ownUnion().level < unionWar::fromLevel);

    // What four cells leave of the width, halved: a menu 720 wide gives (720 - 684) / 2 = 18.
    const float width = menu_.size().w, margin = (width - perLine * cell.w) / 2;
    // Rounds up: nine entries make (9 + 3) / 4 = 3 lines.
    const std::size_t lines = (shown.size() + perLine - 1) / perLine;
    // Taking the smaller number keeps the unsigned difference from wrapping round: one line gives
    // 1 - 1 = 0, three give 3 - 2 = 1.
    const auto hidden = static_cast<float>(lines - std::min(lines, linesInView));
    // at the end of the way no word of the line above looks in
    const float height = menu_.size().h + hidden * cell.h + (hidden > 0 ? margin : 0);
    menu_.contentSize({width, height}).scrollable(hidden > 0);
    const auto places = layoutBox({width, height - margin}, cell, shown.size());
    for (std::size_t i = 0; i < shown.size(); ++i) shown[i].place(places[i].x, places[i].y);
    at("arrow").visible(hasMore(menu_));
}

void UnionMenuView::updateUnionInfo() const {
    const auto* club = unions_.unionInfo();
    if (!club) return;
    // A level of 0 is raised to 1 before the tables are asked. fibExp(level) is taken off the
    // union's whole experience to leave the progress within this level: 1200 with 1000 taken off
    // shows 200.
    const Id level = std::max<Id>(club->level, 1), exp = club->exp - fibExp(level);
    const auto& rules = getUnionConf(level);
    card_.at("name").text(club->name);
    card_.at("id").text(lang("union.infoId", club->id));
    card_.at("members").text(lang("union.infocynum", club->members.size(), rules.maxMember));
    card_.at("fund").text(isSwitchedOn("isClubLimitLowNo") ? lang("banhui.desc1", rules.maxLimit)
                                                           : lang("union.cfz", club->fund));
    card_.at("emblem/level").text(toText(level));
    card_.at("exp/progressText").text(outOf(exp, rules.exp));
    card_.at("exp/loadingBar").as<Bar>().percent(percent(exp, rules.exp));
    notice_.at("text").text(club->notice);
    // Must follow the new text, whose length decides whether there is more to scroll to.
    at("notice/further").visible(hasMore(notice_));
    at("notice/nothing").visible(club->notice.empty());
    if (isSwitchedOn("isClubLimitLowNo") || isSwitchedOn("isOpenHouseHold"))
        card_.at("quota").text(lang("houseHold.desc12", club->goldLimit));
}

void UnionMenuView::updateMemberInfo() const {
    const auto* own = unions_.memberInfo();
    // Stands before the null check, so that the tag goes dark when there is no member info.
    flash(menu_.find("build/tag"), own && own->dcid == 0);
    if (!own) return;
    card_.at("post").text(lang("union.myJob", getPosition(own->post)));
    card_.at("contribution").text(lang("union.perGx", own->leftgx, own->allgx));
}

void UnionMenuView::upManDlg() const {
    if (!unions_.unionInfo()) return;
    flash(menu_.find("copy/tag"), isTimeForBosses());
    // The signing up goes before the bosses, and a living boss is mentioned within the hours of
    // isTimeForBosses() and not outside them.
    if (isSigningUp() && !hasSignedUp()) say("union.dlgmes3");
    else say(isTimeForBosses() && unionBosses::isBossAlive() ? "union.dlgmes2" : "union.dlgmes1");
}

void UnionMenuView::upClubfightDlg() const {
    flash(menu_.find("unionFight/tag"), isSigningUp() && !hasSignedUp());
    // While the unions sign up and the entry is shown, these words replace those of upManDlg().
    if (menu_.find("unionFight").visible() && isSigningUp())
        say(!hasSignedUp() ? "union.dlgmes3" : unionBosses::isBossAlive() ? "union.dlgmes2" : "union.dlgmes1");
}

void UnionMenuView::upChatClub() const {
    constexpr float points = 26;
    const ChatLine* line = proxy<chat::ChatProxy>().clubMes.newest();
    // With no line yet, the sign of silence stays as it is.
    if (!line) return;
    at("chatPanel/silence").visible(false);
    Runs runs = formatStrForChat(line->msg, points, *readColour("white"));
    runs.insert(runs.begin(), {.text = line->user.name + "：", .points = points, .colour = *readColour("gold")});
    showInStrip(at("chatPanel/words"), std::move(runs));
}

void UnionMenuView::setUnionCharge() const {
    constexpr Id id = 445;
    const auto open = proxy<activity::ActivityProxy>().openActivities();
    // The activity may carry the number as its own id or as its pindex, and either will do.
    const auto event = std::ranges::find_if(open, [](const auto& one) { return one.id == id || one.pindex == id; });
    const bool isOpen = event != open.end(), isKnown = proxy<unionCharge::UnionChargeProxy>().isNewest;
    // The iterator is read after isOpen has been found true, as it may be the end of the list.
    // isNewest decides who knows about news: the charge itself, or else the flag that came with
    // the activity.
    charge_.visible(isOpen).at("reddot").visible(isOpen && (isKnown ? unionCharge::hasNews() : event->news == 1));
}

}  // namespace game::unionHall
