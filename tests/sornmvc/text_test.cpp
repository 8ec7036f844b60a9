/*
 * Checks how a text's placeholders take their arguments and how a key is looked up when several
 * tables hold it. Both tests put entries under short keys and read them back in a running process,
 * since the lookup depends on its language.
 */
#include "sornmvc/text.h"
#include "client.h"

TEST(Text, PlaceholdersTakeTheirArguments) {
    const struct {
        const char* text;
        Texts arguments;
        const char* shown;
    } cases[] = {
        {"合成上限<1>/<2>", {"3", "10"}, "合成上限3/10"},
        {"%s是%d品", {"Li", "7"}, "Li是7品"},
        {"%d%%", {"12.5"}, "12%"},
        {"%d", {toText(1.5e14)}, "150000000000000"},
        {"%s %s", {"one"}, "one %s"},
        {"是否使用<1>进行省亲", {}, "是否使用<1>进行省亲"},
        {"%%m月%%d日", {}, "%m月%d日"},
        {"<2> %s <div>%战", {"<2>%s", "%d"}, "%d <2>%s <div>%战"},
        {"<0><3><9999999999999999999999>%", {"a"}, "<0><3><9999999999999999999999>%"},
    };
    const Process process;
    for (const auto& test : cases) {
        mergeTexts({{"test", test.text}});
        EXPECT_EQ(langWith("test", test.arguments), test.shown);
    }
}

TEST(Text, TheFirstTableThatHoldsAKeyWins) {
    Process process;
    addTexts({{"a", "first"}, {"twice", [](const Texts& words) { return words[0] + words[0]; }}});
    addTexts({{"a", "second"}, {"b", "second"}});
    mergeTexts({{"b", "merged"}});
    // The merged "b" beats the added one, "c" is in no table and comes back as its own key, and
    // 2.5 reaches the function as text.
    EXPECT_EQ(lang("a") + lang("b") + lang("c", 1) + lang("twice", 2.5), "firstmergedc2.52.5");
    process.language = "zh-tw";
    EXPECT_EQ(lang("a"), "a");
}
