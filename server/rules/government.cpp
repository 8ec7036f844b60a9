// The academy rooms. A stay lasts two minutes; who takes a free seat loses it to somebody greater after one.
#include "conf/government.h"
#include "server/rules/servant.h"

namespace server::government {

constexpr Id token = 133, seats = 3, term = 2 * minute, rest = 30;
// These numbers are stored in the log rows as `type`, so inserting a value in the middle would
// change the meaning of rows already written.
enum Happening : Id { opened = 1, satDown, wonSeat, lostDebate, lockedSeat };
enum State : Id { seatLost = 2, roomEnded = 3 };

static Spot info(Player& player) { return player["hanlin.info"]; }
static Spot rooms(Player& player) { return player.notes("government.rooms"); }  // by the host's uid
static Spot stay(Player& player) { return player.notes("government.stay"); }

static Value personOf(const Value& card) {
    return {{"uid", card["uid"]}, {"name", card["name"]},   {"sex", card["sex"]},
            {"job", card["job"]}, {"level", card["level"]}, {"chenghao", card.whole("chenghao")}};
}

static void log(const Spot& room, Id when, Happening type, const Value& who, const Value& whom = "") {
    room["log"].append({{"type", Id{type}}, {"name1", who}, {"name2", whom}, {"time", when}});
}

static void seat(const Spot& room, const Value& card, Id number, Id since) {
    // Whoever sits at this number is replaced, not joined. The new row carries neither `type` nor
    // `num`, so the protection of the former guest goes with him.
    room["desks"].removeIf([number](const Spot& guest) { return guest["rid"] == number; });
    room["desks"].append(personOf(card).with({{"rid", number}, {"num2", since}}));
}

/// The guests are numbers of strangers.
static void open(Player& player, const Value& host, Id age, const std::vector<Id>& guests) {
    const Id start = player.now() - age;
    // `num` is when the room closes, `num2` when it opened, and `num3` the host's level, from
    // which `settle` finds the income.
    const Value master = personOf(host).with({{"num", player.now() + term}, {"num2", start}, {"num3", host["level"]}});
    const Spot room = rooms(player).row(host.whole("uid"));
    room = {{"id", host["uid"]}, {"master", master}, {"desks", List{}}, {"log", List{}}};
    log(room, start, opened, host["name"]);
    for (Id number = 0; const Id guest : guests) {
        ++number;
        // Spreads the arrivals over the age of the room, in the order of the seats: in a room an
        // hour old the guests came 30, 20 and 15 minutes ago. With age 0 they all arrive now.
        const Id arrival = player.now() - age / (number + 1);
        seat(room, stranger(guest), number, arrival);
        log(room, arrival, satDown, stranger(guest)["name"]);
    }
}

static Value summaryOf(const Spot& room) {
    return personOf(room["master"].value()).with({{"num", room["master.num"]}, {"num2", room["desks"].size()}});
}

/// Two hosts take turns, of nearly the same rank: when the time of one is up, the other opens, and has other guests.
static Spot roomOf(Player& player, Id host, std::vector<Id> guests) {
    const Id second = host + 2;
    const auto room = [&](Id number) { return rooms(player).row(stranger(number).whole("uid")); };
    // The room that closes later was opened last, so the turn passes to the other host. If neither
    // has had a room yet, the times are equal and the first host begins.
    const bool isSecondsTurn = room(host)["master.num"] > room(second)["master.num"];
    const Spot last = room(isSecondsTurn ? host : second);
    // As long as the last room is open nothing changes, so repeated requests see the same guests.
    if (last["master.num"] > player.now()) return last;
    // Guests 2, 7 and 12 of the first host become 22, 27 and 32 for the second.
    if (isSecondsTurn)
        for (Id& guest : guests) guest += 20;
    const Value next = stranger(isSecondsTurn ? second : host);
    // The room looks an hour old but stays open for a full term from now, since `open` counts the
    // closing time from the present.
    open(player, next, hour, guests);
    return rooms(player).row(next.whole("uid"));
}

static List openRooms(Player& player) {
    // Each host brings along the one two numbers higher, here 3, 6, 7, 10 and 11. A new host must
    // keep clear of these pairs, or two entries would share a room.
    const std::pair<Id, std::vector<Id>> regulars[] = {
        {1, {2, 7, 12}}, {4, {13}}, {5, {14, 15}}, {8, {}}, {9, {16, 17, 18}}};
    List hall;
    for (const auto& [host, guests] : regulars) hall.push_back(summaryOf(roomOf(player, host, guests)));
    return hall;
}

static void sendHall(Player& player) {
    player["hanlin.ting"] = openRooms(player);
    info(player).send();
}

static void sendRoom(Player& player, const Spot& room) {
    player["hanlin.desk"] = {{"master", room["master"]}, {"desks", room["desks"]}, {"log", room["log"]}};
}

static void beginStay(Player& player, const Spot& room, bool isContested) {
    // A seat taken freely lasts one minute, any other stay two.
    const Id end = player.now() + (isContested ? minute : term);
    // The room closes, or changes hands, at the moment the stay ends, whatever time it had left
    // before.
    room["master.num"] = end;  // when an open room asks how it stands
    stay(player) = {{"since", player.now()}, {"end", end}, {"isContested", Id{isContested}}};
    info(player)["ruid"] = room["id"];
}

/// Of the two greatest hosts the one whose turn it isn't.
static Value greatestGuest(Player& player) {
    // Strangers 1 and 3 are the first pair in `openRooms`. The one whose room closes later is busy
    // as a host, so the other is sent.
    const auto openUntil = [&](Id host) { return Id(rooms(player).row(stranger(host).whole("uid"))["master.num"]); };
    return stranger(openUntil(1) > openUntil(3) ? 3 : 1);
}

/// Pays a stay that is over, and says so.
static bool settle(Player& player) {
    if (!info(player)["ruid"] || stay(player)["end"] > player.now()) return false;
    const Spot room = rooms(player).row(info(player)["ruid"]);
    // Counts to the planned end and not to now, so coming back late earns nothing more.
    const Id end = stay(player)["end"], seconds = end - stay(player)["since"];
    // The rate depends on the level of the host, not of the guest. A full stay pays it twice, a
    // contested one once.
    const Id score = conf().governmentIncome[room["master.num3"]].exp * (seconds / minute);
    const Value earned{{"time", seconds}, {"score", score}};
    if (stay(player)["isContested"]) {
        const Value rival = greatestGuest(player);
        player["hanlin.win.tim"].tell(earned.with({{"fuser", personOf(rival)}}));
        seat(room, rival, room["desks"].find("uid", player.user()["uid"])["rid"], end);
        log(room, end, wonSeat, rival["name"], player.user()["name"]);
        // The room goes on under the rival for a term from the end of the stay. Like the rest
        // below, this may already be over when he comes back.
        room["master.num"] = end + term;
        info(player)["ctime"] = end + rest;
        player.state = seatLost;
    } else {
        player["hanlin.win.fang"].tell(earned);
        player.state = roomEnded;
    }
    info(player)["exp"] += score;
    // Clearing `ruid` keeps the stay from being paid twice. It comes before `sendHall`, which
    // sends `info` along.
    info(player)["ruid"] = 0;
    sendHall(player);
    return true;
}

static Spot askedRoom(Player& player) {
    const Spot room = rooms(player).row(player.arg("fuid"));
    if (room["master.num"] <= player.now()) refuse("没有这间雅间");
    return room;
}

static Spot askedGuest(Player& player) {
    const Spot guest = askedRoom(player)["desks"].find("rid", player.arg("rid"));
    // The request names the guest as well as the seat, because another may have sat down there
    // since the player last saw the room.
    if (!guest || guest["uid"] != player.arg("uid")) refuse("这位大人已经离席");
    // `type` is set by `lock`, and `num` by a debate won in `challenge`.
    if (guest["type"] || guest["num"]) refuse("此座尚在保护之中");
    return guest;
}

static void checkIsFree(Player& player) {
    // A stay that is over still counts until `settle` has cleared `ruid`.
    if (info(player)["ruid"]) refuse("大人已经有座位了");
    if (info(player)["ctime"] > player.now()) refuse("大人还在休息");
}

static void openRoom(Player& player) {
    checkIsFree(player);
    // `settle` looks up the income by the host's level, so a host without a row in this table may
    // not open a room.
    if (!conf().governmentIncome.find(player.user()["level"])) refuse("官品不足，不能开设雅间");
    player.pay(token, 1);
    open(player, player.card(), 0, {20, 21});
    beginStay(player, rooms(player).row(player.user()["uid"]), false);
}

static void sitDown(Player& player) {
    checkIsFree(player);
    const Spot room = askedRoom(player);
    const Id number = player.arg("rid");
    if (number < 1 || number > seats || room["desks"].find("rid", number)) refuse("这个座位有人了");
    seat(room, player.card(), number, player.now());
    log(room, player.now(), satDown, player.user()["name"]);
    beginStay(player, room, true);
    sendRoom(player, room);
}

static void challenge(Player& player) {
    checkIsFree(player);
    const Spot room = askedRoom(player), own = player.user();
    const Value rival = strangerWithUid(askedGuest(player)["uid"]);
    // Level decides, and experience just between equals: level 6 with 0 beats level 5 with 9000. A
    // full tie is lost.
    const bool wins = std::pair<Id, Id>(own["level"], own["exp"]) > std::pair(rival.whole("level"), rival.whole("exp"));
    player["hanlin.win.tif"].tell(
        {{"fuser1", personOf(player.card())}, {"fuser2", personOf(rival)}, {"win", Id{wins}}});
    log(room, player.now(), wins ? wonSeat : lostDebate, own["name"], rival["name"]);
    if (wins) {
        seat(room, player.card(), player.arg("rid"), player.now());
        // Has to follow `seat`, which makes the row anew. The mark keeps others from challenging
        // him.
        room["desks"].find("rid", player.arg("rid"))["num"] = 1;
        // Having won the seat, he keeps it for two minutes, and `settle` ends the stay without a
        // rival.
        beginStay(player, room, false);
    } else {
        info(player)["ctime"] = player.now() + rest;
    }
    sendRoom(player, room);
}

static void lock(Player& player) {
    const Spot room = askedRoom(player), guest = askedGuest(player);
    // A room holds one locked seat at most; `askedGuest` has already turned down a guest who is
    // protected.
    if (player.arg("fuid") != player.user()["uid"] || room["desks"].find("type", 1)) refuse("只有主人可以锁定一席");
    guest["type"] = 1;
    log(room, player.now(), lockedSeat, guest["name"]);
    sendRoom(player, room);
}

static void learn(Player& player) {
    const auto* next = conf().governmentSkill.find(info(player)["level"] + 1);
    if (!next) refuse("已经学到头了");
    // Refuses if the experience doesn't suffice, so the level rises just after it is paid.
    spend(info(player)["exp"], next->costExp, "学识不足");
    info(player)["level"] += 1;
    List raised;
    for (const Spot& servant : player["hero.heroList"].rows()) {
        // Servants without the skill just learnt are left out; the others are recounted after the
        // level has gone up, and listed in the reply.
        if (!servant["epskill"].row(next->skillId)) continue;
        servant::recount(player, servant);
        raised.push_back({{"heroid", servant["id"]}, {"skillid", next->skillId}, {"lv", 1}});
    }
    player["hanlin.win.upskill"].tell(raised);
}

void init(Rules& rules) {
    rules.on("hanlin.listinfo", [](Player& player) {
        if (!settle(player)) sendHall(player);
    });
    rules.on("hanlin.comein", [](Player& player) {
        if (settle(player)) return;
        const Spot room = rooms(player).row(player.arg("fuid"));
        // An open room is shown, and one that is unknown is refused by `askedRoom`. A known room
        // that has closed passes on to the lines below, which send him back to the hall.
        if (!room || room["master.num"] > player.now()) return sendRoom(player, askedRoom(player));
        player.state = roomEnded;
        sendHall(player);
    });
    rules.on("hanlin.find", [](Player& player) {
        openRooms(player);  // others host also while he doesn't look at the hall
        player["hanlin.win.find"].tell(summaryOf(askedRoom(player)).with({{"uid", 0}}));
    });
    rules.on("hanlin.opendesk", openRoom);
    rules.on("hanlin.sitdown", sitDown);
    rules.on("hanlin.ti", challenge);
    rules.on("hanlin.suoding", lock);
    rules.on("hanlin.upskill", learn);
    rules.veteran([](Player& player) {
        info(player)["exp"] = 24000;
        player.give({{token, 5}});
    });
}

}  // namespace server::government
