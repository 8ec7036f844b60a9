/*
 * Runs a loop of hits: next() has a servant picked, fight() locks the controls and sends, play()
 * turns the reply into a blow, and showResult() unlocks and starts again with next(). Redraws go
 * through refill(), which holds still while isHitting_ is set, so that the boss on show outlasts
 * the news about him. boss_ is that boss as drawn; during a hit only its strength changes.
 */
#include "gameui/parts/boss_hit_screen.h"
#include <algorithm>
#include "engine/action.h"
#include "gameui/dress.h"
#include "gameui/effects.h"
#include "gameui/parts/hp_bars.h"
#include "gameui/parts/steps.h"
#include "sornmvc/format.h"
#include "sornmvc/numbers.h"

BossHitScreen::BossHitScreen(BossHitSpec spec) : Screen(spec.layout, "closeEvent"), spec_(std::move(spec)) {
    on("servantEvent", [this] { showPicker(); });
    on("fightEvent", [this] { fight(); });
    listen(drawing, [this] { refill(); });
    repeatScale(fight_.at("btn_fight"));
    whenEntering([this] { next(); });
}

void BossHitScreen::leaveStage() {
    session().hide(spec_.picker);
    Screen::leaveStage();
}

void BossHitScreen::refill() {
    if (isHitting_) return;  // it waits for the end of the hit
    // The old `gone` is read in the same step that stores the new boss. next() comes back here
    // through choose(), and by then wasGone is false, which ends the circle.
    const bool wasGone = std::exchange(boss_, spec_.boss()).gone;
    fight_.visible(!boss_.gone);
    at("endPanel").visible(boss_.gone);
    if (boss_.gone) return;
    if (wasGone) return next();  // another one has come

    const bool haveAllRested = spec_.fighters.states().empty();  // at midnight
    // An empty slot fills itself only when nobody has a fight state any more, or where a revival
    // leads to a new choice anyway. choose() calls refill() again, now with a servant, so this is
    // passed once.
    if (servant_ == 0 && (haveAllRested || spec_.pickAfterRevival)) {
        if (const Id rested = spec_.pick(fighters(spec_.fighters), boss_.left); rested != 0) return choose(rested);
    }
    fight_.at("txt_name").text(boss_.name);
    // Turn and opacity are what fall() leaves behind on a beaten boss; without the reset the next
    // one would stand tilted and faded out.
    blink(fight_.at("boss").image(boss_.picture).stopActions().turn(0).opacity(255), boss_.picture);
    const int bonus = spec_.fighters.bonus ? spec_.fighters.bonus() : 0;
    fight_.at("bonus").visible(bonus > 0).at("text").text("+" + toText(bonus) + "%");
    showHp(false);
    showSlot();
}

// Asks for the boss afresh, because boss_ is only stored in refill(), which choose() calls
// afterwards.
void BossHitScreen::next() {
    if (isHitting_) return;
    const Boss boss = spec_.boss();
    choose(boss.gone ? 0 : spec_.pick(fighters(spec_.fighters), boss.left));
    if (spec_.drawn) spec_.drawn();
}

// The servant has to be set before refill(), which draws the slot from servant_. With 0 the slot
// is emptied, and `chosen` is not told.
void BossHitScreen::choose(Id servant) {
    servant_ = servant;
    refill();
    if (servant != 0 && spec_.chosen) spec_.chosen();
}

void BossHitScreen::showHp(bool isBlow) const {
    fight_.at("hp").visible(boss_.full > 0);
    if (boss_.full <= 0) return;
    Boss boss = boss_;
    // Works on a copy, so boss_ keeps the raw number: -50 of 1000 is shown as 0, in the text of
    // `hpText` as well as in the bar. The check above keeps the upper bound of the clamp positive.
    boss.left = std::clamp(boss.left, 0.0, boss.full);
    const double share = hpPercent(boss.left, boss.full);
    fight_.at("hp/txt_blood").text(spec_.hpText ? spec_.hpText(boss) : lang("fight.bossBlood", share));
    if (isBlow) hitHp(fight_.at("hp"), share);
    else ::showHp(fight_.at("hp"), share);
}

