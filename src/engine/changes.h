// Where a frame differs from the one before it, so that only this is drawn again.
#pragma once
#include <cstdint>
#include "engine/batch.h"

namespace engine {

class Changes {
public:
    explicit Changes(bool isSoftware) : isSoftware_(isSoftware) {}

    /// Few rectangles, in whole pixels, that hold all differences.
    const std::vector<SDL_Rect>& since(const Batch& batch, int w, int h);

private:
    void sumUp(const Batch& batch, const SDL_Rect& window);
    void join(SDL_Rect part);
    void keepStretchedWhole(const Batch& batch);

    bool isSoftware_;
    int columns_ = 0;
    std::vector<std::uint64_t> now_, before_;  // the window lies in tiles; a number for all that is drawn on each
    std::vector<SDL_Rect> stretched_;          // where pictures are drawn at another size
    std::vector<SDL_Rect> parts_;
    SDL_Rect window_{};  // of the last frame
};

}  // namespace engine
