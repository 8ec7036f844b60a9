// What an explore finds: a boss, his fight and his end, or a box.
#include "conf/reward_kinds.h"
#include "game/bag/bag.h"
#include "game/boss/boss.h"
#include "game/popups/popups.h"
#include "game/rebel/rebel_views.h"
#include "gameui/effects.h"
#include "gameui/parts/boss_hit_screen.h"
#include "gameui/parts/event_rows.h"
#include "gameui/parts/key_box.h"
#include "sornmvc/numbers.h"

namespace game::rebel {

namespace {

struct SearchResultView : Dialog {
    SearchResultView() : Dialog("rebel.searchResult") {
        // A copy, which the handler keeps too: the fight starts with the find on display even if
        // probing has changed by then.
        const Find find = sc::peacekingdom().probing;
        at("name").text(nameOf(find.type, find.type_id));
        at("stage/boss").image(getBossIcon(find.type_id));
        on("fightEvent", [this, find] {
            close();
            csGo(find);
        });
    }
};

constexpr ChestKey chests[] = {{1, 378, "rebel.gold_key"}, {2, 379, "rebel.silver_key"}, {3, 380, "rebel.copper_key"}};

struct RebelBoxView : KeyBox {
    // type_id decides the name, picture and key, while id tells the server which box to open. Only
    // the id is copied into the handler, as find is just a reference.
    explicit RebelBoxView(const Find& find)
        : KeyBox({.layout = "rebel.boxView",
                  .name = nameOf(box, find.type_id),
                  .key = keyOf(chests, find.type_id),
                  .open = [id = find.id] { csOpenBox(id); }}) {
        on("shopEvent", showShopView);
        // The picture and the up and down movement are set only if the chest is still visible once
        // KeyBox has been built.
        if (at("chest").visible()) repeatUpAndDown(at("chest").image(getBoxIcon(find.type_id)), 1.2, 8);
    }
};

// ---- the fight

constexpr View<PersonPickerSpec> servantListView{"game.rebel.ServantListView"};
constexpr Command<PersonPickerSpec> showServantView{"game.rebel.RebelCommand.showServantView"};

std::string enemyName() { return nameOf(boss, sc::peacekingdom().playInfo.type_id); }

Boss enemy() {
    const auto& info = sc::peacekingdom().playInfo;
    // What is left is the full strength less the damage so far: hp 1000 and hurt 250 give 750 of
    // 1000.
    return {enemyName(), getBossIcon(info.type_id), static_cast<double>(info.hp - info.hurt),
            static_cast<double>(info.hp)};
}

/// The server names the score only; the player gains as many points. Both float as words.
void floatGains() {
    auto& awards = proxy<popups::AwardProxy>().awards;
    // The added points copy the count of the first award, so there has to be one: a score of 30
    // floats together with 30 points.
    if (!awards.empty())
        awards.push_back(
            {{reward::resource, points, awards.front().count}, getSomeByKindAndId(reward::resource, points).name});
    // Gives the score its own wording; other awards keep the name they have.
    for (auto& award : awards)
        if (award.kind == reward::resource && award.id == score) award = {award, lang("rebel.log5")};
    floatAwards();
}

std::vector<RankRow> hurtRows() { return inWords(rankRows(sc::peacekingdom().hurtRank), "rebel.damage", enemyName()); }

// Functions instead of values, so that states and bonus are read afresh from sc::peacekingdom()
// whenever the screen asks.
FightersSpec rebelFighters() {
    return {.states = [] { return fightStates(sc::peacekingdom().bossft); },
            .bonus = [] { return static_cast<int>(sc::peacekingdom().info.jc); },
            .listing = Listing::byCounter,
            .bonusText = BonusText::apartIfAny,
            .header = [] { return lang("grave.propup", sc::peacekingdom().info.jc); }};
}

// Describes the fight for the common hit screen. The result of the blow in HitDone is ignored when
// sending: only the servant and the boss's id go out, and the damage shown comes from the reply,
// see showHit().
BossHitSpec rebelFight() {
    return {.layout = "rebel.bossFightView",
            .boss = enemy,
            .fighters = rebelFighters(),
            .pick = weakestKiller,
            .hpText = [](const Boss& shown) { return toText(wholeOf(shown.left)); },
            .hpAtEnd = true,
            .shortensPower = false,
            .send = [](Id servant, const HitDone&) { csFight(servant, sc::peacekingdom().playInfo.id); },
            .revive = [](Id servant, const auto&) { csRecoverHero(servant); },
            .revival = {"game.rebel.BigDialogView", "union.czl"},
            .pickAfterRevival = false,
            .picker = servantListView.key,
            .showPicker = showServantView};
}

const wire::Scbosspkwin& lastHit() { return sc::peacekingdom().win.cbosspkwin; }

// A blow goes round in a circle: the spec's send calls csFight, startHitEffect announces the
// reply, and showHit() hands the damage back to the base class through answer(). A revival ends in
// answer() too, with an empty reply. Awards not yet shown are dropped when the screen goes.
class RebelFightView : public BossHitScreen {
public:
    RebelFightView() : BossHitScreen(rebelFight()) {
        auto& rebels = proxy<RebelProxy>();
        on("shopEvent", showShopView);
        listen(rebels.startHitEffect, [this] { showHit(); });
        listen(rebels.recoverFight, [this] { answer({}); });
        whenGone(dropAwards);
        draws([this] { at("crest").visible(sc::peacekingdom().playInfo.type_id == chief); });
    }

private:
    static constexpr Id chief = 1;

