// The cabinet. A phase lasts a minute or two, and the next one begins when the player looks.
#include "conf/cabinet.h"
#include "server/rules/rank.h"
#include "server/rules/servant.h"

namespace server::imperialTask {

constexpr Id seats = 6, mostServants = 5;
enum Phase : Id { dispatching = 1, working, paying };

static Spot info(Player& player) { return player["cabinet.info"]; }
static Spot sent(Player& player) { return player.notes("imperialTask.sent"); }  // by event: seat, total, heroes

// Gives 0, 1 or 2, used as an index and as an offset; a type other than low or middle counts as
// high.
static Id levelOf(const Spot& event) {
    return event["type"].text() == "low" ? 0 : event["type"].text() == "middle" ? 1 : 2;
}

/// Strangers hold the first seats; the first of them is the strongest.
static Id rivalsIn(const Spot& event) { return 2 + levelOf(event); }
// Within one event two seats never share a number, as they lie three apart: with event id 7, seats
// 1 and 2 get strangers 4 and 7.
static Value rivalAt(const Spot& event, Id seat) { return stranger(3 * seat + event["id"] % 3); }
// An e5 event adds up four attributes in dispatch, hence the larger base. Dividing by the seat
// gives 1600000, 800000, 533333 and so on.
static Id totalOfRival(const Spot& event, Id seat) {
    return (event["nature"].text() == "e5" ? 1600000 : 480000) / seat;
}

struct Entry {
    Value card;
    Id seat, total;
    Value heroes;
};

/// The best first.
static std::vector<Entry> entriesOf(Player& player, const Spot& event) {
    std::vector<Entry> entries;
    for (Id seat = 1; seat <= rivalsIn(event); ++seat) {
        const Value rival = rivalAt(event, seat);
        const Id uid = rival.whole("uid");
        List heroes;
        for (Id i = 0; i <= mostServants - seat; ++i)
            heroes.push_back({{"heroid", rank::servantAt(uid, uid * mostServants + i)}, {"senior", 6 - seat}});
        entries.push_back({rival, seat, totalOfRival(event, seat), heroes});
    }
    // His own row was stored by dispatch; those of the rivals are worked out afresh at each call.
    if (const Spot own = sent(player).row(event["id"]))
        entries.push_back(
            {player.card().with({{"id", player.user()["uid"]}}), own["seat"], own["total"], own["heroes"]});
    // He was added last, so with an equal total the stable sort leaves him behind the rival.
    std::ranges::stable_sort(entries, std::greater(), &Entry::total);
    return entries;
}

/// Counts as paid from now on.
static Items payable(Player& player, const Spot& event) {
    const Spot own = sent(player).row(event["id"]);
    if (!own || own["isPaid"]) return {};
    // Set before the award is worked out, so the caller must hand over what it gets: a second call
    // returns nothing.
    own["isPaid"] = 1;
    const auto entries = entriesOf(player, event);
    // His place picks the row: index 0 of the sorted entries is row 1. His seat is his alone,
    // since dispatch refuses those of the rivals.
    const auto& row =
        conf().taskAwardList[std::ranges::find(entries, Id(own["seat"]), &Entry::seat) - entries.begin() + 1];
    const Id exp[] = {row.lowExp, row.middleExp, row.highExp}, books[] = {row.lowZzexp, row.middleZzexp, row.highZzexp};
    Items award{{merit, exp[levelOf(event)]}};
    for (const Spot& servant : own["heroes"].rows())
        award.push_back({servant["heroid"], books[levelOf(event)], reward::bookExperience});
    return award;
}

// The old events and the sent list must still be there while awards are posted, because payable
// reads both; they are cleared afterwards. An award already taken in the paying phase comes back
// empty and sends no letter.
static void beginRound(Player& player) {
    for (const Spot& event : info(player)["list"].rows())
        if (const Items award = payable(player, event); !award.empty())
            player.post("差事了结",
                        "大人派出去的门客早回来了，在门房里嗑完了一碟瓜子。这是他们带回的赏赐，瓜子壳也扫干净了。",
                        award);
    sent(player) = List{};
    player["cabinet.ft"] = List{};
    info(player)["list"] = List{};
    const Id round = player.notes("imperialTask.rounds");
    player.notes("imperialTask.rounds") += 1;
    // Numbers run on over the rounds: the first has ids 1, 2, 3 and natures e1, e3, e5, the second
    // ids 4, 5, 6 and natures e2, e4, e1. After id 10 comes 1 again.
    for (Id number = 3 * round; const char* level : {"low", "middle", "high"}) {
        const Spot event = info(player)["list"].append(
            {{"id", number % 10 + 1}, {"type", level}, {"nature", "e" + toText(number * 2 % 5 + 1)}});
        event["dispatched"] = rivalsIn(event);
        ++number;
    }
}

/// Whoever comes back after a while need not wait: he finds his award, or seats for his servants.
static Id nextPhase(Player& player) {
    const Id phase = info(player)["type"];
    const bool wasAway = player.now() - info(player)["endT"] >= 3 * minute;
    // Servants still out lead straight to paying; if he was in paying already, or sent nobody, a
    // new round begins.
    if (wasAway) return phase != paying && sent(player).size() > 0 ? paying : dispatching;
    return phase % paying + 1;
}

static void look(Player& player) {
    if (info(player)["endT"] <= player.now()) {
        const Id phase = nextPhase(player);
        if (phase == dispatching) beginRound(player);
        info(player).update(
            {{"type", phase}, {"maxSeat", seats}, {"endT", player.now() + (phase == working ? 1 : 2) * minute}});
    }
    info(player).send();
}

static Spot askedEvent(Player& player) {
    const Spot event = info(player)["list"].row(player.arg("id"));
    if (!event) refuse("没有这件差事");
    return event;
}

static void tellEvent(Player& player) {
    const Spot event = askedEvent(player);
    const auto entries = entriesOf(player, event);
    List taken, ranks;
    for (const Entry& entry : entries) {
        taken.push_back({{"seat_id", entry.seat}, {"fuidInfo", entry.card}});
        const Value ranked = entry.card.with({{"rid", taken.size()}});
        ranks.push_back({{"total", entry.total}, {"heroes", entry.heroes}, {"fuidInfo", ranked}});
    }
    const bool hasSeats = info(player)["type"] == dispatching;
    player[hasSeats ? "cabinet.thing" : "cabinet.rwd"].tell(
        {{"king", entries.front().card}, {"list", hasSeats ? taken : ranks}});
    if (info(player)["type"] != paying) return;
    // The first look in this phase pays him; later ones find the entry paid and just tell the
    // ranking.
    if (const Items award = payable(player, event); !award.empty()) {
        player.give(award);
        player["cabinet.win.rwd"].tell({{"items", award.value()}});
    }
}

static void dispatch(Player& player) {
    constexpr Id firstOrder = 381;
    const Spot event = askedEvent(player);
    const Id seat = player.arg("seat");
    const List asked = player.request["hero"].rows();
    if (info(player)["type"] != dispatching) refuse("派遣已经截止");
    if (event["dispatch_type"]) refuse("门客已在途中");
    // A low event has two rivals and leaves seats 3 to 6; a high one leaves 5 and 6.
    if (seat <= rivalsIn(event) || seat > seats) refuse("这个席位有人了");
    if (asked.empty() || std::ssize(asked) > mostServants) refuse("请派一至五位门客");
    // Each level has its own order: 381 for low, 382 for middle, 383 for high.
    player.pay(firstOrder + levelOf(event), 1);

    List heroes;
    Id total = 0;
    for (const Value& one : asked) {
        const Spot hero = servant::servantOf(player, one.whole("heroid"));
        if (player["cabinet.ft"].row(hero["id"])) refuse("这位门客另有差事");
        // Booked at once, so a servant named twice in the same request is refused at his second
        // turn. The bookings last until beginRound empties the list.
        player["cabinet.ft"].append({{"id", hero["id"]}});
        heroes.push_back(
            {{"heroid", hero["id"]}, {"senior", hero["senior"]}, {"skin", servant::wornBy(player, hero["id"])}});
        // An e2 event counts the servant's e2 alone, an e5 event the sum of e1 to e4.
        for (const char* nature : {"e1", "e2", "e3", "e4"})
            if (event["nature"].text() == nature || event["nature"].text() == "e5") total += hero["aep"][nature];
    }
    sent(player).append({{"id", event["id"]}, {"seat", seat}, {"total", total}, {"heroes", heroes}});
    event["dispatch_type"] = 1;
    event["dispatched"] += 1;
    tellEvent(player);
}

void init(Rules& rules) {
    rules.on("cabinet.cabinetInfo", look);
    rules.on("cabinet.thingInfo", tellEvent);
    rules.on("cabinet.dispatch", dispatch);
    const Rule equip = [](Player& player) { player.give({{381, 6}, {382, 4}, {383, 2}}); };
    rules.veteran(equip);  // he alone was given them by earlier versions, and isn't once more
    rules.newcomer([equip](Player& player) {
        if (!player.isVeteran()) equip(player);
    });
}

}  // namespace server::imperialTask
