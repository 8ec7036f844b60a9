// A sortie meets five servants, three at a time, each stronger than the one before. The third win turns a card,
// and so does the last.
#include "server/rules/courtHall.h"
#include "conf/hero.h"
#include "conf/yamen.h"
#include "server/rules/rank.h"
#include "server/rules/servant.h"

namespace server::courtHall {

using reward::resource, reward::bookExperience, reward::skillExperience;

// Plays the debates of a court hall as a chain of stages kept in the player's own data. A Visit is
// made for one request and stores nothing itself: the stage stands in info, the running sortie in
// fight, and the score, the count of sorties and the last answers in the notes. approve, sendEnvoy
// and sendAgainst open a sortie through begin. Each duel then leads through exchangeBlows to beat
// or to end, and end logs the streak and lets moveOn pick the next stage. addHall ties all this to
// the requests, the rest timer and the new day.
constexpr Id freeSorties = 4, envoys = 5, enemies = 5, cardIsDue = 2, page = 10, killsApart = 7 * minute;
constexpr Id whole = 10000;  // of which skills add their shares
// The order counts: isFighting takes routine and whatever stands above it for a running sortie, so
// a resting stage has to stay below 11.
enum Stage : Id { idle, cooling, asksLeave, needsEnvoy, noEnvoys, routine = 11, envoy, challenge, revenge, chase };
enum BattleSkill : Id { criticalChance = 1, criticalDamage, protection, attack, health, dodging };  // rows of pkSkill

Spot scoreOf(Player& player, const Hall& hall) { return player.notes(hall.section + ".score"); }

namespace {

/// One player in one hall.
class Visit {
public:
    Visit(Player& player, const Hall& hall) : player_(player), hall_(hall) {}

    // The logs are brought up to date before they are sent. A running sortie stays as it is unless
    // he may not fight: then the stage falls to idle, where sendAgainst refuses and newDay does
    // nothing.
    void enter(bool mayFight) {
        hearOfKills();
        if (player_.isVeteran() && !note("isKnown")) hearOfVisits();
        note("isKnown") = 1;
        if (!mayFight) info_["state"] = Id(idle);
        else if (info_["state"] == idle || info_["state"] == asksLeave) moveOn();  // who has asked may have left
        for (const char* part : parts) at(part).send();
    }

    void beginAnew() {
        scoreOf(player_, hall_) = 0;
        for (const char* part : parts) at(part).remove();
    }

    /// What follows a sortie, a rest, or a night.
    void moveOn() {
        if (isFighting()) return;
        // The first obstacle found decides. With fitnum 4 and chunum 2 the stage is needsEnvoy,
        // whatever the rest timer says; with fitnum 2 and no rest left a servant asks leave. He
        // and his rival are then fixed in info until approve sends them.
        const Id servant = volunteer();
        if (servant == 0) info_["state"] = Id(idle);
        else if (info_["fitnum"] >= freeSorties) info_["state"] = Id(info_["chunum"] < envoys ? needsEnvoy : noEnvoys);
        else if (info_["cd"].left() > 0) info_["state"] = Id(cooling);
        else info_.update({{"state", Id(asksLeave)}, {"qhid", servant}, {"fuser", nextRival()}});
        info_["chumax"] = envoys;
    }

    // The timer may ring during a challenge, when the stage is no longer cooling. Nothing happens
    // then, as end will call moveOn itself.
    void rise() {
        if (info_["state"] == cooling) moveOn();
    }

    void newDay() {
        if (info_["state"] == idle) return;
        info_.update({{"fitnum", 0}, {"chunum", 0}});
        at("fclist") = List{};
        const auto [begin, end] = hall_.hours(player_);
        // The night's visits are dated five and two hours back and count if they fall within the
        // hall's hours. A score of zero draws no visitor.
        for (const Id time : {player_.now() - 5 * hour, player_.now() - 2 * hour})
            if (const Spot score = scoreOf(player_, hall_); score && time > begin && time <= end)
                score += beVisited(at("deflog").nextId(), time);
        hall_.tellScore(player_);
        moveOn();
    }

