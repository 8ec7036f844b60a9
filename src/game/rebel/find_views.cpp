// What an explore finds: a boss, his fight and his end, or a box.
#include "cs/peacekingdom.h"
#include "game/bag/bag.h"
#include "game/boss/boss.h"
#include "game/popups/popups.h"
#include "game/rebel/views.h"
#include "gameui/parts/boss_hit_screen.h"
#include "gameui/parts/event_rows.h"
#include "gameui/parts/key_box.h"
#include "sornmvc/numbers.h"

namespace game::rebel {

namespace {

struct SearchResultView : Dialog {
    explicit SearchResultView(const Find& find) : Dialog("rebel.searchResult") {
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
    explicit RebelBoxView(const Find& find)
        : KeyBox({.layout = "rebel.boxView",
                  .name = nameOf(box, find.type_id),
                  .picture = getBoxIcon(find.type_id),
                  .key = keyOf(chests, find.type_id),
                  .open = [id = find.id] { csOpenBox(id); },
                  .refillOn = {&proxy<bag::BagProxy>().upItemList}}) {
        on("shopEvent", [] { rebelShopView.show(); });
    }
};

// ---- the fight

std::string enemyName() { return nameOf(boss, sc::peacekingdom().playInfo.type_id); }

Boss enemy() {
    const auto& info = sc::peacekingdom().playInfo;
    return {enemyName(), getBossIcon(info.type_id), static_cast<double>(info.hp - info.hurt),
            static_cast<double>(info.hp)};
}

/// The server names the score only; the player gains as many points. Both float as words.
void floatGains() {
    auto& awards = proxy<popups::AwardProxy>().awards;
    if (!awards.empty())
        awards.push_back({{resource, points, awards.front().count}, getSomeByKindAndId(resource, points).name});
    for (auto& award : awards)
        if (award.kind == resource && award.id == score) award = {award, lang("rebel.log5")};
    floatAwards();
}

std::vector<RankRow> hurtRows() {
    auto rows = rankRows(sc::peacekingdom().hurtRank);
    for (RankRow& row : rows) row.value = lang("rebel.damage", enemyName(), row.value);
    return rows;
}

FightersSpec rebelFighters() {
    return {.states = [] { return fightStates(sc::peacekingdom().bossft); },
            .bonus = [] { return static_cast<int>(sc::peacekingdom().info.jc); },
            .listing = Listing::byCounter,
            .bonusText = BonusText::apartIfAny,
            .header = [] { return lang("grave.propup", sc::peacekingdom().info.jc); }};
}

class RebelFightView : public BossHitScreen {
public:
    RebelFightView()
        : BossHitScreen({.layout = "rebel.bossFightView",
                         .boss = enemy,
                         .fighters = rebelFighters(),
                         .pick = weakestKiller,
                         .hpText = [](const Boss& shown) { return toText(wholeOf(shown.left)); },
                         .hpAtEnd = true,
                         .shortensPower = false,
                         .send = [this](Id servant, const HitDone& done) { hit(servant, done); },
                         .revive =
                             [](Id servant, const auto& revived) {
                                 newCS(cs::peacekingdom::recoverHero{.hid = servant}).then(revived).send();
                             },
                         .revival = {"game.rebel.BigDialogView", "union.czl"},
                         .pickAfterRevival = false,
                         .killed = [this] { std::exchange(stays_, false) ? next() : close(); },
                         .drawn = [this] { at("crest").visible(sc::peacekingdom().playInfo.type_id == 1); },
                         .picker = "game.rebel.ServantListView",
                         .refillOn = {&proxy<RebelProxy>().updateState, &proxy<RebelProxy>().updateEnemyInfo,
                                      &proxy<RebelProxy>().updateFighters}}) {
        on("shopEvent", [] { rebelShopView.show(); });
        listen(proxy<RebelProxy>().updateBossHurtRank, [this] { hurts_.refill(); });
        whenGone(dropAwards);
    }

private:
    void hit(Id servant, const HitDone& done) {
        auto& result = proxy<RebelProxy>().winInfo;
        result.reset();
        request(cs::peacekingdom::play{.hid = servant, .id = sc::peacekingdom().playInfo.id})
            .then([this, &result, done] {
                if (result) done(replyOf(*result));
            })
            .end([done] { done({}); })
            .send();
    }

    HitReply replyOf(const wire::Scbosspkwin& hit) {
        game::boss::hitSound();
        if (hit.items.empty()) return {.damage = hit.hit, .met = floatGains};
        const auto show = [hit, name = enemyName(), stay = whileAlive([this] { stays_ = true; })](const auto& closed) {
            rebelWinView.show({name, hit, stay, closed});
        };
        return {.damage = hit.hit, .killed = true, .show = show};
    }

    RankList hurts_{*this,
                    "hurts/hurtList",
                    {.rows = hurtRows, .row = "common/hurtRow", .medal = false, .numberKey = "act.baiFu.rank"}};
    bool stays_ = false;  // after the kill
};

ResultSpec resultOf(const Kill& kill) {
    ResultSpec spec{.layout = "rebel.bossWinView", .picture = "Image_kill", .details = true, .closed = kill.closed};
    std::int64_t gain = kill.hit.gx;
    for (const Reward& reward : rewards(kill.hit.items)) {
        if (reward.kind == resource && reward.id == score) gain += reward.count;
        else spec.rewards.push_back(reward);
    }
    const std::string plus = "+" + toText(gain);
    spec.lines = {lang("rebel.win_tip", kill.name), lang("rebel.score", plus) + "    " + lang("rebel.points") + plus};
    return spec;
}

struct RebelWinView : ResultPopup {
    explicit RebelWinView(const Kill& kill) : ResultPopup(resultOf(kill)) {
        dropAwards();
        if (kill.stay) on("close", kill.stay);
    }
};

}  // namespace

void addFindViews(Package& package) {
    package.view<SearchResultView>(searchResultView);
    package.view<RebelBoxView>(rebelBoxView);
    package.view<RebelFightView>(rebelFightView);
    package.view<RebelWinView>(rebelWinView);
}

}  // namespace game::rebel
