/*
 * Tests the tomb from its grid down to the prizes of a fight. Cells come from the server under
 * running ids and are sorted into layers, a boss is entered from his cell, and a hit is played
 * from the reply to it. Several tests leave an old or a cancelled state behind and check that the
 * next step does not take it up.
 */
#include "game/gravekeeper/gravekeeper.h"
#include "client.h"

using namespace game::gravekeeper;

TEST(Gravekeeper, CellsFindTheirLayersAndStraysAreLeftOut) {
    Client client;
    // A layer has six cells and the ids begin at 1: 6 ends the first layer, 7 begins the second,
    // and 1002 is 167 times 6, the last of all. 0, 1003 and -4 have no place and must be dropped.
    client.reply(R"({"a":{"tomb":{"info":{"grid":[{"id":0},{"id":6},{"id":7},{"id":1002},{"id":1003},{"id":-4}]}}}})");
    std::string places;
    for (const Layer& layer : totalGrid())
        for (std::size_t i = 0; i < layer.cells.size(); ++i)
            if (layer.cells[i]) places += toText(layer.layerNum) + "." + toText(i + 1) + " ";
    EXPECT_EQ(places, "1.6 2.1 167.6 ");
    client.show(graveadventureView);
    // Only the layers near the view are built, not all 167.
    EXPECT_LT(client.count("btnbox1"), 12);
}

TEST(Gravekeeper, TheChosenLayerComesIntoView) {
    Client client;
    client.show(graveadventureView);
    // From the middle to the last and back to the first, so both ends of the list are reached.
    for (const Id layer : {84, 167, 1}) {
        upChooseJump(layer);
        client.wait(1);
        EXPECT_TRUE(client.sees(toText(layer) + "层")) << layer;
    }
}

TEST(Gravekeeper, ExploresDoubleInPriceWithoutOverflowing) {
    EXPECT_EQ(priceOfExplore(0), 10);
    // 10 doubled three times. After 900 doublings no integer could hold the price, so it has to
    // stop growing before it turns negative.
    EXPECT_EQ(priceOfExplore(3), 80);
    EXPECT_GT(priceOfExplore(900), 0);
}

TEST(Gravekeeper, TheGateOpensWhenItsCountdownEnds) {
    Client client(Client::veteran);
    // Taken from the server's clock, so that 90 seconds remain whenever the test runs. The two
    // minutes skipped below pass the end while the gate is open.
    const std::string start = toText(proxy<ServerClock>().second + 90);
    client.play(R"(given tomb.info {"state":1,"cd":{"label":"tomb_start","next":)" + start + "}}\ndo showWaitView");
    client.play("sees 00:01:*\nsees not fightBtn\nskip 2m\ntap fightBtn\nsees btnbox1");
    // This time no countdown ends while the gate is shown, so the button has to come from the time
    // at opening.
    gravekeeperWaitView.hide();
    client.show(gravekeeperWaitView);
    EXPECT_TRUE(client.sees("fightBtn")) << "it was over when the gate came into view";
}

TEST(Gravekeeper, ABossWhoHasDiedMeanwhileIsNotFought) {
    Client client;
    client.reply(R"({"a":{"tomb":{"info":{"grid":[{"id":1,"npc":7}]}}}})");
    client.show(graveadventureView);
    client.tap("boss");
    // The cell changes after the tap. Its status 1 has to count, not what was drawn when he
    // tapped.
    client.reply(R"({"a":{"tomb":{"info":{"grid":[{"id":1,"npc":7,"status":1}]}}}})");
    EXPECT_FALSE(gravefightView.isShown());
    client.play("sees 敌人已死亡");
}

TEST(Gravekeeper, TheScoreOfAKillIsNotTakenForTheItemOfItsId) {
    Client client;
    client.reply(R"({"a":{"tomb":{"drop":[{"npc":7,"score":20}]}}})");
    client.show(graverewardView);
    client.play("tap 击杀奖励\nsees icon/btn");
    // The icon is there but takes no tap, because 7 is the id of the npc and not that of an item.
    EXPECT_FALSE(client.canTap("icon/btn"));
}

TEST(Gravekeeper, ACancelledRevivalLeavesTheNextKillAlone) {
    Client client(Client::veteran);
    // Hero 2 is to be revived, but the question is cancelled and the list closed. The attack that
    // follows must be an ordinary one and end in a kill, without the revival coming up again.
    client.play(R"(given hero.heroList [{"id":1,"level":300,"zz":{"e1":9}},{"id":2,"level":1,"zz":{"e1":1}}]
        given tomb.bossft [{"id":2,"h":0,"f":1}]
        given tomb.info.grid [{"id":1,"npc":7}]
        do showAdventureView
        tap boss
        tap btn_servant
        tap "恢*复"
        tap gCancel
        tap closeBtn
        tap btn_fight
        sees 恭喜大人击杀*)");
}

TEST(Gravekeeper, AHitWithoutAResultGivesTheButtonBackAndPlaysNoOldOne) {
    Client client;
    // The win in this state belongs to an earlier hit. It would be played again if the view took
    // whatever result it finds after a reply.
    client.reply(R"({"a":{"hero":{"heroList":[{"id":1,"level":9,"zz":{"e1":9}}]},
        "tomb":{"playInfo":{"hp":9,"totalHp":9},"win":{"hit":9,"status":1}}}})");
    client.show(gravefightView, 37, aliveBoss, 7);
    for (const char* reply : {R"({"s":0})", R"({"s":1})", "{}"}) {
        // Each round also proves that the one before has given the button back.
        client.tap("btn_fight");
        EXPECT_EQ(client.sent(), R"({"tomb":{"play":{"hid":1,"id":37}}})");
        client.reply(reply);
        client.wait(3);
        EXPECT_FALSE(gravekillAwardView.isShown()) << reply;
    }
}

TEST(Gravekeeper, ANamesakesPrizeIsNotHis) {
    // The name is the same in each case. A uid that differs rules him out, while 0 says nothing
    // about the killer and leaves it to the name.
    const std::pair<int, bool> killers[] = {{2000001, true}, {3000001, false}, {0, true}};
    for (const auto& [uid, isOwn] : killers) {
        Client client;
        client.reply(
            R"({"a":{"user":{"user":{"uid":2000001,"name":"甲"}},"tomb":{"killInfo":{"killer":{"name":"甲","uid":)" +
            toText(uid) + "}}}}}");
        gravefightView.show(1, deadBoss, 1);
        client.wait(2);
        EXPECT_EQ(client.sees("scbg"), isOwn) << uid;
    }
}
