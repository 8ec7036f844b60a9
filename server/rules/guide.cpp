#include "server/kit.h"

namespace server::guide {

/// Who has a name keeps his family's, and so do his children. Nobody gets his own, or the same twice in a row.
static void drawName(Player& player) {
    constexpr std::size_t character = 3;  // bytes
    const Spot last = player.notes("guide.lastName");
    const std::string own = player.user()["name"].text();
    List names = player.data("guide.names").rows();
    std::erase_if(names, [&, before = last.text()](const Value& name) {
        return name.words("given") == before || own.ends_with(name.words("given"));
    });
    const Value drawn = player.pick(names);
    last = drawn["given"];
    const bool hasFamily = own.size() > character && (own[0] & 0xf0) == 0xe0;
    const std::string family = hasFamily ? own.substr(0, character) : drawn.words("family");
    player["system.randname"].tell({{"name", family + drawn.words("given")}});
}

void init(Rules& rules) {
    rules.on("guide.randName", drawName);
    rules.on("guide.setUinfo", [](Player& player) { typed(player, "name", "请输入昵称"); });
    rules.on("guide.guide", [](Player& player) { player["user.guide"].update(player.request); });
    rules.on("guide.guideUpguan", [](Player& player) {  // a lost save makes him ask again
        player.user()["level"] = std::max<Id>(player.user()["level"], 1);
    });
}

}  // namespace server::guide
