/*
 * Registers the city's screen and the command into the palace, where a switch read at each call
 * chooses between two palaces.
 */
#include "game/city/city.h"
#include "game/city/city_view.h"
#include "game/palace/palace.h"
#include "game/palaceA/palaceA.h"
#include "gameui/switches.h"

namespace game::city {

void init(Package& package) {
    package.view<CityView>(cityView);
    package.command(enterPalace, [] {
        if (isSwitchedOn("palace_A")) palaceA::showPalaceLocationView();
        else palace::palaceView.show();
    });
}

}  // namespace game::city
