// The screen parts that show rewards, results and rankings, and the small ones.
#include "game/popups/popups.h"
#include "gameui/parts/attribute_lines.h"
#include "gameui/parts/claim_list.h"
#include "gameui/parts/milestones.h"
#include "gameui/parts/rank_list.h"
#include "gameui/parts/result_popup.h"
#include "gameui/parts/reward_dialog.h"
#include "gameui/parts/summary_grid.h"
#include "gameui/parts/text_prompt.h"
#include "gameui/parts/tier_list.h"
#include "gameui/parts/title_badge.h"
#include "shown.h"

namespace {

// tell and tellId make callbacks that leave a note, and a test then compares notes() with the
// expected text. Notes are joined by ", " in the order they came, and reading them empties the
// list, so each check sees just what happened since the last one. The callbacks keep this and the
// bare pointer, so they need a living fixture and a string literal.
struct RewardParts : Shown {
    std::function<void()> tell(const char* what) {
        return [this, what] { note(what); };
    }
    std::function<void(Id)> tellId(const char* what) {
        return [this, what](Id id) { note(what, id); };
    }
};

std::vector<Reward> gifts(std::size_t count) { return std::vector<Reward>(count, {1, 61, 2}); }

// Both ends are included. uid is 100 above the place, so a test can tell which of the two a
// callback handed over.
std::vector<RankRow> ranks(Id first, Id last) {
    std::vector<RankRow> rows;
    for (Id place = first; place <= last; ++place)
        rows.push_back({.place = place, .uid = 100 + place, .name = "n" + toText(place), .value = toText(90 - place)});
    return rows;
}

}  // namespace

// Expected x values are icon centres in a box 550 wide. Four cells of 128 take 512 and leave 19 at
// each side, so the first column is at 83 and the fourth at 467. With apart at 100, five columns
// span 400 around 275 and end at 475. Five cells of 128 would need 640, so they are squeezed to
// 110 each and the last is at 495.
TEST_F(RewardParts, GridsInTheirVariants) {
    const Node box = showLayout("gallery.grid").at("few");  // 550 wide
    // Five rewards at four a line leave one on the second line, hence three blanks with fill. Just
    // the second has its last field set, for onlyTips; two have a count above 1, matching the two
    // crits.
    const std::vector<Reward> five{{1, 61, 1}, {1, 61, 2, 1}, {1, 61, 3}, {1, 62, 1}, {1, 62, 1}};
    const struct {
        GridSpec spec;
        std::string what;
        int count;
        float lastX;
    } cases[] = {{{.glows = true}, "iconLight", 5, 83},
                 {{.glows = true, .onlyTips = true}, "iconLight", 1, 83},
                 {{.fill = true}, "blank", 3, 467},
                 {{.perLine = 5, .cell = {80, 80}, .apart = 100, .crits = true}, "crit", 2, 475},
                 {{.perLine = 5, .counts = false}, "txt", 0, 495},  // too wide
                 {{.names = true}, thingOf(five[0]).name, 3, 83}};
    // The same box serves each case, so the counts also prove that showIcons removes the icons of
    // the call before.
    for (const auto& [spec, what, count, lastX] : cases) {
        showIcons(box, five, spec);
        EXPECT_EQ(client.count(what), count) << what;
        EXPECT_EQ(box.children().back().place().x, lastX) << what;
    }
    // Without rewards, fill adds no blanks either: the box shrinks to height 0.
    EXPECT_EQ(showIcons(box, {}, {.fill = true}), 0);
    EXPECT_EQ(box.size().h, 0);
}

