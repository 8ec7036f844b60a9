/*
 * Runs the requests and decisions of the campaign, while the screens only show the outcome. A
 * stage is asked for by fightStage(), and its reply reaches the proxy in two ways: the binding in
 * init() stores the result, then the handlers announce it through fightStart or fightRefused. The
 * other commands mostly open a view or pass a signal on to whoever is listening. Progress is read
 * from the player's record each time, so nothing here keeps its own copy of it.
 */
#include "game/fight/fight.h"
#include <algorithm>
#include "cs/user.h"
#include "game/fight/fight_views.h"
#include "game/guide/guide.h"
#include "game/universe/universe.h"
#include "gameui/switches.h"
#include "sc/household.h"
#include "sornmvc/process.h"

namespace game::fight {

// A player without a win is described by the first stage, since 0 is raised to 1 before the
// lookup. The stage's row leads to both other tables, by `bmap` to the chapter and by `mmap` to
// the outpost.
std::string getPveString(Id smap) {
    const auto& stage = rowUpTo(conf().smallPve, std::max<Id>(smap, 1));
    const auto& chapter = conf().bigPve[stage.bmap];
    return toText(chapter.id) + "." + chapter.name + "(" + conf().midPve[stage.mmap].mdtext + ")";
}

// The division drops the remainder. In chapter 2, 79 stages give 1 and the boss has to wait; 80
// give 2 and he is due. Once `bmap` is 3, the same 80 stages are too few again.
bool FightProxy::isBossDue() {
    constexpr Id stagesAChapter = 40;
    return sc::user().user.smap / stagesAChapter >= sc::user().user.bmap;
}

// The tutorial and the switch overrule everything else. After them one condition is enough: VIP 3
// in any chapter, or chapter 81 and later without VIP.
bool FightProxy::getAutoFight() {
    constexpr Id fromVip = 3, afterChapter = 80;
    const auto& user = sc::user().user;
    if (proxy<guide::GuideProxy>().isGuiding || !isSwitchedOn("autoFight")) return false;
    return user.vip >= fromVip || user.bmap > afterChapter;
}

// The drawn number is used as a row's id, so the ids of the taunts have to run from 1 without
// gaps.
std::string FightProxy::getRandomWords() {
    engine::Random random;
    random.seed(static_cast<std::uint64_t>(process().clock.second()));
    return conf().wordsPve[random.between(1, std::ssize(conf().wordsPve.rows()))].content;
}

// The handlers run after this function has returned, so they share `isDecided` on the heap.
static void fightStage() {
    auto& fights = proxy<FightProxy>();
    const auto isDecided = std::make_shared<bool>(false);
    const auto fightShow = [&fights, isDecided](bool isWon) {
        // A reply without a result leaves `isDecided` false, and the request then ends as refused.
        if (!fights.pvewinList) return;
        *isDecided = true;
        // Set before the signal, because its listeners may read it at once.
        fights.isWon = isWon;
        fights.fightStart();
        guide::goStep();  // also after a defeat, or the tutorial would lag one screen behind
    };
    // An earlier fight's result must go first, or fightShow() would take it for the new one.
    fights.pvewinList.reset();
    newCS(cs::user::pve{})
        .take(sc::user().win)
        .then([=] { fightShow(true); })
        .on(2, [=] { fightShow(false); })
        .end([&fights, isDecided] {
            // Code 2 is a defeat and counts as decided. Any other end without a result lands here,
            // so a waiting screen is always released.
            if (!*isDecided) fights.fightRefused();
        })
        .send();
}

/// The saved number of stages stays, so that the first outpost tells its story.
static void beginChapter() {
    const auto& user = sc::user().user;
    const auto& saved = sc::user().guide;
    // The chapter has been announced before. The tutorial then moves on only in the first chapter,
    // at the first outpost, or before the first win.
    if (user.bmap <= saved.bmap) {
        // After the last chapter `bmap` has no row, and neither a notice nor a new guide step
        // follows.
        if (user.bmap == 1 || user.mmap == 1 || user.smap == 0) guide::goStep();
    } else if (conf().bigPve.find(user.bmap)) {
        startCopyView.show();
        guide::saveGuideStep({.bmap = user.bmap, .mmap = user.mmap, .smap = saved.smap});
    }
}

static void addViews(Package& package) {
    package.view<FightView>(fightView);
    package.view<FightEnemyView>(fightEnemyView);
    package.view<FightBossView>(fightBossView);
    package.view<FightWinView>(fightWinView);
    package.view<FightFailView>(fightFailView);
    package.view<FightBossFightView>(fightBossFightView);
    package.view<FightBossWinView>(fightBossWinView);
    package.view<StartCopyView>(startCopyView);
    package.view<ChapterOpenView>(chapterOpenView);
}

// The bindings at the end fill the proxy. fightStage() depends on the one for `pvewin` having run
// before its own handlers look at the list.
void init(Package& package) {
    auto& fights = proxy<FightProxy>();
    addViews(package);
    addBossCommands(package);
    package.command(showFight, [](Id outpost, bool isBoss) {
        // The boss's screen needs no outpost number, and opening it does not move the tutorial on.
        if (isBoss) return fightBossView.show();
        fightEnemyView.show(outpost);
        guide::goStep();
    });
    package.command(enemyfight, fightStage);
    package.command(enemyfightWinHd, [] {
        fightWinView.show();
        winSound();
    });
    package.command(enemyfightFailHd, [] {
        fightFailView.show();
        failSound();
        universe::showReminder(universe::fightFailed);
    });
    package.command(rewardFinish, [&fights] { fights.rewardFinish(); });
    package.command(pass, [&fights](bool isChapter) { fights.passEffect(isChapter); });
    package.command(checkGuide, beginChapter);

    package.bind(sc::user().win.pvewin, [&fights](const auto& result) { fights.pvewinList = result; });
    package.bind(sc::user().win.pvbwin, [&fights](const auto& result) { fights.pvbwinList = result; });
    package.bind(sc::laofang().win.shouyawin, [&fights](const auto& caught) { fights.prisonerId = caught.fid; });
}

}  // namespace game::fight
