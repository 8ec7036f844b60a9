// Placeholders in the replies: texts that begin with "$".
//
//     $now+60                      a minute from now, in seconds since 1970
//     $mid                         what the request says
//     $user.user.coin-$price       what the player has; a value that is not there counts as 0
//     $mail.mailList[mid].items    a row of the player's by its id
//     $mail.mailList-$mid          a list without that row
//     $1..6                        a throw of the dice
#pragma once
#include "engine/clock.h"
#include "engine/random.h"
#include "server/tree.h"

namespace server {

struct Scope {
    const Json& request;
    const Json& state;  // of the player
    std::int64_t now;
    engine::Random& random;
};

Json fill(const Json& pattern, const Scope& scope);

}  // namespace server
