// The estate: silver, grain and soldiers.
#pragma once
#include "sornmvc/keys.h"

namespace game::huaan {

inline constexpr Command<> showHuaanView{"game.huaan.HuaanCommand.showHuaanView"};
inline constexpr View<> huaanView{"game.huaan.HuaanView"};

}  // namespace game::huaan
