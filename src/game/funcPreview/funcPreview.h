// What will open next in the game.
#pragma once
#include "game/universe/universe.h"

namespace game::funcPreview {

inline constexpr Command<> showFuncPreview{"game.funcPreview.FuncPreviewCommand.showFuncPreview"};

struct FuncPreviewProxy : Proxy {
    bool showHomeIcon = true;  // until the player has seen that everything is open

    const universe::SysFunc* getTopUnopenFunc() const;  // the next one; the first once all are open
};

}  // namespace game::funcPreview
