/*
 * Checks the draws: the two wheels, the money tree, the horse's round, the eggs and the shop for
 * shells. A reply sets the state, a view is shown, and then a tap or a direct call starts an
 * animation whose stages are looked at after exact waits. These waits follow the length of the
 * animations, so changing a duration or a delay there means working them out again here.
 */
#include "game/draws/draws.h"
#include <cmath>
#include "client.h"
#include "engine/engine.h"
#include "sornmvc/stage.h"

using namespace game::draws;

static Node node(const std::string& path) { return stage().root.find(path); }
// The row is written once before the loop, so a count of 1 gives one row and so does 0.
static std::string rows(int count, const std::string& row) {
    std::string list = row;
    while (--count > 0) list += "," + row;
    return "[" + list + "]";
}
static const std::string prize = R"({"items":{"id":72}})";

TEST(Draws, TheWheelsStopOnWhatTheServerGaveAndOnlyThenCount) {
    Client client;
    client.reply(R"({"a":{"zphuodong":{"zhuanpan":{"lowquan":99,"cfg":{"wairwd":{"list":)" + rows(10, prize) +
                 R"(},"neirwd":{"list":)" + rows(6, prize) + "}}}}}}");
    client.show(doubleTwelveView, 290);
    // Turns are measured from where the last spin left the disc, so the rows can't change places.
    // The outer wheel has ten slots of 36 degrees: from slot 1 to 10 it turns 720 + 36 = 756, from
    // 10 to 2 it turns 1440 - 72 = 1368. The inner one has six of 60, so from 6 to 1 it turns 1440
    // + 60 = 1500. Slot 77 isn't on the wheel, which then stays still.
    const struct {
        Id wheel, slot;
        float turn;
    } spins[] = {{outer, 1, 1098}, {outer, 1, 720},  {outer, 10, 756}, {outer, 2, 1368},
                 {outer, 77, 0},   {inner, 6, 2160}, {inner, 1, 1500}};
    for (Id tickets = 99; const auto& [wheel, slot, turn] : spins) {
        const Node disc = node(wheel == outer ? "waiImg" : "neiImg");
        const float before = disc.turn();
        zpPlay(1, wheel);
        client.reply(R"({"a":{"zphuodong":{"win":[{"id":)" + toText(slot) +
                     R"(}]}},"u":{"zphuodong":{"zhuanpan":{"lowquan":)" + toText(--tickets) + "}}}}");
        // After a second the wheel is still turning and the old number must stand, although the
        // reply already held the new one; showing it would give the result away. It changes after
        // 4.2 seconds, even for slot 77.
        client.wait(1);
        EXPECT_EQ(node("proBg1/txtGold").text(), toText(tickets + 1));
        client.wait(3.2);
        EXPECT_EQ(node("proBg1/txtGold").text(), toText(tickets));
        EXPECT_NEAR(disc.turn() - before, turn, 0.5) << "to slot " << slot;
    }
}

TEST(Draws, TheTreesBarRunsEvenlyBetweenItsMilestones) {
    // The bar goes by milestones, not by the share of 1000. Score 50 is half of the first 100 and
    // fills half of its 12; score 450 lies midway between 300 and 600 and fills 55.25, where a
    // plain share would give 45.
    for (const auto& [score, fill] : {std::pair{0, 0.0}, {50, 6.0}, {100, 12.0}, {450, 55.25}, {1000, 100.0}}) {
        Client client;
        client.reply(R"({"a":{"zchuodong":{"zhaocai":{"cons":)" + toText(score) +
                     R"(,"cfg":{"jifen":[{"id":1,"need":100},{"id":2,"need":300},{"id":3,"need":600},)"
                     R"({"id":4,"need":1000}]}}}}})");
        client.show(cashCowView);
        EXPECT_NEAR(node("few/loadingBar").as<Bar>().percent(), fill, 0.01) << score;
    }
}

/// Chests that need 10, 20, 30 …; only the last has this state.
static std::string chests(int count, int others, int last) {
    std::string list;
    for (int id = 1; id <= count; ++id)
        list += R"(,{"id":)" + toText(id) + R"(,"need":)" + toText(10 * id) + R"(,"isGet":)" +
                toText(id < count ? others : last) + "}";
    // Each entry begins with a comma, and the first is cut off. The count must be at least 1,
    // since substr(1) throws on an empty string.
    return "[" + list.substr(1) + "]";
}

