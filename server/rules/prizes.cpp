/*
 * Makes prize pools, draws from them, and looks after rows whose `isGet` goes from locked through
 * ready to claimed. `draw` grants at once and returns places counted from 1, which `slotsOf` and
 * `thingsOf` turn into answers for the client. `unlock` opens rows, `claim` pays one, and
 * `unclaimed` adds up what is still waiting. The state lies in the rows that callers pass in.
 */
#include "server/rules/prizes.h"
#include "conf/item.h"

namespace server::prizes {

// Rows 1, 5, 9 and so on are rare, and the counts run 2, 3, 1. `first` shifts the start in the
// list of things: with 2, row 1 holds thing 72. Row 1 has to stay rare, because `draw` falls back
// on it.
List pool(Id count, const char* key, Id first) {
    constexpr Id things[] = {77, 12, 72, 22, 61, 93, 121, 71, 62, 106, 73, 125};
    List rows;
    for (Id id = 1; id <= count; ++id)
        rows.push_back({{key, id},
                        {"tip", Id(id % 4 == 1)},
                        {"items", valueOf({things[(first + id - 1) % std::ssize(things)], 1 + id % 3})}});
    return rows;
}

// Any number but 10 counts as 1, so a request can't ask for more.
Id times(const Player& player) { return player.arg("num") == 10 ? 10 : 1; }

std::vector<Id> draw(Player& player, const Spot& pool) {
    if (!pool) refuse("活动尚未开始");
    std::vector<Id> places;
    for (Id i = 0; i < times(player); ++i) places.push_back(player.roll(1, pool.size()));
    const auto isRare = [&](Id place) { return static_cast<bool>(pool.at(place - 1)["tip"]); };
    if (places.size() > 1 && std::ranges::none_of(places, isRare)) places.back() = 1;  // each pool begins with one
    for (const Id place : places) player.grant(pool.at(place - 1)["items"]);
    return places;
}

List slotsOf(const std::vector<Id>& places) {
    List rows;
    for (const Id place : places) rows.push_back({{"id", place}});
    return rows;
}

List thingsOf(const Spot& pool, const std::vector<Id>& places) {
    List rows;
    for (const Id place : places)
        rows.push_back(pool.at(place - 1)["items"].value().with({{"tip", pool.at(place - 1)["tip"]}}));
    return rows;
}

Item oneOf(Player& player, const Items& things, const std::vector<Id>& chances) {
    // With chances 50, 30 and 20 a roll of 60 leaves 10, then -20, and so gives the second. If
    // they add up to less than 100, a high roll falls through to a pick among all things.
    Id left = player.roll(1, 100);
    for (std::size_t place = 0; place < std::min(things.size(), chances.size()); ++place)
        if ((left -= chances[place]) <= 0) return things[place];
    return player.pick(things);
}

Items thingsFrom(const std::string& source) {
    const std::string between = "、";
    Items things;
    // The separators on both ends let only whole names match, so a source that is part of a longer
    // name isn't found.
    for (const auto& item : conf().item.rows())
        if (item.id > merit && (between + item.source + between).find(between + source + between) != std::string::npos)
            things.push_back({item.id});
    return things;
}

Items findAt(Player& player, const std::string& source, Id percent) {
    if (!player.chance(percent)) return {};
    return {player.pick(thingsFrom(source))};
}

Value winner(Id place, const Spot& pool) {
    // The place also serves as the stranger's number, so the same name goes with the same place
    // each time.
    const Spot count = pool.at(place - 1)["items.count"];
    return {{"id", place}, {"name", stranger(place)["name"]}, {"list", List{{{"id", place}, {"count", count}}}}};
}

List winners(const Spot& pool) {
    List rows;
    for (Id place = 1; place <= 4; ++place) rows.push_back(winner(place, pool));
    return rows;
}

void claim(Player& player, const Spot& rows, Id ready) {
    constexpr Id claimed = 2;
    const Spot row = rows.row(player.arg("id"));
    if (row && row["isGet"] == claimed) return row.send();  // he has missed the first answer
    if (!row || row["isGet"] != ready) refuse("还不能领取");
    // Marked before the grant, so that a repeated request finds the row claimed.
    row["isGet"] = claimed;
    player.grant(row["items"]);
}

// Only locked rows move, so a claimed one can't become ready again when progress grows. Reaching
// the need exactly is enough.
void unlock(const Spot& rows, const char* need, Id progress, Id locked, Id ready) {
    for (const Spot& row : rows.rows())
        if (row["isGet"] == locked && row[need] <= progress) row["isGet"] = ready;
}

bool isReady(const Spot& rows, Id ready) { return static_cast<bool>(rows.find("isGet", ready)); }

// Only reads: the rows stay ready, so a caller who hands out these gifts must see that they can't
// be claimed as well.
Items unclaimed(const Spot& rows, Id ready) {
    Items gifts;
    for (const Spot& row : rows.rows())
        if (row["isGet"] == ready) gifts.add(row["items"]);
    return gifts;
}

void init(Rules&) {}

}  // namespace server::prizes
