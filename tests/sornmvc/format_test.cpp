/*
 * Pins the texts for dates, ages, durations, numbers and characters, mostly at the values where
 * the form changes. The fixture sets the process's clock and the server's to the same moment, and
 * gives each test its own Process, so a language set in one doesn't reach the next.
 */
#include "sornmvc/format.h"
#include <gtest/gtest.h>
#include <algorithm>
#include "sornmvc/keys.h"
#include "sornmvc/process.h"

namespace {

constexpr std::int64_t now = 1493209047;  // 2017-04-26 20:17:27 in Shanghai

struct Format : testing::Test {
    Format() {
        process.clock.pretend(now * 1000);
        proxy<ServerClock>().second = now;
    }
    Process process;
    Session session;
};

TEST_F(Format, Dates) {
    EXPECT_EQ(timeStamp(now), "2017-04-26 20:17:27");
    EXPECT_EQ(timeYMD(now), "2017年04月26日");
    EXPECT_EQ(showDateAndTime(now - 60), "20:16:27");
    // 19:17:27 is still the same day, yet an hour is too long ago for the bare time.
    EXPECT_EQ(showDateAndTime(now - 3600), timeFormatMDH(now - 3600));
    EXPECT_EQ(reallyTime("20170426", 20, 17, 27), now);
    EXPECT_EQ(reallyTime("soon", 1, 0, 0), 0);
}

TEST_F(Format, Ages) {
    constexpr std::int64_t hour = 3600, day = 24 * hour;
    // A time ahead of now counts as just now. 29 days are 29 / 7 = 4 weeks, months of 30 days
    // begin at 30, and 360 days are still 12 months; years begin at 361, and 719 / 360 gives 1.
    const std::pair<std::int64_t, std::string> cases[] = {
        {-5, "刚刚"},        {59, "刚刚"},        {60, "1分钟前"},       {3 * hour, "3小时前"}, {6 * day, "6天前"},
        {29 * day, "4周前"}, {30 * day, "1月前"}, {360 * day, "12月前"}, {361 * day, "1年前"},  {719 * day, "1年前"},
    };
    for (const auto& [age, text] : cases) {
        EXPECT_EQ(dateDiff(now - age), text);
        EXPECT_EQ(getDateDiff(now - age), text);
    }
    EXPECT_EQ(speTimeDiff(now - 10 * 60), "20:07");
    EXPECT_EQ(speTimeDiff(now - 22 * hour), "22小时前");
    EXPECT_EQ(speTimeDiff(now - 31 * day), "20:17");  // the 26th of March
    process.language = "zh-tw";
    EXPECT_EQ(dateDiff(now - 60), "1分鐘前");
    EXPECT_EQ(speTimeDiff(now - 22 * hour), "22小时前");
}

TEST_F(Format, Durations) {
    EXPECT_EQ(timeFormatNumber(3725), "01:02:05");
    EXPECT_EQ(timeFormatNumber(90000), "25:00:00");
    EXPECT_EQ(timeFormatNumber(-61), "-00:01:01");
    EXPECT_EQ(timeFormatNumberMin(3900), "65:00");
    // The half second is cut off here, while showTime rounds up: 59.2 becomes 60, one minute and
    // no seconds.
    EXPECT_EQ(timeFormatNumberMin(59.5), "00:59");
    EXPECT_EQ(showTime(59.2), "1" + lang("time.fen") + "0" + lang("time.miao"));
    EXPECT_EQ(showTime(90000), "1" + lang("time.tian") + "1" + lang("time.xiaoshi"));
}

TEST_F(Format, Numbers) {
    // Digits are cut, not rounded: 13579 is 1.3579万 and shows 1.357. 10000 itself still stands
    // without a unit.
    const std::pair<double, std::string> cases[] = {
        {-20000, "-20000"}, {10000, "10000"},    {10001, "1万"},       {13579, "1.357万"},     {99999, "9.999万"},
        {100000, "10万"},   {246813, "24.68万"}, {97531024, "9753万"}, {864209753, "8.642亿"}, {1e21, "100000京"},
    };
    for (const auto& [number, text] : cases) EXPECT_EQ(parseNum(number), text);
    process.language = "en-ww";
    EXPECT_EQ(parseNum(10500), "10.5K");
    EXPECT_EQ(parseNum(246813), "246K");
    EXPECT_EQ(parseNum(9753102), "9.75M");
    EXPECT_EQ(getChineseNum(10) + getChineseNum(11) + getChineseNum(0), "十");
}

TEST_F(Format, Characters) {
    EXPECT_EQ(displayLength("ab") + displayLength("丞相") + displayLength(""), 6);
    EXPECT_EQ(setLinefeed("abcdefgh", 6), "abcdef\ngh");
    EXPECT_EQ(setLinefeed("丞相a府", 7), "丞相a\n府");
    // The range ends between neighbours: 龥 is U+9FA5 and stays, 龦 is U+9FA6 and goes.
    EXPECT_EQ(filterSpecChars("丞\n相/a\\b😀é龥龦㐀"), "丞相ab龥㐀");
    // The slash doesn't use up one of the two places.
    EXPECT_EQ(filterSpecChars("丞/相大人", 2), "丞相");
    // Two bytes of a three-byte character, cut off before its end.
    EXPECT_EQ(filterSpecChars("\xE4\xB8"), "");
    EXPECT_EQ(stringToChar("a丞é"), (Texts{"a", "丞", "é"}));
}

}  // namespace

TEST_F(Format, RandomWordsHaveTheirDigits) {
    const auto digitsOf = [](const std::string& word) {
        return std::ranges::count_if(word, [](unsigned char sign) { return std::isdigit(sign); });
    };
    const std::string word = getCharNum(2, 9);
    EXPECT_EQ(word.size(), 9u);
    EXPECT_EQ(digitsOf(word), 2);
    // Twelve digits don't fit into nine signs, so the length wins.
    EXPECT_EQ(digitsOf(getCharNum(12, 9)), 9);
    EXPECT_NE(word, getCharNum(2, 9));
}
