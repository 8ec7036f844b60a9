// The game server's work for one player: making him, letting time pass, answering.
#pragma once
#include "server/player.h"
#include "server/store.h"

namespace server {

/// Gives him the shares that he lacks: all of them, or those of features that are newer than he.
void bringUp(Store& store, Id uid, bool isVeteran);

/// The reply to whatever the work does or refuses. Days and countdowns that have ended come first.
Json serve(Store& store, engine::Random& random, const std::function<void(Player& player)>& work);

}  // namespace server
