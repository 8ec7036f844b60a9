// Both taverns. Strangers always hold banquets, the last of them in private, and come to the player's one by one.
#include "conf/feast.h"
#include <cmath>
#include "conf/boite.h"
#include "conf/hero.h"
#include "server/rules/deeds.h"
#include "server/rules/nationalDay.h"
#include "server/rules/prizes.h"
#include "server/rules/rank.h"

namespace server::feast {

// Serves two taverns with one set of actions, told apart by the name of their section in the
// player's state. No timer moves the banquets: catchUp works out from the clock who has arrived
// and what has ended, so an action that looks up a banquet by its host calls it first. hold opens
// the player's own banquet, join seats him at another's, and visit settles his own once its hour
// is over. Both of the latter bring points into jlShop.score, which buy spends. beginDay and the
// login listener renew the daily limits and bring other hosts.
constexpr Id home = 1, official = 2, trouble = 4;
constexpr Id pointsOfBanquets = 16;  // as the player reads of them
constexpr Id hosts = 6, duration = hour, betweenGuests = 20;

struct Gift {
    Id price, points;
};
// Indexed by the number of the gift, with prices in gold. 0 stands for a guest without one, and
// trouble, the last, costs the host 500 points.
constexpr Gift gifts[] = {{0, 0}, {20, 100}, {100, 500}, {200, 1000}, {50, -500}};

namespace {

/// One of the two. Its banquets are in our notes: id (the host), kind, start, isOpen, told, and the list of seats.
struct Tavern {
    Player& player;
    std::string section;

