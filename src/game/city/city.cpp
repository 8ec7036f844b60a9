#include "game/city/city.h"
#include "game/city/city_view.h"

namespace game::city {

void init(Package& package) { package.view<CityView>(cityView); }

}  // namespace game::city
