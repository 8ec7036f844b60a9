// The sources of this package, each with its screens, commands and bindings.
#pragma once
#include "game/activity/activity.h"
#include "gameui/node.h"
#include "gameui/pictures.h"

namespace game::activity {

inline constexpr ArtPaths getActTitle2Url{"activity/*/title_*.png"};  // activity title, second set

// They borrow screens from the boss festivals.
inline constexpr Id wheel = 290, moneyTree = 294, newYear = 298, lanterns = 330;

inline constexpr ArtPaths getActSignUrl{"activity/sign/*.png"};  // of an event in a list

/// Where its countdown ends. None: it has left the list, so the line of an open screen stays as it is.
inline std::optional<std::int64_t> endOf(Id event) {
    return entryOf(event).id != 0 ? std::optional(entryOf(event).cd.next) : std::nullopt;
}
bool isNewerFestival(Id event);  // a boss festival other than the first two

void addDispatch(Package& package);
void addFestivals(Package& package);
void addShops(Package& package);
void addFestivalRanks(Package& package);
void addPopups(Package& package);
void addLists(Package& package);
void addProgress(Package& package);
void addRaces(Package& package);
void addRecharge(Package& package);
void addServants(Package& package);
void addVote(Package& package);
void addPhone(Package& package);

}  // namespace game::activity
