// The pages of the demo. Each builds its nodes on an empty stage of 750 × 1336.
#pragma once
#include "engine/engine.h"
#include "engine/picture.h"
#include "engine/text.h"

struct Page {
    const char *name, *title;
    void (*build)(const engine::Node& stage);
};
std::vector<Page> lookPages();     // pictures, clips and masks, texts
std::vector<Page> controlPages();  // what is touched and what moves

/// A caption, and a plate with its lower left corner there to put things on.
engine::Node plate(const engine::Node& stage, const char* caption, const engine::Rect& area);
