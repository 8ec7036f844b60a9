#include "game/package/package.h"
#include "game/bag/bag.h"
#include "game/guide/guide.h"
#include "gameui/alternate_layouts.h"
#include "sornmvc/config.h"
#include "sornmvc/text.h"

namespace game::package {

namespace {
struct Screens {
    View<Id> createRole, bag;
};
}  // namespace

/// None for a number that names no set. What is no number counts as 0, and so does a set that is not packaged.
static std::optional<Screens> screens() {
    double skin = 0;
    if (!fromText(config().checkSkin, skin) || skin == 0) return Screens{guide::createRoleView, bag::bagView};
    if (skin >= 1 && alternateLayout("sign") == "sign") return Screens{guide::createRoleView, bag::bagView};
    if (skin == 1) return Screens{createRoleView, bagView};
    if (skin > 1) return Screens{createRoleView1, bagView1};
    return std::nullopt;
}

void init(Package& package) {
    package.command(showCreateRoleView, [](Id mode) {
        if (const auto chosen = screens()) chosen->createRole.show(mode);
    });
    package.command(hideCreateRoleView, [] {
        if (const auto chosen = screens()) chosen->createRole.hide();
    });
    package.command(showBagView, [](Id page) {
        if (const auto chosen = screens()) chosen->bag.show(page);
    });
}

}  // namespace game::package