    void approve() {
        if (isRepeated(routine)) return;
        if (info_["state"] != asksLeave) refuse("眼下没有门客请战");
        info_["fitnum"] += 1;
        note("sorties") += 1;
        begin(routine, info_["qhid"], info_["fuser"]);
    }

    void sendEnvoy() {
        if (isRepeated(envoy)) return;
        if (info_["state"] != needsEnvoy) refuse("眼下不能出使");
        player_.pay(envoyToken, 1);
        info_["chunum"] += 1;
        // Both choices hang on the count of sorties, so it rises afterwards; counted first, the
        // servant and the rival whose turn it is would be skipped. approve may count first,
        // because its pair is already fixed in info.
        begin(envoy, volunteer(), nextRival());
        note("sorties") += 1;
    }

    // Open in any resting stage but idle, and paid with a token instead of a free sortie. Servant
    // and opponent are compared before the stage, so that a different request during a fight is
    // refused and not taken for a repeat.
    void sendAgainst(Stage stage) {
        const Id servant = player_.arg("hid"), uid = player_.arg("fuid");
        if (fight_["hid"] == servant && fight_["fuser.uid"] == uid && isRepeated(stage)) return;
        if (isFighting()) refuse("还有门客在堂上，请先了结");
        if (info_["state"] == idle) refuse("大人还不能出战");
        if (servant::servantOf(player_, servant)["level"] < leastLevel) refuse("门客不足60级");
        if (at("fclist").row(servant)) refuse("这位门客今日已经出战过了");
        // Looked up before the payment, so that a wrong uid is refused before an order is spent.
        const Value opponent = other(uid);
        player_.pay(stage == chase ? chaseOrder : challengeToken, 1);
        at("fclist").append({{"id", servant}, {"h", 0}, {"f", 1}});
        if (stage == challenge) at("hastz").row(player_.arg("id"))["id"] = player_.arg("id");
        if (stage == revenge) at("enymsg").removeIf([&](const Spot& enemy) { return enemy["fuser.id"] == uid; });
        begin(stage, servant, opponent);
    }

    void buy() {
        const Spot offer = fight_["shop"].row(player_.arg("id"));
        if (!isFighting() || !offer) refuse("没有这项加成");
        if (offer["type"]) return fight_.send();  // he has missed the first answer
        // The mark of a bought offer lasts until beat lays out new ones. So he may buy once before
        // each enemy.
        if (fight_["shop"].find("type", 1)) refuse("每场只能购买一项加成");
        take(offer);
    }

    void fightOne() {
        const Id enemy = player_.arg("id");
        // A beaten enemy leaves fheros, and a defeat empties it. If the enemy is gone but was the
        // last one fought, the answer got lost: it is sent again, and nobody is fought twice.
        if (!fight_["fheros"].row(enemy) && note("enemy") == enemy) return repeat("win");
        if (!isFighting() || !fight_["fheros"].row(enemy)) refuse("对方没有这位门客");
        if (fight_["fstate"] == cardIsDue) refuse("请大人先翻牌");
        const Value result = duel(enemy);
        note("enemy") = enemy;
        tell("win", {{"fight", result}, {"over", over()}});
    }

    void turnCard() {
        if (fight_["fstate"] != cardIsDue) return repeat("win");
        List cards;
        const auto& prizes = conf().yamenReward.rows();
        // The drawn row is the prize, and the five after it are only shown. As first + i can pass
        // the end of the table, inTurn has to carry on from its start.
        const Id first = drawCard();
        for (Id i = 0; i < 6; ++i) cards.push_back(inTurn(prizes, first + i).rwd);
        award(inTurn(prizes, first).rwd);
        tell("win", {{"rwd", {{"jiade", cards}, {"items", List{cards.front()}}}}, {"over", over()}});
    }