TEST_F(RewardParts, AClaimButtonInEachState) {
    Screen& view = showLayout("gallery.small");
    Claim state{};
    const ClaimSpec spec{.state = [&] { return state; },
                         .claim = tell("claim"),
                         .locked = tell("recharge"),
                         .lockedText = "去充值",
                         .overText = "已结束"};
    // Each expected text is the button's label followed by the note its tap left. later, claimed
    // and over leave none, because the button can't be tapped in those states.
    const std::pair<Claim, const char*> cases[] = {{Claim::locked, "去充值recharge"},
                                                   {Claim::later, "依次领取"},
                                                   {Claim::ready, "领取claim"},
                                                   {Claim::claimed, "已领取"},
                                                   {Claim::over, "已结束"}};
    for (const auto& [now, expected] : cases) {
        state = now;
        showClaim(view.at("getBtn"), spec);
        if (client.canTap("getBtn")) client.tap("getBtn");
        EXPECT_EQ(client.read("getBtn") + notes(), expected);
    }
}

TEST_F(RewardParts, AClaimButtonDoesNothingButWhatItSays) {
    Claim state = Claim::locked;
    show<RewardDialog>(RewardDialogSpec{.rewards = gifts(2),
                                        .claim = ClaimSpec{.state = [&] { return state; },
                                                           .claim = tell("claim"),
                                                           .locked = tell("recharge"),
                                                           .lockedText = "去充值"}});
    // The button still reads 去充值 although the state has moved on. A tap on that outdated label
    // must run neither callback; within a second the label catches up by itself, and then a tap
    // claims.
    state = Claim::ready;  // and no reply has told the view
    client.tap("去充值");
    EXPECT_EQ(notes(), "");
    client.wait(1);
    client.tap("领取");
    EXPECT_EQ(notes(), "claim");
}

TEST_F(RewardParts, ARewardDialogGrowsAroundItsMiddle) {
    // Opens a dialog and returns the height of its box. On the way it checks that the box's middle
    // is at the middle of the screen, that the icons are complete, and that the empty notice
    // appears for zero rewards alone.
    const auto heightWith = [&](std::size_t count, int grow) {
        const Node box = show<RewardDialog>(RewardDialogSpec{.rewards = gifts(count), .grow = grow}).find("box");
        EXPECT_EQ(box.toStage({0, box.size().h / 2}).y, screenSize.h / 2);
        EXPECT_EQ(client.count("icon"), std::ptrdiff_t(count));
        EXPECT_EQ(client.sees("empty"), count == 0);
        return box.size().h;
    };
    // Four rewards fill one line and zero rewards take the same height. Nine need three lines: two
    // more at 128 each add 256, but grow = 1 allows one extra line, 128. A hundred would need 25
    // lines, so there the screen sets the limit, not grow.
    const float one = heightWith(4, 99);
    EXPECT_EQ(heightWith(0, 99), one);
    EXPECT_EQ(heightWith(9, 99), one + 256);
    EXPECT_EQ(heightWith(9, 1), one + 128);
    EXPECT_LT(heightWith(100, 99), screenSize.h - 300);
}

TEST_F(RewardParts, ARewardDialogStaysAsHighAsItsWords) {
    const Node box = show<RewardDialog>(RewardDialogSpec{.text = "一行\n又一行", .rewards = gifts(1)}).find("box");
    const float height = box.size().h;
    // A reply about something else must leave the height as it was. If each redraw added the
    // height of the words to the present height, the box would grow with every reply.
    client.reply(R"({"a":{"user":{"user":{"cash":7}}}})");
    EXPECT_EQ(box.size().h, height);
}

TEST_F(RewardParts, ABoxIsClaimedInItsPreview) {
    // The dialog gets the address of this signal, so it is declared first and outlives the
    // dialog's use of it.
    Signal<> gone;
    Claim state = Claim::ready;
    show<RewardDialog>(RewardDialogSpec{.rewards = gifts(2),
                                        .claim = ClaimSpec{.state = [&] { return state; }, .claim = tell("claim")},
                                        .closeOn = {&gone}});
    client.tap("领取");
    EXPECT_EQ(notes(), "claim");
    // The claim callback only leaves a note, so the test changes the state itself and redraws. The
    // button then gives way to the claimed mark, while the dialog stays open until the signal
    // fires.
    state = Claim::claimed;
    redraw();
    EXPECT_TRUE(client.sees("getedImg") && !client.sees("getBtn") && !client.sees("moreBtn"));
    gone();
    client.wait(0.5);
    EXPECT_FALSE(session().isShown(key));
}

