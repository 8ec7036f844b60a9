// The window of the running game: keys, focus, the button that closes it.
#include "client.h"
#include "sornmvc/app_active.h"

namespace {

const char* const question = "大人，这就要退朝了吗？";

TEST(Window, TheBackKeyAsksOnTheTitleScreen) {
    Client client(Client::Servers::standIn);
    client.wait(0.5);
    process().system.press("Escape");
    client.wait(0.5);
    EXPECT_TRUE(client.sees(question));
}

TEST(Window, ClosingAsksAndBelievesWhoeverInsists) {
    Client client;
    const auto close = [&] {
        session().event(process().system.onClose);
        client.wait(0.5);
    };
    close();
    client.tap("取消");
    EXPECT_FALSE(client.sees(question));
    close();
    EXPECT_TRUE(client.sees(question));
    EXPECT_FALSE(process().system.isOver());
    close();
    EXPECT_TRUE(process().system.isOver());
}

TEST(Window, AFormIsFilledInWithoutTheMouse) {
    Client client(Client::Servers::standIn);
    client.wait(1);
    client.tap("btnQuick");
    client.tap("txtReg_account");
    for (const auto words : {"newcomer", "secret1"}) {
        process().system.press("Ctrl+A");
        process().keyboard.type(words);
        process().system.press("Tab");
    }
    EXPECT_EQ(client.read("txtReg_account") + client.read("txtReg_pw"), "newcomersecret1");
    process().system.press("Return");
    client.wait(0.5);
    EXPECT_TRUE(client.sees("gOk")) << "the password can't be kept here";
    process().system.press("Return");
    client.wait(1);
    EXPECT_FALSE(client.sees("btnRegister"));
}

TEST(Window, TheGameHearsWhetherThePlayerLooks) {
    Client client;
    for (const bool active : {false, true}) {
        process().system.focus(active);
        EXPECT_EQ(proxy<AppActiveProxy>().isActive, active);
    }
}

}  // namespace
