#include "engine/painter.h"
#include <algorithm>
#include <cmath>
#include "engine/font.h"
#include "engine/pixels.h"

namespace engine {

/// A subtree that shows only where another node is. The result is kept until a quad of one of them changes.
struct Painter::Masked {
    Batch content, shape, keptContent, keptShape;
    Batch* outer = nullptr;
    TexturePtr result{};
    std::int64_t used = 0;  // the frame
};

Painter::Painter(SDL_Renderer& renderer, Scene& scene, Images& images)
    : renderer_(renderer), scene_(scene), images_(images), textures_(renderer) {
    SDL_RendererInfo info;
    isSoftware_ = SDL_GetRendererInfo(&renderer, &info) == 0 && (info.flags & SDL_RENDERER_SOFTWARE) != 0;
}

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
    latest_.clear();
    std::erase_if(copies_, [this](const auto& copy) {
        const bool isOld = copy.second.asked < textures_.frame() - patience;
        if (isOld) textures_.forget(copy.second.image);
        return isOld;
    });
}

void Painter::collect(int w, int h) {
    drawn_ = scene_.changes();
    w_ = w;
    h_ = h;
    waits_ = false;
    textures_.nextFrame();
    dropOldCopies();
    std::erase_if(masked_, [this](const auto& masked) { return masked.second->used < textures_.frame() - 2; });

    Item& stage = *Scene::item(scene_.stage());
    const auto width = static_cast<float>(w), height = static_cast<float>(h);
    view_ = Matrix{width / stage.size.w, 0, 0, -height / stage.size.h, 0, height} * localOf(stage);
    batch_.clear();
    shapes_.clear();
    shades_.assign(1, {.matrix = view_, .clip = {0, 0, w, h}});
    walk(stage, PainterVisitor{*this});
    batch_.dropCovered();
}

void Painter::frame(int w, int h) {
    if (hasNews(w, h)) collect(w, h);
    SDL_SetRenderDrawColor(&renderer_, 0, 0, 0, 255);
    SDL_RenderClear(&renderer_);
    batch_.draw(renderer_);
}

static constexpr int largestCopy = 4096;

static bool isUpright(const Matrix& matrix) { return std::abs(matrix.b) < 1e-5f && std::abs(matrix.c) < 1e-5f; }

/// To whole pixels. What lies exactly between two goes the same way whatever the rounding errors are.
static float snap(float place) {
    const float moved = std::clamp(place, -1e6f, 1e6f) + 0.501f, whole = static_cast<float>(static_cast<int>(moved));
    return whole > moved ? whole - 1 : whole;
}

bool Painter::enter(Item& item) {
    if ((!item.visible && &item != maskTop_) || item.away) return false;
    if (item.opacity <= 0 || (item.isMask && &item != maskTop_)) return false;
    settle(item);
    Shade shade = shades_.back();
    shade.matrix = view_ * item.world;
    if (shade.matrix.flat()) return false;
    if (item.clip && !clipTo(item.rect(), shade)) return false;
    const auto share = [](float value) { return value == 255 ? 1 : std::clamp(value, 0.0f, 255.0f) / 255; };
    shade.r *= share(item.r);
    shade.g *= share(item.g);
    shade.b *= share(item.b);
    shade.opacity *= share(item.opacity);
    shade.grey = (shade.grey || item.grey) && !item.ownColours;
    shades_.push_back(shade);

    if (item.extras && item.extras->mask) {
        auto& masked = masked_[item.slot];
        if (!masked) masked = std::make_unique<Masked>();
        masked->outer = std::exchange(target_, &masked->content);
        masked->content.clear();
        masking_.push_back(masked.get());
    }
    return true;
}

void Painter::leave(const Item& item) {
    if (item.extras && item.extras->mask) {
        Masked& masked = *masking_.back();
        masking_.pop_back();
        mask(masked, *item.extras);
    }
    shades_.pop_back();
}