void BossHitScreen::showSlot() const {
    const auto all = fighters(spec_.fighters);
    // The pointer leads into `all`, which has to stay alive as long as it. A servant who is not
    // among the fighters any more leaves the slot empty, though servant_ still names him.
    const Fighter* fighter = findById(all, servant_);
    const bool isTaken = fighter != nullptr;
    // The leap leaves the slot hidden at the blast with a scale of 0.7, so place and scale are
    // taken from the layout again. The plate with his power has faded in the same leap and gets
    // its opacity back below.
    const auto [place, size, scale] = slot_.laidOut();
    slot_.visible(isTaken).place(place.x, place.y).scale(scale.x, scale.y);
    fight_.at("btn_empty").visible(!isTaken);
    fight_.at("btn_fight").visible(isTaken);
    const Node power = fight_.at("Image_serbg").stopActions().opacity(255).visible(isTaken).at("txt_fightNum");
    if (!isTaken) return;
    constexpr std::int64_t longest = 100'000'000;  // that is written out
    setServantImg(slot_.at("figure"), servant_, wornByServant(servant_));
    const auto number = fighter->power;
    // Exactly 100,000,000 is still written out; 100,000,001 is shortened.
    const bool isShort = spec_.shortensPower && number > longest;
    power.text(lang("fight.fightNum", isShort ? parseNum(number) : toText(number)));
}

void BossHitScreen::showPicker() {
    PersonPickerSpec picker = fighterPicker(spec_.fighters, whileAlive([this](Id servant) { choose(servant); }),
                                            whileAlive([this](Id servant) { revive(servant); }));
    if (spec_.pickerClosed) picker.closed = whileAlive(spec_.pickerClosed);
    if (spec_.showPicker) spec_.showPicker(picker);
    else showPart<PersonPicker>(spec_.picker, picker);
}

// With `pickAfterRevival` the choice is made among all fighters, so the slot may receive someone
// other than the one just revived. Without it the slot stays as it is.
void BossHitScreen::revive(Id servant) {
    const auto send = whileAlive([this, servant] {
        spec_.revive(servant, whileAlive([this] {
                         if (spec_.pickAfterRevival) choose(spec_.pick(fighters(spec_.fighters), boss_.left));
                     }));
    });
    // The states are fetched when the question is put, not when it is prepared. A servant without
    // a state does not count as tired.
    const auto isTired = [servant, states = spec_.fighters.states] {
        const auto known = states();
        const FightState* state = findById(known, servant);
        return state && state->h == 0;
    };
    if (spec_.askRevive) askRevival(isTired, send, spec_.revival);
    else send();
}

// Locking hides the fight button, but unlocking does not bring it back: showSlot() decides that.
// So rest(false) has to be followed by refill() or next() if the screen stays.
void BossHitScreen::rest(bool isHitting) {
    isHitting_ = isHitting;
    for (const Node& control : {slot_, fight_.at("btn_empty"), at("closeBtn")}) control.touchable(!isHitting);
    fight_.at("txt_servantSelect").visible(!isHitting);
    if (isHitting) fight_.at("btn_fight").visible(false);
}

void BossHitScreen::fight() {
    rest(true);
    // done_ goes to `send` and is kept for answer(), and both copies share this flag. Whichever
    // comes first counts, so an empty reply from the end of a request does nothing after a real
    // one. Each hit has a flag of its own.
    const auto isAnswered = std::make_shared<bool>(false);
    done_ = whileAlive([this, isAnswered](const std::optional<HitReply>& reply) {
        if (std::exchange(*isAnswered, true)) return;
        if (reply) return play(*reply);
        // Unlocks before the redraw, since refill() returns at once while a hit is running.
        rest(false);
        refill();
    });
    spec_.send(servant_, done_);
}

void BossHitScreen::answer(const std::optional<HitReply>& reply) const {
    if (done_) done_(reply);
}

