/*
 * Gives nodes their ready-made movements, and lets bars, numbers and texts run step by step. The
 * movements are actions put together with inTurn and together; some run for ever, others once, and
 * a few remove their node at the end. The step-by-step ones keep their state inside the onStep
 * handler. When they arrive they clear that handler first and call done after it, so done may
 * start the next one on the same node.
 */
#include "gameui/effects.h"
#include <algorithm>
#include <cmath>
#include "engine/action.h"
#include "engine/random.h"
#include "gameui/pictures.h"
#include "sornmvc/format.h"
#include "sornmvc/keys.h"

using namespace engine;

// ---- dialogs

void openDialogAction(const Node& node, float scale, double seconds) {
    // The curve goes a little beyond 1 before it settles there.
    node.scale(scale).run(ease(Curve::backOut, scaleTo(seconds, 1)));
}

void closeDialogAction(const Node& node, std::function<void()> closed) {
    // Waiting and fading take 0.2 seconds together, as long as the shrinking below, so the node is
    // invisible when closed is called.
    node.run(inTurn({wait(0.1), fadeOut(0.1)}));
    node.run(inTurn({ease(Curve::backIn, scaleTo(0.2, 0.9f)), call(std::move(closed))}));
}

// ---- for ever

void repeatUpAndDown(const Node& node, double seconds, float distance) {
    node.run(forever(inTurn({moveBy(seconds, {0, distance}), moveBy(seconds, {0, -distance})})));
}

void repeScale(const Node& node, const Stretch& first, const Stretch& second) {
    node.run(forever(inTurn({scaleTo(first.time, first.x, first.y), scaleTo(second.time, second.x, second.y)})));
}
void repeatScale(const Node& node) { repeScale(node, {1, 0.9f, 0.9f}, {1, 1, 1}); }
void repeatScale2(const Node& node) { repeScale(node, {0.8, 1.1f, 1.1f}); }
void repeatScale3(const Node& node, float max, float min) { repeScale(node, {0.8, max, max}, {0.8, min, min}); }

void repeatRotateCircle(const Node& node) { node.run(forever(turnBy(12, 360))); }

void repeatTintToGray(const Node& node) {
    node.run(forever(inTurn({tintBy(0.5, -70, -70, -70), tintBy(0.5, 70, 70, 70)})));
}
// Stopping leaves the tint wherever it was, up to 70 darker, so it is set back by hand.
void stopTintAction(const Node& node) { node.stopActions().tint(255, 255, 255); }

void repeatShake(const Node& node, float degrees) {
    // The four turns add up to 0, so the node does not drift however often they are repeated.
    const Action swing =
        inTurn({turnBy(0.2, degrees), turnBy(0.2, -degrees), turnBy(0.2, -degrees), turnBy(0.2, degrees)});
    node.run(forever(ease(Curve::backOut, swing)));
}

Node loop(const Node& node, std::string_view animation, float scale) {
    // The parameter has the name of the function, which therefore needs "engine::".
    const Node effect = node.add(engine::animation(animation));
    effect.as<Animation>().play({}, Animation::Times::forever);
    return effect.place(node.size().w / 2, node.size().h / 2).scale(scale);
}

// ---- once

void stampAction(const Node& node) {
    constexpr int falling = 2020;
    if (node.tagged(falling)) return;  // it has not come to its own size yet
    // The marker lasts as long as the fall. A second call in between would read a scale on its
    // way, say 2 instead of 1, and take that for the size to end with.
    node.add(group()).name("", falling).run(inTurn({wait(0.2), engine::remove()}));
    const Point size = node.scale();
    node.visible(true).scale(3 * size.x, 3 * size.y).run(scaleTo(0.2, size.x, size.y));
    node.after(0.25, [] { command("game.all.sealsomething"); });
}

void popIn(const Node& node, double delay, float most) {
    // After the delay the whole takes 0.05 + 0.2 + 0.25 + 0.15 = 0.65 seconds.
    node.scale(0.01f).run(inTurn({wait(delay), scaleTo(0.05, most), wait(0.2), scaleTo(0.25, 0.9f), scaleTo(0.15, 1)}));
}

void moveDownAndFadeIn(const Node& node) {
    // The node ends 50 below the place it had, so it has to be placed that much higher beforehand.
    node.opacity(0).run(together({easeOut(2, moveBy(0.25, {0, -50})), fadeIn(0.25)}));
}

