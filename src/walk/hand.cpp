/*
 * Plays the game with one finger and a keyboard. A request waits in await until its Sign can be
 * seen, puts the finger down on it through process().touches, and then moves or lifts it. Looks
 * are taken with a new Sight, as the steps in between may change the stage. When press succeeds it
 * leaves the finger down, so its caller has to end or cancel the touch. Time passes through pass,
 * except in leafThrough, which steps the loop itself. goHome strings touches together until isHome
 * holds.
 */
#include "walk/hand.h"
#include <algorithm>
#include "engine/scroll.h"
#include "game/player/player.h"
#include "sornmvc/here.h"
#include "sornmvc/process.h"

namespace walk {

static constexpr double settling = 0.5;  // seconds until a dialog has opened or closed
static constexpr Point centre{screenSize.w / 2, screenSize.h / 2};

Hand::Hand()
    : pass([](int steps) {
          while (steps-- > 0) process().loop.step();
      }) {}

// The question comes before the first wait, so what is already so costs no time, and it is asked
// once more after the last wait. Only the waits count against patience, not the steps that isSo
// itself may take.
bool Hand::await(const std::function<bool()>& isSo) const {
    constexpr double glance = 0.2;
    for (double waited = 0; !isSo(); waited += glance) {
        if (waited >= patience) return false;
        wait(glance);
    }
    return true;
}

// ---- looking

static bool isSeen(const Sign& sign) { return !Sight().find(sign).empty(); }

/// Long lists have nodes only for the rows in view. One that does not have it goes back to where it was.
static bool leafThrough(const engine::Scroll& area, const Sign& sign) {
    constexpr int mostPages = 60;
    // A page is four fifths of the window, so that a row cut by the edge of one page is whole on
    // the next. A window 500 high is read at 0, 400, 800 and so on.
    const float before = area.offset(), page = 0.8f * (area.way() == engine::Way::down ? area.size().h : area.size().w);
    if (area.range() <= 0) return false;
    const auto go = [&](float offset) {
        area.to(offset);
        process().loop.step();
    };
    // The first page is read even if the area already stands at its end; after that, reaching the
    // end stops the search. A hit leaves the area where it is, so that the sign can be touched
    // there.
    for (int number = 0; number < mostPages && (number == 0 || area.offset() < area.range()); ++number) {
        go(static_cast<float>(number) * page);
        if (isSeen(sign)) return true;
    }
    go(before);
    return false;
}

// Leafing is slow and moves the lists, so it happens at most once in a call, at the fourth glance.
// By then three waits have given the sign time to appear by itself.
bool Hand::seek(const Sign& sign) const {
    constexpr int glancesBeforeLeafing = 4;
    int glances = 0;
    return await([&] {
        if (isSeen(sign)) return true;
        if (++glances != glancesBeforeLeafing) return false;
        return std::ranges::any_of(Sight().areas(),
                                   [&](const Node& area) { return leafThrough(area.as<engine::Scroll>(), sign); });
    });
}

void Hand::see(const Sign& sign) const {
    if (!seek(sign)) throw Stuck("nobody sees " + sign.what + Sight().tell());
}

// Does not leaf, unlike see: what Sight does not find at the moment counts as gone.
void Hand::seeNo(const Sign& sign) const {
    if (!await([&] { return !isSeen(sign); })) throw Stuck(sign.what + " is still to be seen" + Sight().tell());
}

// ---- touching

void Hand::bringIntoView(const Node& node) const {
    // Goes from the innermost area outwards and puts the node's middle in the middle of each area
    // that does not show it.
    for (Node up = node.parent(); up; up = up.parent()) {
        const auto area = up.as<engine::Scroll>();
        const Point place = area.fromStage(middleOf(node));
        if (!area || engine::Rect{0, 0, area.size().w, area.size().h}.holds(place)) continue;
        const bool isDown = area.way() == engine::Way::down;
        // The signs differ because y grows upwards while the offset grows downwards. In a window
        // 400 high, a node at y = -100 needs 200 + 100 = 300 more; in one 400 wide, a node at x =
        // 500 needs 500 - 200 = 300 more.
        area.to(area.offset() + (isDown ? area.size().h / 2 - place.y : place.x - area.size().w / 2));
        pass(3);  // a finger on an area that still moves only stops it
    }
    // Ends when the node's middle is on the screen, or when a pull has moved it by no more than 1,
    // since the scene then follows no further. Each pull is at most 600 long and passes over the
    // centre: for a way of -600 it runs from 300 right of it to 300 left of it.
    for (float x = middleOf(node).x, before = centre.x; (x < 0 || x > screenSize.w) && std::abs(x - before) > 1;) {
        constexpr float reach = 600;
        const float way = std::clamp(centre.x - x, -reach, reach);
        pull({centre.x - way / 2, centre.y}, {way, 0}, true);  // a scene that is wider than the screen
        before = std::exchange(x, middleOf(node).x);
    }
}

/// The finger comes down on it and stays there, unless something else takes the touch.
static std::optional<Point> pressOn(const Node& node) {
    const Sight sight;
    const auto place = node ? sight.aim(node) : std::nullopt;
    if (!place) return std::nullopt;
    process().touches.begin(*place);
    // Only the touch itself shows who takes it. If that is something else, the touch is cancelled,
    // not ended, so that nothing gets tapped by mistake.
    if (sight.hasReached(node)) return place;
    process().touches.cancel();
    return std::nullopt;
}

// Tries the first match where it stands and scrolls only if that fails. Under an overlay it does
// not scroll, as the finger would land on what lies on top.
std::optional<Point> Hand::press(const Sign& sign) const {
    const auto found = Sight().find(sign);
    if (found.empty()) return std::nullopt;
    if (const auto place = pressOn(found[0])) return place;
    if (Sight().isOverlaid()) return std::nullopt;
    bringIntoView(found[0]);
    return pressOn(found[0]);
}

// Seeing and pressing each have their own patience, so a failure can take twice that long.
Point Hand::pressSoon(const Sign& sign) const {
    see(sign);
    std::optional<Point> place;
    if (await([&] { return (place = press(sign)).has_value(); })) return *place;
    throw Stuck("no touch gets through to " + sign.what + Sight().tell());
}

// Tries a real press and takes it back, so nothing is tapped, but the areas around the sign may
// have been scrolled.
bool Hand::canTap(const Sign& sign) const {
    const bool can = press(sign).has_value();
    process().touches.cancel();
    return can;
}

/// No finger keeps quite still.
static void tremble(Point place) { process().touches.move(place + Point{1, 1}); }

void Hand::tap(const Sign& sign, double seconds) const {
    const Point place = pressSoon(sign);
    tremble(place);
    if (seconds > 0) wait(seconds);
    touched();
    const bool staysOnIt = engine::reachedAt(place + slide) == engine::reachedAt(place);  // else it would be no tap
    process().touches.end(staysOnIt ? place + slide : place);
    tapped(place);
    wait(settling);
}

// With rests, the finger comes down here and stands still before it lifts. Without it, the finger
// must already be down, as after pressSoon, and lifts soon after the last move.
void Hand::pull(Point from, Point way, bool rests) const {
    constexpr int moves = 10;
    auto& finger = process().touches;
    if (rests) finger.begin(from);
    for (int move = 1; move <= moves; ++move) {
        finger.move(from + way * (static_cast<float>(move) / moves));
        pass(2);
    }
    if (rests) pass(15);  // so that nothing rolls on
    finger.end(from + way);
}

void Hand::drag(const Sign& sign, Point way) const {
    pull(pressSoon(sign), way, false);
    wait(settling);
}

// Makes its own tap instead of calling tap, so slide, touched and tapped play no part in it. The
// focus can be asked for only after the finger has lifted.
const engine::Keyboard& Hand::openKeyboard(const Sign& input) const {
    const Point place = pressSoon(input);
    tremble(place);
    process().touches.end(place);
    if (!process().keyboard.focused()) throw Stuck(input.what + " is no input" + Sight().tell());
    return process().keyboard;
}

void Hand::type(const Sign& input, const std::string& text) const {
    const auto& keyboard = openKeyboard(input);
    keyboard.type(text);
    keyboard.press("Return");
    wait(settling);
}

// Sends no Return and does not wait, unlike type.
void Hand::clear(const Sign& input) const {
    const auto& keyboard = openKeyboard(input);
    keyboard.press("Ctrl+A");
    keyboard.press("Delete");
}

// ---- the way home

std::string_view topView() { return frontView() ? frontView()->key : ""; }

static const Sign fingertip{"fingertip"};  // of the tutorial's hand

bool isHome() {
    // The tutorial's hand rules out home even on a main screen, because goHome has to follow it
    // first.
    if (!frontView() || Sight().isOverlaid() || isSeen(fingertip)) return false;
    const bool isInGame = proxy<game::player::PlayerProxy>().isInHome != game::player::current;
    return isInGame ? dynamic_cast<game::player::MainScreen*>(frontView()) != nullptr : !Sight().controls().empty();
}

/// The lower, the sooner it is tried. A tap on nothing comes between those that promise something and the rest.
static constexpr int leaves = 0, answers = 1, nothing = 2, anything = 5;

static int promiseOf(const std::string& caption) {
    if (caption.starts_with("box/back")) return anything;  // the ground of a row, and at times one for sale
    std::string small = caption;
    std::ranges::transform(small, small.begin(), [](unsigned char c) { return std::tolower(c); });
    // Keeps only the node's own name and its text: "gBack/btnOk Yes" becomes "btnok yes". The
    // slash is sought before the first blank, so one in the text does no harm; without any slash,
    // npos + 1 is 0 and nothing is erased.
    small.erase(0, small.rfind('/', small.find(' ')) + 1);  // "gBack/…" is a background
    const auto has = [&](std::string_view word) { return small.find(word) != small.npos; };
    constexpr std::string_view leaving[] = {"close", "back", "return", "exit", "skip", "关闭", "返回", "离开", "跳过"};
    if (std::ranges::any_of(leaving, has)) return leaves;
    // "gOk/" is looked for in the whole caption, since small has already lost that part.
    const bool isAnswer = caption.starts_with("gOk/") || has("确定") || has("取消") || has("继续");
    return isAnswer ? answers : anything;
}

bool promisesToLeave(const std::string& caption) { return promiseOf(caption) == leaves; }

void Hand::goHome() const {
    constexpr int mostTries = 120, disappointment = 2;
    std::map<std::string, int> tried;
    const std::string start = isHome() ? "" : std::string(topView());
    for (int tries = 0; !isHome(); ++tries) {
        if (tries == mostTries) throw Stuck("no tap leads from " + start + " to a main screen" + Sight().tell());
        if (canTap(fingertip)) {
            tap(fingertip);
            continue;
        }
        const Sight sight;
        // The mark keeps the tries under an overlay apart from those on the same view without one.
        const std::string here = std::string(topView()) + (sight.isOverlaid() ? "+" : " ");
        std::string choice = here;
        // Each try makes a choice less attractive, so no button is tapped forever. A fresh close
        // button ranks 0 and beats nothing at 2; after one tap it ranks 2 and nothing gets its
        // turn. A control that promises nothing ranks 5, so it is first tried after four taps on
        // nothing, when 2 + 4 = 6.
        int best = nothing + tried[here];
        Point place{centre.x, screenSize.h * 0.97f};
        for (const Node& control : sight.controls()) {
            const std::string caption = captionOf(control);
            const int rank = promiseOf(caption) + disappointment * tried[here + caption];
            if (rank >= best) continue;
            best = rank;
            choice = here + caption;
            place = *sight.aim(control);
        }
        // Taps on nothing alternate between a place near the screen's edge and its centre, in case
        // one of them has no effect.
        if (tried[choice]++ % 2 == 1 && choice == here) place = centre;
        process().touches.begin(place);
        tremble(place);
        process().touches.end(place);
        wait(choice == here ? 2 * settling : settling);
    }
}

}  // namespace walk
