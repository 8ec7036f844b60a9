/*
 * Connects the three chat channels and the blacklist with the server. Lines sent by the server go
 * through load into the channel of their id, and a change of the blacklist is passed on to all
 * three channels. Requests for older lines share pull, which leaves a flag in the proxy so that
 * the load after it scrolls to the top instead of staying at the newest line.
 */
#include "game/chat/chat.h"
#include "cs/chat.h"
#include "cs/user.h"
#include "game/chat/chat_views.h"
#include "gameui/switches.h"
#include "wire/keep_latest.h"

namespace game::chat {

bool ChatProxy::getUserIsInBlackList(Id uid) const { return findById(sc::chat().blacklist, uid) != nullptr; }

std::vector<Id> ChatProxy::blockedUids() const {
    std::vector<Id> uids;
    for (const auto& entry : sc::chat().blacklist) uids.push_back(entry.id);
    return uids;
}

void openChat(Id channel) {
    if (isSwitchedOn("newChat")) showChatView2(channel);
    else showChatView(channel);
}

// An id that is neither the server's nor the union's gives the channel across servers.
static ChatChannel& channelOf(Id channel) {
    auto& chats = proxy<ChatProxy>();
    return channel == serverChannel ? chats.publicMes : channel == unionChannel ? chats.clubMes : chats.crossServer;
}

static void load(Id channel, const std::vector<ChatLine>& lines) {
    auto& chats = proxy<ChatProxy>();
    channelOf(channel).load(lines);
    // Trims the server's own list to as many lines as the channel keeps, after the channel has
    // taken them.
    keepLatest(lines, channelOf(channel).most());
    // The flag goes back to true with any load, so one pull causes one scroll here and ordinary
    // new lines cause none.
    if (!std::exchange(chats.isToBottom, true)) chats.scrollToTop();
}

static void loadBlackList() {
    auto& chats = proxy<ChatProxy>();
    // The whole list is handed over each time, so that unblocking somebody takes effect as
    // blocking does.
    for (const Id channel : {serverChannel, unionChannel, crossChannel}) channelOf(channel).block(chats.blockedUids());
}

/// That there are no more is told when the pull before has brought nothing.
static void pull(Id channel, const cs::Action& action) {
    // Runs before the lines of the reply are stored, so oldest() is still the line that the player
    // pulled from. If that is 40 and the reply brings nothing older, the next pull finds 40 again
    // and tells that there are no more. A channel not pulled before compares with 0.
    const auto tell = [channel] {
        auto& chats = proxy<ChatProxy>();
        chats.isToBottom = false;
        const Id oldest = channelOf(channel).oldest();
        tip(lang(std::exchange(chats.oldestAtPull[channel], oldest) == oldest ? "chat_nomore_msg" : "activity.sucget"));
        // For the other two channels the scroll does not wait for a load. The server's channel
        // relies on load alone.
        if (channel != serverChannel) chats.scrollToTop();
    };
    newCS(action).before(tell).send();
}

static void addBlacklist(Package& package) {
    package.view<ChatBlackView>(chatBlackView, showBlackView);
    package.command(getBlackListInfo, [](const wire::FuserData& player, const std::function<void()>& done) {
        // The name is copied, because the answer comes after this command has returned.
        const auto tell = [name = player.name] { tip(lang("chat.addBlackListSuccess", name)); };
        newCS(cs::chat::addblacklist{.buid = player.id}).before(tell).before(done).send();
    });
    package.command(delBlackListUid, [](Id uid) {
        newCS(cs::chat::subblacklist{.buid = uid}).before([] { tip(lang("chat.delBlackListSuccess")); }).send();
    });
    package.bind(sc::chat().blacklist, [](const auto&) { loadBlackList(); });
}

// Both commands that show the window lead to the same ChatView here, so the switch in openChat
// changes the command and not the window. The channel across servers opens through enterCrossChat
// while its switch is on, and otherwise that command does nothing.
void init(Package& package) {
    addBlacklist(package);
    package.view<ChatView>(chatView, showChatView);
    package.command(showChatView2, showChatView);
    package.command(enterCrossChat, [] {
        if (isSwitchedOn("crossChat")) showChatView(crossChannel);
    });

    package.command(chat, [](const auto& text) { sendLine(channelOf(serverChannel), "chat.sev", text); });
    package.command(chatClub, [](const auto& text) { sendLine(channelOf(unionChannel), "chat.club", text); });
    package.command(sendCrossMsg, [](const auto& text) { sendLine(channelOf(crossChannel), "chat.kuafu", text); });
    package.command(getPublicHistory, [](Id id) { pull(serverChannel, cs::chat::sevhistory{.id = id}); });
    package.command(getClubHistory, [](Id id) { pull(unionChannel, cs::chat::clubhistory{.id = id}); });
    package.command(getCrossHistory, [](Id id) { pull(crossChannel, cs::chat::kuafuhistory{.id = id}); });
    package.command(adok, [] { newCS(cs::user::adok{.label = ""}).poll(); });

    package.bind(sc::chat().sev, [](const auto& lines) { load(serverChannel, lines); });
    package.bind(sc::chat().club, [](const auto& lines) { load(unionChannel, lines); });
    package.bind(sc::chat().kuafu, [](const auto& lines) { load(crossChannel, lines); });
}

}  // namespace game::chat
