#include "gameui/list.h"
#include <algorithm>
#include <cmath>
#include "engine/action.h"
#include "engine/last_look.h"
#include "gameui/early_tap.h"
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

/// The first row behind so many that have gone from there, for good or further down. None if something else has
/// happened.
static std::optional<std::size_t> gapBetween(const Words& before, const Words& now, std::size_t gone) {
    for (const auto& [row, words] : now) {
        const auto old = before.find(row), moved = before.find(row + gone);
        if (old == before.end() || old->second == words) continue;
        if (moved == before.end() || moved->second != words) return {};
        return row;
    }
    return now.empty() ? 0 : now.rbegin()->first + 1;
}

static constexpr double moving = 0.25;
static constexpr int destination = 2021;          // the tag of a node that stands where its row moves to
static constexpr std::string_view past = "past";  // the look of a row that has gone

/// It is on its way, however often it is drawn meanwhile.
static void arrive(const Node& box, const engine::Action& movement) {
    const engine::Action lasts = engine::inTurn({engine::wait(moving), engine::remove()});
    box.add(group()).name("", destination).place(box.place().x, box.place().y).run(lasts);
    box.run(movement);
}

/// Who has stood elsewhere glides from there, and with the last of them what comes into view. Others fade in.
template <class Boxes> static void glide(const Boxes& boxes, const std::map<std::size_t, Point>& starts) {
    Point lastShift;
    for (const auto& box : boxes)
        if (!starts.empty() && box.row == starts.rbegin()->first)
            lastShift = starts.rbegin()->second - box.node.place();
    for (const auto& box : boxes) {
        if (!box.node.visible() || box.node.tagged(destination)) continue;
        const auto start = starts.find(box.row);
        const bool isNew = start == starts.end(), isLast = !starts.empty() && box.row > starts.rbegin()->first;
        const Point home = box.node.place(), from = !isNew ? start->second : isLast ? home + lastShift : home;
        if (from != home) {
            arrive(box.node, engine::easeOut(2, engine::moveTo(moving, home)));
            box.node.place(from.x, from.y);
        } else if (isNew) {
            arrive(box.node.opacity(0), engine::fadeIn(moving));
        }
    }
}

// ---- the boxes

/// What is drawn so neither moves nor sounds: nobody has seen the box with the data that it had.
template <class Draw> static void drawUnseen(const Node& box, const Draw& draw) {
    const Node sheet = box.parent();
    Kept unseen = box.detach();
    draw();
    sheet.add(std::move(unseen));
}

/// Where so many rows have gone. Those behind them keep their boxes, so that a finger on one never means another row.
std::optional<std::size_t> RowArea::closeGap(std::size_t gone) {
    Words before, now;
    for (const Box& box : boxes_)
        if (box.row != none) before[box.row] = wordsOf(box.node);
    const Node spare = freeBox().node.visible(false);
    drawUnseen(spare, [&] {
        for (const auto& [row, words] : before) {
            if (row >= count_) break;
            fill_(spare, row);
            now[row] = wordsOf(spare);
        }
    });
    const auto gap = gapBetween(before, now, gone);
    for (Box& box : boxes_) {
        if (!gap || box.row == none || box.row < *gap) continue;
        if (box.row >= *gap + gone) {
            if (now[box.row - gone] == before[box.row]) box.row -= gone;
            continue;
        }
        box.row = none;
        const Node look = sheet_.add(engine::lastLook(std::exchange(box.node, {}))).order(-1).name(past);
        look.run(engine::inTurn({engine::fadeOut(moving), engine::remove()}));
        awaitNewTap(moving);
    }
    return gap;
}

/// Those behind rows that have gone move up.
void RowArea::show(std::size_t count, bool areSame) {
    const std::size_t gone = count < count_ ? count_ - count : count == count_ && !areSame ? 1 : 0;
    const float offset = area_.offset(), height = sheet_.size().h;
    const bool isKnown = count_ > 0;
    count_ = count;
    const auto gap = isKnown && gone > 0 ? closeGap(gone) : std::nullopt;

    const auto lines = static_cast<float>((count + perLine_ - 1) / perLine_);
    const float length = std::max(0.0f, lines * pitch() - area_.gap());
    const Size view = area_.size();
    sheet_.size(isAcross() ? Size{length, view.h} : Size{view.w, length});
    area_.gap(area_.gap());  // it looks at its rows again
    if (!isAcross()) clearGarden(area_);

    const float way = std::min(offset, std::max(0.0f, area_.range())) - offset;  // the end of the list has come nearer
    const Point shift = isAcross() ? Point{way, 0} : Point{0, sheet_.size().h - height - way};
    std::map<std::size_t, Point> starts;
    for (const Box& box : boxes_)
        if (box.row != none) starts[box.row] = box.node.place() + shift;
    for (const Node& look : sheet_.children())
        if (look.name() == past) look.place(look.place().x + shift.x, look.place().y + shift.y);
    refresh(true);
    if (gap) glide(boxes_, starts);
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
    const bool isOther = std::exchange(box.row, row) != row;
    const Point place = placeOf(row);
    const Node goal = box.node.visible(true).tagged(destination);
    if (!goal || goal.place() != place) {  // else it is on its way
        if (goal) box.node.stopActions().opacity(255);
        goal.remove();
        box.node.place(place.x, place.y);
    }
    if (isOther) drawUnseen(box.node, [&] { fill_(box.node, row); });
    else fill_(box.node, row);
}

RowArea::Box& RowArea::freeBox() {
    const auto free = std::ranges::find(boxes_, none, &Box::row);
    if (free != boxes_.end() && free->node) return *free;
    Box& box = free == boxes_.end() ? boxes_.emplace_back() : *free;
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
