#include <fstream>
#include <regex>
#include <set>
#include "client.h"
#include "game/sound/sound_list.h"

/// Every key of a view or a command that a source or a table spells out.
static std::set<std::string> namedKeys() {
    const std::regex key(R"(^(game|sornmvc|gameui)(\.\w+){2,})");
    std::set<std::string> keys;
    for (const char* folder : {"src", "res/auto"})
        for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
            if (!entry.is_regular_file()) continue;
            std::ifstream text(entry.path());
            std::smatch found;
            for (std::string piece; std::getline(text, piece, entry.path().extension() == ".tsv" ? '\t' : '"');)
                if (piece.size() < 200 && std::regex_search(piece, found, key)) keys.insert(found[0]);
        }
    return keys;
}

TEST(Keys, EachHasSomebodyWhoAnswersOrASound) {
    const std::regex needsNobody(
        R"(game\.gameRecommendation\..*)"              // only builds that advertise another game answer it
        R"(|game\.zz\.DebugView)"                      // only development builds
        R"(|game\.battle\.[a-z_]+|game\.fight\.side)"  // what a figure does, and for whom
        R"(|game\.activity\.ActPopView)"               // the type of the event follows
        R"(|game\.(baner\.Baner|pass\.Pass)Command)"   // so does the name of the command
        R"(|game\.(boss|fight)\..?ServantListView)"    // these and the next are shown as parts
        R"(|.*\.(BuySingle|UseMore|BigDialog|GraveDialog|ActSure|CashSure|Prize|Loading)View|game\.popup\.Dialog)");
    const Client client;
    for (const auto& key : namedKeys()) {
        const bool sounds = std::ranges::count(game::sound::soundingCommands, key, &game::sound::Sounding::key) > 0;
        const bool isAnswered = session().views.knows(key) || session().commands.knows(key);
        EXPECT_TRUE(isAnswered || sounds || std::regex_match(key, needsNobody)) << key;
    }
}
