/*
 * Tells a player the terms of a VIP service and lets him put its entry out of sight for a week or
 * for good. Hiding notes an end time, and one check against it removes the activity at once, at
 * login and on each new day.
 */
#include "server/kit.h"

namespace server::nobleVIP {

constexpr Id event = 334;

static void showService(Player& player) {
    const Id paid = player.user()["cashbuy"];
    Value service = player.data("nobleVIP.set");
    if (paid >= service.whole("recharge")) service = service.with({{"notice", player.data("nobleVIP.welcome")}});
    const Value cfg{{"info", player.info(event).with({{"pindex", 1}}).loose()}, {"set", service}};
    player["viphuodong.service"].tell({{"recharge", paid}, {"cfg", cfg}});
}

static void keepHidden(Player& player) {
    if (Id(player.notes("nobleVIP.hiddenUntil")) > player.now() && player.activity(event))
        player.activity(event).remove();
}

static void hide(Player& player) {
    constexpr Id forGood = 2;
    // Type 2 hides it for 36500 days, about a century, and any other type for 7.
    player.notes("nobleVIP.hiddenUntil") = player.now() + (player.arg("type") == forGood ? 36500 : 7) * day;
    keepHidden(player);
}

void init(Rules& rules) {
    rules.activity({.id = event, .type = 28, .title = "贵宾服务"});
    rules.on("huodong.hd334Info", showService);
    rules.on("huodong.hd334SetHide", hide);
    rules.onLogin(keepHidden);
    rules.onNewDay(keepHidden);
}

}  // namespace server::nobleVIP
