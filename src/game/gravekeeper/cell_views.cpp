// What a cell holds: a boss and the result of hitting it, or a chest and its contents.
#include "engine/action.h"
#include "game/bag/bag.h"
#include "game/gravekeeper/gravekeeper_views.h"
#include "gameui/chance.h"
#include "gameui/effects.h"
#include "gameui/parts/boss_hit_screen.h"
#include "gameui/parts/event_rows.h"
#include "gameui/parts/key_box.h"
#include "gameui/pictures.h"
#include "gameui/rankings.h"
#include "sc/player.h"
#include "sornmvc/numbers.h"

namespace game::gravekeeper {

namespace {

constexpr ArtPaths getFightingBossImg{"gravekeeper/boss/*.png"};  // tomb boss

constexpr View<PersonPickerSpec> graveservantView{"game.gravekeeper.GraveservantView"};
constexpr Command<PersonPickerSpec> graveservant{"game.fight.FightCommand.graveservant"};

constexpr std::string_view victories = "mojinxiaowei-zhandou-jisha";  // an animation: titles, and lights beside them

/// The price stands between the first four characters and the last four.
std::string revivalQuestion() {
    // Four characters of three bytes each in UTF-8. A text of ten such characters is cut at bytes
    // 12 and 18, which marks the fifth and the sixth.
    constexpr std::size_t plain = 12;  // bytes
    const std::string text = lang("grave.czl");
    // With 24 bytes or fewer nothing would be left between the two plain parts, and below 12 the
    // subtraction further down would wrap around.
    if (text.size() <= 2 * plain) return text;
    // In UTF-8 the bytes after the first of a character have the form 10xxxxxx. A cut before such
    // a byte would tear the character apart.
    const auto splitsCharacter = [&](std::size_t at) { return at > 0 && (text[at] & 0xC0) == 0x80; };
    // The first cut moves back and the second forward, so a character that lies across a cut goes
    // whole into the marked part.
    std::size_t from = plain, to = text.size() - plain;
    while (splitsCharacter(from)) --from;
    while (splitsCharacter(to)) ++to;
    return text.substr(0, from) + "#G" + text.substr(from, to - from) + "#D" + text.substr(to);
}

// The states, the bonus and the header are functions, so the screen gets the values of the moment
// and not those from when it was opened.
FightersSpec tombFighters() {
    return {.states = [] { return fightStates(sc::tomb().bossft); },
            .bonus = [] { return static_cast<int>(sc::tomb().info.jc); },
            .bonusText = BonusText::apart,
            .header = [] { return lang("grave.propup", sc::tomb().info.jc); },
            .chooseKey = "grave.sure",
            .reviveKey = "grave.reset"};
}

// The boss is put together anew at each call, so its health follows playInfo. Whether it is dead
// comes from the visit and does not change while the view is open.
BossHitSpec fightOf(Id cell, Id visit, Id npc) {
    const auto boss = [=] {
        const auto& info = sc::tomb().playInfo;
        return Boss{nameOf(npc), getFightingBossImg(npc), static_cast<double>(info.hp),
                    static_cast<double>(info.totalHp), visit == deadBoss};
    };
    // The callback that send receives is left unused: the answer to a hit arrives as a signal of
    // the proxy, and GravefightView passes it on through answer().
    return {.layout = "gravekeeper.graveFightView",
            .boss = boss,
            .fighters = tombFighters(),
            .pick = weakestKiller,
            .hpText = [](const Boss& shown) { return lang("grave.hp", wholeOf(shown.left)); },
            .shortensPower = false,
            .send = [cell](Id servant, const HitDone&) { requestFightBoss(servant, cell); },
            .revive = requestRecover,
            .revival = {.view = "game.gravekeeper.GraveDialogView", .words = revivalQuestion()},
            .picker = graveservantView.key,
            .showPicker = graveservant};
}

/// When a stone has fallen, any of them comes loose.
void crumble(const Node& vault) {
    const auto loosen = [vault] { anyOf(vault.children()).as<Animation>().play("luoshi1"); };
    // Each stone starts one fall at once, and each end starts another, so the vault keeps
    // crumbling without a timer.
    for (const Node& stone : vault.children()) {
        whenEnded(stone.as<Animation>(), loosen);
        loosen();
    }
}

/// Two swords meet on it, and stay crossed.
void armButton(const Node& button) {
    const auto swords = button.add(animation("duizhan")).place(46, button.size().h / 2).as<Animation>().hold();
    swords.after(0.1, [swords] { swords.speed(0.8f).play("duizhanzhuangji"); });
    // The clash runs at 0.8 of the speed, so the normal speed has to be set again for the idle
    // movement.
    whenEnded(swords, [swords] { swords.speed(1).play("duizhandaiji"); });
}

// One view for two visits: a dead boss gets a report of who killed it, a living one gets the
// fight. The signals of a hit are listened to only in a fight.
class GravefightView : public BossHitScreen {
public:
    GravefightView(Id cell, Id visit, Id npc) : BossHitScreen(fightOf(cell, visit, npc)), npc_(npc) {
        on("act", showShopView);
        at("hurts").visible(visit != deadBoss);
        if (visit == deadBoss) showReport();
        else beginFight();
    }

private:
    // A hit ends in one of two ways: startHitEffect brings a result to show, and hitEnded gives an
    // empty answer. After a shown result, showNextServant lets the fight go on.
    void beginFight() {
        listen(tomb_.startHitEffect, [this] { showHit(); });
        listen(tomb_.hitEnded, [this] { answer({}); });
        listen(tomb_.showNextServant, [this] {
            // The function is taken out before it is called. A second signal then finds nothing to
            // run, and the call itself may lead to a new hit that stores the next one.
            if (goOn_) std::exchange(goOn_, {})();
        });
        draws([this] { showOwnHurt(); });
        armButton(at("fight/btn_fight"));
        crumble(at("ani"));
    }

