// The advisor and the affairs that he brings: each has two choices, one for an item and one for merit.
#pragma once
#include "conf/tables.h"
#include "sornmvc/package.h"

namespace game::shiye {

inline constexpr View<> shiyeView{"game.shiye.ShiyeView"};

inline constexpr Command<> first{"game.shiye.ShiyeCommand.first"};
inline constexpr Command<> second{"game.shiye.ShiyeCommand.second"};
inline constexpr Command<> usezwl{"game.shiye.ShiyeCommand.usezwl"};  // more affairs for writs

inline constexpr Id writ = 121;  // the item

struct Affair {
    const row::Zw* matter;
    Id itemid = 0, count = 0;  // what the first choice brings
};

/// How many are pending, and when the next one comes, is sc::jingYing().exp.cd.
struct ShiyeProxy : Proxy {
    Signal<Id> doAction;  // this choice has been granted, 1 or 2

    static Affair getExpInfo();                // the one that is next
    static const row::Officer& officerConf();  // of the player's rank
};

void init(Package& package);

}  // namespace game::shiye
