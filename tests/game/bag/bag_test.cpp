#include "game/bag/bag.h"
#include "client.h"
#include "conf/conf.h"
#include "gameui/things.h"

TEST(Bag, ThingsTellWhatTheyAre) {
    Client client;
    const auto& pack = *std::ranges::find(conf().item.rows(), "list", &row::Item::form);
    thingInfo(getSomeByKindAndId(1, pack.id));
    client.wait(0.5);
    EXPECT_EQ(client.read("txtPropEffect"), pack.name);
    EXPECT_EQ(client.read("txtEffect"), pack.explain);
    client.tap("btn");
    const auto& last = *conf().item.find(pack.pack.back().id);
    EXPECT_EQ(client.read("txtPropEffect"), pack.name + ", " + last.name) << "what is in it has something to tell, too";
    EXPECT_TRUE(client.sees(last.source));
    client.tap("closeBtn");
    client.tap("closeBtn");
    thingInfo(getSomeByKindAndId(2, 1));
    client.wait(0.5);
    EXPECT_FALSE(client.sees("txtPropEffect")) << "resources have nothing to tell";
}
