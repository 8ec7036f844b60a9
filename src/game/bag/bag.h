// What the player owns. So far it only tells what a thing is: `thingInfo` and `thingInfoView` stand in gameui/keys.h.
#pragma once
#include "gameui/keys.h"
#include "sornmvc/package.h"

namespace game::bag {

inline constexpr View<Thing> thingInfoListView{"game.bag.ThingInfoListView"};          // a pack and its contents
inline constexpr Command<Thing> thingInfoOther{"game.bag.BagCommand.thingInfoOther"};  // of what is no item

void init(Package& package);

}  // namespace game::bag