TEST(Draws, MoreChestsThanMarkersScrollAndTheLastCanBeClaimed) {
    Client client;
    client.reply(R"({"a":{"zchuodong":{"zhaocai":{"cons":55,"cfg":{"jifen":)" + chests(10, 2, 0) +
                 R"(}}},"xbhuodong":{"run":{"quan":25},"xunbao":{"cfg":{"rwd":)" + chests(7, 2, 1) + "}}}}}");
    client.show(cashCowView);
    EXPECT_NEAR(node("track/loadingBar").as<Bar>().percent(), 50, 0.1) << "between the fifth and the sixth";
    client.play("wait 1\ntap 100");
    EXPECT_EQ(client.sent(), R"({"huodong":{"hd294Get":{"id":10}}})");
    client.reply("{}");
    client.play("tap closeBtn");
    client.show(zillionaireView, 293);
    // Seven chests take a seventh of the bar each, with their markers in the middle. 25 rounds lie
    // halfway between chest 2 at 1.5/7 and chest 3 at 2.5/7, which makes 2/7, or 28.6 percent.
    EXPECT_NEAR(node("track/loadingBar").as<Bar>().percent(), 200.0 / 7, 0.1);
    client.play("wait 1\ntap 70圈");
    EXPECT_EQ(client.sent(), R"({"huodong":{"hd293Rwd":{"id":7}}})");
}

TEST(Draws, ANewRoundPutsTheHorseAndThePrizesBack) {
    Client client;
    const auto round = [](Id cell, const char* taken) {
        return R"({"a":{"xbhuodong":{"run":{"cons":)" + toText(cell) +
               R"(},"xunbao":{"cfg":{"gezi":{"list":[{"items":{"id":1,"count":1},"isGet":)" + taken + "}]}}}}}}";
    };
    client.reply(round(8, "1"));
    client.show(zillionaireView, 293);
    const Node horse = node("ma"), prize = node("dot1/Image_8");
    const Point before = horse.place();
    EXPECT_FALSE(prize.visible());
    // The reply sets a new place without a throw, so the horse has to be put there at once, not
    // walked; a tenth of a second is all it gets.
    client.reply(round(1, "0"));
    client.wait(0.1);
    EXPECT_TRUE(prize.visible());
    EXPECT_NE(horse.place(), before);
}

TEST(Draws, TheTreesHintComesAndGoesUntilTheFourthChestIsClaimed) {
    for (const int fourth : {1, 2}) {
        Client client;
        client.reply(R"({"a":{"zchuodong":{"zhaocai":{"cfg":{"jifen":)" + chests(4, 2, fourth) + "}}}}}");
        client.show(cashCowView);
        const Node hint = node("tipnode");
        // At two seconds the hint must be fully in, at seven gone again. Its y then lies 50 below
        // the place of the layout; with the fourth chest claimed it has never moved.
        client.wait(2);
        EXPECT_EQ(hint.visible() && hint.scale().x == 1 && hint.opacity() == 255, fourth != 2);
        client.wait(5);
        EXPECT_FALSE(hint.visible());
        EXPECT_NEAR(hint.laidOut().place.y - hint.place().y, fourth != 2 ? 50 : 0, 0.1);
    }
}

TEST(Draws, TheBadgeOfTenSwellsUnderTheFinger) {
    Client client;
    client.reply(R"({"a":{"sdhuodong":{"zadan":{"cfg":{"info":{"id":291,"sTime":1}}}}}})");
    client.show(christmasView, 291);
    client.wait(1);
    const Node badge = node("TenBtn/vipImg");
    auto& finger = engine::theEngine().touches;
    // Begin and end are sent singly because the swelling only lasts between them. Letting go at
    // 0,0, outside the button, has to undo it without counting as a tap.
    finger.begin(node("TenBtn").toStage({20, 20}));
    EXPECT_EQ(badge.scale().x, 1.2f);
    finger.end({0, 0});
    EXPECT_EQ(badge.scale().x, 1);
    EXPECT_FALSE(client.sees("确定")) << "he has let go beside it";
}

TEST(Draws, TheTreeIsShakenBeforeItsSettingIsSent) {
    Client client;
    client.reply(R"({"a":{"zchuodong":{"zhaocai":{"set":1,"cfg":{"info":{"sTime":1}}}}}})");
    client.show(cashCowView);
    client.tap("oneBtn");
    client.tap("CheckBox1");
    EXPECT_TRUE(client.unanswered().empty());
    client.tap("okBtn");
    // The order matters: the shake goes out first, and only then the setting, turned from 1 to 0.
    // Until okBtn nothing may be sent.
    EXPECT_EQ(client.unanswered(),
              Texts({R"({"huodong":{"hd294Zao":{"num":1}}})", R"({"huodong":{"hd294Set":{"type":0}}})"}));
}

