/*
 * Looks up the player's vip row, raising negative levels to 0.
 */
#include "game/vip/vip.h"
#include "conf/row_up_to.h"
#include "conf/vip.h"
#include "sc/player.h"

namespace game::vip {

const row::Vip& getVipConf() { return rowUpTo(conf().vip, std::max<Id>(0, sc::user().user.vip)); }

}  // namespace game::vip