// The dialog shows awards that also wait in the queue to float, and floats decides what becomes of
// them: keep leaves all three, drop removes them on closing, and othersFirst lets one of the three
// float at once. That last one note also proves that nothing floated in the earlier rounds.
TEST_F(RewardParts, AResultDropsOnlyItsOwnFloats) {
    auto& queue = proxy<game::popups::AwardProxy>();
    Owner listener;
    listener.listen(queue.floating, [&](const auto& awards) { note("float", awards.size()); });
    bool goesOn = false;
    const auto draw = [&](Floats floats) {
        queue.initAwards();
        queue.addAwards({{1, 61, 1}, {1, 62, 1}, {2, 2, 500}});
        // The new award is in the queue before the dialog learns that the repeat succeeded.
        // Clearing the whole queue after that would lose it.
        const auto repeat = [&] { return goesOn && (queue.addAwards(gifts(1)), true); };  // a reply that comes at once
        show<RewardDialog>(RewardDialogSpec{.again = "再抽", .repeat = repeat, .floats = floats});
    };
    draw(Floats::keep);
    client.tap("closeBtn");
    EXPECT_EQ(queue.awards.size(), 3u);
    draw(Floats::drop);
    // Hidden from outside this time, not by its own button, and the awards are dropped just the
    // same.
    session().hide(key);
    EXPECT_EQ(queue.awards.size(), 0u);
    draw(Floats::drop);
    // repeat returns false here, so the dialog stays open. With goesOn set it closes, its own
    // three awards go, and the one that repeat added is left.
    client.tap("再抽");
    EXPECT_TRUE(session().isShown(key));
    goesOn = true;
    client.tap("再抽");
    EXPECT_FALSE(session().isShown(key));
    EXPECT_EQ(queue.awards.size(), 1u);
    draw(Floats::othersFirst);
    EXPECT_EQ(notes(), "float 1");
}

TEST_F(RewardParts, AResultClosesByAnyTouchAndTellsItOnce) {
    // Answers the request for an item's details with a note, and Flow::stop keeps it from going
    // further.
    client.package.command(
        thingInfo, [&](const Thing&) { return note("details"), Flow::stop; }, -1);
    const struct {
        ResultSpec spec;
        const char *tap, *told;
    } cases[] = {{{.picture = "Image_kill", .lines = {"伤害 5"}}, "伤害 5", "closed"},
                 {{.rewards = gifts(1)}, "scrollView", "closed"},  // on its icon
                 {{.rewards = gifts(40)}, "scrollView", "closed"},
                 {{.rewards = gifts(2), .details = true}, "btn", "details"}};
    // spec is a copy, since the cases are const and each needs its closed callback. A popup that
    // told its closing twice would give "closed, closed". With details on, a tap on the icon asks
    // for the details and leaves the popup open.
    for (auto [spec, tap, told] : cases) {
        spec.closed = tell("closed");
        show<ResultPopup>(spec);
        EXPECT_EQ(client.sees("Image_kill"), !spec.picture.empty());
        client.tap(tap);
        EXPECT_EQ(notes(), told) << tap << spec.rewards.size();
    }
}

TEST_F(RewardParts, AResultMayShowTheNextOne) {
    showResult({.closeAfter = 1, .closed = [] { showResult({.lines = {"第二个"}}); }});
    // Passes the time in single steps, because one long wait would miss a gap of a step between
    // the two popups. The assertion holds as the closed callback opens the second popup under the
    // same key.
    for (int step = 0; step < 90; ++step) {
        client.console.hand.pass(1);
        ASSERT_TRUE(session().isShown("gameui.ResultPopup")) << "the scene flashes up between the two";
    }
    EXPECT_TRUE(client.sees("第二个"));
}

