// Prices rise under the player's finger: he pays what he has read, or nothing.
#include <iterator>
#include <regex>
#include <set>
#include <sstream>
#include "platform/server_info.h"
#include "server/tree.h"
#include "walk_runner.h"
#include "wire/sections.h"

/// None before he has a character.
std::int64_t goldIn(const Json& state) {
    const Json* section = state.find("user");
    const Json* user = section ? section->find("user") : nullptr;
    return user ? server::wholeIn(user->find("cash")) : 0;
}

/// Raises those of which he has paid one or several: all, or only what state.wire marks as no price. Each by one, so
/// that nobody becomes too poor. False if there are none.
static bool raisePrices(Json& value, const Shape::Field& field, std::int64_t paid, bool onlyUnmarked) {
    if (field.name == "id" || (onlyUnmarked && field.isPrice)) return false;
    const auto price = server::wholeIn(&value);
    const bool isOne = price == paid || (price >= 10 && paid % price == 0);
    if (value.kind == Json::Kind::number && isOne) return ++value.number > 0;
    bool hasRisen = false;
    const auto known = field.shape ? field.shape().fields : std::span<const Shape::Field>();
    for (std::size_t i = 0; i < value.items.size(); ++i) {
        const bool isRow = value.names.empty();
        const auto inner = isRow ? known.end() : std::ranges::find(known, value.names[i], &Shape::Field::name);
        if (isRow || inner != known.end())
            hasRisen |= raisePrices(value.items[i], isRow ? field : *inner, paid, onlyUnmarked);
    }
    return hasRisen;
}

/// Takes away what costs so much. False if that is not offered in a list.
static bool removeOffers(Json& value, const Shape::Field& field, std::int64_t paid) {
    const auto isOffer = [&](const Json& row) {
        Json marked = row, unmarked = row;
        return raisePrices(marked, field, paid, false) && !raisePrices(unmarked, field, paid, true);
    };
    bool hasGone = value.kind == Json::Kind::list && std::erase_if(value.items, isOffer) > 0;
    const auto known = field.shape ? field.shape().fields : std::span<const Shape::Field>();
    for (std::size_t i = 0; i < value.names.size(); ++i)
        if (const auto inner = std::ranges::find(known, value.names[i], &Shape::Field::name); inner != known.end())
            hasGone |= removeOffers(value.items[i], *inner, paid);
    return hasGone;
}

using Change = std::function<bool(Json& value, const Shape::Field& field)>;  // false: there is nothing to change

/// The lines of a walk that do it to these fields, "shop.list".
static std::string changesIn(const Json& state, const Texts& fields, const Change& change) {
    std::string lines;
    for (const Section& section : sections())
        for (const Shape::Field& field : section.shape().fields) {
            const std::string place = std::string(section.name) + "." + std::string(field.name);
            if (section.name == "user" || std::ranges::count(fields, place) == 0) continue;
            const Json *kept = state.find(section.name), *known = kept ? kept->find(field.name) : nullptr;
            Json value = known ? *known : Json();
            if (change(value, field)) lines += "given " + place + " " + server::write(value) + "\n";
        }
    return lines;
}

static std::set<std::int64_t> numbersOnScreen() {
    static const std::regex whole(R"(\d{1,12})");
    const std::string sight = walk::Sight().tell();
    std::set<std::int64_t> numbers;
    for (std::sregex_iterator number(sight.begin(), sight.end(), whole), end; number != end; ++number)
        numbers.insert(std::stoll(number->str()));
    return numbers;
}

/// The gold that it takes.
static std::int64_t pay(Client& client, const std::string& line) {
    const auto gold = [&] { return goldIn(client.game.stateOf(serverinfo().uid)); };
    const std::int64_t purse = gold();
    try {
        client.console.play(line);
    } catch (const walk::Stuck&) {  // he is asked anew
    }
    return purse - gold();
}

