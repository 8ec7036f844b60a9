// One line of text input.
#pragma once
#include "engine/node.h"

namespace engine {

class Edit : public Node {
public:
    explicit Edit(const Node& node) : Node(node) {}
    static bool fits(const Node& node);

    enum class Event { began, changed, returned, ended };
    Edit onEvent(std::function<void(Event)> handler) const;  // the text may be read and set from inside
    Edit placeholder(std::string_view words, Colour colour) const;
    Edit style(float points, Colour colour) const;
    Edit limit(int characters) const;  // 0: none
    Edit masked(bool masked) const;    // for passwords
    /// Cleans the text when the player returns, on request also when editing ends.
    Edit filter(std::function<std::string(std::string)> clean, bool atEnd = false) const;
};
Make edit(Size size, std::string_view background = {});

}  // namespace engine