    // The result popup is opened in the middle of the reply: tell() keeps the function that
    // continues the fight, and it runs when the popup has gone.
    void showHit() {
        const auto tell = [this](const std::function<void()>& goOn) {
            goOn_ = goOn;
            gravekillAwardView.show(npc_);
        };
        answer(HitReply{.damage = sc::tomb().win.hit, .killed = sc::tomb().win.status == 1, .show = tell});
    }

    void showOwnHurt() const {
        const auto& own = sc::tomb().myhurtRank;
        at("hurts/myHurt").text(lang("grave.hurtboss", nameOf(npc_), own.myScore));
        at("hurts/myPlace").text(placeOrUnranked(own.myScorerank, "grave.ranking") + "     " + own.myName);
    }

    // The panel slides in first, and the glory of the killer appears when it has arrived.
    void showReport() const {
        constexpr double sliding = 0.8;
        const auto& kill = sc::tomb().killInfo;
        const Node panel = at("endPanel"), glory = at("glory");
        panel.at("picture").image(getFightingBoss(npc_)).grey(true);
        panel.at("text").text(lang("grave.killed", nameOf(npc_), kill.num) + "\n" +
                              lang("grave.whokill", kill.killer.name));
        // The final place is read before the panel is moved 300 up, because the slide has to end
        // there. The same 0.8 seconds are used for the wait below.
        const Point place = panel.place();
        panel.place(place.x, place.y + 300).run(ease(engine::Curve::backOut, engine::moveTo(sliding, place)));
        panel.after(sliding, [glory] { playOnce(glory.visible(true).at("title"), "weijiaochenggong"); });

        const auto& me = sc::user().user;  // on merged servers two may have one name
        // The name must match, and the uid too if the report has one. With uid 0 the name alone
        // decides.
        const bool isOwn = kill.killer.name == me.name && (kill.killer.uid == 0 || kill.killer.uid == me.uid);
        const Node prize = glory.at("scbg").visible(isOwn);
        if (const auto* drop = findBy(sc::tomb().drop, &wire::TombDrop::npc, npc_))
            prize.at("score").text(lang("grave.killscore", drop->score, drop->score));
        // An item with id 0 means that the kill brought no item, so no icon is drawn.
        if (kill.item.id != 0)
            showIcons(prize.at("item"), rewards({kill.item}), {.glows = true, .answers = false, .scale = 0.9f});
    }

    // Made anew at each call from the current ranking, with the boss's name in the words of each
    // row.
    std::vector<RankRow> hurtRows() const {
        return inWords(rankRows(sc::tomb().hurtRank), "grave.hurtboss", nameOf(npc_));
    }

