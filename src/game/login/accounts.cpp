#include "game/login/accounts.h"
#include <algorithm>
#include <functional>
#include "sornmvc/format.h"
#include "sornmvc/text.h"

namespace game::login {

/// The text up to the sign; the rest begins behind it.
static std::string_view take(std::string_view& rest, char sign) {
    const auto end = std::min(rest.find(sign), rest.size());
    const auto piece = rest.substr(0, end);
    rest.remove_prefix(std::min(end + 1, rest.size()));
    return piece;
}

Accounts readAccounts(std::string_view text) {
    Accounts accounts;
    while (!text.empty()) {
        std::string_view fields = take(text, '|');
        SavedAccount account{std::string(take(fields, '&')), std::string(take(fields, '&'))};
        fromText(take(fields, '&'), account.time);
        if (!account.name.empty()) accounts.push_back(std::move(account));
    }
    return accounts;
}

std::string writeAccounts(const Accounts& accounts) {
    Texts records;
    for (const auto& [name, pwd, time] : accounts) records.push_back(joined({name, pwd, toText(time)}, "&"));
    return joined(records, "|");
}

void remember(Accounts& accounts, SavedAccount account) {
    const auto fits = [](const std::string& text) { return text.find_first_of("&|") == text.npos; };
    if (!fits(account.name)) return;
    if (!fits(account.pwd)) account.pwd.clear();
    std::erase_if(accounts, [&](const SavedAccount& known) { return known.name == account.name; });
    std::ranges::stable_sort(accounts, std::greater(), &SavedAccount::time);
    accounts.insert(accounts.begin(), std::move(account));
}

void addUnknown(Accounts& accounts, const Accounts& others) {
    for (const SavedAccount& other : others)
        if (std::ranges::find(accounts, other.name, &SavedAccount::name) == accounts.end()) accounts.push_back(other);
}

}  // namespace game::login
