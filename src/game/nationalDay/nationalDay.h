// The National Day, with its rites and its parade.
#pragma once
#include "sornmvc/keys.h"

namespace game::nationalDay {

/// Whether it is entered from the list of events, and whether it is shown already and only asks for its news.
inline constexpr Command<bool, bool> showParadeArmy{"game.nationalDay.NationalDayCommand.showParadeArmy"};

}  // namespace game::nationalDay
