/*
 * Builds the chat window on top of a shared ChatPanel, and the list of blocked players.
 * describeChannels tells the panel how each channel sends, pulls and reacts to taps, while
 * ChatView adds what surrounds the lines: tabs, the horn, the red packet notice and the union's
 * dot. A cut of the tabs leads to enter, which switches the panel, and each draw renews the things
 * that can change while the window is open.
 */
#include "game/chat/chat_views.h"
#include <algorithm>
#include "conf/conf.h"
#include "conf/player.h"
#include "engine/action.h"
#include "game/activity/activity.h"
#include "game/bag/bag.h"
#include "game/player/player.h"
#include "game/rank/rank.h"
#include "game/redPacket/redPacket.h"
#include "game/union/union.h"
#include "gameui/names.h"
#include "gameui/overseas.h"
#include "gameui/portraits.h"
#include "gameui/rich_text.h"
#include "gameui/switches.h"
#include "sornmvc/format.h"
#include "sornmvc/latest.h"
#include "sornmvc/process.h"

namespace game::chat {

constexpr Id horn = 270;  // the item that carries one line to all servers

// Serves as the panel's check before a line goes to all servers, and so tells the player itself
// why he may not send. It does not use up the horn.
static bool hasHorn() {
    if (bag::owned(horn) > 0) return true;
    tip(lang("chat.no_laba"));
    return false;
}

static void showArea(const Node& box, const ChatLine& line) { box.at("area").text(player::serverOf(line.user.uid)); }

static ChatPanelSpec describeChannels() {
    auto& chats = proxy<ChatProxy>();
    const auto opens = [](rank::Card card) {
        return [card](const ChatLine& line) { rank::showRoleView(line.user.uid, card); };
    };
    const auto noOlder = [] { tip(lang("chat_nomore_msg")); };
    // An empty union channel has 0 as its oldest line, and then the player is not told that there
    // are no more.
    const auto noOlderInUnion = [&chats, noOlder] {
        if (chats.clubMes.oldest() != 0) noOlder();
    };
    ChatPanelSpec spec{.emptyTip = lang("chat.kong"), .tried = clickSound, .poll = adok};
    // The tabs are added in the order of the channel ids 1, 2 and 3, since enter passes the id to
    // the panel as the number of the tab.
    spec.tabs.push_back({.channel = &chats.publicMes,
                         .list = "listView1",
                         .send = chat,
                         .older = getPublicHistory,
                         .noOlder = noOlder,
                         .tap = opens(rank::Card::withFeast)});
    spec.tabs.push_back({.channel = &chats.clubMes,
                         .list = "listView2",
                         .send = chatClub,
                         .older = getClubHistory,
                         .noOlder = noOlderInUnion,
                         .tap = opens(rank::Card::withFeast)});
    // The lines here come from many servers, hence the row with an area in it, which showArea
    // fills, and the other kind of card on a tap.
    spec.tabs.push_back({.channel = &chats.crossServer,
                         .list = "listView3",
                         .row = "chat/itemCross",
                         .maySend = hasHorn,
                         .send = sendCrossMsg,
                         .older = getCrossHistory,
                         .noOlder = noOlder,
                         .staffBadges = true,
                         .tap = opens(rank::Card::cross),
                         .more = showArea});
    return spec;
}

ChatView::ChatView(Id channel) : Dialog("chat.chatView_1"), chat_(*this, describeChannels()) {
    on("blackEvent", showBlackView);
    on("unionAct", [] { redPacket::getRedPacketInfo(redPacket::grabPage); });
    // Must come before the cut below, which reaches enter through the handler that addTabs sets.
    addTabs();
    // The ids are used as a range. With the switch off it ends at 2, so a wish for channel 3 opens
    // the server's channel, as does an id like 0.
    const Id last = isSwitchedOn("crossChat") ? crossChannel : unionChannel;
    tabs_.cut(static_cast<int>(channel >= serverChannel && channel <= last ? channel : serverChannel));

    listen(proxy_.scrollToTop, [this] { chat_.toTop(); });
    draws([this] {
        at("blackBtn").visible(isSwitchedOn("blacklist"));
        showTabs();
        showUnionDot();
        at("laba/num").text(toText(bag::owned(horn)));
    });
    runNotice();
}

void ChatView::addTabs() {
    for (const char* tab : {"btn1", "btn2", "btn3"}) tabs_.addBtn(at(tab));
    tabs_.onCut([this](int channel) { enter(channel); });
}

/// A union may take him in, or turn him out, while he chats. Without one the last tab moves up.
void ChatView::showTabs() const {
    // The tab stays while it is the open one, even if he has just lost his union, so that he does
    // not look at a list without a tab.
    const bool isSeen = proxy<union_::UnionProxy>().isInUnion() || tabs_.getId() == unionChannel;
    const Node unionTab = at("btn2").visible(isSeen), crossTab = at("btn3").visible(isSwitchedOn("crossChat"));
    // Both places are those of the layout and not the present ones. The tab therefore returns to
    // its own place when the union's tab comes back, however often this runs.
    const Point place = (isSeen ? crossTab : unionTab).laidOut().place;
    crossTab.place(place.x, place.y);
}

void ChatView::enter(int channel) {
    const bool isCross = channel == crossChannel;
    // The panel is switched first, and the rest of this method only adapts what lies around it.
    chat_.cut(channel);
    for (const Id tab : {serverChannel, unionChannel, crossChannel})
        at("btn" + toText(tab)).as<engine::Button>().title().scale(tab == channel ? 1 : 0.9f);
    // Opening the union's tab is what clears the dot. showUnionDot sets it but does not take it
    // away.
    if (channel == unionChannel) at("btn2/red_dot").visible(false);
    showPacketTip(channel == unionChannel);
    at("laba").visible(isCross);
    at("inputBox/icon").image(isCross ? "assetsRes/res/extra/extra144.png" : "assetsRes/res/extra/extra37.png");
    clickSound();
}

/// It takes its height from the union's list.
void ChatView::showPacketTip(bool isUnion) const {
    const auto& last = sc::hbhuodong().lastHb;
    const bool isOpen = !proxy<activity::ActivityProxy>().openActivities(activity::types::redPacket).empty();
    // Three things must hold: the union's tab is open, there has been a packet, as stime 0 stands
    // for none, and the activity is running.
    const bool isSeen = isUnion && last.stime != 0 && isOpen;
    const Node panel = at("TipPanel").visible(isSeen);
    if (isSeen) {
        const std::string time = process().loop.clock().format("%H:%M", last.stime);
        const Runs runs = formatRichText(lang("redPacket.unionTip", asTyped(last.name), time), 22);
        // Cleared first, because this runs at each visit to the tab and the texts would otherwise
        // pile up.
        const Node box = panel.at("actPanel/node").clear();
        box.add(richText(runs, {box.size().w, 0})).anchor(0, 0.5f).place(0, box.size().h / 2);
    }
    const Scroll list = at("listView2").as<Scroll>();
    // Reckoned from the height in the layout, so that repeated visits do not shrink the list
    // further: 600 with a panel of 80 leaves 520, and without the panel it is 600 again.
    const Size full = list.laidOut().size, left{full.w, full.h - (isSeen ? panel.size().h : 0)};
    // Left alone when the height already fits, as toEnd would tear a reader away from older lines.
    if (isUnion && list.size().h != left.h) list.size(left).as<Scroll>().toEnd();
}

void ChatView::showUnionDot() const {
    // While the union's tab is open its lines are being seen, so no dot is wanted.
    if (tabs_.getId() == unionChannel) return;
    const ChatLine* newest = proxy_.clubMes.newest();
    if (newest && isShowUnionRedDot(newest->id, newest->user.uid)) at("btn2/red_dot").visible(true);  // until he looks
}

void ChatView::runNotice() const {
    using namespace engine;
    constexpr float speed = 80, beyond = 400;  // units a second; the pause between two runs, as a way
    const Node words = at("notice/txt");
    // The way takes the text from its start past the left edge by its own width and the pause.
    // Starting at 500 with a width of 300 it is 1200 units, which take 15 seconds at this speed.
    const float way = words.place().x + words.size().w + beyond;
    // The starting place is read once, while the text still stands there. Each round ends with a
    // jump back to it, without which the text would run ever further left.
    words.run(forever(inTurn({moveBy(way / speed, {-way, 0}), placeAt(words.place())})));
}

// ---- the blacklist

static void fillBlocked(const Node& box, const wire::FuserData& player) {
    addHeadImg(box.at("imgHeadBg"), figureOf(player));
    box.at("Text_1").text(player.name);
    box.at("Text_1_0").text(lang("rank.zhsl", parseNum(player.shili)));
    box.at("Text_1_0_0").text(officeOf(player.level).name);
}

ChatBlackView::ChatBlackView() : Dialog("chat.chatBlackView"), list_(*this, "listView", "chat/chat", fillBlocked) {
    // This asks the server and leaves the row alone. What is shown comes from the blacklist at the
    // next draw.
    list_.on("removeEvent", [](const wire::FuserData& player) { delBlackListUid(player.id); });
    // Keyed by the player's id, so that entries for the same player count as one.
    draws([this] { showOrEmpty(list_, latest(sc::chat().blacklist, &wire::FuserData::id)); });
    list_.area().toEnd(0.5);
}

}  // namespace game::chat
