// Rewards among which there may be a servant, who is none of the player's yet.
#pragma once
#include "gameui/icons.h"

void drawRewardOrServant(const Node& icon, const Reward& reward);  // for GridSpec::more
