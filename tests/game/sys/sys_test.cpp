#include "game/sys/sys.h"
#include "client.h"

TEST(Sys, KnowsWhichServersPlayTogether) {
    Client client;
    const auto& sys = proxy<game::sys::SysProxy>();
    EXPECT_TRUE(sys.isSameArea(15000001)) << "as long as nobody knows better";
    client.reply(R"({"a":{"user":{"user":{"uid":12000001}},
        "system":{"server_info":[{"id":15,"he":9},{"id":12,"he":3},{"id":15,"he":3},{"id":16,"he":4},{"id":999,"he":3}]}}})");
    EXPECT_TRUE(sys.isSameArea(15000001));
    EXPECT_TRUE(sys.isSameArea(77)) << "of server 999";
    EXPECT_FALSE(sys.isSameArea(16000001));
    EXPECT_FALSE(sys.isSameArea(17000001));
}
