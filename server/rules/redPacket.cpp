// Red packets: those of his union wait every day, and the player sends his own with tickets.
#include "conf/union.h"
#include "server/kit.h"
#include "server/rules/activity.h"
#include "server/rules/charge.h"
#include "server/rules/union.h"

namespace server::redPacket {

// `used` and `expired` are states of a ticket, `emptied` is one of a sent packet. The two lists
// are separate, so the equal values do not clash.
constexpr Id event = 295, usualShares = 8, used = 1, expired = 2, emptied = 2;
constexpr Id betweenTakers = 10 * minute, usualMoney = 300;

static Spot part(Player& player, const std::string& name) { return player["hbhuodong." + name]; }

// Returns the row itself, so a caller can change the packet through it.
static std::optional<Spot> findPacket(const Spot& list, Id uid, Id id) {
    for (const Spot& row : list.rows())
        if (row["uid"] == uid && row["id"] == id) return row;
    return {};
}

static Spot askedPacket(Player& player) {
    const auto packet = findPacket(part(player, "hblist"), player.arg("fuid"), player.arg("id"));
    if (!packet) refuse("没有这个红包");
    return *packet;
}

/// Half to one and a half of an even part of what is left; the last one takes all.
static Id addShare(Player& player, const Spot& packet, const Value& taker) {
    // `before` is how many shares are gone and `people` how many remain, this one included.
    // Callers must make sure that at least one does, as it is divided by below.
    const Id before = packet["exite"], people = packet["total"] - before;
    const Spot sum = player.notes("redPacket.gold").row(packet["id"])["sum"];  // earlier versions did not note it
    Id left = sum ? Id(sum) : usualMoney;
    for (const Spot& share : packet["lq_list"].rows()) left -= share["money"];
    // Worked out from the packet and the share, from 5 to 15: the second share of packet 2 has 5 +
    // 9 % 11 = 14.
    const Id luck = 5 + (7 * before + packet["id"]) % 11;  // tenths
    // With 260 left for 7 and luck 14 the share is 37 * 14 / 10 = 51. Nobody gets less than 1, and
    // the last one takes the rest so that the sum comes out.
    const Id money = std::max<Id>(1, people == 1 ? left : left / people * luck / 10);
    packet["lq_list"].append({{"uid", taker["id"]}, {"name", taker["name"]}, {"money", money}});
    packet["exite"] += 1;
    if (people > 1) return money;
    const auto all = packet["lq_list"].rows();
    (*std::ranges::max_element(all, {}, [](const Spot& share) { return Id(share["money"]); }))["lucky"] = 1;
    return money;
}

/// Until so many have had a share.
static void handOut(Player& player, const Spot& packet, Id taken) {
    // `taken` is the total wanted, the player's own share included, not a number to add. Comrades
    // who have had theirs are passed over, so it stops early when there are too few of them.
    for (const Value& taker : union_::comrades(player))
        if (packet["exite"] < taken && !packet["lq_list"].find("uid", taker.whole("id")))
            addShare(player, packet, taker);
}

// `time` may lie in the past, for packets that have been there a while.
static Spot addPacket(Player& player, const Value& sender, Id time, Id taken, Id money = usualMoney,
                      Id shares = usualShares) {
    const Spot packets = part(player, "hblist");
    const List blessings = player.data("redPacket.blessings").rows();
    const Id id = packets.size() + 1;
    const Spot packet = packets.append({{"id", id},
                                        {"uid", sender["id"]},
                                        {"name", sender["name"]},
                                        {"msg", inTurn(blessings, id)},
                                        {"stime", time},
                                        {"total", std::min(shares, money)}});
    // Must be noted before handOut, because addShare reads the sum from here.
    player.notes("redPacket.gold").row(id)["sum"] = money;
    handOut(player, packet, std::min<Id>(taken, packet["total"]));
    part(player, "lastHb") = {{"name", sender["name"]}, {"stime", time}};
    return packet;
}

static void countTickets(Player& player) {
    const Spot tickets = part(player, "myRedTicket");
    Id count = 0, money = 0;
    for (const Spot& ticket : tickets["list"].rows()) {
        // Expiry is written down only here, so it has to run before anything relies on a ticket's
        // state.
        if (!ticket["state"] && ticket["etime"] < player.now()) ticket["state"] = expired;
        if (ticket["state"]) continue;
        ++count;
        money += ticket["money"];
    }
    tickets.update({{"num", count}, {"money", money}});
}

/// His union goes on taking, but leaves the last share to him.
static void goOn(Player& player) {
    for (const Spot& packet : part(player, "hblist").rows()) {
        const bool hasHad = findPacket(part(player, "receiveRedList"), packet["uid"], packet["id"]).has_value();
        const Id most = packet["total"] - (hasHad ? 0 : 1);
        // One share for every ten minutes since sending: after 35 minutes three should be gone.
        // The last is held back until the player has had his own.
        handOut(player, packet, std::min(most, (player.now() - packet["stime"]) / betweenTakers));
        const auto own = findPacket(part(player, "myRedList"), packet["uid"], packet["id"]);
        const Id left = packet["total"] - packet["exite"];
        // Keeps the player's own copy of a packet he sent in step with the one in the union's
        // list.
        if (own) own->update({{"num", left}, {"state", left == 0 ? emptied : 0}});
    }
}

static void tellAll(Player& player) {
    if (!player.activity(event)) refuse("活动未开启");
    // Both bring the lists up to the present time and so must run before they are sent.
    countTickets(player);
    goOn(player);
    for (const char* name : {"myRedTicket", "hblist", "receiveRedList", "myRedList", "mobai"})
        part(player, name).send();
}

static void send(Player& player) {
    const Spot ticket = part(player, "myRedTicket.list").row(player.arg("id"));
    activity::refuseAfterEnd(player, event);
    if (!player["club.memberInfo.cid"]) refuse("加入帮会后才能发红包");
    // Run before the check, so that a ticket whose time has just passed is refused.
    countTickets(player);
    if (!ticket || ticket["state"] == expired) refuse("这张红包券已经用不得了");
    if (ticket["state"] != used) {  // else he has missed the first answer
        ticket["state"] = used;
        player.round(event)["sent"] += ticket["money"];
        // Four fifths of the union's places, rounded up: 23 places give 96 / 5 = 19 shares.
        const Id shares = (4 * conf().union_[player["club.clubInfo.level"]].maxMember + 4) / 5;
        // Two comrades take their shares at once.
        const Value packet = addPacket(player, player.card(), player.now(), 2, ticket["money"], shares).value();
        if (player.arg("type") == 1) player.perform("chat.sev", {{"msg", "我在帮会里发了个大红包，诸位莫要眼红！"}});
        part(player, "myRedList").append(packet.loose());
    }
    tellAll(player);
}

static void grab(Player& player) {
    const Spot packet = askedPacket(player), received = part(player, "receiveRedList");
    // A repeated request gets the lists again but no second share.
    if (findPacket(received, packet["uid"], packet["id"])) return tellAll(player);
    if (packet["exite"] >= packet["total"]) {
        player.state = 2;
        return tellAll(player);
    }
    const Id money = addShare(player, packet, player.card());
    // Noted before tellAll, since goOn looks here to see whether a share must still be kept for
    // him.
    received.append({{"uid", packet["uid"]}, {"id", packet["id"]}});
    player.grant(gold, money);
    tellAll(player);
}

static void tellRanking(Player& player) {
    const Ranking ranking = activity::ranking(player, event, player.round(event)["sent"], 3000);
    part(player, "rankList").tell(ranking.rows);
    part(player, "myScore").tell(ranking.mine);
    part(player, "mobai").send();
}

static void bow(Player& player) {
    const Spot record = part(player, "mobai");
    // Paid once until the new day removes the state.
    if (!record["state"]) player.grant(gold, record["money"]);
    record["state"] = 1;
}

/// Something to open or to send.
static bool hasNews(Player& player) {
    if (activity::hasEnded(player, event) || !player["club.memberInfo.cid"]) return false;
    // The same rule as in countTickets, but it changes nothing, as this is asked after every
    // action.
    const auto isUsable = [&](const Spot& ticket) { return !ticket["state"] && ticket["etime"] >= player.now(); };
    const auto isLeft = [received = part(player, "receiveRedList")](const Spot& packet) {
        return packet["exite"] < packet["total"] && !findPacket(received, packet["uid"], packet["id"]);
    };
    return std::ranges::any_of(part(player, "myRedTicket.list").rows(), isUsable) ||
           std::ranges::any_of(part(player, "hblist").rows(), isLeft);
}

/// In place of those that lay there. Every day others are generous.
static void layOutPackets(Player& player) {
    for (const char* name : {"hblist", "receiveRedList", "myRedList", "lastHb"}) part(player, name).remove();
    // Packet numbers begin at 1 again, so old sums would be taken for those of the new packets.
    player.notes("redPacket.gold").remove();
    const List others = union_::comrades(player);
    if (activity::hasEnded(player, event) || others.empty()) return;
    // Each packet is dated back ten minutes for every share taken, so the one with 5 was sent 50
    // minutes ago. goOn then arrives at the same count and hands out nothing more right away.
    for (const Id taken : {usualShares, Id(5), Id(3), Id(0)})
        addPacket(player, inTurn(others, taken + player.today() / day), player.now() - taken * betweenTakers, taken);
}

void init(Rules& rules) {
    rules.activity({.id = event, .type = 16, .title = "帮会红包"});
    rules.on("huodong.hd295Info", tellAll);
    rules.on("huodong.hd295sendHb", send);
    rules.on("huodong.hd295getHb", grab);
    rules.on("huodong.hd295getHbInfo", [](Player& player) { part(player, "hbInfo").tell(askedPacket(player)); });
    rules.on("huodong.hd295Paihang", tellRanking);
    rules.on("huodong.hd295mobai", bow);
    rules.hear(charge::recharged, [](Player& player, Id bought) {
        if (activity::hasEnded(player, event)) return;
        constexpr Id smallest = 40;  // a share for each of the largest union
        const Spot tickets = part(player, "myRedTicket.list");
        tickets.append({{"id", tickets.nextId()},
                        {"money", std::max(smallest, bought / charge::goldForAYuan)},
                        {"stime", player.now()},
                        {"etime", player.now() + day}});
        countTickets(player);
    });
    rules.onNewDay([](Player& player) {
        part(player, "mobai.state").remove();
        layOutPackets(player);
    });
    rules.hear("anything", [](Player& player, Id) { activity::setNews(player, event, hasNews(player)); });
    // The noted sums travel with the packets, as the shares still to come are worked out from
    // them. Only when nothing is brought back are new packets laid out.
    rules.hear("union.changed", [](Player& player, Id left) {
        const std::vector<Spot> packets{part(player, "hblist"), part(player, "receiveRedList"),
                                        part(player, "myRedList"), part(player, "lastHb"),
                                        player.notes("redPacket.gold")};
        if (!union_::bringBack(player, left, "packets", packets)) layOutPackets(player);
    });
    rules.veteran(layOutPackets, Rules::late);
}

}  // namespace server::redPacket
