// Prices rise under the player's finger: he pays what he has read, or nothing.
#include <regex>
#include <set>
#include "platform/server_info.h"
#include "server/tree.h"
#include "walk_runner.h"

/// None before he has a character.
std::int64_t goldIn(const Json& state) {
    const Json* section = state.find("user");
    const Json* user = section ? section->find("user") : nullptr;
    return user ? server::wholeIn(user->find("cash")) : 0;
}

/// Each by one, so that nobody becomes too poor. False if there are none.
static bool raisePrices(Json& value, std::string_view name, bool isNeeded = false) {
    static const std::set<std::string_view> always{"need", "needTen", "price", "tenPrice", "fcost", "cash"};
    const bool isPrice = always.contains(name) || (isNeeded && (name == "count" || name == "one"));
    if (value.kind == Json::Kind::number && isPrice) return ++value.number > 0;
    bool hasRisen = false;
    for (std::size_t i = 0; i < value.items.size(); ++i) {
        const std::string_view own = value.names.empty() ? name : value.names[i];
        hasRisen |= raisePrices(value.items[i], own, isNeeded || name == "need");
    }
    return hasRisen;
}

static void raisePrices(Client& client) {
    const Json state = client.game.stateOf(serverinfo().uid);
    for (std::size_t i = 0; i < state.items.size(); ++i) {
        const std::string& section = state.names[i];
        if (section == "user" || section == "notes") continue;
        for (std::size_t j = 0; j < state.items[i].names.size(); ++j) {
            const std::string& name = state.items[i].names[j];
            Json field = state.items[i].items[j];
            if (raisePrices(field, name))
                client.console.play("given " + section + "." + name + " " + server::write(field));
        }
    }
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

/// They rise while his finger is down; once he has read them he taps again. He may also pay for several things, each at
/// a price that is new on the screen.
static std::string payMore(Client& client, const std::string& line, std::int64_t usual) {
    const auto before = numbersOnScreen();
    auto& hand = client.console.hand;
    hand.touched = [&] { raisePrices(client); };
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

std::string playDearer(Client& client, const std::string& line, std::int64_t usual) {
    const Copy copy;
    if (!copy.isThis())
        return copy.report().value_or("\n  once prices have risen the game crashes or hangs, see above");
    const std::string trouble = payMore(client, line, usual);
    client.complaints();
    copy.end(trouble);
}
