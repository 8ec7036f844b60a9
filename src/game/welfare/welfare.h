// Gifts for coming back, for cards and for ranks.
#pragma once
#include "sornmvc/keys.h"

namespace game::welfare {

inline constexpr View<> welfareView{"game.welfare.WelfareView"};
inline constexpr Command<Id> openCardView{"game.welfare.WelfareCommand.openCardView"};  // 1 the month's, 2 the year's
inline constexpr Command<> openFirstView{"game.welfare.WelfareCommand.openFirstView"};  // the gift for a first purchase
inline constexpr Command<> openVipGift{"game.welfare.WelfareCommand.openVipGift"};  // the hub, at the lowest that waits
inline constexpr Command<> isGetGuanqun{
    "game.welfare.WelfareCommand.isGetGuanqun"};  // he has the servant of the players' group

}  // namespace game::welfare
