// The player's wives.
#pragma once
#include "sornmvc/keys.h"

namespace game::wife {

inline constexpr View<> wifeListView{"game.wife.WifeListView"};
inline constexpr Command<Id> wifeInfo{"game.wife.WifeCommand.wifeInfo"};
inline constexpr Command<Id> openXxoo{"game.wife.WifeCommand.openXxoo"};  // a visit to her
inline constexpr Command<Id> setNewWifeId{"game.wife.WifeCommand.setNewWifeId"};
inline constexpr Command<> showGetWifeView{"game.wife.WifeCommand.showGetWifeView"};  // presents that one

}  // namespace game::wife
