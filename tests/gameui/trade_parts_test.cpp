// The screen parts that count, sell and use things.
#include "gameui/parts/ask_gold.h"
#include "gameui/parts/count_picker.h"
#include "gameui/parts/offers.h"
#include "gameui/parts/refill_counter.h"
#include "gameui/parts/reward_dialog.h"
#include "gameui/parts/rules.h"
#include "gameui/parts/tool_box.h"
#include "gameui/pictures.h"
#include "shown.h"

namespace {
// Opens a part with callbacks that write down what they are told, taps its nodes by name or by the
// text they show, and compares the collected notes as one string in the order of the calls.
// Reading the notes also empties them, so each check speaks of what happened since the one before.
// The fixture adds a callback that notes a count and a way to tap several nodes in turn. Prices,
// stocks and lists are handed over as functions, so a test changes its own variable and then
// watches the open part follow. Only the bare arithmetic is tested without a screen.
struct TradeParts : Shown {
    const std::function<void(std::int64_t)> counted = [this](std::int64_t count) { note("count", count); };
    void tapAll(const Texts& names) {
        // A node that has just appeared or changed refuses taps for a moment, so half a second
        // passes before the first tap. The taps after it follow one another without a pause.
        client.wait(0.5);
        for (const auto& name : names) client.tap(name);
    }
};
}  // namespace

TEST(TradeRules, CountsAndPrices) {
    // A first argument below the second gives no count at all: 1 is less than 2, and 4 is less
    // than 5. Exactly 2 is enough, and 300 still gives no more than 100.
    EXPECT_EQ(useCount(1, 2, 5), std::nullopt);
    EXPECT_EQ(useCount(2, 2, 5), 2);
    EXPECT_EQ(useCount(300, 2, 150), 100);
    EXPECT_EQ(useCount(4, 5, 4), std::nullopt);
    // A day that has begun is paid in full: 86400 seconds are one day and cost 100, one second
    // more makes it two days and 200. Zero or negative time costs nothing rather than giving a
    // negative price.
    for (const auto& [left, aDay, price] :
         {std::tuple(86401, 100, 200), {86400, 100, 100}, {1, 10, 10}, {0, 100, 0}, {-90000, 100, 0}})
        EXPECT_EQ(recallPrice(left, aDay), price) << left;
}

TEST_F(TradeParts, ACountStaysWithinItsBounds) {
    // Steps that would leave the bounds stop at them. With last 3 the count goes 1, 1, 2, 3, 3, 2.
    // With a price the part has other buttons, and steps of ten are cut as well: 3 falls to 1,
    // stays at 1, then rises to 11, whose total of 11 times 20 is the "220" that is tapped. A
    // start outside the bounds is pulled in: 40 becomes 9, and -2 becomes 1 before the one step
    // up.
    const std::tuple<CountSpec, Texts, const char*> cases[] = {
        {{.last = 1}, {"plus", "btnName"}, "count 1"},
        {{.last = 3}, {"minus", "plus", "plus", "plus", "minus", "btnName"}, "count 2"},
        {{.first = 5, .last = 9, .start = 40}, {"btnName"}, "count 9"},
        {{.last = 3}, {"plus", "closeBtn"}, ""},
        {{.start = 3, .price = always(20)}, {"subTen", "sub", "addTen", "220", "buyBtn"}, "count 11"},
        {{.start = -2, .price = always(0)}, {"add", "buyBtn"}, "count 2"},
        {{.last = 4, .price = always(20)}, {"addTen", "buyBtn"}, "count 4"}};
    // Taken by value, because the table is const and each spec still gets its thing and its
    // callback below.
    for (auto [spec, taps, expected] : cases) {
        spec.thing = {.id = 61}, spec.done = counted;
        askCount(spec);
        tapAll(taps);
        EXPECT_EQ(notes(), expected);
        // Confirming and closing both take the part away; closing differs only in that no count is
        // noted.
        EXPECT_FALSE(client.sees("iconBox"));
    }
    askCount({.last = 0, .done = counted});
    EXPECT_FALSE(client.sees("iconBox")) << "nothing is on offer";
}

