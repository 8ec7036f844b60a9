// The boss at the end of a chapter.
#include "cs/user.h"
#include "game/cell/cell.h"
#include "game/fight/fight_views.h"
#include "gameui/pictures.h"
#include "gameui/rich_text.h"
#include "sornmvc/here.h"

namespace game::fight {

// What is left is the health of the chapter's boss less mkill: 1000 and 300 give 700. The screen
// gets this function and not its result, so it can ask again after a hit.
static Boss chapterBoss() {
    const auto& chapter = currentChapter();
    const auto full = static_cast<double>(chapter.hp);
    return {.name = chapter.bossname,
            .picture = getNpcBodyUrl(chapter.poto),
            .left = full - static_cast<double>(sc::user().user.mkill),
            .full = full};
}

// Without a kill one popup tells of the hit. After a kill the win popup comes first, then the
// prisoner if there is one, and closed is handed along to the last of them.
static void showResultOf(const wire::UserPvbWin& hit, bool bossIsDie, const Call& closed) {
    if (!bossIsDie) return fightBossFightView.show(hit, closed);
    // Taken and cleared in one step, so the same prisoner is not presented twice.
    const Id prisoner = std::exchange(proxy<FightProxy>().prisonerId, 0);
    const auto meetPrisoner = [=] {
        if (prisoner == 0) return closed();
        cell::prisonerView.show(prisoner, true);
        // The prisoner view takes no callback in its show, so closed is hung on the popup that is
        // in front right after it.
        if (auto* const popup = dynamic_cast<PanelUI*>(frontView())) popup->whenGone(closed);
    };
    fightBossWinView.show(hit, meetPrisoner);
}

// The request has three ways back: then means that the boss is dead, code 2 that he still stands,
// and end answers with an empty HitReply. The first two share play.
static void hitBoss(Id servant, const HitDone& done) {
    auto& fights = proxy<FightProxy>();
    const auto play = [&fights, done](bool bossIsDie) {
        if (!fights.pvbwinList) return;
        // A copy, because the popup is shown later and the next hit resets the list in the proxy.
        const wire::UserPvbWin hit = *fights.pvbwinList;
        // This goes through the command that addBossCommands ties to showResultOf.
        const auto tellOfHit = [=](const Call& closed) { showNextServant(hit, bossIsDie, closed); };
        done(HitReply{.damage = hit.damage, .killed = bossIsDie, .show = tellOfHit});
        if (bossIsDie) winSound();
    };
    // What the last hit left behind is cleared before sending. Otherwise play could take an old
    // result for the new one, or an old prisoner could appear after this kill.
    fights.pvbwinList.reset();
    fights.prisonerId = 0;
    newCS(cs::user::pvb{.id = servant})
        .take(sc::user().win)
        .then([=] { play(true); })
        .on(2, [=] { play(false); })
        .end([=] { done({}); })
        .send();
    startSound();
}

void addBossCommands(Package& package) {
    package.command(bossFight, hitBoss);
    package.command(
        reset, [](Id servant, const auto& revived) { newCS(cs::user::comeback{.id = servant}).then(revived).send(); });
    package.command(showNextServant, showResultOf);
}

FightBossView::FightBossView()
    : BossHitScreen({.layout = "fight.bossView",
                     .boss = chapterBoss,
                     .fighters = {.states = [] { return fightStates(sc::user().pvb); }},
                     .send = bossFight,
                     .revive = reset,
                     .askRevive = false,
                     .pickAfterRevival = false,
                     .killed = [this] {
                         // The screen closes before it reports the win with pass(true).
                         close();
                         pass(true);
                     }}) {
    // The spec above sets no order, so the key is the default one of FightersSpec.
    setStrongestFirst(FightersSpec().order, true);
}

FightBossFightView::FightBossFightView(const wire::UserPvbWin& hit, Call closed)
    : ResultPopup({.picture = "Image_fight",
                   .lines = {lang("fight.fightInfo", rowUpTo(conf().bigPve, hit.bmid).bossname, hit.damage)},
                   .closed = std::move(closed)}) {}

FightBossWinView::FightBossWinView(const wire::UserPvbWin& hit, Call closed)
    : ResultPopup({.picture = "Image_pass",
                   .lines = {" "},
                   .who = beatenFoe(getNpcBodyUrl(rowUpTo(conf().bigPve, hit.bmid).poto)),
                   .rewards = rewards(hit.items),
                   .closed = std::move(closed)}) {
    const std::string gain = "#F+25#n";  // the same for every chapter
    // The blank line given to the popup is cleared and replaced by coloured text, centred and
    // shifted by 6: in a line of 400 by 60 it stands at (200, 36).
    const Node line = find("lines").clear();
    line.add(richText(formatRichText(lang("fight.renown") + gain + lang("fight.getRenown") + gain, 26)))
        .place(line.size().w / 2, line.size().h / 2 + 6);
}

}  // namespace game::fight