TEST(Draws, TheHorsePausesOnceALapAndEndsWhereTheServerSays) {
    Client client;
    client.reply(R"({"a":{"xbhuodong":{"run":{"cons":20},"xunbao":{"cfg":{"info":{"sTime":1},"gezi":{"list":)" +
                 rows(24, prize) + "}}}}}}");
    client.show(zillionaireView, 293);
    // The horse stands 50 above the middle of its cell, so this offset is taken off before the
    // distance is compared.
    const auto isAt = [](const std::string& cell) {
        const Point way = node("ma").place() - node(cell).place();
        return std::hypot(way.x, way.y - 50) < 11;
    };
    client.tap("Image_33");
    client.reply(R"({"a":{"xbhuodong":{"run":{"yao":4,"cons":9}}}})");
    client.wait(1.1 + 2 * 0.7 + 0.7);  // the reply has taken half a second
    EXPECT_TRUE(isAt("dot1"));
    // During the pause on dot1 the prize of dot5 is still hidden; it comes back as the horse goes
    // on to dot2. The end is dot9, from cons 9 in the reply.
    EXPECT_FALSE(node("dot5/Image_8").visible());
    client.wait(0.85);
    EXPECT_TRUE(isAt("dot2"));
    EXPECT_TRUE(node("dot5/Image_8").visible());
    client.wait(0.5);
    EXPECT_TRUE(isAt("dot9"));

    // Walking this many steps would never finish, and -4 names no cell. The animation still has to
    // end within 19 seconds, hide the horse and free the button.
    client.reply(R"({"a":{"xbhuodong":{"run":{"yao":9000000000000,"cons":-4}}}})");
    proxy<DrawsProxy>().playAction();
    client.wait(19);
    EXPECT_FALSE(client.sees("ma"));
    EXPECT_TRUE(client.canTap("Image_33"));
}

TEST(Draws, AgainAsksNoPriceAndWaitsForTickets) {
    Client client;
    client.reply(R"({"a":{"sdhuodong":{"zadan":{"cons":1}},)"
                 R"("zphuodong":{"zhuanpan":{"lowquan":9,"cfg":{"wairwd":{"needTen":10}}}}}})");
    client.play("show SpRewordView 10\ntap 再来十次");
    EXPECT_EQ(client.unanswered(), Texts({R"({"huodong":{"hd291Zadan":{"num":10}}})"}));
    client.reply(R"({"s":0})");
    // Nine tickets are held and ten needed, so the tap must offer to buy some and send nothing,
    // with the result left open beneath.
    client.play("show activity.ComRewordView 1 10\ntap 再来十次\nsees buyBtn");
    EXPECT_TRUE(client.unanswered().empty());
    EXPECT_TRUE(session().isShown("game.activity.ComRewordView"));
}

TEST(Draws, OneThatBringsNothingShowsNothingOfTheLast) {
    Client client;
    const std::string win = R"("win":[{"id":1}])";
    // Each draw starts with a win left over from before. The empty reply brings none, so a view
    // that read the stored win without clearing it first would show the old prize.
    client.reply(R"({"a":{"sdhuodong":{)" + win + R"(},
        "zphuodong":{)" +
                 win + R"(,"zhuanpan":{"cfg":{"wairwd":{"list":[{"items":{"id":72}}]}}}},
        "zchuodong":{)" +
                 win + R"(,"zhaocai":{"cfg":{"rwd":{"list":[{"id":1,"items":{"id":72}}]}}}}}})");
    for (const char* draw : {"show ChristmasView 291\ndo zdPlay 10", "show DoubleTwelveView 290\ndo zpPlay 10 1",
                             "show CashCowView\ndo cashCowShakeTree 10"}) {
        client.play(draw);
        client.reply("{}");
        client.play("wait 5\nsees empty\ntap closeBtn\nwait 2");
    }
}

TEST(Draws, ShellsAreExchangedOnceHoweverQuickTheThumb) {
    Client client(Client::veteran);
    client.play("tap btn_act\nwait 1\ntap act291/btn\ntap rank");
    // The second tap comes 0.3 seconds after the first. A count of 1/2 proves that only one of
    // them was taken.
    client.tapTwice("兑换", 0.3);
    EXPECT_TRUE(client.sees("可兑换次数：1/2"));
}