/// A reply may change it under his finger.
TEST_F(TradeParts, NobodyPaysAPriceThatHeHasNotRead) {
    // Each case holds how the part is opened, the button that agrees, and the note that agreeing
    // leaves. All three parts read the price through a function, not as a number fixed at opening.
    const std::tuple<std::function<void(const Price&)>, std::string, std::string> cases[] = {
        {[&](const Price& price) { askGold({.price = price, .go = [&] { note("go"); }}); }, "okBtn", "go"},
        {[&](const Price& price) { askCount({.start = 3, .price = price, .done = counted}); }, "buyBtn", "count 3"},
        {[&](const Price& price) { showRewards({.repeat = [&] { return note("again"), true; }, .price = price}); },
         "moreBtn", "again"}};
    for (const auto& [ask, yes, answer] : cases) {
        std::optional<std::int64_t> price = 100;
        // Captures price by reference, so an assignment made after the opening reaches the part
        // that is already on the screen.
        const auto open = [&, &ask = ask] {
            session().event([&] { ask([&] { return price; }); });
            client.wait(0.5);
        };
        open();
        // The price rises while the part is open. The first tap must not be taken as consent to
        // it; it leaves the part open with the new price, which is 777, or 2331 for three things.
        // The second tap is the one that pays.
        price = 777;
        tapAll({yes});
        EXPECT_EQ(notes(), "") << answer;
        EXPECT_TRUE(client.sees("*777*") || client.sees("2331")) << answer;
        tapAll({yes});
        EXPECT_EQ(notes(), answer);

        open();
        // An empty price means that the offer is gone, unlike a price of 0. The tap then closes
        // the part and answers nothing.
        price.reset();
        tapAll({yes});
        EXPECT_EQ(notes(), "") << answer << ", which is no longer offered";
        EXPECT_FALSE(client.sees(yes));
    }
}

TEST_F(TradeParts, FewItemsAreUsedAtOnceAndManyAreAskedFor) {
    useSome({.item = 61, .owned = 4, .use = counted});
    // With 4 owned, one is used at once and nothing is asked. With 250 a slider appears, and even
    // drawn far to the right it gives 100, not 250.
    useSome({.item = 61, .owned = 250, .use = counted});
    client.wait(0.5);
    client.drag("Slider", {300, 0});
    client.tap("btnName");
    EXPECT_EQ(notes(), "count 1, count 100");
}

TEST_F(TradeParts, OffersCompareThePurseAndForgetWhatTheirCellsShowed) {
    for (const auto* cell : {"activity/excItem", "common/offerRow"}) {
        // The purse holds 100, so a price of 100 can just be paid and 101 cannot. An offer without
        // left shows no limit, while a left of 0 shows one, which is why three offers give two
        // limit texts. A priceText stands in place of the number, and on = false makes the button
        // deaf.
        std::vector<Offer> list{
            {.id = 1, .thing = {.id = 61}, .price = 100, .left = 2, .buttonText = "甲"},
            {.id = 2, .thing = {.id = 62}, .price = 101, .buttonText = "乙"},
            {.id = 3, .thing = {.id = 71}, .left = 0, .priceText = "白送", .buttonText = "丙", .on = false}};
        Offers offers(showLayout("gallery.offers"), "scrollView",
                      {.offers = [&] { return list; },
                       .cell = cell,
                       .purse = [](const Offer&) { return 100; },
                       .tooLittle = [&](const Offer& offer) { note("poor", offer.id); },
                       .buy = [&](const Offer& offer) { note("buy", offer.id); }});
        EXPECT_EQ(client.read("costText"), "100, 101, 白送");
        EXPECT_EQ(client.read("cntText"), "限购：2, 限购：0");
        tapAll({"甲", "乙"});
        EXPECT_FALSE(client.canTap("丙"));
        // The new offer names neither a limit nor a button text. Whatever the first cell showed
        // for offer 1 must therefore vanish, and the button is found by its node name instead.
        list = {{.id = 4, .thing = {.id = 72}, .price = 1}};
        offers.refill();
        EXPECT_FALSE(client.sees("甲") || client.sees("cntBg") || client.sees("empty"));
        client.tap("exchangeBtn");
        EXPECT_EQ(notes(), "buy 1, poor 2, buy 4");
        list.clear();
        offers.refill();
        EXPECT_TRUE(client.sees("empty") && !client.sees("exchangeBtn"));
        // The second round puts up the same layout with the other cell, so the first one has to
        // go.
        session().hide(key);
    }
}

