// The player's hand. It reaches the game only as a real one does: by touches and keys, while time passes.
#pragma once
#include <stdexcept>
#include "walk/sight.h"

namespace walk {

/// The player can't do or see what he is told to. The text says what he sees instead.
struct Stuck : std::runtime_error {
    using std::runtime_error::runtime_error;
};

class Hand {
public:
    std::function<void(int steps)> pass;    // lets the game run; unless somebody knows better, as fast as it can
    double patience = 5;                    // seconds that he waits for something to come or go
    Point slide{};                          // of his finger, before he lifts it from what he taps
    std::function<void()> touched = [] {};  // his finger is down on what he taps
    std::function<void(Point place)> tapped = [](Point) {};  // hears where it has just been
    Hand();

    void wait(double seconds) const { pass(engine::stepsOf(seconds)); }
    bool await(const std::function<bool()>& isSo) const;  // false: his patience is over

    void see(const Sign& sign) const;  // he leafs through lists for it
    void seeNo(const Sign& sign) const;
    bool canTap(const Sign& sign) const;  // just now

    // He scrolls there first. Afterwards he waits until what he has started stands still.
    void tap(const Sign& sign, double seconds = 0) const;  // the finger stays down so long
    void drag(const Sign& sign, Point way) const;
    void type(const Sign& input, const std::string& text) const;  // behind what stands there, as the keys do
    void clear(const Sign& input) const;

    /// By whatever closes, answers or skips, and where the tutorial points, until a main screen takes touches. Before
    /// the game, any of its doors will do.
    void goHome() const;

private:
    const engine::Keyboard& openKeyboard(const Sign& input) const;
    std::optional<Point> press(const Sign& sign) const;
    Point pressSoon(const Sign& sign) const;
    bool seek(const Sign& sign) const;
    void bringIntoView(const Node& node) const;
    void pull(Point from, Point way, bool rests) const;
};

std::string_view topView();  // the key of the screen or dialog in front; empty if there is none
bool isHome();
bool promisesToLeave(const std::string& caption);  // it is called or says close, back, skip …

}  // namespace walk
