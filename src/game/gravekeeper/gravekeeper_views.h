// What the screens of the tomb raid share.
#pragma once
#include "game/gravekeeper/gravekeeper.h"
#include "gameui/node.h"
#include "gameui/pictures.h"
#include "gameui/things.h"

namespace game::gravekeeper {

inline constexpr ArtPaths getFightingBoss{"gravekeeper/bossicon/*.png"};  // tomb boss icon

void addBoardViews(Package& package);  // the gate, the board, the chooser of layers
void addCellViews(Package& package);   // bosses and chests
void addPrizeViews(Package& package);  // tiers, rankings, the shop

void tellsInTombLook(const Node& icon, const Reward& reward);  // a tap on the icon opens our own details

}  // namespace game::gravekeeper
