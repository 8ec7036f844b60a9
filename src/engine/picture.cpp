/*
 * Puts images and plain rectangles into the scene as faces of nodes. A Picture is only a handle:
 * its methods look up the PictureFace behind the node, change it and tell the scene. The face
 * keeps the image found for a path, or null, and whether that path failed, which it passes on to
 * its item.
 */
#include "engine/picture.h"
#include "engine/engine.h"
#include "engine/painter.h"
#include "engine/picture_path.h"

namespace engine {

namespace {

struct PictureFace : Face {
    explicit PictureFace(std::string_view path) { show(path); }

    // The constructor runs before the face belongs to an item, so the result of the first `show`
    // is handed over here.
    void start() override { item().isMissing = isMissing; }
    void draw(Painter& painter) const override {
        painter.image(isBlurred ? theEngine().images.blurred(*shown) : *shown, item().rect(),
                      borders == Insets() ? shown->borders : borders);
    }
    bool ready() const override { return shown; }
    bool solid() const override { return shown; }
    // From then on a new image leaves the size alone, until `natural` sets the flag again.
    void resized() override { isNatural = false; }
    void image(std::string_view path) override {
        show(path);
        item().isMissing = isMissing;
        fit();
        scene().changed();
    }
    // Touches neither item nor scene, because the constructor calls it too. An empty path shows
    // nothing but does not count as missing.
    void show(std::string_view path) {
        shown = path.empty() ? nullptr : theEngine().images.find(path);
        isMissing = !shown && !path.empty();
        file = path;
        isKnown = false;
    }
    void fit() const {
        if (isNatural && shown) scene().resize(item(), sizeOf(*shown));
    }

    Image* shown;
    bool isMissing;
    bool isKnown = false;  // somebody has asked whether it has loaded
    std::string file{};
    Insets borders{};
    bool isNatural = true, isBlurred = false;
};

struct PanelFace : Face {
    explicit PanelFace(Colour colour) : colour(colour) {}
    void draw(Painter& painter) const override { painter.fill(item().rect(), colour); }
    bool solid() const override { return colour.a >= 64; }
    const Colour colour;
};

}  // namespace

Make picture(std::string_view path) {
    auto face = std::make_unique<PictureFace>(path);
    // Read before the face is moved away in the next line.
    const Size size = face->shown ? sizeOf(*face->shown) : Size();
    return Make(std::move(face), size);
}

Make panel(Size size, Colour colour) { return Make(std::make_unique<PanelFace>(colour), size); }

bool Picture::fits(const Node& node) { return Scene::face<PictureFace>(node); }

// A node without a PictureFace is left as it is. The handle comes back either way, so calls can be
// chained.
template <class Change> static Picture change(const Picture& picture, Change&& change) {
    if (auto* const face = Scene::face<PictureFace>(picture)) {
        change(*face);
        theEngine().scene.changed();
    }
    return picture;
}

Picture Picture::natural() const {
    return change(*this, [](PictureFace& face) {
        face.isNatural = true;
        face.fit();
    });
}

Picture Picture::slices(const Insets& insets) const {
    return change(*this, [&](PictureFace& face) { face.borders = insets; });
}

Picture Picture::blurred(bool blurred) const {
    return change(*this, [&](PictureFace& face) { face.isBlurred = blurred; });
}

bool Picture::loaded() const {
    auto* const face = Scene::face<PictureFace>(*this);
    // Whoever asks here deals with the failure, so `missed` stays silent until another path is
    // shown.
    if (face) face->isKnown = true;
    return face && face->ready();
}

std::string pathOf(const Picture& picture) {
    const auto* const face = Scene::face<PictureFace>(picture);
    return face && face->shown ? face->file : "";
}

std::string Picture::missed() const {
    const auto* const face = Scene::face<PictureFace>(*this);
    return face && !face->shown && !face->isKnown ? face->file : "";
}

}  // namespace engine
