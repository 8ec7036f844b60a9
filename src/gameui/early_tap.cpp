#include "gameui/early_tap.h"
#include <cmath>
#include "gameui/twilight.h"
#include "sornmvc/process.h"
#include "sornmvc/stage.h"

namespace {
struct Finger : Proxy {
    Point place{};  // where it has touched last
    Finger() {
        stage().super.add(group()).onAnyTouch([this](const Touch& touch) {
            place = touch.stage;
            return engine::Answer::share;
        });
    }
};
struct EarlyTouch {
    std::optional<Point> place{};
    bool isDown = false;
};
}  // namespace

static float distance(Point one, Point other) { return std::hypot(one.x - other.x, one.y - other.y); }

/// The view that lies behind this panel, or in front of all others.
static Node behind(const Node& panel) {
    Node last;
    for (const Node& view : stage().root.children()) {
        if (view == panel) break;
        if (view.name() != twilight) last = view;
    }
    return last;
}

void watchFinger() { proxy<Finger>(); }

void keepTouches(PanelUI& view, const Node& panel) {
    constexpr float sameTap = 60, sway = 20;
    const auto early = std::make_shared<EarlyTouch>();
    swallow(panel).onAnyTouch([early, closing = proxy<Finger>().place](const Touch& touch) {
        if (touch.phase == Touch::Phase::began && distance(touch.stage, closing) > sameTap)
            *early = {touch.stage, true};
        if (touch.phase == Touch::Phase::ended) early->isDown = false;
        if (early->place && distance(touch.stage, *early->place) > sway) early->place.reset();
        return engine::Answer::keep;
    });
    view.whenGone([early, next = behind(panel)] {
        if (!early->place || !next || behind({}) != next) return;
        auto& touches = process().touches;
        touches.begin(*early->place);
        if (!early->isDown) touches.end(*early->place);
    });
}
