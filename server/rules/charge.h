// What the rules of the gifts and of the events hear of a payment.
#pragma once
#include "server/value.h"

namespace server::charge {

inline constexpr Id goldForAYuan = 10;
/// What the long-time player has paid since his events began yesterday. Each that counts it says the same.
inline constexpr Id yuanYesterday = 300, yuanToday = 60, yuanSoFar = yuanYesterday + yuanToday;
inline constexpr Id goldSpentToday = 680;                // by him
inline constexpr const char* recharged = "recharged";    // a deed; its count is the gold that was paid for
inline constexpr const char* cardBought = "cardBought";  // the same; 1 the month's card, 2 the year's

}  // namespace server::charge