    void playAll() {
        if (player_.user()["vip"] < 6) refuse("VIP6方可一键缉捕");
        if (!isFighting()) {
            repeat("onekey");
            return repeat("win");
        }
        // Noted before the loop, because end replaces the stage and a chase could no longer be
        // recognised.
        const Id isChase = info_["state"] == chase;
        Items gains;
        // Each pass fights one duel or turns one card. That ends with the first defeat, or at the
        // latest after five duels and two cards.
        while (isFighting()) {
            const bool isDue = fight_["fstate"] == cardIsDue;
            gains.add(isDue ? award(inTurn(conf().yamenReward.rows(), drawCard()).rwd) : fightNext());
        }
        tell("win", {{"over", over()}});
        tell(
            "onekey",
            {{"ftype", isChase}, {"kill", fight_["killnum"]}, {"win", over()["win"]}, {"items", sumUp(gains).value()}});
    }

    void find() {
        Id uid = 0;
        fromText(player_.text("fuid"), uid);
        const Value who = other(uid);
        // In a hall with two abreast, rival 7 stands at 14, or at 15 if the player has at least as
        // many points and so stands before him.
        const Id score = who.whole("num"), before = scoreOf(player_, hall_) >= score ? 1 : 0;  // the player himself
        at("zhuisha").tell(
            {{"fuser", who}, {"score", score}, {"rank", hall_.abreast * numberOf(uid) + before}, {"hnum", enemies}});
    }

    /// Those before this one. What the log has dropped stays forgotten.
    void tellOlderKills() {
        const Spot kills = at("kill20log");
        // Goes back one page and sets the entries seven minutes apart: asked for 21, it writes 11
        // to 20, and 11 lies 70 minutes before 21. Those that would fall before the hall's hours
        // are left out.
        const Id before = player_.arg("id"), end = kills.row(before)["ktime"];
        for (Id id = std::max(kills.firstKept(), before - page); id < before; ++id)
            if (const Id time = end - (before - id) * killsApart; time > hall_.hours(player_).begin)
                writeKill(id, killOf(id, time));
        kills.send();
    }

private:
    static constexpr const char* parts[] = {"info", "fight", "fclist", "hastz", "deflog", "enymsg", "kill20log"};

    Spot at(const std::string& part) const { return player_[hall_.section + "." + part]; }
    Spot note(const std::string& what) const { return player_.notes(hall_.section + "." + what); }
    bool isFighting() const { return info_["state"] >= routine; }

    // An answer may get lost on its way: then the same request has the same answer again.
    void tell(const std::string& part, const Value& value) const {
        at(part).tell(value);
        note(part) = value;
        info_.send();
        fight_.send();
    }
    void repeat(const std::string& part) const {
        if (!note(part)) refuse("堂上已经散了");
        tell(part, note(part));
    }
    // More than a question: info and fight are sent whatever the result, and for a repeated
    // request they are the whole answer.
    bool isRepeated(Stage stage) const {
        info_.send();
        fight_.send();
        return info_["state"] == stage;
    }

    Value withScore(const Value& who) const {
        return who.with({{"num", server::scoreOf(numberOf(who.whole("uid")), hall_.topScore(player_))}}).loose();
    }
    Value rival(Id number) const { return withScore(hall_.rival(number)); }
    Value nextRival() const { return rival(3 + note("sorties") % 20); }
    Value other(Id uid) const {
        if (uid == player_.user()["uid"]) refuse("大人何苦为难自己");
        const Value who = rank::cardOf(player_, uid);
        const Id number = numberOf(uid);
        if (number > hall_.rivals) refuse("查无此人");
        // A number in range is not enough. The uid must be the one that this hall has under that
        // number.
        if (hall_.rival(number).whole("uid") != who.whole("uid")) refuse("这位大人不是此堂的对手");
        return withScore(who);
    }

