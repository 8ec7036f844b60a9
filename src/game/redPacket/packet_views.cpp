/*
 * Draws the red packet event: the player's tickets, the packets to grab, and the dialogs for
 * opening, sending and looking into one. Small fill functions turn one server record into one list
 * row, and the lists call them for whatever the proxy has sorted. Taps leave as commands that
 * carry a ticket id, a packet or its key. When a packet has been sent or grabbed, the proxy's
 * updateView signal brings the main screen back to the page of packets to grab.
 */
#include "game/redPacket/packet_views.h"
#include <algorithm>
#include "cs/huodong.h"
#include "engine/action.h"
#include "game/activity/activity.h"
#include "game/help/help.h"
#include "game/player/player.h"
#include "game/union/union.h"
#include "gameui/close_after.h"
#include "gameui/effects.h"
#include "gameui/parts/countdown.h"
#include "gameui/parts/part.h"
#include "gameui/parts/steps.h"
#include "gameui/portraits.h"
#include "sornmvc/format.h"
#include "sornmvc/process.h"

namespace game::redPacket {

static std::string clockOf(std::string_view pattern, Id second) {
    return process().loop.clock().format(pattern, second);
}
static std::string sentAt(Id second) { return timeFormatMD(second) + clockOf("%H:%M:%S", second); }
// The count never falls below zero: with a total of 10 and exite at 12 it shows 0, not -2.
static std::string sharesLeft(const wire::Hbhblist& packet) {
    return lang("redPacket.leave", std::max<Id>(0, packet.total - packet.exite));
}

// Null for a player whom the union's member list does not hold, so each caller tests it before
// use.
static const wire::membersInfo* memberOf(Id uid) { return proxy<union_::UnionProxy>().getMemberInfoById(uid); }

/// Empty for somebody outside the player's union.
static std::string postOf(Id uid) { return memberOf(uid) ? union_::getPosition(memberOf(uid)->post) : ""; }

// The plate is hidden for strangers; its text is still set, to an empty one, so no post from an
// earlier row stays behind.
static void showPost(const Node& plate, Id uid) { plate.visible(memberOf(uid) != nullptr).at("t").text(postOf(uid)); }

// ---- the main screen

static void fillTicket(const Node& box, const wire::MyRedTicketList& ticket) {
    // The clamp keeps the text key between state0 and state2, whatever number the server sends.
    box.at("stateText").text(lang("redPacket.state" + toText(std::clamp(ticket.state, usableTicket, expiredTicket))));
    box.at("t1").text(lang("redPacket.money") + toText(ticket.money));
    box.at("t2").text(timeYMD(ticket.etime) + clockOf("%H:%M", ticket.etime));
    box.at("t3").text(timeYMD(ticket.stime) + clockOf("%H:%M", ticket.stime));
    box.at("passbg").visible(ticket.state == expiredTicket);
    // An expired ticket loses its button, a used one keeps it greyed, and only a usable one can be
    // tapped.
    buttonClickEnabled(box.at("btn").visible(ticket.state != expiredTicket), ticket.state == usableTicket);
}

static void fillPacket(const Node& box, const wire::Hbhblist& packet) {
    using namespace engine;
    constexpr double beckonsEvery = 3;  // seconds
    const PacketState state = proxy<RedPacketProxy>().stateOf(packet);
    box.at("t1").text(packet.name);
    box.at("t2").text(packet.msg);
    box.at("t3").text(timeStamp(packet.stime));
    box.at("t4").text(sharesLeft(packet));
    // Exactly one of the two pictures is visible. The open one serves both a packet already
    // grabbed and one that is empty, and its two marks tell these apart.
    const Node open = box.at("openImg").visible(state != PacketState::grabbable);
    open.at("geted").visible(state == PacketState::grabbed);
    open.at("none").visible(state == PacketState::empty);
    // A row may be filled again while its seal still beckons. Stopping first keeps a second loop
    // from joining the old one, and keeps a grabbed packet from beckoning on.
    const Node seal = box.at("noOpenImg").visible(!open.visible()).at("chai").stopActions();
    const auto beckon = [seal] { seal.as<Animation>().play("Animation1"); };
    // Each round waits three seconds and then plays the animation once, so the first beckoning
    // comes only after the wait.
    if (state == PacketState::grabbable) seal.run(forever(inTurn({wait(beckonsEvery), call(beckon)})));
}

RedPacketView::RedPacketView(Id page)
    : Screen("redPacket.redPacketView"),
      tickets_(*this, "box1/listView", "redPacket/ticketItem", fillTicket),
      packets_(*this, "box2/listView", "redPacket/grabItem", fillPacket) {
    on("goldBuy", player::goldBuy);
    on("sendInfoEvent", showSendInfoView);
    on("helpEvent", [] { help::showHelp("redPacket"); });
    on("rankEvent", showRank);
    tickets_.on("sendEvent", [](const wire::MyRedTicketList& ticket) { showRedPacketSend(ticket.id); });
    packets_.on("openEvent", [](const wire::Hbhblist& packet) { showRedPacketOpen(packet); });
    packets_.on("detailEvent", [](const wire::Hbhblist& packet) { showDetail({packet.uid, packet.id}); });

    // The order matters: draw compares the tab's number with sendPage = 1 and grabPage = 2, so the
    // ticket page has to be added first.
    tabs_.addBtn(at("sendBtn"), at("box1"));
    tabs_.addBtn(at("grabBtn"), at("box2"));
    tabs_.onCut([this](int tab) { draw(tab); });
    // Any page but sendPage, including the 0 that the event's entry passes, opens the packets to
    // grab. The handler is set before this first cut.
    tabs_.cut(page == sendPage ? sendPage : grabPage);
    draws([this] { draw(tabs_.getId()); });
    listen(proxy_.updateView, [this] { tabs_.cut(grabPage); });
    player::followGold(*this, "gold/text");
    showTimes();
    followTickets();
}

// Without a running event the entry has id 0 and the times are hidden. The dates come from the
// entry's start and end, but the countdown runs to its cd.next.
void RedPacketView::showTimes() {
    draws([this] {
        const auto& event = activity::entryOf(activityId);
        at("timeNode").visible(event.id != 0);
        at("timeNode/time").text(lang("activity.time") + timeFormatMD(event.sTime) + "-" + timeFormatMD(event.eTime));
    });
    const auto end = [] { return activity::entryOf(activityId).cd.next; };
    countDown(at("timeNode/cd"), {.end = end, .key = "crossyamen.counttime", .over = ""});
}

static std::string ticketsInAll() {
    const auto& owned = sc::hbhuodong().myRedTicket;
    return lang("redPacket.all1", owned.num) + ", " + lang("redPacket.all2", owned.money);
}

/// When one runs out, the server is asked what is left.
void RedPacketView::followTickets() {
    // Finds the earliest end among the usable tickets. With ends at 500 and 300 the first gives
    // min(500, 500) = 500 and the second min(500, 300) = 300. Without a usable ticket there is no
    // end to wait for.
    const auto firstEnd = []() -> std::optional<std::int64_t> {
        std::optional<std::int64_t> end;
        for (const auto& ticket : sc::hbhuodong().myRedTicket.list)
            if (ticket.state == usableTicket) end = std::min(end.value_or(ticket.etime), ticket.etime);
        return end;
    };
    // The countdown is used for its end and not for its time: the text ignores the time passed in
    // and shows the ticket totals.
    countDown(at("box1/sendText"), {.end = firstEnd,
                                    .text = [](const std::string&) { return ticketsInAll(); },
                                    .over = "",
                                    .atEnd = [this] { request(cs::huodong::hd295Info{}).send(false); },
                                    .late = false});
}

// Both red marks are refreshed whichever page is open, but only the list of the open page is
// filled. The other one catches up when its tab is cut.
void RedPacketView::draw(int page) {
    at("sendBtn/imgRed").visible(proxy_.canSend());
    at("grabBtn/imgRed").visible(proxy_.canGrab());
    if (page == grabPage) return showOrEmpty(packets_, proxy_.grabList());
    showOrEmpty(tickets_, proxy_.myTicks());
    at("box1/sendText").text(ticketsInAll());
}

// ---- opening and sending

RedPacketOpen::RedPacketOpen(const wire::Hbhblist& packet) : Dialog("redPacket.redPacketOpen") {
    at("name").text(packet.name);
    at("blessing").text(packet.msg);
    // Once the seal is tapped, a tap outside no longer closes the dialog, which would otherwise go
    // before the grab is sent.
    on("HIT", [this] {
        if (!isOpened_) close();
    });
    // The callbacks outlive the constructor's reference to the packet, so they hold a copy of its
    // key instead.
    const PacketKey key{packet.uid, packet.id};
    closeAfter(*this, [key] { return proxy<RedPacketProxy>().getGrabInfoByKey(key) != nullptr; });  // with its day
    on("openEvent", [this, key] {
        constexpr double opening = 0.7;  // seconds
        // exchange returns the old value: the first tap gets false and goes on, a second one gets
        // true and stops here. Thus one dialog sends one grab at most.
        if (std::exchange(isOpened_, true)) return;
        at("name").visible(false);
        at("hongbao").as<Animation>().play("dakai");
        const auto grab = [this, key] {
            grabRedPacket(key);
            close();
        };
        playLocked(*this, {{opening, grab}});
    });
}

RedPacketSend::RedPacketSend(Id ticket) : Dialog("redPacket.redPacketSend") {
    // The ticket is looked up again on each call, as a reply may have replaced the list since the
    // dialog opened.
    const auto find = [ticket] { return findById(sc::hbhuodong().myRedTicket.list, ticket); };
    const auto* club = proxy<union_::UnionProxy>().unionInfo();
    // Without a union there are no seats, and both numbers below become 0.
    const Id seats = club ? union_::maxMember(club->level) : 0;
    at("bg1/goldText").text(toText(find() ? find()->money : 0));
    // For 23 seats: (92 + 4) / 5 = 19 in whole numbers, where four fifths are 18.4.
    at("bg2/numText").text(toText((4 * seats + 4) / 5));  // four fifths, rounded up
    at("Text2").text(lang("redPacket.bhrs", seats));
    on("sendEvent", [=, this] {
        // If the ticket has left the list meanwhile, nothing is sent and the dialog just closes.
        if (find()) sendRedPacket(ticket, at("flauntText/CheckBox").as<CheckBox>().checked());
        close();
    });
}

// ---- what has been sent, and who has had it

static void fillOwnPacket(const Node& box, const wire::HbmyRedList& packet) {
    constexpr Id over = 2;
    showPost(box.at("pos"), packet.uid);
    box.at("t1").text(memberOf(packet.uid) ? memberOf(packet.uid)->name : "");
    box.at("t2").text(packet.msg);
    box.at("t3").text(sentAt(packet.stime));
    box.at("t4").text(lang("redPacket.leave", packet.num));
    // One of the two buttons is always shown: the second for state 2, the first for all others.
    box.at("btn1").visible(packet.state != over);
    box.at("btn2").visible(packet.state == over);
}

SendInfoView::SendInfoView()
    : Dialog("redPacket.sendInfoView"), list_(*this, "ListView", "redPacket/sendInfoItem", fillOwnPacket) {
    const auto& me = sc::user().user;
    showPost(at("Panel/pos"), me.uid);
    addHeadImg(at("Panel/head"), figureOf(me));
    at("Panel/t2").text(me.name);
    list_.on("detailEvent", [](const wire::HbmyRedList& packet) { showDetail({packet.uid, packet.id}); });
    // Only the totals and the list are redrawn; the player's post, portrait and name are set once
    // above.
    draws([this] {
        const auto& owned = sc::hbhuodong().myRedTicket;
        at("Panel/t3").text(lang("redPacket.all1", owned.num));
        at("Panel/t4").text(lang("redPacket.all2", owned.money));
        showOrEmpty(list_, RedPacketProxy::ownPackets());
    });
}

// The even rows, beginning with the first, get a background, which stripes the list.
static void fillTaker(const Node& box, const wire::HbGetHbList& share, std::size_t row) {
    box.at("bg").visible(row % 2 == 0);
    box.at("t1").text(postOf(share.uid));
    box.at("t2").text(share.name);
    box.at("t4").text(toText(share.money));
    box.at("lucky").visible(share.lucky == 1);
}

// Everything is filled once from the packet passed in, which may come from the detail reply or
// from the list after a grab.
RedPacketDetailView::RedPacketDetailView(const wire::Hbhblist& packet)
    : Dialog("redPacket.redPacketDetail"), takers_(*this, "ListView", "redPacket/detailItem", fillTaker) {
    at("Panel/t1").text(packet.name);
    at("Panel/t2").text(packet.msg);
    at("Panel/t3").text(sentAt(packet.stime));
    at("Panel/t4").text(sharesLeft(packet));
    showOrEmpty(takers_, packet.lq_list);
}

}  // namespace game::redPacket
