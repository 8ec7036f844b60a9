/*
 * Makes changed copies of pictures in memory: grey, blurred, widened, resized or turned, and cuts
 * them by masks. Pixels are 32-bit ARGB, which `inOurOrder` provides. Resizing, turning and
 * masking go through `lightOf`, which multiplies the colours by alpha, and back through `pixelOf`;
 * mixing in between thus gives clear pixels no say in the colour. `resized` works by tables from
 * `mixesOf`, which in turn follow the borders from `slicesOf`.
 */
#include "engine/pixels.h"
#include <SDL.h>
#include <algorithm>
#include <cmath>
#include <numeric>
#include <span>
#include <utility>
#include <vector>

namespace engine {

// At least one pixel each way, so the size of the result can differ from the one asked for.
Pixels blank(int w, int h) {
    return {SDL_CreateRGBSurfaceWithFormat(0, std::max(w, 1), std::max(h, 1), 32, SDL_PIXELFORMAT_ARGB8888),
            SDL_FreeSurface};
}

static std::uint32_t* row(const SDL_Surface& pixels, int y) {
    return reinterpret_cast<std::uint32_t*>(static_cast<char*>(pixels.pixels) + std::ptrdiff_t{y} * pixels.pitch);
}

struct Channels {
    std::uint32_t a, r, g, b;
    explicit Channels(std::uint32_t pixel)
        : a(pixel >> 24), r(pixel >> 16 & 255), g(pixel >> 8 & 255), b(pixel & 255) {}
    Channels(std::uint32_t a, std::uint32_t r, std::uint32_t g, std::uint32_t b) : a(a), r(r), g(g), b(b) {}
    explicit operator std::uint32_t() const { return a << 24 | r << 16 | g << 8 | b; }
};

Pixels inOurOrder(const Pixels& read) {
    constexpr auto ours = SDL_PIXELFORMAT_ARGB8888;
    if (read->format->format != SDL_PIXELFORMAT_ABGR8888)
        return {SDL_ConvertSurfaceFormat(read.get(), ours, 0), SDL_FreeSurface};
    // Swaps red and blue where they lie: 0xFF112233 becomes 0xFF332211. The surface that was read
    // still names its old format, so only the returned one fits the pixels now.
    for (int y = 0; y < read->h; ++y)
        for (std::uint32_t& pixel : std::span(row(*read, y), read->w))
            pixel = (pixel & 0xFF00FF00) | (pixel >> 16 & 255) | (pixel & 255) << 16;
    // The new surface only borrows the memory. Its deleter holds the old owner, which keeps the
    // pixels alive as long as they are used.
    return {SDL_CreateRGBSurfaceWithFormatFrom(read->pixels, read->w, read->h, 32, read->pitch, ours),
            [owner = read](SDL_Surface* pixels) { SDL_FreeSurface(pixels); }};
}

bool isOpaque(const Pixels& pixels) {
    // The top byte of a whole row joined by "and" is 255 only if each alpha in it is.
    for (int y = 0; y < pixels->h; ++y)
        if (std::reduce(row(*pixels, y), row(*pixels, y) + pixels->w, ~0u, std::bit_and()) >> 24 != 255) return false;
    return true;
}

Pixels greyed(const Pixels& from) {
    if (!from) return nullptr;
    Pixels to = blank(from->w, from->h);
    for (int y = 0; y < from->h; ++y) {
        std::transform(row(*from, y), row(*from, y) + from->w, row(*to, y), [](std::uint32_t pixel) {
            const Channels in(pixel);
            // The weights add up to 256, so white stays 255 after the shift; full green gives 149.
            const std::uint32_t light = (in.r * 77 + in.g * 150 + in.b * 29) >> 8;
            return std::uint32_t(Channels(in.a, light, light, light));
        });
    }
    return to;
}

Pixels blurred(const Pixels& from) {
    if (!from) return nullptr;
    constexpr int strength = 10;
    // The one more keeps small pictures from shrinking to nothing. A width of 200 goes down to 21
    // and is stretched again.
    const Pixels coarse = resized(from, from->w / strength + 1, from->h / strength + 1);
    return resized(coarse, from->w, from->h);
}

// ---- outlines

int marginOf(float by) { return static_cast<int>(std::ceil(by)); }

/// The alpha of a pixel tells how far the edge lies beyond it. So it covers another one by that, plus the growth, less
/// their distance.
Pixels widened(const Pixels& shape, float by) {
    const int margin = marginOf(by), w = shape->w + 2 * margin, h = shape->h + 2 * margin;
    // Low enough to lose against the zeros in `to` at any gain, yet 255 less still fits into 16
    // bits.
    constexpr std::int16_t nothing = -32000;
    // With rows as long as the target's, one shift moves the whole shape. The last row stops at
    // the shape's own width, so that the farthest shift ends exactly at the end of `to`.
    std::vector<std::int16_t> from(w * (shape->h - 1) + shape->w, nothing), to(w * h);  // their rows are equally long
    for (int y = 0; y < shape->h; ++y)
        for (int x = 0; x < shape->w; ++x)
            if (const std::uint32_t alpha = row(*shape, y)[x] >> 24) from[y * w + x] = static_cast<std::int16_t>(alpha);

    for (int down = -margin; down <= margin; ++down) {
        for (int across = -margin; across <= margin; ++across) {
            // With `by` 2, a step of 1 gives 255 and so full cover, a step of 2 gives 0 and copies
            // the alpha, and the corner at 2.83 gives -211, which leaves 44 of 255. At -255
            // nothing could rise above 0, so that step is skipped.
            const auto gain = static_cast<std::int16_t>(std::clamp(by - std::hypot(across, down), -1.0, 1.0) * 255);
            if (gain == -255) continue;
            std::int16_t* const moved = &to[(margin + down) * w + margin + across];
            std::transform(from.begin(), from.end(), moved, moved, [gain](std::int16_t alpha, std::int16_t before) {
                return std::max(before, static_cast<std::int16_t>(alpha + gain));
            });
        }
    }
    Pixels wide = blank(w, h);
    for (int y = 0; y < h; ++y)
        for (int x = 0; x < w; ++x) row(*wide, y)[x] = std::min<std::uint32_t>(to[y * w + x], 255) << 24 | 0xFFFFFF;
    return wide;
}

// ---- sizes

Slices slicesOf(float source, float target, float first, float last, float scale) {
    // Borders of 8 and 10 in a source of 10 become 4 and 5, which leaves one pixel for the middle.
    if (const float sum = first + last, room = source - 1; sum > room) {  // too wide: a line between them stays
        first *= room / sum;
        last *= room / sum;
    }
    // Borders of 10 and 10 at scale 2 need 40; in a target of 20 they are halved to 10 each and
    // the middle vanishes.
    const float sum = first + last, fits = sum * scale > target ? target / (sum * scale) : 1;  // the corners shrink
    return {{0, first, source - last, source}, {0, first * scale * fits, target - last * scale * fits, target}};
}

/// Which pixels of a line are mixed into one of the new line.
struct Mix {
    int first = 0;
    std::vector<float> shares{};
};

static std::vector<Mix> mixesOf(int source, int target, const Slices& slices) {
    // From a place in the target to one in the source, straight within each of the three parts. A
    // part without width gives its start instead of a division by zero.
    const auto sourceOf = [&](float place) {
        int part = 0;
        while (part < 2 && place > slices.target[part + 1]) ++part;
        const float width = slices.target[part + 1] - slices.target[part];
        const float share = width > 0 ? (place - slices.target[part]) / width : 0;
        return slices.source[part] + share * (slices.source[part + 1] - slices.source[part]);
    };
    std::vector<Mix> mixes(target);
    for (int i = 0; i < target; ++i) {
        const float at = static_cast<float>(i), middle = sourceOf(at + 0.5f) - 0.5f;
        // How many source pixels go into one new pixel, but at least 1, so that enlarging blends
        // neighbours. From 4 pixels to 2, the first has its middle at 0.5 and a reach of 2: pixels
        // 0, 1 and 2 get 0.75, 0.75 and 0.25, then divided by 1.75.
        const float reach = std::max(1.0f, sourceOf(at + 1) - sourceOf(at));
        const int first = std::clamp(static_cast<int>(std::ceil(middle - reach)), 0, source - 1);
        const int last = std::clamp(static_cast<int>(std::floor(middle + reach)), first, source - 1);
        float sum = 0;
        for (int pixel = first; pixel <= last; ++pixel) {
            // The least share keeps the sum above zero, even where a pixel lies just at the reach.
            const float share = std::max(0.001f, 1 - std::abs(static_cast<float>(pixel) - middle) / reach);
            mixes[i].shares.push_back(share);
            sum += share;
        }
        mixes[i].first = first;
        for (float& share : mixes[i].shares) share /= sum;
    }
    return mixes;
}

/// Alpha, and the colours times alpha, so that clear pixels have none. The processor takes all four at once.
using Light [[gnu::vector_size(16)]] = float;

using Whole [[gnu::vector_size(16)]] = int;

static Light lightOf(std::uint32_t pixel) {
    const auto bits = static_cast<int>(pixel);
    const Light in = __builtin_convertvector((Whole{bits >> 24, bits >> 16, bits >> 8, bits} & 255), Light);
    const float share = in[0] / 255;
    return in * Light{1, share, share, share};
}

static std::uint32_t pixelOf(Light light) {
    // Nearly clear pixels would be divided by almost nothing. Below, the cap at 255 keeps a
    // channel from spilling into the next.
    if (light[0] < 0.5f) return 0;
    const float share = 255 / light[0];
    const Light exact = light * Light{1, share, share, share} + 0.5f;
    const Whole out = __builtin_convertvector(exact < 255 ? exact : 255, Whole);
    return static_cast<std::uint32_t>(out[0]) << 24 | static_cast<std::uint32_t>(out[1] << 16 | out[2] << 8 | out[3]);
}

/// A row of pixels at its new width. `line` is room to work in.
static void narrow(const std::uint32_t* from, std::span<const Mix> across, std::span<Light> line, Light* to) {
    // `line` must be as long as a source row, since its size says how many pixels are read.
    std::transform(from, from + line.size(), line.data(), lightOf);
    for (const Mix& mix : across) {
        const Light* light = line.data() + mix.first;
        Light sum{};
        for (const float share : mix.shares) sum += *light++ * share;
        *to++ = sum;
    }
}

Pixels resized(const Pixels& from, int w, int h, const Insets& borders, float scaleX, float scaleY) {
    if (!from) return nullptr;
    Pixels to = blank(w, h);
    const auto size = [](int pixels) { return static_cast<float>(pixels); };
    const auto across = mixesOf(from->w, to->w, slicesOf(size(from->w), size(w), borders.left, borders.right, scaleX));
    const auto down = mixesOf(from->h, to->h, slicesOf(size(from->h), size(h), borders.top, borders.bottom, scaleY));

    std::size_t kept = 0;  // only the rows that are mixed just now: fresh memory costs more than the sums
    for (const Mix& mix : down) kept = std::max(kept, mix.shares.size());
    std::vector<Light> rows(kept * to->w), line(from->w), sums(to->w);
    std::vector<int> held(kept, -1);
    for (int y = 0; y < to->h; ++y) {
        std::ranges::fill(sums, Light{});
        // `rows` is a ring, and `held` tells which source row lies in each place. With 3 kept,
        // rows 4, 5 and 6 lie in places 1, 2 and 0; when 7 is needed, it replaces 4, and 5 and 6
        // are not narrowed again.
        for (int source = down[y].first; const float share : down[y].shares) {
            const std::size_t place = source % kept;
            Light* light = rows.data() + place * to->w;
            if (std::exchange(held[place], source) != source) narrow(row(*from, source), across, line, light);
            for (Light& sum : sums) sum += *light++ * share;
            ++source;
        }
        std::ranges::transform(sums, row(*to, y), pixelOf);
    }
    return to;
}

/// Mixes the four nearest pixels; beyond the edges all is clear, so that these become smooth.
Pixels turned(const Pixels& from, int w, int h, const Matrix& toSource) {
    if (!from) return nullptr;
    Pixels to = blank(w, h);
    for (int y = 0; y < h; ++y) {
        for (int x = 0; x < w; ++x) {
            const Point middle{static_cast<float>(x) + 0.5f - static_cast<float>(w) / 2,
                               static_cast<float>(y) + 0.5f - static_cast<float>(h) / 2};
            // Half a pixel less, because pixels are counted by their middles. At 2.25, column 2
            // gets 0.75 and column 3 gets 0.25.
            const Point at = toSource * middle - Point{0.5f, 0.5f};
            const int left = static_cast<int>(std::floor(at.x)), top = static_cast<int>(std::floor(at.y));
            Light sum{};
            for (const auto& [right, down] : {std::pair{0, 0}, {1, 0}, {0, 1}, {1, 1}}) {
                const int column = left + right, line = top + down;
                if (column < 0 || line < 0 || column >= from->w || line >= from->h) continue;
                const float share =
                    (1 - std::abs(at.x - static_cast<float>(column))) * (1 - std::abs(at.y - static_cast<float>(line)));
                sum += lightOf(row(*from, line)[column]) * share;
            }
            row(*to, y)[x] = pixelOf(sum);
        }
    }
    return to;
}

// ---- masks

void applyMask(SDL_Surface& pixels, const SDL_Surface& mask, bool outside) {
    for (int y = 0; y < pixels.h; ++y) {
        for (int x = 0; x < pixels.w; ++x) {
            std::uint32_t& pixel = row(pixels, y)[x];
            // Such colours are already multiplied by alpha. Taken as opaque, they are not
            // multiplied a second time, and the real alpha is put back afterwards. White at half
            // cover comes as 128 in all channels and leaves `pixelOf` as white with alpha 128.
            Light light = lightOf(pixel | 0xFF000000);  // a renderer's colours are mixed with the black below them
            light[0] = static_cast<float>(pixel >> 24);
            const float covered = static_cast<float>(row(mask, y)[x] >> 24) / 255;
            pixel = pixelOf(light * (outside ? 1 - covered : covered));
        }
    }
}

}  // namespace engine
