// The boss festivals: all players wear down one target with their tools, or fill it, and then open its chest.
// Their state, requests and shops are those of game/activity.
#pragma once
#include <map>
#include "sornmvc/package.h"

namespace game::festivalBoss {

struct FestivalBossProxy : Proxy {
    std::map<Id, Id> useId;  // the chosen tool, by festival
};

void init(Package& package);

}  // namespace game::festivalBoss
