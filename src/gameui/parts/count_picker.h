// How many? A dialog with a slider or, for what has a price, with steps of one and ten; and the slider alone.
//
//   askCount({.thing = {1, item}, .last = owned, .done = use});
//   askCount({.thing = {1, item}, .price = priceOfOne, .done = buy});
//
// Layouts of one's own are `use common/countPicker title=… ok=…` and `use common/countBuyer`. Inside a screen stands a
// group with `use common/countSlider`: "Slider", and if there are any "minus" and "plus".
#pragma once
#include <optional>
#include "gameui/dialog.h"
#include "gameui/parts/part.h"
#include "gameui/price.h"
#include "gameui/things.h"

struct CountSliderSpec {
    std::int64_t first = 1, last = 1, start = 1;
    std::function<void(std::int64_t)> changed{};  // at every change by the player
};

class [[nodiscard]] CountSlider {
public:
    CountSlider(const Site& site, std::string_view group, CountSliderSpec spec);
    CountSlider(const CountSlider&) = delete;

    std::int64_t count() const { return spec_.first + slider_.value(); }
    void set(std::int64_t count) const;  // silently

private:
    void step(std::int64_t more) const;

    const CountSliderSpec spec_;
    const Slider slider_;
};

struct CountSpec {
    Reward thing{};                                   // icon, name and explanation; none with the id 0
    std::string picture{}, name{}, explain{};         // in place of the thing's
    std::int64_t first = 1, last = 0, start = 1;      // with a price a `last` of 0 is no upper bound
    Price price{};                                    // of one: shows the sum, with buttons in place of the slider
    std::function<std::string(std::int64_t)> line{};  // may carry colour codes; none: "数量：3/10"
    std::function<void(std::int64_t)> done{};
    std::string layout{};  // empty: "window.window5", with a price "window.window14"
};

/// Under a key of one's own: `package.view<CountPicker>(key)`, and `askCount(spec, key)`.
class CountPicker : public Dialog {
public:
    explicit CountPicker(CountSpec spec);

private:
    void drawThing() const;
    void set(std::int64_t count);
    void agree();

    const CountSpec spec_;
    std::int64_t count_ = 0, price_ = 0;  // as shown
    std::optional<CountSlider> slider_{};
};

/// With less than `first` on offer nothing opens.
void askCount(const CountSpec& spec);
void askCount(const CountSpec& spec, View<CountSpec> view);

/// Uses an item: one at once, or as many as the player says once he owns `askFrom` of them. See `useCount`.
struct UseSpec {
    Id item = 0;
    std::int64_t owned = 0, askFrom = 5, most = 100;
    std::function<void(std::int64_t)> use{};
};
void useSome(const UseSpec& spec);
