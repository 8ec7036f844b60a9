/*
 * Steps whole battles from a seeded random source and checks which figures stand, how strong they
 * are and what is reported. An army's soldiers become figures at initBattle, the world steps on to
 * a pause, start names the victor, and the fight runs until the stop callback comes. The fixture
 * gathers the reported shares and stops on the way. The last test drives the same world through
 * its view and judges the places of the nodes.
 */
#include "game/battle/battle.h"
#include <algorithm>
#include "client.h"

using namespace game::battle;

namespace {

// Both callbacks hold this, so a Battle has to stay where it was built: a copy's world would still
// report to the first one.
struct Battle {
    explicit Battle(Army left, Army right, std::uint64_t seed = 1) : world(seeded(seed)) {
        world.initBattle({left, right, [this](double share) { shares.push_back(share); }, [this] { ++stops; }});
    }
    engine::Random& seeded(std::uint64_t seed) { return random.seed(seed), random; }
    void step(int steps) {
        while (steps-- > 0) world.step();
    }
    int run() {
        int steps = 0;
        // Stops are counted from construction, so a call after the end returns 0. The limit of
        // 1000 keeps a battle that never stops from hanging the test.
        for (; stops == 0 && steps < 1000; ++steps) world.step();
        return steps;
    }
    int count(std::string_view figure) const {
        return std::ranges::count(world.getEntities(), figure, &BattleEntity::name);
    }

    // Must stay above world: members are built in this order, and world's initialiser already
    // seeds random.
    engine::Random random;
    BattleWorld world;
    std::vector<double> shares;
    int stops = 0;
};

const Army legion{1000, 4'500'000}, horde{1000, 4'500'000, "npc1"};

}  // namespace

TEST(Battle, SoldiersBecomeFiguresByTiers) {
    constexpr struct {
        std::int64_t soldiers;
        int first, second, third, named;
    } cases[] = {{0, 0, 0, 0, 0},
                 {99'999, 3, 0, 0, 3},
                 {100'000, 4, 0, 0, 3},
                 {100'001, 4, 0, 0, 13},
                 {5'499'999, 48, 0, 0, 48},
                 {5'500'000, 47, 1, 0, 48},
                 {52'500'000, 0, 48, 0, 48},
                 {62'500'000, 0, 47, 1, 48},
                 {174'687'810'000, 0, 0, 48, 48}};
    for (const auto& [soldiers, first, second, third, named] : cases) {
        // Only the right army has a name of its own, so the hero counts come from the left one
        // alone. From 5'499'999 soldiers on, the tiers of a row add up to 48, as in 47 + 1 for
        // 5'500'000.
        const Battle battle({1, soldiers}, {1, soldiers, "npc2"});
        EXPECT_EQ(std::tuple(battle.count("hero1"), battle.count("hero2"), battle.count("hero3"), battle.count("npc2")),
                  std::tuple(first, second, third, named))
            << soldiers;
    }
}

TEST(Battle, StrengthIsSplitAmongTheFigures) {
    Battle battle({1000, 200'000}, {800, 150'000, "npc1"});
    battle.step(3);
    ASSERT_EQ(battle.world.getState(), WorldState::pause);
    battle.world.start(Side::left);
    const auto& all = battle.world.getEntities();
    ASSERT_EQ(all.size(), 5u + 18);
    // The left army comes first in the list: index 4 is the last of its 5 figures, 22 the last of
    // the 18 on the right.
    EXPECT_EQ(std::tuple(all[4].hp, all[4].atk, all[4].x, all[4].y), std::tuple(100, 50, -200, -160));
    EXPECT_EQ(std::tuple(all[22].hp, all[22].atk, all[22].x, all[22].y), std::tuple(17, 14, 280, -40));
    EXPECT_EQ(std::ranges::count(all, 1e8, &BattleEntity::hp), 1);
}

TEST(Battle, TheServersVictorStandsLastWhateverTheNumbers) {
    const std::pair<Army, Army> pairs[] = {{legion, horde},
                                           {{1, 5}, {17'196'533'314, 174'687'810'000, "npc1"}},
                                           {{17'196'533'314, 174'687'810'000}, {1, 5, "npc1"}},
                                           {{0, 500}, {0, 500, "npc1"}}};
    for (std::uint64_t seed = 0; const auto& [left, right] : pairs)
        for (const auto& [victor, loser] : {std::pair{Side::left, Side::right}, {Side::right, Side::left}}) {
            // The increment in here also picks the battle's seed, so the eight runs get 1 to 8 and
            // a failure names its own.
            SCOPED_TRACE(++seed);
            Battle battle(left, right, seed);
            battle.world.start(victor);  // too early: it waits
            EXPECT_LT(battle.run(), 9 / tickTime);
            EXPECT_GT(battle.world.countAlive(victor), 0);
            EXPECT_EQ(battle.world.countAlive(loser), 0);
            // One report for each figure of the loser. It has to be an ASSERT, as back() below may
            // not be called on an empty list.
            ASSERT_EQ(std::ssize(battle.shares), battle.world.count(loser));
            EXPECT_TRUE(std::ranges::is_sorted(battle.shares));
            EXPECT_EQ(battle.shares.back(), 1);
        }
}

TEST(Battle, ASideWithoutSoldiersEndsItAtOnce) {
    for (const Side victor : {Side::left, Side::right}) {
        Battle battle({1000, 0}, horde);
        battle.world.start(victor);
        EXPECT_LT(battle.run(), 25);
    }
}

TEST(Battle, ASkipFreezesTheArmiesAndTheWorldServesAgain) {
    Battle battle(legion, horde);
    battle.world.start(Side::left);
    battle.step(30);
    // A battle under way refuses a new one and goes on unharmed, as the rest of the test relies on
    // it.
    EXPECT_FALSE(battle.world.initBattle({}));
    const double x = battle.world.getEntities().back().x;
    battle.world.start(Side::left, true);
    EXPECT_EQ(battle.run(), 18);
    EXPECT_EQ(battle.world.getEntities().back().x, x);

    battle.world.start(Side::left, true);  // a late one
    battle.step(50);
    EXPECT_EQ(battle.stops, 1);
    EXPECT_TRUE(battle.world.initBattle({legion, horde}));
    // Had the late start been kept for later, this battle would not be found waiting in its pause.
    battle.step(50);
    EXPECT_EQ(battle.world.getState(), WorldState::pause);
}

TEST(Battle, OnTheScreenNobodyStandsOnAnothersHeadOrOvertakesTheManBeforeHim) {
    Client client;
    const Node ground = process().scene.stage().add(group());
    BattleView field(ground);
    field.world.initBattle({legion, horde});
    client.wait(0.5);
    const auto place = [](const Node& man) { return std::pair(man.place().y, man.place().x); };
    std::vector<Node> men = ground.children().front().children();
    ASSERT_EQ(men.size(), 2 * entityMax);
    for (const Node& man : men)
        EXPECT_EQ(std::ranges::count(men, std::pair(man.place().y + 40, man.place().x), place), 0);
    // Sorted by row, then by x, and never again: the vector keeps the first order while place()
    // reads where the men are now. If one overtakes another in his row, the check below finds the
    // pair the wrong way round.
    std::ranges::sort(men, {}, place);
    field.world.start(Side::left);
    for (double second = 0; second < 10; second += 0.5) {
        client.wait(0.5);
        std::erase_if(men, [](const Node& man) { return man.opacity() < 255; });  // the fallen fade
        EXPECT_TRUE(std::ranges::is_sorted(men, {}, place)) << second;
    }
}
