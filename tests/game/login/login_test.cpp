#include "game/login/login.h"
#include "client.h"
#include "drawer.h"
#include "game/baner/baner.h"
#include "platform/platform.h"

using namespace game::login;

// A record is name&password&time, joined by a bar. An entry without a name is dropped, and a time
// that is no number reads as 0.
TEST(Accounts, AreKeptAsTheyAlwaysWere) {
    auto accounts = readAccounts("first&secret&50|&lost&3|second&&x|third&p&90");
    EXPECT_EQ(writeAccounts(accounts), "first&secret&50|second&&0|third&p&90");
    // The account just used goes first whatever its time, so first with 70 stands before third
    // with 90.
    remember(accounts, {"first", "new", 70});
    EXPECT_EQ(writeAccounts(accounts), "first&new&70|third&p&90|second&&0") << "the last one, then by their time";
    // Separators inside a value would break the record: a name with a bar is not kept at all,
    // while a password with an ampersand is left out and its name stays.
    remember(accounts, {"no|name", "p", 80});
    remember(accounts, {"fourth", "a&b", 80});
    EXPECT_EQ(writeAccounts(accounts), "fourth&&80|third&p&90|first&new&70|second&&0");
    EXPECT_TRUE(readAccounts("").empty());
}

/// The account centre sees what the screen lets through.
TEST(Login, FieldsAreCheckedFirst) {
    Client client(Client::Servers::standIn);
    client.wait(1);
    // Each case passes the checks before the one it fails. The five Chinese signs take 15 bytes in
    // UTF-8 and pass as a name, so the tip is about the password, which has 16 signs.
    const struct {
        const char *name, *password, *tip;
    } cases[] = {{"", "secret", "请输入账号和密码"},
                 {"12345", "secret", "账号长度为6至15位"},
                 {"一二三四五", "0123456789abcdef", "密码长度为6至15位"},
                 {"nobody", "secret", "账号或密码不对"}};
    for (const auto& [name, password, tip] : cases) {
        for (const auto& [field, typed] : {std::pair("txtIn_account", name), {"txtIn_pw", password}}) {
            // The field still holds what the last case typed, so it is emptied first.
            process().scene.stage().find(field).text("");
            client.tap(field);
            process().keyboard.type(typed);  // nothing is cut off behind the player's back
        }
        client.tap("btnLogin");
        EXPECT_TRUE(client.sees(tip)) << name;
        client.wait(2);
    }
    EXPECT_TRUE(loginView.isShown());
    // Failed attempts must not enter the list of accounts.
    EXPECT_EQ(proxy<LoginProxy>().getAcountList().size(), 0U);
}

// The four answers are no answer at all, an error status, a body that is no JSON, and valid JSON
// that lacks what a login needs. All must end in the same tip.
TEST(Login, ASilentAccountCentreIsNoSilentLogin) {
    for (const engine::HttpAnswer& answer : {engine::HttpAnswer(), {500, "{}"}, {200, "<html>"}, {200, "{}"}}) {
        Client client(Client::Servers::standIn);
        client.wait(1);
        // Set only after the first second, so the start itself gets proper answers. The reference
        // to answer holds because the client dies before the loop moves on.
        client.line->spoil = [&answer](const auto&, auto& given) { given = answer; };
        for (const auto sign : {"btnQuick", "btnRegister", "确定"}) client.tap(sign);
        EXPECT_TRUE(client.sees("连接失败，请检查网络后重试")) << answer.status << answer.body;
    }
}

TEST(Login, PlayersWhoPressInTheSameSecondGetTheirOwnNames) {
    std::set<std::string> names;
    for (int player = 0; player < 3; ++player) {
        Client client(Client::Servers::standIn);
        client.wait(1);
        client.tap("btnQuick");
        names.insert(process().scene.stage().find("txtReg_account").text());
    }
    // Two of the three may coincide by chance; only three equal names fail.
    EXPECT_GT(names.size(), 1U);
}

TEST(Login, HisOwnPasswordTakesThePlaceOfTheOneMadeUp) {
    Client client(Client::Servers::standIn);
    // Five signs are one too few, and the refusal must come before the question that a made-up
    // password brings.
    client.play("tap btnQuick\ntype txtReg_pw short\ntap btnRegister\nsees 密码长度为6至15位\nsees not 确定");
    client.play("type txtReg_pw garten7\ntap btnRegister");  // he need not copy what he has made up himself
    EXPECT_EQ(proxy<LoginProxy>().getAcountItem().pwd, "garten7");
}

// Gives the process a fake drawer that already holds a record. The process owns it from then on,
// so the reference is good only as long as the process keeps that drawer.
static Drawer& giveDrawer(const std::string& accounts = "") {
    auto drawer = std::make_unique<Drawer>();
    (*drawer->content)["velk_acount"] = accounts;
    // Taken before the move, which empties the pointer but leaves the object where it is.
    Drawer& given = *drawer;
    process().secrets.keepIn(std::move(drawer));
    return given;
}

