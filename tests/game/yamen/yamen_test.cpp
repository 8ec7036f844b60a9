/*
 * Feeds the yamen screens with JSON replies through a test client, then checks what the stage
 * shows, which requests go out and which views are open. Replies change the state behind hall(),
 * and the views draw from that state, so a test tells the section first wherever a view needs it
 * at its opening. Time passes only through the client's waits, which makes the moments of blows,
 * sounds and results exact enough to test. Where a test uses hall(), it has made its client
 * beforehand.
 */
#include "game/yamen/yamen.h"
#include "client.h"
#include "game/yamen/hall_views.h"
#include "sornmvc/config.h"
#include "sornmvc/stage.h"

using namespace game;

static yamen::YamenProxy& hall() { return proxy<yamen::YamenProxy>(); }

// The section is pasted into the reply as it stands, so it has to be a complete JSON value.
static void tell(Client& client, const std::string& section) {
    client.reply(R"({"s":1,"a":{"yamen":)" + section + "}}");
}

// Opens the fight view on a won fight between one fighter with 80 of 100 health and another with
// 50 of 50. The reply has to come first, because showFightView is handed nothing and finds the
// blows in the stored result.
static void tellFight(Client& client, const std::string& blows) {
    tell(client, R"({"win":{"fight":{"win":1,"base":[{"hid":1,"hp":80,"hpmax":100},{"hid":2,"hp":50,"hpmax":50}],
                                     "log":)" +
                     blows + "}}}");
    session().event(hall().showFightView);
}

TEST(Yamen, TheMainScreenFollowsTheHallsState) {
    Client client;
    config().appHide = "1";
    hall().setHideShop(true);
    client.show(yamen::yamenView);
    EXPECT_FALSE(client.sees("btnRankBg"));
    // State 77 has to look like state 4, and state 0 shows none of the four parts. State 1 comes
    // last because it is the one that clears the hidden shop.
    const std::pair<int, std::string> steps[] = {{3, "csnone"}, {4, "noaj"},  {77, "noaj"}, {2, "hero"},
                                                 {0, ""},       {14, "hero"}, {1, "cool"}};
    for (const auto& [state, shown] : steps) {
        // Checked ahead of the reply, so the flag has to outlast the first six states. The check
        // after the loop then finds it cleared by the seventh.
        EXPECT_TRUE(hall().isHideShop());
        tell(client, R"({"info":{"qhid":1,"state":)" + toText(state) + R"(},"fight":{"hid":2}})");
        for (const char* part : {"csnone", "noaj", "hero", "cool"})
            EXPECT_EQ(client.sees(part), part == shown) << state << " " << part;
    }
    EXPECT_FALSE(hall().isHideShop());
}

TEST(Yamen, BlowsLandOnTimeAndACriticalOneTakesLonger) {
    Client client;
    Texts sounds;
    for (const char* key : {"game.yamen.hitNormal", "game.yamen.hitCrit"})
        client.package.onCommand(key, [&sounds, key] { sounds.push_back(key); });
    // aid names the striker: 1 hurts the first fighter and 0 the second. So 80 falls by 30 to 50,
    // and 999 against 50 has to stop at 0 instead of going below it.
    tellFight(client, R"([{"aid":1,"damge":30},{"aid":0,"damge":999,"type":1}])");
    client.wait(1.1);
    EXPECT_TRUE(client.sees("80/100"));
    client.wait(0.1);
    EXPECT_TRUE(client.sees("50/100"));
    client.wait(2.8);  // the second blow is 1.75 seconds old
    EXPECT_EQ(sounds, (Texts{"game.yamen.hitNormal", "game.yamen.hitCrit"}));
    EXPECT_TRUE(client.sees("50/50"));
    // The critical blow has sounded by now but takes its health only in this stretch, and the
    // result follows within another 0.2 seconds.
    client.wait(1.1);
    EXPECT_TRUE(client.sees("0/50"));
    EXPECT_FALSE(hall().winView.isShown());
    client.wait(0.2);
    EXPECT_TRUE(hall().winView.isShown());
}

TEST(Yamen, WhoLeavesAFightEarlyGoesOnWhereItHasLeftHim) {
    Client client(Client::veteran);
    // With fstate at 2 a card is still due, so the tap on the hall has to lead to the cards and
    // not to the choice of foes.
    client.play("do YamenCommand.showMainView\ntap hero\ntap 准奏\ngiven yamen.fight.fstate 2\ntap Image_half");
    EXPECT_TRUE(hall().awardView.isShown()) << "the cards come first";
    // After the card the servant is left with 1 health, so the fight confirmed next is one he does
    // not survive.
    client.play("tap card1/back\nwait 1\ntap 点击任意位置继续\ntap closeBtn\ngiven yamen.fight.hp 1");
    client.play("tap Image_half\ntap 确定\ntap closeBtn");
    EXPECT_FALSE(hall().fightView.isShown() || hall().chooseView.isShown()) << "that was the last fight";
}

