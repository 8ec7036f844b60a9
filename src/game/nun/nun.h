// The nunnery: wives stay on its seats for a term, away from the household. Seats count from 1.
#pragma once
#include <optional>
#include "sc/family.h"
#include "sornmvc/package.h"

namespace game::nun {

inline constexpr View<> nunView{"game.nun.NunView"};
inline constexpr View<Id> nunChooseView{"game.nun.NunChooseView"};  // who shall have this seat?

inline constexpr Command<> showNunView{"game.nun.NunCommand.showNunView"};
inline constexpr Command<Id> showNunChooseView{"game.nun.NunCommand.showNunChooseView"};

// These ask first, unless it is free.
struct Stay {
    Id seat = 0, wife = 0;
    std::function<void()> begun{};
};
inline constexpr Command<Stay> exileWife{"game.nun.NunCommand.exileWife"};
inline constexpr Command<Id> recall{"game.nun.NunCommand.recall"};  // whoever has this seat
inline constexpr Command<> plusSeats{"game.nun.NunCommand.plusSeats"};

/// The seats themselves are sc::wife().banishList.
struct NunProxy : Proxy {
    static std::optional<std::int64_t> getNeedCash();  // gold for one more seat; none without a price list
};

void init(Package& package);

}  // namespace game::nun
