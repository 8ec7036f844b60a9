// The miracles that befall other features.
#pragma once
#include "server/kit.h"

namespace server::welfare {

/// Of silver, food, soldiers, merit, and the experience of a wife and of a child.
enum Miracle : Id { fortune = 1, harvest, volunteers, memorial, harmony, insight };

/// 2 if it happens now, else 1. It does at every fifth occasion, as often a day as his VIP level allows.
Id factor(Player& player, Miracle miracle);

}  // namespace server::welfare
