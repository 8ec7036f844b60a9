// Servants against the union's bosses: the two fights, their results, and who has hit hardest.
#include "engine/action.h"
#include "game/rank/rank.h"
#include "game/union/union.h"
#include "game/unionBosses/unionBosses_views.h"
#include "gameui/parts/boss_hit_screen.h"
#include "gameui/parts/rank_list.h"
#include "gameui/pictures.h"
#include "sc/player.h"
#include "sornmvc/latest.h"
#include "sornmvc/numbers.h"

namespace game::unionBosses {

constexpr ArtPaths getUnionBossFightImgUrl{"stage/union/unionboss/boss*.png"};  // union boss in battle

using union_::changeStrip;

namespace {

// Leaves the log strip as it is and asks for nothing to do in the hall.
void reloadUnion() { union_::requestEnterUnion(true, ""); }

// A boss that the table lacks counts as gone, so callers need no check of their own.
Boss bossOf(Id id) {
    const auto* row = conf().unionBoss.find(id);
    return row ? Boss{.name = row->name, .picture = getUnionBossFightImgUrl(id)} : Boss{.gone = true};
}

/// What both fights share. A hit counts when its reply has brought a result.
class Fight : public BossHitScreen {
public:
    // A fight may have put another log in the strip; leaving brings the union's log back.
    void close() override {
        BossHitScreen::close();
        changeStrip(union_::unionLog);
    }

protected:
    // The base class gets its behaviour as lambdas. The one for boss() delays the call, since
    // boss() is pure virtual until the derived class is built. Sending a hit goes through
    // awaitResult, and the signal result marks that its reply brought something.
    Fight(std::string layout, Id id, Command<Id, Id, Call> hit, Signal<>& result)
        : BossHitScreen({.layout = std::move(layout),
                         .boss = [this] { return boss(); },
                         .fighters = {.states = [] { return fightStates(sc::club().bossft); }},
                         .hpText = hpText,
                         .shortensPower = false,
                         .send = [=, this](Id servant, const HitDone& done) { hit(id, servant, awaitResult(done)); },
                         .revive = reliveServant,
                         .revival = {bigDialogView, "union.czl"}}) {
        // The signal has to fire before the hit's Call runs, or the hit is reported as having no
        // result.
        listen(result, [this] { hasResult_ = true; });
        draws([this, id] {  // he may go while the player stands here
            const auto* record = findById(sc::club().bossInfo, id);
            // Without a record, or with one that is not killed, the end panel says that the boss
            // has escaped.
            const bool isKilled = record && record->type == killed;
            at("endPanel/triumph").visible(isKilled);
            at("endPanel/text").text(lang(isKilled ? "union.killed" : "union.scaped"));
            at("endPanel/picture").image(isKilled ? "assetsRes/res/boss/beaten.png" : "assetsRes/res/boss/escaped.png");
        });
    }

    virtual Boss boss() const = 0;
    // Called once for each hit that brought a result. It may change the fight's own state, as
    // UnionFightMenu does with the health left.
    virtual HitReply takeResult() = 0;

private:
    static std::string hpText(const Boss& boss) {
        return lang("fight.bossBlood", healthLeft(wholeOf(boss.left), wholeOf(boss.full)));
    }

    // Clears the mark before the command is sent, so a result from an earlier hit cannot count for
    // this one. When the reply is through, done gets the result, or nullopt if none came.
    Call awaitResult(const HitDone& done) {
        hasResult_ = false;
        return whileAlive([this, done] { done(hasResult_ ? std::optional(takeResult()) : std::nullopt); });
    }

    bool hasResult_ = false;
};

// The fight against one of the union's ordinary bosses. The health is given at the start and then
// counted down here by the player's own hits.
class UnionFightMenu : public Fight {
public:
    UnionFightMenu(Id id, Id left)
        : Fight("union.union20", id, unionFight, proxy<UnionBossesProxy>().updateReport), id_(id), left_(left) {}

private:
    Boss boss() const override {
        const auto* record = findById(sc::club().bossInfo, id_);
        // Any state but alive ends the fight, and so does a missing record.
        if (!record || record->type != alive) return {.gone = true};
        Boss boss = bossOf(id_);
        boss.left = static_cast<double>(left_);
        // The row is read only when bossOf has found it.
        boss.full = boss.gone ? 0 : static_cast<double>(conf().unionBoss[id_].hp);
        return boss;
    }

    HitReply takeResult() override {
        // Copied now, because show runs later, when the proxy may already hold the outcome of
        // something else.
        const bool isKill = proxy<UnionBossesProxy>().hasBossDie;
        const Id damage = sc::club().win.cbosspkwin.hit;
        // A blow may exceed what is left: 300 less 450 gives 0, not -150.
        left_ = std::max<Id>(0, left_ - damage);
        // Opens the result first, then refreshes the hall behind it, and last lets the awards drop
        // after a kill or float up after a plain hit.
        const auto show = [isKill](const Call& closed) {
            unionkillReward.show(isKill, closed);
            reloadUnion();
            if (isKill) dropAwards();
            else floatAwards();
        };
        return {.damage = damage, .killed = isKill, .atOnce = isKill, .show = show};
    }

