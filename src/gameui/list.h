// Lists of any length: only the rows in view exist, and a row that leaves serves the next one that comes.
#pragma once
#include <algorithm>
#include <concepts>
#include <cstdint>
#include <deque>
#include "engine/list.h"
#include "gameui/build.h"
#include "sornmvc/handlers.h"

/// What does not depend on the data. Rows count from 0.
class RowArea {
public:
    RowArea(const RowArea&) = delete;
    Node boxOf(std::size_t row) const;  // empty while it is out of view
    void toRow(std::size_t row, double seconds = 0) const;
    engine::List area() const { return area_; }

protected:
    using Fill = std::function<void(const Node& box, std::size_t row)>;
    RowArea(const Node& area, std::string_view layout, Fill fill);
    /// All of them anew; the list stays where it was scrolled to. Are they about the same things as before?
    void show(std::size_t count, bool areSame);

    const Layout& layout_;
    Handlers events_{};  // of the rows

private:
    struct Box {
        Node node;
        std::size_t row = none;
    };
    static constexpr std::size_t none = -1;

    std::optional<std::size_t> closeGap(std::size_t gone);
    void refresh(bool anew = false);
    Box& freeBox();
    void put(Box& box, std::size_t row);
    static void hide(Box& box);
    bool isAcross() const;
    float pitch() const;  // from one line to the next
    Point placeOf(std::size_t row) const;

    const engine::List area_;
    const Node sheet_;  // its only row, as long as all of ours
    const std::string path_;
    const Fill fill_;
    std::deque<Box> boxes_{};
    Size cell_{};
    std::size_t count_ = 0, perLine_ = 1;
};

/// Its rows are made from a layout: as many side by side as fit. `fill` sets all that may differ between two rows.
template <class T> class [[nodiscard]] List : public RowArea {
public:
    /// The place is a panel or a node, the fill takes (box, data) or (box, data, row).
    template <class Place, class F> List(const Place& place, std::string_view path, std::string_view layout, F fill);

    void show(std::vector<T> data);
    const std::vector<T>& data() const { return data_; }

    /// An event of the rows. The listener gets the row's data and, if it wants, the ControlEvent.
    template <class F> void on(std::string_view event, F listener);

private:
    std::vector<T> data_{};
};

// How it works

template <class T> template <class Place, class F>
List<T>::List(const Place& place, std::string_view path, std::string_view layout, F fill)
    : RowArea(place.at(path), layout, [this, fill = std::move(fill)](const Node& box, std::size_t row) {
          if constexpr (std::is_invocable_v<const F&, const Node&, const T&>) fill(box, data_[row]);
          else fill(box, data_[row], row);
      }) {}

/// Whether two rows are about one thing, as far as their data tells.
template <class T> bool isSameThing(const T& one, const T& other) {
    if constexpr (std::equality_comparable<T>) return one == other;
    else if constexpr (requires { std::int64_t{one.id}; }) return one.id != 0 && one.id == other.id;
    else return false;
}

template <class T> void List<T>::show(std::vector<T> data) {
    const bool areSame = std::ranges::equal(data_, data, isSameThing<T>);
    data_ = std::move(data);
    RowArea::show(data_.size(), areSame);
}

template <class T> template <class F> void List<T>::on(std::string_view event, F listener) {
    checkEvent({&layout_}, event);
    events_.add<std::size_t, ControlEvent>(event,
                                           [this, listener = std::move(listener)](std::size_t row, const auto& raised) {
                                               const T data = data_[row];  // the listener may refill the list
                                               if constexpr (std::is_invocable_v<const F&, const T&>) listener(data);
                                               else listener(data, raised);
                                           });
}
