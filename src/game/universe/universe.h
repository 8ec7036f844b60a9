// What opens in the game as the player rises, and advice when something is lacking.
#pragma once
#include "conf/conf.h"
#include "conf/iconOpen.h"
#include "sornmvc/package.h"

namespace game::universe {

inline constexpr Command<> dealSysFuncs{"game.universe.UniverseCommand.dealSysFuncs"};    // something may have opened
inline constexpr Command<> allDataLoaded{"game.universe.UniverseCommand.allDataLoaded"};  // the player is in the game

/// What was lacking. A reminder tells where to get it, and leads there.
enum Lack : Id {
    fightFailed,
    bidFailed,  // on the silk road
    moneyNotEnough,
    foodNotEnough,
    armyNotEnough,
    yanWuLingNotEnough,    // tokens of the drill ground
    mingWangNotEnough,     // fame
    juanZhouNotEnough,     // scrolls
    jueWeiItem1NotEnough,  // for the lower noble ranks
    jueWeiItem2NotEnough,  // and the higher ones
    zouzheNotEnough,       // memorials
};
inline constexpr Command<Id> showReminder{"game.universe.ReminderCommand.showReminder"};  // of a Lack, if it may
inline constexpr Command<Id> errorCode{"game.universe.ReminderCommand.errorCode"};  // of a refusal; it may mean a lack
inline constexpr View<Id> failedReminderView{"game.universe.FailedReminderView"};

/// What a feature waits for: the `type` of its row.
enum Condition : Id {
    always = 1,
    byRank,
    byChapter,
    byCourtHall,
    byWives,
    byAdults,
    byChildren,
    byServants,
    byMarried
};

/// A feature. Once open it stays so.
struct SysFunc {
    row::IconOpen row;
    bool isOpen = false;
    Id current = 0;  // how far the player is on the way to it
};

class UniverseProxy : public Proxy {
public:
    UniverseProxy();

    bool first = false;  // the first screen has been shown: what opens from now on is news to the player

    const std::vector<SysFunc>& sysFuncIds() const { return funcs_; }  // all open until the player's state has come
    const SysFunc* getFunc(Id building) const;                         // the number of its building or button
    const SysFunc* getFuncVOWithTypeAndParam(Id type, Id param) const;
    bool isOpen(Id building) const;
    const SysFunc* getClosed(Id building) const;  // of the capital; one that nobody has a word about is open

    void dealSysFuncs();
    void funcSwitchDeal();  // forgets what the server has switched off

private:
    void mergeConf();

    std::vector<SysFunc> funcs_;
    bool isBuilt_ = false;  // from the table
};

void init(Package& package);

}  // namespace game::universe