TEST(Login, ADeviceThatCannotRememberSaysSoOnce) {
    for (const bool hasLockedDrawer : {false, true}) {
        Client client(Client::Servers::standIn);
        if (hasLockedDrawer) giveDrawer().isOpen = false;
        client.wait(1);
        EXPECT_EQ(client.sees("checkBox_login"), hasLockedDrawer);
        // The first press on btnRegister only brings the warning, and declining it leaves the
        // player on the login screen. The second press must go straight through, since the warning
        // comes once.
        for (const auto sign : {"btnQuick", "btnRegister", "取消"}) client.tap(sign);
        EXPECT_TRUE(loginView.isShown());
        client.tap("btnRegister");
        EXPECT_FALSE(loginView.isShown());
        const std::string note = process().store.text("velk_acount");
        EXPECT_TRUE(note.starts_with(channel().loginId() + "&&")) << "the name is kept, but no password: " << note;
        // Having no drawer is no cause for a complaint, but a drawer that refuses is.
        EXPECT_EQ(client.complaints().empty(), !hasLockedDrawer);
    }
}

TEST(Login, ADrawerThatIsSilentOrLockedLosesNoAccount) {
    for (const bool isSilent : {true, false}) {
        Client client;
        // The clock counts milliseconds and the record seconds, so 9000 is written as 9.
        process().clock.pretend(9000);
        Drawer& drawer = giveDrawer("old&secret&5");
        (isSilent ? drawer.answers : drawer.isOpen) = false;
        // The save cannot reach the drawer, so its old record must stay as it was. The new account
        // lives on in memory with its password, and in the store by name alone.
        const auto& accounts = proxy<LoginProxy>();
        accounts.saveNameAndPwd("new", "password", true);
        EXPECT_EQ(accounts.getAcountItem().pwd, "password") << "as long as the game runs";
        EXPECT_EQ((*drawer.content)["velk_acount"], "old&secret&5");
        EXPECT_TRUE(process().store.text("velk_acount").starts_with("new&&9"));
        EXPECT_EQ(client.complaints().size(), isSilent ? 0U : 1U);

        drawer.answers = drawer.isOpen = true;
        // Once the drawer works, keepAccounts joins what memory holds with what the drawer had, so
        // neither side overwrites the other.
        EXPECT_TRUE(accounts.keepAccounts());
        EXPECT_EQ((*drawer.content)["velk_acount"], "new&password&9|old&secret&5");
    }
}

TEST(Login, ADrawerThatIsOpenedLateLosesNoAccount) {
    Client client;
    process().clock.pretend(9000);
    Drawer& drawer = giveDrawer("old&secret&5");
    drawer.isLocked = true;
    // The save has to take in the old record before writing; writing straight away would lose the
    // account named old.
    proxy<LoginProxy>().saveNameAndPwd("new", "password", true);
    EXPECT_EQ((*drawer.content)["velk_acount"], "new&password&9|old&secret&5");
}

TEST(Login, ComesByItselfUnlessThePlayerWantsAnotherAccount) {
    Client client(Client::Servers::standIn);
    process().secrets.keepIn(std::make_unique<Drawer>());
    client.wait(1);
    client.tap("btnQuick");
    client.tap("btnRegister");
    EXPECT_EQ(proxy<LoginProxy>().getAcountItem().name, channel().loginId());
    // With a working drawer the plain store gets nothing, not even the name.
    EXPECT_EQ(process().store.text("velk_acount"), "");

    session().restart();
    client.wait(1);
    EXPECT_FALSE(loginView.isShown()) << "the device remembers";

    // Changing the account must stop the automatic login, or the remembered account would come
    // straight back in.
    session().event([] { game::baner::changeAccount(); });
    client.wait(1);
    EXPECT_TRUE(loginView.isShown());
    for (const auto field : {"txtIn_account", "txtIn_pw"}) process().scene.stage().find(field).text("");
    client.tap("pushDownBtn2");
    client.tap("name");            // fills both again
    client.tap("checkBox_login");  // forgets the password
    client.tap("btnLogin");
    EXPECT_FALSE(loginView.isShown());
    EXPECT_EQ(proxy<LoginProxy>().getAcountItem().pwd, "");
}

TEST(Login, TheWidestNameFitsIntoTheListOfAccounts) {
    Client client;
    // Fifteen signs is the longest name the screen accepts, and W is about the widest letter, so a
    // row that holds this holds the others.
    proxy<LoginProxy>().saveNameAndPwd(std::string(15, 'W'), "", false);
    client.show(loginView);
    client.tap("pushDownBtn2");
    client.wait(0.5);
    EXPECT_EQ(walk::Sight().faults(), Texts());
}