void moveUpAndFadeOut(const Node& node, double delay) {
    std::vector<Action> steps;
    if (delay > 0) steps.push_back(engine::wait(delay));
    steps.push_back(call([node] { node.opacity(255); }));
    steps.push_back(moveBy(0.8, {0, 150}));
    steps.push_back(fadeOut(0.4));
    // Once it is invisible it jumps back, so that the same node can be used again from the same
    // place.
    steps.push_back(moveBy(0, {0, -150}));
    node.run(inTurn(std::move(steps)));
}

void delayAndFadeOut(const Node& node, double seconds) {
    node.opacity(255).run(inTurn({engine::wait(seconds), fadeOut(0.8), engine::remove()}));
}

/// In the middle of the box and before all else in it.
static Node number(const Node& box, std::string_view text, std::string_view font) {
    const Node label = box.add(engine::label(text)).place(box.size().w / 2, box.size().h / 2).order(100);
    label.as<Label>().font(font);
    return label;
}

void textEffect(const Node& box, std::string_view text, double seconds, float height, float scale) {
    const Action rise = together({moveBy(seconds, {0, height}), fadeOut(seconds)});
    number(box, text, "fonts/yellow2.fnt").scale(scale).run(inTurn({rise, engine::remove()}));
}

void maskBlackAction(const Node& parent, std::function<void()> done) {
    // The cover lies in the parent's coordinates, so the middle of the screen is converted;
    // otherwise a parent that is moved would shift it.
    const Point middle = parent.fromStage({screenSize.w / 2, screenSize.h / 2});
    const Node cover = parent.add(panel(screenSize, {0, 0, 0})).place(middle.x, middle.y).order(100).opacity(0);
    cover.touchable(true).run(inTurn({fadeIn(1.2), engine::remove()}));
    // The parent keeps the time, because the cover removes itself at that very moment.
    parent.after(1.2, [done = std::move(done)] {
        if (done) done();
    });
}

void shakeNode(const Node& node, float most, int steps) {
    // Each shift starts from this place and not from the last one, so they never add up: with a
    // most of 10 the node stays within 5 on either axis.
    const Point rest = node.place();
    // The handler sits on a child of its own, which leaves the node's own onStep free.
    const Node timer = node.add(group());
    timer.onStep([=, count = 0, random = Random()]() mutable {
        if (++count > steps) return timer.remove();
        const auto shift = [&] { return most * (static_cast<float>(random.between(0, 1000)) / 1000 - 0.5f); };
        node.place(rest.x + shift(), rest.y + shift());
    });
}

/// It lies beside the boss, who may be falling.
void damageUp(const Node& boss, std::int64_t damage) {
    const Node field = boss.parent();
    // The number hangs on the parent, so the middle of the boss goes through stage coordinates
    // into those of the parent.
    const Point middle = field.fromStage(boss.toStage({boss.size().w / 2, boss.size().h / 2}));
    const Action end = inTurn({engine::wait(0.7), fadeOut(0.3), engine::remove()});
    number(field, "-" + toText(damage), "fonts/yellow.fnt")
        .place(middle.x, middle.y)
        .run(together({moveBy(1, {0, 150}), end}));
}

Animation playOnce(const Node& animation, std::string_view movement) {
    return animation.visible(true).as<Animation>().play(movement, Animation::Times::once);
}

void whenEnded(const Animation& animation, std::function<void()> ended) {
    animation.onEvent([ended = std::move(ended)](const Animation::Event& event) {
        if (event.kind == Animation::Event::Kind::ended) ended();
    });
}

void followWith(const Animation& animation, std::string movement, std::string next) {
    // The end of the next movement arrives here as well. Its name differs from the awaited one, so
    // it is not started again.
    animation.onEvent([animation, movement = std::move(movement), next = std::move(next)](const auto& event) {
        if (event.kind == Animation::Event::Kind::ended && event.movement == movement) animation.play(next);
    });
}

void removeAtEnd(const Animation& animation) {
    whenEnded(animation, [animation] { animation.remove(); });
}

// ---- step by step

