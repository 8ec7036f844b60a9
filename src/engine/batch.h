// Quads in drawing order, sent to SDL with few calls.
#pragma once
#include <SDL.h>
#include <algorithm>
#include <array>
#include <span>
#include <vector>
#include "engine/geometry.h"

namespace engine {

using Quad = std::array<SDL_Vertex, 4>;  // its corners, around it

/// To a whole pixel. What lies exactly between two goes the same way whatever the rounding errors are.
inline float snap(float place) {
    const float moved = place + 0.501f, whole = static_cast<float>(toWhole(moved));
    return whole > moved ? whole - 1 : whole;
}

/// What two shapes without dents have in common, with the colours and textures of the first.
std::vector<SDL_Vertex> common(std::span<const SDL_Vertex> shape, std::span<const SDL_Vertex> with);
std::array<Quad, 2> halvesOf(const Quad& quad);  // cut across its longer sides
SDL_Rect outlineOf(const Quad& quad);            // whole pixels

class Batch {
public:
    struct State {
        SDL_Texture* texture = nullptr;  // none: plain colours
        bool blends = true;
        SDL_Rect clip{};
        friend bool operator==(const State& a, const State& b) {
            return a.texture == b.texture && a.blends == b.blends && SDL_RectEquals(&a.clip, &b.clip);
        }
    };

    void clear();
    void add(const State& state, const Quad& quad);
    void cover(const Rect& area) { covers_.push_back({area, quads_.size()}); }  // it hides all that was added before
    void dropCovered();                                                         // the quads that lie under a cover
    void shift(int x, int y);
    void draw(SDL_Renderer& renderer) const;
    void draw(SDL_Renderer& renderer, const SDL_Rect& part) const;  // all that is seen there, on black
    template <class F> void each(F&& visit) const;                  // (const State&, std::span<const Quad>)
    SDL_Rect bounds() const;                                        // whole pixels
    friend bool operator==(const Batch& a, const Batch& b);

private:
    struct Piece {
        State state;
        std::size_t count;
    };
    struct Cover {
        Rect area;
        std::size_t before;  // so many quads lie behind it
    };

    void drawFrom(const Quad* first, SDL_Renderer& renderer, const SDL_Rect& part) const;

    std::vector<Quad> quads_;
    std::vector<Piece> pieces_;
    std::vector<Cover> covers_;
};

// How it works

template <class F> void Batch::each(F&& visit) const {
    const Quad* first = quads_.data();
    for (const Piece& piece : pieces_) {
        visit(piece.state, std::span(first, piece.count));
        first += piece.count;
    }
}

}  // namespace engine
