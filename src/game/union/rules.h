// What the union's screens work out from the state and the tables.
#pragma once
#include "game/union/union.h"

namespace game::union_ {

// The union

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

}  // namespace game::union_
