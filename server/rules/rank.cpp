// Rankings among the strangers, their cards, and the daily bow.
#include "server/rules/rank.h"
#include <algorithm>
#include <numeric>
#include <ranges>
#include "conf/hero.h"
#include "server/rules/otherUnions.h"
#include "server/rules/palace.h"
#include "server/rules/servant.h"

namespace server::rank {

// A union's id is its server times clubsAServer plus its number there, so dividing gives the
// server and the remainder gives the number.
constexpr Id listed = 50, clubsAServer = 10000;

/// With the titles that this stranger has in the palace. Every third wears none of his.
static Value titled(const Value& card, Id number) {
    const auto titles = palace::titlesOf(number);
    List list;
    for (const Id title : titles) list.push_back({{"id", title}});
    // Emptiness is tested first, since front() needs at least one title. For 0 he wears none,
    // though the list still shows what he owns.
    const Id worn = titles.empty() || number % 3 == 0 ? 0 : titles.front();
    return card.with({{"chenghao", worn}, {"chlist", list}});
}

Value neighbour(Id number) { return titled(stranger(number).with({{"set", number % 9}}), number); }

/// They live on six servers, from the fourth on. Each twelfth belongs to one union, and all of a union to one server.
static Id serverAbroad(Id number) { return 4 + number % 6; }
static Id unionAbroad(Id number) { return serverAbroad(number) * clubsAServer + number; }

// Starts from the neighbour of the same number and changes what would give him away: uid, name,
// strength, union and titles. The same number always gives the same card, so cardOf can build it
// again from a uid alone.
Value foreigner(Id number) {
    constexpr Id sameSex = 234;  // so many further, with a name that nobody here has
    const Value local = neighbour(number);
    // The part of the uid below uidsAServer is kept and only the server is exchanged.
    const Id uid = serverAbroad(number) * uidsAServer + local.whole("uid") % uidsAServer,
             club = (number - 1) % unions + 1;
    // Between 93 and 96 percent of the local value, rounded down: number 5 has 95 percent, so 1001
    // becomes 950. `shili` is summed from these rounded parts, so that it agrees with them.
    const auto part = [&](const char* e) { return local["ep"].whole(e) * (96 - number % 4) / 100; };
    const Value ep{{"e1", part("e1")}, {"e2", part("e2")}, {"e3", part("e3")}, {"e4", part("e4")}};
    // The titles of the next number replace those copied from the local card.
    return titled(local, number + 1)
        .with({{"uid", uid},
               {"id", uid},
               {"name", stranger(number + sameSex)["name"]},
               {"ep", ep},
               {"shili", ep.whole("e1") + ep.whole("e2") + ep.whole("e3") + ep.whole("e4")},
               {"clubid", unionAbroad(club)},
               {"clubname", unionName(unions + club)}});
}

// Brings the player's card into the shape of a stranger's, with his titles as rows of `id`, so
// that both can stand in one list.
static Value ownCard(Player& player) {
    List titles;
    for (const Spot& title : player["chenghao.chInfo.list"].rows()) titles.push_back({{"id", title["chid"]}});
    return player.card().with({{"chlist", titles},
                               {"clubname", player["club.clubInfo.name"].text()},
                               {"set", Id(player["user.changjing.set"])},
                               {"xuanyan", "承让，承让"}});
}

// The uid is turned into a number, the card is built from that number, and its uid must then match
// the one asked for. This way a uid from a wrong server is refused and not answered with another's
// card.
Value cardOf(Player& player, Id uid) {
    if (uid == player.user()["uid"]) return ownCard(player);
    const Id number = numberOf(uid);
    const Value local = neighbour(number), card = local.whole("uid") == uid ? local : foreigner(number);
    if (number < 1 || number > strangers || card.whole("uid") != uid) refuse("查无此人");
    const Spot club = player["club.clubInfo"];
    // A stranger who has joined the player's own union shows that union and not the one on his
    // generated card.
    if (!club["members"].row(card.whole("uid"))) return card;
    return card.with({{"clubid", club["id"]}, {"clubname", club["name"]}});
}

// ---- the lists

/// The best first, each with his place.
static List ranked(const List& all, const char* by) {
    List rows = bestFirst(all, by);
    // The smaller size is taken because resize would pad a short list with empty rows.
    rows.resize(std::min<std::size_t>(rows.size(), listed));
    // `num` repeats the value the list is sorted by, under one name for every board.
    for (Value& row : rows) row = row.with({{"num", row.whole(by)}}).loose();
    return rows;
}

// Takes the player and the first 50 strangers, with 50 more from abroad if asked, and keeps the
// best 50 of these at most 101. It relies on low numbers being the strongest. A weak player drops
// out of the list, and ownPlace then counts his place.
static List playersBy(Player& player, const char* by, bool isOfAllServers = false) {
    List all{ownCard(player)};
    for (Id number = 1; number <= listed; ++number) {
        all.push_back(neighbour(number));
        if (isOfAllServers) all.push_back(foreigner(number));
    }
    return ranked(all, by);
}

// Finds by binary search how many strangers score more than this. It needs all who are better to
// have lower numbers than the rest. Equal scores are not better, so the player stands before those
// who tie with him.
static Id countBetter(Value (*other)(Id number), const char* by, Id score) {
    const auto numbers = std::views::iota(Id(1), strangers + 1);  // the best first
    const auto isBetter = [=](Id number) { return other(number).whole(by) > score; };
    return std::ranges::partition_point(numbers, isBetter) - numbers.begin();
}

/// Those at home live on his own server.
static Id serverOf(Player& player, Id club) {
    const Id server = club / clubsAServer;
    // Unions at home carry the server part of otherUnions::ownId, which stands for whichever
    // server the player's uid belongs to.
    return server == otherUnions::ownId / clubsAServer ? player.user()["uid"] / uidsAServer : server;
}

/// With numbers that begin with those of their servers.
static List withServers(Player& player, List clubs) {
    for (Value& club : clubs) {
        const Id id = club.whole("id");
        // The number within the server stays: a home union with number 2 becomes 30002 for a
        // player of server 3, while 50007 from abroad remains as it is.
        club = club.with({{"id", serverOf(player, id) * clubsAServer + id % clubsAServer}});
    }
    return clubs;
}

static List unionsOfAllServers(Player& player) {
    List all = otherUnions::everyUnion(player);
    for (Id number = 1; number <= unions; ++number) {
        List members;
        Id power = 0;
        // Union 1 has 21 members and union 5 has 17. Steps of `unions` reach just those numbers
        // whose own card names this union, so the two agree. Seat 0 has the lowest number and post
        // 1, and bow relies on a leader standing first.
        for (Id seat = 0; seat < 22 - number; ++seat) {
            members.push_back(foreigner(number + unions * seat).with({{"post", seat == 0 ? 1 : 4}}));
            power += members.back().whole("shili");
        }
        all.push_back({{"id", unionAbroad(number)},
                       {"name", unionName(unions + number)},
                       {"level", 8 - number / 2},
                       {"allShiLi", power},
                       {"members", members}});
    }
    return ranked(all, "allShiLi");
}

// Depends only on the uid within its server and the servant's id, so the answer never changes and
// needs no storage: remainder 4 has servant 5, as 9 is divisible by 3.
bool serves(Id servant, Id uid) { return (uid % uidsAServer + servant) % 3 == 0; }

Id servantAt(Id uid, Id number) {
    std::vector<Id> all;
    for (const auto& row : conf().hero.rows())
        if (serves(row.heroid, uid)) all.push_back(row.heroid);
    return inTurn(all, number);
}

// The last term makes the id and the number add up to a multiple of 3, so that serves() is true
// for him. Number 4 gives 8 * 3 + 3 - 1 = 26, and 4 + 26 = 30. Results lie between 1 and 30, and
// the hero table must have all of these.
static Id bestServantOf(Id uid) {
    const Id number = uid % uidsAServer;
    return number * 7 % 10 * 3 + 3 - number % 3;
}

// For the player it searches his real servants; for a stranger it works one out from the owner's
// card. The result is empty when the player has no such servant, so callers test its `id`. For a
// stranger it does not ask serves(); that is left to the caller.
Value servantOf(Player& player, const Value& owner, Id id) {
    if (owner.whole("uid") == player.user()["uid"]) {
        Value best;
        for (const Spot& one : player["hero.heroList"].rows()) {
            const Id score = totalOf(one["aep"]);
            // An empty `best` has score 0, so the first servant with attributes wins, and of
            // equals the earlier one stays.
            if ((id == 0 || one["id"] == id) && score > best.whole("score"))
                best = one.value().with({{"score", score}});
        }
        return best.loose();
    }
    const Id best = bestServantOf(owner.whole("uid"));
    const auto& hero = conf().hero[id != 0 ? id : best];
    // Divides the strength by 1 to 8. With uid + id = 21 it is 1 + 5 = 6, so an owner with 600000
    // has a servant of 60000 / 6 = 10000.
    const Id rest = hero.heroid == best ? 1 : 1 + (owner.whole("uid") + id) % 8;  // how many are better than he
    const Id level = 20 * owner.whole("level"), power = owner.whole("shili") / 10 / rest;
    List skills;
    for (const Id skill : hero.skills) skills.push_back({{"id", skill}, {"level", level / 10}});
    const auto aptitudes = servant::aptitudesOf(skills);
    // At least 1, because spread divides by it.
    const Id all = std::max<Id>(1, std::accumulate(aptitudes.begin(), aptitudes.end(), Id()));
    const auto spread = [&](Id whole) {  // what he is good at grows most
        const auto part = [&](std::size_t attribute) { return whole * aptitudes[attribute] / all; };
        // e1 takes whatever rounding leaves, so the four always add up to the whole. For 100 with
        // aptitudes 3, 2, 1, 1 the parts are 28, 14 and 14, and e1 gets 44.
        return Value{{"e1", whole - part(1) - part(2) - part(3)}, {"e2", part(1)}, {"e3", part(2)}, {"e4", part(3)}};
    };
    // spread(all) gives the aptitudes back as they are, while spread(power) adds up to exactly
    // `score`.
    return Value{{"id", hero.heroid},    {"level", level},    {"senior", servant::rankAt(level)},
                 {"aep", spread(power)}, {"zz", spread(all)}, {"epskill", skills},
                 {"score", power}}
        .loose();
}

// Goes through the owners on the board of all servers, so only servants of those 50 can appear.
// With hid 0 each owner sends his best.
static List servants(Player& player) {
    const Id id = player.arg("hid");
    if (id != 0 && !conf().hero.find(id)) refuse("没有这位门客");
    List all;
    for (const Value& owner : playersBy(player, "shili", true)) {
        const Id uid = owner.whole("uid");
        // The player is let through without serves(), since his servants are real. If he lacks
        // this one, the empty result is dropped below.
        if (id != 0 && uid != Id(player.user()["uid"]) && !serves(id, uid)) continue;
        const Value his = servantOf(player, owner, id);
        if (his.whole("id")) all.push_back(owner.with({{"hid", toText(his.whole("id"))}, {"score", his["score"]}}));
    }
    return ranked(all, "score");
}

// `name` is the key under "ranking." and also tells the kind: names ending in "Kua" cover all
// servers. `by` must be the field the rows were sorted by, as ownPlace counts with it.
struct Board {
    std::string name;
    List rows;
    const char* by = "shili";
};

static Board askedBoard(Player& player) {
    switch (player.arg("type")) {
        case 1:
            return {"shili", playersBy(player, "shili")};
        case 2:
            return {"guanka", playersBy(player, "smap"), "smap"};
        case 3:
            return {"love", playersBy(player, "love"), "love"};
        case 4:
            return {"shiliKua", playersBy(player, "shili", true)};
        case 5:
            // The ids are rewritten only after ranking, for display.
            return {"clubKua", withServers(player, unionsOfAllServers(player))};
        default:
            refuse("没有这个榜单");
    }
}

Spot warPoints(Player& player, Id club) { return player.notes("unionWar.points").row(club)["sum"]; }

static void tellWarScores(Player& player) {
    List rows;
    // The ids stay unconverted here, because warPoints looks up its notes by them. The real server
    // goes into `servid` instead.
    for (const Value& club : unionsOfAllServers(player)) {
        const List members = club["members"].rows();
        // A fixed start from 100 to 189 that depends on the id alone, so it is the same at each
        // call: 50007 * 37 % 90 = 39 gives 139.
        const Id id = club.whole("id"), fromEarlierWars = 100 + id * 37 % 90;
        rows.push_back(Value{{"id", id},
                             {"cname", club["name"]},
                             {"mzname", members.empty() ? "" : members.front().words("name")},
                             {"servid", serverOf(player, id)},
                             {"score", fromEarlierWars + warPoints(player, id)}});
    }
    rows = bestFirst(rows, "score");
    for (Value& row : rows) {
        row = row.loose();
        if (row.whole("id") == player["club.memberInfo.cid"]) player["ranking.myclubkuaRid"].tell(row);
    }
    player["ranking.clubkuajf"].tell(rows);
}

/// The list is only the top of the board.
static Id ownPlace(Player& player, const Board& board) {
    const auto own =
        std::ranges::find(board.rows, Id(player.user()["uid"]), [](const Value& row) { return row.whole("uid"); });
    // Found in the list, his place is his index plus one. Otherwise it is one more than the number
    // of strangers who are better, with those abroad counted only on the board that includes them.
    if (own != board.rows.end()) return own - board.rows.begin() + 1;
    const Id score = ownCard(player).whole(board.by);
    const Id abroad = board.name == "shiliKua" ? countBetter(foreigner, board.by, score) : 0;
    return 1 + countBetter(neighbour, board.by, score) + abroad;
}

static void tellBoard(Player& player) {
    constexpr Id warScores = 6;
    // Handled before askedBoard, which would refuse this type.
    if (player.arg("type") == warScores) return tellWarScores(player);
    const Board board = askedBoard(player);
    player["ranking." + board.name].tell(board.rows);
    // The rows of "clubKua" are unions, among which a player has no place.
    if (board.name != "clubKua") player["ranking.selfRid." + board.name] = ownPlace(player, board);
}

// ---- the bow

static void pay(Player& player, const std::string& board, Item reward) {
    // One mark for each board, cleared by the new day handler in init. A repeated bow still gets
    // its answer but no second reward.
    const Spot bowed = player["ranking.mobai." + board];
    if (!bowed) player.grant({reward});  // else he has missed the first answer
    bowed = 1;
}

static void bow(Player& player) {
    const Board board = askedBoard(player);
    // For unions the bow goes to the first member of the best one.
    const Value best = board.rows.front(), first = board.name == "clubKua" ? best["members"].rows().front() : best;
    player["ranking.win.mobai"].tell(cardOf(player, first.whole("id")));
    pay(player, board.name, board.name.ends_with("Kua") ? Item{merit, 50} : Item{gold, 10});
}

static void bowToServant(Player& player) {
    const Value owner = servants(player).front();
    // The same hid is passed again, so the servant shown is the one that put this owner first.
    player["ranking.win.heromobai"].tell(servantOf(player, owner, player.arg("hid")).with({{"name", owner["name"]}}));
    // All servants share the mark "heroKua", so there is one reward a day whichever hid is asked.
    pay(player, "heroKua", {gold, 20});
}

void init(Rules& rules) {
    rules.on("ranking.paihang", tellBoard);
    rules.on("ranking.heroPaihang", [](Player& player) { player["ranking.heroKua"].tell(servants(player)); });
    rules.on("ranking.mobai", bow);
    rules.on("ranking.heroMobai", bowToServant);
    rules.on("user.getFuserMember",
             [](Player& player) { player["user.fuser"].tell(cardOf(player, player.arg("id"))); });
    rules.on("user.getFuserHero", [](Player& player) {
        const Value his = servantOf(player, cardOf(player, player.arg("fuid")), player.arg("hid"));
        if (!his.whole("id")) refuse("府上没有这位门客");
        player["user.fhero"].tell(his);
    });
    rules.onNewDay([](Player& player) { player["ranking.mobai"].remove(); });
}

}  // namespace server::rank
