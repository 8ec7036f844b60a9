// Animations: text files of movements with parts and keys, and their player. "Ended" always comes, whatever is missing.
#pragma once
#include "engine/node.h"

namespace engine {

class Animation : public Node {
public:
    explicit Animation(const Node& node) : Node(node) {}
    static bool fits(const Node& node);

    enum class Times { asFiled, once, forever };
    Animation play(std::string_view movement = {}, Times times = Times::asFiled) const;  // "": the first
    Animation play(int movement, Times times = Times::asFiled) const;
    Animation speed(float factor) const;  // also while it plays
    Animation hold() const;               // on the first frame

    struct Event {
        enum class Kind { started, ended, mark } kind;  // ended: at the end of every loop, too
        std::string movement, mark;
    };
    Animation onEvent(std::function<void(const Event&)> handler) const;  // may start the next movement
};
Make animation(std::string_view nameOrPath);

/// Animations below a still node stand on their first frame, those added later, too.
void still(const Node& node, bool still);

}  // namespace engine
