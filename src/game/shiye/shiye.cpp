/*
 * Sends the player's two choices and the use of writs to the server. Both choices share one
 * request that differs in its number, 1 or 2, and doAction then tells the open view which one was
 * granted. What is pending stays in sc::jingYing().exp, whose binding feeds both the clock and the
 * mark at home.
 */
#include "game/shiye/shiye.h"
#include <algorithm>
#include "conf/conf.h"
#include "conf/player.h"
#include "conf/zw.h"
#include "cs/user.h"
#include "game/bag/bag.h"
#include "game/home/home.h"
#include "game/shiye/shiye_view.h"
#include "game/time/time.h"
#include "gameui/keys.h"
#include "gameui/names.h"
#include "gameui/parts/count_picker.h"

namespace game::shiye {

Affair ShiyeProxy::getExpInfo() {
    const auto& affair = sc::jingYing().exp;
    // A type or item id below 1 counts as 1, so that the tables are asked for row 1 when no affair
    // has been set.
    return {&conf().zw[std::max<Id>(affair.type, 1)], std::max<Id>(affair.itemid, 1), affair.count};
}

const row::Officer& ShiyeProxy::officerConf() { return officeOf(sc::user().user.level); }

static void choose(Id choice) {
    const auto celebrate = [choice] {
        proxy<ShiyeProxy>().doAction(choice);
        dropAwards();  // the screen shows them itself
    };
    newCS(cs::user::zhengWu{.act = choice}).then(celebrate).send();
}

static void useWrits() {
    // One use takes at most the rank's max_zw and no more than 100: a max_zw of 40 gives 40, one
    // of 130 gives 100.
    useSome({.item = writ,
             .owned = bag::owned(writ),
             .askFrom = 2,
             .most = std::min<Id>(ShiyeProxy::officerConf().max_zw, 100),
             .use = [](Id count) { newCS(cs::user::zhengWuLing{.num = count}).then(floatAwards).send(); }});
}

void init(Package& package) {
    package.view<ShiyeView>(shiyeView);
    package.command(first, [] { choose(1); });
    package.command(second, [] { choose(2); });
    package.command(usezwl, useWrits);
    package.bind(sc::jingYing().exp, [](const auto& affair) {
        proxy<time::TimeProxy>().checkTime(affair.cd);
        home::setIsCan("shiye", affair.cd.num > 0);
    });
}

}  // namespace game::shiye
