// What a rule works with: one player, while one of his requests is being answered.
#pragma once
#include "engine/random.h"
#include "server/spot.h"

namespace server {

class Book;

inline constexpr Id minute = 60, hour = 60 * minute, day = 24 * hour;
inline constexpr Id uidsAServer = 1000000;  // the second player of server 3 has the uid 3000002

/// Ends the request: nothing that it has changed counts, and the player reads the reason, if there is one.
[[noreturn]] void refuse(const std::string& reason, Id state = 0);
/// The same with an error code, for which the client may have advice. `pay` knows those of all things.
[[noreturn]] void refuseWithCode(Id code, const std::string& reason);
/// As `pay` does, where the screen has not told the price before.
[[noreturn]] void refuseForLackOf(Id item, Id price);

/// Row after row, and round again. Of none, like those of an empty table, an empty one.
template <class Rows> const auto& inTurn(const Rows& rows, Id number) {
    static const std::remove_cvref_t<decltype(*std::begin(rows))> none{};
    return std::empty(rows) ? none : *(std::begin(rows) + number % std::ssize(rows));
}

struct Ranking {
    List rows;   // the best first, the player among them if he has a score; each fits any record of a ranking
    Value mine;  // his own line; fits any record for it
    Id place;    // his, from 1; 0 without a score

    void tell(const Spot& list, const Spot& own) const;
};

class Player {
public:
    Player(Store& store, const Book& book, engine::Random& random) : store_(store), book_(book), random_(random) {}

    // The request.
    Value request;
    Id arg(std::string_view name) const { return request.whole(name); }  // 0 if it is not there
    std::string text(std::string_view name) const { return request.words(name); }
    Id state = 1;  // of the reply; with another one the changes count all the same

    // His state, and our notes on him, which may hold anything and never travel.
    Spot operator[](const std::string& path) const;  // "mail.mailList"
    Spot notes(const std::string& path) const;       // "FEATURE.what"
    Spot user() const { return (*this)["user.user"]; }
    bool isVeteran() const;

    // What he owns. Paying refuses when he has too little. What is granted floats up; what is given does not.
    Id owned(Id item, Id kind = 1) const;
    void pay(Id item, Id count) { pay({{item, count}}); }
    void pay(const Items& price);
    void grant(Id item, Id count) { grant({{item, count}}); }
    void grant(const Items& rewards);
    void give(const Items& rewards);
    bool hasAtHome(const Item& person) const;  // a servant or a wife: such a one sends a greeting in place of coming
    void post(const std::string& title, const std::string& words, const Items& gifts);  // a letter to his mailbox

    /// Tells those who listen, see Rules::hear. Actions, payments and gains are told without this.
    void did(const std::string& deed, Id count = 1);
    /// Answers another action as a part of this one.
    void perform(const std::string& action, const Value& values = {});

    // The clock, in seconds since 1970, and the dice.
    Id now() const;
    Id today() const;  // the midnight at which it began
    Id roll(Id least, Id most) { return random_.between(least, most); }
    bool chance(Id percent) { return roll(1, 100) <= percent; }
    template <class Rows> const auto& pick(const Rows& rows) { return inTurn(rows, roll(0, std::ssize(rows) - 1)); }

    // The world around him.
    Id switchOf(const std::string& name) const;
    void setSwitch(const std::string& name, const Value& value);
    Spot activity(Id id) const;                 // its entry in the list of open activities
    Spot round(Id activity) const;              // notes that are gone when it begins anew
    Value info(Id activity) const;              // the same, to fit the `info` of an activity's own record
    Value data(const std::string& name) const;  // from "data" in server/replies, with its placeholders filled
    Value card() const;                         // himself, in the form of a stranger
    Value whoIs(Id uid) const;                  // he, or a stranger
    Ranking ranking(Id myScore, Id topScore, Id size = 20) const;
    Ranking unionRanking(Id ourScore, Id topScore, Id size = 10) const;

private:
    Spot counterOf(Id item, Id kind) const;

    Store& store_;
    const Book& book_;
    engine::Random& random_;
};

/// What it is: something that is of use at home.
Item greetingFrom(const Item& person);

/// A made-up player, from 1 on and always the same; the first is the strongest. He fits any record of a player: uid,
/// id, name, sex, job, level, vip, exp, shili, ep, love, chenghao, clubid, clubname, bmap, mmap, smap, xuanyan.
Value stranger(Id number);
inline constexpr Id strangers = 9999;
Id scoreOf(Id number, Id topScore);  // his, in any ranking whose first has that
Id numberOf(Id uid);  // of the stranger who has it, here or abroad; nobody has one below 1 or above `strangers`
Value strangerWithUid(Id uid);
/// The rules know the strangers by the uids of the long-time player's server. Who lives elsewhere hears and says those
/// of his own, and the other way round. So a uid stands only in a field whose name ends with "id".
void exchangeStrangers(Json& part, Id one, Id other);
// Of the unions 1 to 12 the first stranger is the leader; those of the 13th belong to none, or to the veteran's.
inline constexpr Id unions = 12;
std::string unionName(Id number);  // from 13 to 24: those of other servers
Id unionMember(Id club, Id seat);  // the number of the stranger on that seat, from 0

}  // namespace server