    const Id id_;
    Id left_;  // what others take from it shows at the next visit
};

// The fight against the one elite boss. It is there as long as isOpenHd says so, and no health is
// passed on, only name and picture.
class UnionEliteFightView : public Fight {
public:
    UnionEliteFightView()
        : Fight("union.unionEliteFight", eliteBoss, requestPlayEliteBoss, proxy<UnionBossesProxy>().updateBigReport) {}

private:
    Boss boss() const override { return isOpenHd(eliteBoss) ? bossOf(eliteBoss) : Boss{.gone = true}; }

    HitReply takeResult() override {
        using namespace engine;
        // After 0.6 seconds the scene goes up by 20 and back down by 20, so it ends where it
        // began.
        at("scene").scale(1.04f).run(inTurn({wait(0.6), moveBy(0.15, {0, 20}), moveBy(0.15, {0, -20})}));
        const auto& blow = sc::club().bigWin.cbosspkwin1;
        // Capturing blow copies the record, though it is a reference here. The popup opens later
        // and must show this hit even if the state has changed by then.
        const auto show = [blow, won = rewards(sc::msgwin().items)](const Call& closed) {
            unionEliteReward.show(blow, won, closed);
            reloadUnion();
            floatAwards();
        };
        // The field killed is left at its default, as this fight does not report a kill.
        return {.damage = blow.hit, .show = show};
    }
};

// ---- results

template <class Result> Texts linesOf(const Result& result) {
    // Serves both results, which are different types but share id, hit and gx.
    return {lang("union.bossHurt", bossOf(result.id).name, result.hit), lang("union.addGx", result.gx)};
}

// Foe and rewards appear only after a kill; a plain hit shows just the damage and the
// contribution. All of it is read from the state when the popup is built.
struct UnionkillReward : ResultPopup {
    UnionkillReward(bool isKill, const Call& closed)
        : ResultPopup({.picture = isKill ? "Image_kill" : "Image_fight",
                       .lines = linesOf(sc::club().win.cbosspkwin),
                       .who = isKill ? beatenFoe(bossOf(sc::club().win.cbosspkwin.id).picture) : Outcome(),
                       .rewards = isKill ? rewards(sc::club().win.cbosspkwin.items) : std::vector<Reward>(),
                       .closed = closed}) {}
};

struct UnionEliteReward : ResultPopup {
    UnionEliteReward(const wire::Scbosspkwin1& blow, const std::vector<Reward>& won, const Call& closed)
        : ResultPopup({.picture = "Image_fight", .lines = linesOf(blow), .rewards = won, .closed = closed}) {
        // Waits until the popup has gone before the strip turns to the elite log.
        whenGone([] { changeStrip(union_::eliteLog); });
    }
};

// ---- the ranking

std::vector<RankRow> hitters() {
    std::vector<RankRow> rows;
    // The place is the number of rows so far plus one, so the first gets 1. The order is the one
    // latest returns; nothing is sorted here.
    for (const auto& one : latest(sc::club().uidLog.list, &wire::jslist::uid))
        rows.push_back({.place = std::ssize(rows) + 1,
                        .uid = one.uid,
                        .name = one.name,
                        .value = toText(one.hit),
                        .extra = toText(one.gx)});
    return rows;
}

std::optional<OwnLine> ownHits() {
    // These zeros stay when the player has not hit the boss. The contribution goes into the field
    // server, which is how this ranking uses that column.
    OwnLine own{.name = sc::user().user.name, .place = "0", .value = "0", .server = "0"};
    for (const RankRow& row : hitters())
        if (row.uid == sc::user().user.uid) own = {row.name, toText(row.place), row.value, row.extra};
    return own;
}

struct UnionFightRank : RankScreen<Dialog> {
    // Boss and exp are only for the line about the killer, so they are copied into the callback
    // that draws it.
    UnionFightRank(Id boss, Id exp)
        : RankScreen(
              {.layout = "union.union21",
               .tabs = {{.list = {.rows = hitters,
                                  .stripe = Stripe::none,
                                  .tint = true,
                                  .medalPicture = getRankIconUrl,
                                  .tap = [](const RankRow& row) { rank::showRoleView(row.uid, rank::Card::plain); }},
                         .own = ownHits,
                         .drawn = [=, this] { showKiller(boss, exp); }}}}) {}

    void showKiller(Id boss, Id exp) const {
        const std::string& killer = sc::club().uidLog.kill;
        // As long as nobody has killed the boss, the line gives just its name.
        at("Text_4").text(killer.empty() ? bossOf(boss).name : lang("union.killboss", killer, boss, exp));
    }
};

}  // namespace

void addFightViews(Package& package) {
    package.view<UnionFightMenu>(unionFightMenu);
    package.view<UnionEliteFightView>(unionEliteFightView);
    package.view<UnionkillReward>(unionkillReward);
    package.view<UnionEliteReward>(unionEliteReward);
    package.view<UnionFightRank>(unionFightRank);
}

}  // namespace game::unionBosses
