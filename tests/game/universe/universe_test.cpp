/*
 * Checks what the player is told about functions opening with his rank, and where the reminders
 * about a lack lead him. The rank tests depend on order: what is reported before allDataLoaded()
 * is the starting point, and later steps in rank put newly opened functions into tempIds. The
 * reminder tests go from the server's refusal to the shown view, and from its buttons to the
 * screens behind them, once with intercepted commands and then as walks with a newcomer and a
 * veteran.
 */
#include "game/universe/universe.h"
#include "client.h"
#include "game/huaan/huaan.h"
#include "game/newFuncOpen/newFuncOpen.h"
#include "game/player/player.h"
#include "game/union/union.h"
#include "gameui/switches.h"

using namespace game;
using namespace game::universe;

// Sends a user update with nothing but the level in it, so a test can move the player through the
// ranks step by step.
static void reachRank(Client& client, Id level) {
    client.reply(R"({"u":{"user":{"user":{"level":)" + toText(level) + "}}}}");
}

TEST(Universe, OnlyWhatOpensDuringPlayIsAnnounced) {
    Client client;
    auto& universe = proxy<UniverseProxy>();
    // A reference, so the checks below see the entries as they stand after each reply.
    const auto& waiting = proxy<newFuncOpen::NewFuncOpenProxy>().tempIds;
    constexpr Id campaign = 2, unions = 7, drillGround = 8, rebels = 9;
    EXPECT_TRUE(universe.isOpen(campaign)) << "before anything is known";

    proxy<GobalSwitchProxy>().setSettings("hanlin:1");
    reachRank(client, 1);
    allDataLoaded();
    reachRank(client, 2);
    EXPECT_TRUE(waiting.empty()) << "the wives have a tutorial instead";

    proxy<GobalSwitchProxy>().setSettings("hanlin:0");
    allDataLoaded();  // changes nothing the second time
    reachRank(client, 6);
    reachRank(client, 9);
    // The ranks go 1, 2, 6, 9. The entry holds 2, the rank before the step to 6, and the later
    // step to 9 doesn't overwrite it.
    EXPECT_EQ(waiting.at(unions).current, 2) << "as it was while closed";
    EXPECT_TRUE(waiting.contains(drillGround));
    EXPECT_FALSE(waiting.contains(rebels)) << "switched off when the player came";
}

TEST(Universe, WhatIsOpenAtTheLoginIsNoNews) {
    Client client;
    // Rank 9 arrives before loading ends, so repeating it afterwards is no step up and nothing may
    // be queued.
    reachRank(client, 9);
    allDataLoaded();
    reachRank(client, 9);
    EXPECT_TRUE(proxy<newFuncOpen::NewFuncOpenProxy>().tempIds.empty());
}

TEST(Reminders, FollowTheRefusalsThatMeanALack) {
    Client client;
    // An empty button stands for no reminder at all. The last four cases each break one condition:
    // the code has no reminder (10005, 0), the guide is at step 7 instead of 8, or the switch is
    // off.
    const struct {
        Id code, step;
        const char *switches, *button;
    } cases[] = {{10002, 8, "reminderPrompt:1", "前往经营"}, {10064, 8, "reminderPrompt:1", "前往商店"},
                 {10162, 8, "reminderPrompt:1", "前往战场"}, {10177, 8, "reminderPrompt:1", "前往合成"},
                 {10005, 8, "reminderPrompt:1", ""},         {0, 8, "reminderPrompt:1", ""},
                 {10002, 7, "reminderPrompt:1", ""},         {10002, 8, "reminderPrompt:0", ""}};
    for (const auto& [code, step, switches, button] : cases) {
        proxy<GobalSwitchProxy>().setSettings(switches);
        client.reply(R"({"a":{"user":{"guide":{"gnew":)" + toText(step) + R"(}},"system":{"errror":{"type":)" +
                     toText(code) + "}}}}");
        EXPECT_EQ(failedReminderView.isShown(), *button != 0) << code;
        // The button's text is looked for just where one is expected; an empty one passes here
        // because the line above has checked that the view stayed closed.
        EXPECT_TRUE(!*button || client.sees(button)) << code;
        // Closes the view so that the next case can't pass on the reminder of this one.
        failedReminderView.hide();
    }
}

