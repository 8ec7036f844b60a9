// The account centre keeps the game's own accounts. The login screen asks it.
#pragma once
#include <functional>
#include <string>

struct Account {
    std::string name, password, uid{}, token{};
};
using AccountCall = std::function<void(const Account& account)>;

/// The call comes only when the centre agrees. What it has to say is shown as a tip in any case,
/// and so is that it says nothing.
struct UserCenterCommand {
    static void login(const std::string& name, const std::string& password, const AccountCall& call);
    static void registerAccount(const std::string& name, const std::string& password, const AccountCall& call);
};
