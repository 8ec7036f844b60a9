// What a rule puts into the state: 5, "text", {{"id", 1}, {"name", "…"}}, List{…}, the rewards of a table's row.
#pragma once
#include <concepts>
#include <initializer_list>
#include "wire/json.h"

namespace wire {
struct ItemInfo;
}

namespace server {

using Id = std::int64_t;
class Spot;
struct Member;
struct Value;
using List = std::vector<Value>;

struct Value : Json {
    Value() = default;
    Value(std::integral auto whole) : Value(static_cast<double>(whole)) {}
    Value(double real);
    Value(std::string words);
    Value(const char* words) : Value(std::string(words)) {}
    Value(std::initializer_list<Member> members);
    Value(const List& list);
    Value(const std::vector<Id>& numbers);
    Value(const wire::ItemInfo& item);
    Value(const std::vector<wire::ItemInfo>& list);
    Value(const Spot& spot);
    Value(Json json) : Json(std::move(json)) {}

    Value with(std::initializer_list<Member> members) const;  // these in addition, or instead
    Value loose() const;  // fits any record: the members that the record lacks are dropped without a complaint

    Id whole(std::string_view member) const;  // 0 if there is none
    std::string words(std::string_view member) const;
    Value operator[](std::string_view member) const;
    List rows() const;  // of a list
};

struct Member {
    const char* name;
    Value value;
};

// The items that the player's record counts.
inline constexpr Id gold = 1, silver = 2, food = 3, soldiers = 4, merit = 5;

/// A reward or a price: {silver, 500}, {.id = 3, .kind = 7}. src/conf/tables.conf tells the kinds.
struct Item {
    Id id = 0, count = 1, kind = 1;
};

/// Rewards or prices, from wherever they stand.
struct Items : std::vector<Item> {
    Items() = default;
    Items(std::initializer_list<Item> items) : std::vector<Item>(items) {}
    Items(const wire::ItemInfo& item);
    Items(const std::vector<wire::ItemInfo>& items);
    Items(const Value& listOrOne);
    Items(const Spot& listOrOne);

    Items times(Id factor) const;
    void add(const Items& more);  // behind these
    Value value() const;          // as the list that travels
};

Value valueOf(const Item& item);

}  // namespace server
