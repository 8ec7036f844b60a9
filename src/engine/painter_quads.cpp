#include <algorithm>
#include <cmath>
#include "engine/font.h"
#include "engine/painter.h"
#include "engine/pixels.h"

namespace engine {

static constexpr int largestCopy = 4096;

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

static Colour greyOf(Colour colour) {
    colour.r = colour.g = colour.b = (colour.r * 77 + colour.g * 150 + colour.b * 29) >> 8;
    return colour;
}

/// Light words stand on something dark, like those of a button, and have to stay light.
static Colour greyOfWords(Colour colour) {
    const Colour grey = greyOf(colour);
    return grey.r >= 160 ? grey : Colour{55, 55, 55, colour.a};
}

void Painter::fill(const Rect& area, Colour colour) {
    piece(nullptr, area, {}, colourOf(shades_.back().grey ? greyOf(colour) : colour));
}

/// Its quads are drawn once more, onto a texture: what they show may go after this frame.
void Painter::keepLastFrame() {
    if (lastBatch_.bounds().w == 0) return kept_.own.reset();  // there has been none yet
    TexturePtr frame =
        numbered(SDL_CreateTexture(&renderer_, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_TARGET, w_, h_));
    SDL_Texture* const before = SDL_GetRenderTarget(&renderer_);
    if (frame && SDL_SetRenderTarget(&renderer_, frame.get()) == 0) lastBatch_.draw(renderer_, {0, 0, w_, h_});
    SDL_SetRenderTarget(&renderer_, before);
    kept_.texture = frame.get();
    kept_.own = std::move(frame);
}

void Painter::lastFrame(int number) {
    if (std::exchange(keptNumber_, number) != number) keepLastFrame();
    kept_.used = textures_.frame();
    shades_.back().matrix = view_;
    if (kept_.own) piece(&kept_, Scene::item(scene_.stage())->rect(), {0, 0, 1, 1}, colourOf({}));
}

/// The nine pieces of an image whose borders keep their size: where each lies, and its share of the image.
template <class Draw> static void slice(const Image& image, const Rect& area, const Insets& borders, Draw&& draw) {
    const auto w = static_cast<float>(image.w), h = static_cast<float>(image.h);
    const Slices across = slicesOf(w, area.w, borders.left, borders.right, 1);
    const Slices up = slicesOf(h, area.h, borders.bottom, borders.top, 1);
    for (int y = 0; y < 3; ++y) {
        for (int x = 0; x < 3; ++x) {
            const Rect cell{area.x + across.target[x], area.y + up.target[y], across.target[x + 1] - across.target[x],
                            up.target[y + 1] - up.target[y]};
            const Rect source{across.source[x] / w, up.source[y] / h, (across.source[x + 1] - across.source[x]) / w,
                              (up.source[y + 1] - up.source[y]) / h};
            if (!cell.empty()) draw(cell, source);
        }
    }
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
    slice(image, area, borders, [&](const Rect& cell, const Rect& source) { piece(place, cell, source, colour); });
}

void Painter::part(Image& image, const Rect& area, const Rect& shown) {
    if (area.empty() || shown.empty()) return;
    Image& coloured = shades_.back().grey ? images_.grey(image) : image;
    const Image& fits = fitting(coloured, area, image.borders);
    const Textures::Place* const place = &textures_.of(fits);
    if (!place->texture) return;
    const auto draw = [&, colour = colourOf({})](const Rect& cell, const Rect& source) {
        const Rect seen = cell.common(shown);
        const float w = source.w / cell.w, h = source.h / cell.h;
        const Rect from{source.x + (seen.x - cell.x) * w, source.y + (seen.y - cell.y) * h, seen.w * w, seen.h * h};
        if (!seen.empty()) piece(place, seen, from, colour);
    };
    if (&fits != &coloured || image.borders == Insets()) draw(area, {0, 0, 1, 1});
    else slice(image, area, image.borders, draw);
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
    const SDL_Color tinted = colourOf(shade.grey ? greyOfWords(colour) : colour);
    const auto w = static_cast<float>(glyph.image.w), h = static_cast<float>(glyph.image.h);
    const auto fits = [&](float scale) { return std::abs(points * scale - static_cast<float>(pixels)) < 0.75f; };
    if (shade.matrix.upright() && fits(shade.matrix.a) && fits(-shade.matrix.d)) {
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

/// A copy that lasts while it is asked for. There is none in the first frame, and none for a while if the image has
/// just had another size: what grows or turns, however slowly, has no use for copies. Only what pulses comes back to
/// the same few sizes again and again.
template <class Load>
const Image* Painter::kept(const Image& of, std::uint64_t key, int w, int h, bool atOnce, Load&& load) {
    constexpr int rest = 15;  // frames
    const std::int64_t now = textures_.frame();
    if (of.id >= latest_.size()) latest_.resize(of.id + 1);
    Latest& latest = latest_[of.id];
    if (latest.key != key || !latest.copy) {
        latest.key = key;
        latest.copy = &copies_.try_emplace(key, Copy{{}, -1000, 0}).first->second;
    }
    Copy& copy = *latest.copy;
    if (!copy.image.load && copy.asked < now - 1) {
        if (latest.changed != now) latest.changedBefore = std::exchange(latest.changed, now);
        copy.due = now + (now - latest.changedBefore <= rest ? rest : 1);
        if (atOnce || (++copy.returns > 3 && std::max(w, h) <= Textures::largestShared)) copy.due = now;
    }
    copy.asked = now;
    if (!copy.image.load && now >= copy.due) copy.image = images_.make(w, h, load);
    waits_ |= !copy.image.load;
    return copy.image.load ? &copy.image : nullptr;
}

static std::uint64_t keyOf(std::uint32_t image, std::initializer_list<float> numbers) {
    std::uint64_t key = image * 0xE7037ED1A0B428DBu;  // or its bits and those of the first number would cancel out
    for (const float number : numbers) {
        key = (key ^ static_cast<std::uint64_t>(static_cast<std::int64_t>(number * 1024))) * 0x9E3779B97F4A7C15u;
        key ^= key >> 32;  // else a turn to the left and one to the right come out alike
    }
    return key;
}

/// The image at the size at which it is drawn: that looks finer, and without a graphics card it is much faster.
const Image& Painter::fitting(const Image& image, const Rect& area, const Insets& borders) {
    const Matrix& matrix = shades_.back().matrix;
    if (!matrix.upright()) return image;
    const Point from = matrix * Point{area.x, area.y}, to = matrix * Point{area.x + area.w, area.y + area.h};
    const int w = static_cast<int>(std::abs(snap(to.x) - snap(from.x)));
    const int h = static_cast<int>(std::abs(snap(to.y) - snap(from.y)));
    const bool isSmaller = w * 4 < image.w * 3 || h * 4 < image.h * 3;
    if ((w == image.w && h == image.h) || w == 0 || h == 0 || w > largestCopy || h > largestCopy) return image;
    if (!isSoftware_ && !isSmaller) return image;
    const float scaleX = std::abs(matrix.a), scaleY = std::abs(matrix.d);
    const auto key = keyOf(image.id, {static_cast<float>(w), static_cast<float>(h), borders.left, borders.bottom,
                                      borders.right, borders.top});
    const Image* const copy = kept(image, key, w, h, false, [=, this, &image] {
        return resized(textures_.pixelsOf(image), w, h, borders, scaleX, scaleY);
    });
    return copy ? *copy : image;
}

/// As it looks under that matrix, in the middle of an upright copy.
const Image* Painter::turnedCopy(const Image& image, const Rect& area, const Insets& borders, const Matrix& matrix,
                                 bool atOnce) {
    const Rect around = matrix.around(area);
    if (!(around.w < largestCopy && around.h < largestCopy)) return nullptr;  // or they are no numbers
    const int w = static_cast<int>(around.w) + 3, h = static_cast<int>(around.h) + 3;
    const auto [a, b, c, d, x0, y0] = matrix;
    const auto key =
        keyOf(image.id, {a, b, c, d, area.w, area.h, borders.left, borders.bottom, borders.right, borders.top});
    return kept(image, key, w, h, atOnce, [=, this, &image] {
        const float scaleX = std::hypot(a, b), scaleY = std::hypot(c, d);  // of the two sides of the image
        const float width = std::max(1.0f, std::round(area.w * scaleX)),
                    height = std::max(1.0f, std::round(area.h * scaleY));
        const Pixels flat = resized(textures_.pixelsOf(image), static_cast<int>(width), static_cast<int>(height),
                                    borders, scaleX, scaleY);
        const Matrix toUnits = Matrix{a, b, c, d, 0, 0}.inverse();
        const Matrix toFlat = Matrix{width / area.w, 0, 0, -height / area.h, width / 2, height / 2};
        return turned(flat, w, h, toFlat * toUnits);
    });
}

/// Draws a turned image from a copy with smooth edges: SDL's own triangles have rough ones, and cost ten times as much.
/// False: not now.
bool Painter::addTurned(const Image& image, const Rect& area, const Insets& borders, SDL_Color colour) {
    const Matrix& matrix = shades_.back().matrix;
    if (!isSoftware_ || matrix.upright()) return false;
    const Image* copy = turnedCopy(image, area, borders, matrix, false);
    if (constexpr float small = 40; !copy && std::max(area.w, area.h) <= small) {  // while it turns, in unseen steps
        const auto step = [](float value) { return std::round(value * 32) / 32; };
        const Matrix near{step(matrix.a), step(matrix.b), step(matrix.c), step(matrix.d), 0, 0};
        copy = near.flat() ? nullptr : turnedCopy(image, area, borders, near, true);
    }
    if (!copy) return false;
    const Textures::Place& place = textures_.of(*copy);
    if (!place.texture) return true;
    const Rect around = matrix.around(area);
    const auto width = static_cast<float>(copy->w), height = static_cast<float>(copy->h);
    const float x = snap(around.x + around.w / 2 - width / 2), y = snap(around.y + around.h / 2 - height / 2);
    add(&place, quadOf(place, {x, y, width, height}, colour), true);
    return true;
}

/// A rectangle of the node; `source` is its share of the image, from the lower left.
void Painter::piece(const Textures::Place* place, const Rect& area, const Rect& source, SDL_Color colour) {
    const Matrix& matrix = shades_.back().matrix;
    const bool upright = matrix.upright();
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

/// Without a graphics card SDL draws triangles, unless it can copy a rectangle. It reckons their area times the place
/// in the texture in 32 bits; where that overflows, it reads beside the texture.
static bool overflowsTriangles(SDL_Texture& texture, const Rect& around) {
    constexpr float most = 2.5e8f;
    int w = 0, h = 0;
    SDL_QueryTexture(&texture, nullptr, nullptr, &w, &h);
    return around.w * around.h * static_cast<float>(std::max(w, h)) > most;
}

static Rect boundsOf(const Quad& quad) {
    const auto [left, right] = std::ranges::minmax(quad, {}, [](const SDL_Vertex& at) { return at.position.x; });
    const auto [top, bottom] = std::ranges::minmax(quad, {}, [](const SDL_Vertex& at) { return at.position.y; });
    return {left.position.x, top.position.y, right.position.x - left.position.x, bottom.position.y - top.position.y};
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

    constexpr float mostCopied = largestCopy * largestCopy;  // pixels; for a copy SDL takes the memory of all of it
    const float width = quad[2].position.x - quad[0].position.x, height = quad[2].position.y - quad[0].position.y;
    const bool isCopied = isUpright && shade.shape < 0 && width >= 0 && height >= 0 && width * height <= mostCopied;
    if (isSoftware_ && place && !isCopied && overflowsTriangles(*place->texture, boundsOf(quad))) {
        constexpr float widest = 1e6f;  // of more, the halves would never become small
        if (const Rect around = boundsOf(quad); around.w + around.h > widest) return;
        for (const Quad& half : halvesOf(quad)) add(place, half, false);
        return;
    }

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

void Painter::addCut(const Batch::State& state, const Quad& quad) {
    const auto left = common(quad, shapes_[shades_.back().shape]);
    for (std::size_t i = 1; i + 1 < left.size(); i += 2)
        target_->add(state, {left[0], left[i], left[i + 1], left[std::min(i + 2, left.size() - 1)]});
}

}  // namespace engine
