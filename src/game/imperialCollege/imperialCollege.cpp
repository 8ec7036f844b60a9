/*
 * Answers, from the last college reply in sc::gzj(), whether a study or a chest is due, and turns
 * commands into server requests. `init` registers the views and commands, then binds to the desk
 * list and the free bribes so that their end times reach the time proxy. `isOver` and
 * `isChestReady` ask that same proxy, and both the collecting command and the hall's button label
 * build on these two tests.
 */
#include "game/imperialCollege/imperialCollege.h"
#include <algorithm>
#include "cs/guozijian.h"
#include "game/child/child.h"
#include "game/guide/guide.h"
#include "game/imperialCollege/imperialCollege_views.h"
#include "game/player/player.h"
#include "game/time/time.h"
#include "gameui/keys.h"

namespace game::imperialCollege {

static ImperialCollegeProxy& college() { return proxy<ImperialCollegeProxy>(); }
static time::TimeProxy& times() { return proxy<time::TimeProxy>(); }

bool isOver(const Desk& desk) { return times().getLong(desk.cd.next) == 0; }
// The gift is tested first: a desk without a chest must not count as ready, even when its `lqcd`
// has run out.
bool isChestReady(const Desk& desk) { return desk.giftId > 0 && times().getLong(desk.lqcd.next) == 0; }

const Desk* ImperialCollegeProxy::getDeskInfoByWid(Id desk) const { return findById(sc::gzj().list, desk); }
bool ImperialCollegeProxy::canOver() const { return std::ranges::any_of(sc::gzj().list, isOver); }
bool ImperialCollegeProxy::canGet() const { return std::ranges::any_of(sc::gzj().list, isChestReady); }

child::Children ImperialCollegeProxy::getLearnableChildrenList() const {
    auto married = proxy<child::ChildProxy>().adultList2();
    // Erases from a local copy the children whose id is not a `sid` in the graduation list, so an
    // empty list leaves nobody to choose.
    std::erase_if(married, [](auto& own) { return !findBy(sc::gzj().graduation, &wire::GzjGraduation::sid, own.id); });
    return married;
}

static void collectAll() {
    if (college().canGet()) newCS(cs::guozijian::alldayreward{}).take(sc::gzj().dgift, allGetView).send();
    else if (college().canOver()) newCS(cs::guozijian::alloverWork{}).take(sc::gzj().reward, allGetView).send();
    else tip(lang("imperialCollege.notComplete"));
}

static void addRequests(Package& package) {
    package.command(enter, [] {
        // Runs after the reply, so the hall is built from the desks just received.
        const auto open = [] {
            showMainView();
            guide::hideNewFuncGuide();
        };
        newCS(cs::guozijian::gzj{}).then(open).send();
    });
    package.command(addDesk, [] { newCS(cs::guozijian::addDesk{}).send(); });
    package.command(study, [](Id desk, Id child) {
        // The child list stays open until the reply, whose signal then closes it.
        newCS(cs::guozijian::startStudy{.wid = desk, .sid = child})
            .then(tells(&ImperialCollegeProxy::closeChoose))
            .send();
    });
    package.command(bribe, [](Id tier, Id child) {
        newCS(cs::guozijian::bribery{.level = tier, .sid = child}).then(floatAwards).send();
    });
    package.command(getDailyRwd,
                    [](Id child) { newCS(cs::guozijian::getdayreward{.sid = child}).then(floatAwards).send(); });
    package.command(overWork, [](Id desk) { newCS(cs::guozijian::overWork{.wid = desk}).then(floatAwards).send(); });
    package.command(getAll, collectAll);
}

void init(Package& package) {
    package.view<ImperialCollegeView>(imperialCollegeView);
    package.view<ChildrenChooseListView>(childrenChooseListView, showChildrenListView);
    package.view<BribeView>(bribeView, showBribeView);
    package.view<RwdView>(rwdView, showRwdView);
    package.view<AllGetView>(allGetView);
    package.command(showMainView, [] { player::enterFeature(imperialCollegeView); });
    addRequests(package);

    package.bind(sc::gzj().list, [](const auto& desks) {
        // A desk yields two countdowns, for study and chest. They are rebuilt with `noSendback`
        // set, whereas the free bribes below are passed on as they came.
        for (const Desk& desk : desks)
            for (const auto& end : {desk.cd, desk.lqcd})
                times().checkTime(time::Countdown{.next = end.next, .label = end.label, .noSendback = true});
    });
    package.bind(sc::gzj().gifts, [](const auto& free) {
        times().checkTime(free.middle);
        times().checkTime(free.primary);
    });
}

}  // namespace game::imperialCollege
