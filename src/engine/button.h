// Buttons, check boxes, sliders, bars.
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

class Slider : public Node {
public:
    explicit Slider(const Node& node) : Node(node) {}
    static bool fits(const Node& node);

    Slider range(std::int64_t most) const;  // whole numbers from 0
    Slider value(std::int64_t value) const;
    std::int64_t value() const;
    Slider onMove(std::function<void(std::int64_t value)> handler) const;
};
Make slider(std::string_view track, std::string_view fill, std::string_view knob);

class Bar : public Node {
public:
    explicit Bar(const Node& node) : Node(node) {}
    static bool fits(const Node& node);

    enum class Way { right, left, up, down, round };
    Bar way(Way way) const;
    Bar percent(double percent) const;  // outside 0 to 100: empty or full; no number: empty
    double percent() const;
};
Make bar(std::string_view fill);

}  // namespace engine
