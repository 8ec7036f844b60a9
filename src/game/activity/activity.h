// Events that come and go.
#pragma once
#include <set>
#include "sc/activities.h"
#include "sornmvc/package.h"

namespace game::activity {

inline constexpr Command<Id, Id> openActView{"game.activity.ActivityCommand.openActView"};  // by type and id
inline constexpr Command<> refreshView{"game.activity.ActivityCommand.refreshView"};        // the open event draws anew

class ActivityProxy : public Proxy {
public:
    Signal<> upActivity;  // other events are open

    std::set<Id> hideList;      // those that the player does not want to see again before the next start
    bool canActCharge = false;  // something of the events for buyers can be claimed

    std::vector<wire::Shdallinfo> openActivities() const;  // in ascending order of type and id
};

void init(Package& package);

}  // namespace game::activity
