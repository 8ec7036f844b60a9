// What one action for all has brought: portraits with two lines each. It closes by a touch.
//
//     struct AllGetView : SummaryGrid { AllGetView() : SummaryGrid({.title = "一键传唤", .cells = cells()}) {} };
//
// A layout of one's own is `layout centre` and `use common/summary title=…`.
#pragma once
#include "gameui/dialog.h"
#include "gameui/list.h"

struct SummaryCell {
    std::function<void(const Node& image)> face{};  // draws the portrait; the node is used again
    std::string name{}, first{}, second{};
};

struct SummarySpec {
    std::string layout = "common.summary", title{};
    std::vector<SummaryCell> cells{};
    std::function<void()> closed{};  // once, however it has gone
};

class SummaryGrid : public Dialog {
public:
    explicit SummaryGrid(SummarySpec spec);

private:
    List<SummaryCell> cells_;
};
