// The union's works: its members send their servants to the buildings, and a finished one pays gold quota.
#pragma once
#include "conf/conf.h"
#include "conf/union.h"
#include "gameui/parts/rules.h"
#include "sc/union.h"
#include "sornmvc/package.h"

namespace game::unionWorks {

// The id is that of a building.
inline constexpr View<> houseHoldView{"game.union.HouseHoldView"};  // the map
inline constexpr View<Id> houseHoldDetailView{"game.union.HouseHoldDetailView"};
inline constexpr View<Id> houseHoldMakeView{"game.union.HouseHoldMakeView"};  // its site
inline constexpr View<Id> houseHoldRecordView{"game.union.HouseHoldRecordView"};
inline constexpr View<> houseHoldAchievementView{"game.union.HouseHoldAchievementView"};
inline constexpr View<Id> houseHoldGetSuccView{"game.union.HouseHoldGetSuccView"};

/// Asks how far the works are. Then the servant goes to a building that still needs him; with 0 and 0 the map opens.
inline constexpr Command<Id, Id> sendHouseHoldInfo{"game.union.UnionCommand.sendHouseHoldInfo"};
inline constexpr Command<Id, Id> sendHouseHoldMake{"game.union.UnionCommand.sendHouseHoldMake"};
inline constexpr Command<bool> sendHouseHoldCjInfo{"game.union.UnionCommand.sendHouseHoldCjInfo"};  // true: and show it
inline constexpr Command<Id> sendHouseHoldReward{"game.union.UnionCommand.sendHouseHoldReward"};
inline constexpr Command<Id> sendHouseHoldRankInfo{"game.union.UnionCommand.sendHouseHoldRankInfo"};
inline constexpr Command<Id> recoveryServantWin{"game.union.UnionCommand.recoveryServantWin"};  // a servant; asks first
inline constexpr Command<> playMake{"game.union.UnionCommand.playMake"};                        // a hammer's sound

struct Building : row::HouseHold {
    Id curhp = 0;  // the work that is done
    bool isDone() const { return curhp >= hp; }
    double percent() const { return isDone() ? 100 : ::percent(curhp, hp); }
};
std::vector<Building> getHouseInfo();              // those that take part
Building getSingleHouseInfo(Id id);                // any other has the id 0, and counts as done
std::string getPropText(std::string_view nature);  // 武力 for "e1"
Claim achievementOf(Id building);
bool hasReward();

struct Worker {
    Id id = 0, value = 0;  // of the attribute that the building needs
    FightState state{};
    bool isUsed() const { return state.h == 0 && (state.f == 1 || state.f == 2); }
    bool canRecover() const { return state.h == 0 && state.f == 1; }
};

std::vector<Worker> sortServant(std::string_view nature);  // those who can work come first
/// The one at this position, from 1, or the nearest before him who is not used. None: 0.
Id selectServant(const std::vector<Worker>& workers, Id position);

struct UnionWorksProxy : Proxy {
    Signal<> initServant, gotoItem;  // the servants may be sent again; the strip moves on to the next one

    bool isWeakestFirst = false;  // the order of the servants
    Id heroIndex = 1;             // the chosen one among them, from 1
};

void init(Package& package);

}  // namespace game::unionWorks
