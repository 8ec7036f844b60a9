// A text that follows an end time, as long as it lives:
//
//     countDown(at("gBack/timeTxt"), {.end = [] { return sc::school().cd.next; }, .over = ""});
//     countDown(box.at("time"), {.end = fixedEnd(desk.cd.next)});
#pragma once
#include "gameui/node.h"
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

/// In place of the one before. Say it again when a reply has come: if that has brought the same past end, `atEnd` is
/// repeated after 1 second, then after twice the last pause, up to 30.
void countDown(const Node& label, CountdownSpec spec);
