// Tells the player of a feature that has opened, once he is back on the main screens, and takes him there.
#pragma once
#include "game/universe/universe.h"

namespace game::newFuncOpen {

inline constexpr View<> newFuncOpenView{"game.newFuncOpen.NewFuncOpenView"};  // of the first one that waits
inline constexpr Command<universe::SysFunc> goCmd{"game.newFuncOpen.NewFuncOpenCommand.goCmd"};

struct NewFuncOpenProxy : Proxy {
    std::map<Id, universe::SysFunc> tempIds;  // those that wait to be told, by their ids
    bool knowsVigour = false;  // until the server has told that of the wives, the first wife's tutorial does not wait

    void pushNewFuncId(const universe::SysFunc& func) { tempIds[func.row.id] = func; }
};

void init(Package& package);

}  // namespace game::newFuncOpen
