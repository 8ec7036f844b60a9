// Rankings.
#pragma once
#include "sornmvc/keys.h"

namespace game::rank {

enum class Card {
    plain,
    withFeast,  // it offers the way to his banquet
    cross,      // of somebody from another server: without his stage
};
inline constexpr Command<Id, Card> showRoleView{"game.rank.RankCommand.showRoleView"};  // the player with this uid
inline constexpr View<> mainRankView{"game.rank.MainRankView"};
inline constexpr Command<> showLocalView{"game.rank.RankCommand.showLocalView"};  // those of the player's own server

}  // namespace game::rank
