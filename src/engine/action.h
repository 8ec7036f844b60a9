// Movements over time: node.run(inTurn({fadeIn(0.2), wait(1), remove()})).
#pragma once
#include <functional>
#include <memory>
#include <vector>
#include "engine/geometry.h"

namespace engine {

/// "By" adds, and several of them on one node add up. "To" starts from the value at its own start.
/// An action is a value: it may run on many nodes, also at once.
class Action {
public:
    class Part;  // what it does to a node, see action.cpp
    explicit Action(std::unique_ptr<Part> part);
    Action(const Action& other);
    Action(Action&& other) noexcept;
    Action& operator=(Action other) noexcept;
    ~Action();
    Part& operator*() const { return *part_; }

private:
    std::unique_ptr<Part> part_;
};

Action moveTo(double seconds, Point place);
Action moveBy(double seconds, Point way);
Action moveAlong(double seconds, Point control1, Point control2, Point end);  // a cubic Bézier curve; ways, not places
Action scaleTo(double seconds, float factor);
Action scaleTo(double seconds, float x, float y);
Action turnBy(double seconds, float degrees);
Action tintTo(double seconds, float r, float g, float b);
Action tintBy(double seconds, float r, float g, float b);
Action fadeTo(double seconds, float opacity);
Action fadeIn(double seconds);  // from the opacity that it has
Action fadeOut(double seconds);

Action wait(double seconds);
Action call(std::function<void()> handler);
Action show();
Action hide();
Action placeAt(Point place);
Action remove();

Action inTurn(std::vector<Action> actions);
Action together(std::vector<Action> actions);
Action repeat(int times, Action action);
Action forever(Action action);

enum class Curve { sineIn, sineOut, sineInOut, backIn, backOut, backInOut, elasticIn, elasticOut, elasticInOut };
Action ease(Curve curve, Action action);    // whole sequences, too
Action easeIn(float rate, Action action);   // t^rate
Action easeOut(float rate, Action action);  // t^(1/rate)
Action easeInOut(float rate, Action action);

/// Stops an action. Once it is over, or its node is gone, this does nothing.
class Running {
public:
    struct Play;  // see action.cpp
    Running() = default;
    explicit Running(std::weak_ptr<Play> play) : play_(std::move(play)) {}
    void stop() const;
    explicit operator bool() const;

private:
    std::weak_ptr<Play> play_;
};

}  // namespace engine
