/*
 * Computes the demo's pictures from formulas and writes them as PNG files, along with the text
 * file of its animation. A Shape answers with a colour for a point, save samples it over the
 * pixels of a surface, and paintArt pairs shapes with file names and sizes. The pages ask for
 * these names, so a name or size changed here has to be changed there too.
 */
#include "demo_art.h"
#include <SDL_image.h>
#include <algorithm>
#include <cmath>
#include <filesystem>
#include <fstream>
#include <functional>
#include "engine/geometry.h"

using engine::Colour;

/// What a picture shows at a point, from -1 to 1 on both axes, y up.
using Shape = std::function<Colour(float x, float y)>;

// A share of 0 gives a and 1 gives b: from 206 to 140, a half gives 173. The share is not clamped,
// so callers must keep the result within a byte.
static Colour mix(Colour a, Colour b, float share) {
    const auto between = [share](int one, int other) {
        return static_cast<std::uint8_t>(static_cast<float>(one) + static_cast<float>(other - one) * share);
    };
    return {between(a.r, b.r), between(a.g, b.g), between(a.b, b.b), between(a.a, b.a)};
}

/// Four looks a pixel, so that edges are smooth.
static void save(const std::string& file, int w, int h, const Shape& shape) {
    SDL_Surface* const surface = SDL_CreateRGBSurfaceWithFormat(0, w, h, 32, SDL_PIXELFORMAT_ARGB8888);
    for (int y = 0; y < h; ++y) {
        for (int x = 0; x < w; ++x) {
            float a = 0, r = 0, g = 0, b = 0;
            for (const auto& [right, down] :
                 {std::pair{0.25f, 0.25f}, {0.75f, 0.25f}, {0.25f, 0.75f}, {0.75f, 0.75f}}) {
                // The first row of the surface is the top one, while y points up, hence the 1
                // minus. At a width of 160 the leftmost look is at 0.25 / 160 * 2 - 1, about
                // -0.997.
                const Colour look = shape((static_cast<float>(x) + right) / static_cast<float>(w) * 2 - 1,
                                          1 - (static_cast<float>(y) + down) / static_cast<float>(h) * 2);
                // Colours are weighted by alpha, or the black of clear points would darken the
                // edges. Two looks at opaque gold and two at nothing give red 232 * 510 / 510 =
                // 232 and alpha 510 / 4 = 127; a plain mean would halve the red.
                a += look.a;
                r += static_cast<float>(look.r * look.a);
                g += static_cast<float>(look.g * look.a);
                b += static_cast<float>(look.b * look.a);
            }
            const auto part = [a](float sum) { return static_cast<std::uint32_t>(a > 0 ? sum / a : 0); };
            // The pitch counts bytes and a pixel has four of them, so the division turns it into
            // pixels.
            static_cast<std::uint32_t*>(surface->pixels)[y * surface->pitch / 4 + x] =
                static_cast<std::uint32_t>(a / 4) << 24 | part(r) << 16 | part(g) << 8 | part(b);
        }
    }
    IMG_SavePNG(surface, file.c_str());
    SDL_FreeSurface(surface);
}

constexpr Colour clear{0, 0, 0, 0}, gold{232, 190, 92}, ink{58, 30, 20};

/// How far a point lies outside of a box with round corners, in pixels.
static float beyond(float x, float y, float w, float h, float corner) {
    // Distances from the straight parts' ends: both are positive just in the corner squares, where
    // hypot rounds the corner. The result is negative inside: the middle of a 160 × 56 box gives
    // -14 - 14 = -28, its sharp corner about 19.8 - 14 = 5.8.
    const float right = std::abs(x) * w / 2 - w / 2 + corner, up = std::abs(y) * h / 2 - h / 2 + corner;
    return std::hypot(std::max(right, 0.0f), std::max(up, 0.0f)) + std::min(std::max(right, up), 0.0f) - corner;
}

static Shape plate(float w, float h, Colour top, Colour bottom) {
    return [=](float x, float y) {
        // From the outside in: one clear pixel, three of gold, two of ink, then the gradient. The
        // rim and the corner of 14 fit within the slices of 16 and 20 that the pages cut.
        const float out = beyond(x, y, w, h, 14);
        if (out > -1) return clear;
        if (out > -4) return gold;
        return out > -6 ? ink : mix(bottom, top, (y + 1) / 2);
    };
}

static Colour coin(float x, float y) {
    const float radius = std::hypot(x, y);
    if (radius > 0.98f) return clear;
    if (radius > 0.86f) return {150, 104, 30};
    // The square hole reaches to 0.18, with a dark frame around it to 0.26.
    if (std::abs(x) < 0.26f && std::abs(y) < 0.26f)
        return std::max(std::abs(x), std::abs(y)) > 0.18f ? Colour{150, 104, 30} : clear;
    // Brightest at the upper left. Near the rim y - x reaches about 1.2, which would pass 1
    // without the clamp.
    return mix({214, 158, 60}, {255, 226, 140}, std::clamp((y - x + 1) / 2, 0.0f, 1.0f));
}

