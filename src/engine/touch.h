// One finger on the stage: who is asked, who follows, who takes over.
#pragma once
#include <functional>
#include <vector>
#include "engine/geometry.h"

namespace engine {

class Node;
class Scene;

struct Touch {
    enum class Phase { began, moved, ended, cancelled };
    Phase phase;
    Point place, start;  // now and where it began, in the node's own coordinates
    Point stage;         // now, in those of the stage
};

/// What a listener says to a touch that begins; for a later phase `keep` holds it back from those behind.
enum class Answer {
    pass,   // not mine
    share,  // I follow, and those behind me are asked, too
    keep,   // I follow, nobody behind me is asked
};

/// Brings the finger to the nodes. For the engine; features say node.onTap(…).
class Touches {
public:
    explicit Touches(Scene& scene);
    Touches(const Touches&) = delete;
    ~Touches();

    void begin(Point stage, int finger = 0);  // while a finger is down, others do not count
    void move(Point stage, int finger = 0);
    void end(Point stage, int finger = 0);
    void cancel();                         // the window has lost the focus or changed its size
    void wheel(Point stage, float units);  // scrolls what lies there
    void take(const Node& node);           // the other followers get "cancelled" soon
    std::vector<Node> followers() const;   // of the finger that is down, from front to back

    std::function<void()> onClick;  // runs before the tap handler of every button

private:
    struct Follower;

    bool ask(const Node& node, bool isHit);  // false: those behind it are asked, too
    void follow(const Node& node);
    Answer tell(const Follower& follower, Touch::Phase phase);
    Answer tellControl(const Node& node, const Touch& touch);
    void tap(const Node& node);
    void giveToDrag(std::size_t reached);
    void dropLost();

    Scene& scene_;
    std::vector<Follower> followers_;  // from front to back
    Point start_, now_;
    int finger_ = -1;  // none is down
    bool taken_ = false;
};

}  // namespace engine
