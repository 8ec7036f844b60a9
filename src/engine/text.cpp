/*
 * Draws labels of a single style and makes their type smaller when the words overflow their box.
 * The setters look up the LabelFace behind a node, change its fields and let update() lay the
 * words again and hand the new size to the scene. Drawing relies on the lines of the latest
 * layout, so a field changed without an update would not fit them. Laying out takes the font from
 * theEngine(), so the engine must exist before a label is made.
 */
#include "engine/text.h"
#include "engine/button.h"
#include "engine/engine.h"
#include "engine/log.h"
#include "engine/painter.h"
#include "engine/paragraph.h"

namespace engine {

namespace {

/// Where a text of this size begins in a node.
Point topLeftIn(const Item& item, Size text, Align across, Align up) {
    // Align counts 0, 1, 2, which gives shares of 0, 0.5 and 1. Heights grow upwards: a text 20
    // high in a node 100 high begins at 100 for top, 60 for centre and 20 for bottom.
    const auto share = [](Align align) { return static_cast<float>(align) / 2; };
    return {(item.size.w - text.w) * share(across), item.size.h - (item.size.h - text.h) * share(up)};
}

struct LabelFace : Face {
    static constexpr float step = 0.05f;  // by which the type shrinks

    LabelFace(std::string_view words, float points, Colour colour) : words(words), style{points, colour, {}} { lay(); }

    Piece piece() const { return {.text = words, .points = style.points * shrunk, .colour = style.colour}; }
    Size layAt(float share) {
        shrunk = share;
        const Piece all = piece();
        return paragraph.lay(theEngine().font, {&all, 1}, lines);
    }
    /// A single line may always stand, and the air above and below the letters need not fit.
    bool isTooHigh(Size text) const {
        // With a line of 30, a box 40 high takes text up to 47.5, and a box only 20 high still
        // takes 37.5, so one line passes.
        const float line = style.points * shrunk * theEngine().font.height();
        return lines.box.w > 0 && lines.box.h > 0 && text.h > std::max(lines.box.h, line) + line / 4;
    }
    Size shrink(float smallest, bool keepsWords) {
        const auto overflows = [&](Size text) {
            return isTooHigh(text) || (keepsWords && lines.box.h > 0 && paragraph.splits());
        };
        // Goes down from full size in steps of 0.05. The half step in the condition absorbs
        // rounding, so that a limit of 0.5 ends at 0.5 and not at 0.45.
        Size size = layAt(1);
        while (overflows(size) && shrunk > smallest + step / 2) size = layAt(shrunk - step);
        return size;
    }
    /// A word goes on in the next line only where it would become too small to read.
    Size lay() {
        constexpr float smallest = 0.5f, readable = 0.7f;
        Size size = shrink(smallest, true);
        // If whole words needed 0.65 or less, the text is tried again from full size down to 0.7
        // with splitting allowed. If that is still too high, the smaller type with whole words
        // comes back.
        if (const float whole = shrunk; whole < readable - step / 2) {
            size = shrink(readable, false);
            if (isTooHigh(size)) size = layAt(whole);
        }
        return {lines.box.w > 0 ? lines.box.w : size.w, lines.box.h > 0 ? lines.box.h : size.h};
    }
    void update() {
        scene().resize(item(), lay());
        scene().changed();
    }

    void draw(Painter& painter) const override {
        const Piece all = piece();
        const float width = lines.box.w > 0 ? lines.box.w : paragraph.size().w;
        const Point topLeft = topLeftIn(item(), {width, paragraph.size().h}, lines.across, up);
        paragraph.draw(painter, theEngine().font, {&all, 1}, topLeft, style.outline);
    }
    void resized() override {
        // A size set from outside becomes the box, so the words wrap and shrink to it.
        lines.box = item().size;
        update();
    }
    std::string text() const override { return words; }
    void text(std::string_view text) override {
        if (text == words) return;
        words = text;
        update();
    }

    std::string words;
    TextStyle style;
    float shrunk = 1;  // the type, where the words are too many for their box
    Lines lines;
    Align up = Align::centre;
    Paragraph paragraph;
};

}  // namespace

Make label(std::string_view words, float points, Colour colour) {
    auto face = std::make_unique<LabelFace>(words, points, colour);
    // Read before the move, which leaves face empty.
    const Size size = face->paragraph.size();
    return Make(std::move(face), size);
}

bool Label::fits(const Node& node) { return Scene::face<LabelFace>(node); }

// A node without a LabelFace comes back unchanged. Each change lays the words out anew, so a chain
// of three setters does it three times.
template <class Change> static Label change(const Label& label, Change&& change) {
    if (auto* const face = Scene::face<LabelFace>(label)) {
        change(*face);
        face->update();
    }
    return label;
}

Label Label::fontSize(float points) const {
    return change(*this, [&](LabelFace& face) { face.style.points = points; });
}

Label Label::colour(Colour colour) const {
    return change(*this, [&](LabelFace& face) { face.style.colour = colour; });
}

Node Node::colour(Colour colour) const {
    const Button button = as<Button>();
    (button ? button.title() : as<Label>()).colour(colour);
    return *this;
}

Node Node::colour(std::string_view name) const {
    const auto& colours = theEngine().settings.colours;
    const auto known = colours.find(name);
    if (known != colours.end()) return colour(known->second);
    log("there is no colour " + std::string(name) + ", the words keep their own");
    return *this;
}

Label Label::outline(const Outline& outline) const {
    return change(*this, [&](LabelFace& face) { face.style.outline = outline; });
}

Label Label::font(std::string_view style) const {
    return change(*this, [&](LabelFace& face) {
        const auto& styles = theEngine().settings.styles;
        const auto known = styles.find(style);
        // A known style replaces size, colour and outline together, so in a chain font() goes
        // before the setters of those.
        if (known != styles.end()) face.style = known->second;
        else log("there is no text style " + std::string(style) + ", the label keeps its own");
    });
}

Label Label::wrap(Size box) const {
    return change(*this, [&](LabelFace& face) { face.lines.box = box; });
}

Label Label::align(Align across, Align up) const {
    return change(*this, [&](LabelFace& face) {
        face.lines.across = across;
        face.up = up;
    });
}

Label Label::spacing(float line, float character) const {
    return change(*this, [&](LabelFace& face) {
        face.lines.gap = line;
        face.lines.characterGap = character;
    });
}

Size Label::textSize() const {
    const auto* const face = Scene::face<LabelFace>(*this);
    return face ? face->paragraph.size() : Size();
}

}  // namespace engine