/// False: nothing is left to draw in.
bool Painter::clipTo(const Rect& rect, Shade& shade) {
    std::vector<Point> corners;
    for (const Point corner : {Point{rect.x, rect.y},
                               {rect.x + rect.w, rect.y},
                               {rect.x + rect.w, rect.y + rect.h},
                               {rect.x, rect.y + rect.h}})
        corners.push_back(shade.matrix * corner);
    const auto [left, right] = std::ranges::minmax(corners, {}, &Point::x);
    const auto [top, bottom] = std::ranges::minmax(corners, {}, &Point::y);
    const int x = static_cast<int>(snap(left.x)), y = static_cast<int>(snap(top.y));
    const SDL_Rect around{x, y, static_cast<int>(snap(right.x)) - x, static_cast<int>(snap(bottom.y)) - y};
    if (!isUpright(shade.matrix)) {
        shapes_.push_back(std::move(corners));  // inside another turned clip only the inner one counts
        shade.shape = static_cast<int>(shapes_.size()) - 1;
    }
    const SDL_Rect before = shade.clip;
    return SDL_IntersectRect(&before, &around, &shade.clip);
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
    SDL_RenderReadPixels(&renderer_, nullptr, SDL_PIXELFORMAT_ARGB8888, pixels->pixels, pixels->pitch);
    SDL_SetRenderTarget(&renderer_, before);
    return pixels;
}

void Painter::mask(Masked& masked, const Extras& extras) {
    masked.used = textures_.frame();
    target_ = &masked.shape;
    masked.shape.clear();
    Item& by = *Scene::item(extras.mask);
    const Item* const before = std::exchange(maskTop_, &by);
    scene_.worldOf(by);
    shades_.push_back({.matrix = {}, .clip = {0, 0, w_, h_}});
    if (masking_.size() < 8) walk(by, PainterVisitor{*this});  // two nodes may mask each other
    shades_.pop_back();
    maskTop_ = before;
    target_ = masked.outer;

    const SDL_Rect bounds = (extras.outsideMask ? masked.content : masked.shape).bounds(), window{0, 0, w_, h_};
    SDL_Rect area;
    if (!SDL_IntersectRect(&bounds, &window, &area)) return;
    masked.content.shift(-area.x, -area.y);  // so a node that only moves keeps its result
    masked.shape.shift(-area.x, -area.y);
    if (!masked.result || masked.content != masked.keptContent || masked.shape != masked.keptShape) {
        const Pixels pixels = paint(masked.content, area.w, area.h), shape = paint(masked.shape, area.w, area.h);
        applyMask(*pixels, *shape, extras.outsideMask);
        masked.result.reset(SDL_CreateTextureFromSurface(&renderer_, pixels.get()));
        std::swap(masked.content, masked.keptContent);
        std::swap(masked.shape, masked.keptShape);
    }
    const auto x = static_cast<float>(area.x), y = static_cast<float>(area.y);
    const auto right = x + static_cast<float>(area.w), bottom = y + static_cast<float>(area.h);
    constexpr SDL_Color white{255, 255, 255, 255};
    target_->add({masked.result.get(), true, window}, {{{{x, y}, white, {0, 0}},
                                                        {{right, y}, white, {1, 0}},
                                                        {{right, bottom}, white, {1, 1}},
                                                        {{x, bottom}, white, {0, 1}}}});
}

// ---- what faces draw

float Painter::pixelsPerUnit() const {
    const Matrix& matrix = shades_.back().matrix;
    return std::hypot(matrix.c, matrix.d);  // texts are as sharp as they are high
}

SDL_Color Painter::colourOf(Colour colour) const {
    const Shade& shade = shades_.back();
    const auto mix = [](std::uint8_t value, float share) {
        return static_cast<std::uint8_t>(static_cast<float>(value) * share + 0.5f);
    };
    return {mix(colour.r, shade.r), mix(colour.g, shade.g), mix(colour.b, shade.b), mix(colour.a, shade.opacity)};
}

void Painter::fill(const Rect& area, Colour colour) {
    if (shades_.back().grey) colour.r = colour.g = colour.b = (colour.r * 77 + colour.g * 150 + colour.b * 29) >> 8;
    piece(nullptr, area, {}, colourOf(colour));
}

