// Skins of servants and wives, and who is first with each.
#include "server/rules/dress.h"
#include "conf/dress.h"
#include "conf/hero.h"
#include "server/rules/rank.h"
#include "server/rules/servant.h"

namespace server::dress {

/// Where the skins of a kind are kept.
struct Kind {
    // section begins the paths in the player's state, as in hero.skin.list, and owner is the
    // member by which an entry there names whose skins it holds.
    std::string section, owner;
};
static const Kind& kindOf(bool isServant) {
    static const Kind servants{"hero", "hid"}, wives{"wife", "wid"};
    return isServant ? servants : wives;
}

// An owner without an entry gets one that holds only his id, so even a lookup through here can
// change the player's state. owns() uses find instead and leaves the state as it was.
static Spot entryOf(const Spot& list, const Kind& kind, Id owner) {
    const Spot found = list.find(kind.owner.c_str(), owner);
    return found ? found : list.append({{kind.owner.c_str(), owner}});
}

static Spot ownedSkin(Player& player, const Kind& kind, Id owner, Id id) {
    return entryOf(player[kind.section + ".skin.list"], kind, owner)["list"].row(id);
}

/// How often its item has been used now.
static Id addSkin(Player& player, const Kind& kind, Id owner, Id id) {
    const Spot skin = ownedSkin(player, kind, owner, id);
    // Type 1 stands for possession for good and replaces the 0 that lend writes, so takeBack
    // leaves the skin alone when the loan runs out.
    skin.update({{"type", 1}, {"num", skin["num"] + 1}});
    return skin["num"];
}

/// He is born with them, so each gains a level.
void strengthenAuras(const Spot& servant, const row::ServantDress& outfit) {
    // An aura at its maxLevel stays there while the others still rise. Each call raises them
    // again, so it must run once for an outfit.
    for (const Id aura : outfit.ghs)
        if (const Spot skill = servant["ghskill"].row(aura); skill["level"] < conf().pkSkill[aura].maxLevel)
            skill["level"] += 1;
}

static void giveToServant(Player& player, const row::ServantDress& row) {
    const Spot servant = servant::servantOf(player, row.hid);
    // The first copy adds nothing: with up_lv 5, the third gives (3 - 1) * 5 = 10.
    const Id more = (addSkin(player, kindOf(true), row.hid, row.id) - 1) * row.up_lv;
    for (const auto& granted : row.skills) {
        const Spot skill = servant["epskill"].row(granted.id);
        // slv keeps how much of the level is due to repeated copies, so that part can be exchanged
        // and what he learnt otherwise stays. At level 12 with slv 5, a new bonus of 10 makes 12 -
        // 5 + 10 = 17.
        skill.update({{"level", (skill ? skill["level"] - skill["slv"] : granted.lv) + more}, {"slv", more}});
    }
    if (more == 0) strengthenAuras(servant, row);
    servant::recount(player, servant);
}

// A wife he has not met is refused before the skin is counted. Love grows with every copy, not
// just with the first.
static void giveToWife(Player& player, const row::WifeDress& row) {
    const Spot wife = player["wife.wifeList"].row(row.wid);
    if (!wife) refuse("还没有结识这位佳人");
    addSkin(player, kindOf(false), row.wid, row.id);
    wife["love"] += row.love;
}

static void useSkin(Player& player) {
    const Id item = player.arg("id");
    player.pay(item, 1);
    for (const auto& row : conf().servantDress.rows())
        if (row.itemid == item) return giveToServant(player, row);
    for (const auto& row : conf().wifeDress.rows())
        if (row.itemid == item) return giveToWife(player, row);
    refuse("这不是一件装扮");
}

// owner points to the member that names whose skin it is, hid or wid, so one body serves both
// tables. The checks come before the price is paid, and dt keeps a skin from being paid for twice.
template <class Row> static void awaken(Player& player, const Kind& kind, const Row* row, Id Row::*owner) {
    if (!row || row->consume.empty()) refuse("这件装扮没有动态");
    const Spot skin = ownedSkin(player, kind, row->*owner, row->id);
    if (!skin || skin["dt"]) refuse(skin ? "已经唤醒过了" : "还没有这件装扮");
    player.pay(row->consume);
    skin["dt"] = 1;
}

// ---- on trial, for three days

constexpr struct Trial {
    // skin is a row of servantDress or of wifeDress, as isServant says, so the 1 of item 801 and
    // the 1 of item 805 are different skins.
    Id item, skin;
    bool isServant;
    Id owner() const { return isServant ? conf().servantDress[skin].hid : conf().wifeDress[skin].wid; }
} trials[] = {{801, 1, true},  {802, 2, true},  {803, 6, true},  {804, 16, true},
              {805, 1, false}, {806, 4, false}, {807, 6, false}, {808, 11, false}};

// Hears of used items and passes over those that are not in trials.
static void lend(Player& player, Id) {
    const auto* trial = std::ranges::find(trials, player.arg("id"), &Trial::item);
    if (trial == std::end(trials)) return;
    if (!player[trial->isServant ? "hero.heroList" : "wife.wifeList"].row(trial->owner())) refuse("府上还没有这个人");
    const Spot skin = ownedSkin(player, kindOf(trial->isServant), trial->owner(), trial->skin);
    if (skin["type"]) refuse("已经永久拥有这件装扮了");
    // Type 0 makes a row that wear accepts but owns does not count.
    skin["type"] = 0;
    const Spot until = player.notes("dress.lent").row(trial->item)["until"];
    // A loan still running is prolonged from its end, an old one begins now: with one day left and
    // a count of 2, it ends in 1 + 2 * 3 = 7 days.
    until = std::max<Id>(until, player.now()) + 3 * day * player.arg("count");
}

static void takeBack(Player& player) {
    for (const Trial& trial : trials) {
        const Spot loan = player.notes("dress.lent").row(trial.item);
        if (!loan || loan["until"] > player.now()) continue;
        loan.remove();
        const Kind& kind = kindOf(trial.isServant);
        const Spot skin = ownedSkin(player, kind, trial.owner(), trial.skin);
        if (skin["type"]) continue;  // it has become his meanwhile
        skin.remove();
        const Spot worn = entryOf(player[kind.section + ".skin.dressList"], kind, trial.owner())["id"];
        // 0 means no skin, as in wear; if he has put on another one, that stays.
        if (worn == trial.skin) worn = 0;
    }
}

static void wear(Player& player, const Kind& kind, Id owner, Id id) {
    takeBack(player);  // before the screen knows that its days are over
    if (id != 0 && !ownedSkin(player, kind, owner, id)) refuse("衣橱里没有这件装扮");
    entryOf(player[kind.section + ".skin.dressList"], kind, owner)["id"] = id;
}

// ---- rankings

constexpr Id topAttributes = 900000, topLove = 66000;

/// Nobody else has the skins of every third number.
template <class Row> static Ranking rankingOf(Player& player, const Row& row, Id myScore, Id topScore) {
    if (row.id % 3 == 0) return player.ranking(myScore, myScore, myScore > 0 ? 1 : 0);
    // Servant skin 10, for one, has 900000 + 10 * 7 = 900070 as the score to beat.
    return player.ranking(myScore, topScore + row.id * 7, 12);
}

/// One that is lent has no place.
static bool owns(Player& player, const Kind& kind, Id owner, Id id) {
    const Spot wardrobe = player[kind.section + ".skin.list"].find(kind.owner.c_str(), owner);
    return wardrobe && wardrobe["list"].row(id)["type"];
}

static Ranking rankingOf(Player& player, const row::ServantDress& row) {
    const Spot values = player["hero.heroList"].row(row.hid)["aep"];
    const bool isOwned = owns(player, kindOf(true), row.hid, row.id);
    return rankingOf(player, row, isOwned ? totalOf(values) : 0, topAttributes);
}

static Ranking rankingOf(Player& player, const row::WifeDress& row) {
    const bool isOwned = owns(player, kindOf(false), row.wid, row.id);
    return rankingOf(player, row, isOwned ? Id(player["wife.wifeList"].row(row.wid)["love"]) : 0, topLove);
}

static bool isHis(Player& player, const Value& line) { return player.user()["uid"] == line.whole("uid"); }

static void tellFirstServants(Player& player) {
    List firsts;
    for (const auto& row : conf().servantDress.rows()) {
        const List rows = rankingOf(player, row).rows;
        if (rows.empty()) continue;
        const Spot learned = player["hero.heroList"].row(row.hid)["epskill"];
        List skills;
        for (const auto& skill : row.skills) {
            // Someone else is shown with 4 * up_lv on top, as giveToServant would reach with the
            // fifth copy: from lv 10 with up_lv 5, that is 30.
            const Id level = isHis(player, rows[0]) ? Id(learned.row(skill.id)["level"]) : skill.lv + 4 * row.up_lv;
            skills.push_back({{"id", skill.id}, {"level", level}});
        }
        firsts.push_back(rows[0].with({{"id", row.id}, {"epskill", skills}}).loose());
    }
    player["skin.firstHeroList"].tell(firsts);
}

static void tellFirstWives(Player& player) {
    List firsts;
    for (const auto& row : conf().wifeDress.rows()) {
        const List rows = rankingOf(player, row).rows;
        if (rows.empty()) continue;
        // The wife's real charm is used only if the player leads; for anyone else a third of the
        // score stands in, such as 22002 for 66007.
        const Id charm =
            isHis(player, rows[0]) ? Id(player["wife.wifeList"].row(row.wid)["flower"]) : rows[0].whole("score") / 3;
        firsts.push_back(rows[0].with({{"id", row.id}, {"flower", charm}}).loose());
    }
    player["skin.firstWifeList"].tell(firsts);
}

template <class Row> static void tellRanking(Player& player, const Row* row, const std::string& list) {
    if (!row) refuse("没有这件装扮");
    rankingOf(player, *row).tell(player[list], player["skin.myScore"]);
}

static void fillVeteran(Player& player) {
    for (const Id id : {45, 602}) {
        const auto& row = conf().servantDress[id];
        // Must come before wear, which refuses a skin that is not in the wardrobe.
        giveToServant(player, row);
        wear(player, kindOf(true), row.hid, id);
    }
    player.give({{1001, 3}, {1002, 1}, {1201, 2}, {2201, 1}});
}

void init(Rules& rules) {
    rules.on("item.useSkin", useSkin);
    rules.hear("item.useitem", lend);
    // Loans end with whatever the player does next, not just when he changes an outfit.
    rules.hear("anything", [](Player& player, Id) { takeBack(player); });
    rules.on("skin.heroDress", [](Player& player) { wear(player, kindOf(true), player.arg("hid"), player.arg("id")); });
    rules.on("skin.wifeDress",
             [](Player& player) { wear(player, kindOf(false), player.arg("wid"), player.arg("id")); });
    rules.on("skin.upHeroDynamic", [](Player& player) {
        awaken(player, kindOf(true), conf().servantDress.find(player.arg("id")), &row::ServantDress::hid);
    });
    rules.on("skin.upWifeDynamic", [](Player& player) {
        awaken(player, kindOf(false), conf().wifeDress.find(player.arg("id")), &row::WifeDress::wid);
    });
    rules.on("skin.heroSkinInfo", tellFirstServants);
    rules.on("skin.wifeSkinInfo", tellFirstWives);
    rules.on("skin.getRank", [](Player& player) {
        if (player.arg("type") == 1) tellRanking(player, conf().servantDress.find(player.arg("id")), "skin.heroList");
        else tellRanking(player, conf().wifeDress.find(player.arg("id")), "skin.wifeList");
    });
    rules.veteran(fillVeteran);
}

}  // namespace server::dress
