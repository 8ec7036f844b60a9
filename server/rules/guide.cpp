#include "server/kit.h"

namespace server::guide {

void init(Rules& rules) {
    rules.on("guide.setUinfo", [](Player& player) {
        if (player.text("name").empty()) refuse("请输入昵称");
    });
    rules.on("guide.guide", [](Player& player) { player["user.guide"].update(player.request); });
    rules.on("guide.guideUpguan", [](Player& player) {  // a lost save makes him ask again
        player.user()["level"] = std::max<Id>(player.user()["level"], 1);
    });
}

}  // namespace server::guide
