// The stages of an outpost, one after the other, and their results.
#include "game/fight/fight_views.h"
#include "game/guide/guide.h"
#include "game/story/story.h"
#include "gameui/effects.h"
#include "gameui/overseas.h"
#include "gameui/parts/speech_bubble.h"
#include "gameui/pictures.h"
#include "gameui/switches.h"
#include "sornmvc/format.h"

namespace game::fight {

// smap is the last stage won, as rewardFinish reads it, so the next one is smap + 1.
static const row::SmallPve& nextStage() { return rowUpTo(conf().smallPve, sc::user().user.smap + 1); }

static std::string forceText(std::int64_t force) {
    // The limit itself is still written out; 100,000,001 is the first number to go through
    // parseNum.
    constexpr std::int64_t longest = 100'000'000;  // that is written out
    return force > longest ? parseNum(force) : toText(force);
}

// The winner is known before the armies move. The battle on the screen is told who wins and plays
// towards that; the player is on the left.
static battle::Side victor() { return proxy<FightProxy>().isWon ? battle::Side::left : battle::Side::right; }

// redraw must come before prepare, which sets up the battle with the soldiers that redraw has
// counted.
FightEnemyView::FightEnemyView(Id outpost) : Dialog("fight.enemyView", "closeEvent"), outpost_(outpost) {
    on("startEvent", [this] { start(); });
    on("skipEvent", [this] { skip(); });
    listen(proxy_.fightStart, [this] { fightStart(); });
    listen(proxy_.rewardFinish, [this] { rewardFinish(); });
    listen(proxy_.fightRefused, [this] {
        // After a refusal no battle starts, so the flag is released here; otherwise start would
        // ignore every later tap.
        isFighting_ = false;
        at("tipbg").visible(false);  // the next try is the player's
    });
    at("gBack/taofaBg").visible(true);
    at("sockets").visible(true);
    at("autoTip").visible(isSwitchedOn("autoFight"));
    repeatScale(start_);
    draws([this] { setSkipTip(body_); });
    redraw();
    prepare();
}

void FightEnemyView::close() {
    // The guide goes on once the dialog is gone. The test keeps a second call during the closing
    // from adding the step again.
    if (!isClosing) whenGone(guide::goStep);
    Dialog::close();
}

void FightEnemyView::redraw() {
    constexpr Id stagesHere = 8;
    const auto& user = sc::user().user;
    const auto& stage = nextStage();
    const auto& stronghold = rowUpTo(conf().midPve, user.mmap);
    at("txtStrongholdName").text(toText(outpost_) + "." + stronghold.name);
    at("gBack/gStrongholdImg/Image_bg").image(ArtPaths{"plat/strongholdplat/*.jpg"}(stronghold.bab));
    // The marks before the next stage are filled: with a sindex of 4 those are 1, 2 and 3.
    for (Id i = 1; i <= stagesHere; ++i) at("Image_fill" + toText(i)).visible(stage.sindex > i);

    battle::showCommander(at("gRole/gEnemy"), stage.name, forceText(stage.ep1), stage.guan);
    at("gRole/gEnemy/imgHeadBg/Image_head").image(getNpcHeadUrl(stage.index));
    battle::showCommander(at("gRole/gUser"), user.name, forceText(sc::user().ep.e1), user.level);
    addHeadImg(at("gRole/gUser/imgHeadBg"), figureOf(user));
    // Enemies already killed at this stage stay dead: an army of 500 with an mkill of 120 begins
    // at 380, measured against the full 500.
    soldiers_ = {.own = user.army, .enemy = stage.army - user.mkill, .full = stage.army};
    showLosses(0);
    start_.as<engine::Button>().bright(user.army > 0);  // a tap tells him where soldiers are to be had
    say(taunt_, user.army > 0 ? FightProxy::getRandomWords() : "", {.in = 1, .hold = 2, .out = 1});
}

// The losses are worked out from the numbers at the start, which stay unchanged, so any share may
// be shown in any order. With 1000 soldiers and a deil of 400, half the battle shows 800. Without
// a result nothing is lost.
void FightEnemyView::showLosses(double share) const {
    const auto& result = proxy_.pvewinList;
    const double own = result ? result->deil * share : 0, enemy = result ? result->kill * share : 0;
    battle::showSoldiers(at("gRole"), soldiers_.own - own, soldiers_.enemy - enemy, soldiers_.full);
}

// During the battle the dialog can't be closed with its button, and start is hidden.
void FightEnemyView::showWaiting(bool isWaiting) const {
    start_.visible(isWaiting);
    at("tipbg").visible(isWaiting && FightProxy::getAutoFight());
    at("Button_close").touchable(isWaiting);
}

/// The armies take their places.
void FightEnemyView::prepare() {
    isFighting_ = false;
    showWaiting(true);
    // Run when the battle stops. Showing the losses at a share of 1 brings the numbers to their
    // final state, even when the battle was cut short.
    const auto tellOutcome = [this] {
        skip_.visible(false);
        showLosses(1);
        if (proxy_.isWon) enemyfightWinHd();
        else enemyfightFailHd();
    };
    const bool isSetUp = field_.world.initBattle({.left = {sc::user().ep.e1, soldiers_.own},
                                                  .right = {nextStage().ep1, soldiers_.enemy, nextStage().action},
                                                  .fallen = [this](double share) { showLosses(share); },
                                                  .stopped = tellOutcome});
    if (!isSetUp) sornPrint(" --- battle error  --- ");
    if (!FightProxy::getAutoFight()) return;
    at("autoTip").visible(false);
    // The timer is kept so that start can stop it when the player taps within this second.
    autoFight_ = timers.after(1, [this] { start(); });
}

void FightEnemyView::start() {
    // The flag is set and tested in one step, so two quick taps send one request. It is released
    // by prepare or by a refusal.
    if (std::exchange(isFighting_, true)) return;
    autoFight_.stop();
    // This only asks for the fight. The armies move when fightStart is raised.
    enemyfight();
    startSound();
}

void FightEnemyView::fightStart() {
    constexpr Id skipsFromVip = 3;
    isFighting_ = true;
    showWaiting(false);
    // Both the switch and vip 3 or higher are needed for the skip button.
    skip_.visible(isSwitchedOn("btnSkip") && sc::user().user.vip >= skipsFromVip);
    field_.world.start(victor());
}

// The same victor is passed as in fightStart, so skipping changes how long the battle takes and
// not how it ends.
void FightEnemyView::skip() {
    skip_.visible(false);
    field_.world.start(victor(), true);
}

// Reached after a won and a lost stage alike. If the map has moved on, the outpost is finished and
// the dialog goes; otherwise it is made ready for the next try.
void FightEnemyView::rewardFinish() {
    const auto& user = sc::user().user;
    if (user.mmap > oldMap_) {
        // The base is called directly, passing over the close of this class, so no step of the
        // guide is queued here.
        PanelUI::close();
        return pass(false);
    }
    redraw();
    guide::goStep();
    const auto* lastWon = conf().smallPve.find(user.smap);
    if (!lastWon || lastWon->endStoryId == 0) return prepare();
    // The next battle is prepared after the story and not beside it, as prepare may start the
    // timer of the automatic fight. whileAlive covers the case that the dialog is gone by then.
    story::playStory(lastWon->endStoryId, whileAlive([this] { prepare(); }));
    guide::saveGuideStep({.bmap = user.bmap, .mmap = user.mmap, .smap = user.smap});
}

// ---- the results

static ResultSpec victory() {
    // In automatic fighting the popup gets two lines about it and closes after a second, so the
    // stages follow one another without a tap. If there is no result, the list of rewards is
    // empty.
    const auto& result = proxy<FightProxy>().pvewinList;
    const bool goesOn = FightProxy::getAutoFight();
    return {.picture = "Image_win",
            .lines = goesOn ? Texts{lang("fight.autoTip2"), lang("fight.autoTip3")} : Texts(),
            .who = ownOutcome(true),
            .rewards = result ? rewards(result->items) : std::vector<Reward>(),
            .closeAfter = goesOn ? 1.0 : 0.0,
            .closed = rewardFinish};
}

FightWinView::FightWinView() : ResultPopup(victory()) {}

// It borrows the layout and texts of the lost boss fight, but ends with the same rewardFinish as a
// victory.
FightFailView::FightFailView()
    : ResultPopup({.layout = "boss.bossFailView",
                   .lines = {lang("boss.fail"), lang("boss.failUrge")},
                   .who = ownOutcome(false),
                   .closed = rewardFinish}) {}

}  // namespace game::fight
