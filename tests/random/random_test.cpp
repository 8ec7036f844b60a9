/*
 * Checks the random games themselves: ordinary walks bring no failure, a seed repeats its game,
 * and faults planted on purpose are found and named. Each test hands roads, read from a walk file
 * or from a text, to playAtRandom and looks at the tally. The last test is disabled in ordinary
 * runs; it takes its task from VELK_RANDOM and prints the tally as lines for a tool.
 */
#include <fstream>
#include <iostream>
#include <sstream>
#include "platform/server_info.h"
#include "random_runner.h"
#include "walk/random_player.h"

namespace {

// The path is relative, so the tests have to run in the folder that holds tests/walks.
std::vector<Road> roadsOf(const std::string& walk) {
    const std::string file = "tests/walks/" + walk + ".walk";
    std::ifstream text(file);
    return readWalk(text, file);
}

std::vector<Road> roadOf(const std::string& lines) {
    std::istringstream text(lines);
    return readWalk(text, "a.walk");
}

// Each walk has its own seed, 1 and 2. A player who got stuck would find no fault either, so the
// views must be more than twice the starts.
TEST(Random, AFewSeedsFindNothing) {
    for (std::int64_t seed = 0; const auto walk : {"road", "login_secrets"}) {
        ++seed;
        const RandomTally tally = playAtRandom(roadsOf(walk), {.firstSeed = seed, .lastSeed = seed, .moves = 120});
        for (const auto& failure : tally.failures) ADD_FAILURE() << failure;
        EXPECT_GT(tally.views.size(), 2 * tally.starts.size()) << walk << ": he does not get around";
    }
}

// Seed 2 must differ, or a game that ignores its seed would pass.
TEST(Random, ASeedAlwaysPlaysTheSameGame) {
    const auto play = [](std::int64_t seed) {
        const RandomTally tally = playAtRandom(roadOf("wait 1"), {.firstSeed = seed, .lastSeed = seed, .moves = 40});
        return std::tuple(tally.counts, tally.views, tally.actions);
    };
    const auto first = play(1);
    EXPECT_EQ(play(1), first);
    EXPECT_NE(play(2), first);
}

// Seed 1 commits the first fault, seed 2 the second, and so on. The failures come in the order of
// the seeds, so failure i must name seed i + 1 and the words of case i.
TEST(Random, EachKindOfFaultIsFound) {
    const std::pair<std::function<void()>, std::string> cases[] = {
        {[] { std::abort(); }, "the game ends"},
        {[] { session().event([] { throw std::runtime_error("oh"); }); }, "an error: oh"},
        {[] { ka(1000); }, "no tap leads from"},
        {[] { sornWarn("no luck with " + serverinfo().token); }, "a secret in a log"},
        {[] { isPrinting = false, reportError(serverinfo().token); }, "=====ERROR:"},
        {[] { process().store.set("last", walk::markedPassword); }, "a secret in a saved file"},
    };
    const auto commit = [&](std::int64_t seed) { cases[seed - 1].first(); };
    const Texts failures =
        playAtRandom(roadOf("wait 1"), {.lastSeed = std::ssize(cases), .moves = 3, .prepare = commit}).failures;
    ASSERT_EQ(failures.size(), std::size(cases));
    for (std::size_t i = 0; i < failures.size(); ++i) {
        EXPECT_TRUE(failures[i].starts_with("tools/random " + toText(i + 1) + " a:1\n")) << failures[i];
        EXPECT_NE(failures[i].find(cases[i].second), std::string::npos) << failures[i];
    }
}

// A complaint is a fault only in games whose line spoils nothing. All eight games complain; some
// must fail, but not all.
TEST(Random, AComplaintCountsWhereNoReplyIsSpoiled) {
    const auto complain = [](std::int64_t) { sornWarn("no luck"); };
    const Texts failures = playAtRandom(roadOf("wait 1"), {.lastSeed = 8, .moves = 0, .prepare = complain}).failures;
    EXPECT_GT(failures.size(), 0u);
    EXPECT_LT(failures.size(), 8u);
}

/// For tools/random, which names the seeds and the walk, "1-20 mail" or "7 mail:12", and adds up what this prints.
TEST(Random, DISABLED_AsAsked) {
    std::istringstream asked(std::getenv("VELK_RANDOM") ?: "");
    RandomGames games;
    std::string walk;
    asked >> games.firstSeed;
    games.lastSeed = games.firstSeed;
    // In "1-20 mail" the character after the 1 is "-", so 20 is read as the last seed. In "7
    // mail:12" it is the space, and 7 remains first and last.
    if (asked.get() == '-') asked >> games.lastSeed;
    asked >> walk;
    // "mail:12" becomes the place "tests/walks/mail.walk:12", and only "mail" is left to name the
    // file.
    if (const auto colon = walk.find(':'); colon != walk.npos) {
        games.place = "tests/walks/" + walk.substr(0, colon) + ".walk" + walk.substr(colon);
        walk.resize(colon);
    }
    const RandomTally tally = playAtRandom(roadsOf(walk), games);
    ASSERT_FALSE(tally.counts.empty()) << "no game has been played";
    for (const auto& failure : tally.failures) std::cout << "FAILED " << failure << "\n";
    for (const auto& [word, count] : tally.counts) std::cout << "= count " << word << " " << count << "\n";
    for (const auto& view : tally.starts) std::cout << "= start " << view << "\n";
    for (const auto& view : tally.views) std::cout << "= view " << view << "\n";
    for (const auto& action : tally.actions) std::cout << "= action " << action << "\n";
    const Client client;
    for (const auto& view : session().views.keys()) std::cout << "= known " << view << "\n";
    for (const auto& view : session().shown()) std::cout << "= layer " << view.key << "\n";
}

}  // namespace
