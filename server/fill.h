// Placeholders in server/replies: texts that begin with "$". One that cannot be read is a complaint.
//
//     $now+60            a minute from now, in seconds since 1970; $today is the last midnight
//     $mid               what the request says
//     $user.user.coin-1  what the player has
//     $1..6              a throw of the dice
#pragma once
#include "server/player.h"
#include "server/schema.h"

namespace server {

Json fill(const Json& pattern, Player& player, const Log& complain);

}  // namespace server
