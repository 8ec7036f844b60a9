#include "gameui/parts/rules.h"
#include <algorithm>
#include "sornmvc/format.h"

// ---- times

std::int64_t secondsLeft(std::int64_t end, std::int64_t now, int extra) {
    return std::max<std::int64_t>(0, end - now + extra);
}

PickedEnd pickEnd(std::int64_t now, std::int64_t dayEnd, const std::optional<EventWindow>& window) {
    constexpr std::int64_t day = 86400;
    if (!window) return {dayEnd};
    if (window->displayEnd - now < day) return {window->displayEnd, true};
    return {std::min(dayEnd, window->end)};
}

std::string dateRange(std::int64_t start, std::int64_t end, DateForm form) {
    if (form == DateForm::hours) return timeFormatMDH(start) + "-" + timeFormatMDH(end);
    return (form == DateForm::days ? timeFormatMD(start) : timeFormatCN(start)) + "-" +
           (form == DateForm::years ? timeFormatCN(end) : timeFormatMD(end));
}

// ---- bars

double percent(double part, double whole, double whenZero) { return whole == 0 ? whenZero : part * 100 / whole; }

double barPercent(std::span<const Knot> knots, double value) {
    value = std::max(0.0, value);
    Knot from;
    for (const Knot& to : knots) {
        if (value < to.need)
            return from.percent + (to.percent - from.percent) * (value - from.need) / (to.need - from.need);
        from = to;
    }
    return value > from.need ? 100 : from.percent;
}

// ---- rewards

Claim claimState(Id id, Id lastClaimed, std::int64_t need, std::int64_t progress) {
    if (id <= lastClaimed) return Claim::claimed;
    if (progress < need) return Claim::locked;
    return id == lastClaimed + 1 ? Claim::ready : Claim::later;
}

TierHeading tierTitle(TierTitle title, Id first, Id last, Id badges) {
    const auto places = [](const std::string& which) { return TierHeading{.text = lang("crossyamen.rank", which)}; };
    const std::string numeral = getChineseNum(first);
    switch (title) {
        case TierTitle::badge:
            return {.badge = last <= badges ? last : 0};
        case TierTitle::words:
            return first <= badges ? places(numeral) : TierHeading();
        case TierTitle::numerals:
            if (first != last) return places(toText(first) + " ~ " + toText(last));
            return places(numeral.empty() ? toText(first) : numeral);
        case TierTitle::plain:
            return places(first == last ? toText(first) : toText(first) + "~" + toText(last));
    }
    return {};
}