    GravekeeperProxy& tomb_ = proxy<GravekeeperProxy>();
    const Id npc_;
    // Empty while no result is open.
    std::function<void()> goOn_{};  // once the result of a hit has been read
    RankList hurts_{
        *this,
        "hurts/hurtList",
        {.rows = [this] { return hurtRows(); }, .row = "common/hurtRow", .medal = false, .numberKey = "grave.ranking"}};
};

// A hit that does not kill shows the damage, but neither rewards nor the picture of the beaten
// boss. The score is named in both cases: 30 gives "+30" in two lines.
ResultSpec resultOf(Id npc, const wire::Tombbosswin& hit) {
    const bool isKill = hit.status == 1;
    const std::string gain = "+" + toText(hit.score);
    return {.layout = "gravekeeper.graveWinView",
            .lines = {isKill ? lang("grave.killboss", nameOf(npc)) : lang("grave.nokillboss", nameOf(npc), hit.hit),
                      lang("grave.hdscore") + gain, lang("rebel.points") + gain},
            .who = isKill ? beatenFoe(getFightingBossImg(npc)) : Outcome(),
            .rewards = isKill ? rewards(hit.items) : std::vector<Reward>(),
            .perLine = 5,
            .details = true,
            .more = tellsInTombLook};
}

struct GravekillAwardView : ResultPopup {
    explicit GravekillAwardView(Id npc) : ResultPopup(resultOf(npc, sc::tomb().win)) {
        // Each call adds an animation of its own, so the lights and the title play side by side.
        // The title added last depends on whether the boss fell.
        const auto play = [this](std::string_view movement) {
            return find("banners").add(animation(victories)).as<Animation>().play(movement);
        };
        followWith(play("denghuo-baozha"), "denghuo-baozha", "denghuo-daiji");
        play(sc::tomb().win.status == 1 ? "jishachenggong" : "zhandou");
        // This is the other half of showHit(): the awards are dropped first, then showNextServant
        // has the fight view run the function it kept.
        whenGone([] {
            dropAwards();
            showNextServant();
        });
    }
};

// ---- chests

enum : Id { copperChest = 8, silverChest, goldChest };  // NPCs
// Ties each chest to the item that opens it and to the text about that key. The chest numbers
// continue those of the bosses, which end at 7, and match the range in fillCell().
constexpr ChestKey chests[] = {
    {copperChest, 399, "grave.cukey"}, {silverChest, 398, "grave.silverkey"}, {goldChest, 397, "grave.goldkey"}};

/// The movements of a chest begin with it.
std::string metalOf(Id npc) { return npc == copperChest ? "tong" : npc == silverChest ? "yin" : "jin"; }

// A tap on the button only sends the request. The lid opens when the proxy signals
// updateOpenBoxAni, so a request without that signal leaves the chest shut.
class GraveBoxView : public KeyBox {
public:
    GraveBoxView(Id cell, Id npc)
        : KeyBox({.layout = "gravekeeper.graveBoxView", .name = nameOf(npc), .key = keyOf(chests, npc), .open = [cell] {
                      requestOpenBox(cell);
                  }}) {
        // For the copper chest this is "tongbaoxiang-guang-daiji".
        chest_.play(metalOf(npc) + "baoxiang-guang-daiji");
        listen(proxy<GravekeeperProxy>().updateOpenBoxAni, [this, npc] { spring(npc); });
    }

private:
    void spring(Id npc) {
        // Turned off first, so that a second tap while the lid moves cannot send another request.
        buttonClickEnabled(at("openBtn"), false);
        getsomething();
        // The end of the lid's movement closes the view, and its going opens the contents; closing
        // it earlier by hand leads to the same step.
        whenEnded(chest_.play(metalOf(npc) + "baoxiang-dakai-donghua"), [this] { close(); });
        whenGone([npc] { showBoxAwardView(npc); });  // also if the player does not wait for the lid
    }

    const Animation chest_ = at("chest").as<Animation>();
};

// The contents come from the same win data as the result of a hit, so they have to be read before
// the awards are dropped on closing.
ResultSpec contentsOf(Id npc) {
    ResultSpec spec{.layout = "gravekeeper.graveBoxAwardView",
                    .rewards = rewards(sc::tomb().win.items),
                    .perLine = 5,
                    .details = true,
                    .more = tellsInTombLook,
                    .closed = dropAwards};
    // The line of text needs both rewards and a key that is known for this chest; the silver
    // chest, NPC 9, uses grave.info9.
    if (!spec.rewards.empty() && keyOf(chests, npc).item != 0) spec.lines = {lang("grave.info" + toText(npc))};
    return spec;
}

struct GraveBoxAwardView : ResultPopup {
    explicit GraveBoxAwardView(Id npc) : ResultPopup(contentsOf(npc)) {}
};

}  // namespace

// The fight and its result are registered without a command, and are opened through show() on
// their views.
void addCellViews(Package& package) {
    package.view<GravefightView>(gravefightView);
    package.view<PersonPicker>(graveservantView, graveservant);
    package.view<GravekillAwardView>(gravekillAwardView);
    package.view<GraveBoxView>(graveBoxView, showOpenBoxView);
    package.view<GraveBoxAwardView>(graveBoxAwardView, showBoxAwardView);
}

}  // namespace game::gravekeeper
