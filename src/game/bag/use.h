// What happens when an item is used.
#pragma once
#include "game/bag/bag.h"

namespace game::bag {

void useItem(Id item);  // by itself, or it asks for whom
void giveToServant(const Gift& gift);
void giveToWife(const Gift& gift);

}  // namespace game::bag