static Colour landscape(float x, float y) {
    // The near hills stay below -0.25 and the far ones above -0.2, so testing near first layers
    // them. At the left edge the far hills' share falls to about -0.12, which still gives a red of
    // about 105.
    const float far = 0.15f * std::sin(x * 5) + 0.05f * std::sin(x * 17), near = 0.2f * std::sin(x * 3 + 2) - 0.45f;
    if (std::hypot(x - 0.5f, (y - 0.6f) * 1.2f) < 0.13f) return {250, 232, 190};
    if (y < near) return mix({30, 62, 52}, {66, 110, 84}, (y + 1));
    if (y < far) return mix({110, 150, 150}, {150, 178, 180}, (y + 0.5f));
    return mix({240, 214, 180}, {132, 170, 200}, (y + 0.2f) / 1.2f);
}

void paintArt(const std::string& folder) {
    std::filesystem::create_directories(folder + "/hit");
    const auto file = [&](const char* name) { return folder + "/" + name + ".png"; };
    // The size is given twice: save needs it for the pixels, plate to measure its rim in them. The
    // two must agree.
    save(file("red"), 160, 56, plate(160, 56, {206, 76, 58}, {140, 34, 30}));
    save(file("dark"), 160, 56, plate(160, 56, {120, 36, 30}, {84, 18, 18}));
    save(file("jade"), 160, 56, plate(160, 56, {96, 160, 130}, {40, 96, 76}));
    save(file("paper"), 96, 96, plate(96, 96, {250, 240, 216}, {236, 218, 184}));
    save(file("box"), 44, 44, plate(44, 44, {250, 240, 216}, {226, 208, 170}));
    save(file("track"), 300, 24, plate(300, 24, {92, 62, 44}, {120, 84, 58}));
    save(file("fill"), 300, 24, plate(300, 24, {255, 208, 110}, {214, 130, 40}));
    save(file("field"), 420, 56, plate(420, 56, {255, 250, 236}, {246, 234, 208}));
    save(file("coin"), 96, 96, coin);
    save(file("knob"), 52, 52, coin);
    save(file("scene"), 375, 240, landscape);
    save(file("tick"), 44, 44, [](float x, float y) {
        // Two strokes along y = -x - 0.5 and y = 1.3x - 0.27, which meet at x = -0.1, y = -0.4.
        const bool isTick = (x < -0.1f && std::abs(y + x + 0.5f) < 0.17f && x > -0.55f) ||
                            (x >= -0.1f && std::abs(y - x * 1.3f + 0.27f) < 0.22f && x < 0.6f);
        return isTick ? Colour{40, 130, 70} : clear;
    });
    save(file("moon"), 200, 200, [](float x, float y) {
        const bool isMoon = std::hypot(x, y) < 0.95f && std::hypot(x - 0.5f, y - 0.2f) > 0.7f;
        return isMoon ? gold : clear;
    });
    save(file("ring"), 200, 200, [](float x, float y) {
        const float out = std::abs(std::hypot(x, y) - 0.8f) / 0.16f, turn = std::atan2(y, x);
        return out > 1 ? clear : mix({255, 240, 190, 240}, {230, 120, 40, 60}, (std::sin(turn * 6) + 1) / 2 * out);
    });
    for (int i = 1; i <= 8; ++i) {
        save(file(("hit/" + std::to_string(i)).c_str()), 160, 160, [i](float x, float y) {
            // The ring of light grows from radius 0.1 in the first picture to 0.8 in the eighth,
            // while its strength falls from 0.975 to 0.1.
            const float radius = std::hypot(x, y), size = static_cast<float>(i) / 8;
            const float ray = 0.55f + 0.45f * std::cos(std::atan2(y, x) * 8);
            const float light = std::clamp(1 - std::abs(radius - size * 0.8f) * 5, 0.0f, 1.0f) * ray * (1.1f - size);
            return Colour{255, 220, 120, static_cast<std::uint8_t>(std::clamp(light * 255, 0.0f, 255.0f))};
        });
    }
    // The frames line counts on the eight hit pictures above. The part called title names no
    // picture; the animations page has a label of that name.
    std::ofstream(folder + "/demo.anim")
        << "size 200x200\n"
           "movement idle 1.2 loop\n"
           "  part ring ring.png  0 scale=0.8 alpha=255  0.6 scale=1.2 turn=90  1.2 scale=0.8 turn=180\n"
           "  part coin coin.png  0 y=0  0.6 y=20  1.2 y=0\n"
           "  event 0.6 top\n"
           "movement hit 0.5\n"
           "  frames hit/*.png 1-8\n"
           "  event 0.3 hit\n"
           "movement title 2 loop\n"
           "  part title  0 x=-150  1 x=150 scale=1.3  2 x=-150 scale=1\n";
}
