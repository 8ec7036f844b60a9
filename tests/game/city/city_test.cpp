/*
 * Checks the city map: which buildings stand on it, where it scrolls and what moves there.
 * Switches, rank and battle states arrive as server replies, and the tests then look for nodes by
 * name, b or n followed by the building's number. Some replies come while the map is open, so it
 * has to follow them without being shown again.
 */
#include "game/city/city.h"
#include "client.h"
#include "game/set/set.h"
#include "game/time/time.h"
#include "game/universe/universe.h"
#include "game/yamen/yamen.h"

using namespace game;

TEST(City, BuildingsFollowTheSwitchesAndTheRank) {
    Client client;
    client.reply(R"({"a":{"derail":{"list":{"switch":"silkroad:1;nun:0;jiulou:1"}},"user":{"user":{"level":1}}}})");
    universe::allDataLoaded();
    client.show(city::cityView);
    for (const char* there : {"b25", "n25", "b1", "b10"}) EXPECT_TRUE(client.sees(there)) << there;
    for (const char* gone : {"b26", "n26", "b24", "b14", "b13"}) EXPECT_FALSE(client.sees(gone)) << gone;

    int visits = 0;
    // The command that b5 calls only counts here, so a visit can be told from a refused tap.
    client.package.command(yamen::showMainView, [&] { ++visits; });
    client.tap("b5");
    EXPECT_EQ(visits, 0) << "nobody debates without servants";
    client.reply(R"({"a":{"yamen":{"myrank":{"rank":1}}}})");
    client.tap("b5");
    EXPECT_EQ(visits, 1);
}

TEST(City, ABuildingThatIsShownStandsInView) {
    Client client;
    client.show(city::cityView);
    for (const Id number : {1, 10, 25}) {
        proxy<city::CityProxy>().scrollToBuildingOne(number);
        client.wait(1);
        // The middle is taken in screen terms after a second of scrolling. Each number starts from
        // where the one before left the map, so the way from 1 to 25 is covered in steps.
        const float place = walk::middleOf(process().scene.stage().find("b" + toText(number))).x;
        EXPECT_TRUE(place > 0 && place < screenSize.w) << number << " stands at " << place;
    }
}

TEST(City, TheBattlefieldMovesWhileAnEnemyIsThere) {
    Client client;
    client.reply(R"({"a":{"system":{"sys":{"time":1800000000}}}})");
    time::initTime();
    client.show(city::cityView);
    const std::pair<const char*, bool> states[] = {{"1,1", false}, {"2,1", true}, {"3,1", false}, {"3,2", true}};
    // The range is evaluated before the binding of the same name exists, so the loop still runs
    // over the array. Characters 0 and 2 of "2,1" give lunch 2 and dinner 1; a 2 in either place
    // means a fight.
    for (const auto& [states, fights] : states) {
        const std::string lunch(1, states[0]), dinner(1, states[2]);
        client.reply(R"({"a":{"wordboss":{"menggu":{"state":)" + lunch + R"(},"ge2dan":{"state":)" + dinner + "}}}}");
        client.wait(1.5);
        EXPECT_EQ(client.sees("zcEffectNode"), fights) << states;
        EXPECT_EQ(client.sees("n6"), !fights) << states;
    }
}

TEST(City, ItsLifeIsASetting) {
    Client client;
    client.reply(R"({"a":{"derail":{"list":{"switch":"cityScence:1"}}}})");
    client.show(city::cityView);
    EXPECT_TRUE(client.sees("effectBottom"));
    set::setCityScenceEff(set::off);
    EXPECT_FALSE(client.sees("effectBottom"));
    city::cityView.hide();
    // The switch still says 1, so only the stored setting can keep the effect away from a map that
    // is built again.
    client.show(city::cityView);
    EXPECT_FALSE(client.sees("effectBottom"));
}
