// The union's recharge event: the more members recharge on a day, the more each of them may claim.
#pragma once
#include "gameui/parts/rules.h"
#include "sc/event_hubs.h"
#include "sornmvc/package.h"

namespace game::unionCharge {

inline constexpr View<> unionChargeView{"game.union.charge.UnionChargeView"};

inline constexpr Command<> requestUnionCharge{"game.union.UnionCommand.CS_requestUnionCharge"};  // and opens it
inline constexpr Command<> showUnionChargeView{"game.union.UnionCommand.showUnionChargeView"};
inline constexpr Command<Id, Id> requestReceivRwd{"game.union.UnionCommand.CS_requestReceivRwd"};  // tier and day

inline constexpr int days = 5;

/// The event is sc::bhczhuodong(). Its days count from 1.
struct UnionChargeProxy : Proxy {
    bool hasChargeEvent = false;  // it has arrived, and he has not left the union since
    bool isNewest = false;        // nor has the list of events told of it later
};

wire::BHCZHDClub chargeOf(Id day);  // with those who gave most at the front
std::vector<wire::Shdrwd1> tiersOf(Id day);
Claim tierState(Id day, const wire::Shdrwd1& tier);  // locked: he may still recharge for it
bool hasNews(Id day);
bool hasNews();  // on any day

void init(Package& package);

}  // namespace game::unionCharge
