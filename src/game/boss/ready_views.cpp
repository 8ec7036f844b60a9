// The gates of the two bosses.
#include "game/boss/boss_views.h"
#include "game/time/time.h"
#include "gameui/alternate_layouts.h"
#include "gameui/effects.h"
#include "gameui/pictures.h"
#include "sornmvc/config.h"

namespace game::boss {

// State and countdown are kept as references into the record, so each tick sees the newest answer.
// They must outlive the view; a temporary here would leave them dangling.
ReadyView::ReadyView(const Id& state, const wire::CdLabel& countdown, std::string_view label, Command<> enter)
    : Screen(alternateLayout("boss/bossReadyView"), "closeEvent"), state_(state), countdown_(countdown) {
    on("inFightEvent", enter);
    on("rankEvent", rank);
    on("changeEvent", change);
    const bool hasRanking = config().appHide != "1";
    at("btnRank").visible(hasRanking);
    if (!hasRanking) {  // the other two move to the middle
        // Both buttons go left by the same amount and keep their height: x 400 becomes 305.
        constexpr float room = 95;
        for (const char* button : {"btnFight", "btnChange"})
            at(button).place(at(button).place().x - room, at(button).place().y);
    }
    repeatScale(at("btnFight"));
    listen(proxy<time::TimeProxy>().upTime[label], [this] { tick(); });
}

void ReadyView::enterStage() {
    // The first tick has to wait until here, because changeUI() is pure virtual and the derived
    // part does not exist yet in the constructor. What is known is drawn at once; the answer to
    // openBoss() shows with a later tick.
    tick();
    Screen::enterStage();
    openBoss();
}

void ReadyView::tick() {
    constexpr Id peace = 34, war = 13;  // the pictures
    at("gTime/txtTime").text(proxy<time::TimeProxy>().showTime(countdown_.next));
    // The countdown above is written at each tick, but the rest only when the state has changed.
    if (changeTag_ == state_) return;
    const bool hasCome = state_ != notCome;
    at("scene").image(ArtPaths{"beijing/beijing*.jpg"}(hasCome ? war : peace));
    at("gTime").visible(!hasCome);
    at("gCome").visible(hasCome);
    at("btnFight").visible(hasCome);
    at("enemy").visible(state_ == fighting);
    // On the first tick there is no earlier state, so before equals state. A gate opened after the
    // raid gets 3 and 3, which is no change; a raid that ends while it is open gets 3 and 2.
    changeUI(state_, std::exchange(changeTag_, state_).value_or(state_));
}

// ---- lunch

void announceEndOfRaid() {
    const auto leave = [] {
        lBossFightView.hide();
        lBossReadyView.hide();
        // The fight and its gate go first, then inBossView() chooses anew and leads to dinner if
        // lunch is over.
        for (const auto& result : {lBossWinView, lBossFailView}) result.hide();  // nobody waits for them any more
        inBossView();
    };
    popup(lang("boss.LBossEnd"), {{lang("boss.GoAway"), leave}});
}

LBossReadyView::LBossReadyView()
    : ReadyView(sc::wordboss().menggu.state, sc::wordboss().menggu.cd, "wordboss1", inLFight) {
    at("imgTitle").image(getTitleIconUrl(59));
    at("enemy/raiders").visible(true);
    at("gTime/txtCaption").text(lang("boss.comeTime1"));
    at("gCome/txtCome").text(lang("boss.bossCome1"));
}

void LBossReadyView::changeUI(Id state, Id before) {
    // Only the step out of fighting counts: 2 to 3 goes on, 1 to 2 and 3 to 3 return.
    if (state == fighting || before != fighting) return;
    // With the list open the popup is put off; announceIfEnded() catches up on it when the list
    // closes.
    if (session().isShown(lServantListView)) proxy<BossProxy>().waitPlayEnd = true;
    else announceEndOfRaid();
}

// ---- dinner

std::string getKillerName() {
    const auto& kills = sc::wordboss().g2dkill;
    return kills.empty() ? "" : kills.front().name;
}

DBossReadyView::DBossReadyView()
    : ReadyView(sc::wordboss().ge2dan.state, sc::wordboss().ge2dan.cd, "wordboss2", inDFight) {
    at("enemy/king").visible(true);
    at("gTime/txtCaption").text(lang("boss.comeTime"));
    at("gCome/txtCome").text(lang("boss.bossCome2"));
    draws([this] {
        // The name may arrive later than the state, so it is looked up at each draw. If nobody is
        // known, the text stays as it was.
        const std::string killer = sc::wordboss().ge2dan.state == over ? getKillerName() : "";
        if (!killer.empty()) at("gCome/txtCome").text(lang("boss.killName2", killer));
    });
}

void DBossReadyView::changeUI(Id state, Id) {
    at("imgTitle").image(getTitleIconUrl(state == notCome ? 82 : 60));
    // For over the text is left to the draw callback of the constructor, which may have put the
    // killer's name there.
    if (state != over) at("gCome/txtCome").text(lang(state == escaped ? "boss.bossRun" : "boss.bossCome2"));
}

}  // namespace game::boss
