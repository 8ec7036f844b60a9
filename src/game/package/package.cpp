#include "game/package/package.h"
#include "game/bag/bag.h"
#include "sornmvc/config.h"

namespace game::package {

void init(Package& package) {
    package.command(showBagView, [](Id page) {
        const auto skin = reviewSkin();
        (skin > 1 ? bagView1 : skin == 1 ? bagView : bag::bagView).show(page);
    });
}

}  // namespace game::package