    bool isRevised() const { return section == "boite"; }
    Spot operator[](const char* field) const { return player[section][field]; }
    Spot banquets() const { return player.notes("feast." + section); }
    // At most one matches, since hold opens none while this finds one.
    Spot own() const { return banquets().find("id", player.user()["uid"]); }
};

}  // namespace

// ---- a banquet

static Id endOf(const Spot& banquet) { return banquet["start"] + duration; }

static List guestsOf(const Spot& banquet) {
    List guests = banquet["list"].value().rows();
    std::erase_if(guests, [](const Value& seat) { return seat.whole("uid") == 0; });
    return guests;
}

static Id sumOf(const List& guests, std::string_view member) {
    Id sum = 0;
    for (const Value& guest : guests) sum += guest.whole(member);
    return sum;
}

/// With a gift in the old tavern, with a servant of so much attribute in the revised one.
static void seat(const Spot& place, const Value& guest, Id gift, Id servant, Id ep) {
    // The row is replaced whole and keeps only its id. A gift brings its points from the table; a
    // servant brings 20 and half the root of ep, so 40000 gives 20 + 200 / 2 = 120.
    place = Value{{"id", Id(place["id"])},
                  {"uid", guest["uid"]},
                  {"name", guest["name"]},
                  {"sex", guest["sex"]},
                  {"job", guest["job"]},
                  {"type", gift},
                  {"hid", servant},
                  {"ep", ep},
                  {"bad", gift == trouble ? 1 : 0},
                  {"score", gift != 0 ? gifts[gift].points : 20 + static_cast<Id>(std::sqrt(ep)) / 2}};
}

// In the old tavern the gifts go round by number: strangers 1 to 4 bring gifts 2, 3, 4 and 1. In
// the revised one ep is drawn, for 90 to 170 points.
static void seatStranger(const Tavern& tavern, const Spot& place, Id number) {
    Player& player = tavern.player;
    if (!tavern.isRevised()) return seat(place, stranger(number), number % trouble + 1, 0, 0);
    const Value guest = stranger(number);
    seat(place, guest, 0, rank::servantAt(guest.whole("uid"), player.roll(0, 99)), player.roll(20000, 90000));
}

static Spot open(const Tavern& tavern, Id host, Id kind, Id start, bool isOpen) {
    List seats;
    for (Id id = 1; id <= (kind == home ? 10 : 50); ++id) seats.push_back({{"id", id}, {"uid", 0}});
    return tavern.banquets().append(
        {{"id", host}, {"kind", kind}, {"start", start}, {"isOpen", isOpen ? 1 : 0}, {"told", 0}, {"list", seats}});
}

/// What has happened since he last looked.
static void catchUp(const Tavern& tavern) {
    const Id now = tavern.player.now(), me = tavern.player.user()["uid"];
    // His own stays after its end until visit has settled it.
    tavern.banquets().removeIf([&](const Spot& one) { return endOf(one) <= now && one["id"] != me; });
    // Gives 0, 6, 12 or 18, so hosts come from strangers 1 to 24 and repeat after four evenings.
    const Id before = tavern.player.notes("feast.evening") % 4 * hosts;  // others invite when he comes on another day
    for (Id number = 1; number <= hosts; ++number) {
        const Id host = before + number, uid = stranger(host).whole("uid");
        const Id kind = number % 2 == 0 ? official : home;
        const Spot known = tavern.banquets().find("id", uid);
        // A new one has already run for 5 to 30 minutes, by its number, so they do not all end at
        // once.
        const Spot banquet = known ? known : open(tavern, uid, kind, now - number * 5 * minute, number != hosts);
        // Two are there at once, then one more in 5 minutes if official and in 10 if at home:
        // after 20 minutes, 2 + 4 * 2 / 2 = 6 against 2 + 4 * 1 / 2 = 4.
        const Id due = 2 + (now - banquet["start"]) / (5 * minute) * kind / 2;
        for (Id guest = 1; guest <= due; ++guest) {
            // 3 shares no factor with 10 or 50, so no two guests meet on a seat: the first takes
            // index 3, the fourth of ten seats index 2. Seats taken before are left alone, which
            // lets this run again and again.
            const Spot place = banquet["list"].at(guest * 3 % banquet["list"].size());
            if (!place["uid"]) seatStranger(tavern, place, host + hosts + guest);
        }
    }
    const Spot own = tavern.own();
    if (!own) return;
    // His seats fill from the front without gaps, so the count of guests is the index of the next
    // free one. After 65 seconds 3 are due.
    const Id due = std::min<Id>(own["list"].size(), (now - own["start"]) / betweenGuests);
    for (Id guest = std::ssize(guestsOf(own)); guest < due; ++guest)
        seatStranger(tavern, own["list"].at(guest), guest + 1);
}

static Spot banquetAskedFor(const Tavern& tavern) {
    catchUp(tavern);
    const Spot banquet = tavern.banquets().find("id", tavern.player.arg("fuid"));
    if (!banquet) refuse("这位大人没有设宴");
    return banquet;
}

static List loose(List rows) {
    for (Value& row : rows) row = row.loose();
    return rows;
}

/// When the banquet that he visits began: its host may give another one by the time he sits down.
static Spot visited(const Tavern& tavern) { return tavern.player.notes("feast.visited"); }

static void show(const Tavern& tavern, const Spot& banquet) {
    const List guests = guestsOf(banquet);
    // join refuses if the host's banquet has another start than this.
    visited(tavern) = banquet["start"];
    tavern["yhInfo"].tell(tavern.player.whoIs(banquet["id"])
                              .with({{"id", banquet["kind"]},
                                     {"num", guests.size()},
                                     {"maxnum", banquet["list"].size()},
                                     {"score", sumOf(guests, "score")},
                                     {"ep", sumOf(guests, "ep")},
                                     {"ltime", {{"next", endOf(banquet)}, {"label", "yhInfoltime"}}},
                                     {"list", loose(banquet["list"].value().rows())}}));
}

/// What his guests bring him.
static Id pointsFrom(const Player& player, const List& guests) {
    const Id sum = sumOf(guests, "score");
    // A loss is passed on as it is, so withStick works on gains alone.
    return sum > 0 ? withStick(player, nationalDay::romance, sum) : sum;
}

static void tellResult(const Tavern& tavern, const Spot& banquet, const List& guests, bool isOver) {
    tavern["win.yhnew"].tell({{"isover", isOver ? 1 : 0},
                              {"oldtype", banquet["kind"]},
                              {"maxnum", guests.size()},
                              {"bad", sumOf(guests, "bad")},
                              {"allscore", pointsFrom(tavern.player, guests)},
                              {"allep", sumOf(guests, "ep")},
                              {"list", loose(guests)}});
}

static void earn(const Tavern& tavern, Id points) {
    // The balance stops at 0 while the points for the ranking take the whole loss: 300 and -500
    // leave 0 here, and 500 less there.
    tavern["jlShop.score"] = std::max<Id>(0, tavern["jlShop.score"] + points);
    tavern.player.notes("feast.points") += points;
    if (points > 0) tavern.player.did("feast.points", points);
}

/// The client tells of the past in the order in which it comes.
static void putFirst(const Spot& list, const Value& row) {
    constexpr std::size_t most = 50;
    List rows = list.value().rows();
    rows.insert(rows.begin(), row);
    // min keeps a short list from being filled up with empty rows.
    rows.resize(std::min(rows.size(), most));
    list = rows;
}

static void record(Player& player, Id kind, Id when, const List& guests) {
    putFirst(player["jiulou.yhOld"], {{"id", kind},
                                      {"num", guests.size()},
                                      {"bad", sumOf(guests, "bad")},
                                      {"score", pointsFrom(player, guests)},
                                      {"ep", sumOf(guests, "ep")},
                                      {"ctime", when}});
    for (const Value& guest : guests) {
        const Id uid = guest.whole("uid");
        const Value card = strangerWithUid(uid);
        const Spot regular = player["jiulou.lbList"].row(uid);
        // One who made trouble is only dated in yhbad; the others are counted as regulars, one
        // more with each banquet.
        if (guest.whole("bad")) player["jiulou.yhbad"].row(uid) = card.with({{"ctime", when}});
        else regular = card.with({{"num", regular["num"] + 1}});
    }
}

// ---- the actions

static void look(const Tavern& tavern) {
    catchUp(tavern);
    List cards;
    for (const Spot& banquet : tavern.banquets().rows())
        if (banquet["isOpen"]) cards.push_back(tavern.player.whoIs(banquet["id"]).with({{"type", banquet["kind"]}}));
    tavern["yhshow"].tell(cards);
    tavern["yhType"].send();
    tavern["jlShop"].send();
}

static void hold(const Tavern& tavern) {
    Player& player = tavern.player;
    const Id kind = player.arg("type");
    if (kind != home && kind != official) refuse("酒楼不办这种宴席");
    // While he has one, ended or not, nothing is paid and no other is opened; it is only shown.
    if (!tavern.own()) {
        const auto pay = [&](const auto& row) {
            player.pay(gold, row.cost);
            player.pay(row.pay);
        };
        if (tavern.isRevised()) pay(conf().feastNew[kind]);
        else pay(conf().feast[kind]);
        open(tavern, player.user()["uid"], kind, player.now(), player.arg("isOpen") != 0);
    }
    // Taken from the banquet, since the request may name another kind than the one that is
    // running.
    tavern["yhType.type"] = tavern.own()["kind"];
    show(tavern, tavern.own());
}

static void search(const Tavern& tavern) {
    const Spot banquet = banquetAskedFor(tavern);
    tavern["yhBaseInfo"].tell({{"fname", tavern.player.whoIs(banquet["id"])["name"]},
                               {"yhname", conf().feast[banquet["kind"]].name},
                               {"xiwei", guestsOf(banquet).size()},
                               {"maxXiWei", banquet["list"].size()},
                               {"ltime", {{"next", endOf(banquet)}, {"label", "jlyhltime"}}}});
}

/// The host hears of new guests, and settles a banquet that has ended.
static void visit(const Tavern& tavern) {
    const Spot banquet = banquetAskedFor(tavern);
    show(tavern, banquet);
    if (banquet["id"] != tavern.player.user()["uid"]) return;
    const List guests = guestsOf(banquet);
    const bool isOver = endOf(banquet) <= tavern.player.now();
    // told is the number of guests he last heard of, so a visit without news tells no result.
    if (isOver || std::ssize(guests) > banquet["told"]) tellResult(tavern, banquet, guests, isOver);
    banquet["told"] = guests.size();
    if (!isOver) return;
    earn(tavern, pointsFrom(tavern.player, guests));
    constexpr const char* news[] = {"客人走光了，桌上落下一样东西，问遍全城没有人认。掌柜说，那就是大人的了。",
                                    "收拾碗碟时，鱼骨头下面压着这个。鱼说不是它的。掌柜请大人收好。",
                                    "最后一位客人走得急，鞋穿对了，东西落下了。追了三条街，他说送给大人。"};
    if (const Items left = prizes::findAt(tavern.player, "酒楼", 50); !left.empty())
        tavern.player.post("散席之后", news[tavern.player["jiulou.yhOld"].size() % std::ssize(news)], left);
    record(tavern.player, banquet["kind"], banquet["start"], guests);
    tavern["yhType.type"] = 0;
    // Comes last, since record reads its kind and start; from now on hold can open another.
    banquet.remove();
}

static void sendServant(const Tavern& tavern, const Spot& place) {
    Player& player = tavern.player;
    const Id id = player.arg("hid");
    const Spot servant = player["hero.heroList"].find("id", id);
    // Once sent, a servant stays in heroList until beginDay empties it, so he goes once a day.
    if (!servant || tavern["heroList"].find("hid", id)) refuse("这位门客今日不能赴宴");
    tavern["heroList"].append({{"hid", id}});
    seat(place, player.card(), 0, id, totalOf(servant["aep"]));
}

static void bringGift(const Tavern& tavern, const Spot& place) {
    const Id gift = tavern.player.arg("type");
    // Keeps the number within gifts, and 0 would mean that he brought none.
    if (gift < 1 || gift > trouble) refuse("没有这种贺礼");
    if (tavern["jlfy.fynum"] >= tavern["jlfy.fymax"]) refuse("今日的酒喝够了");
    tavern["jlfy.fynum"] += 1;
    tavern.player.pay(gold, gifts[gift].price);
    seat(place, tavern.player.card(), gift, 0, 0);
}

static void join(const Tavern& tavern) {
    Player& player = tavern.player;
    const Spot banquet = banquetAskedFor(tavern), place = banquet["list"].find("id", player.arg("xwid"));
    const Id uid = player.user()["uid"];
    if (Id(banquet["id"]) == uid) refuse("主人不坐客席");
    if (visited(tavern) != 0 && visited(tavern) != banquet["start"]) refuse("宴席已经散了");
    // Stands before the check for a taken seat, so that asking again for his own shows the banquet
    // without a second reward.
    if (place && Id(place["uid"]) == uid) return show(tavern, banquet);
    if (!place || place["uid"]) refuse("这个位置有人了");
    if (banquet["list"].find("uid", uid)) refuse("大人已经入席了");
    if (tavern.isRevised()) sendServant(tavern, place);
    else bringGift(tavern, place);
    // Read after the seat is taken, as that sets the score. A guest gets at least 50, even for the
    // gift that costs the host 500.
    const Id points = withStick(player, nationalDay::romance, std::max<Id>(50, place["score"]));
    earn(tavern, points);
    player.grant({{silver, 20000}, {pointsOfBanquets, points, reward::resource}});
    player.did("feast.joined");
    show(tavern, banquet);
}

/// The others hold banquets every day, as many as when they race for it.
static void rank(const Tavern& tavern) {
    Player& player = tavern.player;
    // The best of the others grows by deeds::best in three days, a third for each day that has
    // passed.
    const Id best = 42000 + player.notes("feast.days") * deeds::best("feast.points") / 3;
    player.ranking(player.notes("feast.points"), best).tell(player["jiulou.yhList"], player["jiulou.myYhRid"]);
}

// ---- the shops

static void buy(const Tavern& tavern) {
    Player& player = tavern.player;
    const Id id = player.arg("id");
    const auto pay = [&](Id points) { spend(tavern["jlShop.score"], points, "宴会积分不足"); };
    const Spot line = tavern["jlShop.list"].row(id);
    if (tavern.isRevised()) {
        const auto* good = conf().exchangeShop.find(id);
        if (!good) refuse("没有这件货物");
        // Each purchase makes the next dearer by a fifth: a good of 100 bought 3 times costs 172,
        // the fraction dropped.
        pay(static_cast<Id>(static_cast<double>(good->cost) * std::pow(1.2, Id(line["num"]))));
        line["num"] += 1;
        player.grant(good->good);
    } else {
        if (!line || line["buy"]) refuse("这件货物已经换完了");
        pay(line["cost"]);
        line["buy"] = 1;
        player.grant(line["item"]);
    }
    tavern["jlShop"].send();
}

/// The first line is for whoever lacks a token for the academy: he is sent here.
static void restock(Player& player) {
    constexpr Id token = 133, points = 500;
    List lines;
    // A copy, from which each drawn good is taken, so no row is drawn twice. There must be at
    // least six.
    auto store = conf().exchangeShop.rows();
    for (Id id = 1; id <= 6; ++id) {
        const auto good = store.begin() + player.roll(0, std::ssize(store) - 1);
        const Id discount = id % 3 == 0 ? player.roll(5, 9) : 10, cost = good->cost * discount / 10;
        lines.push_back({{"id", id}, {"item", good->good}, {"cost", cost}, {"discount", discount}, {"buy", 0}});
        store.erase(good);
    }
    lines.front() = lines.front().with({{"item", valueOf({token})}, {"cost", points}});
    player["jiulou.jlShop.list"] = lines;
    player["jiulou.jlShop.ltime"].start(2 * hour, "jlShopltime");
}

static void refresh(Player& player) {
    const Spot counter = player["jiulou.jlShopfresh"];
    if (counter["fnum"] >= counter["fmax"]) refuse("掌柜说库房都翻遍了");
    player.pay(gold, counter["fcost"]);
    // The price doubles within a day, 20, 40, 80, until beginDay sets it back.
    counter.update({{"fnum", counter["fnum"] + 1}, {"fcost", counter["fcost"] * 2}});
    restock(player);
}

// ---- the player

static void beginDay(Player& player) {
    player["boite.heroList"] = List{};
    // Only a mark: the next login turns it into one more evening, so the hosts do not change while
    // he plays.
    player.notes("feast.isNewDay") = 1;
    player.notes("feast.days") += daysAway(player);
    player["jiulou.jlfy.fynum"] = 0;
    player["jiulou.jlShopfresh"].update({{"fnum", 0}, {"fcost", 20}});
}

static void lookBack(Player& player) {
    // Oldest first, because record puts each in front.
    for (Id past = 3; past >= 1; --past) {
        List guests;
        // The ranges overlap, so some have come more than once: stranger 4 is in all three.
        for (Id number = past; number < past + 7; ++number) {
            const Id gift = number % trouble + 1, points = gifts[gift].points;
            guests.push_back(stranger(number).with(
                {{"bad", gift == trouble ? 1 : 0}, {"score", points}, {"ep", 30000 + 30 * points}}));
        }
        record(player, past == 2 ? official : home, player.now() - past * 3 * day, guests);
    }
    player.notes("feast.points") = 19800;
    for (const auto& kind : conf().feast.rows()) player.give(Items(kind.pay).times(2));
}

void init(Rules& rules) {
    const std::pair<const char*, void (*)(const Tavern&)> actions[] = {
        {"jlInfo", look}, {"yhHold", hold},    {"yhFind", search}, {"yhGo", visit},
        {"yhChi", join},  {"jlRanking", rank}, {"shopChange", buy}};
    for (const std::string section : {"jiulou", "boite"}) {
        for (const auto& action : actions)
            rules.on(section + "." + action.first, [section, act = action.second](Player& player) {
                act({player, section});
            });
    }
    rules.on("jiulou.shopRefresh", refresh);
    rules.hear("jiulou.jlInfo", [](Player& player, Id) {
        // Fills the shop on a visit when its timer has nothing left; restock starts that timer,
        // and each end of it restocks again.
        if (player["jiulou.jlShop.ltime"].left() == 0) restock(player);
    });
    rules.onTime("jlShopltime", [](Player& player, const Spot&) { restock(player); });
    rules.onNewDay(beginDay);
    rules.onLogin([](Player& player) {
        player.notes("feast.evening") += player.notes("feast.isNewDay");
        // Cleared after it is added, so a second login on the same day adds nothing.
        player.notes("feast.isNewDay") = 0;
    });
    rules.veteran(lookBack, Rules::late);
}

}  // namespace server::feast
