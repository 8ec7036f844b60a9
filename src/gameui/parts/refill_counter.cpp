/*
 * Shows a stock with its action button while there is some, and a time with the restoring button
 * once it is empty. draw() copies the stock into shown_, and a step handler on the text compares
 * the stock with that copy and draws again only when they differ.
 */
#include "gameui/parts/refill_counter.h"
#include "gameui/parts/countdown.h"
#include "sornmvc/format.h"

static Node wanted(const Site& site, const std::string& path) { return path.empty() ? Node() : site.at(path); }

RefillCounter::RefillCounter(const Site& site, RefillSpec spec)
    : spec_(std::move(spec)),
      act_(wanted(site, spec_.act)),
      restore_(wanted(site, spec_.refill)),
      text_(site.at(spec_.text)),
      drawing_(site, [this] { draw(); }) {
    text_.add(group()).onStep([this] {
        const Stock now = spec_.stock();
        if (now.num != shown_.num || now.max != shown_.max || now.next != shown_.next) draw();
    });
}

/// A fast finger still means the action whose place this button has taken.
static void restBriefly(const Node& button) {
    constexpr double resting = 0.5;  // seconds
    button.touchable(false).after(resting, [button] { button.touchable(true); });
}

void RefillCounter::draw() {
    shown_ = spec_.stock();
    const bool hasSome = shown_.num > 0;
    // Asked before the next line hides the action, since after it the change from some to none
    // could no longer be seen.
    if (!hasSome && act_.visible()) restBriefly(restore_);
    act_.visible(hasSome);
    restore_.visible(!hasSome);
    const auto end = [this] { return shown_.num > 0 ? std::nullopt : std::optional(shown_.next); };
    countDown(text_, {.end = end, .key = spec_.timeKey, .over = ""});
    if (!hasSome) return;
    text_.text(spec_.key.empty() ? outOf(shown_.num, shown_.max) : lang(spec_.key, shown_.num, shown_.max));
}
