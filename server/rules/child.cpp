// The nursery. The deed "favour" of the wives may bring a child.
#include "conf/child.h"
#include "conf/vip.h"
#include "conf/wife.h"
#include "server/rules/charge.h"
#include "server/rules/children.h"
#include "server/rules/prizes.h"
#include "server/rules/welfare.h"

namespace server::child {

// Carries children from birth to their examination as rows of son.sonList, whose state decides
// what a request may do. mayBear adds a child without a name, naming it makes it a baby, and teach
// turns vitality into experience until the top level for its talent makes it a student, whom
// examine then takes on. What a child has in attributes goes to the player as well, through
// strengthen. Vitality comes back through the sonpow timer, which rest starts and recover answers,
// or at once for a pill.
constexpr Id vitalityPill = 73, expOfLesson = 100, renamePrice = 100;

Spot children(Player& player) { return player["son.sonList"]; }

// States are compared as numbers, both ends included, so their order in the enumeration matters.
Spot inState(Player& player, Id id, Id first, Id last) {
    const Spot child = children(player).row(id);
    if (!child) refuse("府上没有这位子嗣");
    if (child["state"] < first || child["state"] > last) refuse("这位子嗣现在不能这样做");
    return child;
}

Id weddingsWith(Player& player, Id family) {
    return std::ranges::count_if(children(player).rows(), [family](const Spot& child) {
        return child["state"] == Id{State::huen} && child["spouse.fuid"] == family;
    });
}

// Whole division: 8 becomes 8, 10, 7 and 9.
Value attributes(Id each) { return {{"e1", each}, {"e2", each * 5 / 4}, {"e3", each * 9 / 10}, {"e4", each * 7 / 6}}; }

void strengthen(Player& player, const Value& gains) {
    for (const char* kind : {"e1", "e2", "e3", "e4"}) player["user.ep"][kind] += gains.whole(kind);
}

void educate(Player& player, const Spot& child, const Value& gains) {
    for (const char* kind : {"e1", "e2", "e3", "e4"}) child["ep"][kind] += gains.whole(kind);
    strengthen(player, gains);
}

std::string nameFor(Id number, Id sex) {
    constexpr const char* sons[] = {"承志", "景行", "明远", "思齐", "允文", "知节", "怀玉", "伯安",
                                    "修竹", "望舒", "元朗", "仲谦", "守拙", "书航", "怀远", "长庚",
                                    "希音", "恒之", "观澜", "若虚", "嘉树", "行舟"};
    constexpr const char* daughters[] = {"清嘉", "令仪", "婉宁", "静姝", "含章", "云岫", "芷汀", "月白",
                                         "嘉卉", "若华", "疏影", "知微", "听雨", "惠然", "初晴", "青禾",
                                         "素问", "揽月", "半夏", "安歌", "语冰", "远黛"};
    // The daughters are counted by the sons' list, so both have to stay equally long.
    return (sex == 1 ? sons : daughters)[number % std::ssize(sons)];
}

static Id mostVitality(Player& player) { return vipOf(player).sonpow; }

Spot addChild(Player& player, const Value& traits) {
    const Id id = children(player).nextId();
    const Spot child = children(player).append({{"id", id},
                                                {"state", Id{State::tName}},
                                                {"level", 1},
                                                {"cpoto", id % 10 + 1},
                                                {"power", mostVitality(player)},
                                                {"ep", attributes(8)}});
    // The given traits replace the values above and must be in before the player is strengthened,
    // who gets the child's final attributes.
    child.update(traits);
    strengthen(player, child["ep"]);
    return child;
}

// These hold the seats that mayBear counts, so a new state placed before Student would take one
// too.
static std::vector<Spot> minors(Player& player) {
    std::vector<Spot> found;
    for (const Spot& child : children(player).rows())
        if (child["state"] <= Id{State::Student}) found.push_back(child);
    return found;
}

static bool isGrowing(const Spot& child) {
    return child["state"] == Id{State::baby} || child["state"] == Id{State::Child};
}

static Spot asked(Player& player, Id first, Id last) { return inState(player, player.arg("id"), first, last); }

/// The first child comes at once, the others with every third visit, as long as a seat is free. An answer tells of one
/// birth: those that many visits have earned come with the next ones.
static void mayBear(Player& player, Id mother) {
    constexpr Id visitsAChild = 3;
    if (std::ssize(minors(player)) >= player["son.base.seat"]) return;
    const Spot visits = player.notes("child.visits"), news = player["wife.win.baby"];
    // With no child yet the count is skipped and the birth goes ahead. Later a visit counts only
    // when a seat is free, since that check comes first.
    if (children(player).size() > 0 && (visits += 1) < visitsAChild) return;
    if (news["id"]) return;
    // What goes beyond three is kept: 4 leaves 1. The first child comes before three visits are
    // counted, hence the floor of 0.
    visits = std::max<Id>(0, visits - visitsAChild);
    const Spot wife = player["wife.wifeList"].row(mother);
    // A love of 250 adds 2, so the talent is 3 or 4; 5 is the cap.
    const Id talent = std::min<Id>(5, player.roll(1, 2) + wife["love"] / 100);
    const Spot child = addChild(player, {{"mom", mother}, {"sex", player.roll(1, 2)}, {"talent", talent}});
    wife["num"] += 1;
    news.tell({{"id", child["id"]}});
}

static std::string askedName(Player& player) { return typed(player, "name", "名字不能为空"); }

static void rename(Player& player) {
    const Spot name = asked(player, State::baby, State::timeout)["name"];
    const std::string next = askedName(player);
    if (name.text() == next) refuse("孩子就叫这个名字");
    name = next;
    player.pay(gold, renamePrice);
}

// ---- lessons

/// Each wife with a rank helps all children, in hundredths of a percent. Parts of a point come as whole ones by chance.
static Id withWives(Player& player, Id gain) {
    constexpr Id whole = 10000;
    Id bonus = 0;
    for (const Spot& wife : player["wife.weifen"].rows())
        if (const auto* rank = conf().wifeWeifen.find(wife["fid"])) bonus += rank->bonus;
    // With a gain of 50 and a bonus of 250 the exact result is 51.25: the roll makes it 52 in a
    // quarter of the cases, otherwise 51.
    return (gain * (whole + bonus) + player.roll(0, whole - 1)) / whole;
}

static void rest(const Spot& child) {
    // A timer already running is left alone, so further lessons don't put off the recovery.
    if (!child["cd"].left()) child["cd"].start(3 * hour, "sonpow");
}

/// A higher VIP level has room for more.
static void restTired(Player& player, Id) {
    // The payment raises the VIP level before it is told of, so the limit read here is the new
    // one. A child that was full until now may have no timer running and gets one.
    for (const Spot& child : minors(player))
        if (child["power"] < mostVitality(player)) rest(child);
}

static void teach(Player& player, const Spot& child, List& risen) {
    constexpr Id leavesCradle = 5;
    const Id top = conf().minor[child["talent"]].level_max, before = child["level"];
    child["power"] -= 1;
    rest(child);
    child["exp"] += expOfLesson * welfare::factor(player, welfare::insight);
    player.did("child.taught");
    // One lesson may bring several levels, and what is left over counts towards the next. At the
    // top level the experience is no longer used up.
    while (child["level"] < top && child["exp"] >= conf().lvUp[child["level"]].exp) {
        child["exp"] -= conf().lvUp[child["level"]].exp;
        child["level"] += 1;
    }
    if (child["level"] == before) return;
    player.grant(prizes::findAt(player, "子嗣", 10));
    // Two levels at talent 3 and a roll of 5 make 30, before the wives add theirs.
    const Value gains = attributes(withWives(player, (child["level"] - before) * child["talent"] * player.roll(4, 8)));
    educate(player, child, gains);
    risen.push_back({{"sid", child["id"]}, {"ep", gains}});
    // Below level 5 a baby stays a baby. Reaching the top makes a student, whom isGrowing bars
    // from further lessons.
    if (child["level"] >= leavesCradle) child["state"] = Id{child["level"] < top ? State::Child : State::Student};
}

static void teachThese(Player& player, const std::vector<Spot>& pupils) {
    List risen;
    bool hasTaught = false, isAway = false;
    for (const Spot& child : pupils) {
        if (!isGrowing(child) || child["power"] < 1) continue;
        (child["isxingqin"] ? isAway : hasTaught) = true;
        if (!child["isxingqin"]) teach(player, child, risen);
    }
    // Nobody has been taught at this point, so no child has changed. One child away is enough for
    // the first message.
    if (!hasTaught) refuse(isAway ? "孩子省亲去了" : "孩子没有活力了");
    player["son.win.upsonep"].tell(risen);
}

static void restore(Player& player, const Spot& child) {
    player.pay(vitalityPill, 1);
    child["power"] = mostVitality(player);
    // With the timer cleared recover passes the child over, and its next lesson starts a full
    // three hours.
    child["cd.next"] = 0;
}

static void restoreAll(Player& player) {
    for (const Spot& child : minors(player))
        if (isGrowing(child) && child["power"] == 0) restore(player, child);
}

static void recover(Player& player, const Spot&) {
    // cd.next tells a timer that has run out from one that was cleared.
    for (const Spot& child : minors(player))
        if (child["cd.next"] && !child["cd"].left()) child["power"] = mostVitality(player);
}

static void examine(Player& player) {
    const Spot child = asked(player, State::Student, State::Student);
    if (child["isxingqin"]) refuse("孩子省亲去了");
    child.update({{"state", Id{State::loser}}, {"honor", child["talent"] + player.roll(0, 2)}});
}

static void buySeat(Player& player) {
    const auto* next = conf().seat.find(player["son.base.seat"] + 1);
    if (!next) refuse("席位已满");
    player.pay(gold, next->cash);
    player["son.base.seat"] += 1;
}

/// One child at each stage, and a free seat.
static void fillNursery(Player& player) {
    struct Young {
        Id state, sex, talent, level;
    };
    constexpr Young all[] = {{State::Child, 1, 4, 12},
                             {State::baby, 2, 3, 2},
                             {State::Student, 2, 2, 20},
                             {State::tName, 1, 5, 1},
                             {State::Child, 2, 5, 31}};
    player["son.base.seat"] = 6;
    for (Id number = 0; const Young& young : all) {
        ++number;
        // These replace the defaults of addChild. Level 12 with talent 4 gives 77 experience and
        // attributes worked out from 288.
        addChild(player, {{"state", young.state},
                          {"sex", young.sex},
                          {"talent", young.talent},
                          {"level", young.level},
                          {"exp", young.level * 7 - 7},
                          {"mom", number},
                          {"name", young.state == State::tName ? "" : nameFor(number, young.sex)},
                          {"ep", attributes(young.level * young.talent * 6)}});
    }
    player.give({{vitalityPill, 12}});
}

void init(Rules& rules) {
    rules.hear("favour", mayBear);
    rules.on("son.sonname", [](Player& player) {
        asked(player, State::tName, State::tName).update({{"name", askedName(player)}, {"state", Id{State::baby}}});
    });
    rules.on("son.rname", rename);
    rules.on("son.play", [](Player& player) { teachThese(player, {asked(player, State::baby, State::Child)}); });
    rules.on("son.allplay", [](Player& player) { teachThese(player, minors(player)); });
    rules.on("son.onfood", [](Player& player) { restore(player, asked(player, State::baby, State::Child)); });
    rules.on("son.allfood", restoreAll);
    rules.on("son.keju", examine);
    rules.on("son.buyseat", buySeat);
    rules.onTime("sonpow", recover);
    rules.hear(charge::recharged, restTired);
    rules.newcomer([](Player& player) { player["son.base.seat"] = 2; });
    rules.veteran(fillNursery);
}

}  // namespace server::child
