// What players write to each other.
#pragma once
#include "sc/chat.h"
#include "sornmvc/package.h"

namespace game::chat {

/// Where somebody writes: to his own server, or to all.
inline constexpr Id serverChannel = 1, crossChannel = 3;
inline constexpr Command<Id> showChatView{"game.chat.ChatCommand.showChatView"};
inline constexpr Command<Id> showChatView2{"game.chat.ChatCommand.showChatView2"};  // the newer screen

struct ChatProxy : Proxy {
    Signal<> upChat, upCrossChat;  // the messages are sc::chat().sev and sc::chat().kuafu, the newest last
};

void init(Package& package);

}  // namespace game::chat
