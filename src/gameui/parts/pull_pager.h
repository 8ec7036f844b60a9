// A list that is pulled past one of its ends asks for older lines: once, until it has come back to that end.
//
//   PullPager older_{list_.area(), PullPager::End::top, [] { history(); }};
#pragma once
#include "gameui/node.h"

/// It takes the area's listener for screens, and ends with the area.
struct PullPager {
    enum class End { top, bottom };
    PullPager(const Scroll& area, End end, std::function<void()> ask);
};
