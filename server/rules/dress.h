// What an outfit does for its servant.
#pragma once
#include "server/kit.h"

namespace server::dress {

void strengthenAuras(const Spot& servant, const row::ServantDress& outfit);

}  // namespace server::dress
