// The game's own accounts: logging in, registering, and those that were used on this device.
#pragma once
#include "game/login/accounts.h"
#include "sornmvc/package.h"

namespace game::login {

inline constexpr View<> loginView{"game.login.LoginView"};

inline constexpr Command<> showLogin{"game.login.LoginCommand.showLogin"};  // logs in by itself, if it can
inline constexpr Command<std::string, std::string> login{"game.login.LoginCommand.login"};  // name and password
inline constexpr Command<std::string, std::string> registerAccount{"game.login.LoginCommand.register"};
inline constexpr Command<std::string, std::string> createAccount{"game.login.LoginCommand.createAccount"};  // both
inline constexpr Command<> checkAuthentication{"game.login.LoginCommand.checkAuthentication"};  // of the real name

class LoginProxy : public Proxy {
public:
    bool isSave = true;  // the next login keeps the password

    Accounts getAcountList() const;      // the one used last comes first
    SavedAccount getAcountItem() const;  // that one; empty if there is none
    void saveNameAndPwd(const std::string& name, const std::string& password, bool isSave) const;
    void clearAcountInfo() const;
};

void init(Package& package);

}  // namespace game::login
