// The login screen: one form to log in, one to register, and the accounts that this device knows.
#pragma once
#include "game/login/login.h"
#include "gameui/dialog.h"
#include "gameui/list.h"

namespace game::login {

class LoginView : public PanelUI {
public:
    LoginView();

private:
    void askToRegister();
    void fillLogin(const SavedAccount& account) const;
    void openRegister(bool open) const;
    void fillQuickAccount();
    void openList(bool open);

    LoginProxy& proxy_ = proxy<LoginProxy>();
    const Node login_ = at("gLogin"), register_ = at("gRegister");
    const Node known_ = login_.at("gAccounts");
    List<SavedAccount> list_;
    bool isListOpen_ = false, isAgreed_ = true;
    std::string unread_{};  // a password made up here, until he is told to copy it
};

}  // namespace game::login