/// Only what this tap pays may rise: any other new price would stop it, too. Who has no gold is refused, and told all
/// that the server has looked at. None if the game crashes.
static std::optional<std::string> fieldsFor(Client& client, const std::string& line) {
    const Copy copy;
    if (!copy.isThis()) return copy.report();
    client.game.given(serverinfo().uid, "user.user.cash", server::number(0));  // his client hears nothing of it
    std::string fields;
    client.console.overhear = [&](auto&, const engine::HttpAnswer& answer) {
        const Json reply = Json::parse(answer.body).value_or(Json());
        for (const char* part : {"a", "u"})
            if (const Json* sections = reply.find(part))
                for (std::size_t i = 0; i < sections->names.size(); ++i)
                    for (const auto& field : sections->items[i].names) fields += sections->names[i] + "." + field + " ";
    };
    pay(client, line);
    copy.end(fields);
}

/// They rise while his finger is down; once he has read them he taps again. He may also pay for several things, each at
/// a price that is new on the screen.
static std::string payMore(Client& client, const std::string& line, const std::string& rises, std::int64_t usual) {
    const auto before = numbersOnScreen();
    auto& hand = client.console.hand;
    hand.touched = [&] { client.play(rises); };
    const std::int64_t unread = pay(client, line);
    hand.touched = [] {};
    if (unread > 0)
        return unread == usual ? "" : "\n  while prices rise under his finger it takes " + toText(unread) + " gold";
    const auto read = numbersOnScreen();
    const std::int64_t paid = pay(client, line);
    const auto isNew = [&](std::int64_t number) { return number > 1 && !before.contains(number); };
    const bool hasRead = std::ranges::any_of(read, [&](auto one) { return isNew(one) && paid % one == 0; });
    if (paid <= 0 || paid == usual || hasRead) return "";
    return "\n  once prices have risen it takes " + toText(paid) + " gold, and not " + toText(usual) +
           ", without having said so";
}

/// A price that state.wire doesn't mark: nothing holds his finger back.
static std::string payUnmarked(Client& client, const std::string& line, const std::string& rises, std::int64_t usual) {
    client.console.hand.touched = [&] { client.play(rises); };
    const std::int64_t paid = pay(client, line);
    if (paid <= 0 || paid == usual) return "";
    return "\n  it takes " + toText(paid) + " gold, and not " + toText(usual) + ": state.wire lacks a `$` in\n" + rises;
}

/// It goes while he is asked about it, and he agrees all the same, also if he is asked once more.
static std::string payForNothing(Client& client, const std::string& line, const std::string& losses, std::int64_t) {
    client.play(losses);
    std::string refused;
    client.console.overhear = [&](const std::string& action, const engine::HttpAnswer& answer) {
        const Json reply = Json::parse(answer.body).value_or(Json());
        if (const Json* state = reply.find("s"); state && server::wholeIn(state) == 0) refused += " " + action;
    };
    client.console.hand.patience = 1;
    for (int times = 0; times < 2; ++times) pay(client, line);
    return refused.empty() ? "" : "\n  what he is asked about has gone, and is asked for:" + refused;
}

std::string playDearer(Client& client, const std::string& line, std::int64_t usual) {
    const auto found = fieldsFor(client, line);
    if (!found) return "\n  without gold the game crashes or hangs, see above";
    std::istringstream words(*found);
    const Texts fields{std::istream_iterator<std::string>(words), {}};
    const Json state = client.game.stateOf(serverinfo().uid);
    std::string trouble;
    const auto raise = [usual](bool onlyUnmarked) {
        return [=](Json& value, const auto& field) { return raisePrices(value, field, usual, onlyUnmarked); };
    };
    const auto remove = [usual](Json& value, const auto& field) { return removeOffers(value, field, usual); };
    using Try =
        std::string (*)(Client & client, const std::string& line, const std::string& changes, std::int64_t usual);
    const std::pair<Try, Change> tries[] = {
        {payMore, raise(false)}, {payUnmarked, raise(true)}, {payForNothing, remove}};
    for (const auto& [play, change] : tries) {
        const std::string changes = changesIn(state, fields, change);
        if (changes.empty()) continue;  // a table or a rule says what it costs
        const Copy copy;
        if (copy.isThis()) {
            const std::string fault = play(client, line, changes, usual);
            client.complaints();
            copy.end(fault);
        }
        trouble += copy.report().value_or("\n  once prices have risen the game crashes or hangs, see above");
    }
    return trouble;
}
