/*
 * Binds the city visits' views and commands, and sends their requests to the server. A ride runs
 * from `find` to ride(), whose reply is stored in the proxy's `win`; a signal then lets the map
 * play its part, which ends in showAimView and so in showOutcome(). The dialogs read `win`
 * themselves, so it has to be filled before the signal goes out.
 */
#include "game/look/look.h"
#include "cs/user.h"
#include "cs/xunfang.h"
#include "game/guide/guide.h"
#include "game/look/look_view.h"
#include "game/look/people_views.h"
#include "game/look/relief_view.h"
#include "game/player/player.h"
#include "game/time/time.h"
#include "gameui/keys.h"
#include "sc/player.h"

namespace game::look {

static LookProxy& rides() { return proxy<LookProxy>(); }

std::vector<row::Look> getPeopleByBuildId(Id building) {
    auto people = conf().look.rows();
    std::erase_if(people, [building](const auto& person) { return person.build != building; });
    return people;
}

static void enter() {
    constexpr Id fromRank = 3;
    if (sc::user().user.level < fromRank) return tip(lang("look.noopen"));
    const auto open = [] {
        player::enterFeature(lookView);
        guide::hideNewFuncGuide();
    };
    newCS(cs::user::refxunfang{}).then(open).send();
}

static void ride() {
    // The mode is copied when the request is made. Ticking the box while the reply is under way
    // therefore can't raise the signal of the other mode.
    const auto arrived = [isOneKey = rides().oneKeyLook](const wire::XunFangWin& brought) {
        rides().win = brought.xfAll;
        // A reply without rides raises no signal and no sound, so the map's handlers may read the
        // first ride unchecked.
        if (rides().win.empty()) return;
        if (isOneKey) rides().oneKeyFind();
        else rides().findHd();
        findHouse();
    };
    newCS(cs::xunfang::xunfan{.type = rides().oneKeyLook ? 1 : 0}).take(sc::xunfang().win, arrived).send();
}

static void showOutcome() {
    if (rides().win.empty()) return;
    lookAimView.show();
    // The first ride alone picks the sound; `nobody` opens the dialog without one.
    const Id type = rides().win.front().type;
    if (type == metBeauty || type == wonBeauty) findBeauty();
    if (type == found || type == closer) getsomething();
    if (type == lost) lostSomething();
}

static void relieve(Id kind) {
    // The effect waits for the reply. Its amount comes from luckOf(), not from the reply: 10 for
    // gold, 2 for silver or food.
    newCS(cs::xunfang::zzHand{.type = kind}).then([kind] { rides().addLuckEffect(luckOf(kind)); }).send();
}

void init(Package& package) {
    package.view<LookView>(lookView);
    package.view<LookListView>(lookListView);
    package.view<LookAimView>(lookAimView);
    package.view<RidesView>(ridesView);
    package.view<GetWifeView>(getWifeView, showWifeView);
    package.view<ReliefView>(reliefView, showRelief);
    package.command(enterLookView, enter);
    package.command(showList, [](Id building) {
        if (getPeopleByBuildId(building).empty()) tip(lang("look.jqqd"));
        else lookListView.show(building);
    });
    package.command(showAimView, showOutcome);
    package.command(find, ride);
    package.command(useItem, [] { newCS(cs::xunfang::recover{}).send(); });
    package.command(zzHand, relieve);
    package.command(setAutoRelief, [](const wire::REcover& set) {
        newCS(cs::xunfang::yunshi{.ysSet = set.ysSet, .auto3 = set.auto3, .auto2 = set.auto2}).send();
    });
    time::addTime(package, sc::xunfang().xfInfo);
}

}  // namespace game::look
