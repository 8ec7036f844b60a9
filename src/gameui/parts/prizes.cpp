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

void restBeforeStart(PanelUI& view, const wire::Shdinfo& event, Texts buttons) {
    view.draws([&view, &event, buttons = std::move(buttons)] {
        const bool hasBegun = event.sTime != 0;
        const Node notice = view.at("notBegun");
        if (notice.visible() != hasBegun) return;  // told already
        notice.visible(!hasBegun);
        for (const auto& button : buttons) buttonClickEnabled(view.at(button), hasBegun);
    });
}

Node unknownPrize(const Node& parent) {
    const Node icon = thingIcon(parent, {});
    icon.at("btn").touchable(false);
    return icon;
}
