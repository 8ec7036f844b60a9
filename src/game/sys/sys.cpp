#include "game/sys/sys.h"
#include <optional>
#include "game/player/player.h"
#include "game/popups/popups.h"
#include "sc/system.h"
#include "sornmvc/popup.h"
#include "start/http_net.h"

namespace game::sys {

/// The group of servers where a player is at home; none before the servers have said so.
static std::optional<Id> groupOf(Id uid) {
    std::optional<Id> group;
    for (const auto& server : sc::system().server_info)
        if (server.id == player::PlayerProxy::getArea(uid)) group = server.he;  // of two records the later counts
    return group;
}

bool SysProxy::isSameArea(Id uid) const { return groupOf(sc::user().user.uid) == groupOf(uid); }

void init(Package& package) {
    package.bind(sc::system().randname.name, [](const auto& name) { proxy<SysProxy>().upName(name); });
    auto& net = proxy<HttpNet>();
    net.listen(net.fail, [](const auto& repeat) {
        proxy<PopupProxy>().asksToReconnect = true;
        const auto again = [repeat] {
            proxy<PopupProxy>().asksToReconnect = false;
            repeat();
        };
        popups::urgentPopup(lang("common.reconnect"), {{lang("common.sure"), again}});
    });
}

}  // namespace game::sys
