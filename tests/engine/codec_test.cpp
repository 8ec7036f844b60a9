/*
 * Checks the encodings against known results, and that broken input is told apart from empty
 * input.
 */
#include "engine/codec.h"
#include <gtest/gtest.h>

using namespace engine;

TEST(Codec, WritesWhatServersRead) {
    EXPECT_EQ(md5("丞相"), "2e3f7fae252de2af07eac1b6774028c1");
    EXPECT_EQ(percentEncode("a&b #+%~丞"), "a%26b%20%23%2B%25~%E4%B8%9E");
    for (const auto& [bytes, text] :
         {std::pair{"", ""}, {"a", "YQ=="}, {"ab", "YWI="}, {"abc", "YWJj"}, {"\xFF\xFE", "//4="}}) {
        EXPECT_EQ(toBase64(bytes), text);
        EXPECT_EQ(fromBase64(text), bytes);
    }
    // In turn: padding left out, a character after the padding, a line break, nothing but padding.
    for (const auto* broken : {"YQ", "YQ=!", "a\nb=", "===="}) EXPECT_EQ(fromBase64(broken), std::nullopt) << broken;
}

TEST(Codec, KnowsWhatIsNoText) {
    // Control characters come out as \x and their number, while bytes that are not valid UTF-8
    // give one replacement mark for each byte.
    const std::pair<std::string, std::string> cases[] = {
        {"官a\n", "官a\\x0a"}, {"\x1b[31m", "\\x1b[31m"},
        {"\xC2\x9B", "\\x9b"}, {"\xB5\xC0", "��"},
        {"\xE5\xAE", "��"},    {"\xED\xA0\x80", "���"},
        {"\xC0\xAF", "��"},    {"\xF4\x90\x80\x80", "����"},
        {"🙂", "🙂"},      {"", ""},
    };
    for (const auto& [bytes, line] : cases) EXPECT_EQ(printable(bytes), line) << toBase64(bytes);
}