    /// They take turns, also from day to day; 0: nobody is old enough.
    Id volunteer() const {
        std::vector<Id> able;
        for (const Spot& servant : player_["hero.heroList"].rows())
            if (servant["level"] >= leastLevel && !servant["banish"]) able.push_back(servant["id"]);
        // With three able servants and 7 sorties behind him the second one goes, as 7 % 3 is 1.
        return able.empty() ? 0 : able[note("sorties") % std::ssize(able)];
    }

    /// What his battle skill adds, in hundredths of a percent.
    Id skillOf(Id servant, BattleSkill id) const {
        const Spot skill = player_["hero.heroList"].row(servant)["pkskill"].row(id);
        return skill ? conf().pkSkill[id].base + conf().pkSkill[id].upgrade * skill["level"] : 0;
    }

    void begin(Stage stage, Id servant, const Value& opponent) const {
        // The floor keeps exchangeBlows from running forever. With a strength of 5 the blow would
        // be 5 / 6 = 0 and the first wound 5 * 9 / 100 = 0, so neither side would fall; with 1000
        // a plain blow is 166.
        const Id strength = std::max<Id>(1000, totalOf(servant::servantOf(player_, servant)["aep"]));
        const Id hp = strength * (whole + skillOf(servant, health)) / whole;
        info_["state"] = Id(stage);
        // This replaces the whole part, so the kills, buffs and card of the last sortie are gone;
        // money alone is carried over.
        fight_ = {{"hid", servant},      {"hp", hp},
                  {"hpmax", hp},         {"fuser", opponent},
                  {"fheronum", enemies}, {"money", Id(fight_["money"])}};
        for (Id number = 0; number < 3; ++number) callEnemy(number);
        // two for points, and one for gold
        fight_["shop"] = List{{{"id", 1}, {"add", 50}}, {{"id", 8}, {"add", 100}}, {{"id", 3}, {"add", 150}}};
        fight_.send();
    }

    /// What he would have without his skill: the enemies are measured by that.
    Id strength() const { return fight_["hpmax"] * whole / (whole + skillOf(fight_["hid"], health)); }

    void take(const Spot& offer) const {
        // The first character of the icon tells the kind. Attack and skill buffs add up over the
        // sortie, while healing counts from the health he has left: 3000 with 60 becomes 4800, but
        // no more than hpmax.
        const auto& buff = conf().yamenShop[offer["id"]];
        player_.pay(buff.need);
        offer["type"] = 1;
        if (buff.icon[0] == '1') fight_["ackadd"] += offer["add"];
        else if (buff.icon[0] == '2') fight_["skilladd"] += offer["add"];
        else fight_["hp"] = std::min<Id>(fight_["hpmax"], fight_["hp"] * (100 + offer["add"]) / 100);
    }

    /// With one key: the second buff if he has the points, as nobody has told him of gold, and then the first enemy,
    /// who has the lowest rank. Returns what that has brought and cost.
    Items fightNext() {
        const Spot offer = fight_["shop"].at(1);
        const auto& price = conf().yamenShop[offer["id"]].need;
        // Settled before the duel, because a win lays out a new shop. A buff that he has bought by
        // hand counts as the one for this enemy.
        const bool buys = !fight_["shop"].find("type", 1) && player_.owned(price.id, price.kind) >= price.count;
        if (buys) take(offer);
        Items items = duel(fight_["fheros"].at(0)["id"])["items"];
        if (buys) items.push_back({price.id, -price.count, price.kind});
        return items;
    }

    // Past the fifth it adds nobody, so beat can ask for number wins + 2 unchecked: 3 after the
    // first win, 4 after the second, then none.
    void callEnemy(Id number) const {
        if (number < enemies)
            fight_["fheros"].append(
                {{"id", rank::servantAt(fight_["fuser.uid"], fight_["fuser.uid"] + number)}, {"senior", number + 1}});
    }

