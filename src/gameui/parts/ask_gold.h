// The question before gold is spent, with its box "not again today". It brings its own layout, window/window19.
//
//     askGold({.price = priceOfSearch, .text = lang("activity.mrabit"), .mark = dayMark(346), .go = search});
#pragma once
#include <optional>
#include "gameui/price.h"
#include "sornmvc/keys.h"

/// Where "not again today" is kept.
struct Mark {
    std::function<bool()> isSet{};            // none: the caller has looked
    std::function<void(bool ticked)> keep{};  // with OK, before `go`
    bool atEachTick = false;                  // not with OK, but whenever the box changes
    std::string label{};                      // beside the box, if it holds longer than today
};
Mark dayMark(Id event);                                    // on the device, for this player, until its midnight
Mark utcDayMark(std::string timeKey, std::string uidKey);  // the same under two keys, until midnight UTC

struct GoldQuestion {
    Price price{};
    std::string text{}, line{};  // what follows the price, or names it as "<1>"; a further line
    std::optional<Mark> mark{};  // none: no box
    std::function<void()> go{};  // once the dialog has gone
    Key view = "game.popup.Dialog";
};
/// With a mark that is set `go` runs at once. Whether the player has that much gold is the caller's business.
void askGold(GoldQuestion question);
