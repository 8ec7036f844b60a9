/*
 * Holds the manual of the layouts against the code, so that a new word or colour cannot be added
 * without being written down there.
 */
#include <gtest/gtest.h>
#include <fstream>
#include <sstream>
#include "gameui/colours.h"
#include "gameui/layout.h"

TEST(Manual, TellsEverythingThatALayoutMaySay) {
    std::ostringstream text;
    text << std::ifstream("res/stu/README.md").rdbuf();
    const std::string manual = text.str();
    const auto tells = [&](const std::string& word) {
        // A word counts as told if it follows a backtick or stands before an equals sign.
        const bool known = manual.find('`' + word) != manual.npos || manual.find(word + '=') != manual.npos;
        EXPECT_TRUE(known) << word;
    };
    for (const auto word : layoutWords()) tells(std::string(word));
    for (const auto& colour : colours) EXPECT_NE(manual.find(colour.name), manual.npos) << colour.name;
}
