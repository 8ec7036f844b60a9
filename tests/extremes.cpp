/*
 * Turns JSON to one of two extremes: drained of people, points and belongings, or swollen with
 * long texts, large numbers and longer lists. Going down a tree, turn hands drain or swell a Place
 * made of the names passed on the way, by which they tell what may change. turnedReply does this
 * to a server's reply. turnedState writes the fields of the client's sections as JSON first and
 * returns, again as a reply, only those that came out different. What it has worked out stays in a
 * static map.
 */
#include "extremes.h"
#include <algorithm>
#include <map>
#include <ranges>
#include <set>
#include <unordered_map>
#include "server/tree.h"
#include "sornmvc/process.h"
#include "walk/state.h"
#include "wire/request.h"
#include "wire/sections.h"

namespace {

/// Names are written with blanks between them, as a literal: it is split only once.
bool isAmong(const char* names, std::string_view name) {
    // The key is the address of the literal, not its words, and the sets hold views into it. So
    // names must be a string that lasts and never changes; a buffer used again would find the
    // words of its earlier content.
    static std::unordered_map<const char*, std::set<std::string_view>> known;
    auto& set = known[names];
    if (set.empty())
        for (const auto word : std::views::split(std::string_view(names), ' ')) set.emplace(word.begin(), word.end());
    return set.contains(name);
}

// Looks only at the record's own names, not at those further down.
bool hasAny(const Json& record, const char* names) {
    return std::ranges::any_of(record.names, [&](const std::string& name) { return isAmong(names, name); });
}

/// Where a value stands. A row stands where its list does.
struct Place {
    // Both are views of names that stand elsewhere, in the tree or in a section, and these must
    // outlive the Place.
    std::string_view name{}, holder{};
    bool isOffer = false;  // what the operators have set up
    bool isOwn = false;    // the player's line of a ranking

