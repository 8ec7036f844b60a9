#include "gameui/parts/free_button.h"

static std::int64_t leftOf(const FreeButtonSpec& spec) {
    return spec.next() > 0 ? secondsLeft(spec.next(), proxy<ServerClock>().second) : 0;
}

static bool isFree(const FreeButtonSpec& spec) { return spec.isFree ? spec.isFree() : leftOf(spec) == 0; }

static void draw(const Node& site, const Node& button, const FreeButtonSpec& spec) {
    const Node caption = spec.caption.empty() ? button : site.at(spec.caption);
    caption.text(isFree(spec) ? spec.freeText : spec.paidText);
    site.at(spec.time).visible(leftOf(spec) > 0);
}

static CountdownSpec countdownOf(const Node& site, const Node& button, const FreeButtonSpec& spec) {
    return {.end = spec.next,
            .text = [](const std::string& time) { return time + lang("activity.timefree"); },
            .over = "",
            .look = [=](std::int64_t) { draw(site, button, spec); },
            .atEnd =
                [spec] {
                    if (spec.atEnd && spec.next() > 0) spec.atEnd();
                }};
}

FreeButton::FreeButton(const Site& site, std::string_view path, FreeButtonSpec spec)
    : time_(site, spec.time, countdownOf(site, site.at(path), spec)) {
    if (spec.tap) site.at(path).onTap([spec = std::move(spec)] { spec.tap(isFree(spec)); });
}
