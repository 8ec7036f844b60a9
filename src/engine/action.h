// Movements over time: node.run(inTurn({fadeIn(0.2), wait(1), remove()})).
#pragma once
#include <functional>
#include <memory>
#include <vector>
#include "engine/geometry.h"

namespace engine {

/// "By" adds, and several of them on one node add up. "To" starts from the value at its own start.
/// An action is a recipe: it may run on many nodes, also at once.
class Action {
public:
    class Step;  // what it does to a node, see action.cpp
    explicit Action(std::shared_ptr<const Step> step) : step_(std::move(step)) {}
    const Step& operator*() const { return *step_; }

private:
    std::shared_ptr<const Step> step_;
};

Action moveTo(double seconds, Point place);
Action moveBy(double seconds, Point way);
Action moveAlong(double seconds, Point control1, Point control2, Point end);  // a cubic Bézier curve; ways, not places
Action scaleTo(double seconds, float factor);
Action scaleTo(double seconds, float x, float y);
Action scaleBy(double seconds, float factor);
Action turnTo(double seconds, float degrees);
Action turnBy(double seconds, float degrees);
Action tintTo(double seconds, float r, float g, float b);
Action tintBy(double seconds, float r, float g, float b);
Action fadeTo(double seconds, float opacity);
Action fadeIn(double seconds);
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
    Running() = default;
    explicit Running(std::weak_ptr<void> run) : run_(std::move(run)) {}
    void stop() const;
    explicit operator bool() const { return !run_.expired(); }

private:
    std::weak_ptr<void> run_;
};

}  // namespace engine
