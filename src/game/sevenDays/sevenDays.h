// Seven days with a gift each. The server says which day may be claimed.
#pragma once
#include "gameui/parts/rules.h"
#include "gameui/things.h"
#include "sornmvc/package.h"

namespace game::sevenDays {

inline constexpr View<> sevenDaysView{"game.sevenDays.SevenDaysView"};
inline constexpr Command<> showView{"game.sevenDays.SevenDaysCommand.showView"};
inline constexpr Command<Id> sign{"game.sevenDays.SevenDaysCommand.sign"};  // claims a day

struct Day {
    Id day = 0;  // from 1
    Claim state = Claim::locked;
    std::vector<Reward> items{};
};
std::vector<Day> allDays();

void init(Package& package);

}  // namespace game::sevenDays
