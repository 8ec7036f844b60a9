// Very tall screens would stretch the picture: the stage is squeezed, and bars cover the bands above and below.
#pragma once
#include <functional>
#include "engine/node.h"
#include "sornmvc/session.h"

class TallScreen : public Proxy {
public:
    ~TallScreen() override;           // the next session begins with the whole screen
    void addUpAndDown(double scale);  // 0.85 leaves 7.5 % of the height for each band
    std::function<float()> darkness;  // how dark the scene is, from 0 to 1: the bands go with it

private:
    engine::Node bars_;
};
