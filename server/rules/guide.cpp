#include "conf/wife.h"
#include "server/kit.h"

namespace server::guide {

/// Has he this name, one of his wives or a child?
static bool isInHisHouse(Player& player, const std::string& given) {
    const auto isHers = [&](const Spot& wife) { return conf().wife[wife["id"]].wname.ends_with(given); };
    const auto isItsOwn = [&](const Spot& child) { return child["name"].text().ends_with(given); };
    return player.user()["name"].text().ends_with(given) ||
           std::ranges::any_of(player["wife.wifeList"].rows(), isHers) ||
           std::ranges::any_of(player["son.sonList"].rows(), isItsOwn);
}

/// Who has a name keeps his family's, and so do his children. Nobody gets the same twice in a row, and as long as there
/// are others, none of his house.
static void drawName(Player& player) {
    constexpr std::size_t character = 3;  // bytes
    const Spot last = player.notes("guide.lastName");
    const std::string own = player.user()["name"].text();
    List names = player.data("guide.names").rows();
    std::erase_if(names, [before = last.text()](const Value& name) { return name.words("given") == before; });
    List free = names;
    std::erase_if(free, [&](const Value& name) { return isInHisHouse(player, name.words("given")); });
    const Value drawn = player.pick(free.empty() ? names : free);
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
