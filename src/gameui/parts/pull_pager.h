// A list that is pulled past one of its ends asks for older lines: once, until it has come back to that end.
//
//   askWhenPulled(list_.area(), PullEnd::top, [] { history(); });
#pragma once
#include "gameui/node.h"

enum class PullEnd { top, bottom };
/// It takes the area's listener for screens, and ends with the area.
void askWhenPulled(const Scroll& area, PullEnd end, std::function<void()> ask);
