/*
 * Derives a skill's level by counting its configured rows whose id is not above info.level.
 */
#include <algorithm>
#include "conf/conf.h"
#include "game/government/government.h"
#include "sc/offices.h"

namespace game::government {

// With rows 2, 5 and 9 for a skill, info.level 6 gives 2. A skill without rows gives 0.
Id getSkillLv(Id skill) {
    return std::ranges::count_if(conf().governmentSkill.rows(), [skill](const auto& row) {
        return row.skillId == skill && row.id <= sc::hanlin().info.level;
    });
}

}  // namespace game::government
