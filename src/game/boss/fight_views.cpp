// The fights against the two bosses.
#include <algorithm>
#include <cmath>
#include "conf/boss.h"
#include "conf/conf.h"
#include "cs/wordboss.h"
#include "game/boss/boss_views.h"
#include "game/fight/fight.h"
#include "gameui/dress.h"
#include "gameui/fit_text.h"
#include "gameui/parts/part.h"
#include "gameui/parts/speech_bubble.h"
#include "gameui/parts/title_badge.h"
#include "gameui/placing.h"
#include "gameui/rankings.h"
#include "gameui/rich_text.h"
#include "sc/player.h"

namespace game::boss {

/// The blow for the result that a reply has brought, if it has brought one.
static std::optional<HitReply> replyOf(WinState result) {
    // The copy goes by value into blow and from there into show, so the popup tells of the same
    // hit as the damage shown before it, whatever sc::wordboss().win holds by then.
    const Win win = sc::wordboss().win;  // until the blow has been seen, another answer may come
    const auto blow = [=](std::int64_t damage, bool killed) {
        const auto show = [=](const Call& closed) { showNextServant(result, win, closed); };
        return HitReply{.damage = damage, .killed = killed, .show = show};
    };
    if (result == WinState::lfail) return blow(win.mghitfail.damage, false);
    if (result == WinState::lwin) return blow(win.mghitwin.damage, true);
    if (result == WinState::dhit) return blow(win.g2dHit.damage, false);
    // Both dinner results take their damage from g2dHit and differ only in killed. The scores and
    // rewards of the kill are in g2dKill, which DBossKillView reads.
    if (result == WinState::dkill) return blow(win.g2dHit.damage, true);
    return std::nullopt;
}

// Sends one hit and hands its outcome to done: a HitReply if a result has come, otherwise an empty
// one. The lambdas hold a copy of done because they run after this function has returned.
static void hit(const cs::Action& action, const HitDone& done) {
    const auto play = [done] {
        const auto reply = replyOf(proxy<BossProxy>().winState);
        if (reply) hitSound();
        done(reply);
    };
    // Cleared before sending, because play looks at winState when the answer is there. A value
    // left from the hit before, say lwin, would otherwise be played again if this answer brought
    // no result.
    proxy<BossProxy>().winState = WinState::none;
    newCS(action).take(sc::wordboss().win).then(play).end([done] { done({}); }).send();
}

// One popup at most, as the results exclude each other. For none nothing opens and closed is not
// called; replyOf() makes no blow for none, so a hit does not lead here with it.
static void showResultOf(WinState result, const Win& win, const Call& closed) {
    if (result == WinState::lfail) lBossFailView.show(win, closed);
    if (result == WinState::lwin) lBossWinView.show(win, closed);
    if (result == WinState::dhit) dBossHitView.show(win, closed);
    if (result == WinState::dkill) dBossKillView.show(win, closed);
}

void addFightCommands(Package& package) {
    using namespace cs::wordboss;
    package.command(lBossFight, [](Id servant, const HitDone& done) { hit(hitmenggu{.id = servant}, done); });
    package.command(dBossFight, [](Id servant, const HitDone& done) { hit(hitgeerdan{.id = servant}, done); });
    package.command(showNextServant, showResultOf);
    package.command(lReset, [](Id servant, const auto& revived) {
        // The tip is given before the caller goes on with the revived servant. The dinner fight
        // below revives without a tip.
        newCS(comebackmg{.id = servant}).then([] { tip(lang("boss.LServantRestoreSure")); }).then(revived).send();
    });
    package.command(dReset,
                    [](Id servant, const auto& revived) { newCS(comebackg2d{.id = servant}).then(revived).send(); });
}

// ---- both screens

FightView::FightView(BossHitSpec spec)
    : BossHitScreen(std::move(spec)), log_(*this, "Image_list1/listView", "boss/bossItem", fillLine) {
    fight::startSound();
}

// The order matters: the badge is drawn first because its width limits the name, and the name is
// fitted before the badge is placed after it. In a box 200 wide with a badge of 40, the name gets
// 200 - 8 - 40 = 152; without a badge it gets 192.
void FightView::fillLine(const Node& box, const LogLine& line) {
    const Node name = box.at("txtName"), badge = box.at("imgTitle");
    const float badgeWidth = showTitleBadge(badge, line.title) ? badge.size().w * badge.scale().x : 0;
    fitText(name, toText(line.place) + "." + line.name, box.size().w - 8 - badgeWidth);
    placeAfter(badge, name, 2);
    box.at("txtInfo").as<RichText>().runs(formatRichText(line.text, 18, {255, 243, 220}));
}

void FightView::chat() const {
    speak(at("fight/boss"));
    say(at("fight/bubble"), BossProxy::getRandomContent(), {.in = 0.5, .hold = 2, .out = 0.5});
}

// ---- lunch

static bool islBossMax() { return sc::wordboss().menggu.bo > std::ssize(conf().boss.rows()); }

static Boss currentWave() {
    // This must come before the lookup, as there is no row past the last wave. With 50 rows, wave
    // 50 is still fought and 51 means that the raid has been beaten.
    if (islBossMax()) return {.gone = true};
    const auto& raid = sc::wordboss().menggu;
    const auto& wave = conf().boss[raid.bo];
    const auto full = static_cast<double>(wave.hp);
    return {.name = lang("boss.bossName1", raid.bo, wave.name),
            .picture = raiderPicture(wave.index),
            .left = full - static_cast<double>(raid.damage),
            .full = full};
}

// LBossReadyView::changeUI() sets the flag when the raid ends while the list of servants is open.
// The exchange clears it as it reads it, so closing the list again does not repeat the
// announcement.
static void announceIfEnded() {
    if (std::exchange(proxy<BossProxy>().waitPlayEnd, false)) announceEndOfRaid();
}

// The spec gives functions and not values: currentWave and the states read the record whenever
// they are called, so a new answer needs no handing over. A kill leads to next().
LBossFightView::LBossFightView()
    : FightView({.layout = "boss.bossFightView",
                 .boss = currentWave,
                 .fighters = {.states = [] { return fightStates(sc::wordboss().mgft); },
                              .listing = Listing::ableFirst,
                              .order = "lunch",
                              .namesNextOrder = false},
                 .pick = weakestKiller,
                 .hpText = [](const Boss& wave) { return lang("boss.lhp", std::llround(wave.left)); },
                 .shortensPower = false,
                 .send = lBossFight,
                 .revive = lReset,
                 .killed = [this] { next(); },
                 .drawn = [this] { chat(); },
                 .chosen = [this] { chat(); },
                 .picker = lServantListView,
                 .pickerClosed = announceIfEnded}) {
    // The key is the one given as .order above. Lunch begins with the strongest not in front,
    // dinner with the opposite.
    setStrongestFirst("lunch", false);
    // A flag left from an earlier fight would announce an end as soon as the list closes in this
    // one.
    proxy<BossProxy>().waitPlayEnd = false;
    draws([this] { draw(); });
}

void LBossFightView::draw() {
    auto entries = sc::wordboss().rwdLog;
    // Highest id first; entries of equal id keep the order in which they came. It sorts a copy, so
    // the record stays as it is.
    std::ranges::stable_sort(entries, std::greater(), &wire::fUserInfo::id);
    std::vector<LogLine> lines;
    for (const auto& entry : entries) {
        // The place is counted here and not sent: the first line finds lines empty and gets 1, the
        // next one 2.
        const std::string text = lang("boss.log", entry.num) + "#F" + getSomeByKindAndId(1, entry.num2).name;
        lines.push_back({std::ssize(lines) + 1, entry.chenghao, entry.name, text});
    }
    showOrEmpty(log_, std::move(lines));
}

// ---- dinner

static Boss dinnerBoss() {
    const auto& boss = sc::wordboss().ge2dan;
    const auto full = static_cast<double>(boss.allhp);
    return {.name = lang("boss.bossName2"),
            .picture = kingPicture(),
            .left = full - static_cast<double>(boss.damage),
            .full = full,
            .gone = boss.state != fighting};
}

static std::string shareLeft(const Boss& boss) {
    // Per cent with two decimals, rounded down: 2 of 3 gives 6666.67, then 6666, then 66.66. So a
    // boss who has lost 1 of 100000 shows 99.99 and not 100.
    return lang("boss.dhp", std::floor(boss.left * 10000 / boss.full) / 100);
}

// Unlike lunch, this fight turns askRevive and pickAfterRevival off and names no pick of its own.
// It needs no pickerClosed, as waitPlayEnd concerns only the raid.
DBossFightView::DBossFightView()
    : FightView({.layout = "boss.bossFightView",
                 .boss = dinnerBoss,
                 .fighters = {.states = [] { return fightStates(sc::wordboss().g2dft); },
                              .listing = Listing::ableFirst,
                              .order = "dinner",
                              .namesNextOrder = false},
                 .hpText = shareLeft,
                 .shortensPower = false,
                 .send = dBossFight,
                 .revive = dReset,
                 .askRevive = false,
                 .pickAfterRevival = false,
                 .killed = [this] { next(); },
                 .picker = dServantListView}) {
    setStrongestFirst("dinner", true);
    on("hurtRankEvent", hurtRank);
    draws([this] {
        draw();
        showEnd();
    });
    // Both fights share one layout, but only this one fills gMine, in draw().
    at("gMine").visible(true);
    whenEntering([this] { chat(); });  // once the king has a face
}

// The places come with the rows here, while the lunch log counts its own.
void DBossFightView::draw() {
    std::vector<LogLine> lines;
    for (const auto& row : sc::wordboss().hurtRank)
        lines.push_back({row.rid, row.chenghao, row.name, lang("boss.hurtInfo", row.num)});
    showOrEmpty(log_, std::move(lines));

    const auto& mine = sc::wordboss().ge2danMyDmg;
    // A place of 5 gives "5.#F" and the name; with 0 the word for unranked is followed by a space
    // instead of the dot.
    const std::string who =
        placeOrUnranked(mine.g2dmyrank) + (mine.g2dmyrank > 0 ? ".#F" : " #F") + asTyped(sc::user().user.name);
    at("gMine/txtWho").as<RichText>().runs(formatRichText(who, 18, {255, 243, 220}));
    at("gMine/txtHurt").text(lang("boss.hurtInfo", mine.g2dmydamage));
}

void DBossFightView::showEnd() const {
    const auto& boss = sc::wordboss().ge2dan;
    // The damage counts besides the state: once it has reached allhp the boss is told as killed,
    // even if the state has not yet turned to over. With 900 of 1000 and any state but over, he
    // has escaped.
    const bool hasEscaped = boss.state != over && boss.damage < boss.allhp;
    const std::string how = hasEscaped ? lang("boss.bossRun") : lang("boss.killName2", getKillerName());
    at("endPanel/text").text(how + "\n" + lang("boss.playerNum", sc::wordboss().ge2danMyDmg.g2dallman));
    at("endPanel/who").visible(!hasEscaped).image(beatenPicture(kingPicture()));
    at("endPanel/triumph").visible(!hasEscaped);
    at("endPanel/picture").image(hasEscaped ? "assetsRes/res/boss/escaped.png" : "assetsRes/res/boss/beaten.png");
}

}  // namespace game::boss
