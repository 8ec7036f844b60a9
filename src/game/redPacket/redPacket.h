// Red packets: a ticket sends gold into the union, where the members grab their shares.
#pragma once
#include "sc/new_year.h"
#include "sornmvc/package.h"

namespace game::redPacket {

inline constexpr Id activityType = 16, activityId = 295;
inline constexpr Id sendPage = 1, grabPage = 2;

/// A packet's id is unique only for its sender.
struct PacketKey {
    Id uid = 0, id = 0;
};

/// Asks for the event and opens it at this page; 0: that of the packets to grab.
inline constexpr Command<Id> getRedPacketInfo{"game.redPacket.RedPacketCommand.getRedPacketInfo"};

}  // namespace game::redPacket
