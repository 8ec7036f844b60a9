// What a channel has to know of the features above it, beyond the state tree. They fill it in when a session starts.
#pragma once
#include <optional>
#include "sornmvc/session.h"

struct GameFacts : Proxy {
    struct Account {
        std::string name{}, password{};
    };

    std::function<bool()> isOnTitle;
    std::function<std::optional<std::int64_t>()> serverStatus;  // of the chosen one, if there is one
    std::function<Account()> savedAccount;                      // the newest; empty if there is none
    std::function<void(const Account& account)> saveAccount;
    std::function<bool()> keepsAccounts;  // false: what is saved now ends with the game
};

inline GameFacts& gameFacts() { return proxy<GameFacts>(); }
