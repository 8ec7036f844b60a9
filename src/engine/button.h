// Buttons and check boxes.
#pragma once
#include "engine/node.h"
#include "engine/text.h"

namespace engine {

class Button : public Node {  // its text is the title, its image the normal picture
public:
    explicit Button(const Node& node) : Node(node) {}
    static bool fits(const Node& node);

    Button images(std::string_view normal, std::string_view pressed = {}, std::string_view disabled = {}) const;
    Button bright(bool bright) const;  // a dim button looks disabled but still clicks
    Button highlight(bool on) const;   // the pressed look, until switched off
    Label title() const;
};
Make button(std::string_view normal, std::string_view title = {});

class CheckBox : public Node {
public:
    explicit CheckBox(const Node& node) : Node(node) {}
    static bool fits(const Node& node);

    CheckBox checked(bool checked) const;  // silently
    bool checked() const;
    CheckBox onChange(std::function<void(bool checked)> handler) const;  // by the player
};
Make checkBox(std::string_view box, std::string_view tick);

}  // namespace engine
