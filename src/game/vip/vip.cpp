#include "game/vip/vip.h"
#include "conf/vip.h"
#include "sc/player.h"

namespace game::vip {

const row::Vip& getVipConf() {
    const auto& levels = conf().vip;
    const Id highest = levels.rows().empty() ? 0 : levels.rows().back().vip;
    return levels[std::clamp<Id>(sc::user().user.vip, 0, highest)];
}

}  // namespace game::vip
