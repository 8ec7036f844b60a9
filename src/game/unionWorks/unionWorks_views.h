// What the screens of the works have in common.
#pragma once
#include "game/unionWorks/unionWorks.h"
#include "gameui/node.h"

namespace game::unionWorks {

void showSite(const Node& scene, const Node& house, Id building);
void showProgress(const Node& bar, const Building& building);  // in a `use common/progress`

// Each source registers what it holds.
void addMapViews(Package& package);
void addSiteView(Package& package);

}  // namespace game::unionWorks
