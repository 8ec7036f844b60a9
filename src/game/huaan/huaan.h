// The estate: stored collections of silver, food and soldiers, which the server refills.
#pragma once
#include "sc/household.h"
#include "sornmvc/package.h"

namespace game::huaan {

inline constexpr View<> huaanView{"game.huaan.HuaanView"};

inline constexpr Command<> showHuaanView{"game.huaan.HuaanCommand.showHuaanView"};  // asks for the counters first
inline constexpr Command<> huaan{"game.home.huaan"};                                // the same

inline constexpr Command<> jyCoin{"game.huaan.HuaanCommand.jyCoin"};
inline constexpr Command<> jyFood{"game.huaan.HuaanCommand.jyFood"};
inline constexpr Command<> jyArmy{"game.huaan.HuaanCommand.jyArmy"};
inline constexpr Command<> jyQzam{"game.huaan.HuaanCommand.jyQzam"};
inline constexpr Command<> oneKey{"game.huaan.HuaanCommand.oneKey"};  // all that is stored
/// Refills with tokens: 1 silver, 2 food, 3 soldiers.
inline constexpr Command<Id> reset{"game.huaan.HuaanCommand.reset"};

inline constexpr Id silver = 2, food = 3, soldiers = 4;  // as items, and in requests

/// The counters themselves are sc::jingYing().
struct HuaanProxy : Proxy {
    Signal<> upAwards;  // a collection has been granted: sc::msgwin(), its hits in sc::jingYing().win
};

void init(Package& package);

}  // namespace game::huaan
