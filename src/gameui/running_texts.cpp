#include "gameui/running_texts.h"
#include <algorithm>
#include "engine/action.h"
#include "sornmvc/format.h"
#include "sornmvc/process.h"

void startCountTime(const Node& label, std::int64_t until, std::string_view key, std::function<void()> over) {
    auto update = [=, key = std::string(key), shown = std::int64_t(0)]() mutable {
        const std::int64_t left = std::max<std::int64_t>(0, until - proxy<ServerClock>().second + 1);
        if (left == 0) {
            stopCountTime(label);
            if (over) over();
        } else if (left != std::exchange(shown, left)) {
            label.text(lang(key, timeFormatNumber(static_cast<double>(left))));
        }
        return left > 0;
    };
    if (update()) label.onStep(update);
}

void stopCountTime(const Node& label) { label.onStep({}); }

namespace {

struct Marquee {
    Texts entries;
    std::string key;
    Node last{};  // the label that got its text last

    std::string next() const {
        auto& store = process().store;
        auto place = static_cast<std::size_t>(std::max<std::int64_t>(1, store.number(key)));  // from 1
        if (place > entries.size()) place = 1;
        if (entries.empty()) return {};
        store.set(key, place + 1);
        return entries[place - 1];
    }
};

}  // namespace

/// Behind the last label, and on to the left until it is out of sight.
static void run(const Node& label, const std::shared_ptr<Marquee>& marquee) {
    constexpr float speed = 100, gap = 50;  // units a second, units
    const float way = label.place().x + label.size().w + 2 * gap;
    label.run(engine::inTurn({engine::moveBy(way / speed, {-way, 0}), engine::call([=] {
                                  const Node last = std::exchange(marquee->last, label);
                                  label.text(marquee->next());
                                  label.place(last.place().x + last.size().w + gap, label.place().y);
                                  run(label, marquee);
                              })}));
}

void runMarquee(const Node& first, const Node& second, Texts entries, std::string_view key) {
    const auto marquee = std::make_shared<Marquee>(Marquee{std::move(entries), std::string(key), second});
    for (const Node& label : {first, second}) label.stopActions().anchor(0, 0.5f).text(marquee->next());
    first.place(0, first.place().y);
    second.place(first.size().w + 50, second.place().y);
    run(first, marquee);
    run(second, marquee);
}
