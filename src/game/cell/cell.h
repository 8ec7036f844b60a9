// The prison: those caught in the campaign are brought to reason one after the other, for prestige.
#pragma once
#include "sc/household.h"
#include "sornmvc/package.h"

namespace game::cell {

inline constexpr View<> cellView{"game.cell.CellView"};
inline constexpr View<Id> cellDetailView{"game.cell.CellDetailView"};
inline constexpr View<Id, bool> prisonerView{"game.cell.PrisonerView"};  // true: just caught; false: he is brought in

inline constexpr Command<> showCellView{"game.cell.CellCommand.showCellView"};
inline constexpr Command<> showPrisonerView{"game.cell.CellCommand.showPrisonerView"};  // if the current one is new
inline constexpr Command<Id> showCellDetailView{"game.cell.CellCommand.showCellDetailView"};
inline constexpr Command<Id> punish{"game.cell.CellCommand.punish"};  // 0: once, 1: one key
inline constexpr Command<> punishSound{"game.cell.punish"};

/// The prison itself is sc::laofang(). Prisoners count from 1.
struct CellProxy : Proxy {
    Signal<> doAction;  // a punishment has been granted

    static Id nowId() { return sc::laofang().laofang.da; }
    static Id hitCnt() { return sc::laofang().laofang.hit; }           // of the current one
    static Id prisonerCnt() { return sc::laofang().laofang.kaifang; }  // that are open
    static bool areAllFinished() { return nowId() > prisonerCnt(); }
};

void init(Package& package);

}  // namespace game::cell
