// Selling for gold, in the shop and at its sales.
#pragma once
#include "server/kit.h"

namespace server::shop {

/// Of the offer that the request names; `goods` is its member with the things.
void sell(Player& player, const Spot& offers, const char* goods);

}  // namespace server::shop
