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
    EXPECT_TRUE(actSpShopView.isShown());
    yxUpPlay(flour, 10);
    EXPECT_EQ(client.unanswered().size(), 1u);
}
