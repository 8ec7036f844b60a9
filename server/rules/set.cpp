// Gift codes: any word is one, and counts once. The first brings whom the welfare page announces.
#include "server/kit.h"

namespace server::set {

static void exchange(Player& player) {
    const std::string code = typed(player, "key", "请输入礼包码");
    const auto used = player.notes("set.codes").rows();
    if (std::ranges::any_of(used, [&](const Spot& row) { return row["code"].text() == code; })) refuse("礼包码已使用");
    player.notes("set.codes").append({{"code", code}});
    if (!used.empty()) return player.grant({{gold, 88}, {silver, 6666}});
    const Spot promised = player["fuli.wxqq.wx"];
    player.grant(promised["items"]);
    player.grant(promised["host"]);
}

void init(Rules& rules) { rules.on("recode.exchange", exchange); }

}  // namespace server::set
