// The roads of the engine that the scenario does not take, but for payments.
#include "drawer.h"
#include "game/baner/baner.h"
#include "game/login/login.h"
#include "game/set/set.h"
#include "platform/payment.h"
#include "platform/roads.h"
#include "platform/server_info.h"
#include "platform/values.h"
#include "sornmvc/config.h"

namespace {

// Asks for a login as a step of its own and leaves it unanswered.
void logInAgain(Phone& phone) {
    phone.act([] { channel().doLogin(); });
}
// Cuts the record out of the last request, from {"openkey to the first of the closing braces.
// Gives an empty text if nothing was sent. It throws if the record does not begin with openkey.
std::string gameLogin(const Phone& phone) {
    const Texts all = phone.sent("loginAccount");
    if (all.empty()) return "";
    const auto begin = all.back().find(R"({"openkey)");
    return all.back().substr(begin, all.back().rfind("}},") + 1 - begin);
}

// Each road has a title, a channel and its steps, which begin after phone.start(). Without the
// hooks of a Walk the native calls are not among the events, so heard() brings tips, polls,
// restarts and payments, and the calls are counted with count().
const ChannelRoad roads[] = {
    // ---- the login
    {"a refused login forgets, and enter asks again", "rovnib",
     [](Phone& phone) {
         // The same login is answered a second time, now with a refusal. It takes the account
         // away, so entering sends no game login and asks for a second native one.
         phone.logIn();
         phone.heard();
         phone.answerLast(false);
         EXPECT_EQ(phone.heard(), Texts{"tip:登录失败"});
         phone.enter();
         EXPECT_EQ(gameLogin(phone), "");
         EXPECT_EQ(phone.count("login"), 2);
     }},
    {"an empty token counts, a missing one does not", "rovlib",
     [](Phone& phone) {
         // The parts are divided by "|". The bar at the end makes the token empty but present.
         phone.answer("login", {textValue("success|id")});
         EXPECT_FALSE(channel().hasAccount());
         phone.answer("login", {textValue("success|id|")});
         EXPECT_TRUE(channel().hasAccount());
     }},
    {"a login that fails at once is tried again after a second, another in the next step", "miui",
     [](Phone& phone) {
         // The first refusal comes right after the call, so the next try waits: none after 0.9
         // seconds. The second login has been open for more than a second when it is refused, so
         // the third follows within 0.02.
         phone.answerLast(false);
         phone.wait(0.9);
         EXPECT_EQ(phone.count("login"), 1);
         phone.wait(1.5);
         phone.answerLast(false);
         EXPECT_EQ(phone.count("login"), 2);
         phone.wait(0.02);
         EXPECT_EQ(phone.count("login"), 3);
     }},
    {"a silent login frees the screen, and its late answer counts", "rovlib",
     [](Phone& phone) {
         // The limit is 30 seconds: the indicator is still up at 29 and gone at 30.1. Only the
         // indicator is given up, not the callback.
         logInAgain(phone);
         phone.wait(29);
         EXPECT_TRUE(phone.isWaiting());
         phone.wait(1.1);
         EXPECT_FALSE(phone.isWaiting());
         phone.logIn();
         EXPECT_TRUE(channel().hasAccount());
     }},
    {"so does a silent payment, after a minute", "miui",
     [](Phone& phone) {
         // Here the limit is 60 seconds, looked at from both sides, at 59.5 and 60.5.
         phone.logIn(), phone.enter(), phone.heard();
         phone.pay();
         phone.wait(59.5);
         EXPECT_TRUE(phone.isWaiting());
         phone.wait(1);
         EXPECT_FALSE(phone.isWaiting());
         phone.answerLast(true);
         EXPECT_EQ(phone.heard().back(), "paid");
     }},
    {"one login at a time, until 30 seconds have passed or the game starts again", "rovdas",
     [](Phone& phone) {
         // The login of the start is still open, so entering adds none. The restart lifts the lock
         // at once, the 30 seconds lift it the second time.
         phone.enter();
         EXPECT_EQ(phone.count("login"), 1);
         restart(phone);
         EXPECT_EQ(phone.count("login"), 2);
         phone.wait(30);
         phone.enter();
         EXPECT_EQ(phone.count("login"), 3);
     }},
    {"a failed call ends its line and drops the indicator", "vivo",
     [](Phone& phone) {
         // The poll would come from a later step of the same line. The 3 seconds show that it was
         // not reached.
         phone.logIn(), phone.enter();
         const OrderPoll screen;
         phone.heard();
         phone.native->fails = true;
         phone.pay();
         EXPECT_FALSE(phone.isWaiting());
         phone.wait(3);
         EXPECT_EQ(phone.heard(), Texts());
         EXPECT_EQ(phone.complaints(), Texts{"native call error:com/game/platform/PlatformVivo:pay"});
     }},
    {"so does one that is made later", "appstorerovgoz",
     [](Phone& phone) {
         // The call is made some time after doLogin(), so the failure is looked for after 0.6
         // seconds.
         phone.native->fails = true;
         logInAgain(phone);
         phone.wait(0.6);
         EXPECT_FALSE(phone.isWaiting());
         EXPECT_EQ(phone.complaints().size(), 1U);
     }},
    {"a timer that drops the indicator runs though the call fails", "rovfik",
     [](Phone& phone) {
         // First the login of the start must run out, or its lock and its timer would disturb the
         // count.
         phone.wait(31);
         phone.native->fails = true;
         logInAgain(phone);
         EXPECT_EQ(phone.complaints().size(), 1U);
         phone.wait(29);
         // The failed call has dropped the indicator, so it is put up by hand. It lasts at 29.5
         // seconds and is gone at 30.1, which shows that the timer of the failed login was running
         // all the while.
         waiting(true);
         phone.wait(0.5);
         EXPECT_TRUE(phone.isWaiting());
         phone.wait(0.6);
         EXPECT_FALSE(phone.isWaiting());
     }},
    {"what no login reply has brought goes as nil", "appstorerovzob",
     [](Phone& phone) {
         // The reply arrives but holds no data. The missing values must go as nil, while userId
         // goes as an empty text.
         phone.servers->answers["loginAccount"] = {200, "{}"};
         phone.logIn();
         phone.act([] { channel().doGameLogin([] {}); });
         phone.wait(0.1);
         EXPECT_EQ(lastCall(phone), R"(setLoginCallBack(access_token=nil userId="" user_name=nil))");
     }},
    {"where nothing native exists nobody waits", "rovlib",
     [](Phone& phone) {
         // With no native side there would be no answer to end the waiting.
         phone.native->kind = System::windows;
         logInAgain(phone);
         EXPECT_FALSE(phone.isWaiting());
     }},
    {"an answer inside its call comes behind the rest of the line", "appstorerovfos",
     [](Phone& phone) {
         // The callback is called before the native call has returned. If it were handled right
         // there, the rest of the line would set the mark after the answer had cleared it, and
         // polls would follow.
         phone.logIn(), phone.enter();
         const OrderPoll screen;
         phone.heard();
         phone.native->onCall = [](const NativeCall& call) { callbackIn(call)({flagValue(false)}); };
         phone.pay();
         phone.wait(3);
         EXPECT_EQ(phone.heard(), Texts()) << "the answer has cleared the mark";
     }},
    {"values go into the game login as they came", "appstorerovteg",
     [](Phone& phone) {
         // The number and the record keep their kinds and do not become text. The empty Json() in
         // fourth place leaves no field behind.
         phone.answer("login", {flagValue(true), numberValue(17), recordValue({{"a", flagValue(false)}}), Json(),
                                textValue("5")});
         phone.enter();
         EXPECT_EQ(gameLogin(phone), R"({"openkey":{"a":false},"openid":17,"platform":"ed","parm2":"5"})");
     }},
    {"a game login without a successful reply is not sent twice", "rovgom",
     [](Phone& phone) {
         // The reply is no success, so the second entry starts over with a native login instead of
         // repeating the request.
         phone.servers->answers["loginAccount"] = {200, R"({"s":2})"};
         phone.logIn(), phone.enter(), phone.enter();
         EXPECT_EQ(phone.sent("loginAccount").size(), 1U);
         EXPECT_EQ(phone.count("login"), 2);
     }},
    {"the ids stand in the address", "rovfik",
     [](Phone& phone) {
         phone.logIn(), phone.enter();
         EXPECT_TRUE(has(phone.sent("loginAccount").at(0), "&uid=id&token=token&"));
     }},
    {"an unsigned login has an empty signature; a signature after a restart lets nobody in", "appstorerovgen",
     [](Phone& phone) {
         // The signature is asked for in one session and answered in the next, which must not send
         // the game login of the old one.
         phone.logIn();
         phone.act([] { game::baner::initGame(); });
         restart(phone);
         phone.answer("avmpSign", {flagValue(false)});
         EXPECT_EQ(gameLogin(phone), "");
         // With the setting at 0 and the stored field gone, the login goes out at once with an
         // empty list in place of the signature.
         channel().fields.erase("avmpData");
         platform().settings.avmp = "0";
         phone.enter();
         EXPECT_TRUE(has(gameLogin(phone), R"("parm5":[])"));
     }},
    {"a signature that never comes keeps nobody out", "appstorerovgen",
     [](Phone& phone) {
         // After 10 seconds the login goes out without the signature. The answer that comes later
         // must not send it again.
         phone.logIn();
         phone.act([] { game::baner::initGame(); });
         EXPECT_TRUE(phone.isWaiting());
         phone.wait(10.1);
         EXPECT_EQ(phone.sent("loginAccount").size(), 1U);
         phone.answerDevice();
         EXPECT_EQ(phone.sent("loginAccount").size(), 1U);
     }},
    {"an account that is given up while its signature is awaited does not enter", "appstorerovsam",
     [](Phone& phone) {
         // The game login is held back until the signature is there, and by then the account is
         // gone. The answer leads to one more native login instead.
         phone.logIn();
         phone.act([] { game::baner::initGame(); });
         phone.act([] { channel().doSwitchAccount(); });
         const auto asked = phone.count("login");
         phone.answerDevice();
         EXPECT_EQ(phone.sent("loginAccount"), Texts());
         EXPECT_EQ(phone.count("login"), asked + 1);
     }},

    // ---- restarts
    {"the account of a switch report outlives the restart and spares one login", "rovnuv",
     [](Phone& phone) {
         // The report restarts the game, and the new session takes its account from it, so the
         // count stays at the one login of the start. The second restart has nothing left to use
         // and asks again.
         floatSwitchAccount("SdkSwitch|other|key|x");
         phone.wait(0.1);
         phone.enter();
         EXPECT_EQ(phone.count("login"), 1);
         EXPECT_EQ(gameLogin(phone), R"({"openkey":"key","openid":"other","platform":"ed","parm1":"x"})");
         restart(phone);
         EXPECT_EQ(phone.count("login"), 2);
     }},
    {"a brief resume is used up by the next login, or taken back", "rovkog",
     [](Phone& phone) {
         // Even without an account to use, the report spares the login of the restart. The next
         // doLogin() finds the resume used up and calls.
         floatSwitchAccount("success|other");  // without a token
         phone.wait(0.1);
         EXPECT_EQ(phone.count("login"), 1);
         phone.logIn();
         logInAgain(phone);
         EXPECT_EQ(phone.count("login"), 2);
         // Both reports arrive before the new start has come to its login, so the logout takes
         // back what the first has set, and a third login is made.
         for (const char* report : {"success|other|key", "logout"}) floatSwitchAccount(report);
         phone.wait(0.1);
         EXPECT_EQ(phone.count("login"), 3);
     }},
    {"a switch that is only begun gives up the account and leaves the resume", "rovnim",
     [](Phone& phone) {
         // The answer sets the resume, and the second switch clears the account alone. The
         // restarted game therefore still makes no login, and the one after it does.
         phone.act([] { channel().doSwitchAccount(); });
         phone.answer("switchAccount", {textValue("success|other|key")});
         phone.act([] { channel().doSwitchAccount(); });  // before the new start has come to its login
         EXPECT_FALSE(channel().hasAccount());
         phone.wait(0.1);
         EXPECT_EQ(phone.count("login"), 1);
         logInAgain(phone);
         EXPECT_EQ(phone.count("login"), 2);
     }},
    {"the steps behind a restart run in the new session", "appstorerovbiv",
     [](Phone& phone) {
         phone.logIn(), phone.enter();
         floatSwitchAccount("");
         // The empty uid shows that the session is already new, so the indicator was put up behind
         // the restart.
         EXPECT_TRUE(phone.isWaiting() && serverinfo().uid.empty());
         phone.wait(0.1);
     }},
    {"a listener given again replaces the old one", "rovpun",
     [](Phone& phone) {
         // The old callback is kept by hand and called after the restart, where it must do
         // nothing. The one given last still restarts the game.
         const NativeCallback old = callbackIn(phone.native->calls.at(0));
         restart(phone);
         old({});
         EXPECT_EQ(phone.heard(), Texts());
         phone.answer("goubleLogout", {});
         EXPECT_EQ(phone.heard(), Texts{"restart"});
     }},
    {"a payment is answered after a restart, and twice", "rovzin",
     [](Phone& phone) {
         // The payment is answered twice while nobody can receive it: first no server is chosen,
         // then the buyer is missing. Both times there is just the tip. After the next entry it is
         // credited once, not twice.
         phone.logIn(), phone.enter(), phone.pay();
         phone.act([] { session().restart(); });
         phone.answer("pay", {textValue("success")});
         EXPECT_EQ(phone.heard(), Texts{"tip:支付成功"}) << "no server is chosen";
         phone.wait(0.1);
         phone.answer("pay", {textValue("success")});
         EXPECT_EQ(phone.heard(), Texts{"tip:支付成功"}) << "its buyer is not there";
         phone.logIn(), phone.enter();
         EXPECT_EQ(phone.heard(), Texts{"paid"});
     }},
    {"the SDK hands the exit over to the game", "rovbab",
     [](Phone& phone) {
         // The answer true does not end the game here; it clears isSdkExit, so that the game
         // handles the exit itself.
         phone.logIn();
         process().system.press("Back");
         phone.answerLast(true);
         EXPECT_FALSE(channel().isSdkExit || process().system.isOver());
     }},
    {"before the first entry role data are empty", "rovmun",
     [](Phone& phone) {
         // The server is known before the entry, the role is not: its texts go empty and its
         // number as 0. Here the answer true does end the game.
         proxy<game::baner::BanerProxy>().isInBaner = false;
         process().system.press("Back");
         EXPECT_EQ(lastCall(phone), R"(exitGame(@ "" "" "" 7 myserver #0 ""))");
         phone.answerLast(true);
         EXPECT_TRUE(process().system.isOver());
     }},

    // ---- hooks
    {"pages and extras", "rovsem",
     [](Phone& phone) {
         phone.logIn(), phone.enter();
         EXPECT_TRUE(channel().contactUs() && !channel().cafeInfo());
         EXPECT_EQ(lastCall(phone), "contactUs(#0)");
         // With a host of its own the link does not depend on the settings. The inner address is
         // percent-encoded, ":" as %3A and "/" as %2F, so that it stays one value of the query.
         overrideSetting("pageHost.awardLink", "http://own/");
         channel().extra("awardLink", {}, "");
         EXPECT_EQ(
             process().system.browsed(),
             "http://own/redirect.html?redirectUrl=http%3A%2F%2Fown%2Fmission.html&gameCode=tazu&uid=id&timestamp=x4"
             "&sign=token&platform=dov&fromType=sdk&serverCode=7&roleId=7001&roleName=name");
     }},
    {"a union that he has only searched for is not his", "rovnol",
     [](Phone& phone) {
         phone.logIn(), phone.enter();
         // There is a club record, but with the id 0, and that must count as having no union.
         newCS().moni(R"({"a":{"club":{"memberInfo":{"cid":0}}}})");
         channel().doSubmitGameInfo("levelUp");
         EXPECT_TRUE(lastCall(phone).ends_with(" 无)"));
     }},
    {"an empty name has a stand-in, the name 0 has none", "rovnim",
     [](Phone& phone) {
         phone.logIn(), phone.enter();
         // Only the empty text is replaced. "0" is a name like others and must not be taken for a
         // missing one.
         for (const std::string name : {"", "0"}) {
             newCS().moni(R"({"u":{"user":{"user":{"name":")" + name + R"("}}}})");
             channel().doSubmitGameInfo("levelUp");
             EXPECT_TRUE(has(lastCall(phone), name.empty() ? " 7001 default " : " 7001 0 ")) << lastCall(phone);
         }
     }},
    {"a level of 0 goes as 1", "vivo",
     [](Phone& phone) {
         phone.logIn(), phone.enter();
         newCS().moni(R"({"u":{"user":{"user":{"level":0}}}})");
         channel().doSubmitGameInfo("levelUp");
         EXPECT_TRUE(lastCall(phone).ends_with(" myserver 1 5)")) << lastCall(phone);
     }},
    {"the entry mark is the step until that is above 0", "rovfal",
     [](Phone& phone) {
         phone.logIn(), phone.enter();
         // The steps -1 and 0 go out unchanged, as #-1 and #0, while 1 gives #1700.
         for (const std::string step : {"-1", "0", "1"}) {
             newCS().moni(R"({"u":{"user":{"user":{"step":)" + step + "}}}}");
             channel().doSubmitGameInfo("levelUp");
             EXPECT_TRUE(lastCall(phone).ends_with(" #" + (step == "1" ? "1700" : step) + ")")) << lastCall(phone);
         }
     }},
    {"a guest is made once, and saved", "google",
     [](Phone& phone) {
         // No native login is answered; the channel makes the account itself. parm3 is 1 for the
         // new guest and 0 when the saved one comes back after the restart.
         phone.enter();
         EXPECT_TRUE(has(gameLogin(phone), R"("parm2":7,"parm3":1)"));
         const std::string guest = channel().loginId();
         EXPECT_EQ(proxy<game::login::LoginProxy>().getAcountItem().name, guest);
         restart(phone);
         phone.enter();
         EXPECT_TRUE(has(gameLogin(phone), R"("parm3":0)") && channel().loginId() == guest);
     }},
    {"a server that is not open is not entered", "google",
     [](Phone& phone) {
         // Server 7 is listed again with another status. The events so far are cleared first, so
         // that the tip stands alone.
         newCS().moni(R"({"a":{"system":{"server_list":[{"id":7,"url":"http://game/","status":4}]}}})");
         phone.heard(), phone.enter();
         EXPECT_EQ(phone.heard(), Texts{"tip:" + lang("server.serverReady")});
         EXPECT_EQ(gameLogin(phone), "");
     }},
};

// Starting is the same for all roads and is handed in, so the steps in the table begin with a
// running game.
TEST(ChannelEngine, TakesEveryRoad) {
    for (const ChannelRoad& road : roads) road.go([](Phone& phone) { phone.start(); });
}

// Unlike a restart, this ends the whole phone: each round has its own, and the first is gone
// before the second begins. Only the content of the drawer is shared, and it must be in place
// before start().
TEST(ChannelEngine, AGuestComesBackAfterTheEndOfTheGame) {
    const auto drawer = std::make_shared<Drawer::Content>();
    Texts guests;
    for (int start = 0; start < 2; ++start) {
        Phone phone("google");
        process().secrets.keepIn(std::make_unique<Drawer>(drawer));
        phone.start(), phone.enter();
        guests.push_back(channel().loginId());
    }
    // Two empty ids would be equal as well.
    EXPECT_FALSE(guests[0].empty());
    EXPECT_EQ(guests[0], guests[1]);
}

// Reads the record for channel x alone: the nonsense under channel y brings no complaint. The
// phone is there to collect the complaints.
TEST(ChannelRecord, AWrongLineIsReportedAndLeftOut) {
    Phone phone("oppo");
    const auto record = channels::readRecord("x", R"(defaults android
  exit >exitGame(@quit)
channel x  # a comment
  pay    tipps : >pay(@)
  pay    : >pay(@ monney)
  logout forgett
  exit   >exitGame(@quitt)
  dance  nothing
  report >report("open)
  switch >switch(vip:upper)
channel y
  pay    nonsense
)",
                                             "file");
    // Lines are counted from 1, beginning with "defaults android", so the wrong ones are 4 to 10,
    // and each of them is reported on its own without stopping the reading.
    Texts expected{"4: an unknown option tipps",    "5: an unknown value monney",    "6: an unknown step forgett",
                   "7: an unknown callback @quitt", "8: an unknown operation dance", "9: an open text \"open",
                   "10: an unknown change upper"};
    for (auto& line : expected) line = "file:" + line + ", the line is left out";
    EXPECT_EQ(phone.complaints(), expected);
    // The wrong exit line of channel x is dropped, so the exit from the defaults stays in force.
    EXPECT_EQ(record.value().lines.size(), 1U) << "the default";
}

}  // namespace
