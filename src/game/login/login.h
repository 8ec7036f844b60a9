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

// Where the server wants it, the player tells who he really is.
inline constexpr View<> authenticationView{"game.login.AuthenticationView"};                     // asks him to
inline constexpr View<> authenticationView1{"game.login.AuthenticationView1"};                   // the form
inline constexpr Command<> checkAuthentication{"game.login.LoginCommand.checkAuthentication"};   // has he told already?
inline constexpr Command<std::string, std::string> authen{"game.login.LoginCommand.CS_authen"};  // card and name
inline constexpr Id unknown = 0, known = 1,
                    forced = 2;  // what the server says of him; forced: it lets him do nothing else

class LoginProxy : public Proxy {
public:
    Signal<> upAuthenSuccess;  // the server knows now who he is

    bool isSave = true;        // the next login keeps the password
    bool needVerify = false;   // the server wants to know who he is
    Id isForceAuthen = known;  // and this is what it says of him

    Accounts getAcountList() const;      // the one used last comes first
    SavedAccount getAcountItem() const;  // that one; empty if there is none
    void saveNameAndPwd(const std::string& name, const std::string& password, bool isSave) const;
    void clearAcountInfo() const;  // nothing uses it today
    bool keepAccounts() const;     // safely; false: now the device takes none, and a new password ends with the game
};

void init(Package& package);

}  // namespace game::login
