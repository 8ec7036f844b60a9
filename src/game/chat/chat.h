// What players write to each other, and whom the player does not want to hear.
#pragma once
#include "gameui/parts/chat_channel.h"
#include "sc/chat.h"
#include "sornmvc/package.h"

namespace game::chat {

/// Where somebody writes: to his own server, to his union, or to all servers.
inline constexpr Id serverChannel = 1, unionChannel = 2, crossChannel = 3;
inline constexpr View<Id> chatView{"game.chat.ChatView"};
inline constexpr Command<Id> showChatView{"game.chat.ChatCommand.showChatView"};
inline constexpr Command<Id> showChatView2{"game.chat.ChatCommand.showChatView2"};  // with the switch "newChat"
void openChat(Id channel);  // by the one of these two that the switch asks for
inline constexpr Command<> clickSound{"game.player.chat"};
inline constexpr Command<> enterCrossChat{"game.chat.ChatCommand.enterCrossChat"};

inline constexpr Command<std::string> chat{"game.chat.ChatCommand.chat"};
inline constexpr Command<std::string> chatClub{"game.chat.ChatCommand.chatClub"};
inline constexpr Command<std::string> sendCrossMsg{"game.chat.ChatCommand.sendCrossMsg"};

// These ask for the lines before the one with this id.
inline constexpr Command<Id> getPublicHistory{"game.chat.ChatCommand.getPublicHistory"};
inline constexpr Command<Id> getClubHistory{"game.chat.ChatCommand.getClubHistory"};
inline constexpr Command<Id> getCrossHistory{"game.chat.ChatCommand.getCrossHistory"};
/// Asks for new lines, and calls when that has ended.
inline constexpr Command<> adok{"game.chat.ChatCommand.adok"};

inline constexpr View<> chatBlackView{"game.chat.ChatBlackView"};
inline constexpr Command<> showBlackView{"game.chat.ChatCommand.showBlackView"};
/// Blocks this player, and calls when that has been granted.
inline constexpr Command<wire::FuserData, std::function<void()>> getBlackListInfo{
    "game.chat.ChatCommand.getBlackListInfo"};
inline constexpr Command<Id> delBlackListUid{"game.chat.ChatCommand.delBlackListUid"};

/// The blacklist itself is sc::chat().blacklist.
struct ChatProxy : Proxy {
    ChatChannel publicMes, clubMes{false}, crossServer;  // without the lines of those who are blocked
    Signal<> scrollToTop;                                // older lines have come

    bool getUserIsInBlackList(Id uid) const;
    std::vector<Id> blockedUids() const;  // for the channels of other features: ChatChannel::block

    bool isToBottom = true;         // false from the answer with older lines until any channel is loaded
    std::map<Id, Id> oldestAtPull;  // by the channel: its first line when older ones were granted last
};

void init(Package& package);

}  // namespace game::chat