    bool happens(Id share) const { return player_.roll(1, whole) <= share; }

    /// They strike in turn, his own first. Every third of his blows is a critical one, and with his skill some others.
    List exchangeBlows(Id enemyHp) const {
        const auto skill = [this](BattleSkill id) { return skillOf(fight_["hid"], id); };
        // With a strength of 6000 and neither buffs nor skills, a blow is 1000 and a critical one
        // 2000. The first enemy has 2400 and wounds for 540. The fifth has 5280 and wounds for
        // 1260: it takes four blows, two of them critical, and he loses 3780 on the way.
        const Id round = fight_["killnum"],
                 blow = strength() * (whole + 100 * fight_["ackadd"] + skill(attack)) / whole / 6,
                 critical = blow * (2 * whole + 100 * fight_["skilladd"] + skill(criticalDamage)) / whole,
                 wound = strength() * (9 + 3 * round) / 100 * (whole - skill(protection)) / whole;
        List blows;
        for (Id turn = 0; enemyHp > 0 && fight_["hp"] > 0; ++turn) {
            // turn / 2 counts his own blows from 0, and the kills shift the pattern: the sure
            // critical is first the second blow, against the next enemy the first, and against the
            // third enemy the third.
            const bool isOwn = turn % 2 == 0,
                       isCritical = isOwn && ((turn / 2 + round) % 3 == 1 || happens(skill(criticalChance)));
            const Id damage = isCritical ? critical : isOwn ? blow : happens(skill(dodging)) ? 0 : wound;
            // Written straight into the fight, so wounds last into the next duel. It stops at 0,
            // from which duel reads the defeat.
            if (isOwn) enemyHp -= damage;
            else fight_["hp"] = std::max<Id>(0, fight_["hp"] - damage);
            blows.push_back({{"aid", !isOwn}, {"damge", damage}, {"type", isCritical}});
        }
        return blows;
    }

    Value duel(Id enemy) {
        const Id servant = fight_["hid"], share = 40 + 12 * fight_["killnum"], enemyHp = strength() * share / 100;
        const Spot own = player_["hero.heroList"].row(servant);
        // Built before the blows fall, since exchangeBlows lowers hp in the fight and the answer
        // has to show what he started with.
        const List base{{{"hid", servant},
                         {"skin", servant::wornBy(player_, servant)},
                         {"level", own["level"]},
                         {"hp", fight_["hp"]},
                         {"hpmax", fight_["hpmax"]},
                         {"azz", totalOf(own["zz"])}},
                        {{"hid", enemy},
                         {"level", 60 + 10 * fight_["killnum"]},
                         {"hp", enemyHp},
                         {"hpmax", enemyHp},
                         {"azz", std::max<Id>(1, totalOf(own["zz"]) * share / 100)}}};
        const List blows = exchangeBlows(enemyHp);
        const bool isWon = fight_["hp"] > 0;
        Items items{{hall_.scoreItem, isWon ? 2 : -1, resource}};
        scoreOf(player_, hall_) = std::max<Id>(0, scoreOf(player_, hall_) + items[0].count);
        hall_.tellScore(player_);
        if (isWon) {
            // Read before beat counts the win. Five wins bring 2 + 4 + 6 + 8 + 10 = 30 experience.
            // In a hall without energy the second count is 0.
            const Id streak = fight_["killnum"] + 1;
            const Items gains{{servant, 2 * streak, bookExperience}, {energy, hall_.givesEnergy, resource}};
            player_.give(gains);
            items.add(gains);
            beat(enemy);
        }
        // end leaves killnum, hid and fuser in place, so the lines below and over can still
        // describe the sortie.
        if (!isWon) end();
        const Id wins = fight_["killnum"];
        // After the fourth win this is min(2, 1) = 1, because the fifth turns a card without being
        // a third one.
        const Id untilCard = fight_["fstate"] == cardIsDue ? 3 : std::min(3 - wins % 3, enemies - wins);
        return {{"base", base},           {"log", blows},   {"win", isWon},
                {"items", items.value()}, {"winnum", wins}, {"nrwd", untilCard}};
    }

