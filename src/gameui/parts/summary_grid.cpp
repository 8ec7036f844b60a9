/*
 * Builds a dialog that shows results as portraits, two to a line, and fits its height to their
 * number. Sizes are taken from the cells before they are moved into the list.
 */
#include "gameui/parts/summary_grid.h"
#include <algorithm>
#include <cmath>
#include "gameui/parts/part.h"
#include "gameui/twilight.h"

static void fillCell(const Node& box, const SummaryCell& cell) {
    // Cleared first, since the node may still hold the portrait of another cell.
    if (cell.face) cell.face(box.at("face").clear());
    box.at("face").visible(static_cast<bool>(cell.face));
    box.at("plate").visible(!cell.name.empty()).at("nameText").text(cell.name);
    box.at("first").text(cell.first);
    box.at("second").text(cell.second);
}

SummaryGrid::SummaryGrid(SummarySpec spec)
    : Dialog(spec.layout), cells_(find("listView"), "", "common/summaryCell", fillCell) {
    constexpr float perLine = 2, mostLines = 3.4f;  // a part of the next one tells that there is more
    const Node area = cells_.area();
    // Five cells need 3 lines; seven need 4 and are cut to 3.4; none still keep the height of one.
    const float lines = std::clamp(std::ceil(static_cast<float>(spec.cells.size()) / perLine), 1.0f, mostLines);
    stack(find("box"), {area.size({area.size().w, lines * area.size().h})});
    if (spec.cells.size() == 1)
        area.place(area.place().x + area.size().w / perLine / 2, area.place().y);  // in the middle
    if (!spec.title.empty()) find("title").text(spec.title);
    showEmpty(area, spec.cells.empty());
    cells_.show(std::move(spec.cells));

    closeOn("HIT");
    area.onTap([this] { close(); });
    if (spec.closed) {
        holdDark(behind_);
        whenGone(std::move(spec.closed));
    }
}
