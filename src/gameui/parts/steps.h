// Steps on a time line, and controls that rest meanwhile.
//
//     Busy busy_{*this, {"gBack/useBt", "closeBtn"}};
//     request(cs::…).then([this] { play(*this, {{0, whip}, {0.6, floatAwards, Keep::onTime}, {1.7, busy_.start()}}); })
//         .end(busy_.start()).send();
#pragma once
#include "gameui/parts/part.h"
#include "sornmvc/text.h"

/// What becomes of a step whose view goes first. One that is kept must not touch the view; a restart ends it.
enum class Keep { no, onTime, atOnce };  // dropped · still runs · runs at that moment

struct Step {
    double at = 0;  // seconds after the start; 0: inside `play`
    std::function<void()> run{};
    Keep keep = Keep::no;
};
/// From half a second on a tap ends the waiting: what moves stands at its end, and the rest runs at once.
void play(PanelUI& view, std::vector<Step> steps);
/// The same without input until the last step, or until the view goes: for what he has tapped for and is to see.
void playLocked(PanelUI& view, std::vector<Step> steps);
/// So many seconds without input, for something to be looked at. They end at a tap in the same way.
void hold(PanelUI& view, double seconds);

class [[nodiscard]] Busy {
public:
    Busy(PanelUI& view, Texts controls, bool blockTouches = false);  // their paths; then the whole view is deaf, too

    /// The controls turn grey and deaf; the result gives them back, once. Of starts that overlap the last end counts.
    /// They all come back switched on: draw a button that may have to stay off after that.
    [[nodiscard]] std::function<void()> start();
    explicit operator bool() const;  // do they rest?

private:
    struct State;
    std::shared_ptr<State> state_;
};