TEST_F(TradeParts, APartIsDrawnOnceWhenItsViewEntersWithAllThatTheViewHasSetUp) {
    struct Shop : Screen {
        // The refill here comes before the list has its offer, and offers is even built before
        // list, since members are initialised in the order they are declared. Drawing at once
        // would read a list that is empty or not yet built. It is put off until the view enters,
        // so one drawing shows everything.
        explicit Shop(std::function<void()> tell) : Screen("gallery.offers"), drawn(std::move(tell)) {
            offers.refill();
            list = {{.id = 1, .thing = {.id = 61}, .buttonText = "甲"}};
        }
        std::function<void()> drawn;
        Offers offers{*this, "scrollView", {.offers = [this] {
                          drawn();
                          return list;
                      }}};
        std::vector<Offer> list{};
    };
    const auto& shop = show<Shop>(std::function<void()>([&] { note("drawn"); }));
    EXPECT_EQ(notes(), "drawn");
    EXPECT_TRUE(client.sees("甲"));
    shop.offers.refill();
    EXPECT_EQ(notes(), "drawn");
}

TEST_F(TradeParts, AnEmptyStockCountsDownAndOffersItsRestoring) {
    proxy<ServerClock>().second = 1000;
    // At second 1000 an end at 1059 is 59 seconds away, yet the counter reads 00:01:00: it shows
    // one second more than the bare difference.
    Stock stock{1, 5, 1059};
    const RefillCounter counter(showLayout("gallery.find"),
                                {.stock = [&] { return stock; }, .act = "act", .refill = "restore", .text = "stock"});
    EXPECT_TRUE(client.sees("1/5") && client.sees("act") && !client.sees("restore"));
    stock.num = 0;
    client.wait(0.05);
    EXPECT_TRUE(client.sees("00:01:00") && client.sees("restore") && !client.sees("act"));
    EXPECT_FALSE(client.canTap("restore")) << "a fast finger still means the action";
    client.wait(0.5);
    EXPECT_TRUE(client.canTap("restore"));
    // No refill is called; the counter asks for the stock again by itself as time passes.
    stock.num = 5;
    client.wait(2);
    EXPECT_EQ(client.read("stock"), "5/5");
}

TEST_F(TradeParts, ToolsAreUsedOnlyWhenThereAreEnough) {
    double left = 40;
    std::int64_t back = 0;
    const auto tools = [] {
        // He has 4 of the first tool and 5 of the second. One use of the first goes through, five
        // are too many for 4 and are noted as "few", and after tapping "5/10" the five uses of the
        // second are just covered. The numbers stay the same after a use, because play merely
        // takes a note.
        return std::vector<Tool>{{7, "爆竹", getIconUrl(1), 4}, {8, "烟花", getIconUrl(1), 5, 10}};
    };
    Screen& screen = showLayout("gallery.toolBoss");
    screen.at("tools").remove();
    ToolBoss boss(screen, "beast",
                  {.tools = {.tools = tools,
                             .uses = {1, 5},
                             .play = [&](Id tool, int uses) { note("play", tool, uses); },
                             .tooFew = [&] { note("few"); },
                             .noneTip = "选"},
                   .percent = [&] { return left; },
                   .back = [&] { return back; },
                   .still = "test.still"});
    tapAll({"useBt", "useBt2", "5/10", "useBt2", "CheckBox"});
    EXPECT_EQ(notes(), "play 7 1, few, play 8 5") << "the first that he has is chosen";
    EXPECT_TRUE(client.sees("select2") && !client.sees("select1"));
    EXPECT_TRUE(boss.isStill());

    // While held, the boss shows its new percentage but keeps the countdown back, even through a
    // refill. Letting go brings the countdown and takes the use button away.
    boss.hold(true);
    left = 0, back = proxy<ServerClock>().second + 59;
    boss.refill();
    EXPECT_TRUE(client.sees("0.00%") && !client.sees("cdTime"));
    boss.hold(false);
    EXPECT_TRUE(client.sees("00:01:00") && !client.sees("useBt"));
    left = 100, back = 0;
    boss.refill();
    EXPECT_TRUE(client.sees("100.00%") && !client.sees("cdTime"));
}
