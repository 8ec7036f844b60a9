// A fight that the server has decided, played back blow by blow.
#include <algorithm>
#include "conf/conf.h"
#include "conf/yamen.h"
#include "engine/action.h"
#include "game/yamen/hall_views.h"
#include "gameui/chance.h"
#include "gameui/dress.h"
#include "gameui/effects.h"
#include "gameui/fit_text.h"
#include "gameui/names.h"
#include "gameui/parts/duel.h"
#include "gameui/parts/steps.h"

namespace game::yamen {

using engine::Curve, engine::ease, engine::inTurn, engine::moveBy, engine::scaleTo, engine::together, engine::wait;

static std::string lineOf(Id servant, bool isCritical) {
    const auto* lines = conf().pvpText.find(servant);
    if (!lines) return "";
    const auto& choice = isCritical ? lines->skillText : lines->hitText;
    return choice.empty() ? "" : anyOf(choice);
}

// Short lines get a least size: a text of 180 by 30 or less has a ground of 240 by 130, and one of
// 200 by 40 gets 260 by 140.
static void fitBubble(const Node& bubble) {
    const Size line = bubble.at("text").as<Label>().textSize();
    bubble.at("ground").size({line.w > 180 ? line.w + 60 : 240, line.h > 30 ? line.h + 100 : 130});
}

namespace {

constexpr Command<> hitNormal{"game.yamen.hitNormal"}, hitCrit{"game.yamen.hitCrit"};

struct Side {
    DuelSide duel;
    Node bubble, marker;  // where blows against him land
    Id servant = 0;
};

class FightView : public Screen {
public:
    // The first member is the player's own servant and the second his opponent; a side without a
    // member stays as it was laid out.
    explicit FightView(HallProxy* hall) : Screen("yamen.fightView"), hall_(*hall) {
        const auto& base = hall->state.win.fight.base;
        if (!base.empty()) enter(mine_, base[0]);
        if (base.size() > 1) enter(theirs_, base[1]);
        on("skip", [this] {
            // Applies only the blows that have not begun. One already under way has been counted
            // in `next_` and still lands by its own timer, so nothing is subtracted twice.
            // Clearing `isResultDue_` keeps that blow's nextBlow from calling end() again.
            for (; next_ < blows_.size(); ++next_) hurt(struckBy(blows_[next_]), blows_[next_].damge);
            isResultDue_ = false;
            end();
        });
    }

    void enterStage() override {
        Screen::enterStage();
        nextBlow();  // not before: without blows the result comes at once, and has to lie in front
    }

    /// Whoever leaves early hears no result, and after the last fight nobody is left in the line-up.
    void close() override {
        Screen::close();
        if (hall_.over.isover == 1 || hall_.state.fight.fheros.empty()) hall_.chooseView.hide();
    }

private:
    static void enter(Side& side, const wire::YaMenMember& member) {
        side.servant = member.hid;
        side.duel.enter({.servant = member.hid,
                         .dress = member.skin,
                         .name = lang("yamen.dj", servantName(member.hid), member.level),
                         .detail = lang("yamen.aptitude") + toText(member.azz),
                         .hp = member.hp,
                         .full = member.hpmax});
    }

    // `next_` moves on before the blow is played, so it counts the blows begun: of three, it is 3
    // while the last is still in the air.
    void nextBlow() {
        if (next_ < blows_.size()) strike(blows_[next_++]);
        else if (isResultDue_) end();
    }

    void end() {
        settle();
        hall_.checkWinOrFailed();
    }

    /// Whoever has won laughs, and the other one sulks.
    void settle() {
        // The last blow and end() both come here; the flag lets only the first call set the faces.
        // A fight without blows relies on the call in end().
        if (std::exchange(isSettled_, true)) return;
        const bool hasWon = hall_.state.win.fight.win == 1;
        laughOrSulk(mine_.duel.figure(), hasWon);
        laughOrSulk(theirs_.duel.figure(), !hasWon);
    }

    // An `aid` of 0 means that the player's servant strikes, so the opponent is hit.
    Side& struckBy(const wire::YaMenFigHtLog& blow) { return blow.aid == 0 ? theirs_ : mine_; }

    static void hurt(Side& struck, std::int64_t damage) { struck.duel.fallTo(struck.duel.hp() - damage); }

