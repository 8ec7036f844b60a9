// What the levels of the players' club allow. All of them are conf().vip.rows().
#pragma once
#include "conf/conf.h"

namespace game::vip {

/// What the player's own level allows. One above the table has what its last row says.
const row::Vip& getVipConf();

}  // namespace game::vip
