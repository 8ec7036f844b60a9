/*
 * Holds the rules of the red packet event and its traffic with the server. Commands send the
 * requests, the replies land in sc::hbhuodong(), and the proxy sorts and judges that data on
 * demand without storing results. A packet is found by sender and id together. After a send or a
 * grab the updateView signal tells the main screen to draw the packets anew.
 */
#include "game/redPacket/redPacket.h"
#include <algorithm>
#include <ranges>
#include <tuple>
#include "cs/huodong.h"
#include "game/activity/activity.h"
#include "game/redPacket/packet_views.h"
#include "game/redPacket/rank_view.h"
#include "gameui/keys.h"
#include "sornmvc/latest.h"

namespace game::redPacket {

std::vector<wire::MyRedTicketList> RedPacketProxy::myTicks() const {
    auto tickets = sc::hbhuodong().myRedTicket.list;
    // Sorts by state, then by negated time to put the newest first: states and times (0, 100), (2,
    // 300), (0, 200) become (0, 200), (0, 100), (2, 300). The list is a copy, so the server's data
    // keeps its order.
    std::ranges::stable_sort(tickets, {}, [](const auto& ticket) { return std::tuple(ticket.state, -ticket.stime); });
    return tickets;
}

static constexpr auto keyOf = [](const auto& packet) { return std::pair(packet.uid, packet.id); };

std::vector<wire::Hbhblist> RedPacketProxy::grabList() const {
    auto packets = latest(sc::hbhuodong().hblist, keyOf);
    // The order is that in which PacketState is declared: grabbable, grabbed, empty. Moving its
    // values would reorder the screen.
    std::ranges::stable_sort(packets, {}, [this](const auto& packet) { return stateOf(packet); });
    return packets;
}

std::vector<wire::HbmyRedList> RedPacketProxy::ownPackets() { return latest(sc::hbhuodong().myRedList, keyOf); }

// Searches from the back, so the last of several entries with one key wins. The pointer leads into
// the list itself and is null if no entry fits.
template <class Row> static const Row* findPacket(const std::vector<Row>& rows, PacketKey key) {
    for (const Row& row : rows | std::views::reverse)
        if (row.uid == key.uid && row.id == key.id) return &row;
    return nullptr;
}

const wire::Hbhblist* RedPacketProxy::getGrabInfoByKey(PacketKey key) const {
    return findPacket(sc::hbhuodong().hblist, key);
}

PacketState RedPacketProxy::stateOf(const wire::Hbhblist& packet) const {
    // This test comes first, so a packet the player had a share of stays grabbed even when it is
    // used up. Otherwise 3 taken of 5 is grabbable and 5 of 5 is empty.
    if (findPacket(sc::hbhuodong().receiveRedList, {packet.uid, packet.id})) return PacketState::grabbed;
    return packet.exite < packet.total ? PacketState::grabbable : PacketState::empty;
}

bool RedPacketProxy::canSend() const {
    return findBy(sc::hbhuodong().myRedTicket.list, &wire::MyRedTicketList::state, usableTicket) != nullptr;
}

bool RedPacketProxy::canGrab() const {
    return std::ranges::any_of(grabList(),
                               [this](const auto& packet) { return stateOf(packet) == PacketState::grabbable; });
}

static void updateView() { proxy<RedPacketProxy>().updateView(); }

static void grab(PacketKey key) {
    constexpr int tooLate = 2;
    const auto showShare = [key] {
        // The packet is looked up when the reply is in, as the list may have changed since the
        // tap. If it is gone, only the dialog is left out.
        if (const auto* packet = proxy<RedPacketProxy>().getGrabInfoByKey(key)) redPacketDetailView.show(*packet);
        updateView();
        floatAwards();
    };
    // On reply 2 no share is shown, but the screen is still refreshed.
    newCS(cs::huodong::hd295getHb{.fuid = key.uid, .id = key.id}).then(showShare).on(tooLate, updateView).send();
}

// The ranking opens on a plain reply and on reply 2 alike. A bow with an empty ranking ends in a
// tip and sends nothing.
static void addRanking(Package& package) {
    package.view<RankView>(rankView);
    package.view<MoBaiView>(moBaiView);
    package.command(showRank, [] { newCS(cs::huodong::hd295Paihang{}).then(rankView).on(2, rankView).send(); });
    package.command(mobai, [] {
        if (sc::hbhuodong().rankList.empty()) return tip(lang("redPacket.Tip7"));
        newCS(cs::huodong::hd295mobai{}).then(moBaiView).send();
    });
    package.bind(sc::hbhuodong().myScore, [](const auto&) { proxy<RedPacketProxy>().hasMyRank = true; });
}

// redPacketDetailView has no command of its own: showDetail opens it with the server's answer, and
// grab opens it with the packet from the list.
void init(Package& package) {
    activity::onOpen(activity::types::redPacket, [] { getRedPacketInfo(0); });
    addRanking(package);
    package.view<RedPacketView>(redPacketView, showRedPacketView);
    package.view<RedPacketOpen>(redPacketOpen, showRedPacketOpen);
    package.view<RedPacketSend>(redPacketSend, showRedPacketSend);
    package.view<SendInfoView>(sendInfoView, showSendInfoView);
    package.view<RedPacketDetailView>(redPacketDetailView);

    package.command(getRedPacketInfo,
                    [](Id page) { newCS(cs::huodong::hd295Info{}).then([page] { showRedPacketView(page); }).send(); });
    package.command(sendRedPacket, [](Id ticket, bool flaunts) {
        newCS(cs::huodong::hd295sendHb{.id = ticket, .type = flaunts ? 1 : 0}).then(updateView).send();
    });
    package.command(grabRedPacket, grab);
    package.command(showDetail, [](PacketKey key) {
        newCS(cs::huodong::hd295getHbInfo{.fuid = key.uid, .id = key.id})
            .take(sc::hbhuodong().hbInfo, redPacketDetailView)
            .send();
    });
}

}  // namespace game::redPacket
