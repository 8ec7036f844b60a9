// Accounts as the device keeps them: "name&password&time|name&&time". The password may be missing.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace game::login {

struct SavedAccount {
    std::string name{}, pwd{};
    std::int64_t time = 0;  // of the last login, in seconds since 1970
};
using Accounts = std::vector<SavedAccount>;

Accounts readAccounts(std::string_view text);
std::string writeAccounts(const Accounts& accounts);

/// The account comes first, the others follow by their time. A name that the format cannot hold is left out, a password
/// that it cannot hold is left off.
void remember(Accounts& accounts, SavedAccount account);
void addUnknown(Accounts& accounts, const Accounts& others);  // by their names

}  // namespace game::login
