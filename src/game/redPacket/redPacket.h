// Red packets: a ticket sends gold into the union, where the members grab their shares.
#pragma once
#include "sc/new_year.h"
#include "sornmvc/package.h"

namespace game::redPacket {

inline constexpr Id activityId = 295;
inline constexpr Id sendPage = 1, grabPage = 2;

/// A packet's id is unique only for its sender.
struct PacketKey {
    Id uid = 0, id = 0;
};

/// Asks for the event and opens it at this page; 0: that of the packets to grab.
inline constexpr Command<Id> getRedPacketInfo{"game.redPacket.RedPacketCommand.getRedPacketInfo"};
inline constexpr Command<Id> showRedPacketView{"game.redPacket.RedPacketCommand.showRedPacketView"};
inline constexpr View<Id> redPacketView{"game.redPacket.RedPacketView"};

inline constexpr Command<Id> showRedPacketSend{"game.redPacket.RedPacketCommand.showRedPacketSend"};  // of a ticket
inline constexpr View<Id> redPacketSend{"game.redPacket.RedPacketSend"};
/// The ticket, and whether he flaunts it.
inline constexpr Command<Id, bool> sendRedPacket{"game.redPacket.RedPacketCommand.sendRedPacket"};
inline constexpr Command<> showSendInfoView{"game.redPacket.RedPacketCommand.showSendInfoView"};  // his own packets
inline constexpr View<> sendInfoView{"game.redPacket.SendInfoView"};

inline constexpr Command<wire::Hbhblist> showRedPacketOpen{"game.redPacket.RedPacketCommand.showRedPacketOpen"};
inline constexpr View<wire::Hbhblist> redPacketOpen{"game.redPacket.RedPacketOpen"};
inline constexpr Command<PacketKey> grabRedPacket{"game.redPacket.RedPacketCommand.grabRedPacket"};
/// Asks who has had a share.
inline constexpr Command<PacketKey> showDetail{"game.redPacket.RedPacketCommand.showDetail"};
inline constexpr View<wire::Hbhblist> redPacketDetailView{"game.redPacket.RedPacketDetailView"};

inline constexpr Command<> showRank{"game.redPacket.RedPacketCommand.showRank"};
inline constexpr View<> rankView{"game.redPacket.RankView"};
inline constexpr Command<> mobai{"game.redPacket.RedPacketCommand.mobai"};
inline constexpr View<> moBaiView{"game.redPacket.MoBaiView"};

inline constexpr Id usableTicket = 0, expiredTicket = 2;  // between them: used
enum class PacketState { grabbable, grabbed, empty };

/// All that the server says is sc::hbhuodong(). Here is what the client makes of it.
struct RedPacketProxy : Proxy {
    Signal<> updateView;  // a packet has been sent or opened: those to grab come to the front

    std::vector<wire::MyRedTicketList> myTicks() const;  // usable, used, expired; of each the newest first
    std::vector<wire::Hbhblist> grabList() const;        // by their states
    static std::vector<wire::HbmyRedList> ownPackets();
    const wire::Hbhblist* getGrabInfoByKey(PacketKey key) const;  // good until the next reply
    PacketState stateOf(const wire::Hbhblist& packet) const;
    bool canSend() const;
    bool canGrab() const;

    bool hasMyRank = false;  // the player's own line of the ranking has arrived
};

void init(Package& package);

}  // namespace game::redPacket
