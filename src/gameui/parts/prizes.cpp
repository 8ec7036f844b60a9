/*
 * Puts prizes into words and rests or greys the buttons of an event by its dates. The checks are
 * registered with the view's `draws`, so they are made again with each redraw and follow dates
 * that arrive late.
 */
#include "gameui/parts/prizes.h"
#include "gameui/effects.h"
#include "sornmvc/keys.h"
#include "sornmvc/text.h"

std::string prizeName(const Reward& prize) { return getSomeByKindAndId(prize.kind, prize.id).name; }

std::string prizeText(const std::vector<Reward>& prizes) {
    std::string text;
    for (const Reward& prize : prizes) text += prizeName(prize) + "*" + toText(prize.count) + " ";
    return text;
}

GridSpec prizeGrid() { return {.perLine = 5, .cell = {115, 120}, .glows = true, .onlyTips = true, .apart = 135}; }

std::string eventDates(const wire::Shdinfo& event, DateForm form) {
    return lang("activity.datetips", dateRange(event.sTime, event.eTime, form));
}

void restUntil(PanelUI& view, std::function<bool()> hasBegun, Texts buttons) {
    view.draws([&view, hasBegun = std::move(hasBegun), buttons = std::move(buttons)] {
        const bool isOn = hasBegun();
        const Node notice = view.at("notBegun");
        // The notice itself is the memory: shown while resting or hidden while on means no change,
        // and the buttons are touched only when it flips.
        if (notice.visible() != isOn) return;  // told already
        notice.visible(!isOn);
        for (const auto& button : buttons) buttonClickEnabled(view.at(button), isOn);
    });
}

bool hasDates(const wire::Shdinfo& event) { return event.sTime != 0 || event.eTime != 0; }

void restOutOfTime(PanelUI& view, const wire::Shdinfo& event, const Texts& buttons) {
    // The event is captured by reference here and in greyAfterEnd, so it must outlive the view's
    // drawing.
    restUntil(
        view, [&event] { return hasDates(event); }, buttons);
    greyAfterEnd(view, event, buttons);
}

// An end of 0 is unknown and never greys. With an end of 500, second 500 still counts and 501 is
// grey.
void greyAfter(std::int64_t end, const Node& button) { button.grey(end != 0 && proxy<ServerClock>().second > end); }

void greyAfterEnd(PanelUI& view, const wire::Shdinfo& event, Texts buttons) {
    view.draws([&view, &event, buttons = std::move(buttons)] {
        if (view.at("notBegun").visible()) return;  // they rest
        for (const auto& button : buttons) greyAfter(event.eTime, view.at(button));
    });
}

Node unknownPrize(const Node& place) {
    const Node icon = thingIcon(place, {});
    icon.at("btn").touchable(false);
    return icon;
}
