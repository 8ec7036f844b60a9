/*
 * Turns a scroll past one end of an area into one request for each pull.
 */
#include "gameui/parts/pull_pager.h"
#include <algorithm>

void askWhenPulled(const Scroll& area, PullEnd end, std::function<void()> ask) {
    constexpr float farEnough = 100, atRest = 1;  // it springs back to within a fraction of its end
    area.onScroll([area, end, ask = std::move(ask), hasAsked = std::make_shared<bool>()](Scroll::Event) {
        // With a range of 300, offset 420 is 120 past the bottom and asks. A negative range counts
        // as 0.
        const float pulled = end == PullEnd::top ? -area.offset() : area.offset() - std::max(0.0f, area.range());
        if (pulled < atRest) *hasAsked = false;
        else if (pulled > farEnough && !std::exchange(*hasAsked, true)) ask();
    });
}