    void beat(Id enemy) const {
        // The fifth win does not end the sortie yet: the stage stays a fighting one until award
        // has given the card's prize and calls end.
        const Id wins = fight_["killnum"] + 1, kind = wins % 3;  // of the buffs: health, skill, attack
        fight_.update({{"killnum", wins}, {"fstate", kind == 0 || wins == enemies ? cardIsDue : 0}});
        fight_["fheros"].row(enemy).remove();
        callEnemy(wins + 2);
        // The shifted remainders keep the three offers different in kind: ids 5, 9 and 10 after
        // the first win, 6, 7 and 11 after the second, 4, 8 and 12 after the third.
        fight_["shop"] = List{{{"id", 4 + kind}, {"add", 10}},
                              {{"id", 7 + (kind + 1) % 3}, {"add", 25}},
                              {{"id", 10 + (kind + 2) % 3}, {"add", 60}}};
    }

    Id drawCard() const { return player_.roll(0, std::ssize(conf().yamenReward.rows()) - 1); }

    /// The experience on a card goes to the servant who is out.
    Items award(const wire::ItemInfo& prize) {
        constexpr Id ofBooks = 17;
        const Id experience = prize.id == ofBooks ? bookExperience : skillExperience;
        const Items won = prize.kind == resource ? Items{{fight_["hid"], prize.count, experience}} : Items(prize);
        player_.give(won);
        fight_["fstate"] = 0;
        if (fight_["killnum"] == enemies) end();
        return won;
    }

    void end() {
        // Logged while the stage still tells whether it was a chase. A sortie without a win leaves
        // no entry.
        if (fight_["killnum"] > 0)
            addKill({{"user", player_.card()},
                     {"fuser", fight_["fuser"]},
                     {"hid", fight_["hid"]},
                     {"ktime", player_.now()},
                     {"ftype", info_["state"] == chase},
                     {"kill", fight_["killnum"]}});
        // After the last free sortie there is no rest to wait for, as moveOn then turns to the
        // envoys.
        if (info_["state"] == routine && info_["fitnum"] < freeSorties) info_["cd"].start(hour, hall_.section);
        player_.did(hall_.section + ".sortie");
        fight_["fheros"] = List{};
        // moveOn returns at once from a fighting stage, so this has to come first.
        info_["state"] = Id(idle);
        moveOn();
    }

    Value over() const {
        return {{"isover", !isFighting()},
                {"hid", fight_["hid"]},
                {"killnum", fight_["killnum"]},
                {"win", fight_["killnum"] == enemies},
                {"fuser", fight_["fuser"]}};
    }

    /// All whom he has beaten, he has beaten in a row.
    void writeKill(Id id, const Value& kill) const {
        const Id streak = kill.whole("kill");
        at("kill20log").row(id) = kill.with({{"win", streak == enemies}, {"dkill", streak}, {"lkill", streak}});
    }

    // Beginning at 21 leaves the ids 1 to 20 for tellOlderKills to fill.
    Id nextKill() const { return std::max(at("kill20log").nextId(), 2 * page + 1); }  // some have been before

    void addKill(const Value& kill) const {
        writeKill(nextKill(), kill);
        at("kill20log").keepLast(5 * page);
    }

    /// What somebody else has done.
    Value killOf(Id id, Id time) const {
        // Everything follows from the id. The winner is one of the rivals 1 to 9 and the loser one
        // of 11 to 17, so nobody meets himself. Entry 21 has rival 4 beating all five of rival 11.
        const Value who = rival(id % 9 + 1);
        return {{"user", who},   {"fuser", rival(id % 7 + 11)}, {"hid", rank::servantAt(who.whole("uid"), id)},
                {"ktime", time}, {"ftype", id % 4 == 0},        {"kill", id % 3 == 0 ? enemies : id % 4 + 1}};
    }

