// What will open next in the game.
#pragma once
#include "game/universe/universe.h"

namespace game::funcPreview {

inline constexpr View<> funcPreviewView{"game.funcPreview.FuncPreviewView"};
inline constexpr Command<> showFuncPreview{"game.funcPreview.FuncPreviewCommand.showFuncPreview"};

struct FuncPreviewProxy : Proxy {
    bool showHomeIcon = true;  // until the player has seen that everything is open

    std::vector<universe::SysFunc> getFuncList() const;         // the closed ones first, in the order of their coming
    std::optional<universe::SysFunc> getTopUnopenFunc() const;  // the next one; the first once all are open
    bool isAllOpen() const;
};

void init(Package& package);

}  // namespace game::funcPreview
