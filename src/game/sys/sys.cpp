#include "game/sys/sys.h"
#include <optional>
#include "game/player/player.h"
#include "game/popups/popups.h"
#include "gameui/keys.h"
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

/// Who has tried twice may also go on without it, as if the server had refused.
static void askToReconnect(const HttpNet::Question& lost) {
    int& open = proxy<PopupProxy>().reconnects;
    const auto answered = [&open](const auto& call) {
        return [&open, call] {
            --open;
            call();
        };
    };
    const auto again = answered([lost] { proxy<HttpNet>().load(lost); });
    const auto giveUp = answered([lost] { lost.answer(HttpNet::givenUp); });
    ++open;
    const bool isHopeless = lost.failures > 1;
    popups::urgentPopup(lang("common.reconnect"),
                        isHopeless ? sureOrCancel(again, giveUp) : Buttons{{lang("common.sure"), again}});
}

void init(Package& package) {
    package.bind(sc::system().randname.name, [](const auto& name) { proxy<SysProxy>().upName(name); });
    auto& net = proxy<HttpNet>();
    net.listen(net.fail, askToReconnect);
}

}  // namespace game::sys
