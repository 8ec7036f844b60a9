// Copies of pictures with another look or size.
#pragma once
#include "engine/images.h"

namespace engine {

/// Of pixels in any format. Those of four bytes are changed where they lie.
Pixels inOurOrder(const Pixels& read);

Pixels greyed(const Pixels& from);
Pixels blurred(const Pixels& from);
bool isOpaque(const Pixels& pixels);

/// Fine and even at any size. The borders keep their width times `scale`, the middle stretches.
Pixels resized(const Pixels& from, int w, int h, const Insets& borders = {}, float scaleX = 1, float scaleY = 1);

/// A white shape, grown by so many pixels to all sides; the picture grows by `marginOf` them.
Pixels widened(const Pixels& shape, float by);
int marginOf(float by);

/// Drawn into a clear picture of that size. `toSource` takes a point counted from its middle to one of the source.
Pixels turned(const Pixels& from, int w, int h, const Matrix& toSource);

/// Where the borders of a picture end, on one axis: in the picture and in what is drawn.
struct Slices {
    float source[4], target[4];
};
Slices slicesOf(float source, float target, float first, float last, float scale);

/// Keeps what the mask covers, or what it leaves free. Both are of one size and as they come from a renderer.
void applyMask(SDL_Surface& pixels, const SDL_Surface& mask, bool outside);

}  // namespace engine
