// A text that follows an end time. It needs one `text` node, and lives as long as that:
//
//     Countdown next_{*this, "gBack/timeTxt", {.end = [] { return sc::school().cd.next; }, .over = ""}};
//     Countdown(box, "time", {.end = fixedEnd(desk.cd.next)});  // in a row: it replaces the one before
#pragma once
#include "gameui/parts/part.h"
#include "gameui/parts/rules.h"
#include "sornmvc/text.h"

enum class TimeForm { hms, twoUnits, minutes };  // 26:03:09 · 2天3小时 · 04:59

struct CountdownSpec {
    std::function<std::optional<std::int64_t>()> end{};  // server second, always asked anew; none: the text stays
    std::string key{};                                   // of the text around the time; empty: the time alone
    std::function<std::string(const std::string& time)> text{};  // in place of a key
    std::string over = lang("activity.end");                     // the text at the end; empty: it stands at 00:00:00
    TimeForm form = TimeForm::hms;
    int extra = 1;                                  // seconds left = end - now + extra
    std::function<void(std::int64_t left)> look{};  // what changes besides the text: every second, also after the end
    std::function<void()> atEnd{};                  // once for an end second, and never inside a call of ours
    bool late = true;                               // `atEnd` also when it was over at opening
};

/// For an `end` that no reply moves.
inline auto fixedEnd(std::int64_t second) {
    return [second] { return second; };
}

class Countdown {
public:
    Countdown(const Site& site, std::string_view path, CountdownSpec spec);

    /// For when a reply has come. If that has brought the same past end again, `atEnd` is repeated: after 1 second,
    /// then after twice the last pause, up to 30. A new countdown on the same label counts as this, too.
    void refill() const;
    std::int64_t left() const;  // seconds

private:
    struct State;
    std::shared_ptr<State> state_;
};
