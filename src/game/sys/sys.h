// Small services that other features lean on: which servers have merged, names by chance, a line that breaks.
#pragma once
#include "sornmvc/package.h"

namespace game::sys {

struct SysProxy : Proxy {
    Signal<std::string> upName;  // the server proposes a name, for a player or a child

    bool isSameArea(Id uid) const;  // does this player's server play together with ours?
};

void init(Package& package);

}  // namespace game::sys
