// The screens of the hunt, and what they share.
#pragma once
#include "game/hunt/hunt.h"
#include "gameui/node.h"
#include "gameui/parts/rules.h"

namespace game::hunt {

/// The log passes through the box, one entry at a time, to its end.
void runLog(const Node& box, std::size_t& cursor);
std::string dateLine(DateForm form);  // empty while the hunt is not among the open events

void addMainViews(Package& package);
void addShootViews(Package& package);
void addRankViews(Package& package);

}  // namespace game::hunt
