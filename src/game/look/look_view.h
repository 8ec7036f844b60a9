// The streets of the capital, from where the player rides out.
#pragma once
#include "game/look/look.h"
#include "gameui/dialog.h"
#include "gameui/parts/float_text.h"
#include "gameui/parts/refill_counter.h"
#include "gameui/world.h"

namespace game::look {

class LookView : public Screen {
public:
    LookView();

private:
    void buildMap();
    void showRides();
    void findHd();
    void oneKeyFind();

    LookProxy& rides_ = proxy<LookProxy>();
    const Node bottom_ = at("gBottom");
    LineWorld map_;
    RefillCounter stamina_;
    FloatText outcomes_{*this, "oneKeyPanel/start", {.points = 30, .rise = 600, .seconds = 2.5, .pause = 0.2}};
};

}  // namespace game::look
