// What opens in the game as the player rises, and advice when something is lacking.
#pragma once
#include "conf/conf.h"
#include "sornmvc/package.h"

namespace game::universe {

inline constexpr Command<> dealSysFuncs{"game.universe.UniverseCommand.dealSysFuncs"};    // something may have opened
inline constexpr Command<> allDataLoaded{"game.universe.UniverseCommand.allDataLoaded"};  // the player is in the game
inline constexpr Command<Id> errorCode{"game.universe.ReminderCommand.errorCode"};  // of a refusal; it may have advice

/// A feature. Once open it stays so.
struct SysFunc {
    row::IconOpen row;
    bool isOpen = false;
    Id current = 0;  // how far the player is on the way to it
};

class UniverseProxy : public Proxy {
public:
    const std::vector<SysFunc>& sysFuncIds() const { return funcs_; }  // none before the player's state has come
    const SysFunc* getFunc(Id building) const;                         // the number of its building or button
    const SysFunc* getFuncVOWithTypeAndParam(Id type, Id param) const;
    bool isOpen(Id building) const;

    void dealSysFuncs();
    void funcSwitchDeal();  // forgets what the server has switched off

private:
    void mergeConf();

    std::vector<SysFunc> funcs_;
};

void init(Package& package);

}  // namespace game::universe
