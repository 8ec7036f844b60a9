/*
 * Drives a scripted client through the event icons and checks which windows come up. Taps,
 * openActView and autoOpenActivity are the ways in; session().shown() or a view's isShown() tells
 * the outcome. Icons come from the veteran's own state or from huodonglist replies. The first test
 * measures them against the screens table, so a new icon number needs an entry there unless it is
 * a shop or first-pay icon.
 */
#include "client.h"
#include "game/home/activity_column.h"
#include "game/home/activity_icons.h"
#include "game/home/home.h"

using namespace game;

// Compares ends because the table holds just the last part of a key. Two entries start with a dot
// since NewActPopView7 ends with ActPopView7 too and would otherwise pass for it.
static bool isShownAs(std::string_view end) {
    return std::ranges::any_of(session().shown(), [&](const auto& one) { return one.key.ends_with(end); });
}

/// The veteran's icons by the number in their names, and what they open.
static const std::map<Id, std::string_view> screens{
    {3, "WelfareCardView"},   {270, "ActPopView5"},         {271, "ActPopView6"},       {272, "ActPopView12"},
    {273, "ActPopView13"},    {280, ".ActPopView7"},        {281, "DoubleNinthView"},   {282, ".ActPopView7"},
    {283, "NewActPopView7"},  {284, "ThanksDayView"},       {285, "DoubleElevenView"},  {286, "LaBaDayView"},
    {287, "SevenDaysView"},   {290, "DoubleTwelveView"},    {291, "ChristmasView"},     {293, "ZillionaireView"},
    {294, "CashCowView"},     {295, "RedPacketView"},       {296, "TreasureView"},      {297, "LoverView"},
    {298, "NewYearView"},     {330, "LanternView"},         {331, "YuanBaoXHView"},     {332, "QingMingView"},
    {333, "LaborDayView"},    {334, "NobleView"},           {336, "ZbmzView"},          {337, "RecruitView"},
    {338, "RebelView"},       {339, "DragonBoatView"},      {340, "JrToupiaoView"},     {342, "DuelView"},
    {343, "qiXiView"},        {344, "BindRwdView"},         {346, "MidAutumnView"},     {422, "RobberyView"},
    {427, "AnniversaryView"}, {432, "GravekeeperWaitView"}, {437, "ArbordayView"},      {456, "FoolsdayView"},
    {459, "FeteView"},        {471, "ParadeArmyView"},      {22222, "ActView2"},        {33333, "ActView3"},
    {44444, "ActPopView4"},   {99999, "ActView9"},          {588883, "NationalDayView"}};

TEST(Dispatch, WithinTwoRoundsEveryEventOpensFromItsIcon) {
    Client client(Client::veteran);
    // Numbers are struck off this copy as their icons are visited, so what is left at the end was
    // offered in neither round.
    auto unseen = screens;
    const auto visit = [&](const home::ActivityIcon& icon, const std::string& way) {
        // Events that share a group count as one icon, under the group's number, which also forms
        // the act name to tap.
        const Id number = icon.group > 0 ? icon.group : icon.id;
        if (icon.isShop() || icon.isFirstPay) return;
        // A failed ASSERT leaves just this lambda: the loops go on with the next icon, and
        // screens.at is not reached with a number it lacks.
        ASSERT_TRUE(screens.contains(number)) << number;
        if (unseen.erase(number) == 0) return;
        client.play(way + "tap act" + toText(number) + "/btn\nwait 1");
        EXPECT_TRUE(isShownAs(screens.at(number))) << number;
        client.play("home");
    };
    for (int round = 1; round <= 2; ++round) {
        const auto icons = home::getActivityInfo();
        for (const auto& icon : icons.shown) visit(icon, "");
        for (const auto& icon : icons.hidden) visit(icon, "tap btn_act\nwait 1\n");
        // Round two meets the icons of 240 hours later, from a fresh start.
        client.play("skip 240h\nstart veteran");
    }
    // Comparing with an empty map instead of asking empty() makes a failure print the entries left
    // over.
    EXPECT_EQ(unseen, decltype(unseen)());
}

TEST(Dispatch, WhatHasNoScreenIsAskedForAndOpensNothing) {
    Client client;
    const auto before = session().shown().size();
    for (const auto& [type, id] : {std::pair<Id, Id>{33, 419}, {24, 333}, {41, 290}, {44, 445}}) {
        activity::openActView(type, id);
        // The reply below clears the queue, so each pair has to account for exactly one request of
        // its own.
        EXPECT_EQ(client.unanswered().size(), 1u) << type;
        client.reply("{}");
        EXPECT_EQ(session().shown().size(), before) << type;
    }
}

TEST(Dispatch, ARecommendationOpensByItselfOnlyOnce) {
    struct Advertisement : Mediator {};
    constexpr View<> view{"game.gameRecommendation.GameRecommendationView"};
    for (const int opensItself : {0, 1}) {
        Client client(Client::veteran);
        client.package.view<Advertisement>(view);
        client.play(R"(reply {"a":{"huodonglist":{"all":[{"id":419,"type":33,"switch":)" + toText(opensItself) +
                    "}]}}}");
        proxy<home::HomeProxy>().isFirst = proxy<activity::ActivityProxy>().isAutoOpen = true;
        home::autoOpenActivity();
        EXPECT_EQ(view.isShown(), opensItself == 1);
        view.hide();
        // The flags are not set anew, so even with switch 1 the second call must open nothing.
        home::autoOpenActivity();
        EXPECT_FALSE(view.isShown());
    }
}

TEST(ActivityColumn, AnOverfullDrawerScrollsToItsLastIcon) {
    Client client(Client::veteran);
    std::string entries = R"({"id":9999,"type":21})";
    // Eighty events of type 7 join 9999, which makes 81. The tap below finds 9999 by its number,
    // wherever the drawer puts it.
    for (int id = 1000; id < 1080; ++id) entries += R"(,{"type":7,"id":)" + toText(id) + "}";
    client.play(R"(reply {"a":{"huodonglist":{"all":[)" + entries + "]}}}\ntap btn_act\nwait 1");
    client.play("answer huodong {}\ntap act9999/btn\nsees getBtn");
}
