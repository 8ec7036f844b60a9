// The server wants to know who the player is: the request to tell it, and the form.
#pragma once
#include "game/login/login.h"
#include "gameui/dialog.h"

namespace game::login {

class AuthenticationView : public Dialog {
public:
    AuthenticationView();
};

class AuthenticationView1 : public Dialog {
public:
    AuthenticationView1();

private:
    bool checkName() const;  // false: it has told the player what is wrong
    bool checkNumber() const;

    const Node name_ = at("nameBg"), number_ = at("idBg");
};

}  // namespace game::login
