/*
 * Moves nodes to their layout's place or beside one another, and answers where things are,
 * comparing nodes of different parents by way of stage coordinates.
 */
#include "gameui/placing.h"
#include "engine/list.h"

Node putBack(const Node& node) { return node.place(node.laidOut().place.x, node.laidOut().place.y); }

Node placeAfter(const Node& node, const Node& before, float gap) {
    // The scaled width counts: a node at 10, 100 wide at scale 0.5, with a gap of 4 puts this one
    // at 64.
    return node.place(before.place().x + before.size().w * before.scale().x + gap, node.place().y);
}

void clearGarden(const Node& list) {
    constexpr float height = 210;  // above that is air
    const auto area = list.as<engine::List>();
    const Node garden = list.parent().find("garden");
    if (!garden || !area || !area.visible()) return;
    const auto rows = area.rows();
    // Heights grow upwards, so the last row must stand at or over the garden's top edge, and the
    // list must have nothing to scroll.
    const auto isAbove = [&](const Node& row) { return row.toStage({}).y >= garden.toStage({0, height}).y; };
    garden.visible(rows.empty() || (area.range() <= 0 && isAbove(rows.back())));
}

// Less than one unit from the end, or exactly one, counts as the end, so rounding leaves no false
// "more".
bool hasMore(const Scroll& area) { return area.offset() < area.range() - 1; }

Point middleOf(const Node& node, const Node& in) {
    return in.fromStage(node.toStage({node.size().w / 2, node.size().h / 2}));
}
