// What the rules of events share.
#pragma once
#include "server/kit.h"

namespace server::activity {

/// An event of the veteran that has a section of the state to itself. The login leaves that out; it is filled when
/// the first of its requests comes.
class Event {
public:
    using Action = std::function<void(Player& player, const Spot& section)>;
    Event(Rules& rules, const Activity& activity, const char* section, Action fill);  // of type 0: it is not listed

    void tellsAll(const std::string& dates = "") const;  // answers "Info" with the section, the dates at that path
    void on(const char* word, Action rule) const;
    void onPlay(const char* word, Action rule) const;  // refused on the day that only shows its results

    // Only once it is filled.
    void onNewDay(Action rule) const;
    void hear(const std::string& deed, std::function<void(const Spot& section, Id count)> listener) const;
    void hasNews(std::function<bool(const Spot& section)> waits) const;                          // for its red dot
    void paysPlaces(std::function<Ranking(Player& player, const Spot& section)> ranking) const;  // by letter, see below
    void beginsAnewWith(Id event) const;  // its section is filled again; it does so with itself anyway

private:
    Spot isFilled(Player& player) const { return player.notes("activity.filled")[section_]; }

    Rules& rules_;
    Id id_;
    const char* section_;
    Action fill_;
};

std::string actionOf(Id event, const std::string& word);  // "huodong.hd290Yao"
void setNews(Player& player, Id event, bool hasNews);     // its red dot; nothing happens while it is not open

void refuseAfterEnd(Player& player, Id event);  // on the day that only shows its results
void startDay(Player& player, const Spot& countdown, const std::string& label);  // until midnight

Items things(Id kinds, Id first = 0);  // that events pay, one of each; the first two are the rare ones
Value prizeList(const Items& items);   // what a tool may bring, as its preview lists it

/// Who has a place when the event is over finds the prize of rankTiers in his mailbox.
void paysPlaces(Rules& rules, Id event, std::function<Ranking(Player& player)> ranking, Id title = 0);
void postPrize(Player& player, const std::string& event, Id place, Id title = 0);  // nothing for the place 0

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
/// The same for the steps of buyers, whose `leiji` has the `total` and the last `rwd`.
void claimRecharge(Player& player, const Spot& steps, const Spot& leiji);
bool isRechargeDue(const Spot& steps, const Spot& leiji);

Id amountToBuy(const Player& player);  // the `num` of the request; refuses an odd one
Spot takeOffer(const Spot& row);       // one less of a limited row; refuses when none is left
List exchangeRows();                   // things for points, of which each is worth a gold coin in the shop
void exchange(Player& player, const Spot& rows, const Spot& points);  // the row that the request names

}  // namespace server::activity
