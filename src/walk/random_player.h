// A player without a plan. He taps, drags, types, presses the back key, waits and restarts, as his dice say.
#pragma once
#include "walk/dice.h"
#include "walk/hand.h"

namespace walk {

/// What he types where he is asked for a secret. Whoever finds one of them elsewhere has found a leak.
inline constexpr std::string_view markedPassword = "mark7pw3x", markedPhone = "13975319753",
                                  markedCard = "110101199003077774";

class RandomPlayer {
public:
    explicit RandomPlayer(const Hand& hand) : hand_(hand) {}
    void move();

    Dice dice;
    /// Hears of each move before it is made: "tap gOk/btn 确定". A tap that aims at no control is a "poke".
    std::function<void(const std::string& move)> tell;

private:
    struct Target {
        Node node;
        Point place;
        std::string caption;
    };
    std::optional<Target> choose();
    Point anywhere();

    void tap();
    void poke() { pokeAt(anywhere()); }
    void pokeAt(Point place);
    void type();
    void drag();
    void pressBack();
    void wait();
    void stayAway();
    void restart();

    const Hand& hand_;
    int idle_ = 0;  // steps that he waits after a poke: ever more, as long as there is nothing to tap
    std::map<std::string, int> tried_;  // by view and name: he prefers what is new to him
};

}  // namespace walk
