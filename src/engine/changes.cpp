/*
 * Finds the places to draw again by giving each tile of the window a number made from the quads
 * that touch it. A call of since sums up the batch, compares the numbers with those of the call
 * before and joins differing tiles into rectangles. It then replaces the numbers it kept, so it
 * has to be called once for each frame that is drawn. For the software renderer a further pass
 * widens the rectangles to whole stretched pictures.
 */
#include "engine/changes.h"
#include <algorithm>
#include <cstring>
#include <utility>
#include "engine/textures.h"

namespace engine {

static constexpr int tile = 24;  // pixels

static std::uint64_t mix(std::uint64_t one, std::uint64_t other) {
    // The two constants differ, so swapping the arguments gives another result, and with it the
    // order of drawing counts.
    const auto product = static_cast<unsigned __int128>(one ^ 0x9E3779B97F4A7C15u) * (other ^ 0xE7037ED1A0B428DBu);
    return static_cast<std::uint64_t>(product) ^ static_cast<std::uint64_t>(product >> 64);
}

template <class T> static std::uint64_t mixAll(std::uint64_t sum, const T& value) {
    std::uint64_t words[sizeof(T) / 8];
    // Words are taken in pairs, so the size must be a multiple of 16 bytes: a rectangle gives 2
    // words, a quad 10.
    static_assert(sizeof words == sizeof value && std::size(words) % 2 == 0);
    std::memcpy(words, &value, sizeof value);
    for (std::size_t i = 0; i < std::size(words); i += 2) sum = mix(words[i], words[i + 1] ^ sum);
    return sum;
}

/// Where SDL copies a rectangle to one of another size. A part of it comes out otherwise than in the whole.
static bool isStretched(const Quad& quad, int textureWidth, int textureHeight) {
    const SDL_Vertex &from = quad[0], &to = quad[2];
    const bool isUpright = from.position.y == quad[1].position.y && from.position.x == quad[3].position.x;
    if (!isUpright || from.position.x > to.position.x || from.position.y > to.position.y) return false;
    const auto differs = [](float start, float end, float sourceStart, float sourceEnd, int size) {
        const auto whole = static_cast<float>(size);
        const int first = static_cast<int>(sourceStart * whole);
        // From 0.25 to 0.75 of a texture 100 wide are 50 pixels: drawn from 10 to 60 they are not
        // stretched, from 10 to 90 they are.
        return static_cast<int>(sourceEnd * whole - static_cast<float>(first)) != static_cast<int>(end - start);
    };
    return differs(from.position.x, to.position.x, from.tex_coord.x, to.tex_coord.x, textureWidth) ||
           differs(from.position.y, to.position.y, from.tex_coord.y, to.tex_coord.y, textureHeight);
}

void Changes::sumUp(const Batch& batch, const SDL_Rect& window) {
    batch.each([&](const Batch::State& state, std::span<const Quad> quads) {
        SDL_Rect clip;
        if (!SDL_IntersectRect(&state.clip, &window, &clip)) return;
        const std::uint64_t start = mixAll(numberOf(state.texture) * 2 + (state.blends ? 1 : 0), clip);
        for (const Quad& quad : quads) {
            const SDL_Rect outline = outlineOf(quad);
            const int left = std::max(outline.x, clip.x), right = std::min(outline.x + outline.w, clip.x + clip.w);
            const int top = std::max(outline.y, clip.y), bottom = std::min(outline.y + outline.h, clip.y + clip.h);
            if (left >= right || top >= bottom) continue;
            const std::uint64_t sum = mixAll(start, quad);
            // The last pixel is bottom - 1: with top 24 and bottom 48 only tile row 1 is touched.
            for (int y = top / tile; y <= (bottom - 1) / tile; ++y)
                for (int x = left / tile; x <= (right - 1) / tile; ++x)
                    now_[y * columns_ + x] = mix(now_[y * columns_ + x], sum);
        }
    });
}

void Changes::keepStretchedWhole(const Batch& batch) {
    stretched_.clear();
    batch.each([&](const Batch::State& state, std::span<const Quad> quads) {
        int w = 0, h = 0;
        if (!state.texture || SDL_QueryTexture(state.texture, nullptr, nullptr, &w, &h) != 0) return;
        for (const Quad& quad : quads) {
            if (!isStretched(quad, w, h)) continue;
            const SDL_Rect outline = outlineOf(quad);
            SDL_Rect seen;
            if (SDL_IntersectRect(&outline, &state.clip, &seen)) stretched_.push_back(seen);
        }
    });
    for (const SDL_Rect& part : std::exchange(parts_, {})) join(part);
    // The joins at the start of the next frame must not widen to these.
    stretched_.clear();
}

static std::int64_t areaOf(const SDL_Rect& rect) { return std::int64_t{rect.w} * rect.h; }

void Changes::join(SDL_Rect part) {
    const auto takesIn = [&part](const SDL_Rect& other) {
        const SDL_Rect before = part;
        if (SDL_HasIntersection(&part, &other)) SDL_UnionRect(&before, &other, &part);
        // True if part grew. The loop below then asks all again, as the larger part may reach
        // pictures it did not touch before.
        return !SDL_RectEquals(&before, &part);
    };
    while (std::ranges::any_of(stretched_, takesIn)) continue;

    constexpr std::int64_t pass = 4 * tile * tile;  // to go through all quads once more costs as much as these pixels
    const auto fits = [&part](const SDL_Rect& other) {
        SDL_Rect both;
        SDL_UnionRect(&part, &other, &both);
        // Two tiles that start 240 pixels apart in a row would make 264 * 24 = 6336 pixels, more
        // than 576 + 576 + 2304, so they stay separate.
        return areaOf(both) <= areaOf(part) + areaOf(other) + pass;
    };
    const auto other = std::ranges::find_if(parts_, fits);
    if (other == parts_.end()) return parts_.push_back(part);
    SDL_UnionRect(&part, &*other, &part);
    parts_.erase(other);
    // The larger part may now fit another one. Each round takes one out of parts_, so this ends.
    join(part);
}

const std::vector<SDL_Rect>& Changes::since(const Batch& batch, int w, int h) {
    const SDL_Rect window{0, 0, w, h};
    // After a change of size the old numbers belong to other tiles, so the whole window is the one
    // part.
    const bool isNew = !SDL_RectEquals(&window, &window_);
    columns_ = (w + tile - 1) / tile;
    const int rows = (h + tile - 1) / tile;
    now_.assign(static_cast<std::size_t>(columns_) * rows, 0);
    parts_.clear();
    sumUp(batch, window);
    if (isNew) parts_.push_back(window);
    for (int at = 0; !isNew && at < columns_ * rows;) {
        // Stops at the end of the row: with 5 columns, a run from 7 reaches 10 at most. An equal
        // tile gives an empty run, which intersects nothing.
        int end = at;
        while (end < at - at % columns_ + columns_ && now_[end] != before_[end]) ++end;
        SDL_Rect run{at % columns_ * tile, at / columns_ * tile, (end - at) * tile, tile};
        if (SDL_IntersectRect(&run, &window, &run)) join(run);
        at = std::max(end, at + 1);
    }
    const bool isWhole = !parts_.empty() && SDL_RectEquals(&parts_[0], &window);
    if (isSoftware_ && !isWhole) keepStretchedWhole(batch);
    window_ = window;
    std::swap(now_, before_);
    return parts_;
}

}  // namespace engine
