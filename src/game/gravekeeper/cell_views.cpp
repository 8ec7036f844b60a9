// What a cell holds: a boss and the result of hitting it, or a chest and its contents.
#include "cs/tomb.h"
#include "engine/action.h"
#include "game/bag/bag.h"
#include "game/gravekeeper/views.h"
#include "gameui/effects.h"
#include "gameui/parts/boss_hit_screen.h"
#include "gameui/parts/event_rows.h"
#include "gameui/parts/key_box.h"
#include "gameui/pictures.h"
#include "gameui/rankings.h"
#include "sc/player.h"
#include "sornmvc/numbers.h"
#include "sornmvc/process.h"

namespace game::gravekeeper {

namespace {

void hit(Id servant, Id cell, Id npc, const HitDone& done) {
    auto& tomb = proxy<GravekeeperProxy>();
    const auto play = [&tomb, npc, done] {
        if (!tomb.rewardList) return;
        const wire::Tombbosswin win = *tomb.rewardList;
        const auto show = [=](const std::function<void()>& closed) { gravekillAwardView.show({npc, win, closed}); };
        done(HitReply{.damage = win.hit, .killed = win.status == 1, .show = show});
    };
    tomb.rewardList.reset();
    newCS(cs::tomb::play{.hid = servant, .id = cell}).then(play).end([done] { done({}); }).send();
}

BossHitSpec fightOf(Id cell, Id visit, Id npc) {
    auto& tomb = proxy<GravekeeperProxy>();
    const auto boss = [=] {
        const auto& info = sc::tomb().playInfo;
        return Boss{nameOf(npc), getFightingBossImg(npc), static_cast<double>(info.hp),
                    static_cast<double>(info.totalHp), visit == deadBoss};
    };
    return {.layout = "gravekeeper.graveFightView",
            .boss = boss,
            .fighters = {.states = [] { return fightStates(sc::tomb().bossft); },
                         .bonus = [] { return static_cast<int>(sc::tomb().info.jc); },
                         .bonusText = BonusText::apart,
                         .header = [] { return lang("grave.propup", sc::tomb().info.jc); }},
            .pick = weakestKiller,
            .hpText = [](const Boss& shown) { return lang("grave.hp", wholeOf(shown.left)); },
            .shortensPower = false,
            .send = [=](Id servant, const HitDone& done) { hit(servant, cell, npc, done); },
            .revive = [](Id servant,
                         const auto& revived) { newCS(cs::tomb::recoverHero{.hid = servant}).then(revived).send(); },
            .revival = {.question = "grave.czl"},
            .picker = "game.gravekeeper.GraveservantView",
            .refillOn = {&tomb.updateFighterList, &tomb.upScore}};
}

/// When a stone has fallen, any of them comes loose.
void crumble(const Node& vault) {
    const auto loosen = [vault] {
        vault.at("luoshi" + toText(process().random.between(1, 3))).as<Animation>().play("luoshi1");
    };
    for (const Node& stone : vault.children()) {
        stone.as<Animation>().onEvent([loosen](const Animation::Event& event) {
            if (event.kind == Animation::Event::Kind::ended) loosen();
        });
        loosen();
    }
}

class GravefightView : public BossHitScreen {
public:
    GravefightView(Id cell, Id visit, Id npc) : BossHitScreen(fightOf(cell, visit, npc)), npc_(npc) {
        on("act", [] { graveshopView.show(); });
        whenGone([] { proxy<GravekeeperProxy>().updateTombInfo(); });
        at("hurts").visible(visit != deadBoss);
        if (visit == deadBoss) {
            showReport();
            return;
        }
        listen(proxy<GravekeeperProxy>().updateHurtrank, [this] { showHurts(); });
        showHurts();
        crumble(at("ani"));
    }

private:
    std::vector<RankRow> hurtRows() const {
        auto rows = rankRows(sc::tomb().hurtRank);
        for (RankRow& row : rows) row.value = lang("grave.hurtboss", nameOf(npc_), row.value);
        return rows;
    }

    void showHurts() {
        const auto& own = sc::tomb().myhurtRank;
        hurts_.refill();
        at("hurts/myHurt").text(lang("grave.hurtboss", nameOf(npc_), own.myScore));
        at("hurts/myPlace").text(placeOrUnranked(own.myScorerank, "grave.ranking") + "     " + own.myName);
    }

