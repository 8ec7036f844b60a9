// Trade along the silk road.
#pragma once
#include "sornmvc/keys.h"

namespace game::trade {

inline constexpr Command<> showTradeView{"game.trade.TradeCommand.showTradeView"};

}  // namespace game::trade