// The icon counts read 1 for the item and 3 for the token, without the 500 of the silver. Both
// silver and token are also written out as name and count.
TEST_F(RewardParts, WhatIsNoItemStandsAsText) {
    const Reward silver{2, 2, 500}, token{11, 61, 3};
    show<ResultPopup>(ResultSpec{.rewards = {{1, 62, 1}, silver, token}, .blocks = true});
    EXPECT_EQ(client.read("txt"), "1, 3");
    EXPECT_TRUE(client.sees(thingOf(silver).name + "+500") && client.sees(thingOf(token).name + "+3"));
}

// Places 2 to 4 are given, so place and position differ. Places 2 and 3 get medals, which leaves 4
// as the only number unless number is set. By place, the default stripe falls on 3 alone and even
// stripes on 2 and 4; by position it would be the other way round. filled = 6 adds places 5 and 6.
TEST_F(RewardParts, RankListsInTheirVariants) {
    const struct {
        RankListSpec spec;
        const char* numbers;
        int medals, stripes;
    } cases[] = {{{}, "4", 2, 1},  // the places count, not the positions
                 {{.stripe = Stripe::even, .number = true}, "2, 3, 4", 2, 2},
                 {{.stripe = Stripe::none, .tint = true, .filled = 6}, "4, 5, 6", 2, 0},
                 {{.medal = false, .numberKey = "grave.ranking"}, "第2名, 第3名, 第4名", 0, 1},
                 {{.row = "activity/rank", .tint = true}, "4", 2, 1}};
    for (auto [spec, numbers, medals, stripes] : cases) {
        spec.rows = [] { return ranks(2, 4); };
        const RankList list(showLayout("gallery.rows"), "listView", spec);
        EXPECT_EQ(client.read("rankText"), numbers);
        EXPECT_EQ(client.count("rankImage"), medals) << numbers;
        EXPECT_EQ(client.count("bg"), stripes) << numbers;
    }
}

// Filling must begin at place 1 and not at the last place plus one, which here would add about a
// thousand rows from -999 on.
TEST_F(RewardParts, ARankListIsFilledUpFromTheFirstPlaceAfterOneFarBelowZero) {
    const RankList list(showLayout("gallery.rows"), "listView",
                        {.rows = [] { return ranks(-1000, -1000); }, .medal = false, .filled = 3});
    EXPECT_EQ(client.read("rankText"), "-1000, 1, 2, 3");
}

TEST_F(RewardParts, ARankListIsRefilledAndTapped) {
    auto rows = ranks(1, 100);
    rows[0].title = 22;
    // Two rows have the extra text but it is seen once: the first row shows its title instead.
    rows[0].extra = rows[1].extra = "知县";
    RankList list(showLayout("gallery.rows"), "listView",
                  {.rows = [&] { return rows; }, .tap = [&](const RankRow& row) { note("card", row.uid); }});
    EXPECT_EQ(client.count("知县"), 1);
    EXPECT_TRUE(client.sees("titleLight"));
    // The list reads rows again on refill. The title and the extra text of the earlier rows must
    // be gone, and the tap must hand over the new row, 107 for place 7.
    rows = ranks(7, 8);
    list.refill();
    client.tap("n7");
    EXPECT_EQ(notes(), "card 107");
    EXPECT_EQ(client.read("nameText"), "n7, n8");
    EXPECT_FALSE(client.sees("guanImage") || client.sees("知县") || client.sees("empty"));
    rows.clear();
    list.refill();
    EXPECT_TRUE(client.sees("empty") && !client.sees("nameText"));
}

