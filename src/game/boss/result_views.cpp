// What a hit has brought, and what a place in the ranking.
#include "conf/boss.h"
#include "conf/conf.h"
#include "game/boss/boss_views.h"
#include "game/fight/fight.h"

namespace game::boss {

// Works for any result that has score and score2. With 20 and 5 the popup gets three lines: the
// given one, then the two captions with " +20" and " +5".
template <class Result> static Texts withScores(const std::string& first, const Result& result) {
    return {first, lang("boss.score1") + " +" + toText(result.score),
            lang("boss.score2") + " +" + toText(result.score2)};
}

// The wave comes from the reply and not from menggu.bo, which the fight uses for the wave now
// standing and which may have moved on.
static std::string winInfo(const wire::HitMgwinWin& hit) {
    return lang("boss.winInfo", hit.bo, conf().boss[hit.bo].name);
}

static std::string failInfo(const wire::HitMgfailWin& hit) {
    return lang("boss.failInfo", hit.bo, conf().boss[hit.bo].name, hit.damage);
}

// The picture, too, is that of the beaten wave, found by the number in the reply.
LBossWinView::LBossWinView(const Win& win, Call closed)
    : ResultPopup({.picture = "Image_win",
                   .lines = withScores(winInfo(win.mghitwin), win.mghitwin),
                   .who = beatenFoe(raiderPicture(conf().boss[win.mghitwin.bo].index)),
                   .rewards = rewards(win.mghitwin.items),
                   .closed = std::move(closed)}) {
    fight::winSound();
}

// A failed blow at lunch lists neither scores nor rewards, only the damage and two lines of text.
LBossFailView::LBossFailView(const Win& win, Call closed)
    : ResultPopup({.layout = "boss.bossFailView",
                   .lines = {failInfo(win.mghitfail), lang("boss.fail"), lang("boss.failUrge")},
                   .who = ownOutcome(false),
                   .closed = std::move(closed)}) {
    fight::failSound();
}

DBossHitView::DBossHitView(const Win& win, Call closed)
    : ResultPopup({.picture = "Image_fight",
                   .lines = withScores(lang("boss.fightInfo", win.g2dHit.damage), win.g2dHit),
                   .closed = std::move(closed)}) {}

// Text and rewards come from g2dKill, whereas the blow played before took its damage from g2dHit.
DBossKillView::DBossKillView(const Win& win, Call closed)
    : ResultPopup({.picture = "Image_kill",
                   .lines = withScores(lang("boss.killInfo"), win.g2dKill),
                   .who = beatenFoe(kingPicture()),
                   .rewards = rewards(win.g2dKill.items),
                   .closed = std::move(closed)}) {}

static const wire::GerdanRankRwdWin& place() { return sc::wordboss().win.g2dRank; }

// It takes no argument and reads the record while it is built, so the answer with the reward must
// be there before the view is shown.
RankRewardView::RankRewardView()
    : ResultPopup({.picture = "Image_rank",
                   .lines = withScores(lang("boss.rankReward", place().rid), place()),
                   .rewards = rewards(place().items)}) {}

}  // namespace game::boss
