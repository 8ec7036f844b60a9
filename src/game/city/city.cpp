#include "game/city/city.h"

namespace game::city {

void init(Package&) {}

}  // namespace game::city