void Painter::image(Image& image, const Rect& area, const Insets& borders) {
    if (area.empty()) return;
    Image& coloured = shades_.back().grey ? images_.grey(image) : image;
    if (addTurned(coloured, area, borders, colourOf({}))) return;
    const Image& fits = fitting(coloured, area, borders);
    const Textures::Place* const place = &textures_.of(fits);
    if (!place->texture) return;
    const SDL_Color colour = colourOf({});
    if (&fits != &coloured || borders == Insets()) return piece(place, area, {0, 0, 1, 1}, colour);

    const auto w = static_cast<float>(image.w), h = static_cast<float>(image.h);
    const Slices across = slicesOf(w, area.w, borders.left, borders.right, 1);
    const Slices up = slicesOf(h, area.h, borders.bottom, borders.top, 1);
    for (int y = 0; y < 3; ++y) {
        for (int x = 0; x < 3; ++x) {
            const Rect cell{area.x + across.target[x], area.y + up.target[y], across.target[x + 1] - across.target[x],
                            up.target[y + 1] - up.target[y]};
            const Rect source{across.source[x] / w, up.source[y] / h, (across.source[x + 1] - across.source[x]) / w,
                              (up.source[y + 1] - up.source[y]) / h};
            if (!cell.empty()) piece(place, cell, source, colour);
        }
    }
}

void Painter::part(Image& image, const Rect& area, const Rect& shown) {
    if (area.empty() || shown.empty()) return;
    const Textures::Place* const place =
        &textures_.of(fitting(shades_.back().grey ? images_.grey(image) : image, area, {}));
    const Rect source{(shown.x - area.x) / area.w, (shown.y - area.y) / area.h, shown.w / area.w, shown.h / area.h};
    if (place->texture) piece(place, shown, source, colourOf({}));
}

static SDL_FPoint sourceOf(const Textures::Place& place, Point share) {
    return {place.left + share.x * (place.right - place.left), place.bottom - share.y * (place.bottom - place.top)};
}

void Painter::cut(Image& image, const Rect& area, std::span<const Point> fan) {
    const Textures::Place& place = textures_.of(shades_.back().grey ? images_.grey(image) : image);
    if (!place.texture || area.empty()) return;
    const auto corner = [&](Point point) -> SDL_Vertex {
        const Point at = shades_.back().matrix * point;
        return {
            {at.x, at.y}, colourOf({}), sourceOf(place, {(point.x - area.x) / area.w, (point.y - area.y) / area.h})};
    };
    for (std::size_t i = 1; i + 1 < fan.size(); ++i)
        add(&place, {corner(fan[0]), corner(fan[i]), corner(fan[i + 1]), corner(fan[i + 1])}, false);
}

/// An upright one, in pixels from the upper left of the window.
static Quad quadOf(const Textures::Place& place, const Rect& area, SDL_Color colour) {
    const float right = area.x + area.w, bottom = area.y + area.h;
    return {{{{area.x, area.y}, colour, {place.left, place.top}},
             {{right, area.y}, colour, {place.right, place.top}},
             {{right, bottom}, colour, {place.right, place.bottom}},
             {{area.x, bottom}, colour, {place.left, place.bottom}}}};
}

void Painter::glyph(const Glyph& glyph, Point pen, float points, int pixels, Colour colour) {
    const Shade& shade = shades_.back();
    const Textures::Place& place = textures_.of(glyph.image);
    if (!place.texture) return;
    const SDL_Color tinted = colourOf(shade.grey ? Colour{55, 55, 55, colour.a} : colour);
    const auto w = static_cast<float>(glyph.image.w), h = static_cast<float>(glyph.image.h);
    const auto fits = [&](float scale) { return std::abs(points * scale - static_cast<float>(pixels)) < 0.75f; };
    if (isUpright(shade.matrix) && fits(shade.matrix.a) && fits(-shade.matrix.d)) {
        const Point at = shade.matrix * pen;
        add(&place, quadOf(place, {snap(at.x) + glyph.left, snap(at.y) - glyph.top, w, h}, tinted), true);
        return;
    }
    const float unit = points / static_cast<float>(pixels);
    const Rect area{pen.x + glyph.left * unit, pen.y + (glyph.top - h) * unit, w * unit, h * unit};
    if (addTurned(glyph.image, area, {}, tinted)) return;
    piece(&textures_.of(fitting(glyph.image, area, {})), area, {0, 0, 1, 1}, tinted);
}

// ---- quads

