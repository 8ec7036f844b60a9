// What the games of chance have in common: prizes that glow when they are rare, and the lines that tell of them.
#pragma once
#include "gameui/dialog.h"
#include "gameui/icons.h"
#include "gameui/parts/rules.h"

/// Of any record with a `tip` that is a thing, or has one as its `items`.
template <class Record> Reward prizeOf(const Record& record);
template <class Record> std::vector<Reward> prizesOf(const std::vector<Record>& records);

std::string prizeName(const Reward& prize);
std::string prizeText(const std::vector<Reward>& prizes);  // "银两*2 胭脂*1 "
GridSpec prizeGrid();                                      // five to a line

std::string eventDates(const wire::Shdinfo& event, DateForm form = DateForm::firstYear);  // "活动时间：…"
/// Until then the layout's `use common/notBegun` says so, and these buttons rest.
void restUntil(PanelUI& view, std::function<bool()> hasBegun, Texts buttons);
/// Until the server tells its dates, and after the end.
void restOutOfTime(PanelUI& view, const wire::Shdinfo& event, const Texts& buttons);
void greyAfter(std::int64_t end, const Node& button);                         // a tap still tells why
void greyAfterEnd(PanelUI& view, const wire::Shdinfo& event, Texts buttons);  // besides `restUntil`
bool hasDates(const wire::Shdinfo& event);  // one of them is enough: not every server tells the start
Node unknownPrize(const Node& place);       // a question mark, where the server has not told what there is to win

// How it works

template <class Record> Reward prizeOf(const Record& record) {
    if constexpr (requires { record.items; })
        return {record.items.kind, record.items.id, record.items.count, record.tip};
    else return {record.kind, record.id, record.count, record.tip};
}

template <class Record> std::vector<Reward> prizesOf(const std::vector<Record>& records) {
    std::vector<Reward> prizes;
    for (const Record& record : records) prizes.push_back(prizeOf(record));
    return prizes;
}
