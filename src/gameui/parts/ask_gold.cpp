/*
 * Asks the player before gold is spent, unless a mark is already set. askGold looks at the mark
 * first; if it is not set, askAt gets a function that opens the dialog. Confirming there keeps the
 * mark where that is still to be done, closes the dialog and then runs the action. A mark is a
 * pair of functions over the process store, one that looks and one that writes, so the dialog need
 * not know how long it lasts.
 */
#include "gameui/parts/ask_gold.h"
#include "gameui/dialog.h"
#include "gameui/parts/part.h"
#include "gameui/parts/prizes.h"
#include "sc/player.h"
#include "sornmvc/process.h"
#include "sornmvc/text.h"

/// Some texts leave a gap for the price. It stands in a line of its own here, so only what follows the gap is shown.
static std::string worded(const std::string& text, std::int64_t price) {
    constexpr std::string_view gap = "    ", name = "<1>";
    // The last gap counts: "Pay    to go on" becomes "to go on". Without a gap, <1> is replaced by
    // the price in words, and a text with neither stays as it is.
    if (const auto place = text.rfind(gap); place != text.npos) return text.substr(place + gap.size());
    const auto place = text.find(name);
    if (place == text.npos) return text;
    constexpr Id gold = 1;
    return std::string(text).replace(place, name.size(), lang("bag.has", prizeName({.id = gold}), price));
}

static Id player() { return sc::user().user.uid; }

Mark dayMark(Id event) {
    // Built anew at each call, so that the mark belongs to whoever is the player then.
    const auto key = [event] { return "dialogTime" + toText(event) + toText(player()); };
    const auto dayOf = [](std::int64_t second) { return process().loop.clock().format("%Y%m%d", second); };
    return {.isSet =
                [=] {
                    const std::int64_t marked = process().store.number(key());
                    return marked > 0 && dayOf(marked) == dayOf(proxy<ServerClock>().second);
                },
            .keep =
                [=](bool ticked) {
                    // Taking the tick away writes nothing, so an earlier mark of the same day
                    // stays.
                    if (ticked) process().store.set(key(), proxy<ServerClock>().second);
                }};
}

Mark utcDayMark(std::string timeKey, std::string uidKey) {
    // Rounds up: the seconds 1 to 86400 are day 1, and 86401 begins day 2.
    const auto dayOf = [](std::int64_t second) { return (second + 86399) / 86400; };
    return {.isSet =
                [=] {
                    const auto& store = process().store;
                    // Players share this one pair of keys. A tick by another player replaces the
                    // mark, and the first one is asked again.
                    return store.number(uidKey) == player() &&
                           dayOf(store.number(timeKey)) == dayOf(process().loop.clock().second());
                },
            .keep =
                [=](bool ticked) {
                    if (!ticked) return;
                    process().store.set(timeKey, process().loop.clock().second());
                    process().store.set(uidKey, player());
                }};
}

namespace {

class GoldDialog : public Dialog {
public:
    GoldDialog(GoldQuestion question, std::int64_t price, std::function<void()> go)
        : Dialog("window.window19"), question_(std::move(question)), go_(std::move(go)) {
        draws([this] {
            find("userGold").text(toText(sc::user().user.cash));
            find("cashImg").grey(sc::user().user.cash == 0);
        });
        find("goldTxt").text("*" + toText(price));
        if (!question_.text.empty()) find("Text_6").text(worded(question_.text, price));
        if (!question_.line.empty()) find("Text_7").text(question_.line);
        box_.visible(question_.mark.has_value());
        if (question_.mark && !question_.mark->label.empty()) box_.at("boxText").text(question_.mark->label);
        // Such a mark is kept at each change of the box, even if the player never confirms; agree
        // then leaves it alone.
        if (question_.mark && question_.mark->atEachTick) box_.onChange(question_.mark->keep);
        on("confirm", [this] { agree(); });
    }

private:
    void agree() {
        if (question_.mark && !question_.mark->atEachTick) question_.mark->keep(box_.checked());
        PanelUI::close();
        go_();
    }

    const GoldQuestion question_;
    const std::function<void()> go_;
    const CheckBox box_ = find("CheckBox1").as<CheckBox>();
};

}  // namespace

void askGold(GoldQuestion question) {
    // A settled question goes straight to the action and does not pass through askAt.
    const bool isSettled = question.mark && question.mark->isSet && question.mark->isSet();
    if (isSettled) return question.go ? question.go() : void();
    // Holds its own copy of the question, so it does not depend on the argument of this call.
    const auto ask = [question](std::int64_t price, const std::function<void()>& agree) {
        showPart<GoldDialog>(question.view, question, price, agree);
    };
    askAt(question.price, ask, question.go);
}
