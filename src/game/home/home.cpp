#include "game/home/home.h"
#include "game/home/home_view.h"

namespace game::home {

void init(Package& package) { package.view<HomeView>(homeView); }

}  // namespace game::home