    /// The others go on while he is away.
    void hearOfKills() const {
        const Spot kills = at("kill20log");
        const auto [begin, end] = hall_.hours(player_);
        // If the hall was open throughout, 30 minutes away bring three entries, 23, 16 and 9
        // minutes old. A whole day brings just ten, the oldest 70 minutes old.
        const Id latest = std::max<Id>(begin, kills.row(kills.nextId() - 1)["ktime"]);
        const Id first = std::max(latest + killsApart, end - page * killsApart);
        for (Id time = first; time <= end - killsApart; time += killsApart) addKill(killOf(nextKill(), time));
    }

    /// Those of his first days: what they have done to his score, it has already.
    void hearOfVisits() const {
        if (at("deflog")) return;
        for (Id id = 1; id <= 8; ++id) beVisited(id, player_.now() - id * id * 25 * minute);
    }

    /// Somebody has debated with his servants. Returns what that has done to his score.
    Id beVisited(Id id, Id time) const {
        const Value who = rival(id % 9 + 1);
        // Visit 7 beats nobody, as 21 % 7 is 0, and brings 2 points; visit 4 beats five and costs
        // 3. With a score of 1 the loss stops at 1.
        const Id kills = std::min(enemies, id * 3 % 7), gain = std::max<Id>(2 - kills, -scoreOf(player_, hall_));
        for (const Spot& log : {at("deflog"), at("enymsg")})
            if (log.size() >= 2 * page) log.at(0).remove();
        at("deflog").append(who.with({{"id", id},
                                      {"fscore", who["num"]},
                                      {"hid", rank::servantAt(who.whole("uid"), id)},
                                      {"kill", kills},
                                      {"win", kills == enemies},
                                      {"mscore", gain},
                                      {"dtime", time}})
                                .loose());
        if (kills > 2) at("enymsg").append({{"id", id}, {"fuser", who}, {"score", who["num"]}, {"time", time}});
        return gain;
    }

    Player& player_;
    const Hall& hall_;
    // These come after player_ and hall_ because members are set up in the order of their
    // declaration, and at needs both.
    const Spot info_ = at("info"), fight_ = at("fight");
};

}  // namespace

void enter(Player& player, const Hall& hall, bool mayFight) { Visit(player, hall).enter(mayFight); }
void beginAnew(Player& player, const Hall& hall) { Visit(player, hall).beginAnew(); }

// Each rule holds its own copy of the hall, since the caller's may be gone by the time a request
// comes. The Visit refers to that copy and ends with the call.
void addHall(Rules& rules, const Hall& hall) {
    const auto on = [&](const char* action, void (Visit::*rule)()) {
        rules.on(hall.section + "." + action, [=](Player& player) { (Visit(player, hall).*rule)(); });
    };
    on("pizun", &Visit::approve);
    on("chushi", &Visit::sendEnvoy);
    on("seladd", &Visit::buy);
    on("fight", &Visit::fightOne);
    on("getrwd", &Visit::turnCard);
    on("oneKeyPlay", &Visit::playAll);
    on("findzhuisha", &Visit::find);
    on("yamenhistory", &Visit::tellOlderKills);
    for (const auto& way : {std::pair(".tiaozhan", challenge), {".fuchou", revenge}, {".zhuisha", chase}})
        rules.on(hall.section + way.first, [=](Player& player) { Visit(player, hall).sendAgainst(way.second); });
    // end starts the rest under this same section name.
    rules.onTime(hall.section, [=](Player& player, const Spot&) { Visit(player, hall).rise(); });
    rules.onNewDay([=](Player& player) { Visit(player, hall).newDay(); });
}

void init(Rules&) {}

}  // namespace server::courtHall
