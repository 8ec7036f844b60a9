/*
 * Finds which node a touch at a place would reach, lists the controls that can be reached and taps
 * them. A control counts only if `reachedAt` its middle gives the control itself, so covered ones
 * drop out.
 */
#include "engine/reach.h"
#include <algorithm>
#include <cmath>
#include <tuple>
#include "engine/engine.h"

namespace engine {

Point middleOf(const Node& node) { return node.toStage({node.size().w / 2, node.size().h / 2}); }

/// Whoever listens on the whole stage keeps the touch for a view or a popup.
Node reachedAt(Point stage) {
    Scene& scene = theEngine().scene;
    const Size whole = scene.stage().size();
    for (const auto& [node, isHit] : scene.askedAt(stage))
        if (isHit || (node.size().w >= whole.w && node.size().h >= whole.h)) return node;
    return {};
}

std::vector<Node> controlsInReach() {
    std::vector<std::tuple<long, long, Node>> found;
    forEach(*Scene::item(theEngine().scene.stage()), [&](const Item& item) {
        if (!item.face || !item.face->control()) return;
        const Node node = item.scene->handle(item);
        constexpr float line = 20;  // what differs by less stands side by side
        const Point middle = middleOf(node);
        // Rows go from the top down, as y goes up, and then from left to right. Middles at 305 and
        // 295 both round to row 15 and are sorted by x.
        if (reachedAt(middle) == node) found.emplace_back(-std::lround(middle.y / line), std::lround(middle.x), node);
    });
    std::ranges::stable_sort(found, {}, [](const auto& one) { return std::pair(std::get<0>(one), std::get<1>(one)); });
    std::vector<Node> nodes;
    for (const auto& one : found) nodes.push_back(std::get<2>(one));
    return nodes;
}

void tap(Point stage) {
    theEngine().touches.begin(stage);
    theEngine().touches.end(stage);
}

// Only the place is passed on, so whatever lies over the control's middle gets the touch.
void tap(const Node& control) { tap(middleOf(control)); }

}  // namespace engine
