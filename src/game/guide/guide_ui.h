// What a step of the tutorial puts over the stage. The box is as large as that.
#pragma once
#include "conf/conf.h"
#include "gameui/node.h"

namespace game::guide {

inline constexpr std::string_view darkness = "darkness";      // the node that holds it
void drawDark(const Node& box, const row::GuideStep& step);   // all but a hole, after a while
void liftDark(const Node& box);                               // it fades, whatever becomes of the box
void drawLight(const Node& box, const row::GuideStep& step);  // the frame of the hole, and the hand
void drawWords(const Node& box, const row::Guidesay& words, float height);

/// Lets only taps through, and only those in the hole, until it has seen so many of them. `click` may be empty; it runs
/// at the end of every touch. As long as it guards, the node "fingertip" lies where the player is to tap.
void guard(const Node& box, const row::GuideStep& step, int taps, std::function<void()> click);

}  // namespace game::guide
