#include "server/player.h"
#include <algorithm>

namespace server {

// ---- how a reply changes the state, see src/wire/merge.h

static void replace(Json& record, const Json& content) {
    for (std::size_t i = record.names.size(); i-- > 0;)
        if (!record.items[i].isContainer()) remove(record, std::string(record.names[i]));
    for (std::size_t i = 0; i < content.names.size(); ++i) {
        Json& field = member(record, content.names[i]);
        if (content.items[i].kind == Json::Kind::object) replace(field, content.items[i]);
        else field = content.items[i];
    }
}

void Player::take(const Json& reply) {
    constexpr std::string_view passing[] = {"msgwin", "randwin", "system", "loginMod"};  // said once and not kept
    const auto each = [&](const char* part, auto merge) {
        const Json* sections = reply.find(part);
        for (std::size_t i = 0; sections && i < sections->names.size(); ++i)
            if (std::ranges::count(passing, sections->names[i]) == 0)
                merge(member(state_, sections->names[i]), sections->items[i]);
    };
    each("a", replace);
    each("u", join);
}

// ---- resources and items

/// The field of the player's record that counts an item; none for what lies in the bag.
static const char* counterOf(const Json& thing) {
    constexpr const char* counters[] = {"cash", "coin", "food", "army", "exp"};
    const double id = numberIn(thing.find("id"));
    return id >= 1 && id <= 5 ? counters[static_cast<int>(id) - 1] : nullptr;
}

static bool isItem(const Json& thing) {
    const Json* kind = thing.find("kind");
    return !kind || numberIn(kind) == 1 || numberIn(kind) == 11;
}

static double countOf(const Json& thing) { return thing.find("count") ? numberIn(thing.find("count")) : 1; }

double Player::owned(const Json& thing) const {
    if (const char* counter = counterOf(thing)) return numberIn(find(state_, std::string("user.user.") + counter));
    return numberIn(find(state_, "item.itemList." + write(*thing.find("id")) + ".count"));
}

void Player::count(const Json& thing, double change, Json& reply) {
    if (!isItem(thing) || !thing.find("id")) return;
    Json news;
    const Json now = number(owned(thing) + change);
    if (const char* counter = counterOf(thing)) {
        member(member(member(member(news, "u"), "user"), "user"), counter) = now;
        take(news);
        join(reply, news);
        return;
    }
    Json& list = member(member(member(news, "u"), "item"), "itemList");
    list.kind = Json::Kind::list;
    Json& row = list.items.emplace_back();
    member(row, "id") = *thing.find("id");
    member(row, "count") = now;
    take(news);
    member(member(member(reply, "a"), "item"), "itemList") = *find(state_, "item.itemList");
}

void Player::gain(Json& reply) {
    const Json* const items = find(reply, "a.msgwin.items");
    if (!items) return;
    for (const Json& thing : Json(*items).items) count(thing, countOf(thing), reply);
}

bool Player::pay(const Json& things, Json& reply) {
    const auto canPay = [this](const Json& thing) { return owned(thing) >= countOf(thing); };
    if (!std::ranges::all_of(things.items, canPay)) return false;
    for (const Json& thing : things.items) count(thing, -countOf(thing), reply);
    return true;
}

}  // namespace server
