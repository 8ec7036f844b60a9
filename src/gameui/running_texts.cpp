/*
 * Both jobs are handed to the shared countdown and marquee; what is added here is the end of a
 * countdown and a fixed list of lines.
 */
#include "gameui/running_texts.h"
#include "gameui/parts/countdown.h"
#include "gameui/parts/marquee.h"

void startCountTime(const Node& label, std::int64_t until, std::string_view key, std::function<void()> over) {
    const auto atEnd = [label, over = std::move(over)] {
        // Stopping comes first: after `over` it would also clear a step that `over` has just set
        // on this label.
        stopCountTime(label);
        if (over) over();
    };
    if (secondsLeft(until, proxy<ServerClock>().second) == 0) return atEnd();
    countDown(label, {.end = [until] { return until; }, .key = std::string(key), .over = "", .atEnd = atEnd});
}

void stopCountTime(const Node& label) { label.onStep({}); }

void runMarquee(const Node& first, const Node& second, Texts entries, std::string_view key) {
    const auto lines = [entries = std::move(entries)] { return entries; };
    runLines({first, second}, {.lines = lines, .key = std::string(key), .runOut = 100});
}
