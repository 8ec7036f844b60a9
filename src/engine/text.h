// Labels and rich text. Sizes come from the font's own measures, the same with and without a window.
#pragma once
#include "engine/node.h"

namespace engine {

enum class Align { left, centre, right, top = left, bottom = right };

struct Outline {
    Colour colour{0, 0, 0, 255};
    float width = 0;  // 0: none
};

/// A look under a name, handed in at the start: label.font("fonts/yellow.fnt").
struct TextStyle {
    float points = 24;
    Colour colour{0, 0, 0, 255};
    Outline outline{};
};

class Label : public Node {
public:
    explicit Label(const Node& node) : Node(node) {}
    static bool fits(const Node& node);

    Label fontSize(float points) const;
    Label colour(Colour colour) const;
    Label colour(std::string_view name) const { return Label(Node::colour(name)); }
    Label outline(const Outline& outline) const;
    Label font(std::string_view style) const;
    Label wrap(Size box) const;  // a height of 0: as high as the text; a width of 0: one line
    Label align(Align across, Align up = Align::centre) const;
    Label spacing(float line, float character = 0) const;  // may be negative
    Size textSize() const;                                 // known as soon as the text is set
};
Make label(std::string_view words, float points = 24, Colour colour = {0, 0, 0, 255});

/// A piece of rich text. Text by other players enters as a run and is never markup.
struct Run {
    std::string text{};  // a line break breaks the line
    float points = 24;
    Colour colour{0, 0, 0, 255};
    std::string picture{};         // instead of a text
    float scale = 1;               // of the picture
    std::function<Make()> node{};  // instead of a text, too
    std::function<void()> onTap{};
};

class RichText : public Node {
public:
    explicit RichText(const Node& node) : Node(node) {}
    static bool fits(const Node& node);

    RichText runs(std::vector<Run> runs) const;
    RichText markup(std::string_view text) const;  // <div fontcolor=#RRGGBB fontsize=N> and <img src=… scale=… />
    RichText style(float points, Colour colour) const;  // of text without markup
    RichText wrap(Size most) const;                     // 0: no limit
    RichText align(Align across) const;                 // not to the left: then it is as wide as its limit
    RichText spacing(float line, float character = 0) const;
    Size textSize() const;
};
Make richText(std::vector<Run> runs = {}, Size most = {});

}  // namespace engine
