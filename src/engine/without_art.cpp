// Pictures and texts as boxes, so that screens can be built while the painter is under way. It goes when picture.cpp
// and text.cpp come.
#include "engine/engine.h"
#include "engine/picture.h"
#include "engine/text.h"

namespace engine {

class BoxFace : public Face {
public:
    explicit BoxFace(std::string_view path) : path_(path) {}
    void image(std::string_view path) override { path_ = path; }
    // An empty path counts as loaded, because panel() makes its box with "" and has no file to
    // wait for.
    bool loaded() const { return path_.empty() || theEngine().files.exists(path_); }

private:
    std::string path_;
};

bool Picture::fits(const Node& node) { return Scene::face<BoxFace>(node); }
bool Picture::loaded() const {
    const auto* face = Scene::face<BoxFace>(*this);
    return face && face->loaded();
}
// The three calls below hand back the same handle unchanged, so chained calls work although the
// box ignores the wish.
Picture Picture::natural() const { return *this; }
Picture Picture::slices(const Insets&) const { return *this; }
Picture Picture::blurred(bool) const { return *this; }
Make picture(std::string_view path) { return Make(std::make_unique<BoxFace>(path)); }
Make panel(Size size, Colour) { return Make(std::make_unique<BoxFace>(""), size); }

class WordsFace : public Face {
public:
    explicit WordsFace(std::string_view words, float points = 24) : points(points), words_(words) {}
    // The words from the constructor go through text() here, which gives the node its first size.
    // The view then points into words_ itself, and the string's assignment copes with that.
    void start() override { text(words_); }
    void text(std::string_view words) override {
        words_ = words;
        node().size(size());
    }
    std::string text() const override { return words_; }
    // Half the points per byte, one line high: five ASCII letters at 24 points give 60 by 24. A
    // character of three UTF-8 bytes counts three times.
    Size size() const { return {points / 2 * static_cast<float>(words_.size()), points}; }

    float points;

private:
    std::string words_;
};

// Label and RichText both measure through this. A node with another kind of face yields an empty
// Size instead of a null access.
static Size sizeOf(const Node& node) {
    const auto* face = Scene::face<WordsFace>(node);
    return face ? face->size() : Size();
}

bool Label::fits(const Node& node) { return Scene::face<WordsFace>(node); }
Label Label::fontSize(float points) const {
    if (auto* face = Scene::face<WordsFace>(*this)) face->points = points;
    return *this;
}
Label Label::colour(Colour) const { return *this; }
Label Label::outline(const Outline&) const { return *this; }
Label Label::font(std::string_view) const { return *this; }
Label Label::wrap(Size) const { return *this; }
Label Label::align(Align, Align) const { return *this; }
Label Label::spacing(float, float) const { return *this; }
Size Label::textSize() const { return sizeOf(*this); }
Make label(std::string_view words, float points, Colour) { return Make(std::make_unique<WordsFace>(words, points)); }

// Joins the runs without separators; whatever else a run carries is dropped.
static std::string textOf(const std::vector<Run>& runs) {
    std::string words;
    for (const Run& run : runs) words += run.text;
    return words;
}

bool RichText::fits(const Node& node) { return Scene::face<WordsFace>(node); }
// The comma drops what text() returns, so that the caller gets the RichText back for chaining.
RichText RichText::runs(std::vector<Run> runs) const { return text(textOf(runs)), *this; }
RichText RichText::markup(std::string_view words) const { return text(words), *this; }
RichText RichText::style(float, Colour) const { return *this; }
RichText RichText::wrap(Size) const { return *this; }
RichText RichText::spacing(float, float) const { return *this; }
Size RichText::textSize() const { return sizeOf(*this); }
Make richText(std::vector<Run> runs, Size) { return Make(std::make_unique<WordsFace>(textOf(runs))); }

}  // namespace engine
