// What will open next in the game.
#pragma once
#include "sornmvc/keys.h"

namespace game::funcPreview {

inline constexpr Command<> showFuncPreview{"game.funcPreview.FuncPreviewCommand.showFuncPreview"};

}  // namespace game::funcPreview
