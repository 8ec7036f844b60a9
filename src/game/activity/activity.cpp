#include "game/activity/activity.h"
#include <algorithm>
#include <tuple>
#include "gameui/keys.h"

namespace game::activity {

std::vector<wire::Shdallinfo> ActivityProxy::openActivities() const {
    constexpr Id hunts = 110, hidden = 7777777;
    std::vector<wire::Shdallinfo> open;
    std::ranges::copy_if(sc::huodonglist().all, std::back_inserter(open), [&](const auto& event) {
        return !(event.type == 8 && event.id == hunts) && event.type != hidden && !hideList.contains(event.id);
    });
    std::ranges::sort(open, {}, [](const auto& event) { return std::tuple(event.type, event.id); });
    return open;
}

void init(Package& package) {
    package.bind(sc::huodonglist().all, [](const auto&) {
        auto& events = proxy<ActivityProxy>();
        for (const auto& event : events.openActivities())
            mark(static_cast<int>(event.news), "activity/" + toText(event.type) + "/" + toText(event.id));
        events.upActivity();
    });
}

}  // namespace game::activity
