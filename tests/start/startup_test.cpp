// The real client against the stand-in server, from a cold start into the game.
#include "start/startup.h"
#include "client.h"
#include "cs/guide.h"
#include "cs/user.h"
#include "platform/platform.h"
#include "platform/server_info.h"
#include "sc/account.h"
#include "sc/mail.h"
#include "sc/player.h"
#include "sc/system.h"
#include "sornmvc/config.h"
#include "sornmvc/debug.h"
#include "start/http_net.h"
#include "start/user_center.h"

namespace {

/// One step on the way into the game: what the player does, and how he sees that it has worked.
struct Step {
    std::string path;  // of the server that he needs for it
    std::function<void()> act;
    std::function<bool()> worked;
};

struct Start {
    Start() {
        // The account with which the road logs in later. The & in its password has to survive the
        // way to the server.
        client.game.answer({"/register.php", "", {{"username", "lizhi"}, {"password", "secret&1"}}});
        // Takes the place of the real popup: nothing is shown, and the first button's action is
        // kept for the test to run.
        client.package.command(popup, [this](const std::string&, const Buttons& buttons) { again = buttons[0].run; });
        client.line->spoil = [this](const auto& request, auto& answer) {
            const auto spoiled = std::ranges::find_if(
                toBreak, [&](const auto& p) { return request.address.find(p) != std::string::npos; });
            if (spoiled == toBreak.end()) return;
            // Removed before the answer is spoiled, so each entry breaks one request and the next
            // attempt gets through.
            toBreak.erase(spoiled);
            answer = broken;
        };
    }

    bool go(const Step& step) {
        step.act();
        client.wait(0.1);
        return step.worked();
    }

    Client client{Client::Servers::standIn};
    std::function<void()> again;       // the button of the last popup
    std::vector<std::string> toBreak;  // whose next answer is broken
    engine::HttpAnswer broken;

    // The order matters, as the steps build on what the earlier ones left: the server's address
    // comes from the list, the uid and token from the login. Two steps share "/game", so a path
    // does not name a single step.
    const std::vector<Step> road{
        {"/gateway", [] {}, [] { return platform().settings.printDebug == "1"; }},
        {"/serverlist",
         [] {
             proxy<HttpNet>().load({config().serverUrl, "", [](const auto& reply) { newCS().moni(reply); }});
         },
         [] { return sc::system().server_list.size() == 3; }},
        {"/fastLogin",
         [] {
             UserCenterCommand::login("lizhi", "secret&1", [](const Account& account) {
                 channel().takeOwnAccount(account.name, account.token, account.password);
             });
         },
         [] { return channel().hasAccount(); }},
        {"/game",
         [] {
             const auto& server = sc::system().server_list.at(1);
             serverinfo().url = server.url;
             serverinfo().id = toText(server.id);
             channel().doGameLogin([] {});
         },
         [] { return sc::loginMod().loginAccount.uid == 2000001; }},
        {"/game",
         [] {
             // The requests from here on are made in the player's name, so what the login returned
             // has to be in serverinfo() before the next one is sent.
             serverinfo().uid = toText(sc::loginMod().loginAccount.uid);
             serverinfo().token = sc::loginMod().loginAccount.token;
             newCS(cs::guide::login{.platform = platform().platformType}).send();
         },
         [] { return sc::user().user.uid == 2000001 && sc::mail().mailList.size() == 3; }},
    };
};

TEST(Startup, LeadsIntoTheGame) {
    Start start;
    for (const Step& step : start.road) EXPECT_TRUE(start.go(step)) << step.path;
}

TEST(Startup, DevelopersSeeWhatTravels) {
    Client client(Client::Servers::standIn);
    Texts log;
    client.package.command(
        zz, [&](const std::string& tag, const std::string& json) { log.push_back(tag + " " + json.substr(0, 15)); });
    client.wait(0.1);
    newCS(cs::user::adok{}).send(false);
    client.wait(0.1);
    newCS().send(false);  // asks for nothing, and the server understands that, too
    client.wait(0.1);
    EXPECT_EQ(log, (Texts{R"(server {"a":{"system":)", R"(send {"user":{"adok")", R"(server {"s":0,"a":{"sy)",
                          "send {}", "server {}"}));
}

TEST(Startup, GoesOnAfterABrokenAnswer) {
    for (const engine::HttpAnswer& answer :
         {engine::HttpAnswer{0, ""}, {500, "out of order"}, {200, " "}, {200, "<html>"}, {200, "[]"}}) {
        Start start;
        start.broken = answer;
        start.toBreak = {"/gateway", "/serverlist"};  // both are asked when the game starts
        for (const Step& step : start.road) {
            // Added only now, so that the break hits this very step. "/game" comes twice on the
            // road and is broken both times.
            if (step.path == "/fastLogin" || step.path == "/game") start.toBreak.push_back(step.path);
            start.go(step);
            // Emptied as it is taken, so that a later step without a popup does not press the
            // button of an earlier one. It runs as an event, as a tap would.
            if (const auto again = std::exchange(start.again, nullptr)) session().event(again);
            start.client.wait(0.1);
            // The popup's button may already have repaired the step. If not, the player does it
            // once more, and that has to be enough.
            EXPECT_TRUE(step.worked() || start.go(step)) << step.path << answer.status << answer.body;
        }
        // Nothing is left over, so each planned break has really hit a request.
        EXPECT_TRUE(start.toBreak.empty());
        start.client.complaints();
    }
}

TEST(Startup, APageInPlaceOfAReplyIsALostConnection) {
    Client client(Client::Servers::newcomer);
    // A page that is no JSON and a reply cut off in the middle must lead to the same message.
    for (const char* page : {"<html>", R"({"a":{)"}) {
        client.line->spoil = [page](const auto&, auto& answer) { answer.body = page; };
        bool isGranted = false, isBusyYet = false;
        // Lives outside the callback, so that the alarm is still held after the callback has
        // returned.
        engine::Alarm soon;
        const auto granted = [&] {
            isGranted = true;
            // Looks 0.2 seconds after the grant, within the 0.5 that the test then waits: the
            // waiting screen must be up at this moment and gone at the end.
            soon = session().timers.after(0.2, [&] { isBusyYet = proxy<PopupProxy>().isWaiting(); });
        };
        newCS(cs::user::adok{}).then(granted).send();
        client.wait(0.5);
        // The line is mended before the player taps, so his second request gets a proper reply.
        client.line->spoil = [](const auto&, auto&) {};
        EXPECT_TRUE(client.sees("网络异常，请确认网络正常后重试"));
        client.tap("确定");
        EXPECT_TRUE(isGranted) << "he has asked again";
        client.wait(0.5);
        EXPECT_TRUE(isBusyYet) << "he may just be tapping again what he had tapped before";
        EXPECT_FALSE(proxy<PopupProxy>().isWaiting());
    }
}

TEST(Startup, APackageThatFailsIsReportedAndTheOthersStart) {
    Process process(gameSettings());
    std::string errors;
    // Set before init(), during which the first package throws.
    process.loop.onError = [&](const std::string& error) { errors += error; };
    // The failing package stands first: only then does the command of the second show that the
    // start went on after the error.
    constexpr PackageEntry packages[] = {
        {"broken", [](Package&) { throw std::runtime_error("out of order"); }},
        {"sound", [](Package& package) { package.command(Command<>{"test.sound"}, [] {}); }}};
    GameCore core(packages);
    core.init();
    EXPECT_EQ(errors, "out of order");
    EXPECT_TRUE(session().commands.knows("test.sound"));
}

}  // namespace
