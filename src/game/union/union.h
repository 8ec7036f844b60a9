// Unions of players.
#pragma once
#include "sornmvc/keys.h"

namespace game::union_ {

inline constexpr Command<> enterUnion{"game.union.UnionCommand.enterUnion"};

}  // namespace game::union_
