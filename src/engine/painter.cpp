/*
 * Turns the tree into batches of quads and draws only the parts of the window that changed.
 * frame() lets collect() walk the stage: enter() pushes a Shade with all that a node inherits, the
 * face draws with the topmost Shade, and leave() pops it, so both must stay paired. Quads go to
 * whatever target_ points at, which is the frame's batch or, while a mask is at work, one of the
 * two batches of its Masked.
 */
#include "engine/painter.h"
#include <algorithm>
#include <cmath>
#include "engine/font.h"
#include "engine/pixels.h"

namespace engine {

/// A subtree that shows only where another node is. The result is kept until a quad of one of them changes.
struct Painter::Masked {
    // The first two are filled anew in each frame that draws the node; the kept ones are what
    // `result` was made from.
    Batch content, shape, keptContent, keptShape;
    Batch* outer = nullptr;  // where the result goes; none: nobody is at it
    TexturePtr result{};
    std::int64_t used = 0;  // the frame
};

static bool isSoftware(SDL_Renderer& renderer) {
    SDL_RendererInfo info;
    return SDL_GetRendererInfo(&renderer, &info) == 0 && (info.flags & SDL_RENDERER_SOFTWARE) != 0;
}

Painter::Painter(SDL_Renderer& renderer, Scene& scene, Images& images)
    : renderer_(renderer), scene_(scene), images_(images), textures_(renderer), isSoftware_(isSoftware(renderer)) {}

Painter::~Painter() = default;

// ---- the tree

struct PainterVisitor {
    Painter& painter;
    bool enter(Item& item) { return painter.enter(item); }
    void self(const Item& item) {
        if (item.face && item.face->ready()) item.face->draw(painter);
    }
    void leave(const Item& item) { painter.leave(item); }
};

void Painter::dropOldCopies() {
    constexpr int patience = 120;  // frames; sizes differ by a pixel while things move
    if (textures_.frame() % patience != 0) return;
    // These point into copies_, so they are cleared before anything is erased there; kept() finds
    // a copy again by its key.
    for (Latest& latest : latest_) latest.copy = nullptr;
    std::erase_if(copies_, [this](const auto& copy) {
        // Looked at only every 120 frames: a copy last asked for in frame 121 passes at 240 and
        // can go at 360.
        const bool isOld = copy.second.asked < textures_.frame() - patience;
        return isOld && textures_.forget(copy.second.image);
    });
}

void Painter::collect(int w, int h) {
    drawn_ = scene_.changes();
    w_ = w;
    h_ = h;
    // Reset before the walk, because faces and unfinished copies set it again during it.
    waits_ = false;
    textures_.nextFrame();
    dropOldCopies();
    // A result used in frame 10 survives two missed frames and goes at the start of frame 13.
    std::erase_if(masked_, [this](const auto& masked) { return masked.second->used < textures_.frame() - 2; });

    Item& stage = *Scene::item(scene_.stage());
    const auto width = static_cast<float>(w), height = static_cast<float>(h);
    // The left matrix turns y over: with a stage 100 high on 600 pixels, y = 0 lands at 600 and y
    // = 100 at 0.
    view_ = Matrix{width / stage.size.w, 0, 0, -height / stage.size.h, 0, height} * localOf(stage);
    // The quads of the last frame stay at hand during the walk, for a face that calls lastFrame().
    std::swap(batch_, lastBatch_);
    batch_.clear();
    if (kept_.used < textures_.frame() - 2) kept_.own.reset();
    shapes_.clear();
    shades_.assign(1, {.matrix = view_, .clip = {0, 0, w, h}});
    walk(stage, PainterVisitor{*this});
    batch_.dropCovered();
}

std::span<const SDL_Rect> Painter::frame(int w, int h) {
    if (!hasNews(w, h)) return {};
    collect(w, h);
    const std::vector<SDL_Rect>& changed = changes_.since(batch_, w, h);
    for (const SDL_Rect& part : changed) batch_.draw(renderer_, part);
    return changed;
}

bool Painter::enter(Item& item) {
    // A node that serves as a mask is skipped in the ordinary walk. As maskTop_ it is let in even
    // if it is hidden, but not if it is away or has no opacity.
    if ((!item.shows() && &item != maskTop_) || item.away) return false;
    if (item.opacity <= 0 || (item.isMask && &item != maskTop_)) return false;
    settle(item);
    Shade shade = shades_.back();
    shade.matrix = view_ * item.world;
    if (shade.matrix.flat()) return false;
    if (item.clip && !clipTo(item.rect(), shade)) return false;
    // Makes a share from 0 to 1: 51 gives 0.2, 300 gives 1, and -5 gives 0.
    const auto share = [](float value) { return value == 255 ? 1 : std::clamp(value, 0.0f, 255.0f) / 255; };
    shade.r *= share(item.r);
    shade.g *= share(item.g);
    shade.b *= share(item.b);
    shade.opacity *= share(item.opacity);
    // Grey passes down until a node has its own colours; below that one, it needs a node that asks
    // for grey again.
    shade.grey = (shade.grey || item.grey) && !item.ownColours;
    // Set in either case, since the copied Shade may hold the parent's mask, which leave() would
    // then end twice.
    shade.masked = item.extras && item.extras->mask ? beginMask(item) : nullptr;
    shades_.push_back(shade);
    return true;
}

void Painter::leave(const Item& item) {
    if (shades_.back().masked) endMask(*shades_.back().masked, *item.extras);
    shades_.pop_back();
}

/// False: nothing is left to draw in.
bool Painter::clipTo(const Rect& rect, Shade& shade) {
    const Rect around = shade.matrix.around(rect);
    const int x = static_cast<int>(snap(around.x)), y = static_cast<int>(snap(around.y));
    // Both edges are snapped, not the width, so two clips that share an edge share it in pixels
    // too.
    const SDL_Rect whole{x, y, static_cast<int>(snap(around.x + around.w)) - x,
                         static_cast<int>(snap(around.y + around.h)) - y};
    const SDL_Rect before = shade.clip;
    if (!SDL_IntersectRect(&before, &whole, &shade.clip)) return false;
    // A turned clip further up still holds here, as its shape was copied with the Shade.
    if (shade.matrix.upright()) return true;

    std::vector<SDL_Vertex> shape;  // SDL clips only to upright rectangles
    for (const auto& [right, up] : {std::pair{0, 0}, {1, 0}, {1, 1}, {0, 1}}) {
        const Point at =
            shade.matrix * Point{rect.x + rect.w * static_cast<float>(right), rect.y + rect.h * static_cast<float>(up)};
        shape.push_back({{at.x, at.y}, {}, {}});
    }
    // The common part becomes a new entry, so siblings still find the parent's shape unchanged
    // under its own number.
    if (shade.shape >= 0) shape = common(shape, shapes_[shade.shape]);
    shapes_.push_back(std::move(shape));
    shade.shape = static_cast<int>(shapes_.size()) - 1;
    return !shapes_.back().empty();
}

// ---- masks

Pixels Painter::paint(const Batch& batch, int w, int h) const {
    const TexturePtr target(SDL_CreateTexture(&renderer_, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_TARGET, w, h));
    SDL_Texture* const before = SDL_GetRenderTarget(&renderer_);
    SDL_SetRenderTarget(&renderer_, target.get());
    SDL_SetRenderDrawColor(&renderer_, 0, 0, 0, 0);
    SDL_RenderClear(&renderer_);
    batch.draw(renderer_);
    Pixels pixels = blank(w, h);
    // Has to come before the old target is set again, as SDL reads from the current one.
    SDL_RenderReadPixels(&renderer_, nullptr, SDL_PIXELFORMAT_ARGB8888, pixels->pixels, pixels->pitch);
    SDL_SetRenderTarget(&renderer_, before);
    return pixels;
}

/// None when its shape is being drawn already: two nodes may mask each other.
Painter::Masked* Painter::beginMask(const Item& item) {
    auto& masked = masked_[item.slot];
    if (!masked) masked = std::make_unique<Masked>();
    // `outer` is set from here until endMask() has walked the shape. If the walk comes back to
    // this node meanwhile, it is drawn without its mask, which ends the circle.
    if (masked->outer) return nullptr;
    masked->outer = std::exchange(target_, &masked->content);
    masked->content.clear();
    masked->used = textures_.frame();
    return masked.get();
}

void Painter::endMask(Masked& masked, const Extras& extras) {
    target_ = &masked.shape;
    masked.shape.clear();
    Item& by = *Scene::item(extras.mask);
    const Item* const before = std::exchange(maskTop_, &by);
    scene_.worldOf(by);
    // A fresh Shade, so the shape takes no colour, opacity or clip from the node that it masks.
    shades_.push_back({.matrix = {}, .clip = {0, 0, w_, h_}});
    walk(by, PainterVisitor{*this});
    shades_.pop_back();
    maskTop_ = before;
    // Restores the target and clears `outer`, which frees the mask for its next use.
    target_ = std::exchange(masked.outer, nullptr);
    addMasked(masked, extras.outsideMask);
}

void Painter::addMasked(Masked& masked, bool outside) {
    // Outside the shape, all of the content may show, so its bounds count; otherwise nothing can
    // show beyond the shape.
    const SDL_Rect bounds = (outside ? masked.content : masked.shape).bounds(), window{0, 0, w_, h_};
    SDL_Rect area;
    if (!SDL_IntersectRect(&bounds, &window, &area)) return;
    masked.content.shift(-area.x, -area.y);  // so a node that only moves keeps its result
    masked.shape.shift(-area.x, -area.y);
    // A node sliding over the left edge of the window is painted anew, because area.x stays at 0
    // while its quads move.
    if (!masked.result || masked.content != masked.keptContent || masked.shape != masked.keptShape) {
        const Pixels pixels = paint(masked.content, area.w, area.h), shape = paint(masked.shape, area.w, area.h);
        applyMask(*pixels, *shape, outside);
        masked.result = numbered(SDL_CreateTextureFromSurface(&renderer_, pixels.get()));
        std::swap(masked.content, masked.keptContent);
        std::swap(masked.shape, masked.keptShape);
    }
    const auto x = static_cast<float>(area.x), y = static_cast<float>(area.y);
    const auto right = x + static_cast<float>(area.w), bottom = y + static_cast<float>(area.h);
    constexpr SDL_Color white{255, 255, 255, 255};
    // White leaves the result as it is: colours and opacity are already in its pixels. target_ may
    // be the batch of another mask, so masks can be nested.
    target_->add({masked.result.get(), true, window}, {{{{x, y}, white, {0, 0}},
                                                        {{right, y}, white, {1, 0}},
                                                        {{right, bottom}, white, {1, 1}},
                                                        {{x, bottom}, white, {0, 1}}}});
}

}  // namespace engine
