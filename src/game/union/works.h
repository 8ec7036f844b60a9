// What the screens of the works have in common.
#pragma once
#include "game/union/keys.h"
#include "gameui/node.h"

namespace game::union_ {

void showSite(const Node& scene, const Node& house, Id building);
void showProgress(const Node& bar, const Building& building);  // in a `use common/progress`

}  // namespace game::union_
