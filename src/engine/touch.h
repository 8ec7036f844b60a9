// One finger on the stage: who is asked, who follows, who takes over.
#pragma once
#include "engine/geometry.h"

namespace engine {

struct Touch {
    enum class Phase { began, moved, ended, cancelled };
    Phase phase;
    Point place, start;  // now and where it began, in the node's own coordinates
    Point stage;         // now, in those of the stage
};

/// What a listener says to a touch that begins; for a later phase `keep` holds it back from those behind.
enum class Answer {
    pass,   // not mine
    share,  // I follow, and those behind me are asked, too
    keep,   // I follow, nobody behind me is asked
};

}  // namespace engine
