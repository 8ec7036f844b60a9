// The four tracks: two outings, the dam and the boat. Each step brings a thing, and boxes wait along the way.
#include "server/rules/prizes.h"
#include "server/rules/seasons.h"

namespace server::track {

using activity::Event;

// What sets one track apart from the others. `record` is the member of `section` that holds the
// state of the round, and `log` the one that gets the winners. The texts are bare pointers that
// the handlers keep, so they must be literals.
struct Track {
    Id id, type;
    const char *title, *section, *record, *log;
    Id ticket = 0;     // the item that pays for a step
    Id earlierBy = 0;  // its page names an end that much before the one it is told
};
using TrackRule = void (*)(Player& player, const Track& track, const Spot& record);

// Lets one rule serve several tracks: the handler looks up the record in the section and passes
// the track along. It holds a copy of the track, because it outlives the object that `init` hands
// over.
static Event::Action inRecord(const Track& track, TrackRule rule) {
    return [track, rule](Player& player, const Spot& section) { rule(player, track, section[track.record]); };
}

// ---- all of them

static List drawn(const Items& items) {
    // `tip` counts how often a thing occurs among these, so it is 0 for a common one.
    const Items rare = activity::things(2);
    List rows;
    for (const Item& item : items)
        rows.push_back(
            {{"id", rows.size() + 1}, {"items", valueOf(item)}, {"tip", std::ranges::count(rare, item.id, &Item::id)}});
    return rows;
}

constexpr Id pointsOfStep = 10;

// Sets up what all tracks share. Steps given as a head start earn points as if he had made them: 6
// of them put 60 into `leftcons`.
static void layOut(const Spot& record, const std::vector<Id>& boxesAt, Id stepsMade = 0) {
    record["cfg.baoxiang"] = activity::steps(boxesAt, "jifen");
    record["cfg.drop"] = drawn(activity::things(10));
    record["cfg.shop.list"] = activity::exchangeRows();
    record["leftcons"] = pointsOfStep * stepsMade;
}

using Finder = Spot (*)(Player& player, const Spot& record);

static Spot anyDrop(Player& player, const Spot& record) {
    const Spot drop = record["cfg.drop"];
    // Places count from 0 here, while the ids that `drawn` gives the rows start at 1.
    return drop.at(player.roll(0, drop.size() - 1));
}

static Items find(Player& player, const Spot& record, Id steps, Finder finder = anyDrop) {
    Items finds;
    // The finder is asked anew for each step, as it may change the record in between:
    // `dropOfOuting` takes back a raise once the thing is found.
    for (Id step = 0; step < steps; ++step) finds.push_back(Items(finder(player, record)["items"]).front());
    return finds;
}

static Id askedSteps(const Player& player) {
    if (player.arg("num") != 1 && player.arg("num") != 10) refuse("步数不对");
    return player.arg("num");
}

/// He has come so far, and has found one thing with each step.
static void arrive(Player& player, const Track& track, const Spot& record, Id progress, const Items& finds) {
    // `progress` is the new total in the unit of the boxes: steps on an outing, finished dams at
    // the dam, strokes in the boat. The points go by the number of finds instead, so ten steps
    // bring 100 on each track.
    record["leftcons"] += pointsOfStep * std::ssize(finds);
    prizes::unlock(record["cfg.baoxiang"], "jifen", progress);
    player.grant(sumUp(finds));
    // Lists the finds one by one, though equal ones were granted as a sum.
    player[track.section]["win"].tell(drawn(finds));
}

static void claim(Player& player, const Track&, const Spot& record) { prizes::claim(player, record["cfg.baoxiang"]); }
static void showShop(Player&, const Track&, const Spot& record) { record["cfg.shop"].send(); }

static void exchange(Player& player, const Track&, const Spot& record) {
    // `leftcons` is kept apart from the totals that open the boxes, so trading with it takes no
    // box away.
    activity::exchange(player, record["cfg.shop.list"], record["leftcons"]);
}

// Builds what every track has: its page, boxes, shop, news and the sending on of boxes left
// unclaimed. The caller adds the moves of play to the event that it gets back.
static Event open(Rules& rules, const Track& track, TrackRule fill) {
    const Event event(rules, {track.id, track.type, track.title, track.id}, track.section, inRecord(track, fill));
    event.on("Info", [=](Player& player, const Spot& section) {
        const Value info = player.info(track.id);
        const Spot dates = section[track.record]["cfg.info"];
        dates = info.with({{"eTime", info.whole("eTime") + track.earlierBy}}).loose();
        if (activity::makesWay(player, track.id)) dates.remove();  // then its page says that it hasn't begun
        section.send();
    });
    event.hasNews([=](const Spot& section) { return prizes::isReady(section[track.record]["cfg.baoxiang"]); });
    event.sendsOn([=](const Spot& section) { return prizes::unclaimed(section[track.record]["cfg.baoxiang"]); });
    // The boat has no ticket, and so no `quan` to keep.
    if (track.ticket != 0) event.keeps({std::string(track.record) + ".quan"});
    event.on("Get", inRecord(track, claim));
    event.on("shop", inRecord(track, showShop));
    event.on("exchange", inRecord(track, exchange));
    return event;
}

// ---- those that take tickets

static void fillTickets(Player& player, const Track& track, const Spot& record) {
    // `ten` is the number of tickets for ten steps, so the tenth step is free.
    record["cfg.set"] = {{"price", 100}, {"ten", 9}};
    record["quan"] = 15;
    for (const Value& winner : seasons::winners("id"))
        player[track.section][track.log].append(winner.with({{"list", drawn(seasons::draw(player, 1))}}));
}

static void buyTickets(Player& player, const Track& track, const Spot& record) {
    const Id count = activity::amountToBuy(player);
    player.pay(gold, count * record["cfg.set.price"]);
    // Tickets are a number in the record; `track.ticket` only lends the message below an item to
    // show.
    record["quan"] += count;
    player["msgwin.items"].tell(Items{{track.ticket, count}}.value());
}

/// Gold stands in for those that he lacks, if he agrees. Returns the finds, of which some are threefold.
static Items useTickets(Player& player, const Spot& record, Id steps, Finder finder = anyDrop) {
    // With 4 tickets, ten steps need 9 and lack 5: he pays 500 gold at a price of 100, and the 4
    // tickets go. With more tickets than needed, the difference is negative and becomes 0.
    const Id need = steps == 1 ? 1 : Id(record["cfg.set.ten"]), lacking = std::max<Id>(0, need - record["quan"]);
    if (lacking > 0 && player.arg("type") != 1) refuse("道具不足");
    player.pay(gold, lacking * record["cfg.set.price"]);
    record["quan"].take(need - lacking);
    Items finds = find(player, record, steps, finder);
    // Each find has a roll of its own, before `arrive` adds equal ones up.
    for (Item& item : finds)
        if (player.chance(20)) item.count = 3;
    return finds;
}

// ---- the outings

static void fillOuting(Player& player, const Track& track, const Spot& record) {
    const Id steps = activity::lead(player, track.id, 6);
    layOut(record, {10, 30, 60, 100, 150, 200, 300}, steps);
    fillTickets(player, track, record);
    record["bu"] = steps;
    // Must follow `fillTickets`, which replaces `cfg.set` as a whole. The first right to raise
    // comes after 11 steps, and 250 in 10000 gives a raised thing an extra chance of 1 in 40 at
    // each step.
    record["cfg.set"].update({{"juli", 11}, {"up_10000", 250}});
    record["cfg.rank"] = activity::rankTiers();
}

/// What he has raised has a chance of its own before all others, until he finds it.
static Spot dropOfOuting(Player& player, const Spot& record) {
    const auto drops = record["cfg.drop"].rows();
    const auto comes = [&](const Spot& drop) {
        return drop["add"] && player.roll(1, 10000) <= record["cfg.set.up_10000"];
    };
    // Rolls for the raised things in the order of the list and stops at the first that comes.
    const auto raised = std::ranges::find_if(drops, comes);
    const Spot drop = raised == drops.end() ? anyDrop(player, record) : *raised;
    // The ordinary draw can hit a raised thing, too, and that also uses up the raise.
    if (drop["add"]) drop["add"] = 0;
    return drop;
}

/// Now and then he earns the right to raise the chance of a thing.
static void stroll(Player& player, const Track& track, const Spot& record) {
    constexpr Id stepsToRaise = 30;
    const Id steps = askedSteps(player);
    const Items finds = useTickets(player, record, steps, dropOfOuting);
    // `juli` counts down to the next right. From 11, ten steps leave 1; ten more make -9, which
    // turns into 21 and brings one right. A move has at most 10 steps, so adding 30 once is
    // enough.
    if ((record["cfg.set.juli"] -= steps) <= 0) {
        record["cfg.set.juli"] += stepsToRaise;
        record["free"] += 1;
    }
    arrive(player, track, record, record["bu"] += steps, finds);
}

static void raise(Player& player, const Track&, const Spot& record) {
    const Spot drop = record["cfg.drop"].row(player.arg("id"));
    // Asking again for a thing that is already raised costs no second right.
    if (drop && drop["add"]) return record.send();
    if (!drop || !record["free"]) refuse("没有增加概率的次数");
    record["free"] -= 1;
    drop["add"] = 1;
}

static void addOuting(Rules& rules, const Track& track, const char* list, const char* own) {
    const Event event = open(rules, track, fillOuting);
    event.onPlay("Zou", inRecord(track, stroll));
    event.onPlay("Buy", inRecord(track, buyTickets));
    event.on("Up", inRecord(track, raise));
    // Ranks him by all his steps. The page and the prizes for places both use it, so they go by
    // the same score.
    const auto walkers = [=](Player& player, const Spot& section) {
        return activity::ranking(player, track.id, section[track.record]["bu"], 240);
    };
    event.paysPlaces(walkers);
    for (const char* word : {"Rank", "Ranking"})
        event.on(word, [=](Player& player, const Spot& section) {
            walkers(player, section).tell(section[list], section[own]);
        });
}

// ---- the dam: its boxes count finished dams

constexpr Id damSize = 80;

static void fillDam(Player& player, const Track& track, const Spot& record) {
    layOut(record, {1, 2, 4, 6, 9, 12}, activity::lead(player, track.id, 5));
    fillTickets(player, track, record);
    // `bu` is the work on the present dam and stays below `damSize`; finished dams are counted in
    // `num`.
    record.update({{"bu", activity::lead(player, track.id, 37)}, {"hp", damSize}});
}

static void build(Player& player, const Track& track, const Spot& record) {
    constexpr Id workOfAStep = 8;
    const Id steps = askedSteps(player), work = record["bu"] + workOfAStep * steps;
    const Items finds = useTickets(player, record, steps);
    // What exceeds a dam goes into the next: 75 and one step make 83, so one dam is finished and 3
    // remain. Even 79 and ten steps make only 159, so a move finishes one dam at most.
    record["bu"] = work % damSize;
    arrive(player, track, record, record["num"] += work / damSize, finds);
}

// ---- the boat is rowed for gold

static void fillBoat(Player& player, const Track& track, const Spot& record) {
    // No head start here, so he begins without points.
    layOut(record, {10, 30, 60, 100, 150, 200, 300});
    for (const Value& winner : seasons::winners("id")) {
        const Id find = activity::things(1, winner.whole("id")).front().id;
        player[track.section][track.log].append(winner.with({{"list", List{{{"id", 1}, {"itemId", find}}}}}));
    }
}

/// With each stroke he buys a ring, which is a vote for a beauty.
static void paddle(Player& player, const Track& track, const Spot& record) {
    constexpr Id ring = 373;
    const Id steps = askedSteps(player);
    player.pay(gold, record[steps == 1 ? "cfg.set.price" : "cfg.set.tenPrice"]);
    player.give({{ring, steps}});
    // `cons` is the total of his strokes, by which the boxes open. Each stroke brings a find
    // besides the ring.
    arrive(player, track, record, record["cons"] += steps, find(player, record, steps));
}

void init(Rules& rules) {
    addOuting(rules, {332, 24, "清明踏青", "qmhuodong", "qingming", "qmzmd", 371}, "qmlist", "myQmRid");
    addOuting(rules, {336, 24, "春游", "xjhuodong", "xijiao", "xjzmd", 374}, "xjlist", "myXjRid");

    constexpr Track dam{333, 27, "修筑河堤", "xlhbhuodong", "xiuliheba", "hbzmd", 372, day};
    const Event building = open(rules, dam, fillDam);
    building.onPlay("Zou", inRecord(dam, build));
    building.onPlay("Buy", inRecord(dam, buyTickets));

    // Ticket and `earlierBy` stay 0, as strokes are paid for in gold.
    constexpr Track boat{339, 34, "赛龙舟", "slzhuodong", "sailongzhou", "slzzmd"};
    open(rules, boat, fillBoat).onPlay("Hua", inRecord(boat, paddle));
}

}  // namespace server::track
