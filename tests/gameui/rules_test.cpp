// The rules behind the screen parts.
#include "gameui/parts/rules.h"
#include "client.h"

// The expected values fit end minus now plus an extra second or more, cut off at zero: 100 - 100 +
// 1 gives 1, while 100 - 500 + 5 would be -395 and gives 0.
TEST(PartRules, SecondsLeft) {
    EXPECT_EQ(secondsLeft(100, 100, 1), 1);
    EXPECT_EQ(secondsLeft(100, 101, 1), 0);
    EXPECT_EQ(secondsLeft(100, 100, 0), 0);
    EXPECT_EQ(secondsLeft(100, 500, 5), 0);
}

// All times count from a now of 0. A window that is running gives its own end, even where the day
// ends sooner (3 hours against 2), and sets isDisplay. Before a window opens, the nearer of its
// opening and the day's end is picked: 2 hours beats 10 days, and 1 hour beats 5. Without a window
// the day's end remains.
TEST(PartRules, AFestivalCountsToItsNearestEnd) {
    constexpr std::int64_t hour = 3600, day = 24 * hour;
    const struct {
        std::int64_t dayEnd;
        std::optional<EventWindow> window;
        PickedEnd picked;
    } cases[] = {{2 * hour, {{-day, 3 * hour}}, {3 * hour, true}},
                 {2 * hour, {{10 * day, 11 * day}}, {2 * hour}},
                 {5 * hour, {{hour, 3 * day}}, {hour}},
                 {5 * hour, {}, {5 * hour}}};
    for (const auto& [dayEnd, window, picked] : cases) {
        EXPECT_EQ(pickEnd(0, dayEnd, window).second, picked.second);
        EXPECT_EQ(pickEnd(0, dayEnd, window).isDisplay, picked.isDisplay) << picked.second;
    }
}

TEST(PartRules, DateRanges) {
    const Client client;
    // 1800000000 is 16:00 on 15 January 2027 in UTC+8. Three days and 7200 seconds later it is
    // 18:00 on the 18th, so the form with hours ends in another hour than it begins.
    const auto range = [](DateForm form) { return dateRange(1800000000, 1800000000 + 3 * 86400 + 7200, form); };
    EXPECT_EQ(range(DateForm::years), "2027年01月15日-2027年01月18日");
    EXPECT_EQ(range(DateForm::firstYear), "2027年01月15日-01月18日");
    EXPECT_EQ(range(DateForm::hours), "01月15日16时-01月18日18时");
    EXPECT_EQ(range(DateForm::days), "01月15日-01月18日");
    EXPECT_EQ(datesIn("duel.act_time_title", 1800000000, 1800000300), "对决时间：01月15日 16:00-16:05");
    // Both ends fall on one day, so the date is written once and minutes appear, although this
    // form otherwise stops at the hour.
    EXPECT_EQ(dateRange(1800000000, 1800000300, DateForm::hours), "01月15日 16:00-16:05");
}

// Between two knots the bar grows in a straight line, and below the first it starts from 0 at 0:
// 50 of 100 gives half of 12.5. Past the last knot it is full, as with 801. Where two knots share
// a value, the later one counts, so 1000 gives 100 and not 98.5.
TEST(PartRules, ABarRunsFromKnotToKnot) {
    const struct {
        std::vector<Knot> knots;
        std::vector<Knot> expected;  // a value, and where the bar stands
    } cases[] = {
        {{{100, 12.5}, {200, 37.5}, {400, 62.5}, {800, 87.5}},
         {{-5, 0}, {50, 6.25}, {150, 25}, {800, 87.5}, {801, 100}}},
        {{{100, 12}, {300, 40.83}, {600, 69.67}, {1000, 98.5}, {1000, 100}}, {{50, 6}, {450, 55.25}, {1000, 100}}},
        {{{1, 0}, {7, 75}, {10.125, 100}}, {{1, 0}, {2, 12.5}, {8, 83}}},
        {{{10, 12}, {30, 33.25}, {60, 54.5}, {60.001, 55.5}, {140, 98}, {140, 100}},
         {{60, 54.5}, {61, 56.03}, {140, 100}}},
        {{{0, 10}, {0, 20}, {10, 40}}, {{0, 20}, {5, 30}}}};
    // The expected places are rounded to two decimals, hence the tolerance of half a hundredth.
    for (const auto& [knots, expected] : cases)
        for (const auto& [value, stands] : expected) EXPECT_NEAR(barPercent(knots, value), stands, 0.005) << value;
}

TEST(PartRules, PercentOfNothing) {
    EXPECT_EQ(percent(57, 100), 57);
    EXPECT_EQ(percent(1, 0), 0);
    // The third argument is the answer for a whole of zero, which can't be divided by; left out,
    // it is 0.
    EXPECT_EQ(percent(5, 0, 100), 100);
}

TEST(PartRules, TitlesOfTiers) {
    const Client client;
    using enum TierTitle;
    const struct {
        TierTitle title;
        Id first, last, badges;
        TierHeading heading;
    } cases[] = {{badge, 2, 3, 3, {3}},
                 {badge, 2, 3, 1, {}},
                 {numerals, 1, 1, 3, {0, "第一名"}},
                 {numerals, 4, 10, 3, {0, "第4名~第10名"}},
                 {numerals, 12, 12, 3, {0, "第12名"}},
                 {words, 2, 2, 3, {0, "第二名"}},
                 {words, 4, 10, 3, {}},
                 {plain, 1, 1, 3, {0, "第1名"}},
                 {plain, 4, 10, 3, {0, "第4~10名"}}};
    for (const auto& [title, first, last, badges, heading] : cases)
        EXPECT_EQ(tierTitle(title, first, last, badges), heading) << first << " to " << last;
}

// The arguments are the step, the number of steps claimed, the amount needed and the amount
// reached. Step 2 stays "later" with 600 of 500 reached, since step 1 is unclaimed; an exact 100
// of 100 is enough for "ready".
TEST(PartRules, OnlyTheNextStepCanBeClaimed) {
    EXPECT_EQ(claimState(1, 0, 100, 99), Claim::locked);
    EXPECT_EQ(claimState(1, 0, 100, 100), Claim::ready);
    EXPECT_EQ(claimState(2, 0, 500, 600), Claim::later);
    EXPECT_EQ(claimState(1, 1, 100, 600), Claim::claimed);
}