// Three cards stand in the order second, first, third, with "-" for a place nobody holds; later
// places follow in the list. Since ownLive is false, a redraw adds n3 and n4 but leaves the own
// rank at 2 until the tab is opened again, when it reads 4. The notes show that a request goes out
// each time a tab is opened and not on a redraw.
TEST_F(RewardParts, ARankScreenWithCardsAndPastDays) {
    Id last = 2;
    show<RankScreen<Dialog>>(RankScreenSpec{
        .layout = "gallery.rankTabs",
        .tabs = {{.button = "tab1",
                  .box = "box1",
                  .list = {.rows = [&] { return ranks(1, last); }},
                  .own = [&] { return OwnLine{.place = toText(last), .value = "9"}; },
                  .ownLive = false,
                  .request = tell("total"),
                  .cards = 3},
                 {.button = "tab2",
                  .box = "box2",
                  .list = {.days =
                               [] {
                                   return std::vector<RankDay>{{"昨天", ranks(1, 2)}, {"前天", ranks(1, 1)}};
                               }},
                  .request = tell("days")}},
        .opened = tell("opened")});
    EXPECT_EQ(client.read("nameText"), "n2, n1, -");
    EXPECT_FALSE(client.sees("empty"));
    last = 4;
    redraw();
    EXPECT_EQ(client.read("nameText") + " " + client.read("rank"), "n2, n1, n3, n4 2");
    client.tap("tab2");
    redraw();
    EXPECT_EQ(client.read("datetxt") + " " + client.read("nameText"), "昨天, 前天 n1, n2, n1");
    // The second tab sets no own, so the line with the player's own rank is hidden.
    EXPECT_FALSE(client.sees("myInfo"));
    client.tap("tab1");
    EXPECT_EQ(client.read("nameText") + " " + client.read("rank"), "n2, n1, n3, n4 4");
    EXPECT_EQ(notes(), "opened, total, days, total");
}

// 501 ranked rows need fewer than 20 name nodes, because rows are reused while scrolling. At the
// bottom just the last day's heading is left, and the "nobody" row from the top must not show
// through in a reused one.
TEST_F(RewardParts, PastDaysReuseTheirRowsAndSayWhenNobodyWasRanked) {
    Screen& view = showLayout("gallery.rows");
    const std::vector<RankDay> days{{"昨天", {}}, {"前天", ranks(1, 500)}, {"大前天", ranks(1, 1)}};
    const RankList list(view, "listView", {.days = [&] { return days; }});
    EXPECT_EQ(client.count("nobody"), 1);
    EXPECT_LT(client.count("nameText"), 20);
    view.at("listView").as<engine::Scroll>().toPercent(100);
    client.wait(0.1);
    EXPECT_EQ(client.read("datetxt"), "大前天");
    EXPECT_TRUE(client.sees("n500") && !client.sees("nobody"));
}

TEST_F(RewardParts, TiersGrowWithEachOfTheirGrids) {
    std::vector<RankTier> tiers{
        {1, 1, gifts(1)}, {4, 10, gifts(5)}, {.member = gifts(1), .leader = gifts(5), .name = "尸王"}};
    Screen& view = showLayout("gallery.rows");
    const TierList list(view, "listView", {.tiers = [&] { return tiers; }});
    const auto rows = view.at("listView").as<engine::List>().rows();
    // Five gifts need two lines, one more than the first tier, hence 128. The third tier has one
    // line for members and two for leaders: two lines more, 256, plus two headings as high as mzt.
    EXPECT_EQ(rows[1].size().h, rows[0].size().h + 128);
    EXPECT_EQ(rows[2].size().h, rows[0].size().h + 256 + 2 * rows[2].at("mzt").size().h);
    EXPECT_EQ(client.count("rankImg1"), 1);
    EXPECT_EQ(client.read("rs") + " " + client.read("re"), "4 10");
    EXPECT_TRUE(client.sees("尸王"));
    EXPECT_EQ(client.count("mzt"), 1);
    // No refill is called: a redraw alone makes the list ask for its tiers again.
    tiers.clear();
    redraw();
    EXPECT_TRUE(client.sees("empty") && !client.sees("icon"));
}

