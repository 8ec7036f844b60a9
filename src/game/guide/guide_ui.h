// What a step of the tutorial puts over the stage. The box is as large as that.
#pragma once
#include "conf/conf.h"
#include "gameui/node.h"

namespace game::guide {

void drawLight(const Node& box, const row::GuideStep& step);  // darkness with a hole, its frame, and the hand
void drawWords(const Node& box, const row::Guidesay& words, float height);

/// Lets only taps through, and only those in the hole, until it has seen so many of them. `click` may be empty; it runs
/// at the end of every touch. As long as it guards, the node "fingertip" lies where the player is to tap.
void guard(const Node& box, const row::GuideStep& step, int taps, std::function<void()> click);

}  // namespace game::guide