TEST(Yamen, NobodyWaitsBeforeAnEmptyLineUpForTheLastCard) {
    Client client;
    client.show(hall().chooseView);
    // A card is due while no foes are left, so the choice of foes that is already open has nothing
    // to offer.
    tell(client, R"({"fight":{"fstate":2,"fheros":[]}})");
    tellFight(client, "[]");
    client.play("wait 1\ntap 点击任意位置继续\nsees 请大人任选一张");
    // Hidden by hand, so that the tap on closeBtn reaches the choice of foes and shows that it can
    // still be left.
    hall().awardView.hide();
    client.tap("closeBtn");
    EXPECT_FALSE(hall().chooseView.isShown());
}

TEST(Yamen, ADodgedBlowHurtsNobody) {
    Client client;
    // The handler itself fails the test, at whatever moment of the fight the sound is asked for.
    client.package.onCommand("game.yamen.hitNormal", [] { ADD_FAILURE() << "it sounds like a hit"; });
    tellFight(client, R"([{"aid":1,"damge":0}])");
    client.wait(1.5);
    EXPECT_TRUE(client.sees("闪避"));
    EXPECT_TRUE(client.sees("80/100"));
}

TEST(Yamen, AHugeDamageStaysOnTheScreen) {
    Client client;
    tellFight(client, R"([{"aid":0,"damge":1234567890123}])");
    client.wait(1.5);
    // Thirteen digits and a sign have to be shown in full. Both ends of the node are turned into
    // stage coordinates, so a number that was scaled or moved to fit is measured as the player
    // sees it.
    const Node number = stage().root.find("HpCut");
    EXPECT_EQ(number.text(), "-1234567890123");
    EXPECT_GE(number.toStage({0, 0}).x, 0);
    EXPECT_LE(number.toStage({number.size().w, 0}).x, screenSize.w);
}

TEST(Yamen, TheResultComesOnceAndLiesInFront) {
    for (const bool isSkipped : {false, true}) {
        Client client;
        int results = 0;
        client.package.onCommand(hall().checkWinOrFailed.key, [&] { ++results; });
        // The blows name no aid and count as the second fighter's loss: 50 less twice 20 leaves
        // the 10/50 expected below. Skipping must still take both off.
        tellFight(client, isSkipped ? R"([{"damge":20},{"damge":20}])" : "[]");
        if (isSkipped) client.tap("skipBtn");
        // Long enough for timers left over from the skipped blows to run out, so a second result
        // would be counted.
        client.wait(6);
        EXPECT_EQ(results, 1);
        EXPECT_TRUE(client.sees("winText"));
        EXPECT_EQ(client.count(isSkipped ? "10/50" : "50/50"), 1);
    }
}

TEST(Yamen, TheWonCardLiesWhereThePlayerTapped) {
    Client client;
    tell(client, R"({"fight":{"fstate":2}})");
    client.show(hall().awardView);
    // The tap on the hint comes before a pick and must not close the cards, or card3 could not be
    // tapped after it.
    client.play("tap hint\ntap card3/back");
    EXPECT_EQ(client.sent(), R"({"yamen":{"getrwd":[]}})");
    // items holds what was won and belongs on the tapped card. jiade repeats it along with the two
    // others, so the won one must not turn up a second time on card1, and card4 gets nothing and
    // stays face down.
    tell(client, R"({"fight":{"fstate":0},"win":{"rwd":{"items":[{"id":123,"count":7}],
                     "jiade":[{"id":123,"count":7},{"id":125},{"id":131}]}}})");
    client.play("wait 1.5\nsees 出使令7 in card3\nsees 追杀令1 in card1\nsees card4/back");
    EXPECT_FALSE(client.canTap("card4/back"));
}

TEST(Yamen, AfterTheCardOfTheLastFightTheSortieIsOver) {
    Client client;
    // The end of the sortie is told with the fight, and the reply to the pick does not repeat it.
    // It has to be remembered until the cards are left.
    tell(client, R"({"fight":{"fstate":2},"win":{"fight":{"win":1},"over":{"isover":1}}})");
    client.show(hall().awardView);
    client.play("tap card1/back");
    tell(client, R"({"fight":{"fstate":0},"win":{"rwd":{"items":[{"id":123,"count":7}]}}})");
    client.play("wait 1.5\ntap hint");
    EXPECT_TRUE(hall().seeView.isShown());
}

TEST(Yamen, TheCardsLetThePlayerGoUnlessAPickIsStillDue) {
    // What decides is fstate and not s: a refused pick that brings fstate 0 lets the player go. A
    // refusal without any state leaves fstate at 2, so the cards stay open and the shop does not
    // come.
    const std::pair<std::string, bool> answers[] = {{R"({"s":1,"a":{"yamen":{"fight":{"fstate":0}}}})", true},
                                                    {R"({"s":0,"a":{"yamen":{"fight":{"fstate":0}}}})", true},
                                                    {R"({"s":0})", false}};
    for (const auto& [answer, closes] : answers) {
        Client client;
        tell(client, R"({"fight":{"fstate":2}})");
        client.show(hall().awardView);
        client.play("tap card1/back");
        client.reply(answer);
        client.play("wait 1\ntap hint");
        EXPECT_EQ(hall().awardView.isShown(), !closes) << answer;
        EXPECT_EQ(hall().shopView.isShown(), closes) << answer;
    }
}