/// He has gone when the damage has been seen, and he says no more.
static void fall(const Node& fight, const std::string& picture) {
    using namespace engine;
    const Node boss = fight.at("boss");
    fight.at("bubble").stopActions().run(inTurn({fadeOut(0.2), hide()}));
    const Action sink = together({easeIn(2, turnBy(0.5, 14)), easeIn(2, moveBy(0.5, {20, -30})), fadeOut(0.5)});
    blink(boss.image(picture), picture);
    // The last step takes back the shift of (20, -30) once he is invisible, so the next boss
    // stands in the right place. Started by `met` at 0.9 s, the fall lasts until 1.75 s and so
    // ends before `done` at 1.9 s.
    boss.run(inTurn({wait(0.35), sink, moveBy(0, {-20, 30})}));
}

/// The reply of a kill may bring the next boss already: the one on show stays, without any strength.
void BossHitScreen::play(const HitReply& reply) {
    const bool tellsDamage = reply.damage > 0 || !reply.killed;  // else it was all that he had left
    // Has to be worked out before the next line overwrites the strength. A kill reported with
    // damage 0 while 500 were left shows 500.
    const std::int64_t damage = tellsDamage ? reply.damage : wholeOf(boss_.left);
    boss_.left = reply.killed ? 0 : spec_.boss().left;
    const auto met = [this, reply] {
        fight_.at("Image_serbg").visible(false);
        if (!spec_.hpAtEnd) showHp(true);
        if (reply.met) reply.met();
        if (reply.killed && !reply.atOnce) fall(fight_, beatenPicture(boss_.picture));
    };
    const auto done = [this, reply] {
        if (spec_.hpAtEnd) showHp(true);
        showResult(reply);
    };
    // Without a blow both steps follow each other at once, and fall() is left out.
    if (reply.atOnce) return met(), done();
    startHitEffect(damage, met, done);
}

/// The servant leaps at the boss: `met` runs when the blow has landed, `done` once the damage has been seen.
void BossHitScreen::startHitEffect(std::int64_t damage, const std::function<void()>& met,
                                   const std::function<void()>& done) {
    using namespace engine;
    const Node boss = fight_.at("boss");
    const Action flight = together({ease(Curve::sineIn, moveTo(0.3, fight_.at("blast").place())), scaleTo(0.3, 0.7f)});
    fight_.at("Image_serbg").run(fadeOut(0.15));  // he is about to duck there
    // The leap takes 0.15 + 0.15 + 0.3 = 0.6 s, which is when `strike` hides the servant in the
    // schedule below. Whoever changes one of these times has to change the other.
    slot_.run(inTurn({scaleTo(0.15, 1.1f), ease(Curve::sineInOut, moveBy(0.15, {0, -100})), flight}));
    const auto strike = [this, boss] {
        slot_.visible(false);
        const Node blow = boss.add(animation("blast")).place(boss.size().w / 2, boss.size().h / 2);
        playOnce(blow);
        blow.run(inTurn({wait(0.3), engine::remove()}));
        boss.run(inTurn({moveBy(0.15, {0, 20}), moveBy(0.15, {0, -20})}));
    };
    const auto land = [boss, damage, met] {
        met();
        damageUp(boss, damage);
    };
    ::play(*this, {{0.6, strike}, {0.9, land}, {1.9, done}});
}

void BossHitScreen::showResult(const HitReply& reply) {
    // Unlocking comes first, because next() does nothing during a hit. After a kill the screen
    // closes, unless `killed` takes over.
    const auto goOn = whileAlive([this, isKilled = reply.killed] {
        rest(false);
        if (!isKilled) return next();
        if (spec_.killed) spec_.killed();
        else close();
    });
    if (reply.show) return reply.show(goOn);
    if (!reply.result) return goOn();
    ResultSpec result = *reply.result;
    // The popup's own `closed` is copied into the new one before it is replaced, and it runs
    // before the screen goes on.
    result.closed = [closed = result.closed, goOn] {
        if (closed) closed();
        goOn();
    };
    ::showResult(result);
}
