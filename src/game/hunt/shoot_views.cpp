// The shot: aimed while the button is held, judged by the server, then played and told.
#include <algorithm>
#include <cmath>
#include "conf/hunt.h"
#include "engine/action.h"
#include "game/hunt/hunt_views.h"
#include "game/yamen/yamen.h"
#include "gameui/chance.h"
#include "gameui/effects.h"
#include "gameui/keys.h"
#include "gameui/parts/countdown.h"
#include "gameui/parts/result_popup.h"
#include "gameui/parts/steps.h"
#include "gameui/pictures.h"
#include "sornmvc/format.h"
#include "sornmvc/process.h"

namespace game::hunt {

namespace {

using engine::Action, engine::call, engine::fadeOut, engine::forever, engine::inTurn, engine::moveBy, engine::scaleTo,
    engine::together, engine::wait;

constexpr ArtPaths smallAnimal{"hunt/shoulie_1*.png"};
constexpr float smallCursor = 0.4f;         // its scale at both ends
constexpr float pace = 0.8f, atOnce = 100;  // how fast the figures move

/// The one that is hunted; after the last one that stays.
row::Hunt currentAnimal() {
    // Once all animals are passed, the player's level has no row of its own and is clamped to the
    // last id. If the ids end at 30, level 31 still gives animal 30.
    const auto& all = conf().hunt.rows();
    return conf().hunt[std::clamp(HuntProxy::personInfo().guanka, all.front().id, all.back().id)];
}

// One pass of the cursor, relative to where it stands: sideways by way on a curve, growing to full
// size at the middle and shrinking again. A pass with the opposite way brings it back.
Action sweep(double seconds, float way) {
    constexpr float rise = 200;
    return together({engine::moveAlong(seconds, {0, 0}, {way / 2, rise}, {way, 0}),
                     inTurn({scaleTo(seconds / 2, 1), scaleTo(seconds / 2, smallCursor)})});
}

// A shot runs through these steps: touch calls aim, release grades it and sends it, and the
// server's result calls playShot. The end of the archer's animation calls hit, and two seconds
// later the result popup opens. Closing that popup raises a signal which brings the next animal
// after a kill or closes this screen after a failure.
class HuntShootView : public Screen {
public:
    HuntShootView() : Screen("hunt.hunt1") {
        on("shootEvent", [this](const ControlEvent& event) { touch(event.touch->phase); });
        listen(proxy_.shoot, [this] { playShot(); });
        listen(proxy_.shotAnswered, [this] {
            // A reply without a result leaves isPlaying_ false, and the buttons locked by release
            // must be freed. With a result, the animation goes on and floatDamage resets later.
            if (!isPlaying_) reset();
        });
        listen(proxy_.updateAnimalData, [this] { nextAnimal(); });
        listen(proxy_.hideShootView, [this] { close(); });
        listen(proxy_.huntClose, [this] { reset(); });
        listen(drawing, [this] {
            // Within one hunt the level does not fall below the animal shown, so a lower one means
            // a restart. A rise is not acted on here: the killed animal stays until the popup is
            // closed.
            if (!isPlaying_ && proxy_.personInfo().guanka < animal_.id) nextAnimal();  // another hunt has begun
        });
        whenEnded(archer_.speed(pace), [this] {
            // The drawing of the bow ends in the same callback while the player is still aiming;
            // that must not count as a hit.
            if (isPlaying_) hit();
        });
        countDown(at("cooldown/time"),
                  {.end = [] { return HuntProxy::personInfo().cd.next; },
                   .key = "hunt.rank.cdShootTitle",
                   .over = "",
                   .form = TimeForm::minutes,
                   .look = [plate = at("cooldown")](std::int64_t left) { plate.visible(left > 0); }});
        nextAnimal();
        runLog(at("marquee"), proxy_.logIndex2);
        at("hand").run(forever(inTurn({moveBy(1.2, {5, 5}), moveBy(1.2, {-5, -5})})));
    }

private:
    Animation figure() const { return at("animals/animal" + toText(animal_.type)).as<Animation>(); }

    void nextAnimal() {
        animal_ = currentAnimal();
        at("quarry/name").text(animal_.name);
        for (const Node& other : at("animals").children()) other.visible(other == figure());
        const bool isHuntOver = !proxy_.getCurGk();
        showHealth(isHuntOver ? 0 : animal_.hp);
        // At this speed the death is over at once, so a finished hunt shows the last animal lying
        // there instead of falling again.
        if (isHuntOver) figure().speed(atOnce).play("death", Animation::Times::once);
        else figure().speed(pace).play("standby", Animation::Times::forever);
        reset();
    }

    void showHealth(std::int64_t left) const {
        at("quarry/hpText").text(outOf(left, animal_.hp));
        at("quarry/hpBar").as<Bar>().percent(percent(left, animal_.hp));
    }

    void reset() {
        isAiming_ = isPlaying_ = false;
        grade_ = 0;
        // Empty until the first lock, and calling an empty std::function would throw.
        if (unlock_) unlock_();
        cursor_.stopActions().place(start_.x, start_.y).scale(smallCursor);
        for (const char* name : {"rating", "animals/hitMark", "quarry/icon"}) at(name).visible(false);
        archer_.hold();
    }

    void lock() {
        // A shot locks twice, in release and in playShot. The second call finds busy_ set and
        // keeps the first unlock_.
        if (!busy_) unlock_ = busy_.start();
    }

