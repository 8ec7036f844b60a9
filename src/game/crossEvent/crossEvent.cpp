/*
 * Holds the screens and requests that events between servers have in common; what differs comes in
 * through a spec or an action name. Free functions send requests and fill the chat strip, while
 * the views turn their spec into a chat, a preselection ranking or a reward screen. RewardView
 * keeps the claim state in its own copy of the spec, and its constructor, the claim signal and the
 * countdown all change it through setState.
 */
#include "game/crossEvent/crossEvent.h"
#include "game/activity/activity.h"
#include "game/chat/chat.h"
#include "game/player/player.h"
#include "game/rank/rank.h"
#include "gameui/parts/claim.h"
#include "gameui/parts/countdown.h"
#include "gameui/parts/event_rows.h"
#include "gameui/parts/part.h"
#include "gameui/portraits.h"
#include "gameui/rankings.h"
#include "gameui/rich_text.h"

namespace game::crossEvent {

bool isShown(Id event) { return activity::ActivityProxy::isInTime(activity::entryOf(event).showTime); }

// Hiding the list and opening the screen both hang on the reply, so the list stays in view until
// the request is granted.
void enter(const std::string& action, View<> screen) {
    newCS(action).then([] { activity::actView9.hide(); }).then(screen).send();
}

void showCard(const RankRow& player) { rank::showRoleView(player.uid, rank::Card::cross); }

// ---- the chat

void askHistory(const std::string& action, Id oldest) {
    newCS(action, {{"id", oldest}}).then([] { tip(lang("activity.sucget")); }).send();
}

void showNewest(const Node& mesPanel, const ChatChannel& chat) {
    const ChatLine* line = chat.newest();
    // Leaving before showEmpty keeps the panel's empty notice for a chat without lines.
    if (!line) return;
    showEmpty(mesPanel, false);
    showInStrip(mesPanel, {{line->user.name + "：", 26, {225, 172, 98}}, {line->msg, 26, {255, 243, 220}}});
}

// Overwrites row, tap and more whatever the caller has set; channel, send and older pass through
// untouched.
static ChatTab withServers(ChatTab tab) {
    tab.row = "crossshili/chatItem";
    tab.tap = [](const ChatLine& line) { showCard({.uid = line.user.uid}); };
    tab.more = [](const Node& box, const ChatLine& line) { box.at("area").text(player::serverOf(line.user.uid)); };
    return tab;
}

EventChatView::EventChatView(std::string_view layout, ChatTab tab, std::function<void()> poll)
    : Dialog(layout),
      chat_(*this, {.tabs = {withServers(std::move(tab))}, .tried = chat::clickSound, .poll = std::move(poll)}) {
    on("blackEvent", chat::showBlackView);
}

// ---- the preselection

PreRankView::PreRankView(const PreRankSpec& spec)
    : RankScreen({.layout = spec.layout,
                  .tabs = {{.list = {.rows = [this] { return rankRows(spec_.rows); },
                                     .row = "crossyamen/itemPreListRank",
                                     .number = true},
                            .own = [this] { return ownLine(); }}},
                  .opened = spec.request}),
      spec_(spec) {
    at("desText/content_0").text(lang("crossyamen.yuxuanrenshu", spec.admitted));
    find("head/value").text(spec.column);
    addHeadImg(find("myInfo/head"), figureOf(sc::user().user));
}

std::optional<OwnLine> PreRankView::ownLine() const {
    const auto& own = spec_.own;
    // Only place 0 together with an empty name drops the line; a named player with place 0 keeps
    // it, and placeOrUnranked words the place.
    if (own.rid == 0 && own.name.empty()) return std::nullopt;
    return OwnLine{lang("hunt.rank.nc") + own.name, lang("rank.paiming2") + placeOrUnranked(own.rid),
                   spec_.ownScore + toText(own.score)};
}

// ---- the rewards

static TierListSpec prizesOf(const std::vector<wire::Scbhdrwd>& tiers, bool areClaimedHere) {
    // The lambda holds the tiers by reference, so the vector has to outlive the list. The tip
    // shows on the players' rows only, where areClaimedHere is false.
    return {.tiers = [&tiers] { return rankTiers(tiers); },
            .row = "crossyamen/itemListReward",
            .title = TierTitle::numerals,
            .more = [=](const Node& row, const RankTier&) { row.find("tip").visible(!areClaimedHere); }};
}

RewardView::RewardView(RewardSpec spec)
    : Screen(spec.layout),
      spec_(std::move(spec)),
      servers_(*this, "box1/listView", prizesOf(spec_.serverTiers, true)),
      players_(*this, "box2/listView", prizesOf(spec_.playerTiers, false)) {
    tabs_.addBtn(at("btnArea"), at("box1"));
    tabs_.addBtn(at("btnPerson"), at("box2"));
    tabs_.onCut([this](int tab) { showTab(tab); });
    tabs_.cut(serverTab);
    draws([this] { at("myInfo").text(spec_.rank(tabs_.getId())); });
    setState(spec_.state);
    listen(spec_.claimed, [this] { setState(Claim::claimed); });

    // Only a locked reward becomes ready at 0 seconds left; one that is claimed, or over because
    // there is none, stays as it is.
    const auto unlock = [this](std::int64_t left) {
        if (left == 0 && spec_.state == Claim::locked) setState(Claim::ready);
    };
    countDown(at("time"), {.end = [this] { return spec_.end; },
                           .key = "crossyamen.counttime",
                           .over = lang("crossyamen.counttime", lang("activity.end")),
                           .look = unlock});
}

// The state is captured by value, so the button has to be set up again at each change; writing
// spec_.state alone would leave the old one.
void RewardView::setState(Claim state) {
    spec_.state = state;
    const Node button = at("box1/btnGet");
    showClaim(button,
              {.state = [state] { return state; }, .claim = spec_.claim, .claimedText = lang("crossyamen.received")});
    button.visible(state != Claim::over);
}

void RewardView::showTab(int tab) const {
    const bool isServers = tab == serverTab;
    at("myInfo").text(spec_.rank(tab));
    at("btnArea/title").image(lang(isServers ? "area_reward_selected" : "area_reward_unselected"));
    at("btnPerson/title").image(lang(isServers ? "person_reward_unselected" : "person_reward_selected"));
}

}  // namespace game::crossEvent
