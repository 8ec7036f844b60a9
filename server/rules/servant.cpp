// Servants: levels, ranks and skills, by the tables.
#include "server/rules/servant.h"
#include "conf/government.h"
#include "conf/hero.h"
#include "conf/wife.h"

namespace server::servant {

// The requests in this file that change a servant come through here, so one who is away cannot be
// trained. Rewards look up the row directly and still reach him.
Spot servantOf(Player& player, Id id) {
    const Spot servant = player["hero.heroList"].row(id);
    if (!servant) refuse("府上没有这位门客");
    if (servant["banish"]) refuse("该门客正在外地游学");
    return servant;
}

Id wornBy(Player& player, Id id) { return player["hero.skin.dressList"].find("hid", id)["id"]; }

/// In hundredths of a percent.
static Id haloOn(const Spot& servant, Id attribute) {
    // In the order of the attributes, which count from 1. A halo applies if the text of its skill
    // starts with the attribute's name or with the word for all four, so rewording the table
    // changes who gains. Base 100 and upgrade 50 at level 3 give 250, which is 2.5 percent.
    static const std::string names[] = {"武力", "智力", "政治", "魅力"};
    Id share = 0;
    for (const Spot& halo : servant["ghskill"].rows()) {
        const auto& row = conf().pkSkill[halo["id"]];
        if (row.comm.starts_with(names[attribute - 1]) || row.comm.starts_with("全属性"))
            share += row.base + row.upgrade * halo["level"];
    }
    return share;
}

std::array<Id, 4> aptitudesOf(const List& skills) {
    std::array<Id, 4> aptitudes{};
    for (const Value& skill : skills) {
        const auto& row = conf().epSkill[skill.whole("id")];
        // The table's ep counts from 1. A skill of 3 stars at level 5 adds 15 to its attribute.
        aptitudes[row.ep - 1] += row.star * skill.whole("level");
    }
    return aptitudes;
}

/// What has been learned at the academy holds for all who know the skill. It is not in their levels, to which the
/// client adds it.
static std::array<Id, 4> aptitudesWithAcademy(Player& player, const Spot& servant) {
    auto aptitudes = aptitudesOf(servant["epskill"].value().rows());
    const Id learned = player["hanlin.info.level"];
    for (const auto& lesson : conf().governmentSkill.rows()) {
        const auto& skill = conf().epSkill[lesson.skillId];
        // Lessons count up to the level reached, and each adds the stars of its skill once, as one
        // more level would.
        if (lesson.id <= learned && servant["epskill"].row(skill.sid)) aptitudes[skill.ep - 1] += skill.star;
    }
    return aptitudes;
}

/// The skills of his wives bring points, or hundredths of a percent of what he has grown to.
static Id helpOfWives(Player& player, Id servant, Id attribute, Id grown) {
    constexpr Id inPoints = 1;
    Id help = 0;
    for (const auto& row : conf().wifeSkill.rows()) {
        if (row.heroid != servant || std::ranges::count(row.epid, attribute) == 0) continue;
        // Points are multiplied by 10000 to cancel the division at the end, which comes after the
        // sum so that small shares are not rounded away one by one. Base 50 at level 2 brings 100
        // points, or 64 as a share of 6400. A wife or skill he lacks brings nothing.
        if (const Spot skill = player["wife.wifeList"].row(row.wid)["skill"].row(row.id))
            help += row.base * skill["level"] * (row.type == inPoints ? 10000 : grown);
    }
    return help / 10000;
}

// Rebuilds the four attributes of a servant from his level and skills and carries the difference
// into the player's totals. It has to follow a change to any of these, or the totals go stale.
void recount(Player& player, const Spot& servant) {
    const Id level = servant["level"];
    for (Id attribute = 0; const Id aptitude : aptitudesWithAcademy(player, servant)) {
        const std::string e = ".e" + toText(++attribute);
        // An aptitude of 20 at level 10 grows to 20 * (60 + 40) = 2000. The help is a share of
        // this alone, while the halo below is taken from the sum of grown, hep and help.
        const Id grown = aptitude * (60 + 4 * level), help = helpOfWives(player, servant["id"], attribute, grown);
        const Id own = grown + servant["hep" + e] + help;
        const Id halo = own * haloOn(servant, attribute) / 10000;
        // The total moves by the new value less the one stored in aep, so aep must be overwritten
        // after this line. For a servant who is away the total is left alone, though his own
        // numbers are still renewed.
        if (!servant["banish"]) player["user.ep" + e] += own + halo - servant["aep" + e];
        servant["zz" + e] = aptitude;
        servant["zep" + e] = grown;
        servant["wep" + e] = help;
        servant["gep" + e] = halo;
        servant["aep" + e] = own + halo;
    }
}

static List skillsAt(const std::vector<Id>& ids, Id level) {
    List skills;
    for (const Id id : ids) skills.push_back({{"id", id}, {"level", level}});
    return skills;
}

// Levels 1 to 100 give rank 1, 101 to 150 give 2, and 151 gives 3.
Id rankAt(Id level) { return std::max<Id>(1, (level - 1) / 50); }

static Value born(Id id, Id level = 1) {
    const auto& row = conf().hero[id];
    // One more level of practice for every twelve of his own: 1 at level 1, 9 at level 100. The
    // halo skills start at 1 regardless. The two pkskill ids come from 1 to 2 and from 3 to 6, so
    // they cannot coincide.
    const Id practice = 1 + level / 12;
    return {{"id", id},
            {"level", level},
            {"senior", rankAt(level)},
            {"epskill", skillsAt(row.skills, practice)},
            {"pkskill", skillsAt({1 + id % 2, 3 + id % 4}, practice)},
            {"ghskill", skillsAt(row.ghSkills, 1)}};
}

static void addServant(Player& player, Id id) {
    // An id without a row in the table, or one he already has, is passed over silently, so a
    // repeated reward cannot reset a servant.
    if (!conf().hero.find(id) || player["hero.heroList"].row(id)) return;
    recount(player, player["hero.heroList"].append(born(id)));
}

/// Silver that falls short of a level is kept as experience.
static void upgrade(Player& player, Id levels) {
    const Spot servant = servantOf(player, player.arg("id"));
    const Id cap = conf().nobility[servant["senior"]].max_level, before = servant["level"];
    if (before >= cap) refuse("等级已达上限，请先晋升爵位");
    if (player.owned(silver) <= 0) player.pay(silver, 1);  // refuses
    // Ends at the cap of the rank, at the number of levels asked for or when the silver runs out.
    // At level 95 with a cap of 100, a request for ten stops after five.
    while (servant["level"] < std::min(cap, before + levels) && player.owned(silver) > 0) {
        // With a cost of 100 and 30 already in exp, 70 are missing. If he owns 50, exp becomes 80
        // and the level stays; if he owns 70 or more, exp returns to 0 and the level rises.
        const Id missing = conf().heroLvUp[servant["level"]].cost - servant["exp"],
                 paid = std::min(missing, player.owned(silver));
        player.pay(silver, paid);
        servant["exp"] = paid < missing ? servant["exp"] + paid : 0;
        if (paid == missing) servant["level"] += 1;
    }
    recount(player, servant);
    player.did("servant.levels", servant["level"] - before);
}

static void promote(Player& player) {
    const Spot servant = servantOf(player, player.arg("id"));
    const auto& rank = conf().nobility[servant["senior"]];
    // An empty need marks the last rank, so this is tested before the level.
    if (rank.need.empty()) refuse("爵位已至巅峰");
    if (servant["level"] < rank.max_level) refuse("等级不足，还不能晋升");
    for (const Id item : rank.need) player.pay(item, 1);
    // No recount is needed, since the attributes do not depend on the rank.
    servant["senior"] += 1;
    servant["zzexp"] += rank.zzexp;
}

static Spot skillOf(Player& player, const Spot& list) {
    const Spot skill = list.row(player.arg("sid"));
    if (!skill) refuse("该门客不会这项技能");
    return skill;
}

static bool isAtCap(const Spot& servant, const Spot& aptitude) {
    // Levels held in slv do not use up the cap: level 12 with slv 2 counts as 10.
    return aptitude["level"] - aptitude["slv"] >= conf().nobility[servant["senior"]].maxeplv;
}

// Tells whether a skill still has room to grow, not whether he can pay for it. Halo skills are
// left out.
bool canLearn(const Spot& servant) {
    return std::ranges::any_of(servant["epskill"].rows(), [&](const Spot& one) { return !isAtCap(servant, one); }) ||
           std::ranges::any_of(servant["pkskill"].rows(),
                               [](const Spot& one) { return one["level"] < conf().pkSkill[one["id"]].maxLevel; });
}

static void raiseAptitude(Player& player) {
    constexpr Id byExperience = 1, byBook = 2, starBooks[] = {84, 85, 86, 147, 148, 149, 134}, failed = 2;
    const Spot servant = servantOf(player, player.arg("id")), skill = skillOf(player, servant["epskill"]);
    const auto& row = conf().epSkill[skill["id"]];
    const auto& price = conf().epLvUp[row.star];
    // Checked before any payment, so a skill at its cap costs nothing.
    if (isAtCap(servant, skill)) refuse("资质已达当前爵位的上限");

    const Id way = player.arg("type");
    // Other types pay with a book chosen by stars; this keeps the index below within the list,
    // which ends at 7 stars.
    if (way != byExperience && way != byBook && row.star > std::ssize(starBooks)) refuse("没有这样的书");
    if (way == byExperience) spend(servant["zzexp"], price.exp, "书籍经验不足");
    else player.pay(way == byBook ? 60 + row.ep : starBooks[row.star - 1], 1);
    // The book is already paid, so a failed try uses it up. The skill is unchanged then, and no
    // recount is due.
    if (way == byBook && !player.chance(price.prob_100)) {
        player.state = failed;
        return;
    }
    skill["level"] += 1;
    recount(player, servant);
}

static void raiseSkill(Player& player, bool isHalo) {
    const Spot servant = servantOf(player, player.arg("id")),
               skill = skillOf(player, servant[isHalo ? "ghskill" : "pkskill"]);
    const auto& row = conf().pkSkill[skill["id"]];
    if (skill["level"] >= row.maxLevel) refuse("技能已经满级");
    // Halo skills cost what the table names in upItem; the others take experience from the
    // servant's own pool, priced by the level he is leaving.
    if (isHalo) player.pay(row.upItem);
    else spend(servant["pkexp"], conf().pkLvUp[skill["level"]].exp, "技能经验不足");
    skill["level"] += 1;
    recount(player, servant);
}

/// The first is eleven levels short of a promotion, the second stands before one. Those of gifts, of the highest
/// offices and of most events are still to be won.
static void fillVeteran(Player& player) {
    const auto isOwned = [](Id id) { return id <= 28 || (id >= 33 && id <= 41) || id == 45 || id == 50 || id == 51; };
    for (const auto& row : conf().hero.rows()) {
        // The general rule spreads levels from 40 to 209: id 10 gets 40 + 370 % 170 = 70.
        const Id id = row.heroid, level = id == 1 ? 89 : id == 2 ? 100 : id == 51 ? 260 : 40 + id * 37 % 170;
        if (!isOwned(id)) continue;
        const Spot servant = player["hero.heroList"].row(id);
        servant.update(born(id, level).with({{"zzexp", id % 4 == 1 ? 2400 : 100}, {"pkexp", id % 4 == 1 ? 900 : 60}}));
        // At most four fifths of the cost, so the level in progress is never already full: id 8
        // has three fifths.
        servant["exp"] = conf().heroLvUp[level].cost * (id % 5) / 5;
        recount(player, servant);
    }
    for (const Id item : {61, 62, 63, 64, 84, 85, 86, 160, 161, 162, 163, 164, 165}) player.give({{item, 12}});
    player.give({{11, 8}, {22, 3}, {52, 2}, {130, 160}, {250, 25}});
}

void init(Rules& rules) {
    rules.on("hero.upgrade", [](Player& player) { upgrade(player, 1); });
    rules.on("hero.upgradeTen", [](Player& player) { upgrade(player, 10); });
    rules.on("hero.upsenior", promote);
    rules.on("hero.upzzskill", raiseAptitude);
    rules.on("hero.uppkskill", [](Player& player) { raiseSkill(player, false); });
    rules.on("hero.upghskill", [](Player& player) { raiseSkill(player, true); });

    rules.gives(reward::servant, [](Player& player, const Item& reward) { addServant(player, reward.id); });
    // The id of these rewards is the servant's, not an item's. If he is not in the house, the
    // experience is dropped.
    for (const auto& [kind, pool] : {std::pair{reward::bookExperience, "zzexp"}, {reward::skillExperience, "pkexp"}})
        rules.gives(kind, [pool](Player& player, const Item& reward) {
            if (const Spot servant = player["hero.heroList"].row(reward.id)) servant[pool] += reward.count;
        });
    rules.newcomer(
        [](Player& player) {
            for (const Id id : {1, 2, 3, 4, 5}) addServant(player, id);
        },
        Rules::early);
    rules.veteran(fillVeteran, Rules::early);
}

}  // namespace server::servant
