// What the rules of events share.
#pragma once
#include "server/kit.h"

namespace server::activity {

std::string actionOf(Id event, const std::string& word);  // "huodong.hd290Yao"
void setNews(Player& player, Id event, bool hasNews);     // its red dot; nothing happens while it is not open

void refuseAfterEnd(Player& player, Id event);  // on the day that only shows its results
void startDay(Player& player, const Spot& countdown, const std::string& label);  // until midnight

Items things(Id kinds, Id first = 0);  // that events pay, one of each; the first two are the rare ones
Value prizeList(const Items& items);   // what a tool may bring, as its preview lists it

/// What the places 1, 2, 3, 4 to 10 and 11 to 50 get, for a record with `rand` and `member`. The first also gets the
/// item of a title, if one is named.
List rankTiers(Id title = 0);
List unionTiers();         // the same with `mengzhu`
Value ownAndUnionTiers();  // `my` and `club`
Value dailyTiers();        // `everyday` and `total`

/// Steps from 1 with `id`, `items`, and their needs under that name.
List steps(const std::vector<Id>& needs, const char* needName = "need");
/// Grants the one after `last`, which counts up. Refuses while it is not reached.
void claimStep(Player& player, const Spot& steps, const Spot& last, Id progress, const char* needName = "need");

Id amountToBuy(const Player& player);  // the `num` of the request; refuses an odd one
Spot takeOffer(const Spot& row);       // one less of a limited row; refuses when none is left
List exchangeRows();                   // things for points
void exchange(Player& player, const Spot& rows, const Spot& points);  // the row that the request names

/// The section of one of the eight boss festivals. From the first call on it has its story, shop, exchange, tiers and
/// steps for buyers; "buy", "exchange", "paihang" and "getRwd" are answered here. Bought tools lie in its `bag`.
Spot festival(Player& player, Id event);

}  // namespace server::activity
