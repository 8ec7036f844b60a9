// What the union's screens work out from the state and the tables.
#pragma once
#include "game/union/union.h"
#include "gameui/parts/rules.h"
#include "sc/event_hubs.h"

namespace game::union_ {

inline constexpr Id goldQuota = 51;  // a counter of the union, spent before the player's gold

// The union

const wire::SClubInfo& ownUnion();                                    // an empty record without one
Id fibExp(Id level);                                                  // the experience of all levels below
bool isManager();                                                     // the player is the leader or a deputy
std::string leaderOf(const std::vector<wire::membersInfo>& members);  // his name
std::string headCount(std::size_t members, Id level);                 // 成员：18/26

/// What anybody may know of a union.
struct Profile {
    std::string name{}, qq{}, outmsg{};
    Id level = 0, exp = 0, fund = 0, power = 0;
    std::vector<wire::membersInfo> members{};
};
Profile profileOf(const wire::SClubInfo& club);  // its power is that of all members
Profile profileOf(const wire::SClubList& club);

// Its logs

std::string getUnionLog(const wire::SclubLog& entry);  // empty for what the client cannot tell
std::string shortened(const std::string& entry);       // for the strip

// Its bosses

inline constexpr Id eliteBoss = 14;
inline constexpr Id alive = 1, killed = 2, escaped = 3;

std::vector<row::UnionBoss> bossesInReach();  // by the union's level; never the elite boss
bool getEliteIsOpen();                        // the union may have it
bool isOpenHd(Id boss);                       // the elite boss of this id is there
bool mayReopen(Id boss);
double healthLeft(Id left, Id full);  // percent, raised to the next hundredth
Id goldLeftToday();                   // below the daily cap

// Its works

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

// Its recharge event

inline constexpr int chargeDays = 5;
wire::BHCZHDClub chargeOf(Id day);  // with those who gave most at the front
std::vector<wire::Shdrwd1> tiersOf(Id day);
Claim tierState(Id day, const wire::Shdrwd1& tier);  // locked: he may still recharge for it
bool hasNews(Id day);

}  // namespace game::union_
