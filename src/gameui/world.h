// Wide scenes that the finger drags sideways, in layers that move at different speeds.
#pragma once
#include <optional>
#include "gameui/node.h"

/// Positions count from the left end of the scene: what is at the left edge of the view.
class LineWorld {
public:
    LineWorld(const Node& parent, Size view, float length, float start);
    LineWorld(const LineWorld&) = delete;

    Node addItem(float ratio);  // a layer before those so far; 1 moves with the finger, more is farther away
    /// A building. Dragging the scene is no tap on it. Unless a `click` is given it keeps that of its layout. `press`
    /// tells when it is held and let go; unless given it darkens.
    void addBtn(const Node& button, std::function<void()> click = {}, std::function<void(bool isDown)> press = {});
    /// Returns the seconds that it takes. Beyond an end it stops there and never arrives.
    double moveTo(float position, std::function<void()> arrived = {});
    void hurry();  // the rest of that way at once
    void resetComp(float length);
    void setRLNode(const Node& left, const Node& right);  // arrows to the next part, each hidden at its end

    bool glides = true;  // on, when the finger has let go

private:
    engine::Answer follow(const Touch& touch, const Node& by);
    void step();
    void glide();
    void keepInside();

    const Node node_, top_;  // the touches arrive at the top, before the buildings
    const Size view_;
    float length_, offset_, speed_ = 0;  // the offset runs from 0 to minus the length
    struct Finger {
        Node by;  // which has told of it
        float now, before;
        bool drags = false;
    };
    std::optional<Finger> finger_{};
    struct Target {
        float offset;
        std::function<void()> arrived;
    };
    std::optional<Target> target_{};
    std::vector<std::pair<Node, float>> layers_{};
    Node left_{}, right_{};
};
