/*
 * Runs an event in which the player draws flowers with tickets, gives them to strangers and
 * collects prizes for both sending and getting. Draws fill love.cons, and give moves flowers from
 * there to love.send while it notes in the event's round what each receiver owes. On a new day
 * thank turns these debts into love.get and into entries for the log. Whatever raises love.send or
 * love.get has to call markReached afterwards, or the targets stay locked. The rankings are put
 * together on request, with his own gifts added to the receivers' scores.
 */
#include "server/rules/activity.h"
#include "server/rules/prizes.h"

namespace server::lover {

static constexpr Id city = 297, flower = 343, title = 921;
static constexpr Id first = 50, most = 200;  // so many have a place; flowers of the best

static List targets(const std::string& verb) {
    List rows = activity::steps({5, 20, 50, 100, 300, 999}, "max");
    for (Value& row : rows) row = row.with({{"msg", "累计" + verb + toText(row.whole("max")) + "朵"}});
    return rows;
}

// The name of a side is the key of both its counter and its list of targets, so the two must
// agree.
static void markReached(const Spot& love) {
    for (const char* side : {"send", "get"}) prizes::unlock(love["cfg"][side], "max", love[side]);
}

static void fill(Player& player, const Spot& section) {
    Items things = activity::things(11);
    // Index 4 matters: draw takes this cell for the last of ten draws.
    things.insert(things.begin() + 4, {flower, 5});
    List ring;
    for (const Item& item : things)
        ring.push_back({{"id", ring.size() + 1}, {"tip", ring.size() < 2 ? 1 : 0}, {"items", valueOf(item)}});
    // Comes before love.cfg, which lies inside it and would be lost if this were set later.
    section["love"] = {{"lovequan", 12},
                       {"cons", 8},
                       {"send", activity::lead(player, city, 4)},
                       {"get", activity::lead(player, city, 26)},
                       {"tip", 1}};
    section["love.cfg"] = {{"rwd", {{"need", 100}, {"needTen", 9}, {"list", ring}}},
                           {"send", targets("送花")},
                           {"get", targets("收花")},
                           {"rank", activity::rankTiers(title)}};
    // The counts above can start beyond some targets: 26 received pass 5 and 20.
    markReached(section["love"]);
}

/// Flowers do not go into the bag. Ten draws always bring some.
static void draw(Player& player, const Spot& section) {
    const Spot love = section["love"];
    // Any number but 10 counts as a single draw; ten cost 9 tickets.
    const Id times = player.arg("num") == 10 ? 10 : 1, need = times == 1 ? 1 : Id(love["cfg.rwd.needTen"]);
    spend(love["lovequan"], need, "花签不足");
    List won;
    for (Id i = 0; i < times; ++i) {
        // i reaches 9 only in a draw of ten, whose last turn takes the flower cell that fill put
        // there.
        const Spot cell = love["cfg.rwd.list"].at(i == 9 ? 4 : player.roll(0, 11));
        if (cell["items.id"] == flower) love["cons"] += cell["items.count"];
        else player.give(cell["items"]);
        won.push_back({{"id", cell["items.id"]}, {"kind", 1}, {"count", cell["items.count"]}, {"tip", cell["tip"]}});
    }
    section["win"].tell(won);
}

// The sum of his gifts to one receiver, which thank leaves as it is; the open debt is kept apart,
// as owes in friends.
static Spot givenTo(Player& player, Id uid) { return player.round(city)["givenTo" + toText(uid)]; }
static Spot friends(Player& player) { return player.round(city)["friends"]; }  // who have had flowers from him

/// With a place for him, too, if he isn't among the first.
static void include(List& rows, Id uid) {
    const auto isHis = [uid](const Value& row) { return row.whole("uid") == uid; };
    const Value who = strangerWithUid(uid);
    // The first test makes sure that the lookup really brought this uid; otherwise no row is
    // added.
    if (isHis(who) && std::ranges::none_of(rows, isHis))
        rows.push_back(who.with({{"score", scoreOf(numberOf(uid), most)}}));
}

/// The first, himself, his friends and whom he asks for. What he has given them counts.
static Ranking receivers(Player& player, const Spot& section, Id asked = 0) {
    Ranking ranks = activity::ranking(player, city, section["love.get"], most, first + 1);
    for (const Spot& one : friends(player).rows()) include(ranks.rows, one["id"]);
    include(ranks.rows, asked);
    // Done before the sorting, so his gifts lift the receiver: a score of 30 and 12 flowers given
    // make 42.
    for (Value& row : ranks.rows) row = row.with({{"score", row.whole("score") + givenTo(player, row.whole("uid"))}});
    ranks.rows = bestFirst(ranks.rows, "score");
    for (Value& row : ranks.rows) {
        row = row.with({{"num", row["score"]}});  // as his card calls them
        // His place may have shifted in the new order; without a row of his own, the place from
        // activity::ranking stays.
        if (row.whole("uid") == player.user()["uid"]) ranks.place = row.whole("rid");
    }
    return ranks;
}

static Ranking senders(Player& player, const Spot& section) {
    return activity::ranking(player, city, section["love.send"], most);
}

static Value recipient(Player& player, const Spot& section) {
    Id uid = player.arg("fuid");
    fromText(player.text("fuid"), uid);
    if (uid == player.user()["uid"]) refuse("不能送给自己");
    // Passing the uid on lets receivers add somebody outside the first, so he can be found; when
    // no row matches, the loop ends in the refusal.
    for (const Value& row : receivers(player, section, uid).rows)
        if (row.whole("uid") == uid) return row;
    refuse("查无此人");
}

static void tellRanking(Player& player, const Spot& list, const Spot& own, const Ranking& ranks) {
    list.tell({{"xsRank", ranks.rows}, {"myNum", own}, {"myName", player.user()["name"]}, {"myRid", ranks.place}});
}

static void tellSenders(Player& player, const Spot& section) {
    tellRanking(player, section["SRank"], section["love.send"], senders(player, section));
}

static void give(Player& player, const Spot& section) {
    const Spot love = section["love"];
    const Id count = player.arg("num");
    const Id uid = recipient(player, section).whole("uid");
    // A count below 1 would raise his flowers and lower the debt.
    if (count < 1 || count > love["cons"]) refuse("鲜花不足");
    givenTo(player, uid) += count;
    friends(player).row(uid)["owes"] += count;
    love["cons"].take(count);
    love["send"] += count;
    markReached(love);
    tellSenders(player, section);
}

/// On the next day they send half of them back.
static void thank(Player& player, const Spot& section) {
    if (activity::hasEnded(player, city)) return;
    for (const Spot& one : friends(player).rows()) {
        // Rounded up: 5 flowers bring back 3, a single one brings 1, and 0 is skipped. Clearing
        // owes below keeps the same flowers from being thanked twice.
        const Id flowers = (one["owes"] + 1) / 2;
        if (flowers == 0) continue;
        one["owes"] = 0;
        section["love.get"] += flowers;
        player.round(city)["thanks"].append({{"uid", one["id"]}, {"num", flowers}, {"time", player.now()}});
    }
    markReached(section["love"]);
}

static void tellGivers(Player& player, const Spot& section) {
    List rows;
    for (const Spot& gift : player.round(city)["thanks"].rows())
        rows.push_back(gift.value().with({{"name", strangerWithUid(gift["uid"])["name"]}}).loose());
    // Newest first. The strangers are added after this and so stay at the end.
    std::ranges::reverse(rows);
    const Id givers = activity::lead(player, city, 5);  // later they have to get some first
    // Five givers bring 12, 5, 4, 3 and 2, together the 26 that fill passes to lead for the
    // flowers received; change both together.
    for (Id n = 1; n <= givers; ++n)
        rows.push_back({{"uid", stranger(n)["uid"]},
                        {"name", stranger(n)["name"]},
                        {"num", n == 1 ? 12 : 7 - n},
                        {"time", player.now() - n * hour}});
    section["loveLog"].tell(rows);
}

void init(Rules& rules) {
    const activity::Event event(rules, {.id = city, .type = 18, .title = "花满城", .pindex = city}, "lovehuodong",
                                fill);
    event.on("Info", [](Player& player, const Spot& section) {
        section["love.cfg.info"] = player.info(city);
        section.send();
        tellSenders(player, section);  // the prizes of the places tell his own
    });
    event.hasNews([](const Spot& section) {
        return prizes::isReady(section["love.cfg.send"]) || prizes::isReady(section["love.cfg.get"]);
    });
    event.sendsOn([](const Spot& section) {
        Items gifts = prizes::unclaimed(section["love.cfg.send"]);
        gifts.add(prizes::unclaimed(section["love.cfg.get"]));
        return gifts;
    });
    event.keeps({"love.lovequan", "love.cons"});
    event.onNewDay(thank);
    event.onPlay("Yao", draw);
    event.onPlay("Send", give);
    event.on("Log", tellGivers);
    event.on("Guid", [](Player& player, const Spot& section) { section["fUInfo"].tell(recipient(player, section)); });
    event.onPlay("Buy", [](Player& player, const Spot& section) {
        const Id count = activity::amountToBuy(player);
        player.pay(gold, count * section["love.cfg.rwd.need"]);
        section["love.lovequan"] += count;
    });
    // The places paid are those of the senders; receivers serves the display and the search for a
    // recipient.
    event.paysPlaces(senders, {}, activity::rankTiers(title));
    event.on("SRank", tellSenders);
    event.on("GRank", [](Player& player, const Spot& section) {
        tellRanking(player, section["GRank"], section["love.get"], receivers(player, section));
    });
    event.on("Sget", [](Player& player, const Spot& section) { prizes::claim(player, section["love.cfg.send"]); });
    event.on("Gget", [](Player& player, const Spot& section) { prizes::claim(player, section["love.cfg.get"]); });
}

}  // namespace server::lover
