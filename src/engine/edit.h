// One line of text input, and who has the keyboard.
#pragma once
#include "engine/node.h"

namespace engine {

class Edit : public Node {
public:
    explicit Edit(const Node& node) : Node(node) {}
    static bool fits(const Node& node);

    enum class Event { began, changed, returned, ended };    // by the player
    Edit onEvent(std::function<void(Event)> handler) const;  // the text may be read and set from inside
    Edit placeholder(std::string_view words, Colour colour) const;
    Edit style(float points, Colour colour) const;
    Edit limit(int characters) const;  // of what is typed; 0: none
    Edit masked(bool masked) const;    // for passwords
    /// Cleans the text when the player returns, on request also when editing ends.
    Edit filter(std::function<std::string(std::string)> clean, bool atEnd = false) const;
};
Make edit(Size size, std::string_view background = {});

/// Brings what is typed to the input that was tapped last. For the engine.
class Keyboard {
public:
    void focus(const Node& edit);                     // an empty one: editing ends
    const Node& focused() const { return focused_; }  // while there is one, the system's keyboard is open

    void type(std::string_view text) const;     // also what is pasted
    void compose(std::string_view text) const;  // an input method is at it
    bool press(std::string_view key) const;     // true: the input has used it, nobody else hears of it

private:
    Node focused_;
};

}  // namespace engine
