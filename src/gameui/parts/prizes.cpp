#include "gameui/parts/prizes.h"
#include "gameui/effects.h"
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

void restBeforeStart(const PanelUI& view, const wire::Shdinfo& event, std::initializer_list<std::string_view> buttons) {
    const bool hasBegun = event.sTime != 0;
    view.at("notBegun").visible(!hasBegun);
    if (hasBegun) return;
    for (const auto button : buttons) buttonClickEnabled(view.at(button), false);
}
