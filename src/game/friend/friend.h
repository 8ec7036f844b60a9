// The player's relatives by marriage, and private talks with them.
#pragma once
#include "sornmvc/package.h"

namespace game::friend_ {

inline constexpr Command<> getQjList{"game.friend.FriendCommand.getQjList"};  // and opens it

struct FriendProxy : Proxy {
    Signal<> upPchatTargetlistHd;  // who waits for an answer has changed

    bool hasUnread() const;
};

void init(Package& package);

}  // namespace game::friend_
