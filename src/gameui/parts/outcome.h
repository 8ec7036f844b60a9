// Who stands behind the title of a result, in the group "who" of its layout: whoever has won laughs, whoever has lost
// sulks, and a beaten foe waves his white flag.
//
//     showResult({.picture = "Image_kill", .who = beatenFoe(boss.picture)});
#pragma once
#include <functional>
#include "gameui/node.h"
#include "sornmvc/keys.h"

using Outcome = std::function<void(const Node& who)>;

Outcome ownOutcome(bool hasWon);
Outcome servantOutcome(Id servant, Id dress, bool hasWon);
Outcome beatenFoe(const std::string& picture);  // that in which he has fought

std::string beatenPicture(const std::string& picture);  // the same one, if he has none
