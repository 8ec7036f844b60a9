/*
 * Turns the server's list of events into what the rest of the game asks for: the open events in
 * order, single entries by id, and red dots. Each change of the list runs loadOpenActivities(),
 * which checks countdowns, remembers the hunt and sets the marks. The queries read the server's
 * list directly, so they need no copy kept in step. init() also lets each section register its own
 * views and commands.
 */
#include "game/activity/activity.h"
#include <algorithm>
#include <ranges>
#include <tuple>
#include "game/activity/sections.h"
#include "game/time/time.h"
#include "sornmvc/latest.h"

namespace game::activity {

static constexpr Id withoutIcon = 7777777;  // a type
static bool isHunt(const wire::Shdallinfo& event) { return event.type == types::hunt && event.id == 110; }

// The one test for having an icon. The lists, the lookup by id and the red dots share it, so they
// agree on what is hidden.
bool ActivityProxy::isListed(const wire::Shdallinfo& event) const {
    return !isHunt(event) && event.type != withoutIcon && !hideList.contains(event.id);
}

std::vector<wire::Shdallinfo> ActivityProxy::openActivities() const {
    auto open = latest(sc::huodonglist().all, [](const auto& event) { return std::pair(event.type, event.id); });
    std::erase_if(open, [this](const auto& event) { return !isListed(event); });
    std::ranges::stable_sort(open, {}, [](const auto& event) { return std::tuple(event.type, event.id); });
    return open;
}

std::vector<wire::Shdallinfo> ActivityProxy::openActivities(Id type) const {
    auto open = openActivities();
    std::erase_if(open, [type](const auto& event) { return event.type != type; });
    return open;
}

// Searches from the back, so of several fitting entries with one id the last counts. The static
// empty record lets a failed search return a reference too.
template <class F> static const wire::Shdallinfo& findEvent(Id id, F fits) {
    static const wire::Shdallinfo none;
    const auto all = sc::huodonglist().all | std::views::reverse;
    const auto found = std::ranges::find_if(all, [&](const auto& event) { return event.id == id && fits(event); });
    return found == all.end() ? none : *found;
}

const wire::Shdallinfo& ActivityProxy::getActivityInfo(Id id) const {
    return findEvent(id, [this](const auto& event) { return isListed(event); });
}

const wire::Shdallinfo& ActivityProxy::getFilteredInfo(Id id) const {
    return findEvent(id, [](const auto& event) { return event.type == withoutIcon; });
}

// A second equal to the server's clock is already over.
bool ActivityProxy::isInTime(std::int64_t second) { return second > proxy<ServerClock>().second; }

void ActivityProxy::loadOpenActivities() {
    // Starts with all paths marked last time. Each path met again is taken out, and what remains
    // belongs to events that have left or been hidden. If A and B were marked and only B is listed
    // now, A is set to 0 at the end.
    auto gone = std::exchange(marked_, {});
    for (const auto& event : sc::huodonglist().all) {
        // This stands before the filter, so events without an icon have their countdowns checked
        // as well.
        proxy<time::TimeProxy>().checkTime(time::Countdown{event.cd.next, event.cd.label, true});
        if (isHunt(event)) hunt = event;
        if (!isListed(event)) continue;
        const std::string path = "activity/" + toText(event.type) + "/" + toText(event.id);
        mark(static_cast<int>(event.news), path);
        marked_.insert(path);
        gone.erase(path);
    }
    for (const auto& path : gone) mark(0, path);
}

std::string actionOf(Id event, std::string_view word) { return "huodong.hd" + toText(event) + std::string(word); }

void init(Package& package) {
    package.bind(sc::huodonglist().all, [](const auto&) { proxy<ActivityProxy>().loadOpenActivities(); });
    addDispatch(package);
    addFestivals(package);
    addShops(package);
    addFestivalRanks(package);
    addPopups(package);
    addLists(package);
    addProgress(package);
    addRaces(package);
    addRecharge(package);
    addServants(package);
    addVote(package);
    addPhone(package);
}

}  // namespace game::activity