// Steps need 100 to 600 and 250 is reached. At first step 1 is ready, step 2 is reached but has to
// wait for it, and step 3 is locked. After one claim step 2 becomes ready and step 3 stays locked.
TEST_F(RewardParts, StepsAreClaimedOneAfterTheOther) {
    Id claimed = 0;
    const auto rows = [&] {
        std::vector<ClaimRow> steps;
        for (Id id = 1; id <= 6; ++id)
            steps.push_back({.id = id, .rewards = gifts(1), .state = claimState(id, claimed, 100 * id, 250)});
        return steps;
    };
    Screen& view = showLayout("gallery.rows");
    ClaimList list(view, "listView", {.rows = rows, .claim = tellId("claim"), .locked = tellId("recharge")});
    const auto area = view.at("listView").as<engine::List>();
    const auto tapFirstThree = [&] {
        for (std::size_t i = 0; i < 3; ++i) {
            // The rows' buttons share one name, so each gets its own, b0 to b2, for the client to
            // find it by.
            const std::string name = area.rows()[i].at("Button").name("b" + toText(i)).name();
            if (client.canTap(name)) client.tap(name);
        }
        return notes();
    };
    EXPECT_EQ(tapFirstThree(), "claim 1, recharge 3");
    claimed = 1;
    list.refill();
    EXPECT_EQ(tapFirstThree(), "claim 2, recharge 3");
    EXPECT_EQ(client.count("getedImg"), 1);
    // Six steps with one gift each, less the claimed one, leave five glowing icons.
    EXPECT_EQ(client.count("iconLight"), 5);
}

// The row gives no state and counts as locked: with lockedMark it shows the mark in place of the
// button. The chest can still be tapped and hands over the row's id.
TEST_F(RewardParts, AChestInARowShowsWhatIsInIt) {
    const ClaimList list(showLayout("gallery.rows"), "listView",
                         {.rows = [] { return std::vector<ClaimRow>{{.id = 8}}; },
                          .row = "common/claimChestRow",
                          .lockedMark = true,
                          .look = tellId("look")});
    client.tap("chest");
    EXPECT_EQ(notes(), "look 8");
    EXPECT_TRUE(client.sees("lockedImg") && !client.sees("Button"));
}

TEST_F(RewardParts, ChestsOnFixedMarkers) {
    std::vector<Milestone> boxes{{11, 10, "", Claim::claimed}, {12, 30, "", Claim::ready}, {13, 60, "六十"}};
    Screen& view = showLayout("gallery.small");
    // The strip has a loadingBar and chests of its own, so it is removed to let the searches by
    // name hit the fixed markers alone.
    view.at("strip").remove();
    const Milestones chests(
        view, "fixed",
        {.boxes = [&] { return boxes; }, .value = [] { return 45; }, .claim = tellId("claim"), .look = tellId("look")});
    // A second fill straight after the first must not double the chests or their labels.
    chests.refill();
    EXPECT_EQ(client.read("txtPoint"), "10, 30, 六十");
    // The fixed bar has five equal slots with a chest in the middle of each, at 10, 30, 50 percent
    // and so on. 45 is halfway from 30 to 60 points, so the bar stands halfway between 30 and 50
    // percent.
    EXPECT_NEAR(view.find("loadingBar").as<Bar>().percent(), 40, 0.01) << "between 30 and 50";
    EXPECT_EQ(client.count("chestLight"), 1);
    // Claimed, ready and locked chests differ by picture. Just the ready one claims; the other two
    // show what is inside.
    for (const char* chest : {"imgBoxEmpty", "imgBoxOpen", "imgBox"}) client.tap(chest);
    EXPECT_EQ(notes(), "look 11, claim 12, look 13");
    boxes[1].state = Claim::claimed;
    chests.refill();
    client.wait(0.3);
    EXPECT_FALSE(client.sees("chestLight"));
    // A claimed chest has to end upright, not at whatever angle it had when its state changed.
    EXPECT_EQ(view.find("gPoint2").find("imgBoxOpen").turn(), 0);
}