/// A copy that lasts while it is asked for in every frame. There is none in the first one: what grows or turns has no
/// use for copies.
template <class Load> const Image* Painter::kept(const Image& of, std::uint64_t key, int w, int h, Load&& load) {
    if (of.id >= latest_.size()) latest_.resize(of.id + 1);
    auto& [latestKey, copy] = latest_[of.id];
    if (latestKey != key || !copy) {
        const auto [place, isNew] = copies_.try_emplace(key, Copy{{}, textures_.frame()});
        waits_ |= isNew;
        latestKey = key;
        copy = &place->second;
    }
    if (!copy->image.load && copy->asked < textures_.frame()) copy->image = images_.make(w, h, load);
    copy->asked = textures_.frame();
    return copy->image.load ? &copy->image : nullptr;
}

static std::uint64_t keyOf(std::uint32_t image, std::initializer_list<float> numbers) {
    std::uint64_t key = image;
    for (const float number : numbers)
        key = (key ^ static_cast<std::uint64_t>(static_cast<std::int64_t>(number * 1024))) * 0x9E3779B97F4A7C15u;
    return key;
}

/// The image at the size at which it is drawn: that looks finer, and without a graphics card it is much faster.
const Image& Painter::fitting(const Image& image, const Rect& area, const Insets& borders) {
    const Matrix& matrix = shades_.back().matrix;
    if (!isUpright(matrix)) return image;
    const Point from = matrix * Point{area.x, area.y}, to = matrix * Point{area.x + area.w, area.y + area.h};
    const int w = static_cast<int>(std::abs(snap(to.x) - snap(from.x)));
    const int h = static_cast<int>(std::abs(snap(to.y) - snap(from.y)));
    const bool isSmaller = w * 4 < image.w * 3 || h * 4 < image.h * 3;
    if ((w == image.w && h == image.h) || w == 0 || h == 0 || w > largestCopy || h > largestCopy) return image;
    if (!isSoftware_ && !isSmaller) return image;
    const float scaleX = std::abs(matrix.a), scaleY = std::abs(matrix.d);
    const auto key = keyOf(image.id, {static_cast<float>(w), static_cast<float>(h), borders.left, borders.bottom,
                                      borders.right, borders.top});
    const Image* const copy =
        kept(image, key, w, h, [=, &image] { return resized(image.load(), w, h, borders, scaleX, scaleY); });
    return copy ? *copy : image;
}

/// Draws a turned image from an upright copy with smooth edges: SDL's own triangles have rough ones. False: not now.
bool Painter::addTurned(const Image& image, const Rect& area, const Insets& borders, SDL_Color colour) {
    const Matrix& matrix = shades_.back().matrix;
    if (!isSoftware_ || isUpright(matrix)) return false;
    const Rect around = matrix.around(area);
    const int w = static_cast<int>(around.w) + 3, h = static_cast<int>(around.h) + 3;
    if (w > largestCopy || h > largestCopy) return false;
    const auto [a, b, c, d, x0, y0] = matrix;
    const auto key =
        keyOf(image.id, {a, b, c, d, area.w, area.h, borders.left, borders.bottom, borders.right, borders.top});
    const Image* const copy = kept(image, key, w, h, [=, &image] {
        const float scaleX = std::hypot(a, b), scaleY = std::hypot(c, d);  // of the two sides of the image
        const float width = std::max(1.0f, std::round(area.w * scaleX)),
                    height = std::max(1.0f, std::round(area.h * scaleY));
        const Pixels flat =
            resized(image.load(), static_cast<int>(width), static_cast<int>(height), borders, scaleX, scaleY);
        const Matrix toUnits = Matrix{a, b, c, d, 0, 0}.inverse();
        const Matrix toFlat = Matrix{width / area.w, 0, 0, -height / area.h, width / 2, height / 2};
        return turned(flat, w, h, toFlat * toUnits);
    });
    if (!copy) return false;
    const Textures::Place& place = textures_.of(*copy);
    if (!place.texture) return true;
    const auto width = static_cast<float>(w), height = static_cast<float>(h);
    const float x = snap(around.x + around.w / 2 - width / 2), y = snap(around.y + around.h / 2 - height / 2);
    add(&place, quadOf(place, {x, y, width, height}, colour), true);
    return true;
}

