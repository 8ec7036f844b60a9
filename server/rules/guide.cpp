#include "server/kit.h"

namespace server::guide {

void init(Rules& rules) {
    rules.on("guide.guide", [](Player& player) { player["user.guide"].update(player.request); });
}

}  // namespace server::guide
