/*
 * Tests three new year games with replies made by hand: a shared pot whose progress earns prizes
 * step by step, contributions of which one kind needs a confirmation, and a beast that is driven
 * off. Each test puts its state in by a reply and then reads the screen or the requests.
 */
#include "game/newYear/newYear.h"
#include "client.h"
#include "gameui/parts/prizes.h"
#include "sornmvc/stage.h"

using namespace game::newYear;

static std::string potAt(int progress) {
    return R"({"a":{"yxhuodong":{"yuanxiao":{"hasxl":3,"clubCons":)" + toText(progress) +
           R"(,"cfg":{"crwd":[{"id":1,"jifen":100,"items":[{"id":71,"count":2},{"id":72}]},)"
           R"({"id":2,"jifen":200,"items":[{"id":71,"count":3},{"id":73}]}]}}}}})";
}

TEST(NewYear, TheUnionsStepsAreAddedUpAndFillTheBar) {
    const struct {
        int progress;
        const char* earned;
        double fill;
    } cases[] = {{0, "", 0}, {150, "体力丹*1 精力丹*2 ", 50}, {200, "活力丹*1 体力丹*1 精力丹*5 ", 100}};
    // At 200 both steps are reached, so item 71 adds up to 2 + 3 = 5, and an item without a count
    // is worth one. At 150 the bar stands at half, not at three quarters.
    for (const auto& [progress, earned, fill] : cases) {
        Client client;
        client.reply(potAt(progress));
        client.show(lanternView, lanterns);
        EXPECT_EQ(prizeText(NewYearProxy::preRwd()), earned);
        EXPECT_NEAR(stage().root.find("track/loadingBar").as<Bar>().percent(), fill, 0.01) << progress;
    }
}

TEST(NewYear, OnlyFillingIsCountedBeforeItIsHandedIn) {
    Client client;
    client.reply(potAt(0));
    yxUpPlay(filling, 10);
    client.wait(0.5);
    EXPECT_TRUE(client.unanswered().empty());
    client.tap("确定");
    // Confirming has opened the shop without a request, so the single one counted below is the
    // flour's.
    EXPECT_TRUE(actSpShopView.isShown());
    yxUpPlay(flour, 10);
    EXPECT_EQ(client.unanswered().size(), 1u);
}

TEST(NewYear, TheBeastFleesBeforeItsCountdownShowsAndNobodyTapsMeanwhile) {
    Client client;
    client.reply(R"({"a":{"newyear":{"cfg":{"boss":100},"bag":{"baozu":1}}}})");
    client.show(newYearView, beast);
    client.play("tap prosImg1\ntap useBt");
    EXPECT_EQ(client.sent(), R"({"huodong":{"hd298play":{"id":1}}})");
    client.reply(R"({"u":{"newyear":{"fight":{"state":1},"bossinfo":{"cd":{"next":9000000000,"label":"newyear"}}}}})");
    EXPECT_TRUE(client.sees("我还会回来的！"));
    EXPECT_FALSE(client.sees("cdTime") || client.canTap("closeBtn"));
    client.wait(1.2);
    EXPECT_TRUE(client.sees("cdTime") && client.canTap("closeBtn"));
}
