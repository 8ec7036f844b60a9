// The prison.
#pragma once
#include "sornmvc/keys.h"

namespace game::cell {

inline constexpr Command<> showCellView{"game.cell.CellCommand.showCellView"};

}  // namespace game::cell
