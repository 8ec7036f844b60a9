/*
 * Builds the servant records from the server's data and the tables, and answers questions about
 * them. `loadServantList` replaces everything on each list: `recordOf` joins a servant's wire data
 * with his rows and works out the totals, prices and power once, so that screens merely read them.
 * `servants_` holds the records by id and `order_` holds their sequence. The two must contain the
 * same ids, because the lists and the sorting look up each id of `order_` without a check.
 */
#include <algorithm>
#include <tuple>
#include "game/dress/dress.h"
#include "game/servant/servant.h"
#include "gameui/parts/attribute_lines.h"
#include "sornmvc/numbers.h"

namespace game::servant {

std::int64_t epOf(const wire::fourEps& values, Id attribute) {
    const std::array all{values.e1, values.e2, values.e3, values.e4};
    return attribute >= 1 && attribute <= std::ssize(all) ? all[attribute - 1] : 0;
}

/// The server may be ahead of the tables: beyond their last level that one counts.
template <class Row> static const Row& rowOfLevel(const Table<Row>& table, Id level) {
    // The inner `max` keeps the upper bound at 1 or more, as `clamp` requires even for an empty
    // table. With 400 rows, level 405 reads row 400 and level 0 reads row 1.
    return table[std::clamp<Id>(level, 1, std::max<Id>(1, std::ssize(table.rows())))];
}

LvUpCost getHeroLvUp(Id level, Id senior) {
    const std::int64_t cost = rowOfLevel(conf().heroLvUp, level).cost;
    const Id cap = rowOfLevel(conf().nobility, senior).max_level;
    LvUpCost costs{cost, cost};
    // The loop adds at most nine levels to the first and stops at the cap. From level 95 with a
    // cap of 100 it adds 96 to 99, so `tenCost` covers five levels. At the cap itself it stays
    // equal to `cost`.
    for (Id more = 1; more < 10 && level < cap - more; ++more)
        costs.tenCost += rowOfLevel(conf().heroLvUp, level + more).cost;
    return costs;
}

std::int64_t getTotalZZ(Id servant) {
    std::int64_t stars = 0;
    for (const Id skill : conf().hero[servant].skills) stars += conf().epSkill[skill].star;
    return stars;
}

Id getCurrentDressedSkin(Id servant) { return dress::getWorn(dress::servantSkin, servant); }

// ---- one record

/// The level at which an aptitude skill is full.
static Id topEpLevel() { return std::ssize(conf().heroLvUp.rows()) - 50; }

// A servant without aptitude skills counts as full, since `all_of` is true for an empty list.
bool ServantRecord::getEpSkillIsFull() const {
    return std::ranges::all_of(epskill, [](const auto& skill) { return skill.level >= topEpLevel(); });
}

bool ServantRecord::getEpSkillIsFull2() const {
    // If the top is 350, a skill at level 352 with 5 levels from a skin is full above, but stands
    // at 347 here and is not.
    return std::ranges::all_of(epskill, [](const auto& skill) { return skill.level - skill.slv >= topEpLevel(); });
}

bool ServantRecord::getPkSkillIsFull() const {
    return std::ranges::all_of(pkskill, [](const auto& skill) { return skill.level >= skill.maxLevel; });
}

static EpSkill epSkillOf(const wire::EpSkilInfo& info) {
    const auto& row = conf().epSkill[info.id];
    // The price row is chosen by the stars of the skill, not by its level.
    return {info, row, rowOfLevel(conf().epLvUp, row.star)};
}

static PkSkill pkSkillOf(const wire::SkilInfo& info) {
    PkSkill skill{conf().pkSkill[info.id], info.level, rowOfLevel(conf().pkLvUp, info.level).exp};
    skill.id = info.id;  // also of one that the table lacks
    return skill;
}

// The skills must be filled in before `totalZz` is summed, because the stars come from the table
// rows joined to them.
static ServantRecord recordOf(const wire::HeroInfo& info) {
    constexpr std::int64_t powerPerAptitude = 5000;  // and level
    ServantRecord servant{info, conf().hero[info.id]};
    servant.epskill.reserve(info.epskill.size());
    for (const auto& skill : info.epskill) servant.epskill.push_back(epSkillOf(skill));
    for (const auto& skill : info.pkskill) servant.pkskill.push_back(pkSkillOf(skill));
    for (const auto& skill : info.ghskill) servant.ghskill.push_back(pkSkillOf(skill));
    for (const auto& skill : servant.epskill) servant.totalZz += product(skill.star, skill.level);
    servant.heroLvUpConf = getHeroLvUp(info.level, info.senior);
    servant.nobilityConf = rowOfLevel(conf().nobility, info.senior);
    // With an aptitude `e1` of 10, level 20 and an attribute `e1` of 3000 this gives 5000 * 10 *
    // 20 + 3000 = 1003000.
    servant.fightNum = product(powerPerAptitude, info.zz.e1, info.level) + info.aep.e1;
    servant.totalEp = sumOf(info.aep);
    servant.rTotalZz = sumOf(info.zz);
    servant.isExiling = info.banish == 1;
    servant.dress = getCurrentDressedSkin(info.id);
    return servant;
}

// ---- all of them

void ServantProxy::loadServantList(const std::vector<wire::HeroInfo>& list) {
    // Clearing the map ends the life of every record, so pointers from `getServantById` must not
    // be kept across this call. An order chosen by the player is lost as well. If an id comes
    // twice, the later data wins but the servant keeps his first place.
    servants_.clear();
    order_.clear();
    for (const auto& info : list)
        if (servants_.insert_or_assign(info.id, recordOf(info)).second) order_.push_back(info.id);
}

void ServantProxy::loadServantDress() {
    // Records are changed in place, so pointers to them and the chosen order survive.
    for (auto& [id, servant] : servants_) servant.dress = getCurrentDressedSkin(id);
}

const ServantRecord* ServantProxy::getServantById(Id id) const {
    const auto found = servants_.find(id);
    return found == servants_.end() ? nullptr : &found->second;
}

Servants ServantProxy::servantSortList() const {
    Servants list;
    for (const Id id : order_) list.push_back(servants_.at(id));
    return list;
}

Servants ServantProxy::getUnexileServantList() const {
    Servants list = servantSortList();
    std::erase_if(list, [](const auto& servant) { return servant.isExiling; });
    return list;
}

void ServantProxy::sortBy(const std::function<std::int64_t(const ServantRecord&)>& value) {
    // Tuples compare from left to right: false sorts before true, which puts exiles last, and the
    // minus sign puts the highest value first. Levels 50 and 80 become -50 and -80, so 80 leads.
    // The id settles ties, which makes the order the same each time.
    std::ranges::sort(order_, {}, [&](Id id) {
        const auto& servant = servants_.at(id);
        return std::tuple(servant.isExiling, -value(servant), id);
    });
}

std::array<std::int64_t, 4> ServantProxy::dressAddEp() const {
    std::array<std::int64_t, 4> added{};
    for (const auto& [id, servant] : servants_)
        for (const auto& skill : servant.epskill)
            if (skill.isOfSkin()) added.at(skill.ep - 1) += skill.star * (dress::getZZskill(skill.id) + skill.slv);
    return added;
}

}  // namespace game::servant
