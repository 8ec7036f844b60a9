// Marriages with the children of made-up families. They answer a proposal after a minute: those with an even id say no,
// and if it ends in 9 they let it run out.
#include "conf/child.h"
#include "server/rules/children.h"
#include "server/rules/prizes.h"

namespace server::marry {

using child::children, child::inState;
namespace State = child::State;

// `families` bounds the roll for a family. `freshPrice` is both what a new list costs in gold and
// the price shown with the list as `rpay`.
constexpr Id freshPrice = 100, families = 30;

// Builds a bride or groom out of the family's card and a number. The number goes into the id, the
// name and the attributes, so different numbers tell the children of one family apart.
static Value childOf(const Value& family, Id number, Id sex, Id honor) {
    // In bytes: a name of four characters begins with a double surname.
    const std::size_t surname = family.words("name").size() > 9 ? 6 : 3;
    // `sonuid` holds the number alone, so two families can have children with the same `sonuid`.
    // The attributes start from honor and add a spread below 300: honor 4 and number 21 give 1520
    // + 777 % 300 = 1697.
    return {{"fuid", family["uid"]},
            {"fname", family["name"]},
            {"sonuid", 100 + number},
            {"sname", family.words("name").substr(0, surname) + child::nameFor(number, sex)},
            {"sex", sex},
            {"honor", honor},
            {"ep", child::attributes(honor * 380 + number * 37 % 300)}};
}

// Sexes are 1 and 2, so 3 minus one gives the other. Sex and honor are set as `marryFrom` demands
// them, so a match made here can pass its test for this child.
static Value matchFor(Player& player, const Spot& own, const Value& family) {
    return childOf(family, player.roll(1, 800), 3 - own["sex"], own["honor"]);
}

// Takes the name of the field because requests carry the child under different ones: "mysid", "id"
// or "sid".
static Spot freeChild(Player& player, const char* field) {
    return inState(player, player.arg(field), State::loser, State::loser);
}

// Way 1 costs gold according to honor, and any other value costs the item for that honor.
// `withdraw` works out the refund with this same function, so a change here also changes what is
// given back for proposals still open.
static Item priceOf(const Spot& own, Id way) {
    const auto& honor = conf().adult[own["honor"]];
    return way == 1 ? Item{gold, honor.zhaoqin} : Item{honor.itemid};
}

// Writes the marriage but checks and charges nothing; that is up to the caller. With `State::ok`
// the wedding still waits for `celebrate`, with `State::huen` it counts as celebrated. Honor 4
// brings kinship of 240 and 180.
static void wed(const Spot& own, const Value& spouse, Id second, Id state) {
    own.update({{"state", state}, {"sptime", second}, {"myqjadd", own["honor"] * 60}, {"fqjadd", own["honor"] * 45}});
    own["spouse"] = spouse;
}

/// The spouse's, and the kinship of both families in four parts as equal as can be.
Value broughtBy(const Spot& couple) {
    // Needs a couple that has been through `wed`, which writes the spouse and both kinship sums
    // read here.
    Value brought;
    // Raising the sum by one before each next division spreads the remainder without losing a
    // point. Honor 5 gives 300 + 225 = 525, split into 131, 131, 131 and 132.
    for (Id kinship = couple["myqjadd"] + couple["fqjadd"]; const char* kind : {"e1", "e2", "e3", "e4"})
        brought = brought.with({{kind, couple["spouse.ep"][kind] + kinship++ / 4}});
    return brought;
}

/// Tells of all weddings that the player has not seen.
static void celebrate(Player& player) {
    // Gathers one entry for each wedding, so that several of them reach the player in a single
    // message.
    List weddings;
    for (const Spot& own : children(player).rows()) {
        // `State::ok` marks a wedding that nobody has celebrated yet.
        if (own["state"] != Id{State::ok}) continue;
        Items gifts{{silver, own["honor"] * 10000}, {73, 1}};
        gifts.add(prizes::findAt(player, "联姻", 20));
        player.give(gifts);
        // This step is what keeps the gifts, the attributes and the friend's count from being
        // given again at the next call.
        own["state"] = Id{State::huen};
        child::strengthen(player, broughtBy(own));
        // The count rises only if the spouse's family is in the player's list; otherwise there is
        // no row to write to.
        if (const Spot relative = player["friends.qjlist"].find("uid", own["spouse.fuid"])) relative["num2"] += 1;
        player.did("married");
        weddings.push_back({{"sid", own["id"]}, {"items", gifts.value()}});
    }
    if (!weddings.empty()) player["son.win.jiehun"].tell(weddings);
}

// Finds the offer by family and child together, since `sonuid` alone can occur in several
// families. The function ends in `refuse` without a value, so `refuse` must not return.
static Spot askedOffer(Player& player, const Spot& list) {
    for (const Spot& offer : list.rows())
        if (offer["fuid"] == player.arg("uid") && offer["sonuid"] == player.arg("sid")) return offer;
    refuse("这门亲事已经另许他人");
}

// Serves the matchmaker's list and the suitors' list alike. The checks come before the payment,
// and the offer is removed after `wed` has taken the spouse from it. `celebrate` then turns the
// new `State::ok` into `State::huen` within the same request.
static void marryFrom(Player& player, const Spot& list) {
    const Spot own = freeChild(player, "mysid"), offer = askedOffer(player, list);
    if (offer["sex"] == Id(own["sex"]) || offer["honor"] != Id(own["honor"])) refuse("门不当，户不对");
    player.pay({priceOf(own, player.arg("type"))});
    wed(own, offer.value(), player.now(), State::ok);
    offer.remove();
    celebrate(player);
}

// ---- the matchmaker

static void findCandidates(Player& player, const Spot& own) {
    // Goes up by one family and one number at a time, so the four come from different families.
    // Rolls of 5 and 40 give families 5 to 8 with the numbers 41 to 44.
    List candidates;
    for (Id family = player.roll(1, families), number = player.roll(1, 800); candidates.size() < 4; ++family)
        candidates.push_back(childOf(stranger(family), ++number, 3 - own["sex"], own["honor"]));
    player["son.cList"] = {{"rpay", freshPrice}, {"list", candidates}};
    // The countdown lies inside `son.cList`, so it is started after the list has been written.
    player["son.cList.otime"].start(hour, "zhaoqin");
    // `showCandidates` compares this note with the child asked for, and `findOthers` learns from
    // it whom to search for when the hour is over.
    player.notes("marry.seeker") = own["id"];
}

/// They stay for an hour.
static void findOthers(Player& player, const Spot&) {
    // If the child is gone or no longer free, no list is made and no new countdown starts, which
    // ends the hourly renewal.
    const Spot own = children(player).row(player.notes("marry.seeker"));
    if (own && own["state"] == Id{State::loser}) findCandidates(player, own);
}

// Asking again for the same child within the hour sends the list as it stands. Another child or a
// countdown that has run out leads to a new search without a fee.
static void showCandidates(Player& player) {
    const bool areKnown = player.notes("marry.seeker") == player.arg("id") && player["son.cList.otime"].left();
    if (areKnown) player["son.cList"].send();
    else findCandidates(player, freeChild(player, "id"));
}

// ---- proposals

static void propose(Player& player) {
    const Spot own = freeChild(player, "sid");
    const std::string typed = player.text("uid");
    const Id uid = player.arg("uid");
    // An empty text or "0" leaves the proposal open to whichever family is drawn later. Other text
    // must lead to a family with exactly that uid, and the text is looked at too so that words
    // read as the number 0 do not pass for an open proposal.
    if ((uid != 0 || (!typed.empty() && typed != "0")) && strangerWithUid(uid).whole("uid") != uid)
        refuse("没有这位大人");
    const Item price = priceOf(own, player.arg("type"));
    player.pay({price});
    // `tqitem` keeps the way of paying, from which `withdraw` works out the refund.
    own.update({{"state", Id{State::request}}, {"tquid", uid}, {"tqitem", player.arg("type")}});
    // Holds just the family for now; `wed` puts the whole spouse in its place if the answer is
    // yes.
    if (uid) own["spouse"] = {{"fuid", uid}, {"fname", strangerWithUid(uid)["name"]}};
    own["tqcd"].start(minute, "tiqintime");
}

static void answerProposals(Player& player, const Spot&) {
    for (const Spot& own : children(player).rows()) {
        // Goes through the children because the timer's handler does not look at which one it rang
        // for. Proposals whose own minute is still running are left for later.
        if (own["state"] != Id{State::request} || own["tqcd"].left()) continue;
        const Id uid = own["tquid"];
        const Value family = uid ? strangerWithUid(uid) : stranger(player.roll(1, families));
        // Uid 109 runs out, 108 is turned down and 107 is accepted. An open proposal has uid 0,
        // which fails both tests and so ends in a wedding that waits for `celebrate`.
        if (uid % 10 == 9) own["state"] = Id{State::timeout};
        else if (uid && uid % 2 == 0) own["state"] = Id{State::pass};
        else wed(own, matchFor(player, own, family), player.now(), State::ok);
    }
}

/// Whoever has a child of age and no other suitors hears of one in the morning.
static void sendSuitor(Player& player) {
    if (player["son.qList"]) return;
    for (const Spot& own : children(player).rows()) {
        if (own["state"] != Id{State::loser}) continue;
        // Takes the first free child and stops there, so that a sibling further down does not
        // replace the suitor just written.
        player["son.qList"] = List{matchFor(player, own, stranger(player.roll(1, families)))};
        return;
    }
}

static void withdraw(Player& player) {
    const Spot own = inState(player, player.arg("id"), State::request, State::timeout);
    const Item price = priceOf(own, own["tqitem"]);
    player.give({price});
    player["son.win.backitem"].tell(valueOf(price));
    // Clearing `tquid` and the countdown along with the state leaves the child free for a new
    // proposal.
    own.update({{"state", Id{State::loser}}, {"tquid", 0}, {"tqcd", {{"next", 0}}}});
}

// The child's number varies the name, the mother and the attributes. Number 8 has mother 8 % 6 + 1
// = 3, and honor 7 is cut to talent 5.
static Spot addAdult(Player& player, Id sex, Id honor) {
    const Id number = children(player).nextId();
    return child::addChild(player, {{"state", Id{State::loser}},
                                    {"name", child::nameFor(number, sex)},
                                    {"sex", sex},
                                    {"honor", honor},
                                    {"talent", std::min<Id>(honor, 5)},
                                    {"mom", number % 6 + 1},
                                    {"ep", child::attributes(honor * 400 + number * 23)}});
}

// Honor runs from 7 down to 2 and starts over: number 0 has 7, 5 has 2, 6 has 7 again. The
// weddings lie nine days apart in the past. As `celebrate` passes over `State::huen`, the
// attributes are added here, after `wed` has written what `broughtBy` reads.
Spot addCouple(Player& player, const Value& family, Id number) {
    const Spot own = addAdult(player, number % 2 + 1, 7 - number % 6);
    const Value spouse = childOf(family, 4 * number + 3, 3 - own["sex"], own["honor"]);
    wed(own, spouse, player.now() - (number + 1) * 9 * day, State::huen);
    child::strengthen(player, broughtBy(own));
    return own;
}

/// Four unmarried children, three proposals, and a wedding with each of six families. With the first of them there were
/// as many as a child's visit asks for.
static void fillFamily(Player& player) {
    for (const auto& [sex, honor] : {std::pair(1, 4), {2, 7}, {1, 4}, {2, 3}}) addAdult(player, sex, honor);
    // If `weddingsForVisits` were 3, n from 0 to 2 would give family 1 and n from 3 to 7 the
    // families 2 to 6.
    for (Id n = 0; n < child::weddingsForVisits + 5; ++n)
        addCouple(player, stranger(std::max<Id>(1, n - child::weddingsForVisits + 2)), n);
    // The first offer suits the two children of sex 1 and honor 4, the second the one of sex 2 and
    // honor 7.
    player["son.qList"] =
        List{childOf(stranger(7), 21, 2, 4), childOf(stranger(8), 22, 1, 7), childOf(stranger(9), 23, 1, 2)};
    for (const auto& honor : conf().adult.rows()) player.give({{honor.itemid, 2}});
}

void init(Rules& rules) {
    rules.on("son.meipo", celebrate);
    rules.on("son.zhaoqin", showCandidates);
    rules.on("son.rstzhaoqin", [](Player& player) {
        player.pay(gold, freshPrice);
        findCandidates(player, freeChild(player, "id"));
    });
    // The names given to `onTime` here and below must be those that `findCandidates` and `propose`
    // pass to `start`, or the countdowns end without effect.
    rules.onTime("zhaoqin", findOthers);
    rules.on("son.jiehun", [](Player& player) { marryFrom(player, player["son.cList.list"]); });
    rules.on("son.tiqin", propose);
    rules.on("son.cancel", withdraw);
    rules.onTime("tiqintime", answerProposals);
    rules.onNewDay(sendSuitor);
    rules.on("son.getTiqin", [](Player& player) { player["son.qList"].send(); });
    rules.on("son.agree", [](Player& player) { marryFrom(player, player["son.qList"]); });
    rules.on("son.pass", [](Player& player) { askedOffer(player, player["son.qList"]).remove(); });
    rules.on("son.allpass", [](Player& player) { player["son.qList"] = List{}; });
    rules.veteran(fillFamily);
}

}  // namespace server::marry
