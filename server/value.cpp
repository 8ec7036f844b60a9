/*
 * Builds the JSON values that rules write, and converts items between structs, tables and the
 * state. The constructors of Value lead back to a few basic ones for numbers, texts, objects and
 * lists. Items gathers rewards or prices from any of their sources into one plain list, which
 * value() turns into JSON again.
 */
#include "server/value.h"
#include "sc/common.h"
#include "server/schema.h"
#include "server/spot.h"
#include "server/tree.h"

namespace server {

Value::Value(double real) : Json(server::number(real)) {}
Value::Value(std::string words) : Json(server::text(std::move(words))) {}
Value::Value(const std::vector<Id>& numbers) : Value(List(numbers.begin(), numbers.end())) {}
Value::Value(const wire::ItemInfo& item) : Value(valueOf({item.id, item.count, item.kind})) {}
Value::Value(const std::vector<wire::ItemInfo>& list) : Value(Items(list).value()) {}
Value::Value(const Spot& spot) : Value(spot.value()) {}

Value::Value(std::initializer_list<Member> members) {
    // Set outright, because member() sets it only when it adds a name. Of two members with the
    // same name the later one wins.
    kind = Kind::object;
    for (const Member& each : members) member(*this, each.name) = each.value;
}

Value::Value(const List& list) {
    kind = Kind::list;
    // Value has no fields beyond those of Json, so nothing is lost when its elements are stored as
    // Json.
    items.assign(list.begin(), list.end());
}

Value Value::with(std::initializer_list<Member> members) const {
    Value more = *this;
    for (const Member& each : members) member(more, each.name) = each.value;
    return more;
}

// The mark is a member like any other, so it stays in the copies that a later with() makes.
Value Value::loose() const { return with({{looseMark, 1}}); }
Id Value::whole(std::string_view member) const { return wholeIn(find(member)); }
std::string Value::words(std::string_view member) const { return textIn(find(member)); }
List Value::rows() const { return {list().begin(), list().end()}; }

// Gives a copy, and a null value if there is no such member, so calls can be chained but do not
// change the original.
Value Value::operator[](std::string_view member) const {
    const Json* found = find(member);
    return found ? *found : Json();
}

// ---- items

Value valueOf(const Item& item) { return {{"kind", item.kind}, {"id", item.id}, {"count", item.count}}; }

Items::Items(const wire::ItemInfo& item) { push_back({item.id, item.count, item.kind}); }
Items::Items(const Spot& listOrOne) : Items(listOrOne.value()) {}

Items::Items(const std::vector<wire::ItemInfo>& items) {
    for (const auto& item : items) push_back({item.id, item.count, item.kind});
}

Items::Items(const Value& listOrOne) {
    for (const Value& item : listOrOne.kind == Json::Kind::object ? List(1, listOrOne) : listOrOne.rows()) {
        // find() tells an absent member from a 0: without a count the item counts once, but a
        // written 0 stays 0.
        const auto orOne = [&](const char* name) { return item.find(name) ? item.whole(name) : 1; };
        push_back({item.whole("id"), orOne("count"), orOne("kind")});
    }
}

Items Items::times(Id factor) const {
    Items more = *this;
    for (Item& item : more) item.count *= factor;
    return more;
}

// `more` must be another list, as a vector cannot insert a range of its own elements.
void Items::add(const Items& more) { insert(end(), more.cbegin(), more.cend()); }

Value Items::value() const {
    List list;
    for (const Item& item : *this) list.push_back(valueOf(item));
    return list;
}

}  // namespace server