TEST(Yamen, AWastedHealAndTheFirstFightWithoutABuffAreAskedAbout) {
    Client client;
    // 20 health is missing. Adding 25 goes out unasked and adding 26 brings the question. Buff 9
    // adds 90 and is not asked about, so the amount alone does not decide.
    tell(client, R"({"fight":{"hp":80,"hpmax":100,"shop":[{"id":4,"add":25},{"id":7,"add":26},{"id":9,"add":90}]}})");
    client.play("do YamenCommand.seladd 7\ntap 取消\ndo YamenCommand.fight 5\ntap 取消");
    EXPECT_TRUE(client.unanswered().empty());
    for (const Id buff : {4, 9}) hall().seladd(buff);
    // This time no question comes, so the fight goes out beside the two buffs, which makes three
    // requests.
    hall().fight(5);
    EXPECT_EQ(client.unanswered().size(), 3);
}

TEST(Yamen, HealthIsCutToTwoDecimals) {
    EXPECT_EQ(yamen::hpShare(57, 100), "57%");
    // 66.666 is cut and not rounded to 66.67. Zeros at the end are dropped, as in 12.5%, and a
    // highest health of 0 gives 0% without a division.
    EXPECT_EQ(yamen::hpShare(2, 3), "66.66%");
    EXPECT_EQ(yamen::hpShare(1, 8), "12.5%");
    EXPECT_EQ(yamen::hpShare(5, 0), "0%");
    // Scaled by 10000 for two decimals, this health would be 4e19, beyond the 9.2e18 that a signed
    // 64-bit number can hold.
    EXPECT_EQ(yamen::hpShare(4'000'000'000'000'000, 8'000'000'000'000'000), "50%");
}

TEST(Yamen, OneKeyNeedsVipSixAndRestsInTheLastTwoHoursOfTheRace) {
    // The vip level is asked first: level 5 gets Tip9 even within the last hours. 7200 seconds
    // before the end still belongs to the rest, 7201 does not, and at 0 the race is over.
    const std::tuple<int, Id, const char*> cases[] = {
        {5, 100, "yamen.Tip9"}, {6, 7200, "yamen.Tip10"}, {6, 7201, "yamen.Tip6"}, {6, 0, "yamen.Tip6"}};
    for (const auto& [vip, left, answer] : cases) {
        Client client;
        // Counted from the client's own clock, so the seconds left are the same whenever the test
        // runs.
        const std::string end = toText(process().clock.second() + left);
        client.reply(R"({"a":{"user":{"user":{"vip":)" + toText(vip) + R"(}},"huodonglist":{"all":[{"id":254,"type":3,
                         "showTime":9000000000,"eTime":)" +
                     end + "}]}}}");
        session().event(hall().showOneKeyConfirm);
        client.wait(0.5);
        EXPECT_TRUE(client.sees(lang(answer))) << vip << " " << left;
    }
}

TEST(Yamen, RevengeOffersTheRestedFromLevelSixtyAndNamesTheEntry) {
    Client client;
    client.reply(
        R"({"a":{"hero":{"heroList":[{"id":1,"level":59,"aep":{"e1":9000}},{"id":2,"level":60,"aep":{"e1":900}},
        {"id":3,"level":60,"aep":{"e1":1200}},{"id":4,"level":99,"aep":{"e1":8000}}]},
        "yamen":{"fclist":[{"id":3,"h":1},{"id":4,"h":0}],
                 "enymsg":[{"id":1,"time":5,"fuser":{"id":70,"level":1}},{"id":2,"time":9,"fuser":{"id":71,"level":1}}]}}})");
    client.play("do YamenCommand.showMesView 2\ntap 复仇");
    EXPECT_EQ(client.count("portrait"), 2);
    client.play("tap 复仇");
    // Of the two on offer servant 3 goes, with 1200 against 900. The entry is named by its time
    // and by the id within fuser, not by its own id.
    EXPECT_EQ(client.sent(), R"({"yamen":{"fuchou":{"hid":3,"fuid":71,"time":9}}})");
}

TEST(Yamen, APullPastTheKillLogsEndAsksForWhatCameBeforeItsOldestRow) {
    Client client;
    tell(client, R"({"kill20log":[{"id":8,"ktime":1,"hid":1,"dkill":3,"user":{"uid":5}},
                                  {"id":9,"ktime":2,"hid":1,"dkill":2,"user":{"uid":6}}]})");
    client.show(hall().moreView);
    // The kill of 2 is left out of the list, so row 8 is both the oldest row and the only one
    // seen. The request has to carry its id.
    client.play("sees *3连杀*\nsees not *2连杀*\ndrag ListView 0 450");
    EXPECT_EQ(client.unanswered(), Texts{R"({"yamen":{"yamenhistory":{"id":8}}})"});
}
