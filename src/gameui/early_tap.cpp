#include "gameui/early_tap.h"
#include <algorithm>
#include <cmath>
#include <map>
#include <ranges>
#include "gameui/twilight.h"
#include "sornmvc/process.h"
#include "sornmvc/stage.h"
#include "wire/prices.h"

namespace {
constexpr float sameTap = 60, sway = 20;

float distance(Point one, Point other) { return std::hypot(one.x - other.x, one.y - other.y); }

struct Finger : Proxy {
    Point place{};  // where it has touched last
    bool hasTapped = false;
    std::int64_t newTapFrom = 0;                       // the step
    std::map<std::string, int, std::less<>> prices{};  // which edition each view tells

    Finger() {
        const Node watcher = stage().super.add(group());
        watcher.onAnyTouch([this](const Touch& touch) {
            hasTapped = touch.phase == Touch::Phase::ended && distance(touch.place, touch.start) <= sway;
            place = touch.stage;
            return hasTapped && !hasReadPrices() ? engine::Answer::keep : engine::Answer::share;
        });
        watcher.add(group()).onAnyTouch([this](const Touch& touch) {
            return isSecondHalf(touch.stage) ? engine::Answer::keep : engine::Answer::pass;
        });
    }
    bool hasReadPrices() const {  // in front
        for (const auto& shown : session().shown() | std::views::reverse)
            if (const auto read = prices.find(shown.key); !shown.isLayer && read != prices.end())
                return read->second == proxy<Prices>().edition();
        return true;
    }
    bool isSecondHalf(Point touch) const {
        return hasTapped && session().loop.clock().step() < newTapFrom && distance(touch, place) <= sameTap;
    }
};
struct EarlyTouch {
    std::optional<Point> place{};
    bool isDown = false;
};
}  // namespace

/// The view that lies behind this panel, or in front of all others.
static Node behind(const Node& panel) {
    Node last;
    for (const Node& view : stage().root.children()) {
        if (view == panel) break;
        if (view.name() != twilight) last = view;
    }
    return last;
}

void awaitNewTap(double seconds) {
    auto& finger = proxy<Finger>();
    finger.newTapFrom = std::max(finger.newTapFrom, session().loop.clock().step() + engine::stepsOf(seconds));
}

void tellPrices(const PanelUI& view) { proxy<Finger>().prices[std::string(view.key)] = proxy<Prices>().edition(); }

void keepTouches(PanelUI& view, const Node& panel) {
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
        proxy<Finger>().hasTapped = false;
        auto& touches = process().touches;
        touches.begin(*early->place);
        if (!early->isDown) touches.end(*early->place);
    });
}
