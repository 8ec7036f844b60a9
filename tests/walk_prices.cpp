// Prices rise under the player's finger: he pays what he has read, or nothing.
#include <array>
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

/// Those of which he has paid one or several. Each by one, so that nobody becomes too poor. False if there are none.
static bool raisePrices(Json& value, std::string_view name, std::int64_t paid) {
    const auto price = server::wholeIn(&value);
    const bool isOne = price == paid || (price >= 10 && paid % price == 0);
    if (value.kind == Json::Kind::number && name != "id" && isOne) return ++value.number > 0;
    bool hasRisen = false;
    for (std::size_t i = 0; i < value.items.size(); ++i)
        hasRisen |= raisePrices(value.items[i], value.names.empty() ? name : value.names[i], paid);
    return hasRisen;
}

static bool tells(const Json& reply, const std::string& section, const std::string& name) {
    return std::ranges::any_of(std::array{"a", "u"}, [&](const char* part) {
        const Json* sections = reply.find(part);
        const Json* fields = sections ? sections->find(section) : nullptr;
        return fields && fields->find(name);
    });
}

/// The lines of a walk that raise the prices in all fields of which the reply tells.
static std::string risesIn(const Json& state, const Json& reply, std::int64_t paid) {
    std::string lines;
    for (std::size_t i = 0; i < state.items.size(); ++i)
        for (std::size_t j = 0; j < state.items[i].names.size(); ++j) {
            const std::string &section = state.names[i], &name = state.items[i].names[j];
            Json field = state.items[i].items[j];
            if (section != "user" && tells(reply, section, name) && raisePrices(field, name, paid))
                lines += "given " + section + "." + name + " " + server::write(field) + "\n";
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
/// that the server has looked at.
static std::optional<std::string> risesFor(Client& client, const std::string& line, std::int64_t paid) {
    const Copy copy;
    if (!copy.isThis()) return copy.report();
    const std::string uid = serverinfo().uid;
    client.game.given(uid, "user.user.cash", server::number(0));  // his client hears nothing of it
    std::string lines;
    client.console.overhear = [&](auto&, const engine::HttpAnswer& answer) {
        lines += risesIn(client.game.stateOf(uid), Json::parse(answer.body).value_or(Json()), paid);
    };
    pay(client, line);
    copy.end(lines);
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

std::string playDearer(Client& client, const std::string& line, std::int64_t usual) {
    const auto rises = risesFor(client, line, usual);
    if (!rises) return "\n  without gold the game crashes or hangs, see above";
    if (rises->empty()) return "";  // a table or a rule says what it costs
    const Copy copy;
    if (!copy.isThis())
        return copy.report().value_or("\n  once prices have risen the game crashes or hangs, see above");
    const std::string trouble = payMore(client, line, *rises, usual);
    client.complaints();
    copy.end(trouble);
}
