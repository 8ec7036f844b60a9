// The layers of the stage, from the back to the front. A restart of the game makes new ones.
#pragma once
#include "engine/node.h"
#include "sornmvc/session.h"

struct StageLayers : Proxy {
    StageLayers();
    ~StageLayers() override;
    const engine::Node root, guide, top, super;  // views, the tutorial, the overlay, and what lies over all
};

StageLayers& stage();