// Chest n of N stands at (n - 0.5) / N of the bar: the sixth of eight at 68.75 percent. 50 is half
// the way to the first chest, so half of 6.25. Past the last chest the bar is full. At 600 the
// strip moves by two boxes, which puts the sixth last in view; its own scroll of 25 percent is one
// of the four boxes it can move. The tags tell whether boxes are hidden to the left or right.
TEST_F(RewardParts, AStripOfChestsGlidesToItsValue) {
    const struct {
        Id count;
        double value, percent;
        float boxesPassed;
        bool hasOwnScroll, left, right;
    } cases[] = {{8, 50, 3.125, 0, false, false, true}, {8, 600, 68.75, 2, false, true, true},
                 {8, 801, 100, 4, false, true, false},  {8, 801, 100, 1, true, true, true},
                 {4, 150, 25, 0, false, false, false},  {0, 150, 0, 0, false, false, false}};
    for (const auto& one : cases) {
        std::vector<Milestone> boxes;
        for (Id id = 1; id <= one.count; ++id) boxes.push_back({id, 100.0 * static_cast<double>(id)});
        Screen& view = showLayout("gallery.small");
        const Node node = view.at("strip");
        const Milestones chests(view, "strip",
                                {.boxes = [&] { return boxes; },
                                 .value = [&] { return one.value; },
                                 .inView = 4,
                                 .scroll = one.hasOwnScroll ? [] { return 25.0; } : std::function<double()>()});
        // Lets the glide end before the offset is measured.
        client.wait(1.2);
        const auto strip = node.at("ScrollView").as<Scroll>();
        EXPECT_NEAR(node.find("loadingBar").as<Bar>().percent(), one.percent, 0.01) << one.value;
        EXPECT_NEAR(strip.offset(), one.boxesPassed * strip.size().w / 4, 0.5) << one.value;
        EXPECT_EQ(std::pair(client.sees("ltag"), client.sees("rtag")), std::pair(one.left, one.right)) << one.value;
    }
}

TEST_F(RewardParts, AttributesWithTheirTotalAndGains) {
    const Node lines = showLayout("gallery.small").at("attributes");
    showAttributes(lines, {1, 20, 300, 4000}, {0, 5, 0, 7});
    // The first value and gain are the sums: 4321 and 12. A gain of zero has no text, so two of
    // the four are left. Calling again without gains must also hide the texts of the first call.
    EXPECT_EQ(client.read("value") + " " + client.read("gain"), "4321, 1, 20, 300, 4000 +12, +5, +7");
    showAttributes(lines, {});
    EXPECT_FALSE(client.sees("gain"));
}

TEST_F(RewardParts, ASummaryClosesByATouch) {
    show<SummaryGrid>(
        SummarySpec{.cells = {{.first = "甲"}, {.first = "乙"}, {.first = "丙"}}, .closed = tell("closed")});
    EXPECT_EQ(client.read("first"), "甲, 乙, 丙");
    // The touch lands on a cell and not beside the grid, so cells must not swallow it.
    client.tap("乙");
    EXPECT_EQ(notes(), "closed");
}

TEST_F(RewardParts, APromptHandsOverACleanText) {
    // Both callbacks are kept so that the test can answer later, as a server would: put hands a
    // text to the prompt, close ends it.
    TextPromptSpec::Put put;
    std::function<void()> close;
    show<TextPrompt>(TextPromptSpec{.limit = 4,
                                    .emptyTip = "空的",
                                    .dice = [&](auto answer) { put = answer; },
                                    .done = [&](const std::string& text, auto then) { note(text), close = then; }});
    // Confirming an empty text gives the tip and does not call done.
    client.tap("okBtn");
    client.tap("randomBtn");
    // The slash is dropped, and the counter counts characters, not bytes: three of four.
    put("谢/远达");
    EXPECT_EQ(client.read("cntText"), "3/4");
    client.tap("okBtn");
    EXPECT_EQ(notes(), "tip 空的, 谢远达");
    // Confirming doesn't close the prompt by itself; it waits until done calls the function it was
    // given.
    EXPECT_TRUE(session().isShown(key));
    close();
    client.wait(0.5);
    // An answer may come after the prompt has closed, so put must stay callable and must not bring
    // the prompt back.
    put("来晚了");
    EXPECT_FALSE(session().isShown(key));
}
