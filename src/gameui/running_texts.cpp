#include "gameui/running_texts.h"
#include <algorithm>
#include "gameui/parts/marquee.h"
#include "sornmvc/format.h"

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

void runMarquee(const Node& first, const Node& second, Texts entries, std::string_view key) {
    const auto lines = [entries = std::move(entries)] { return entries; };
    Marquee({first, second}, {.lines = lines, .key = std::string(key), .runOut = 100});
}
