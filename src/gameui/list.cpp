#include "gameui/list.h"
#include <algorithm>
#include <cmath>
#include "gameui/placing.h"

RowArea::RowArea(const Node& area, std::string_view layout, Fill fill)
    : layout_(layoutOf(layout)), area_(area), sheet_(area.add(group())), path_(layout), fill_(std::move(fill)) {
    for (const Part& part : layout_.parts)
        if (part.name == "box") cell_ = part.size;
    const float width = area.size().w, gap = area_.gap();
    if (!isAcross() && cell_.w > 0) perLine_ = std::max(1.0f, std::floor((width + gap) / (cell_.w + gap)));
    area_.onScroll(
        [this](auto event) {
            if (event == engine::Scroll::Event::moved) refresh();
        },
        engine::Scroll::Listener::kit);
}

bool RowArea::isAcross() const { return area_.way() == engine::Way::across; }
float RowArea::pitch() const { return (isAcross() ? cell_.w : cell_.h) + area_.gap(); }

/// The middle of a row in the content, whose (0, 0) is the lower left corner.
Point RowArea::placeOf(std::size_t row) const {
    const auto line = static_cast<float>(row / perLine_), column = static_cast<float>(row % perLine_);
    const Size content = sheet_.size();
    if (isAcross()) return {line * pitch() + cell_.w / 2, content.h / 2};
    const float columns = static_cast<float>(perLine_), across = cell_.w + area_.gap();
    return {content.w / 2 + (column - (columns - 1) / 2) * across, content.h - line * pitch() - cell_.h / 2};
}

void RowArea::show(std::size_t count) {
    count_ = count;
    const auto lines = static_cast<float>((count + perLine_ - 1) / perLine_);
    const float length = std::max(0.0f, lines * pitch() - area_.gap());
    const Size view = area_.size();
    sheet_.size(isAcross() ? Size{length, view.h} : Size{view.w, length});
    area_.gap(area_.gap());  // it looks at its rows again
    if (!isAcross()) clearGarden(area_);
    refresh(true);
}

/// Gives a box to each row in view and to the line before. Who has one keeps it, so that no finger loses its button.
void RowArea::refresh(bool anew) {
    if (pitch() <= 0) return;
    const float view = isAcross() ? area_.size().w : area_.size().h;
    const float start = std::clamp(area_.offset(), 0.0f, std::max(0.0f, area_.range()));
    const auto lineAt = [&](float offset) {
        return static_cast<std::size_t>(std::max(0.0f, std::floor(offset / pitch())));
    };
    const std::size_t first = lineAt(start - pitch()) * perLine_;
    const std::size_t end = std::min(count_, (lineAt(start + view) + 1) * perLine_);

    for (Box& box : boxes_) {
        if (box.row >= first && box.row < end) {
            if (anew) put(box, box.row);
        } else if (box.row != none) {
            box.row = none;
            box.node.visible(false);
        }
    }
    for (std::size_t row = first; row < end; ++row) {
        if (std::ranges::find(boxes_, row, &Box::row) == boxes_.end()) put(freeBox(), row);
    }
}

void RowArea::put(Box& box, std::size_t row) {
    box.row = row;
    const Point place = placeOf(row);
    box.node.visible(true).place(place.x, place.y);
    fill_(box.node, row);
}

RowArea::Box& RowArea::freeBox() {
    const auto free = std::ranges::find(boxes_, none, &Box::row);
    if (free != boxes_.end()) return *free;
    Box& box = boxes_.emplace_back();
    box.node = sheet_.add(loadBox(path_, [this, &box](const ControlEvent& event) {
        if (box.row == none) return;  // it has gone under the finger
        tellRaised(event, "row " + toText(box.row));
        events_.call(event.name, box.row, event);
    }));
    return box;
}

Node RowArea::boxOf(std::size_t row) const {
    const auto found = std::ranges::find(boxes_, row, &Box::row);
    return found == boxes_.end() ? Node() : found->node;
}

void RowArea::toRow(std::size_t row, double seconds) const {
    area_.to(static_cast<float>(row / perLine_) * pitch(), seconds);
}
