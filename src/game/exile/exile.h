// Exile: servants are sent on a long journey, each in a cart, and are of no use until they are called back.
#pragma once
#include <optional>
#include "sc/offices.h"
#include "sornmvc/package.h"

namespace game::exile {

inline constexpr View<> exileView{"game.exile.ExileView"};
inline constexpr View<Id> exileServantChooseView{"game.exile.ExileServantChooseView"};  // for a seat; they count from 1

inline constexpr Command<> getExileInfo{"game.exile.ExileCommand.getExileInfo"};  // and opens it
inline constexpr Command<> showExileView{"game.exile.ExileCommand.showExileView"};
inline constexpr Command<Id> showExileServantChooseView{"game.exile.ExileCommand.showExileServantChooseView"};

// These ask first.
struct Journey {
    Id servant = 0, seat = 0;
    std::function<void()> begun = [] {};
};
inline constexpr Command<Journey> banish{"game.exile.ExileCommand.banish"};
inline constexpr Command<Id> recall{"game.exile.ExileCommand.recall"};  // whoever has this seat
inline constexpr Command<> plusSeats{"game.exile.ExileCommand.plusSeats"};

struct ExileProxy : Proxy {
    static std::optional<std::int64_t> getNeedCash();  // gold for one more seat; none without a list of prices
};

void init(Package& package);

}  // namespace game::exile