    // Steps down to a member: the present name becomes the holder, and both flags are passed on to
    // all that lies below. Under "cfg" everything is therefore an offer, however deep. A member
    // called just "my" does not make its content the player's own.
    Place operator/(std::string_view member) const {
        constexpr auto offers = "cfg giftlist vipgiftlist shop system huodonglist wxqq gqhuodong anniversary";
        const bool isMine = member.starts_with("my") || isAmong("selfRid severScore msmyScore ge2danMyDmg", member);
        return {member, name, isOffer || isAmong(offers, member), isOwn || (isMine && member != "my")};
    }
};

/// Rankings, logs, applications, letters.
bool tellsOfPeople(const Json& list, const Place& place) {
    // The first row speaks for the whole list: one of these names in it is enough. Lists with
    // seats are left out, as are offers and empty lists. So sonList is never made longer, although
    // drain empties it, since it asks for belongings first.
    constexpr auto marks = "name fname username cname name1 user fuser fuidInfo fuid uid mtitle sllist finder ctime";
    const bool hasSeats = isAmong("yhInfo fight", place.holder) || isAmong("desks sonList members", place.name);
    return !place.isOffer && !hasSeats && !list.items.empty() && hasAny(list.items[0], marks);
}

// ---- empty

void drain(Json& value, const Place& place) {
    constexpr auto belongings =
        "itemList bag sonList wifeList banishList coupon xingqinlist jrlist listNew historyRankList";
    constexpr auto listKeepers = "school gzj banish chInfo myRedTicket notice";
    constexpr auto points = "score hdscore hd_score cons leftcons leftCons fund leftgx allgx fenshu";
    constexpr auto ownPlace = "rid rank cRid myRid myNum myScore myScorerank num g2dmyrank g2dmydamage";
    if (value.kind == Json::Kind::list) {
        const bool isKept = place.name == "list" && isAmong(listKeepers, place.holder);
        if (isKept || isAmong(belongings, place.name) || tellsOfPeople(value, place)) value.items.clear();
    } else if (value.kind == Json::Kind::text) {
        if (isAmong("xuanyan notice outmsg clubname quvel bless", place.name)) value.text.clear();
    } else if (value.kind == Json::Kind::number && !place.isOffer) {
        // In {"mydayRankRid":{"myScorerank":3}} the outer name begins with "my", so the inner
        // number is the player's own and becomes 0. A rid in somebody else's row stays.
        const bool isOwn = place.holder == "selfRid" || (place.isOwn && isAmong(ownPlace, place.name));
        if (isOwn || isAmong(points, place.name)) value.number = 0;
    }
}

// ---- overfull

/// A text keeps its beginning, by which a walk knows it.
void lengthen(std::string& text, std::ptrdiff_t characters, std::string_view more) {
    // The number of characters is the length wanted in the end. Every byte that does not continue
    // a UTF-8 character counts as one, and a text that is long enough gets nothing. The filling
    // must consist of characters of three bytes, or it would be cut in their midst. "Li" with 8
    // wanted gets six more, 万里长风万里.
    constexpr std::size_t bytes = 3;
    characters -= std::ranges::count_if(text, [](char byte) { return (byte & 0xC0) != 0x80; });
    for (std::size_t at = 0; characters-- > 0; at += bytes) text += more.substr(at % more.size(), bytes);
}

void swellText(std::string& text, const Place& place) {
    // The blank at the end of the first piece matters: the two literals are joined, and without it
    // getCname and yhname would be one word.
    constexpr auto names =
        "name fname sname username cname cName mName myName mzname name1 name2 clubname getCname "
        "yhname kill finder";
    // These are whole lengths in characters, not what is added.
    static const std::map<std::string_view, int> lengths{{"notice", 500}, {"outmsg", 500},   {"xuanyan", 100},
                                                         {"msg", 40},     {"content", 40},   {"bless", 40},
                                                         {"mtitle", 16},  {"mcontent", 500}, {"body", 500}};
    if (text.empty() || place.isOffer) return;
    if (isAmong(names, place.name)) lengthen(text, 8, "万里长风");
    else if (lengths.contains(place.name))
        lengthen(text, lengths.at(place.name), "诸位大人今晚同赴校场共讨贼寇，迟到者罚酒三杯。");
    else if (place.name == "quvel") text = "weixin_20260101";
}

/// The same is added to all, so that their order stays.
void swellNumber(double& number, const Place& place, const Json& record) {
    constexpr auto vast = "coin food army shili allShiLi allshili allPower hpower fpower hurt hit damage g2dmydamage";
    constexpr auto large = "score myScore myNum Score allscore hdscore hd_score fscore mscore";
    constexpr auto fair = "cash love allLove flower fund gx allGx allgx leftgx cons leftcons leftCons zzexp pkexp";
    const bool isRanked = place.name == "num" && record.find("rid") && place.holder.find("wang") != 0;  // there a time
    const bool isAbility = isAmong("e1 e2 e3 e4", place.name) && isAmong("ep aep", place.holder);
    if (number <= 0 || isAmong("selfRid mobai need", place.holder)) return;  // places, flags and prices
    // A number that has reached the step already is left alone, so turning twice adds nothing: 5
    // becomes 8605 with a step of 8600, and 8605 stays.
    const auto raise = [&](double by) { number += number < by ? by : 0; };
    // This comes before the question about offers, so counts of rewards on offer grow too. A count
    // of 37 becomes 86420037 beside the id 1 and 8637 beside the id 71; under "need" it has been
    // passed over above.
    if (place.name == "count" && record.find("id")) raise(server::wholeIn(record.find("id")) <= 5 ? 86420000 : 8600);
    else if (place.isOffer) return;
    else if (isAmong(vast, place.name)) raise(864200000000);
    else if (isAbility) raise(place.holder == "ep" ? 86420000000 : 864200000);
    else if (isAmong(large, place.name) || isRanked) raise(8642000000);
    else if (isAmong(fair, place.name)) raise(8642000);
    else if (place.isOwn && isAmong("rid rank cRid myRid myScorerank g2dmyrank", place.name)) raise(8600);
}

void swell(Json& value, const Place& place, const Json& record) {
    constexpr std::size_t mostRewards = 12, mostPeople = 100;
    if (value.kind == Json::Kind::text) swellText(value.text, place);
    if (value.kind == Json::Kind::number) swellNumber(value.number, place, record);
    // swellNumber leaves a zero as it is, so this one is set here.
    if (value.kind == Json::Kind::number && place.name == "chenghao" && value.number == 0) value.number = 1;
    if (value.list().empty()) return;
    // The name alone is not enough: the first row must have a count as well.
    const bool areRewards =
        isAmong("items item member mengzhu club rwd victory defeat", place.name) && value.items[0].find("count");
    if (!areRewards && !tellsOfPeople(value, place)) return;
    // Two rows become 6, five rewards 12 rather than 15, and fifty people 100. A list that is
    // already longer than the limit keeps its rows.
    const std::size_t wanted = std::min(3 * value.items.size(), areRewards ? mostRewards : mostPeople);
    // The rows are repeated in turn, a b becoming a b a b a b. Since turn goes into the rows only
    // afterwards, the copies are swollen like the first ones.
    for (std::size_t row = 0; value.items.size() < wanted; ++row) value.items.push_back(Json(value.items[row]));
}

// ---- both

void turn(Json& value, const Place& place, Extreme extreme) {
    // The root itself is never changed, only what it holds. Each value is turned before its
    // content, so a list that was emptied is not gone through, and swell is given the whole
    // record, as some numbers are judged by their neighbours.
    for (std::size_t i = 0; i < value.items.size(); ++i) {
        const Place inner = value.names.empty() ? place : place / value.names[i];
        if (extreme == Extreme::empty) drain(value.items[i], inner);
        else swell(value.items[i], inner, value);
        turn(value.items[i], inner, extreme);
    }
}

void addFingerprint(std::size_t& print, std::byte* at, const Shape::Field& field) {
    // Multiplying after each value makes the order count: the same values in other places give
    // another print.
    const auto add = [&](std::size_t value) { print = (print ^ value) * 1099511628211 + 1; };
    if (field.kind == Shape::text) return add(std::hash<std::string>()(*reinterpret_cast<std::string*>(at)));
    // Kinds before Shape::record are read as one std::size_t, so their order in the enumeration
    // matters, and a field of such a kind must fill that many bytes.
    if (field.kind < Shape::record) return add(*reinterpret_cast<std::size_t*>(at));
    // Left out here because turnedState leaves them out of the JSON too: a change in them cannot
    // change the result.
    if (field.kind == Shape::numbers) return;
    // A record is treated as a list of one row, so the same loop serves both.
    const Shape::Rows rows = field.kind == Shape::record ? Shape::Rows{at, 1, 0} : field.shape().all(at);
    for (std::size_t i = 0; i < rows.count; ++i)
        for (const auto& inner : field.shape().fields)
            addFingerprint(print, rows.first + i * rows.size + inner.offset, inner);
}

}  // namespace

