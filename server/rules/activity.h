// What the rules of events share.
#pragma once
#include "server/kit.h"

namespace server::activity {

/// What the places 1, 2, 3, 4 to 10 and 11 to 50 get, for a record with `rand` and `member`. The first also gets the
/// item of a title, if one is named.
List rankTiers(Id title = 0);
List unionTiers();  // the same with `mengzhu`, what the leader gets besides

/// An event of the veteran that has a section of the state to itself. The login leaves that out; it is filled when
/// the first of its requests comes, and at the latest when a round ends in which he has taken part: in the first one he
/// has anyway, later if he has paid.
class Event {
public:
    using Action = std::function<void(Player& player, const Spot& section)>;
    Event(Rules& rules, const Activity& activity, const char* section, Action fill);  // of type 0: it is not listed

    /// Answers "Info" with the section, the dates at that path. What the others have done meanwhile comes before.
    void tellsAll(const std::string& dates = "", const Action& meanwhile = {}) const;
    void on(const char* word, Action rule) const;
    void onPlay(const char* word, Action rule) const;  // refused on the day that only shows its results

    // Only once it is filled.
    void onNewDay(Action rule) const;
    void hear(const std::string& deed, std::function<void(const Spot& section, Id count)> listener) const;
    void hasNews(std::function<bool(const Spot& section)> waits) const;  // for its red dot
    /// By letter, see below.
    using Ranker = std::function<Ranking(Player& player, const Spot& section)>;
    void paysPlaces(const Ranker& players, const Ranker& unions = {}, const List& tiers = rankTiers()) const;
    /// What he has earned there and not fetched when the event is over comes by letter.
    void sendsOn(std::function<Items(const Spot& section)> unclaimed) const;
    /// The counts at these paths last over its rounds, but none grows beyond the most that he may hold.
    void keeps(const std::vector<std::string>& tools, Id most = 999999) const;
    void beginsAnewWith(Id event) const;  // its section is filled again; it does so with itself anyway
    Id id() const { return id_; }

private:
    Spot isFilled(Player& player) const { return player.notes("activity.filled")[section_]; }
    void begin(Player& player) const;  // fills it

    Rules& rules_;
    Id id_;
    const char* section_;
    Action fill_;
};

std::string actionOf(Id event, const std::string& word);  // "huodong.hd290Yao"
void setNews(Player& player, Id event, bool hasNews);     // its red dot; nothing happens while it is not open

bool hasEnded(Player& player, Id event);  // also when it isn't his, or makes way for another
void refuseAfterEnd(Player& player, Id event);
bool hasIcon(Player& player, Id event);   // of two that share one only the one whose turn it is
bool makesWay(Player& player, Id event);  // for the other of two, this round
void startDay(Player& player, const Spot& countdown, const std::string& label);  // until midnight

Items things(Id kinds, Id first = 0);  // that events pay, one of each; the first two are the rare ones
Value prizeList(const Items& items);   // what a tool may bring, as its preview lists it

/// Points that the long-time player has when he comes. He has taken part since yesterday, but only in the first round.
Id lead(Player& player, Id event, Id points);

/// Whoever has a place when the event is over finds what its screen promises in his mailbox, also for his union's.
using Ranker = std::function<Ranking(Player& player)>;
void paysPlaces(Rules& rules, Id event, const Ranker& players, const Ranker& unions = {},
                const List& tiers = rankTiers());
void postPrizes(Player& player, const std::string& event, Id place, Id unionsPlace = 0,
                const List& tiers = rankTiers());

/// Some beauties and some looks of the residence come only by an event: one after the other, with a letter.
void postRarity(Player& player, const std::string& title, const std::string& words, Items gifts = {});

/// What he has earned and can't fetch any more comes in one letter, whatever it was for.
void sendOn(Player& player, const Items& unclaimed);

/// At midnight: pays for the places of the day on which he was last here, and keeps them for the list of past days.
void endDay(Player& player, Id event, Id score, Id topScore);
Spot scoreOn(Player& player, Id event, Id midnight);  // his, in that list
List pastDays(Player& player, Id event, Id topScore);

Value ownAndUnionTiers(Id title = 0);  // `my` and `club`
Value dailyTiers(Id title = 0);        // `everyday` and `total`

/// Steps from 1 with `id`, `items`, and their needs under that name.
List steps(const std::vector<Id>& needs, const char* needName = "need");
/// Grants the one after `last`, which counts up. Refuses while it is not reached.
void claimStep(Player& player, const Spot& steps, const Spot& last, Id progress, const char* needName = "need");
Items unclaimedSteps(const Value& steps, Id last, Id progress, const char* needName = "need");
/// The same for the steps of buyers, whose `leiji` has the `total` and the last `rwd`.
void claimRecharge(Player& player, const Spot& steps, const Spot& leiji);
Items unclaimedRecharge(const Spot& steps, const Spot& leiji);
bool isRechargeDue(const Spot& steps, const Spot& leiji);

Id dayOf(const Player& player, Id event);  // from 1; after its end the last one
/// As the player's own `ranking` and `unionRanking`, but the others go on each day: `best` is what the first of them
/// has on the second one, when the long-time player comes, and `ours` what his union has without him.
Ranking ranking(Player& player, Id event, Id own, Id best, Id size = 20);
Ranking rankingOfDay(const Player& player, Id event, Id own, Id best);  // on the day that only shows results: nobody
Ranking unionRanking(Player& player, Id event, Id own, Id ours, Id best);
/// What he does while an event only shows its results counts no more: his score is that of its end.
Id scoreInTime(Player& player, Id event, Id score);
/// How long they have worked on since this was last asked, in whole hours.
Id hoursOfOthers(Player& player, Id event, bool beginsDaily = false);

Id amountToBuy(const Player& player);  // the `num` of the request; refuses an odd one
Spot takeOffer(const Spot& row);       // one less of a limited row; refuses when none is left
List exchangeRows();                   // things for points, of which each is worth a gold coin in the shop
/// The row that the request names.
void exchange(Player& player, const Spot& rows, const Spot& points, const std::string& lack = "积分不足");

}  // namespace server::activity