TEST(Reminders, ClearTheStageUnlessTheyLeadToTheEstate) {
    struct Other : Screen {
        Other() : Screen("mail.mail") {}
    };
    constexpr View<> other{"test.other"};
    Client client;
    std::string asked;
    client.package.view<Other>(other);
    // Both commands are caught at -1 and return Flow::stop, so the test learns which link was
    // followed without the real screens opening over `other`.
    client.package.command(
        huaan::showHuaanView, [&] { return asked = "estate", Flow::stop; }, -1);
    client.package.command(
        union_::enterUnionMenu, [&](const std::string& act) { return asked = act, Flow::stop; }, -1);
    client.reply(R"({"a":{"club":{"memberInfo":{"cid":4}}}})");
    client.show(other);

    // A lack of money has a single link, hence no btn2. It leads to the estate and must leave the
    // open screen where it is.
    client.show(failedReminderView, moneyNotEnough);
    EXPECT_FALSE(client.sees("btn2"));
    client.tap("btn1");
    EXPECT_EQ(asked, "estate");
    EXPECT_TRUE(other.isShown());

    // The union's link does the opposite: `other` is gone from the stage and the player stands in
    // the capital.
    client.show(failedReminderView, zouzheNotEnough);
    client.tap("btn1");
    EXPECT_EQ(asked, "requestShopList");
    EXPECT_FALSE(other.isShown());
    EXPECT_EQ(proxy<player::PlayerProxy>().isInHome, player::capital);
}

TEST(Reminders, DontLeadToWhatIsStillShut) {
    Client client(Client::newcomer);
    // For a newcomer both lacks lead to the shop, whereas the veteran below is taken to
    // UnionConvertView for zouzheNotEnough.
    for (const Lack sold : {yanWuLingNotEnough, zouzheNotEnough}) {
        client.play("do showReminder " + toText(Id(sold)) + "\ntap 前往商店\nwait 1");
        EXPECT_EQ(walk::topView(), "game.shop.ShopView");
        client.play("home");
    }
    proxy<GobalSwitchProxy>().setSettings("reminderPrompt:1");  // the old tavern may have tokens
    // The tavern needs a higher rank, so the tap brings a message naming that rank, and the
    // reminder stays open instead of vanishing without leading anywhere.
    client.play("do showReminder " + toText(Id(yanWuLingNotEnough)) + "\ntap 前往酒楼\nsees 官居从七品*");
    EXPECT_TRUE(failedReminderView.isShown());
}

TEST(Reminders, EveryLinkEndsOnItsScreenAndHeFindsBack) {
    const struct {
        Lack lack;
        const char *button, *screen;
    } links[] = {{fightFailed, "btn1", "game.huaan.HuaanView"},
                 {fightFailed, "btn2", "game.servant.ServantView"},
                 {moneyNotEnough, "btn1", "game.huaan.HuaanView"},
                 {yanWuLingNotEnough, "btn1", "game.shop.ShopView"},
                 {juanZhouNotEnough, "btn1", "game.shop.ShopView"},
                 {juanZhouNotEnough, "btn2", "game.activity.ActPopView4"},
                 {jueWeiItem1NotEnough, "btn1", "game.boss.BossChangeView"},
                 {jueWeiItem2NotEnough, "btn1", "game.bag.BagView"},
                 {mingWangNotEnough, "btn1", "game.fight.FightView"},
                 {zouzheNotEnough, "btn1", "game.union.UnionConvertView"}};
    Client client(Client::veteran);
    for (const auto& [lack, button, screen] : links) {
        // Opens another page first, so the link has to work from there and not just from the main
        // screen. The button is given by its path under btnNode, since one lack can offer two
        // links.
        client.play("tap gBtn1\ndo showReminder " + toText(Id(lack)) + "\ntap btnNode/" + button + "\nwait 1");
        EXPECT_EQ(walk::topView(), screen);
        // One client goes through the whole table; a link that left the player stuck would spoil
        // the next case.
        client.play("home");
    }
}
