#include "game/friend/friend.h"
#include <algorithm>
#include "sc/chat.h"

namespace game::friend_ {

bool FriendProxy::hasUnread() const {
    const auto& blocked = sc::chat().blacklist;
    return std::ranges::any_of(sc::friends().sltip, [&](const wire::Ssltip& talk) {
        return std::ranges::count(blocked, talk.fuid, &wire::FuserData::id) == 0;
    });
}

void init(Package& package) {
    package.bind(sc::friends().sltip, [](const auto&) { proxy<FriendProxy>().upPchatTargetlistHd(); });
}

}  // namespace game::friend_
