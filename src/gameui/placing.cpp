#include "gameui/placing.h"

Node putBack(const Node& node) { return node.place(node.laidOut().place.x, node.laidOut().place.y); }

Node placeAfter(const Node& node, const Node& before, float gap) {
    return node.place(before.place().x + before.size().w * before.scale().x + gap, node.place().y);
}

Point middleOf(const Node& node, const Node& in) {
    return in.fromStage(node.toStage({node.size().w / 2, node.size().h / 2}));
}
