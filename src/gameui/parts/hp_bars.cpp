#include "gameui/parts/hp_bars.h"
#include "gameui/effects.h"

void HpBars::show(double percent) const {
    front_.percent(percent);
    back_.percent(percent).onStep({});
}

void HpBars::hit(double percent) const {
    front_.percent(percent);
    healthTo(back_, percent);
}