/// A rectangle of the node; `source` is its share of the image, from the lower left.
void Painter::piece(const Textures::Place* place, const Rect& area, const Rect& source, SDL_Color colour) {
    const Matrix& matrix = shades_.back().matrix;
    const bool upright = isUpright(matrix);
    Quad quad;
    constexpr Point corners[] = {{0, 1}, {1, 1}, {1, 0}, {0, 0}};  // from the upper left
    for (int i = 0; i < 4; ++i) {
        const auto [x, y] = corners[i];
        const Point at = matrix * Point{area.x + area.w * x, area.y + area.h * y};
        quad[i].position = upright ? SDL_FPoint{snap(at.x), snap(at.y)} : SDL_FPoint{at.x, at.y};
        quad[i].color = colour;
        quad[i].tex_coord = place ? sourceOf(*place, {source.x + source.w * x, source.y + source.h * y}) : SDL_FPoint{};
    }
    add(place, quad, upright);
}

void Painter::add(const Textures::Place* place, const Quad& quad, bool isUpright) {
    const Shade& shade = shades_.back();
    const SDL_Rect& clip = shade.clip;
    const auto left = static_cast<float>(clip.x), top = static_cast<float>(clip.y);
    const auto right = left + static_cast<float>(clip.w), bottom = top + static_cast<float>(clip.h);
    const auto lies = [&](auto&& isBeyond) {  // all of it
        return isBeyond(quad[0].position) && isBeyond(quad[2].position) &&
               (isUpright || (isBeyond(quad[1].position) && isBeyond(quad[3].position)));
    };
    if (quad[0].color.a == 0 || lies([&](SDL_FPoint at) { return at.x <= left; }) ||
        lies([&](SDL_FPoint at) { return at.x >= right; }) || lies([&](SDL_FPoint at) { return at.y <= top; }) ||
        lies([&](SDL_FPoint at) { return at.y >= bottom; }))
        return;

    const bool isOpaque = quad[0].color.a == 255 && (!place || place->isOpaque);
    const Batch::State state{place ? place->texture : nullptr, !isOpaque, clip};
    if (shade.shape >= 0) return addCut(state, quad);
    if (isOpaque && isUpright) {
        const SDL_FPoint a = quad[0].position, b = quad[2].position;
        const Rect area{std::min(a.x, b.x), std::min(a.y, b.y), std::abs(b.x - a.x), std::abs(b.y - a.y)};
        if (area.w * area.h > 10'000) target_->cover(area.common({left, top, right - left, bottom - top}));
    }
    target_->add(state, quad);
}

/// Cuts the quad along the edges of the turned clip: SDL knows only upright ones.
void Painter::addCut(const Batch::State& state, const Quad& quad) {
    const std::vector<Point>& shape = shapes_[shades_.back().shape];
    const auto side = [](Point from, Point to, SDL_FPoint at) {
        return (to.x - from.x) * (at.y - from.y) - (to.y - from.y) * (at.x - from.x);
    };
    const SDL_FPoint opposite{shape[2].x, shape[2].y};
    const float inside = side(shape[0], shape[1], opposite) > 0 ? 1.0f : -1.0f;
    std::vector<SDL_Vertex> left(quad.begin(), quad.end());
    for (std::size_t edge = 0; edge < shape.size() && !left.empty(); ++edge) {
        const Point from = shape[edge], to = shape[(edge + 1) % shape.size()];
        const auto corners = std::exchange(left, {});
        for (std::size_t i = 0; i < corners.size(); ++i) {
            const SDL_Vertex &here = corners[i], &next = corners[(i + 1) % corners.size()];
            const float a = side(from, to, here.position) * inside, b = side(from, to, next.position) * inside;
            if (a >= 0) left.push_back(here);
            if ((a >= 0) == (b >= 0)) continue;
            const auto between = [share = a / (a - b)](SDL_FPoint one, SDL_FPoint other) {
                return SDL_FPoint{one.x + (other.x - one.x) * share, one.y + (other.y - one.y) * share};
            };
            left.push_back(
                {between(here.position, next.position), here.color, between(here.tex_coord, next.tex_coord)});
        }
    }
    for (std::size_t i = 1; i + 1 < left.size(); i += 2)
        target_->add(state, {left[0], left[i], left[i + 1], left[std::min(i + 2, left.size() - 1)]});
}

}  // namespace engine
