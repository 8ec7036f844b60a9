// What the stand-in server says, over all its files.
#include <fstream>
#include "client.h"

TEST(Replies, AnswerActionsThatExist) {
    for (const auto& file : std::filesystem::directory_iterator("server/replies")) {
        // The file's name without its ending is the section: "adok" in a file called user has to
        // be declared as "user.adok".
        const std::string section = file.path().stem();
        std::ifstream text(file.path());
        const auto replies = Json::parse(std::string(std::istreambuf_iterator(text), {}));
        // Has to end the test at once, because the loop below reaches into the parsed object.
        ASSERT_TRUE(replies && replies->kind == Json::Kind::object) << file.path() << " is no JSON object";
        if (section == "entry") continue;  // its names are addresses
        for (const std::string& action : replies->names)
            EXPECT_TRUE(action == "newPlayer" || cs::isDeclared(section + "." + action))
                << file.path() << " answers " << action << ", which no client can ask";
    }
}
