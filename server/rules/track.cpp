#include "server/rules/seasons.h"

namespace server::track {

namespace {
struct Track {
    Id id, type, ticket;
    const char *title, *section, *record, *log, *list, *own;
    bool isOuting() const { return list != nullptr; }
    bool isBoat() const { return ticket == 0; }
    const char* progress() const { return isOuting() ? "bu" : isBoat() ? "cons" : "num"; }
};
}  // namespace

static constexpr Track tracks[] = {{332, 24, 371, "清明踏青", "qmhuodong", "qingming", "qmzmd", "qmlist", "myQmRid"},
                                   {336, 24, 374, "春游", "xjhuodong", "xijiao", "xjzmd", "xjlist", "myXjRid"},
                                   {333, 27, 372, "修筑河堤", "xlhbhuodong", "xiuliheba", "hbzmd", nullptr, nullptr},
                                   {339, 34, 0, "赛龙舟", "slzhuodong", "sailongzhou", "slzzmd", nullptr, nullptr}};
static constexpr Id stepsToRaise = 30, damSize = 80;

static List drawn(const Items& items) {
    List rows;
    for (const Item& item : items) {
        const Items rare = activity::things(2);
        rows.push_back(
            {{"id", rows.size() + 1}, {"items", valueOf(item)}, {"tip", std::ranges::count(rare, item.id, &Item::id)}});
    }
    return rows;
}

static void fill(Player& player, const Track& track) {
    const Spot record = player[track.section][track.record];
    const bool isDam = !track.isOuting() && !track.isBoat();
    record["cfg.baoxiang"] = activity::steps(
        isDam ? std::vector<Id>{1, 2, 4, 6, 9, 12} : std::vector<Id>{10, 30, 60, 100, 150, 200, 300}, "jifen");
    record["cfg.drop"] = drawn(activity::things(10));
    record["cfg.shop.list"] = activity::exchangeRows();
    record["leftcons"] = 120;
    List log = seasons::winners("id");
    for (Value& entry : log)
        entry = entry.with(
            {{"list", track.isBoat() ? List{{{"id", 1}, {"itemId", 77}}} : drawn(seasons::draw(player, 1))}});
    player[track.section][track.log] = log;
    if (track.isBoat()) return;
    record["cfg.set"] = {{"price", 100}, {"ten", 9}};
    record.update({{"quan", 15}, {"bu", isDam ? 37 : 6}});
    if (isDam) return void(record["hp"] = damSize);
    record["cfg.set"].update({{"juli", 11}, {"up_10000", 250}});
    record["cfg.rank"] = activity::rankTiers();
}

static void payFor(Player& player, const Track& track, const Spot& record, Id steps) {
    if (track.isBoat()) return player.pay(gold, record[steps == 1 ? "cfg.set.price" : "cfg.set.tenPrice"]);
    const Id need = steps == 1 ? 1 : Id(record["cfg.set.ten"]), lacking = std::max<Id>(0, need - record["quan"]);
    if (lacking > 0 && player.arg("type") != 1) refuse("道具不足");
    if (lacking > 0) player.pay(gold, lacking * record["cfg.set.price"]);
    record["quan"] -= need - lacking;
}

static void moveOn(const Track& track, const Spot& record, Id steps) {
    if (track.isOuting() || track.isBoat()) record[track.progress()] += steps;
    else
        record.update({{"num", record["num"] + (record["bu"] + 8 * steps) / damSize},
                       {"bu", (record["bu"] + 8 * steps) % damSize}});
    record["leftcons"] += 10 * steps;
    for (const Spot& box : record["cfg.baoxiang"].rows())
        if (!box["isGet"] && Id(box["jifen"]) <= Id(record[track.progress()])) box["isGet"] = 1;
    if (!track.isOuting()) return;
    record["cfg.set.juli"] -= steps;
    if (record["cfg.set.juli"] > 0) return;
    record["cfg.set.juli"] += stepsToRaise;
    record["free"] += 1;
}

static void advance(Player& player, const Track& track, const Spot& record) {
    const Id steps = player.arg("num");
    if (steps != 1 && steps != 10) refuse("步数不对");
    payFor(player, track, record, steps);
    moveOn(track, record, steps);
    Items won = seasons::draw(player, steps);
    for (Item& item : won) {
        if (!track.isBoat() && player.chance(20)) item.count = 3;
        if (!track.isOuting()) continue;
        for (const Spot& drop : record["cfg.drop"].rows())
            if (drop["add"] && drop["items.id"] == item.id) drop["add"] = 0;
    }
    player.grant(seasons::sumUp(won));
    player[track.section]["win"].tell(drawn(won));
}

static void claim(Player& player, const Track&, const Spot& record) {
    const Spot box = record["cfg.baoxiang"].row(player.arg("id"));
    if (!box || !box["isGet"]) refuse("还没有到这里");
    if (box["isGet"] == 1) player.grant(box["items"]);
    box["isGet"] = 2;
}

static void buy(Player& player, const Track& track, const Spot& record) {
    const Id count = activity::amountToBuy(player);
    player.pay(gold, count * record["cfg.set.price"]);
    record["quan"] += count;
    player["msgwin.items"].tell(Items{{track.ticket, count}}.value());
}

static void raise(Player& player, const Track&, const Spot& record) {
    const Spot drop = record["cfg.drop"].row(player.arg("id"));
    if (drop && drop["add"]) return record.send();
    if (!drop || !record["free"]) refuse("没有增加概率的次数");
    record["free"] -= 1;
    drop["add"] = 1;
}

static void tellRanking(Player& player, const Track& track, const Spot& record) {
    const Ranking ranking = player.ranking(record["bu"], 240);
    player[track.section][track.list].tell(ranking.rows);
    player[track.section][track.own].tell(ranking.mine);
}

static void tellInfo(Player& player, const Track& track, const Spot& record) {
    record["cfg.info"] = player.info(track.id);
    player[track.section].send();
}

static void add(Rules& rules, const Track& track) {
    const seasons::Event event(rules, {.id = track.id, .type = track.type, .title = track.title, .pindex = track.id},
                               track.section, [&track](Player& player, const Spot&) { fill(player, track); });
    using TrackRule = void (*)(Player&, const Track&, const Spot&);
    const auto inRecord = [&track](TrackRule rule) {
        return [&track, rule](Player& player, const Spot& section) { rule(player, track, section[track.record]); };
    };
    const auto on = [&](const char* word, TrackRule rule) { event.on(word, inRecord(rule)); };
    on("Info", tellInfo);
    event.onPlay(track.isBoat() ? "Hua" : "Zou", inRecord(advance));
    on("Get", claim);
    on("shop", [](Player&, const Track&, const Spot& record) { record["cfg.shop"].send(); });
    on("exchange", [](Player& player, const Track&, const Spot& record) {
        activity::exchange(player, record["cfg.shop.list"], record["leftcons"]);
    });
    if (!track.isBoat()) event.onPlay("Buy", inRecord(buy));
    if (!track.isOuting()) return;
    on("Up", raise);
    on("Rank", tellRanking);
    on("Ranking", tellRanking);
}

void init(Rules& rules) {
    for (const Track& track : tracks) add(rules, track);
}

}  // namespace server::track
