/*
 * Lays rows one behind the other in a scrolling face and keeps what the player sees in place when
 * rows come or go above it. Rows enter through joined and leave through left; both correct the
 * offset and then lay the rows from the changed one on. Scrolling marks rows far outside the view
 * as away. The List methods only look up the face and pass calls on; on a node without one they do
 * nothing or give an empty result.
 */
#include "engine/list.h"
#include <algorithm>
#include <limits>
#include "engine/scroll_face.h"

namespace engine {

/// Rows one after the other. The content has no size of its own: it begins at the start, so that a new row at the end
/// moves nobody.
class ListFace : public ScrollFace {
public:
    ListFace(Way way, float gap) : ScrollFace(way), gap_(gap) {}

    void gap(float gap) {
        gap_ = gap;
        lay(0);
    }
    float gap() const { return gap_; }
    Node insert(std::size_t position, Kept row) {
        // Tells joined where the row goes, since adding to the content carries no position. It is
        // reset at once, so that a row added in another way goes to the end.
        place_ = position;
        const Node added = content().add(std::move(row));
        place_ = atEnd;
        return added;
    }
    void joined(const Node& row) override {
        const std::size_t position = std::min(place_, rows_.size());
        // Asked before the row is inserted, while the starts are still the old ones. With rows of
        // 40 and a gap of 10 at offset 50, a new row at position 1 meets a start of 50, so the
        // view shifts by its extent and gap. The offset may be below 0 when pulled past the start;
        // it then counts as 0.
        const bool isBefore = position < rows_.size() && startOf(position) <= std::max(0.0f, offset());
        rows_.insert(rows_.begin() + static_cast<std::ptrdiff_t>(position), {row});
        if (isBefore) shift(extentOf(row) + gap_);
        lay(position);
    }
    void left(const Node& row) override {
        const auto found = std::ranges::find(rows_, row, &Row::node);
        if (found == rows_.end()) return;
        // The node may live on elsewhere, where nobody would take this mark off again.
        Scene::item(row)->away = false;
        const float extent = found->extent + gap_;
        // Uses the extent from the last laying, as that is the room the row took up.
        if (found->start + extent <= offset()) shift(-extent);
        lay(static_cast<std::size_t>(rows_.erase(found) - rows_.begin()));
    }
    void clearRows() {
        // The list is emptied first, so left finds none of these rows and neither changes the
        // vector during the loop nor lays the rest each time.
        for (const Row& row : std::exchange(rows_, {})) row.node.remove();
        lay(0);
    }
    std::vector<Node> rows() const {
        std::vector<Node> nodes;
        for (const Row& row : rows_) nodes.push_back(row.node);
        return nodes;
    }
    float startOf(std::size_t position) const { return position < rows_.size() ? rows_[position].start : 0; }

protected:
    /// A long list costs no more than what can be seen of it. Rows may reach a little beyond their place.
    void scrolled() override {
        constexpr float slack = 50;
        for (Row& row : rows_) {
            // At offset 1000 with a view of 300, rows that start beyond 1350 or end before 950 are
            // away.
            const float start = row.start - offset();
            const bool isAway = start > view() + slack || start + row.extent < -slack;
            if (std::exchange(row.isAway, isAway) == isAway) continue;
            if (Item* item = Scene::item(row.node)) item->away = isAway;
        }
    }

private:
    struct Row {
        Node node;
        float start = 0, extent = 0;
        bool isAway = false;
    };

    float extentOf(const Node& row) const { return isDown() ? row.size().h : row.size().w; }

    /// Places the rows from this one on.
    void lay(std::size_t first) {
        // Relies on the start and extent of the row before, so everything ahead of the first must
        // be laid already.
        float start = first == 0 ? 0 : rows_[first - 1].start + rows_[first - 1].extent + gap_;
        for (std::size_t i = first; i < rows_.size(); ++i) {
            rows_[i].start = start;
            rows_[i].extent = extentOf(rows_[i].node);
            put(rows_[i]);
            start += rows_[i].extent + gap_;
        }
        // The last row has no gap behind it: two of 40 with a gap of 10 are 90 long.
        length(rows_.empty() ? 0 : start - gap_);
    }
    void put(const Row& row) const {
        const Size size = row.node.size(), view = item().size;
        // The content hangs down from 0, as y goes up: a row of height 40 that starts at 50 has
        // its lower edge at -90. Across the way, rows are centred in the view.
        const Point corner =
            isDown() ? Point{(view.w - size.w) / 2, -row.start - size.h} : Point{row.start, -(view.h + size.h) / 2};
        // A node is placed by its anchor, so the corner is moved by the anchor's share of the
        // size.
        const Point anchor = Scene::item(row.node) ? Scene::item(row.node)->anchor : Point();
        row.node.place(corner.x + size.w * anchor.x, corner.y + size.h * anchor.y);
    }

    static constexpr std::size_t atEnd = std::numeric_limits<std::size_t>::max();

    float gap_;
    std::vector<Row> rows_;
    std::size_t place_ = atEnd;  // of the next row
};

bool List::fits(const Node& node) { return Scene::face<ListFace>(node); }

// Gives the list back in either case, so that calls can be chained.
template <class Change> static List change(const List& list, Change&& change) {
    if (auto* face = Scene::face<ListFace>(list)) change(*face);
    return list;
}

List List::gap(float gap) const {
    return change(*this, [&](ListFace& face) { face.gap(gap); });
}
float List::gap() const {
    const auto* face = Scene::face<ListFace>(*this);
    return face ? face->gap() : 0;
}
// Larger than any list; joined cuts it down to the number of rows.
Node List::append(Kept row) const { return insert(std::numeric_limits<int>::max(), std::move(row)); }
Node List::insert(int position, Kept row) const {
    auto* face = Scene::face<ListFace>(*this);
    return face ? face->insert(static_cast<std::size_t>(std::max(0, position)), std::move(row)) : Node();
}
List List::removeRow(int position) const {
    // A copy, so the removal can change the face's own rows meanwhile.
    const auto all = rows();
    if (position >= 0 && static_cast<std::size_t>(position) < all.size())
        all[static_cast<std::size_t>(position)].remove();
    return *this;
}
List List::clearRows() const {
    return change(*this, [](ListFace& face) { face.clearRows(); });
}
std::vector<Node> List::rows() const {
    const auto* face = Scene::face<ListFace>(*this);
    return face ? face->rows() : std::vector<Node>();
}
List List::toRow(int position, double seconds) const {
    return change(*this, [&](ListFace& face) {
        // A position below 0 counts as the first row; one behind the last row has the start 0 and
        // leads to the beginning.
        face.to(face.startOf(static_cast<std::size_t>(std::max(0, position))), seconds);
    });
}

Make list(Size size, Way way, float gap) { return Make(std::make_unique<ListFace>(way, gap), size); }

}  // namespace engine
