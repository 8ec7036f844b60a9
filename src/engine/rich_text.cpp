/*
 * Shows a text made of runs, which may be words, pictures or nodes, within one node of the scene.
 * The runs are the source: from them come the pieces, which the paragraph lays out, draws and
 * searches for the one under a finger. A change through a RichText handle edits the face and ends
 * in update(), which lays out anew, resizes the node and places the child nodes. The pieces point
 * into the runs, so new runs need a new layout before the next drawing.
 */
#include <algorithm>
#include "engine/engine.h"
#include "engine/markup.h"
#include "engine/painter.h"
#include "engine/paragraph.h"

namespace engine {

namespace {

struct RichTextFace : Face {
    RichTextFace(std::vector<Run> given, Size most) : runs(std::move(given)), most(most) { lay(); }

    void start() override {
        // The constructor lays out before the face has its node, so runs with nodes can get their
        // children only here.
        if (std::ranges::any_of(runs, [](const Run& run) { return bool(run.node); })) show(std::move(runs));
    }
    void show(std::vector<Run> shown) {
        for (const Node& old : nodes) old.remove();
        runs = std::move(shown);
        // One entry for each run, empty where the run has no node, so that the same index serves
        // runs, nodes and pieces.
        nodes.assign(runs.size(), {});
        for (std::size_t i = 0; i < runs.size(); ++i)
            if (runs[i].node) nodes[i] = node().add(runs[i].node()).anchor(0, 0);
        update();
    }

    Piece pieceOf(std::size_t number) const {
        const Run& run = runs[number];
        Piece piece{.text = run.text, .points = run.points, .colour = run.colour};
        if (!run.picture.empty()) piece.picture = theEngine().images.find(run.picture);
        if (piece.picture) {
            const Size size = sizeOf(*piece.picture);
            // A picture 200 wide at scale 1 in a text at most 100 wide gets min(1, 0.5) = 0.5. A
            // width of 0 sets no limit.
            const float fits = most.w > 0 ? std::min(run.scale, most.w / size.w) : run.scale;
            piece.box = {size.w * fits, size.h * fits};
        }
        // During the constructor's layout `nodes` is still empty, hence the check of the number.
        // The size of a node replaces the box of a picture.
        if (number < nodes.size() && nodes[number]) piece.box = nodes[number].size();
        if (piece.isBox()) piece.text = {};
        return piece;
    }

    /// As large as the text, or as the box that somebody has set: one without a height is as high as the text.
    Size lay() {
        pieces.clear();
        for (std::size_t i = 0; i < runs.size(); ++i) pieces.push_back(pieceOf(i));
        const Size size = paragraph.lay(theEngine().font, pieces, {most, lineGap, characterGap, across});
        if (isFixed) return {most.w, most.h > 0 ? most.h : size.h};
        // Words 60 wide in a width of 200 give a node 60 wide when aligned left, but 200 wide
        // otherwise, as the alignment needs the room.
        const float width = across == Align::left || most.w == 0 ? size.w : most.w;
        return {width, most.h > 0 ? std::min(size.h, most.h) : size.h};
    }
    void update() {
        scene().resize(item(), lay());
        scene().changed();
        for (std::size_t i = 0; i < nodes.size(); ++i) {
            const Point corner = paragraph.cornerOf(i, nodes[i].size());
            // The paragraph measures from the top edge with y pointing up: in a node 100 high, a
            // corner at -30 lies at 70.
            nodes[i].place(corner.x, item().size.h + corner.y);
        }
    }

    void draw(Painter& painter) const override {
        paragraph.draw(painter, theEngine().font, pieces, {0, item().size.h});
    }
    void resized() override {
        // The box keeps this size until wrap() clears the flag. Scene::resize() does not call
        // resized(), so update() does not lead back here.
        isFixed = true;
        most = item().size;
        update();
    }
    void text(std::string_view words) override {
        show({{.text = std::string(words), .points = points, .colour = colour}});
    }
    std::string text() const override {
        std::string words;
        for (const Run& run : runs) words += run.text;
        return words;
    }

    bool control() const override {
        return std::ranges::any_of(runs, [](const Run& run) { return bool(run.onTap); });
    }
    void touched(const Touch& touch) override { touchedAt = touch.place; }
    void tapped() override {
        // Back to the paragraph's coordinates: in a node 100 high, a touch at 80 becomes -20.
        const Point place{touchedAt.x, touchedAt.y - item().size.h};
        const int run = paragraph.pieceAt(place, pieces, theEngine().font);
        if (run < 0 || !runs[run].onTap) return;
        const auto tap = runs[run].onTap;  // it may replace the text
        tap();
    }

    std::vector<Run> runs;
    std::vector<Node> nodes;    // of the runs that have one
    std::vector<Piece> pieces;  // they point into the runs
    Size most;
    bool isFixed = false;
    float points = 24, lineGap = 0, characterGap = 0;
    Align across = Align::left;
    Colour colour{0, 0, 0, 255};
    Paragraph paragraph;
    Point touchedAt;
};

}  // namespace

Make richText(std::vector<Run> runs, Size most) {
    auto face = std::make_unique<RichTextFace>(std::move(runs), most);
    const Size size = face->paragraph.size();
    return Make(std::move(face), size);
}

bool RichText::fits(const Node& node) { return Scene::face<RichTextFace>(node); }

template <class Change> static RichText change(const RichText& text, Change&& change) {
    if (auto* const face = Scene::face<RichTextFace>(text)) {
        change(*face);
        face->update();
    }
    return text;
}

RichText RichText::runs(std::vector<Run> runs) const {
    return change(*this, [&](RichTextFace& face) { face.show(std::move(runs)); });
}

RichText RichText::markup(std::string_view text) const {
    return change(*this, [&](RichTextFace& face) { face.show(runsOf(text, face.points, face.colour)); });
}

RichText RichText::style(float points, Colour colour) const {
    return change(*this, [&](RichTextFace& face) {
        // This reaches only runs that text() and markup() make later; those already shown carry
        // their own size and colour.
        face.points = points;
        face.colour = colour;
    });
}

RichText RichText::wrap(Size most) const {
    return change(*this, [&](RichTextFace& face) {
        face.most = most;
        face.isFixed = false;
    });
}

RichText RichText::align(Align across) const {
    return change(*this, [&](RichTextFace& face) { face.across = across; });
}

RichText RichText::spacing(float line, float character) const {
    return change(*this, [&](RichTextFace& face) {
        face.lineGap = line;
        face.characterGap = character;
    });
}

Size RichText::textSize() const {
    const auto* const face = Scene::face<RichTextFace>(*this);
    return face ? face->paragraph.size() : Size();
}

}  // namespace engine
