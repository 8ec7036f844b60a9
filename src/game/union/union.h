// Unions of players.
#pragma once
#include "sornmvc/keys.h"

namespace game::union_ {

inline constexpr Command<> enterUnion{"game.union.UnionCommand.enterUnion"};
inline constexpr Command<std::string> enterUnionMenu{
    "game.union.UnionCommand.enterUnionMenu"};                    // and what to do there: "requestShopList", or nothing
inline constexpr View<> addUnionView{"game.union.AddUnionView"};  // for a player who has none
/// The name, and what pays for it: 0 gold, 1 the card.
inline constexpr Command<std::string, Id> modifyUnionName{"game.union.UnionCommand.modifyUnionName"};

}  // namespace game::union_
