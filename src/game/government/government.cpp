/*
 * Connects the academy's commands with their requests and views, and holds the rules for income,
 * skill levels and challenges. Answers land in sc::hanlin(), and the follow-up of each request
 * then opens a view or emits a signal of the proxy. The refusals 2 and 3 lead back to the hall,
 * with a popup if news of a lost seat or an ended room is waiting. That news is put into the proxy
 * by the bindings in init and stays there until the popup has told it.
 */
#include "game/government/government.h"
#include <algorithm>
#include "conf/conf.h"
#include "conf/item.h"
#include "conf/player.h"
#include "cs/hanlin.h"
#include "game/government/hall_views.h"
#include "game/government/room_views.h"
#include "game/guide/guide.h"
#include "game/player/player.h"
#include "gameui/keys.h"
#include "gameui/names.h"
#include "gameui/switches.h"
#include "sornmvc/numbers.h"

namespace game::government {

static GovernmentProxy& academy() { return proxy<GovernmentProxy>(); }

Id getSkillLv(Id skill) {
    // Every learned row of the table adds one level to its skill. If rows 1, 3 and 5 belong to a
    // skill and the player has learned up to level 4, the result is 2.
    return std::ranges::count_if(conf().governmentSkill.rows(), [skill](const auto& row) {
        return row.skillId == skill && row.id <= sc::hanlin().info.level;
    });
}

std::string getGuan(Id level) { return officeOf(level).name; }
// Ranks above the highest one earn as much as the highest.
std::int64_t singleInCome(Id level) { return conf().governmentIncome[std::min(level, player::highestRank)].exp; }
std::int64_t totalIncome(Id level, std::int64_t seconds) {
    // Only full minutes count: 150 seconds pay for 2, 59 for none, and a negative time pays
    // nothing.
    return product(singleInCome(level), std::max<Id>(0, seconds / 60));
}

bool isDeskOwner() { return sc::hanlin().desk.master.uid == sc::user().user.uid; }

/// Whoever wears a title of the second type has no grade here.
static Id gradeOf(Id title, Id highestGrade) {
    // A title that is not in the table leaves the grade as it is.
    const auto* worn = conf().fashion.find(title);
    return worn && worn->type == 2 ? 0 : highestGrade;
}

Challenge canFight(const Guest& guest) {
    const auto& own = sc::user().user;
    // The order of the checks decides the reason given: whoever has a seat hears of that first,
    // even about himself.
    if (sc::hanlin().info.ruid > 0) return Challenge::alreadySeated;
    if (guest.uid == own.uid) return Challenge::rankTooLow;
    // With the switch on, the grade outweighs the rank: grade 3 may challenge grade 2 even from a
    // lower rank. Equal grades fall through to the comparison of ranks.
    if (proxy<GobalSwitchProxy>().isHanlinPk() > 0) {
        const Id ours = gradeOf(own.chenghao, own.maxch), theirs = gradeOf(guest.chenghao, guest.num3);
        if (ours != theirs) return ours > theirs ? Challenge::allowed : Challenge::titleTooLow;
    }
    return own.level >= guest.level ? Challenge::allowed : Challenge::rankTooLow;
}

/// Who is led there sits in no room any more.
static void showHall() {
    player::enterFeature(governmentView);
    governmentInside.hide();
    governmentMessageView.hide();  // it asked about a seat in there
}

static void showHallAfterLoss() {
    showHall();
    if (academy().timInfo) showGovernmentPopView(seatLost);
}

static void showHallAfterEnd() {
    showHall();
    if (academy().fangInfo) showGovernmentPopView(roomEnded);
}

static void enterRoom(const cs::Value& host) {
    // The host comes as a uid or as typed text, so he is compared below in his written form.
    auto request = newCS(cs::hanlin::comein{.fuid = host});
    if (host.json != toText(sc::hanlin().desk.master.uid)) request = request.take(sc::hanlin().desk);
    // The lock was noted during an earlier stay; it is dropped so that it cannot be shown for the
    // room entered now.
    request.before([] { academy().lockedGuest.reset(); })
        .then(showGovernmentInside)
        .on(0, showHallAfterLoss)
        .on(2, showHallAfterLoss)
        .on(3, showHallAfterEnd)
        .send();
}

static void addWaysIn(Package& package) {
    package.command(showGovernmentView, [] {
        // A ruid above 0 is the host in whose room the player sits, so he goes straight back
        // there.
        if (const Id host = sc::hanlin().info.ruid; host > 0) comein(host);
        else listinfo();
        guide::hideNewFuncGuide();
    });
    package.command(listinfo, [] {
        newCS(cs::hanlin::listinfo{}).then(showHall).on(2, showHallAfterLoss).on(3, showHallAfterEnd).send();
    });
    package.command(comein, [](Id host) { enterRoom(host); });
    package.command(comeinTyped, [](const std::string& host) { enterRoom(host); });
    package.command(opendesk, [] {
        // The ruid is read only when the answer has come, as the player had no room of his own
        // before it.
        newCS(cs::hanlin::opendesk{}).then([] { comein(sc::hanlin().info.ruid); }).then(floatAwards).send();
    });
    package.command(findDesk, [](const std::string& host) {
        // The signal follows the answer, so the search dialog finds the result in win.find when it
        // fills itself again.
        newCS(cs::hanlin::find{.fuid = host}).take(sc::hanlin().win).then(tells(&GovernmentProxy::showInfo)).send();
    });
}

static void addDeeds(Package& package) {
    package.command(sitdown,
                    [](const Place& at) { newCS(cs::hanlin::sitdown{.fuid = at.host, .rid = at.seat}).send(); });
    package.command(ti, [](const Place& at) {
        const cs::hanlin::ti challenge{.uid = at.guest, .fuid = at.host, .rid = at.seat};
        newCS(challenge).take(sc::hanlin().win).then(showGovernmentFightView).send();
    });
    package.command(locking, [](const Place& at) {
        // The guest is copied because the answer comes after this call has returned. He counts as
        // locked only once the request has succeeded, and the bindings are told because
        // lockedGuest is a plain value.
        const auto lock = [guest = at.guest] {
            academy().lockedGuest = guest;
            proxy<Bindings>().noteChange();
        };
        newCS(cs::hanlin::suoding{.uid = at.guest, .fuid = at.host, .rid = at.seat}).then(lock).send();
    });
    package.command(upSkill, [] { newCS(cs::hanlin::upskill{}).take(sc::hanlin().win).then(showUpSkillView).send(); });
}

// The view and its command share A, so a pair with different arguments does not compile.
template <class V, class... A> static void addView(Package& package, View<A...> view, Command<A...> shows) {
    package.view<V>(view, shows);
}

void init(Package& package) {
    package.view<GovernmentView>(governmentView);
    package.view<GovernmentInside>(governmentInside);
    package.command(showGovernmentInside, [] { player::enterFeature(governmentInside); });
    addView<GovernmentSkill>(package, governmentSkill, showGovernmentSkill);
    addView<GovernmentAddDesk>(package, governmentAddDesk, showGovernmentAddDesk);
    addView<GovernmentFindDesk>(package, governmentFindDesk, showGovernmentFindDesk);
    addView<GovernmentPopView>(package, governmentPopView, showGovernmentPopView);
    addView<GovernmentMessageView>(package, governmentMessageView, showGovernmentMessageView);
    addView<GovernmentFightView>(package, governmentFightView, showGovernmentFightView);
    addView<GovernmentResultView>(package, governmentResultView, showGovernmentResultView);
    addView<UpSkillView>(package, upSkillView, showUpSkillView);
    package.command(closeGovernmentView, tells(&GovernmentProxy::closeGovernmentView));
    package.command(closeGovernmentFightView, tells(&GovernmentProxy::closeFightView));
    addWaysIn(package);
    addDeeds(package);

    package.bind(sc::hanlin().win.tim, [](const auto& lost) { academy().timInfo = lost; });
    package.bind(sc::hanlin().win.fang, [](const auto& ended) { academy().fangInfo = ended; });
}

}  // namespace game::government
