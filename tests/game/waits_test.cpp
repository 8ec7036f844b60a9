// What moves may be watched; nobody has to.
#include "client.h"
#include "sornmvc/process.h"

// Each case walks up to the start of a movement and taps at a corner of the stage; `end` is a text
// or node that shows when the movement is over.
TEST(Waits, EndAtATapHalfASecondAfterTheyHaveBegun) {
    const struct {
        std::string begin, end;
        int taps = 1;
    } cases[] = {
        {"tap b3\ntap btnFind", "talkText"},
        {"given jingYing.exp.cd.num 2\nshow ShiyeView\ntap choice1", "待办政务：1/16"},
        {"do enterUnion\ntap copy\ntap 挑战\ntap 出战", "获得贡献*"},
        {"tap outImg\ntap b25\ntap 通商", "此番生意花费银两*"},
        {"tap btn_act\nwait 1\ntap act297/btn\ntap tenBtn", "再來十次"},
        {"tap btn_act\nwait 1\ntap act422/btn\ntap 点击任意位置继续\ntap prosImg2\ntap 追击一次", "failure"},
        {"tap btn_act\nwait 1\ntap act343/btn\ntap closeStoryBtn\ntap place1\ntap 确定\ntap randomBtn\ntap okBtn\n"
         "tap place10\ntap okBtn",
         "再放十盏"},
        {"tap outImg\ntap b22\ntap 柳长风\ntap role2/touch\ntap 确定", "辩论落败",
         6},  // a tap ends what one has to say
    };
    for (const auto& [begin, end, taps] : cases) {
        // A new client for each case, because the walks spend money, goods and attempts.
        Client client(Client::veteran);
        client.play(begin);
        client.wait(0.05);
        for (int tap = 0; tap < taps; ++tap) {
            // Checked before each tap, so the scene may not end by itself. In the debate with 6
            // taps the result has to stay away until the sixth.
            EXPECT_FALSE(client.sees(end)) << end;
            process().touches.begin({5, 5});
            process().touches.end({5, 5});
            client.wait(0.6);
        }
        EXPECT_TRUE(client.sees(end)) << end;
    }
}
