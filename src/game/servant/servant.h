// The player's servants.
#pragma once
#include "sornmvc/keys.h"

namespace game::servant {

inline constexpr View<> servantView{"game.servant.ServantView"};
inline constexpr Command<Id> showServantDetail{"game.servant.ServantCommand.showServantDetail"};

}  // namespace game::servant
