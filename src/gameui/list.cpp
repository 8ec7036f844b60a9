#include "gameui/list.h"
#include <algorithm>
#include <cmath>
#include "engine/action.h"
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

// ---- rows that go

/// What the player reads in each row in view: it tells which one it is.
using Words = std::map<std::size_t, std::string>;

static std::string wordsOf(const Node& node) {
    std::string words = node.text();
    for (const Node& child : node.children()) words += wordsOf(child) + '\n';
    return words;
}

/// The first row behind so many that have gone. None if that is not all that has happened.
static std::optional<std::size_t> gapBetween(const Words& before, const Words& now, std::size_t gone) {
    for (const auto& [row, words] : now) {
        const auto old = before.find(row), moved = before.find(row + gone);
        if (old == before.end() || old->second == words) continue;
        if (moved == before.end() || moved->second != words) return {};
        return row;
    }
    if (now.empty()) return {};
    return now.rbegin()->first + 1;
}

static constexpr int destination = 2021;  // the tag of a node that stands where its row moves to

static void moveUp(const Node& box, Point from) {
    constexpr double seconds = 0.25;
    const Point home = box.place();
    const engine::Action lasts = engine::inTurn({engine::wait(seconds), engine::remove()});
    box.add(group()).name("", destination).place(home.x, home.y).run(lasts);
    box.place(from.x, from.y).run(engine::easeOut(2, engine::moveTo(seconds, home)));
}

// ---- the boxes

/// Where so many rows have gone. Those behind them keep their boxes, so that a finger on one never means another row.
std::optional<std::size_t> RowArea::closeGap(std::size_t gone) {
    Words before, now;
    for (const Box& box : boxes_) {
        if (box.row == none) continue;
        before[box.row] = wordsOf(box.node);
        if (box.row >= count_) continue;
        fill_(box.node, box.row);
        now[box.row] = wordsOf(box.node);
    }
    const auto gap = gapBetween(before, now, gone);
    for (Box& box : boxes_) {
        if (!gap || box.row == none || box.row < *gap) continue;
        if (box.row >= *gap + gone) box.row -= gone;
        else hide(box);
    }
    return gap;
}

/// Those behind rows that have gone move up.
void RowArea::show(std::size_t count) {
    const std::size_t gone = count < count_ ? count_ - count : 0;
    const float offset = area_.offset();
    count_ = count;
    const auto gap = gone > 0 ? closeGap(gone) : std::nullopt;

    const auto lines = static_cast<float>((count + perLine_ - 1) / perLine_);
    const float length = std::max(0.0f, lines * pitch() - area_.gap());
    const Size view = area_.size();
    sheet_.size(isAcross() ? Size{length, view.h} : Size{view.w, length});
    area_.gap(area_.gap());  // it looks at its rows again
    if (!isAcross()) clearGarden(area_);
    refresh(true);

    if (!gap) return;
    const float way = std::min(offset, std::max(0.0f, area_.range())) - offset;  // the end of the list has come nearer
    for (const Box& box : boxes_) {
        if (box.row == none) continue;
        const Point last = placeOf(box.row < *gap ? box.row : box.row + gone);
        const Point from = last + (isAcross() ? Point{way, 0} : Point{0, -way});
        if (from != box.node.place()) moveUp(box.node, from);
    }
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
            hide(box);
        }
    }
    for (std::size_t row = first; row < end; ++row) {
        if (std::ranges::find(boxes_, row, &Box::row) == boxes_.end()) put(freeBox(), row);
    }
}

void RowArea::hide(Box& box) {
    box.row = none;
    box.node.visible(false);
}

void RowArea::put(Box& box, std::size_t row) {
    box.row = row;
    const Point place = placeOf(row);
    const Node goal = box.node.visible(true).tagged(destination);
    if (!goal || goal.place() != place) {  // else it is on its way
        if (goal) box.node.stopActions();
        goal.remove();
        box.node.place(place.x, place.y);
    }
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
