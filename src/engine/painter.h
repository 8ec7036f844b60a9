// Draws the stage: nodes become quads, with all that passes down the tree, with clips and masks.
#pragma once
#include <span>
#include <unordered_map>
#include "engine/changes.h"
#include "engine/scene.h"
#include "engine/textures.h"

namespace engine {

struct Glyph;

class Painter {
public:
    Painter(SDL_Renderer& renderer, Scene& scene, Images& images);
    ~Painter();

    /// The whole stage on so many pixels. They still hold the last frame, so only what has changed is drawn: there.
    std::span<const SDL_Rect> frame(int w, int h);
    bool hasNews(int w, int h) const { return waits_ || drawn_ != scene_.changes() || w != w_ || h != h_; }
    bool isFinal() const { return !waits_; }  // false: the next frame looks finer, though nothing changes

    const Batch& drawn() const { return batch_; }  // the last frame

    // For faces, in the coordinates of their node
    void fill(const Rect& area, Colour colour);
    void image(Image& image, const Rect& area, const Insets& borders = {});
    void part(Image& image, const Rect& area, const Rect& shown);          // only what lies in `shown`
    void cut(Image& image, const Rect& area, std::span<const Point> fan);  // triangles around its first point
    void glyph(const Glyph& glyph, Point pen, float points, int pixels, Colour colour);  // drawn at so many pixels
    void lastFrame(int number);  // the one before that which asked for this number first
    float pixelsPerUnit() const;
    void drawAgain() { waits_ = true; }  // for what will look finer in the next frame

private:
    friend struct PainterVisitor;
    struct Masked;
    struct Shade {      // what passes down
        Matrix matrix;  // to pixels
        float r = 1, g = 1, b = 1, opacity = 1;
        bool grey = false;
        SDL_Rect clip{};
        int shape = -1;            // of a turned clip, in `shapes_`
        Masked* masked = nullptr;  // what is drawn goes there
    };
    /// An image at the size and turn at which it is drawn. Its life is counted in frames that were drawn:
    /// - Asked for: by each frame that wants it. Who misses one before it is made begins anew.
    /// - Due: in the next frame, but 15 later if the image has just had another size: what moves on needs no copies.
    /// - Made: once it is due. Until then the image itself is drawn, and `waits_` wants one more frame.
    /// - Dropped: when nobody has asked for 120 frames. Small ones stay until the textures that they share are full.
    struct Copy {
        Image image;
        std::int64_t asked, due;  // the latest frame that wanted it, and the first that may make it
        int returns = 0;          // how often it was wanted again
    };
    struct Latest {  // of the copies of one image
        std::uint64_t key = 0;
        Copy* copy = nullptr;
        std::int64_t changed = -1000, changedBefore = -1000;  // the last two frames that wanted a new one
    };

    void collect(int w, int h);
    void dropOldCopies();
    void keepLastFrame();
    bool enter(Item& item);
    void leave(const Item& item);
    bool clipTo(const Rect& rect, Shade& shade);
    Masked* beginMask(const Item& item);
    void endMask(Masked& masked, const Extras& extras);
    void addMasked(Masked& masked, bool outside);
    Pixels paint(const Batch& batch, int w, int h) const;

    SDL_Color colourOf(Colour colour) const;
    void piece(const Textures::Place* place, const Rect& area, const Rect& source, SDL_Color colour);
    void add(const Textures::Place* place, const Quad& quad, bool isUpright);
    void addCut(const Batch::State& state, const Quad& quad);
    template <class Load> const Image* kept(const Image& of, std::uint64_t key, int w, int h, bool atOnce, Load&& load);
    const Image* turnedCopy(const Image& image, const Rect& area, const Insets& borders, const Matrix& matrix,
                            bool atOnce);
    bool addTurned(const Image& image, const Rect& area, const Insets& borders, SDL_Color colour);
    const Image& fitting(const Image& image, const Rect& area, const Insets& borders);

    SDL_Renderer& renderer_;
    Scene& scene_;
    Images& images_;
    Textures textures_;
    const bool isSoftware_;

    Batch batch_, lastBatch_;
    Batch* target_ = &batch_;
    Changes changes_{isSoftware_};
    Matrix view_;  // from the stage to pixels
    std::vector<Shade> shades_;
    std::vector<std::vector<SDL_Vertex>> shapes_;
    const Item* maskTop_ = nullptr;
    std::unordered_map<std::uint32_t, std::unique_ptr<Masked>> masked_;  // by slot
    std::unordered_map<std::uint64_t, Copy> copies_;                     // images of another size
    std::vector<Latest> latest_;                                         // of each image, by its number
    Textures::Place kept_{.isOpaque = true};                             // a whole frame
    int keptNumber_ = 0;
    int w_ = 0, h_ = 0;
    std::int64_t drawn_ = -1;  // the state of the scene
    bool waits_ = true;
};

}  // namespace engine