    // aim may refuse, and then the end of the same touch must not shoot; isAiming_ tells the two
    // apart.
    void touch(Touch::Phase phase) {
        if (phase == Touch::Phase::began) aim();
        else if (isAiming_ && phase == Touch::Phase::ended) release();
        else if (isAiming_ && phase == Touch::Phase::cancelled) reset();
    }

    void aim() {
        reset();
        if (!proxy_.getCurGk()) return tip(lang("hunt.rank.isAllPast"));
        if (proxy_.personInfo().cd.next > process().loop.clock().second()) return tip(lang("hunt.rank.cdShootPrompt"));
        isAiming_ = true;
        archer_.play("draw");
        // Harder animals make the cursor faster: a dif of 1 gives 0.9 seconds a pass, 2 gives 0.6,
        // and 3 or more stays at 0.3.
        const double seconds = 0.3 * static_cast<double>(std::max<Id>(1, 4 - animal_.dif));
        // Twice the distance to the bow puts the middle of the pass over it. With the start at 100
        // and the bow at 400, the cursor goes 600 to the right and is at 400 halfway.
        const float way = 2 * (at("bow").place().x - start_.x);
        cursor_.run(forever(inTurn({sweep(seconds, way), sweep(seconds, -way)})));
    }

    void release() {
        isAiming_ = false;
        // The cursor is stopped before its place is read, so the grade fits what the player sees.
        // Only the sideways distance counts: 320 against a bow at 400 is 80 away, grade 3.
        grade_ = gradeOf(std::abs(at("bow").place().x - cursor_.stopActions().place().x));
        // Locked before the request goes out, so that whatever the answer brings finds the lock in
        // place to release.
        lock();
        shoot(grade_);
    }

    void playShot() {
        isPlaying_ = true;
        lock();
        archer_.play("shoot");
        shootSound();
    }

    void hit() {
        archer_.hold();
        figure().play("death", Animation::Times::once);
        playOnce(at("animals/hitMark"), "Animation1");
        at("quarry/icon").visible(true).image(smallAnimal(animal_.type));
        // Counted from full health, as each animal gets a single shot. A hurt of 620 against 500
        // shows 0, not -120.
        showHealth(std::max<std::int64_t>(0, animal_.hp - proxy_.hurt()));
        // The lowest grade, 1, gets no rating.
        if (grade_ > 1) showRating();
        floatDamage();
    }

    void showRating() const {
        const Node rating = at("rating").stopActions().visible(true).opacity(255).scale(0.3f);
        for (const Node& mark : rating.children()) mark.visible(mark.name() == "grade" + toText(grade_));
        rating.run(inTurn({ease(engine::Curve::backOut, scaleTo(0.2, 1.1f)), wait(1.5), fadeOut(0.8)}));
    }

    void floatDamage() {
        // The hold outlasts the number and the popup's opening: the number waits 0.5 seconds and
        // rises for 1.5, fading in the last one, and at 2 it is removed and the result shown.
        hold(*this, 3);
        const Node number = at("animals").add(label("-" + toText(proxy_.hurt()))).as<Label>().font("fonts/hurtFnt.fnt");
        number.place(roll(-10, 10), 50);
        number.run(inTurn({wait(0.5), together({moveBy(1.5, {10, 50}), inTurn({wait(0.5), fadeOut(1)})})}));
        const auto showResult = [this, number] {
            number.remove();
            showFightResultView();
            reset();
        };
        play(*this, {{2, showResult}});
    }

    HuntProxy& proxy_ = proxy<HuntProxy>();
    const Node cursor_ = at("cursor");
    // Read while the cursor still stands where the layout put it, since reset returns it here. It
    // must stay declared after cursor_.
    const Point start_ = cursor_.place();
    const Animation archer_ = at("archer").as<Animation>();
    Busy busy_{*this, {"shootBtn", "closeBtn"}};
    std::function<void()> unlock_{};
    row::Hunt animal_{};  // it stays until its death has been seen
    Id grade_ = 0;        // of the shot under way
    bool isAiming_ = false, isPlaying_ = false;
};

Texts gains() {
    Texts lines{lang("hunt.rank.getScoreTitle") + toText(sc::hunt().win.score)};
    for (const Reward& reward : rewards(sc::hunt().win.items))
        lines.push_back(thingOf(reward).name + " *" + toText(reward.count));
    return lines;
}

// The gains are read while the popup is being built, so the win has to be in sc::hunt() by then.
// Closing it makes the shooting screen take the next animal.
struct WinView : ResultPopup {
    WinView()
        : ResultPopup({.layout = "hunt.winView",
                       .picture = "Image_win",
                       .lines = gains(),
                       .who = ownOutcome(true),
                       .closed = tells(&HuntProxy::updateAnimalData)}) {
        yamen::fightS();
    }
};

std::string healthLeft() {
    return lang("hunt.rank.left1") + toText(currentAnimal().hp - proxy<HuntProxy>().hurt()) + lang("hunt.rank.left2");
}

// Borrows the boss's layout and tells how much health the animal has left. Closing it also closes
// the shooting screen, through hideShootView.
struct FailedView : ResultPopup {
    FailedView()
        : ResultPopup({.layout = "boss.bossFailView",
                       .lines = {healthLeft()},
                       .who = ownOutcome(false),
                       .closed = tells(&HuntProxy::hideShootView)}) {
        yamen::fightF();
    }
};

}  // namespace

void addShootViews(Package& package) {
    package.view<HuntShootView>(huntShootView, showHuntShootView);
    package.view<WinView>(winView);
    package.view<FailedView>(failedView);
}

}  // namespace game::hunt
