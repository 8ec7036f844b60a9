#include "engine/batch.h"
#include <algorithm>
#include <cmath>
#include <cstring>
#include <utility>

namespace engine {

/// Above 0 on one side of the line, below 0 on the other.
static float side(SDL_FPoint from, SDL_FPoint to, SDL_FPoint at) {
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
    const int first = length(0, 1) + length(2, 3) >= length(1, 2) + length(3, 0) ? 0 : 1;  // of the sides that are cut
    const SDL_Vertex &a = quad[first], &b = quad[first + 1], &c = quad[first + 2], &d = quad[(first + 3) % 4];
    const SDL_Vertex one = between(a, b, 0.5f), other = between(d, c, 0.5f);
    return {{{a, one, other, d}, {one, b, c, other}}};
}

std::vector<SDL_Vertex> common(std::span<const SDL_Vertex> shape, std::span<const SDL_Vertex> with) {
    std::vector<SDL_Vertex> left(shape.begin(), shape.end());
    if (with.size() < 3) return {};
    const float inside = side(with[0].position, with[1].position, with[2].position) > 0 ? 1.0f : -1.0f;
    for (std::size_t edge = 0; edge < with.size(); ++edge) {  // cuts off what lies beyond it
        const SDL_FPoint from = with[edge].position, to = with[(edge + 1) % with.size()].position;
        const auto corners = std::exchange(left, {});
        for (std::size_t i = 0; i < corners.size(); ++i) {
            const SDL_Vertex &here = corners[i], &next = corners[(i + 1) % corners.size()];
            const float a = side(from, to, here.position) * inside, b = side(from, to, next.position) * inside;
            if (a >= 0) left.push_back(here);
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
    if (pieces_.empty() || pieces_.back().state != state) pieces_.push_back({state, 0});
    ++pieces_.back().count;
    quads_.push_back(quad);
}

static bool lies(const Quad& quad, const Rect& in) {
    return std::ranges::all_of(quad, [&](const SDL_Vertex& corner) {
        return corner.position.x >= in.x && corner.position.x <= in.x + in.w && corner.position.y >= in.y &&
               corner.position.y <= in.y + in.h;
    });
}

void Batch::dropCovered() {
    constexpr std::size_t most = 4;  // the largest ones hide nearly all that is hidden
    std::ranges::sort(covers_, std::greater(), [](const Cover& cover) { return cover.area.w * cover.area.h; });
    covers_.resize(std::min(covers_.size(), most));
    if (covers_.empty()) return;

    std::size_t from = 0, to = 0;
    for (Piece& piece : pieces_) {
        const std::size_t end = from + piece.count;
        for (; from < end; ++from) {
            const bool isCovered = std::ranges::any_of(
                covers_, [&](const Cover& cover) { return from < cover.before && lies(quads_[from], cover.area); });
            if (isCovered) --piece.count;
            else quads_[to++] = quads_[from];
        }
    }
    quads_.resize(to);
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
    if (quads_.empty()) return {};
    float left = 1e9f, top = 1e9f, right = -1e9f, bottom = -1e9f;
    for (const Quad& quad : quads_) {
        for (const auto& [place, colour, source] : quad) {
            left = std::min(left, place.x);
            top = std::min(top, place.y);
            right = std::max(right, place.x);
            bottom = std::max(bottom, place.y);
        }
    }
    const int x = static_cast<int>(std::floor(left)), y = static_cast<int>(std::floor(top));
    return {x, y, static_cast<int>(std::ceil(right)) - x, static_cast<int>(std::ceil(bottom)) - y};
}

/// Two triangles a quad.
static const int* indicesFor(std::size_t quads) {
    static std::vector<int> indices;
    while (indices.size() < quads * 6)
        for (const int corner : {0, 1, 2, 0, 2, 3})
            indices.push_back(static_cast<int>(indices.size() / 6 * 4) + corner);
    return indices.data();
}

void Batch::draw(SDL_Renderer& renderer) const {
    const Quad* quad = quads_.data();
    for (const Piece& piece : pieces_) {
        const SDL_BlendMode blend = piece.state.blends ? SDL_BLENDMODE_BLEND : SDL_BLENDMODE_NONE;
        if (piece.state.texture) SDL_SetTextureBlendMode(piece.state.texture, blend);
        else SDL_SetRenderDrawBlendMode(&renderer, blend);
        SDL_RenderSetClipRect(&renderer, &piece.state.clip);
        const int count = static_cast<int>(piece.count);
        SDL_RenderGeometry(&renderer, piece.state.texture, quad->data(), count * 4, indicesFor(piece.count), count * 6);
        quad += piece.count;
    }
    SDL_RenderSetClipRect(&renderer, nullptr);
}

bool operator==(const Batch& a, const Batch& b) {
    const auto same = [](const Batch::Piece& one, const Batch::Piece& other) {
        return one.state == other.state && one.count == other.count;
    };
    return a.quads_.size() == b.quads_.size() && std::ranges::equal(a.pieces_, b.pieces_, same) &&
           (a.quads_.empty() || std::memcmp(a.quads_.data(), b.quads_.data(), a.quads_.size() * sizeof(Quad)) == 0);
}

}  // namespace engine
