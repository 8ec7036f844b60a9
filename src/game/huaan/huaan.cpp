/*
 * Turns the estate's commands into server requests. The counters come back in sc::jingYing(),
 * which the dialog draws from and which also drives home::setIsCan. A granted collection is
 * announced through HuaanProxy::upAwards, on which the dialog plays it. init ties this together
 * and puts the three counters on the shared clock.
 */
#include "game/huaan/huaan.h"
#include <algorithm>
#include "cs/user.h"
#include "game/bag/bag.h"
#include "game/guide/guide.h"
#include "game/home/home.h"
#include "game/huaan/huaan_view.h"
#include "game/time/time.h"
#include "gameui/keys.h"
#include "gameui/parts/count_picker.h"

namespace game::huaan {

static void open() {
    const auto show = [] {
        huaanView.show();
        guide::goStep();
    };
    newCS(cs::user::refjingying{}).then(show).send();
}

// Shared by the collecting commands. The signal goes out once the reply is in, so the dialog finds
// the gains in sc::msgwin() and the hits in sc::jingYing().win.
static void collect(const cs::Action& action) {
    const auto celebrate = [] {
        getsomething();
        proxy<HuaanProxy>().upAwards();
        dropAwards();  // the estate shows them itself
        guide::goStep();
    };
    newCS(action).take(sc::jingYing().win).take(sc::msgwin()).then(celebrate).send();
}

static void refill(Id row) {
    constexpr Id levyToken = 122;
    // Rows count from 1 but the requests use the resource ids from 2, so row 3 asks for jyid 4,
    // soldiers.
    useSome({.item = levyToken,
             .owned = bag::owned(levyToken),
             .askFrom = 2,
             .most = std::min<Id>(sc::jingYing().coin.max, 100),  // silver's serves all three
             .use = [row](Id count) { newCS(cs::user::jingYingLing{.num = count, .jyid = row + 1}).send(); }});
}

/// The three counters share a label, of which the clock keeps only the earliest end. Once that is over, the next
/// counts.
static void handOverLaterEnds() {
    auto& clock = proxy<time::TimeProxy>();
    const auto& estate = sc::jingYing();
    // A counter whose end is past is left out, or it would hold the label again; an end equal to
    // the present second still counts.
    for (const auto* counter : {&estate.coin, &estate.food, &estate.army})
        if (counter->next >= clock.getTime()) clock.checkTime(*counter);
}

void init(Package& package) {
    package.view<HuaanView>(huaanView);
    package.command(showHuaanView, open);
    package.command(huaan, open);
    package.command(jyCoin, [] { collect(cs::user::jingYing{.jyid = silver}); });
    package.command(jyFood, [] { collect(cs::user::jingYing{.jyid = food}); });
    package.command(jyArmy, [] { collect(cs::user::jingYing{.jyid = soldiers}); });
    package.command(jyQzam, [] { collect(cs::user::qzam{}); });
    package.command(oneKey, [] { collect(cs::user::jingYingAll{}); });
    package.command(reset, refill);

    const auto& estate = sc::jingYing();
    package.bind(estate,
                 [](const auto& now) { home::setIsCan("huaan", now.coin.num + now.food.num + now.army.num > 0); });
    for (const auto* counter : {&estate.coin, &estate.food, &estate.army}) time::addTime(package, *counter);
    proxy<HuaanProxy>().listen(proxy<time::TimeProxy>().upTime["jingying"], handOverLaterEnds);
}

}  // namespace game::huaan
