/*
 * Shows private talks: a strip of partners decides whose messages fill the log, and typed words or
 * face codes go out to him. The proxy's signals drive it: upPartners renews the strip and, once
 * the slide is over, select settles on one partner, while upLog adds the messages that have no row
 * yet. drawn_ holds the ids of the log's rows in the same order, so whatever adds or removes a row
 * must do the same to drawn_. Changing the partner empties both, and the input with them.
 */
#include "game/friend/pchat_view.h"
#include <algorithm>
#include <ranges>
#include "engine/action.h"
#include "gameui/parts/part.h"
#include "gameui/parts/pull_pager.h"
#include "gameui/pictures.h"
#include "gameui/portraits.h"
#include "gameui/rich_text.h"
#include "gameui/twilight.h"
#include "sc/player.h"
#include "sornmvc/format.h"
#include "wire/keep_latest.h"

namespace game::friend_ {

constexpr int longestMessage = 100;  // characters
constexpr ArtPaths emotionUrl{"friends/emotion/*.png"};

// ---- a message

template <class Player> static void showSender(const Node& box, const Player& sender) {
    addHeadImg(box.at("imgHeadBg"), figureOf(sender));
    // The picture is set even while it is hidden, so a negative vip is raised to 0 before its
    // address is made.
    box.at("vip").visible(sender.vip > 0).image(getVipIconUrl(std::max<Id>(0, sender.vip)));
}

/// Bubble and row grow with the words. The player's own are the mirror image of his partner's.
static Kept rowOf(const wire::Ssllist& message) {
    constexpr float widest = 390, margin = 25;
    Kept row = loadBox("friends/chatItem");
    const Node icon = row->at("iconNode"), said = row->at("txtNode"), bubble = said.at("txtBg");
    const Node words = said.at("richTxtnode").add(richText(formatStrForChat(message.msg, 22), {widest, 0}));
    // The bubble's drawn size is read before it is changed, because the row below grows by the
    // difference. Words of 200 by 60 need a bubble of 250 by 110; if it was drawn 100 by 50, the
    // row becomes 60 higher.
    const Size text = words.anchor(0, 1).place(0, 0).as<RichText>().spacing(5).textSize(), least = bubble.size();
    bubble.size({std::max(least.w, text.w + 2 * margin), std::max(least.h, text.h + 2 * margin)});
    row->size({row->size().w, row->size().h + bubble.size().h - least.h});

    if (message.uid != sc::user().user.uid) {
        // A sender who is not among the friends is drawn from a bare Relative of level 1.
        const Relative* sender = proxy<FriendProxy>().getFriendById(message.uid);
        showSender(icon, sender ? *sender : Relative{.level = 1});
        return row;
    }
    showSender(icon, sc::user().user);
    icon.place(row->size().w - icon.place().x, icon.place().y).at("frame").image("assetsRes/res/academy/box/2.png");
    // Needs the bubble's final width, so it must come after the resizing. In a row 600 wide, words
    // at 100 with a bubble of 250 move to 600 - 100 - 250 = 250.
    said.place(row->size().w - said.place().x - bubble.size().w, said.place().y);
    bubble.image("assetsRes/res/friends/13.png");
    return row;
}

// ---- the window

PChatView::PChatView()
    : Dialog("friends.pchatNode", "closeEvent"),
      partners_(*this, "listBox/list", "friends/playerIcon",
                [this](const Node& box, const Relative& partner) { fillPartner(box, partner); }),
      input_(*this, {.input = "tfbg/input", .counter = "tfbg/cntText", .most = longestMessage, .atEnd = false}) {
    constexpr double pollEvery = 5;  // seconds
    input_.node().limit(0).filter([](const std::string& text) { return filterSpecChars(text, longestMessage); });
    partners_.on("pickEvent", [this](const Relative& partner) { select(partner.uid); });
    on("sendMsgEvt", [this] {
        input_.typeOn();
        if (partner_ != 0) sendChatMsg(partner_, input_.typed());
    });
    on("delChatTargetEvt", [this] {
        if (partner_ != 0) delChatTarget(partner_);
    });
    addEmotions();
    // The oldest drawn id marks where the history is to go on, so an empty log cannot ask.
    // isPulled_ stays set until addRows meets older messages.
    askWhenPulled(log_, PullEnd::top, [this] {
        if (drawn_.empty()) return;
        isPulled_ = true;
        getHistoryChatLog(partner_, drawn_.front());
    });
    timers.every(pollEvery, [this] {
        if (partner_ != 0 && !partners_.data().empty()) freshPChatLog(partner_);
    });
    listen(proxy_.upPchatTargetlistHd, [this] { upPartners(); });
    listen(proxy_.resetInput, [this] { input_.set(""); });
    listen(proxy_.upPchatLogHd, [this] { upLog(); });
    upPartners();
}

// Reads partner_, so the strip has to be shown again whenever partner_ changes.
void PChatView::fillPartner(const Node& box, const Relative& partner) const {
    showSender(box, partner);
    box.at("imgHeadBg").grey(partner.uid != partner_);
    box.at("focus").visible(partner.uid == partner_);
    box.at("pRed").visible(proxy_.getIsNewChatWithUid(partner.uid));
    box.at("name").text(partner.name);
}

void PChatView::upPartners() {
    constexpr double sliding = 0.3;  // seconds
    showOrEmpty(partners_, proxy_.chatTargetList());
    const auto& partners = partners_.data();
    at("chatBox/empty").visible(partners.empty());
    // With partner_ at 0 the next select sees a change of uid and so clears the log and the input.
    if (!findBy(partners, &Relative::uid, partner_)) partner_ = 0;  // what is typed is not for him any more
    if (partners.empty()) return clearLog();
    const auto found = std::ranges::find(partners, proxy_.curChatUid, &Relative::uid);
    const auto next = found == partners.end() ? partners.begin() : found;
    // The strip goes to the row before the partner: index 4 gives row 3, while 0 and 1 both give
    // row 0, so the unsigned row cannot wrap round.
    if (next->uid != partner_)  // the news of every five seconds leave the strip where the player has pulled it
        partners_.toRow(static_cast<std::size_t>(std::max<std::ptrdiff_t>(1, next - partners.begin()) - 1), sliding);
    // The list is read anew too, as it may have changed or emptied during the slide. If curChatUid
    // is not in it, the first partner is taken.
    timers.after(sliding, [this] {  // the player may have picked another one by then
        const auto& listed = partners_.data();
        if (!listed.empty())
            select(findBy(listed, &Relative::uid, proxy_.curChatUid) ? proxy_.curChatUid : listed[0].uid);
    });
}

// Picking the same partner again keeps his log and what is typed. partner_ is set before the strip
// is shown, because fillPartner takes the focus from it.
void PChatView::select(Id uid) {
    if (std::exchange(partner_, uid) != uid) clearLog();
    proxy_.curChatUid = uid;
    partners_.show(partners_.data());
    upLog();
}

void PChatView::clearLog() {
    input_.set("");
    at("chatBox/chatName").text("");
    log_.clearRows();
    drawn_.clear();
    // A limit raised by pulling belongs to one talk, so the next one starts with the usual number.
    most_ = usualMost;
}

void PChatView::upLog() {
    const Relative* partner = findBy(partners_.data(), &Relative::uid, partner_);
    const auto* talk = findById(sc::friends().fllist, partner_);
    if (!partner || !talk) return;
    at("chatBox/chatName").text(partner->name);
    // The sort works on a copy and leaves the shared list in its order. addRows relies on rising
    // ids and on at least one message.
    auto messages = talk->sllist;
    if (messages.empty()) return;
    std::ranges::stable_sort(messages, {}, &wire::Ssllist::id);

    // A first filling is cut before any row is built: of 130 messages with a limit of 100, the
    // first 30 go.
    if (drawn_.empty() && messages.size() > most_)
        messages.erase(messages.begin(), messages.end() - static_cast<std::ptrdiff_t>(most_));
    addRows(messages);
    // Comes after addRows, which may just have raised most_.
    keepLatest(talk->sllist, most_);
}

/// By their ids. Where he has pulled for older ones, so many stay from now on.
void PChatView::addRows(const std::vector<wire::Ssllist>& messages) {
    // In an empty log newest is one below the first id, so the first loop adds nothing and the
    // second adds everything. With 5 to 7 drawn and 3 to 8 given, 3 and 4 go on top and 8 at the
    // end.
    const Id oldest = drawn_.empty() ? messages.front().id : drawn_.front();
    const Id newest = drawn_.empty() ? oldest - 1 : drawn_.back();
    const bool areOlder = messages.front().id < oldest;
    // Each row is inserted at the top, so the later of the older messages goes first: 4, then 3,
    // gives 3, 4, 5.
    for (const auto& message : messages | std::views::reverse) {
        if (message.id >= oldest) continue;
        log_.insert(0, rowOf(message));
        drawn_.push_front(message.id);
    }
    // Counted before the newer ones are appended: 100 rows and 20 older ones raise the limit to
    // 120, and newer messages then push out the oldest as usual.
    if (areOlder && std::exchange(isPulled_, false)) most_ = std::max(most_, drawn_.size());
    for (const auto& message : messages) {
        if (message.id <= newest) continue;
        log_.append(rowOf(message));
        drawn_.push_back(message.id);
    }
    for (; drawn_.size() > most_; drawn_.pop_front()) log_.removeRow(0);
    // Only a newer message moves the log to its end; older ones that were pulled in leave the view
    // alone.
    if (drawn_.back() > newest) log_.toEnd(0.5);
    const auto rows = log_.rows();  // what was said in this hour is soon of an earlier one
    for (std::size_t i = 0; i < drawn_.size(); ++i)
        if (const auto* message = findById(messages, drawn_[i]))
            rows[i].at("txtNode/txt1").text(showDateAndTime(message->time));
}

// ---- emotions

void PChatView::addEmotions() {
    const auto open = [this](bool isOpen) {
        showSoftly(at("emotionPanelMask"), isOpen);
        at("ebox").visible(isOpen);
    };
    on("openEmotionPanelHd", [this, open] {
        const Node box = at("ebox/box");
        // The laid-out place is the goal, not the present one, so opening again during the slide
        // still ends at the same spot.
        const Point rest = box.laidOut().place;
        box.stopActions().place(rest.x, rest.y - 140).run(engine::moveTo(0.2, rest));
        open(true);
    });
    on("closeEmotionPanelHd", [open] { open(false); });
    on("faceEvent", [this](const ControlEvent& event) { touchFace(event); });
}

/// A tap writes the face's code. Held for a second, it tells its meaning instead.
void PChatView::touchFace(const ControlEvent& event) {
    const Node face = event.control;
    const Touch::Phase phase = event.touch->phase;
    // A finger that moves a little neither ends the hold nor writes anything.
    if (phase == Touch::Phase::moved) return;
    holding_.stop();
    // The tip must be asked before it is hidden below: if it is visible, the hold has already told
    // the meaning and lifting the finger writes no code.
    if (phase == Touch::Phase::ended && !faceTip_.visible())
        input_.set(filterSpecChars(input_.typed() + "[" + face.name() + "]", longestMessage));
    faceTip_.visible(false);
    if (phase != Touch::Phase::began) return;
    holding_ = face.after(1, [this, face] {
        // Goes through stage coordinates, since the face and the tip need not share a parent.
        const Point above = faceTip_.parent().fromStage(face.toStage({face.size().w / 2, face.size().h}));
        load(faceTip_, "friends.emotionTip").visible(true).place(above.x, above.y);
        faceTip_.at("name").text(lang(face.name()));
        faceTip_.at("face").image(emotionUrl(face.name()));
    });
}

}  // namespace game::friend_