    void showHit() {
        // A hit that brought items was the last one. That and the name are taken now, so tell does
        // not depend on which boss playInfo holds when it is called.
        const auto tell = [isKill = !lastHit().items.empty(), name = enemyName()] {
            if (isKill) showRebelWinView(name);
            else floatGains();
        };
        game::boss::hitSound();
        answer(HitReply{.damage = lastHit().hit, .met = tell});
    }

    RankList hurts_{*this,
                    "hurts/hurtList",
                    {.rows = hurtRows, .row = "common/hurtRow", .medal = false, .numberKey = "act.baiFu.rank"}};
};

ResultSpec victoryOver(const std::string& name) {
    ResultSpec spec{
        .layout = "rebel.bossWinView", .picture = "Image_kill", .who = beatenFoe(enemy().picture), .details = true};
    // Score can come in gx and among the items, and the popup shows one sum: gx 50 and a score
    // item of 20 give "+70". Such items are therefore kept out of the reward list, or they would
    // be shown twice.
    std::int64_t gain = lastHit().gx;
    for (const Reward& reward : rewards(lastHit().items)) {
        if (reward.kind == reward::resource && reward.id == score) gain += reward.count;
        else spec.rewards.push_back(reward);
    }
    const std::string plus = "+" + toText(gain);
    // The same sum stands for score and points, as the player gains equally many of both.
    spec.lines = {lang("rebel.win_tip", name), lang("rebel.score", plus), lang("rebel.points") + plus};
    return spec;
}

/// Its button leaves the player on the field; any other tap takes him back to the camp.
struct RebelWinView : ResultPopup {
    explicit RebelWinView(const std::string& name) : ResultPopup(victoryOver(name)) {
        // The popup lists the gains itself, so the waiting awards must not float as well.
        dropAwards();
        // Names the base class on purpose: a plain close() would run the override below and hide
        // the fight too.
        on("stay", [this] { ResultPopup::close(); });
    }

    void close() override {
        rebelFightView.hide();
        ResultPopup::close();
    }
};

}  // namespace

// The classes above are in an unnamed namespace, so they can be bound to their keys only here.
// RebelBoxView gets no command and is opened through its view key.
void addFindViews(Package& package) {
    package.view<SearchResultView>(searchResultView, showRebelSearchView);
    package.view<RebelBoxView>(rebelBoxView);
    package.view<RebelFightView>(rebelFightView, showRebelFightView);
    package.view<RebelWinView>(rebelWinView, showRebelWinView);
    package.view<PersonPicker>(servantListView, showServantView);
}

}  // namespace game::rebel
