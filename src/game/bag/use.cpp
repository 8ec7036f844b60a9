#include "game/activity/activity.h"
#include "game/bag/bag.h"
#include "game/time/time.h"
#include "gameui/switches.h"

namespace game::bag {

bool isRaceEnding(Race race) {
    constexpr std::int64_t twoHours = 7200;
    const auto now = proxy<time::TimeProxy>().getTime();
    const auto isEnding = [&](const wire::Shdallinfo& event) {
        const Id id = event.id;
        const bool isIt = race == Race::charm ? id == 258 : id == 253 || id == 312 || id == 314;
        return isIt && now < event.eTime && event.eTime <= now + twoHours;
    };
    return isSwitchedOn("isLimitPro") &&
           std::ranges::any_of(proxy<activity::ActivityProxy>().openActivities(), isEnding);
}

}  // namespace game::bag
