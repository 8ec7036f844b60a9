/*
 * Stretches the stage in height and adds a bar above and below; the destructor undoes both.
 */
#include "sornmvc/tall_screen.h"
#include "engine/picture.h"
#include "sornmvc/process.h"

static engine::Node stage() { return process().scene.stage(); }

TallScreen::~TallScreen() {
    bars_.remove();
    stage().scale(1);
}

void TallScreen::addUpAndDown(double scale) {
    constexpr float overlap = 2;  // so that no gap shows
    stage().scale(1, static_cast<float>(scale));
    // Another call changes only the scale, since the bars are there already.
    if (bars_) return;
    const auto size = stage().size();
    bars_ = stage().add(engine::group(size)).anchor(0, 0).place(0, 0).order(1);
    bars_.add(engine::picture("ipx/1.jpg")).anchor(0, 0).place(0, size.h - overlap);
    bars_.add(engine::picture("ipx/1.jpg")).anchor(0, 1).place(0, overlap);
    bars_.onStep([this] {
        // Darkness 0 leaves the bars as they are, 1 makes them black.
        const float light = darkness ? 255 * (1 - darkness()) : 255;
        bars_.tint(light, light, light);
    });
}