    // A plain blow lands at 1.15 s and the next starts at 2.25 s; a critical one lands at 1.85 s
    // and the next starts at 2.95 s. The figure's own movement, 0.2 + (lands + 0.7) + 0.2, ends at
    // just that moment. Change one and the other has to follow, or movements of the same figure
    // can overlap.
    void strike(const wire::YaMenFigHtLog& blow) {
        constexpr double spoken = 1.15, flash = 0.7;          // seconds
        constexpr float rise = 50, growth = 0.2f, lean = 40;  // no edge cuts what he holds
        const bool isCritical = blow.type == 1;
        const double lands = isCritical ? spoken + flash : spoken;
        Side &attacker = blow.aid == 0 ? mine_ : theirs_, &struck = struckBy(blow);

        const Node figure = attacker.duel.figure();
        // Growth starts from the laid-out scale, so it does not add up over the blows. The lean is
        // mirrored for the two sides.
        const float scale = figure.laidOut().scale.x, aside = blow.aid == 0 ? lean : -lean;
        figure.run(inTurn({together({scaleTo(0.2, scale + growth), moveBy(0.2, {aside, rise})}), wait(lands + 0.7),
                           together({scaleTo(0.2, scale), moveBy(0.2, {-aside, -rise})})}));
        ::speak(figure);
        speak(attacker, isCritical);
        if (isCritical) play(*this, {{spoken, hitCrit}, {spoken, [this] { playOnce(at("crit")); }}});
        play(*this, {{lands, [this, &struck, damage = blow.damge] { land(struck, damage); }},
                     {lands + 1.1, [this] { nextBlow(); }}});
    }

    // Critical lines share one bubble, whose `mine` and `theirs` parts tell the speaker; plain
    // ones use the side's own. Since the sides are compared by address, `side` must be one of the
    // two members and not a copy.
    void speak(const Side& side, bool isCritical) const {
        const Node bubble = isCritical ? at("skillTalk") : side.bubble;
        bubble.at("text").text(lineOf(side.servant, isCritical));
        if (isCritical) {
            bubble.at("mine").visible(&side == &mine_);
            bubble.at("theirs").visible(&side == &theirs_);
        } else fitBubble(bubble);
        // Takes 0.3 + 0.5 + 0.3 + 0.05 = 1.15 s, the same as `spoken`, so the bubble is gone when
        // the blow lands or the flash begins.
        bubble.run(inTurn(
            {wait(0.3), ease(Curve::backOut, scaleTo(0.5, 0.75f)), wait(0.3), ease(Curve::backIn, scaleTo(0.05, 0))}));
    }

    void land(Side& struck, std::int64_t damage) {
        constexpr float room = 400;  // around a marker, on the screen
        const Point place = struck.marker.place();
        // A damage of 0 counts as a dodge: no sound, no hit effect and no loss, only the word in
        // place of the number.
        const bool isDodged = damage == 0;
        if (!isDodged) {
            hitNormal();
            playOnce(at("hit")).speed(1.8f).place(place.x, place.y);
            hurt(struck, damage);
            struck.duel.flush();
        }
        // True once the last blow has begun, so the faces change as it lands, 1.1 s before the
        // result.
        if (next_ == blows_.size()) settle();
        const std::string loss = isDodged ? lang("yamen.dodged") : "-" + toText(damage);
        const Node number = fitText(at("HpCut"), loss, room).place(place.x, place.y);
        // Runs for 0.9 s, less than the 1.1 s until the next blow, which uses the same label.
        number.run(inTurn({wait(0.2), engine::fadeIn(0.05), moveBy(0.6, {0, 150}), engine::fadeOut(0.05)}));
    }

    // Must stay above `blows_`, which is initialised from it in the order of declaration.
    HallProxy& hall_;
    Side mine_{DuelSide(at("myPanel")), at("myTalk"), at("myPos")};
    Side theirs_{DuelSide(at("nPanel")), at("nTalk"), at("nPos")};
    // A copy, so a later reply that replaces the hall's state cannot change the blows during
    // playback.
    const std::vector<wire::YaMenFigHtLog> blows_ = hall_.state.win.fight.log;
    std::size_t next_ = 0;
    bool isResultDue_ = true, isSettled_ = false;
};

}  // namespace

void addFightViews(HallProxy& hall) { addTwinView<FightView>(hall.fightView, hall); }

}  // namespace game::yamen
