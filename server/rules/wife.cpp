// Wives. A visit is told as the deed "favour" with her id; the children's rules may answer it with a birth.
#include "conf/wife.h"
#include "conf/dress.h"
#include "conf/item.h"
#include "server/rules/charge.h"
#include "server/rules/deeds.h"
#include "server/rules/servant.h"
#include "server/rules/welfare.h"
#include "server/rules/wives.h"

namespace server::wife {

using reward::intimacy, reward::charm, reward::wifeExperience;

constexpr Id vigourPill = 71, firstGift = 91, lastGift = 94;

static Spot wives(Player& player) { return player["wife.wifeList"]; }

Spot atHome(Player& player, Id id) {
    const Spot wife = wives(player).row(id);
    if (!wife) refuse("府上没有这位佳人");
    if (wife["banish"]) refuse("该佳人斋戒中");
    return wife;
}

Spot anyAtHome(Player& player) {
    std::vector<Id> ids;
    for (const Spot& wife : wives(player).rows())
        if (!wife["banish"]) ids.push_back(wife["id"]);
    if (ids.empty()) refuse("尚未结识佳人");
    // Chosen among ids, as the rows include those who are in the nunnery.
    return wives(player).row(player.pick(ids));
}

// ---- what she is

static Id priceOfLevel(Id level) { return 20 + 30 * level; }

/// One that is lent opens none.
static bool comesWithSkin(Player& player, Id wife, Id skill) {
    // A wife without a wardrobe has no such skin. In it, a type of 0 marks one that is lent.
    const Spot wardrobe = player["wife.skin.list"].find("wid", wife);
    return wardrobe && std::ranges::any_of(wardrobe["list"].rows(), [skill](const Spot& skin) {
               return skin["type"] && std::ranges::count(conf().wifeDress[skin["id"]].skill, skill) > 0;
           });
}

// Level and price are always written together, as raiseSkill charges the price stored here: level
// 1 stores 20 + 30 = 50 for the step to level 2. The servant whom the skill helps is recounted, if
// the player has him.
static void setLevel(Player& player, const Spot& skill, Id level) {
    skill.update({{"level", level}, {"exp", priceOfLevel(level)}});
    if (const Spot helped = player["hero.heroList"].row(conf().wifeSkill[skill["id"]].heroid))
        servant::recount(player, helped);
}

// Level 0 means locked. Only such skills are touched, so it can run after any change without
// setting back one that has been raised.
static void unlockSkills(Player& player, const Spot& wife) {
    for (const Spot& skill : wife["skill"].rows())
        if (skill["level"] == 0 &&
            (wife["love"] >= conf().wifeSkill[skill["id"]].love || comesWithSkin(player, wife["id"], skill["id"])))
            setLevel(player, skill, 1);
}

static void win(Player& player, const Item& reward) {
    const auto* row = conf().wife.find(reward.id);
    // An unknown id or a wife he already has changes nothing, so closeness and skills survive a
    // second win.
    if (!row || wives(player).row(reward.id)) return;
    List skills;
    // All her skills are there from the start, locked at level 0. It is unlockSkills that opens
    // them.
    for (const auto& skill : conf().wifeSkill.rows())
        if (skill.wid == row->wid) skills.push_back({{"id", skill.id}, {"level", 0}, {"exp", priceOfLevel(0)}});
    wives(player).append({{"id", row->wid}, {"love", 1}, {"flower", row->wflower}, {"skill", skills}});
    // She starts at the first rank. This row must exist before confer can change it.
    player["wife.weifen"].append({{"id", row->wid}, {"fid", 1}});
}

static void raise(Player& player, const Item& gain) {
    const Spot wife = wives(player).row(gain.id);
    // One handler serves three kinds of reward, and the id of the gain is the wife's. For one he
    // does not have, the gain is dropped.
    if (wife) wife[gain.kind == intimacy ? "love" : gain.kind == charm ? "flower" : "exp"] += gain.count;
}

/// Some come when his power passes their mark.
static Items wonByPower(Player& player, Id before, Id power) {
    Items won;
    for (const auto& row : conf().wife.rows())
        if (row.from == "shili" && before < row.condition && row.condition <= power && !wives(player).row(row.wid))
            won.push_back({.id = row.wid, .kind = reward::wife});
    return won;
}

/// Power, closeness and skins come from many features. This is what follows from them.
static void settle(Player& player) {
    // The note holds the highest power so far, so that falling and rising again passes no mark
    // twice. While it is still 0, the power is only noted and no wife comes.
    const Spot best = player.notes("wife.power");
    const Id before = best, power = deeds::inLife(player, "power");
    if (power > before) best = power;
    if (before > 0) player.grant(wonByPower(player, before, power));
    // Every wife is gone through, as nothing tells whose closeness or skins have changed.
    for (const Spot& wife : wives(player).rows()) unlockSkills(player, wife);
    deeds::report(player["wife.base.allLove"], deeds::inLife(player, "intimacy"));
}

// ---- visits

static Id mostVigour(Player& player) { return 3 + player.user()["vip"]; }
// The maximum is worked out at each call because it grows with the VIP level. The timer's label
// leads back here through onTime.
static void refill(Player& player) { player["wife.jingLi"].refill(mostVigour(player), hour, "jingli"); }

// Whole tens of charm count: 95 gives 10 + 9 = 19.
static Id gainOf(const Spot& wife) { return 10 + wife["flower"] / 10; }

/// Returns what she has learned by it.
static Id favour(Player& player, const Spot& wife) {
    // The factor counts an occasion whenever it is asked, so it is asked once a visit.
    const Id gain = gainOf(wife) * welfare::factor(player, welfare::harmony);
    player.grant({{wife["id"], gain, wifeExperience}});
    player.did("favour", wife["id"]);
    return gain;
}

static void visit(Player& player, const Spot& wife) {
    favour(player, wife);
    player["wife.win.ooxx"].tell({{"id", wife["id"]}});
}

static Spot summon(Player& player) {
    // Chosen before anything is spent: if nobody is at home, this refuses and the vigour stays.
    const Spot wife = anyAtHome(player);
    spend(player["wife.jingLi.num"], 1, "精力不足");
    refill(player);
    player.did("wife.summoned");
    return wife;
}

static void visitMany(Player& player) {
    List results;
    // The first summon refuses by itself when there is no vigour, so the loop may test at its end.
    // Each round chooses anew, and the same wife can come up several times.
    do {
        const Spot wife = summon(player);
        // The usual gain is taken first. Only a miracle makes the real one larger, such as 38
        // instead of 19, and that is how the reply knows of it.
        const Id usual = gainOf(wife), gain = favour(player, wife);
        results.push_back({{"wifeid", wife["id"]}, {"exp", gain}, {"shenji", Id(gain > usual)}});
    } while (player["wife.jingLi.num"] > 0);
    player["wife.win.yjxo"].tell(results);
}

static void visitForGold(Player& player) {
    const Spot wife = atHome(player, player.arg("id"));
    // The price follows her closeness before this visit adds to it, and stops growing at 100:
    // closeness 30 costs 1500, 250 costs 5000.
    player.pay(gold, 50 * std::min<Id>(wife["love"], 100));
    player.grant({{wife["id"], 1, intimacy}});
    visit(player, wife);
}

static void restore(Player& player) {
    // The pill sets the vigour to its maximum instead of adding to it, so it is taken only when
    // nothing is left.
    if (player["wife.jingLi.num"] > 0) refuse("精力尚足");
    player.pay(vigourPill, 1);
    player["wife.jingLi.num"] = mostVigour(player);
    refill(player);
}

// ---- gifts, skills, ranks

static void giveGift(Player& player) {
    const Id item = player.arg("itemId"), count = player.arg("count");
    const Spot wife = atHome(player, player.arg("id"));
    // Checked before anything is paid, so neither pay nor grant ever sees a count of 0 or less.
    if (item < firstGift || item > lastGift || count < 1) refuse("这件道具不能这样用");
    player.pay(item, count);
    // An odd id is worth 1 apiece and an even one 5, so three of item 92 give 15. The item's form
    // decides between closeness and charm.
    player.grant({{wife["id"], count * (item % 2 ? 1 : 5), conf().item[item].form == "love" ? intimacy : charm}});
}

static void raiseSkill(Player& player) {
    const Spot wife = atHome(player, player.arg("id")), skill = wife["skill"].row(player.arg("skillId"));
    if (!skill || skill["level"] == 0) refuse("技能尚未解锁");
    // The cap depends on the kind of skill: 300 for type 1, 200 for the others.
    if (skill["level"] >= (conf().wifeSkill[skill["id"]].type == 1 ? 300 : 200)) refuse("技能已满级");
    // Her own experience pays, at the price setLevel stored: 140 at level 4, after which 170 is
    // stored for level 5.
    spend(wife["exp"], skill["exp"], "佳人经验不足");
    setLevel(player, skill, skill["level"] + 1);
}

static void confer(Player& player) {
    const Spot wife = atHome(player, player.arg("wifeid")), holdings = player["wife.weifen"];
    const auto* rank = conf().wifeWeifen.find(player.arg("id"));
    if (!rank) refuse("没有这个位份");
    if (wife["love"] < rank->love || wife["flower"] < rank->flower) refuse("亲密度或魅力不足");
    // Seats are counted from the rows, not kept anywhere, so a wife who moves to another rank
    // frees her old one. She counts too: conferring the rank she holds is refused when it is full.
    const auto held = std::ranges::count_if(holdings.rows(), [&](const Spot& row) { return row["fid"] == rank->id; });
    // A rank whose num is 0 has no limit.
    if (rank->num > 0 && held >= rank->num) refuse("该册封位置已上限");
    holdings.row(wife["id"])["fid"] = rank->id;
}

// ---- the long-time player: wives 1 to 18, the earlier the closer; the second one can be promoted

static void fillHousehold(Player& player) {
    // The rank of each wife by her id, from 1 to 18.
    constexpr Id ranks[] = {10, 8, 9, 7, 6, 6, 5, 4, 4, 4, 4, 3, 3, 2, 2, 1, 1, 1};
    for (Id id = 0; const Id rank : ranks) {
        win(player, {.id = ++id});
        const Spot wife = wives(player).row(id);
        // Closeness lies a tenth above what her rank asks, and 7 * id more. The second wife holds
        // rank 8 but is measured by rank 9, which is why she can be promoted. The lowest rank gets
        // 2 * id instead, 32 for wife 16.
        const Id level = rank == 1 ? 2 * id : conf().wifeWeifen[id == 2 ? 9 : rank].love * 11 / 10 + 7 * id;
        wife.update({{"love", level}, {"flower", level + 31 * id}, {"exp", 9000 / id}, {"num", 6 / id}});
        for (const Spot& skill : wife["skill"].rows())
            if (level >= conf().wifeSkill[skill["id"]].love)
                skill.update({{"level", 3 * rank}, {"exp", priceOfLevel(3 * rank)}});
        player["wife.weifen"].row(id)["fid"] = rank;
    }
    // The skills above were written without setLevel, so the servants are recounted here, once
    // each.
    for (const Spot& servant : player["hero.heroList"].rows()) servant::recount(player, servant);
}

void init(Rules& rules) {
    rules.gives(reward::wife, win);
    for (const Id kind : {intimacy, charm, wifeExperience}) rules.gives(kind, raise);
    rules.on("user.refwife", refill);
    rules.on("wife.sjxo", [](Player& player) { visit(player, summon(player)); });
    rules.on("wife.yjxo", visitMany);
    rules.on("wife.xxoo", visitForGold);
    rules.on("wife.weige", restore);
    rules.on("wife.reward", giveGift);
    rules.on("wife.upskill", raiseSkill);
    rules.on("wife.weifen", [](Player& player) { player["wife.weifen"].send(); });
    rules.on("wife.cefeng", confer);
    rules.onTime("jingli", [](Player& player, const Spot&) { refill(player); });
    rules.hear(charge::recharged, [](Player& player, Id) { refill(player); });
    // Winning, raising and skins do not open skills themselves; settle does it when the deeds are
    // measured.
    deeds::measure(rules, settle);
    rules.newcomer([](Player& player) { player["wife.jingLi"] = {{"num", 3}, {"label", "jingli"}}; });
    rules.veteran(fillHousehold, Rules::early);
    rules.veteran(
        [](Player& player) {
            player["wife.jingLi.num"] = mostVigour(player);
            player.give({{vigourPill, 5}});
        },
        Rules::usual, "vigour");
    // Counting from 0 takes in every mark his power has passed. Wives of the household are already
    // his and are left out.
    rules.veteran([](Player& player) { player.give(wonByPower(player, 0, deeds::inLife(player, "power"))); },
                  Rules::late, "won");
}

}  // namespace server::wife
