// The festival sale: steps for those who buy gold, single things, and gift packs.
#pragma once
#include "sornmvc/package.h"

namespace game::sale {

inline constexpr View<> doubleElevenView{"game.activity.DoubleElevenView"};

inline constexpr Command<Id> getActDeRwd{"game.activity.ActivityCommand.getActDeRwd"};  // claims a step
inline constexpr Command<Id> getActSingleBuy{"game.activity.ActivityCommand.getActSingleBuy"};
inline constexpr Command<Id> getActGiftBuy{"game.activity.ActivityCommand.getActGiftBuy"};

void init(Package& package);

}  // namespace game::sale
