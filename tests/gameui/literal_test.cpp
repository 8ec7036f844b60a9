/*
 * Checks that Literal::read() turns the text of a table into values, and gives nothing for text
 * that is not exactly one table of plain data.
 */
#include "gameui/literal.h"
#include <gtest/gtest.h>

TEST(Literal, ATableIsReadAsData) {
    const auto table =
        Literal::read(R"( {r=255, g = -1.5e1; 'first', [7]="x", ["a b"]={3, 1 ,2,}, second="{", third="a\n\"b\\"} )");
    ASSERT_TRUE(table);
    EXPECT_EQ(table->at("r")->number(), 255);
    EXPECT_EQ(table->at("g")->number(), -15);
    // A value without a key is counted from 1, whatever keyed values stand before it.
    EXPECT_EQ(table->at("1")->text(), "first");
    EXPECT_EQ(table->at("7")->text(), "x");
    EXPECT_EQ(table->at("a b")->numbers(), (std::vector<std::int64_t>{3, 1, 2}));
    EXPECT_EQ(table->at("second")->text(), "{");
    EXPECT_EQ(table->at("third")->text(), "a\n\"b\\");
    EXPECT_EQ(table->at("b"), nullptr);
}

TEST(Literal, NothingElseIsATable) {
    for (const std::string text :
         {"", "{", "{1", "{1 2}", "{run()}", "{a=b}", "{1}x", "{'open}", R"({"\"})", "5", "{[1]}", "{,}"})
        EXPECT_FALSE(Literal::read(text)) << text;
    // Depth must be refused as well, or reading one bracket inside another could use up the stack.
    EXPECT_FALSE(Literal::read(std::string(100000, '{'))) << "nested beyond reason";
}
