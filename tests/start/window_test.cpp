// The window of the running game: keys, focus, the button that closes it.
#include "client.h"
#include "game/guide/guide.h"
#include "game/story/story.h"
#include "game/treasure/treasure.h"
#include "sornmvc/app_active.h"

namespace {

const char* const question = "大人，这就要退朝了吗？";

TEST(Window, TheBackKeyAsksOnTheTitleScreen) {
    Client client(Client::Servers::standIn);
    // Both keys run in one client, so the second round also shows that a question once refused can
    // be asked again.
    for (const char* key : {"Back", "Escape"}) {
        client.wait(0.5);
        process().system.press(key);
        client.wait(0.5);
        EXPECT_TRUE(client.sees(question)) << key;
        process().system.press("Escape");
        client.wait(0.5);
        EXPECT_FALSE(client.sees(question)) << "Escape refuses it";
    }
}

TEST(Window, EscapeClosesWhatIsOpenOnTopAndWithNothingOpenItIsTheBackKey) {
    Client client(Client::veteran);
    // Presses once, lets the views settle and tells which one is on top now.
    const auto escape = [&] {
        client.play("press Escape\nwait 1");
        return std::string(walk::topView());
    };
    const std::string home(walk::topView());
    client.play("show servant.ServantView\nshow RewardPreviewView\nshow MailView");
    bool isRefused = false;
    // Lies over the three views. Escape has to run its second button, the refusal, and leave the
    // mail below it open.
    popup("?", {{"好"}, {"不好", [&] { isRefused = true; }}});
    EXPECT_EQ(escape(), "game.mail.MailView");
    EXPECT_TRUE(isRefused);
    waiting(true);
    EXPECT_EQ(escape(), "game.mail.MailView") << "no finger gets there, either";
    waiting(false);
    // From here each press closes one view, in the reverse order of their opening, until the home
    // screen is reached.
    EXPECT_EQ(escape(), "game.popup.RewardPreviewView");
    EXPECT_EQ(escape(), "game.servant.ServantView");
    EXPECT_EQ(escape(), home);
    // With nothing left to close, the key asks about going back to the login, not about leaving
    // the game as on the title screen.
    escape();
    EXPECT_TRUE(client.sees("是否返回登录界面？"));
}

TEST(Window, EscapeClosesWhatHasOpenedWithinAView) {
    Client client(Client::standIn);
    // Each Escape may take away only the innermost layer: the list of accounts, the form for
    // registering, the mask, and at last the input for a wish, while the view behind that input
    // has to stay.
    client.play(R"(tap pushDownBtn2
        sees gAccounts/listView
        press Escape
        sees not gAccounts/listView
        tap btnQuick
        press Escape
        sees btnLogin
        sees not 大人，这就要退朝了吗？
        start veteran
        tap btn_act
        sees pnl_mask
        wait 1
        press Escape
        sees not pnl_mask
        show activity.qiXiView
        tap closeStoryBtn
        tap zhufuBtn
        press Escape
        sees not 写下祝福
        sees 放一盏)");
}

TEST(Window, EscapeLeadsHomeFromTheOtherMainScreens) {
    Client client(Client::veteran);
    for (const char* page : {"2", "3"}) {
        client.play("do showHomePage " + std::string(page) + "\nwait 1\npress Escape\nwait 1");
        EXPECT_EQ(walk::topView(), "game.home.HomeView") << page;
    }
    // One press leads home and does no more; the question would mean that it had also counted as
    // the back key.
    EXPECT_FALSE(client.sees("是否返回登录界面？"));
}

TEST(Window, EscapeIsTheBackKeyWhereTheWayOutIsHidden) {
    Client client;
    client.show(game::guide::createRoleView, 0);
    client.play("press Escape\nwait 1");
    EXPECT_TRUE(client.sees(question)) << "he may have come to the wrong server";
}

TEST(Window, EscapeReadsWhatLeavesNoChoice) {
    Client client(Client::veteran);
    // Opened with nothing in it, which is enough here: the view offers nothing to refuse, so
    // Escape has to close it.
    client.show(game::treasure::getRewardView, {});
    client.play("press Escape\nwait 1");
    EXPECT_FALSE(game::treasure::getRewardView.isShown());
    EXPECT_FALSE(client.sees("是否返回登录界面？"));
}

TEST(Window, EscapePutsOffWhatABirthAsks) {
    Client client(Client::veteran);
    client.play("show BirthView 1\nwait 1\npress Escape\nwait 1");
    EXPECT_EQ(walk::topView(), "game.home.HomeView");
}

TEST(Window, EscapeCarriesOnWhatATapAnywhereWould) {
    Client client;
    game::story::playStory(1, {});
    client.wait(1);
    const std::string first = client.read("words");
    // The words are compared only after two presses, so the first may do something other than
    // bring the next line.
    for (int i = 0; i < 2; ++i) client.play("press Escape\nwait 1");
    EXPECT_NE(client.read("words"), first);
    EXPECT_FALSE(client.sees("是否返回登录界面？"));
}

TEST(Window, ClosingAsksAndBelievesWhoeverInsists) {
    Client client;
    const auto close = [&] {
        // Runs the window's own handler as an event, the way a click on its closing button reaches
        // the game.
        session().event(process().system.onClose);
        client.wait(0.5);
    };
    // An urgent popup is open all the time and must not block the way out: the question has to
    // appear and take taps in spite of it.
    urgentPopup("the line is broken", {{"again"}});
    close();
    client.tap("取消");
    EXPECT_FALSE(client.sees(question));
    close();
    EXPECT_TRUE(client.sees(question));
    EXPECT_FALSE(process().system.isOver());
    // Closing while the question is still open counts as a yes. The refusal before had reset this,
    // which is why the second close only asked again.
    close();
    EXPECT_TRUE(process().system.isOver());
}

TEST(Window, AFormIsFilledInWithoutTheMouse) {
    Client client(Client::Servers::standIn);
    client.wait(1);
    client.tap("btnQuick");
    client.tap("txtReg_account");
    for (const auto words : {"newcomer", "secret1"}) {
        // Selects what the input already holds, so that typing replaces it. Tab then moves from
        // the account to the password.
        process().system.press("Ctrl+A");
        process().keyboard.type(words);
        process().system.press("Tab");
    }
    // Reading both inputs together shows that each word went into its own and that nothing older
    // remained.
    EXPECT_EQ(client.read("txtReg_account") + client.read("txtReg_pw"), "newcomersecret1");
    process().system.press("Return");
    client.wait(1);
    EXPECT_FALSE(client.sees("btnRegister"));
}

TEST(Window, ReturnLeadsToAnEmptyInputBeforeItAgrees) {
    Client client(Client::Servers::standIn);
    client.play("wait 1\ntap txtIn_account");
    const std::string tip = lang("login.info");
    process().keyboard.type("somebody");
    client.play("press Return");
    EXPECT_FALSE(client.sees(tip));
    // The password is still empty, so the first Return moves there instead of sending the form. On
    // the empty input itself the second Return does send it, and the tip appears.
    EXPECT_EQ(process().keyboard.focused().name(), "txtIn_pw");
    client.play("press Return");
    EXPECT_TRUE(client.sees(tip)) << "he has left it empty";
}

TEST(Window, ReturnEntersTheGameFromTheTitleScreen) {
    Client client(Client::standIn);
    client.play("tap 快速注册\ntap 注册并登录\ntap 确定\nwait 1\npress Return\nsees 踏入仕途");
}

TEST(Window, AChatNeedsNoClickBetweenTwoLinesAndOneEscapeLeadsOut) {
    Client client(Client::veteran);
    client.play("tap chatPanel in gBottom\nwait 1\ntap input");
    // There is no tap between the lines: if Return took the focus from the input, the second line
    // would not reach the chat.
    for (const std::string line : {"早安", "今日天晴"}) {
        process().keyboard.type(line);
        client.play("press Return\nwait 1\nsees " + line + " in listView1");
    }
    client.play("press Escape\nwait 1\nsees not inputBox");
}

TEST(Window, ReturnAgreesToNoQuestionThatHasJustOpened) {
    Client client;
    bool hasAgreed = false;
    popup("?", {{"好", [&] { hasAgreed = true; }}, {"不好"}});
    // Pressed in the moment the popup opens, when the key may have been meant for what was there
    // before. Half a second later the same key agrees.
    process().system.press("Return");
    EXPECT_FALSE(hasAgreed);
    client.wait(0.5);
    process().system.press("Return");
    EXPECT_TRUE(hasAgreed);
}

TEST(Window, TheGameHearsWhetherThePlayerLooks) {
    Client client;
    // Starts with false, so that the following true has to be a change and not merely the initial
    // state.
    for (const bool active : {false, true}) {
        process().system.focus(active);
        EXPECT_EQ(proxy<AppActiveProxy>().isActive, active);
    }
}

}  // namespace