// What cannot be parsed is returned as it came.
std::string turnedReply(const std::string& reply, Extreme extreme) {
    auto tree = Json::parse(reply);
    if (!tree) return reply;
    turn(*tree, {}, extreme);
    return server::write(*tree);
}

/// The fields of the state that change. What has been won is left out: it would be shown again.
std::string turnedState(Extreme extreme) {
    static std::map<std::size_t, std::string> known;  // by fingerprint: few fields differ from one picture to the next
    std::string reply;
    for (const Section& section : sections()) {
        std::string fields;
        for (const auto& field : section.shape().fields) {
            if (section.name == "msgwin" || field.name == "win") continue;
            std::byte* const at = section.record() + field.offset;
            // The field's address and the section's name keep equal values of different fields
            // apart, and the extreme added below does so for the two ways of turning.
            std::size_t print = reinterpret_cast<std::size_t>(&field) ^ std::hash<std::string_view>()(section.name);
            addFingerprint(print += static_cast<std::size_t>(extreme), at, field);
            // A new print begins with an empty text, and that is filled only if turning changes
            // something. An empty entry therefore also remembers that the field stays out of the
            // reply.
            const auto [turned, isNew] = known.try_emplace(print);
            if (isNew) {
                Json holder;
                server::member(holder, std::string(field.name)) =
                    walk::fieldAt(at, field, walk::Numbers::without);  // those stay as they are
                // Both sides are written by the same function, so comparing the texts is enough to
                // see a change. {"cash":50} becomes {"cash":8642050}, and without its braces it
                // can be joined to other fields.
                const std::string before = server::write(holder);
                turn(holder, Place() / section.name, extreme);
                if (const auto after = server::write(holder); after != before)
                    turned->second = after.substr(1, after.size() - 2);
            }
            if (!turned->second.empty()) fields += "," + turned->second;
        }
        // Each piece has a comma before it, and the first of them is cut off. A section without
        // changes is not mentioned.
        if (!fields.empty()) reply += ",\"" + std::string(section.name) + "\":{" + fields.substr(1) + "}";
    }
    // If nothing changes, the answer is an empty text and not an empty reply.
    return reply.empty() ? "" : "{\"a\":{" + reply.substr(1) + "}}";
}
