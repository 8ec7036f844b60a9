/*
 * Fills the bars above and below a main screen and routes the taps in them. The screen's own
 * handlers come from answerBars, whereas TopView and BottomView draw into nodes they are given and
 * redraw when the player's record, the switches or the chats report a change. The town crier runs
 * as a chain in which cry starts a message and sets the timer for the next. A message cut short by
 * leaving is kept in PlayerProxy::runningText, where the TopView of the next screen picks it up.
 */
#include "game/player/bars.h"
#include "engine/action.h"
#include "game/chat/chat.h"
#include "game/friend/friend.h"
#include "game/guide/guide.h"
#include "game/marks/marks.h"
#include "game/popups/popups.h"
#include "game/rank/rank.h"
#include "game/xingQin/xingQin.h"
#include "gameui/effects.h"
#include "gameui/parts/part.h"
#include "gameui/pictures.h"
#include "gameui/portraits.h"
#include "gameui/rich_text.h"
#include "gameui/switches.h"
#include "gameui/twilight.h"
#include "sornmvc/config.h"
#include "sornmvc/format.h"

namespace game::player {

void answerBars(PanelUI& screen) {
    const auto openChat = [](Id channel) { return [channel] { chat::openChat(channel); }; };
    screen.on("goldBuy", goldBuy);
    screen.on("showPlayerView", showPlayerView);
    // The servants open before the tutorial moves on a step.
    screen.on("servant", [] {
        servant();
        guide::goStep();
    });
    screen.on("bag", [] { bag(0); });
    screen.on("task", task);
    screen.on("achievement", achievement);
    screen.on("welfare", welfare);
    screen.on("rank", rank::mainRankView);
    screen.on("chatEvent", openChat(chat::serverChannel));
    screen.on("crossChatEvent", openChat(chat::crossChannel));
    // Some layouts have no friend button, and those get no handler for it.
    if (screen.find("friendBtn")) screen.on("friendEvtHd", friend_::getQjList);
}

// ---- above

TopView::TopView(const Node& bar) : bar_(bar), chat_(bar_.at("chatPanel")), crier_(bar_.find("racePanel")) {
    listen(player_.upUser, [this] { drawTopBar(bar_); });
    proxy<Bindings>().onChange(*this, [this] { upCrossChat(); });
    drawTopBar(bar_);
    upCrossChat();
    repeatScale3(chat_.at("chatImg"), 1.1f, 1);
    // A layout without "racePanel" has no crier, so the chain of messages is not started.
    if (crier_) cry();
}

// Draws the whole bar from the present record and keeps nothing, so it can be called again after a
// change.
void drawTopBar(const Node& bar) {
    const auto& player = proxy<PlayerProxy>();
    const auto& user = sc::user().user;
    const std::pair<std::string_view, std::int64_t> owned[] = {
        {"food", user.food}, {"soldier", user.army}, {"money", user.coin}, {"gold", user.cash}};
    for (const auto& [name, count] : owned) bar.at("gResource").at(name).at("txtValue").text(parseNum(count));
    bar.at("txtNickName").text(user.name);
    bar.at("Image_office").image(getOfficeNameIconUrl(user.level));
    bar.at("slVal").text(parseNum(player.totalEp()));
    const Node head = bar.at("imgHeadBg");
    addRoundHeadImg(head, figureOf(user));
    if (player.canRise()) loop(head, "touxiang", 1.15f).name("armature").order(-2);
}

void TopView::upCrossChat() const {
    // hasChat_ holds the visibility the layout gave the panel, read before this line first changes
    // it. A panel hidden there stays hidden even while the switch is on.
    chat_.visible(hasChat_ && isSwitchedOn("crossChat"));
    const auto& messages = proxy<chat::ChatProxy>().crossServer.shown();
    // With no messages an empty one stands in, which clears the strip; its uid means nothing, so
    // the area text is blanked separately.
    const auto message = messages.empty() ? wire::ChatMsgInfo() : messages.back();
    const std::string area = "(" + serverOf(message.user.uid) + ")";
    chat_.at("area").text(messages.empty() ? "" : message.user.name + area);
    showInStrip(chat_.at("msg"), {{message.msg, 20, {255, 255, 255}}});
    chat_.at("empty").visible(messages.empty());
}

/// A message crosses the strip and leaves it completely. Without one it looks for the next after the same time.
void TopView::cry() {
    constexpr float speed = 100;  // units a second
    const Node strip = crier_.at("node");
    // A fresh message starts at the right edge of the strip, a cut one where it stood.
    float x = strip.size().w;
    // Taking the cut message also clears it, so it is resumed once and the next call turns to the
    // queue.
    const auto cut = std::exchange(player_.runningText, {});
    if (cut) std::tie(row_, x) = std::pair(cut->row, cut->x);
    else row_ = player_.getRunText().value_or(wire::pmdList{.ef = 0});
    strip.clear();
    text_ = strip.add(richText(formatRichText(row_.msg, 22, {255, 255, 255})));
    text_.anchor(0, 0.5f).place(x, strip.size().h / 2);
    const bool cries = !row_.msg.empty();
    if (cut) crier_.visible(cries);  // it goes on from another screen
    else if (cries != crier_.visible()) cries ? showDark(crier_) : hideDark(crier_);
    // The text is anchored at its left end, so it has to travel its starting x plus its own width
    // to be gone. In a strip of 600, a text of 400 travels 1000 units in 10 seconds; resumed at x
    // 200, it needs 600 units and 6 seconds. An empty text still takes the time of the strip's
    // width, which paces the search for the next message.
    const float way = x + text_.size().w;
    text_.run(engine::moveBy(way / speed, {-way, 0}));
    timers.after(way / speed, [this] { cry(); });
    // Called without a message too, when ef is 0.
    upHorseEffect(row_.ef);
}

void TopView::leaveStage() {
    // An empty row is not kept. That also covers a bar without a crier, where row_ and text_ were
    // not set by cry.
    if (!row_.msg.empty()) player_.runningText = {row_, text_.place().x};
}

// ---- below

BottomView::BottomView(const Node& bar) : bar_(bar), friends_(bar_.find("friendBtn")) {
    showDots();
    if (config().appHide == "1") hideRank();
    repeatScale3(bar_.at("chatPanel/chatImg"));
    upChat();
}

void BottomView::showDots() {
    const Node buttons = bar_.at("gButton");
    marks::showMark(*this, buttons.at("gBtn3/imgRed"), "dailyTask");
    marks::showMark(*this, buttons.at("gBtn2/imgRed"), "bag");
    marks::showMark(*this, buttons.at("gBtn4/imgRed"), "achievementTip");
    marks::showMark(*this, buttons.at("gBtn6/imgRed"), "welfareTip");
    // The dots drawn from here on depend on game state instead of a named mark, so they are set
    // once now and again by the listeners below.
    upServantTip();
    upPchatTargetlistHd();

    auto& player = proxy<PlayerProxy>();
    listen(proxy<popups::AwardProxy>().upServantTip, [this] { upServantTip(); });
    listen(proxy<chat::ChatProxy>().publicMes.changed, [this] { upChat(); });
    proxy<Bindings>().onChange(*this, [this] { upPchatTargetlistHd(); });
    listen(player.showFriendBtnRedDot, [this](bool isSeen) { friends_.at("imgRed").visible(isSeen); });
}

void BottomView::upServantTip() const {
    bar_.at("gButton/gBtn1/imgRed").visible(!proxy<popups::AwardProxy>().newHero().empty());
}

void BottomView::upChat() const {
    // The strip is cleared first, since the newest line replaces the one before it.
    const Node strip = bar_.at("chatPanel/mesPanel").clear();
    const ChatLine* newest = proxy<chat::ChatProxy>().publicMes.newest();
    showEmpty(strip, !newest);
    if (!newest) return;
    // The speaker's name comes as the first run in its own colour, and the formatted words are
    // appended to it.
    Runs runs{{newest->user.name + "：", 26, {0xF3, 0xD2, 0x72}}};
    std::ranges::copy(formatStrForChat(newest->msg, 26, {255, 255, 255}), std::back_inserter(runs));
    showInStrip(strip, std::move(runs));
}

void BottomView::upPchatTargetlistHd() const {
    for (const Node& node : {friends_, bar_.find("blackImg")}) node.visible(isSwitchedOn("friendSys"));
    const bool isVisited = isSwitchedOn("isXingQin") && xingQin::isXQSJ();
    // Either cause lights the dot: a visit while its switch is on, or an unread word from a
    // friend.
    friends_.at("imgRed").visible(isVisited || proxy<friend_::FriendProxy>().hasUnread());
}

/// The four buttons before it share its place.
void BottomView::hideRank() const {
    const Node buttons = bar_.at("gButton");
    buttons.at("gBtn5").visible(false);
    const Point first = buttons.at("gBtn1").place();
    // The first and sixth buttons stay, and the second to fourth are spread evenly between them.
    // With these at 60 and 560 the step is 125, which puts the three at 185, 310 and 435.
    const float step = (buttons.at("gBtn6").place().x - first.x) / 4;
    for (int i = 1; i < 4; ++i)
        buttons.at("gBtn" + toText(i + 1)).place(first.x + step * static_cast<float>(i), first.y);
}

}  // namespace game::player