/// In a second, and over the end it never creeps: the way around counts if that is the longer one.
void loadingTo(const Node& node, double percent, double speed, std::function<void()> done) {
    const Bar bar = node.as<Bar>();
    const double from = bar.percent(), apart = std::abs(percent - from);
    // From 40 to 30 the values are 10 apart but the way over the end is 90, so a step is 90 / 60 =
    // 1.5 at speed 1. From 90 to 10 the way is only 20, yet 80 counts and the bar arrives sooner.
    // Equal values mean a whole round of 100.
    const double way = from >= percent ? std::max(apart, 100 - apart) : apart;
    node.onStep([=, now = from, step = way / 60 * speed, overTheEnd = from >= percent]() mutable {
        now += step;
        if (overTheEnd && now >= 100) {
            // One step below 0, so that the next step begins at exactly 0.
            now = -step;
            overTheEnd = false;
        } else if (!overTheEnd && (now >= percent || now >= 100)) {
            // A step may go beyond the goal, so the last value is set exactly.
            now = percent;
            node.onStep({});
            if (done) done();
        }
        bar.percent(now);
    });
}

void healthTo(const Node& node, double percent, double speed, std::function<void()> done) {
    const Bar bar = node.as<Bar>();
    const double step = (bar.percent() - percent) / 60 * speed;
    node.onStep([=, now = bar.percent()]() mutable {
        now -= step;
        // Only a loss is shown step by step, from 90 to 30 by 1 at speed 1. If the health is equal
        // or higher, step is 0 or less and the bar is there at once.
        const bool isThere = step <= 0 || now <= percent || now <= 0;
        bar.percent(isThere ? percent : now);
        if (!isThere) return;
        node.onStep({});
        if (done) done();
    });
}

/// It counts in the form that stands there: 12345 or 1.2万.
void addNumEffect(const Node& label, std::int64_t from, std::int64_t more, std::function<void()> done) {
    constexpr int steps = 50;
    // Small numbers may look alike in both forms. Then the short form is taken, which can change
    // over as the number grows.
    const bool isExact = label.text() == toText(from) && label.text() != parseNum(from);
    const auto step = static_cast<std::int64_t>(std::floor(static_cast<double>(more) / steps));
    label.onStep([=, number = from, count = 0]() mutable {
        number += step;
        label.text(isExact ? toText(number) : parseNum(number));
        if (++count < steps) return;
        label.onStep({});
        if (done) done();
    });
}

struct Typing {
    std::string text;
    std::size_t shown = 0;
};

// After the return only the handler owns the Typing, so the weak pointer expires once the text is
// complete and the handler is cleared.
std::weak_ptr<Typing> flashText(const Node& label, std::string text, double seconds, std::function<void()> done) {
    const auto typing = std::make_shared<Typing>(Typing{std::move(text)});
    label.onStep([=, count = 0]() mutable {
        // The time must make at least one step, as it divides here.
        if (++count % stepsOf(seconds) != 0) return;
        // Asked before the next character is added, so the full text stands for one more interval
        // before done is called.
        const bool isOver = typing->shown >= typing->text.size();
        const auto isInside = [&] { return (typing->text[typing->shown] & 0xC0) == 0x80; };  // of a longer character
        // Bytes of the form 10xxxxxx continue a UTF-8 character. A Chinese one of three bytes
        // moves the mark by 3 at once, so no half character is ever shown.
        if (!isOver) ++typing->shown;
        while (typing->shown < typing->text.size() && isInside()) ++typing->shown;
        label.text(typing->text.substr(0, typing->shown));
        if (!isOver) return;
        label.onStep({});
        if (done) done();
    });
    return typing;
}

void flashTextEd(const std::weak_ptr<Typing>& typing) {
    // This only moves the mark to the end. The next tick of the handler shows the whole text and
    // calls done; if the typing is already over, nothing happens.
    if (const auto running = typing.lock()) running->shown = running->text.size();
}

// ---- touch

void imageViewClickAction(const Node& image, float scale) {
    image.stopActions().onTouch([=](const Touch& touch) {
        if (touch.phase == Touch::Phase::moved) return;
        // Letting go leads to a scale of 1 and not to the one before, so the image should have 1
        // in its layout.
        image.run(scaleTo(0.01, touch.phase == Touch::Phase::began ? scale : 1));
    });
}

void darkenWhileHeld(const Node& building) {
    building.onTouch([building](const Touch& touch) {
        if (touch.phase == Touch::Phase::began) repeatTintToGray(building);
        else if (touch.phase != Touch::Phase::moved) stopTintAction(building);
    });
}

Node paintButton(const Node& button, const std::string& colour) {
    // Each colour needs two pictures, the second named with "_p": "red" and "red_p".
    return button.as<engine::Button>().images(getBtnIconUrl(colour), getBtnIconUrl(colour + "_p"));
}

void buttonClickEnabled(const Node& button, bool enabled) { button.grey(!enabled).touchable(enabled); }
