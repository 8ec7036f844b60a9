/*
 * Shows whether an action is free or must be paid, and counts down to the next free one. draw()
 * gives countDown the end and the `look` that sets caption, price and time.
 */
#include "gameui/parts/free_button.h"
#include "gameui/parts/countdown.h"

static std::int64_t leftOf(const FreeButtonSpec& spec) {
    // With next() at 0 no time is left, so without an `isFree` of its own the button counts as
    // free.
    return spec.next() > 0 ? secondsLeft(spec.next(), proxy<ServerClock>().second) : 0;
}

static bool isFree(const FreeButtonSpec& spec) { return spec.isFree ? spec.isFree() : leftOf(spec) == 0; }

FreeButton::FreeButton(const Site& site, std::string_view path, FreeButtonSpec spec)
    : site_(site), button_(site.at(path)), spec_(std::move(spec)), drawing_(site, [this] { draw(); }) {
    // isFree is asked again at the tap, so `tap` gets the present state and not that of the last
    // drawing.
    if (spec_.tap) button_.onTap([this] { spec_.tap(isFree(spec_)); });
}

void FreeButton::draw() const {
    const auto look = [this](std::int64_t left) {
        const Node caption = spec_.caption.empty() ? button_ : site_.at(spec_.caption);
        caption.text(isFree(spec_) ? spec_.freeText : spec_.paidText);
        if (!spec_.price.empty()) site_.at(spec_.price).visible(!isFree(spec_));
        site_.at(spec_.time).visible(spec_.next() > 0 && left > 0);
    };
    const auto atEnd = [this] {
        // Where next() is 0 no free go was awaited, so its end is not reported.
        if (spec_.atEnd && spec_.next() > 0) spec_.atEnd();
    };
    countDown(site_.at(spec_.time), {.end = spec_.next,
                                     .text = [](const std::string& time) { return time + lang("activity.timefree"); },
                                     .over = "",
                                     .look = look,
                                     .atEnd = atEnd});
}