    void showReport() const {
        const auto& kill = sc::tomb().killInfo;
        const Node panel = at("endPanel");
        panel.at("picture").image(getFightingBoss(npc_)).grey(true);
        panel.at("text").text(lang("grave.killed", nameOf(npc_), kill.num) + "\n" +
                              lang("grave.whokill", kill.killer.name));
        const Point place = panel.place();
        panel.place(place.x, place.y + 300).run(ease(engine::Curve::backOut, engine::moveTo(0.8, place)));
        at("glory").visible(true).opacity(0).run(engine::inTurn({engine::wait(0.8), engine::fadeIn(0.2)}));

        const Node prize = at("glory/scbg").visible(kill.killer.name == sc::user().user.name);
        if (const auto* drop = findBy(sc::tomb().drop, &wire::TombDrop::npc, npc_))
            prize.at("score").text(lang("grave.killscore", drop->score, drop->score));
        if (kill.item.id != 0)
            RewardGrid(prize, "item", {.glows = true, .answers = false, .scale = 0.9f}).show(rewards({kill.item}));
    }

    const Id npc_;
    RankList hurts_{
        *this,
        "hurts/hurtList",
        {.rows = [this] { return hurtRows(); }, .row = "common/hurtRow", .medal = false, .numberKey = "grave.ranking"}};
};

ResultSpec resultOf(const HitResult& hit) {
    const bool isKill = hit.win.status == 1;
    const std::string name = nameOf(hit.npc), gain = "+" + toText(hit.win.score);
    return {.layout = "gravekeeper.graveWinView",
            .picture = isKill ? "Image_kill" : "Image_fight",
            .lines = {isKill ? lang("grave.killboss", name) : lang("grave.nokillboss", name, hit.win.hit),
                      lang("grave.hdscore") + gain + "    " + lang("rebel.points") + gain},
            .rewards = isKill ? rewards(hit.win.items) : std::vector<Reward>(),
            .details = true,
            .more = tellsInTombLook,
            .closed = hit.closed};
}

struct GravekillAwardView : ResultPopup {
    explicit GravekillAwardView(const HitResult& hit) : ResultPopup(resultOf(hit)) { whenGone(dropAwards); }
};

// ---- chests

constexpr ChestKey chests[] = {{8, 399, "grave.cukey"}, {9, 398, "grave.silverkey"}, {10, 397, "grave.goldkey"}};

KeyBoxSpec boxOf(Id cell, Id npc) {
    return {.layout = "gravekeeper.graveBoxView",
            .name = nameOf(npc),
            .picture = getBoxState(npc, 0),
            .key = keyOf(chests, npc),
            .open = [cell] { requestOpenBox(cell); },
            .refillOn = {&proxy<bag::BagProxy>().upItemList}};
}

struct GraveBoxView : KeyBox {
    GraveBoxView(Id cell, Id npc) : KeyBox(boxOf(cell, npc)) {
        listen(proxy<GravekeeperProxy>().updateOpenBoxAni, [this, npc] {
            whenGone([npc] { graveBoxAwardView.show(npc); });  // also if the player does not wait for the lid
            playOpening(getBoxState(npc, 2));
        });
    }
};

ResultSpec contentsOf(Id npc) {
    const auto& win = proxy<GravekeeperProxy>().rewardList;
    ResultSpec spec{
        .layout = "gravekeeper.graveBoxAwardView", .details = true, .more = tellsInTombLook, .closed = dropAwards};
    if (win) spec.rewards = rewards(win->items);
    if (!spec.rewards.empty() && keyOf(chests, npc).item != 0) spec.lines = {lang("grave.info" + toText(npc))};
    return spec;
}

struct GraveBoxAwardView : ResultPopup {
    explicit GraveBoxAwardView(Id npc) : ResultPopup(contentsOf(npc)) {}
};

}  // namespace

void addCellViews(Package& package) {
    package.view<GravefightView>(gravefightView);
    package.view<GravekillAwardView>(gravekillAwardView);
    package.view<GraveBoxView>(graveBoxView);
    package.view<GraveBoxAwardView>(graveBoxAwardView);
}

}  // namespace game::gravekeeper
