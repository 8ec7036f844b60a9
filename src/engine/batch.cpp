/*
 * Gathers quads in drawing order and hands them to SDL in runs that share a state. One flat list
 * holds the quads, and the pieces only say how many neighbours in it belong to one state, so each
 * walks both lists side by side. A batch is filled with add and cover, then thinned by dropCovered
 * and only then shifted, because the covers are neither moved nor recounted. Drawing a part looks
 * for the last quad that hides everything behind it and starts there.
 */
#include "engine/batch.h"
#include <algorithm>
#include <cmath>
#include <cstring>
#include <optional>
#include <utility>

namespace engine {

/// Above 0 on one side of the line, below 0 on the other.
static float side(SDL_FPoint from, SDL_FPoint to, SDL_FPoint at) {
    // This cross product grows evenly with the distance from the line, which common relies on to
    // find where an edge crosses it.
    return (to.x - from.x) * (at.y - from.y) - (to.y - from.y) * (at.x - from.x);
}

static SDL_Vertex between(const SDL_Vertex& one, const SDL_Vertex& other, float share) {
    const auto mix = [share](SDL_FPoint a, SDL_FPoint b) {
        return SDL_FPoint{a.x + (b.x - a.x) * share, a.y + (b.y - a.y) * share};
    };
    return {mix(one.position, other.position), one.color, mix(one.tex_coord, other.tex_coord)};
}

std::array<Quad, 2> halvesOf(const Quad& quad) {
    const auto length = [&](int from, int to) {
        return std::hypot(quad[to].position.x - quad[from].position.x, quad[to].position.y - quad[from].position.y);
    };
    // A quad with sides of 100, 20, 100 and 20 compares 200 with 40 and begins at corner 0, so
    // that a to b and d to c are the long sides.
    const int first = length(0, 1) + length(2, 3) >= length(1, 2) + length(3, 0) ? 0 : 1;  // of the sides that are cut
    const SDL_Vertex &a = quad[first], &b = quad[first + 1], &c = quad[first + 2], &d = quad[(first + 3) % 4];
    const SDL_Vertex one = between(a, b, 0.5f), other = between(d, c, 0.5f);
    return {{{a, one, other, d}, {one, b, c, other}}};
}

SDL_Rect outlineOf(const Quad& quad) {
    const auto& [a, b, c, d] = quad;
    const float left = std::min(std::min(a.position.x, b.position.x), std::min(c.position.x, d.position.x));
    const float right = std::max(std::max(a.position.x, b.position.x), std::max(c.position.x, d.position.x));
    const float top = std::min(std::min(a.position.y, b.position.y), std::min(c.position.y, d.position.y));
    const float bottom = std::max(std::max(a.position.y, b.position.y), std::max(c.position.y, d.position.y));
    const auto floor = [](float place) {  // the library's own takes four times as long
        const int whole = toWhole(place);
        return whole - (static_cast<float>(whole) > place ? 1 : 0);
    };
    const int x = floor(left), y = floor(top);
    // The far edges are rounded up by rounding down their negatives: from 10.2 to 20.5 gives x 10
    // and width 11.
    return {x, y, -floor(-right) - x, -floor(-bottom) - y};
}

std::vector<SDL_Vertex> common(std::span<const SDL_Vertex> shape, std::span<const SDL_Vertex> with) {
    std::vector<SDL_Vertex> left(shape.begin(), shape.end());
    if (with.size() < 3) return {};
    // The corners may run either way round; this sign makes the inner side positive. The first
    // three must not lie on one line.
    const float inside = side(with[0].position, with[1].position, with[2].position) > 0 ? 1.0f : -1.0f;
    for (std::size_t edge = 0; edge < with.size(); ++edge) {  // cuts off what lies beyond it
        const SDL_FPoint from = with[edge].position, to = with[(edge + 1) % with.size()].position;
        // Each edge works on what the edges before it left over; once that is empty it stays
        // empty.
        const auto corners = std::exchange(left, {});
        for (std::size_t i = 0; i < corners.size(); ++i) {
            const SDL_Vertex &here = corners[i], &next = corners[(i + 1) % corners.size()];
            const float a = side(from, to, here.position) * inside, b = side(from, to, next.position) * inside;
            if (a >= 0) left.push_back(here);
            // With a = 3 and b = -1 the crossing lies 3/4 of the way to next. The signs differ
            // here, so a - b is not 0.
            if ((a >= 0) != (b >= 0)) left.push_back(between(here, next, a / (a - b)));
        }
    }
    return left;
}

void Batch::clear() {
    quads_.clear();
    pieces_.clear();
    covers_.clear();
}

void Batch::add(const State& state, const Quad& quad) {
    // Only the last piece is compared, since joining an earlier one would change the drawing
    // order.
    if (pieces_.empty() || pieces_.back().state != state) pieces_.push_back({state, 0});
    ++pieces_.back().count;
    quads_.push_back(quad);
}

/// What sticks out of the clip counts as little as what is covered.
static bool lies(const Quad& quad, const SDL_Rect& clip, const Rect& in) {
    const auto left = static_cast<float>(clip.x), top = static_cast<float>(clip.y);
    const auto right = left + static_cast<float>(clip.w), bottom = top + static_cast<float>(clip.h);
    return std::ranges::all_of(quad, [&](const SDL_Vertex& corner) {
        const float x = std::clamp(corner.position.x, left, right), y = std::clamp(corner.position.y, top, bottom);
        return x >= in.x && x <= in.x + in.w && y >= in.y && y <= in.y + in.h;
    });
}

void Batch::dropCovered() {
    constexpr std::size_t most = 4;  // the largest ones hide nearly all that is hidden
    std::ranges::sort(covers_, std::greater(), [](const Cover& cover) { return cover.area.w * cover.area.h; });
    covers_.resize(std::min(covers_.size(), most));
    if (covers_.empty()) return;

    std::size_t from = 0, to = 0;
    for (Piece& piece : pieces_) {
        // Taken before the loop, which lowers piece.count.
        const std::size_t end = from + piece.count;
        for (; from < end; ++from) {
            const bool isCovered = std::ranges::any_of(covers_, [&](const Cover& cover) {
                // The cover counted the quads as they were added, so it is compared with the old
                // place and not with the new one.
                return from < cover.before && lies(quads_[from], piece.state.clip, cover.area);
            });
            if (isCovered) --piece.count;
            else quads_[to++] = quads_[from];
        }
    }
    quads_.resize(to);
    // drawFrom takes the last quad of each piece, so no piece may stay empty.
    std::erase_if(pieces_, [](const Piece& piece) { return piece.count == 0; });
}

void Batch::shift(int x, int y) {
    for (Quad& quad : quads_) {
        for (SDL_Vertex& corner : quad) {
            corner.position.x += static_cast<float>(x);
            corner.position.y += static_cast<float>(y);
        }
    }
    for (Piece& piece : pieces_) {
        piece.state.clip.x += x;
        piece.state.clip.y += y;
    }
}

SDL_Rect Batch::bounds() const {
    SDL_Rect bounds{};
    for (const Quad& quad : quads_) {
        const SDL_Rect outline = outlineOf(quad);
        // SDL's union with an empty rectangle is the other one, so the empty start adds nothing.
        // Clips are not considered.
        SDL_UnionRect(&bounds, &outline, &bounds);
    }
    return bounds;
}

/// Two triangles a quad.
static const int* indicesFor(std::size_t quads) {
    // Shared by all batches and only ever grown. The second quad is added at sizes 6 to 11, which
    // puts 4 on top of its corner numbers.
    static std::vector<int> indices;
    while (indices.size() < quads * 6)
        for (const int corner : {0, 1, 2, 0, 2, 3})
            indices.push_back(static_cast<int>(indices.size() / 6 * 4) + corner);
    return indices.data();
}

static bool isUpright(const Quad& quad) {
    return quad[0].position.x == quad[3].position.x && quad[0].position.y == quad[1].position.y;
}

void Batch::draw(SDL_Renderer& renderer) const { drawFrom(quads_.data(), renderer, {0, 0, 1 << 20, 1 << 20}); }

/// It begins with the last quad that hides all behind it there. SDL would blend one of plain colour, which is slow.
void Batch::draw(SDL_Renderer& renderer, const SDL_Rect& part) const {
    const auto holds = [&part](const SDL_Rect& rect) {
        SDL_Rect common;
        return SDL_IntersectRect(&rect, &part, &common) && SDL_RectEquals(&common, &part);
    };
    const Quad* first = quads_.data();
    std::optional<SDL_Color> ground = SDL_Color{0, 0, 0, 255};
    each([&](const State& state, std::span<const Quad> quads) {
        if (state.blends || !holds(state.clip)) return;
        for (const Quad& quad : quads) {
            if (!isUpright(quad) || !holds(outlineOf(quad))) continue;
            // A picture must be drawn itself, while a plain quad is replaced by the fill below and
            // drawing starts after it. Later finds overwrite earlier ones.
            first = state.texture ? &quad : &quad + 1;
            ground = state.texture ? std::nullopt : std::optional(quad[0].color);
        }
    });
    if (ground) {
        SDL_SetRenderDrawBlendMode(&renderer, SDL_BLENDMODE_NONE);
        SDL_SetRenderDrawColor(&renderer, ground->r, ground->g, ground->b, 255);
        SDL_RenderFillRect(&renderer, &part);
    }
    drawFrom(first, renderer, part);
}

void Batch::drawFrom(const Quad* first, SDL_Renderer& renderer, const SDL_Rect& part) const {
    each([&](const State& state, std::span<const Quad> quads) {
        SDL_Rect clip;
        // The spans all lie in quads_, so comparing addresses tells which pieces come wholly
        // before the first quad.
        if (&quads.back() < first || !SDL_IntersectRect(&state.clip, &part, &clip)) return;
        const bool isMost = clip.w * clip.h > state.clip.w * state.clip.h / 2;  // SDL leaves out the rest as fast
        const auto lies = [&](const Quad& quad) {
            if (isMost) return true;
            const SDL_Rect outline = outlineOf(quad);
            return SDL_HasIntersection(&outline, &clip) == SDL_TRUE;
        };
        auto from =
            std::find_if(quads.begin() + std::max(first - &quads.front(), std::ptrdiff_t{0}), quads.end(), lies);
        if (from == quads.end()) return;
        const SDL_BlendMode blend = state.blends ? SDL_BLENDMODE_BLEND : SDL_BLENDMODE_NONE;
        // SDL takes the blend mode from the texture if there is one, otherwise from the renderer.
        if (state.texture) SDL_SetTextureBlendMode(state.texture, blend);
        else SDL_SetRenderDrawBlendMode(&renderer, blend);
        SDL_RenderSetClipRect(&renderer, &clip);
        while (from != quads.end()) {
            // Neighbours that are seen go out in one call: if only quads 2, 3 and 7 touch the
            // clip, two calls are made.
            const auto to = std::find_if_not(from, quads.end(), lies);
            const int count = static_cast<int>(to - from);
            SDL_RenderGeometry(&renderer, state.texture, from->data(), count * 4, indicesFor(count), count * 6);
            from = std::find_if(to, quads.end(), lies);
        }
    });
    SDL_RenderSetClipRect(&renderer, nullptr);
}

bool operator==(const Batch& a, const Batch& b) {
    const auto same = [](const Batch::Piece& one, const Batch::Piece& other) {
        return one.state == other.state && one.count == other.count;
    };
    // The covers do not count. Quads are compared byte by byte, so 0 and -0 differ.
    return a.quads_.size() == b.quads_.size() && std::ranges::equal(a.pieces_, b.pieces_, same) &&
           (a.quads_.empty() || std::memcmp(a.quads_.data(), b.quads_.data(), a.quads_.size() * sizeof(Quad)) == 0);
}

}  // namespace engine
