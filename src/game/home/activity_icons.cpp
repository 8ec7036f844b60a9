#include "game/home/activity_icons.h"
#include <algorithm>
#include <map>
#include "game/home/home.h"
#include "gameui/switches.h"

namespace game::home {

bool ActivityIcons::hasHiddenNews() const {
    return std::ranges::any_of(hidden, [](const ActivityIcon& icon) { return icon.news; });
}

static constexpr Id festivals = 7;  // each has an icon of its own

/// Events across servers arrive as two types.
static Id typeOf(const wire::Shdallinfo& event) { return event.type == 22 ? 9 : event.type; }

/// The key by which the server places all events of such a type, and the number of their picture.
static Id groupOf(Id type) {
    static const std::map<Id, Id> groups{{2, 22222}, {3, 33333}, {4, 44444}, {9, 99999}, {53, 588883}};
    const auto found = groups.find(type);
    return found == groups.end() ? 0 : found->second;
}

static ActivityIcon iconOf(const wire::Shdallinfo& event, const std::vector<wire::Shdallinfo>& events) {
    const Id type = typeOf(event), group = groupOf(type);
    ActivityIcon icon{.id = event.id, .type = type, .group = group, .news = event.news == 1, .link = event.link};
    icon.pindex = group > 0 ? group : event.pindex > 0 ? event.pindex : event.id;
    if (group > 0)
        icon.outNews =
            std::ranges::any_of(events, [&](const auto& other) { return typeOf(other) == type && other.news == 1; });
    if (type != festivals) return icon;
    if ((event.id == 280 || event.id == 282) && !isSwitchedOn("isProForCheck")) icon.pindex = event.id * 10;
    if (event.id == 281 || event.id == 284) icon.news = proxy<activity::ActivityProxy>().canActCharge;
    return icon;
}

/// Those that the server names come first, in its order; of two places the last one counts.
static void sortActivity(std::vector<ActivityIcon>& icons) {
    const auto& order = proxy<GobalSwitchProxy>().activityManage();
    const auto place = [&](const ActivityIcon& icon) {
        constexpr Id unnamed = 100000;
        const auto last = std::find_if(order.rbegin(), order.rend(), [&](Id named) {
            return named == icon.id || (icon.group > 0 && named == icon.group);
        });
        return last == order.rend() ? unnamed + icon.id : order.rend() - last;
    };
    std::ranges::stable_sort(icons, {}, place);
}

ActivityIcons getActivityInfo() {
    constexpr Id ofUnions = 44;  // the union shows them
    constexpr std::size_t most = 12;
    const auto& home = proxy<HomeProxy>();
    const auto events = proxy<activity::ActivityProxy>().openActivities();
    std::vector<ActivityIcon> icons;
    for (const auto& event : events) {
        const auto isThere = [&](const ActivityIcon& icon) { return icon.type == typeOf(event); };
        const bool isSingle = event.type == festivals || std::ranges::none_of(icons, isThere);
        if (event.type != ofUnions && isSingle) icons.push_back(iconOf(event, events));
    }
    const bool canClaim = home.firstPayType == HomeProxy::paid || home.isReceive;
    icons.push_back(
        {.id = 1, .type = festivals, .news = canClaim && home.firstPayType != HomeProxy::claimed, .isFirstPay = true});
    icons.push_back({});  // the shop
    sortActivity(icons);
    const auto end = icons.begin() + static_cast<std::ptrdiff_t>(std::min(icons.size(), most));
    return {{icons.begin(), end}, {end, icons.end()}};
}

}  // namespace game::home
