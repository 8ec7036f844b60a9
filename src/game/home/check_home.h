// What the residence has besides while a store reviews the game: plain buttons, the player's name, his gold.
#pragma once
#include "gameui/dialog.h"

namespace game::home {

void initCheckHomeView(PanelUI& screen);  // only the numbered sets of layouts have it

}  // namespace game::home
