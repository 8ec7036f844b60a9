// The screen parts in which the player chooses people: pickers, seats, the fight against a boss.
#include "client.h"
#include "gameui/parts/boss_hit_screen.h"
#include "gameui/parts/person_stage.h"
#include "gameui/parts/seat_hall.h"
#include "gameui/parts/worship.h"
#include "gameui/pictures.h"
#include "shown.h"

namespace {

struct PeopleParts : Shown {
    /// With powers of 800, 1200 and 5000; the fourth is in exile.
    void hire() {
        // Servant 4 has the highest number but is banished, so he must not turn up in any list of
        // fighters. The tests below rely on the order of power 3, 2, 1.
        client.reply(R"({"a":{"hero":{"heroList":[{"id":1,"aep":{"e1":800}},{"id":2,"aep":{"e1":1200}},
                         {"id":3,"zz":{"e1":1}},{"id":4,"banish":1,"aep":{"e1":9000}}]}}})");
    }
    // Shows the boss screen with the boss, states, send and revive of this fixture, whatever the
    // spec says about them; the rest of the spec stays as the test gave it. The screen reads boss
    // and states through the lambdas, so a test changes the members and lets the screen draw
    // again.
    BossHitScreen& showBoss(BossHitSpec spec = {}) {
        hire();
        spec.layout = "gallery.boss";
        spec.boss = [this] { return boss; };
        spec.fighters.states = [this] { return states; };
        // Notes the hit and keeps the answer instead of calling it, so a test decides when the
        // server replies, how often, or whether it does so at all.
        spec.send = [this](Id servant, HitDone answer) { note("hit", servant), done = std::move(answer); };
        spec.revive = [this](Id servant, Call answer) { note("revive", servant), revived = std::move(answer); };
        return show<BossHitScreen>(spec);
    }

    // Half of the health is left, which is why the tests begin at 50%.
    Boss boss{"山贼", getNpcBodyUrl(1), 1000, 2000};
    std::vector<FightState> states;
    HitDone done;
    Call revived;
};

std::vector<PersonRow> people(const std::vector<Id>& ids) {
    std::vector<PersonRow> rows;
    for (const Id id : ids) rows.push_back({.id = id, .face = servantFace(id), .name = "人" + toText(id)});
    return rows;
}

}  // namespace

TEST(FightRules, ChooseWhoGoesNext) {
    const std::vector<Fighter> fresh{{1, 5000}, {2, 800}, {3, 1200}}, tired{{1, 9, {1, 0}}, {2, 7}, {3, 5}},
        spent{{1, 9, {1, 0}}};
    EXPECT_EQ(firstAble(tired, 0), 2);
    EXPECT_EQ(firstAble(spent, 0), 0);
    // A killer needs more power than the health that is left: at 1000 servant 3 with 1200 will do,
    // at 1200 he will not and 1 with 5000 goes. At 10000 nobody can kill, so the strongest goes,
    // and at 0 the weakest is enough.
    for (const auto& [left, chosen] : {std::pair(1000, 3), {1200, 1}, {10000, 1}, {0, 2}})
        EXPECT_EQ(weakestKiller(fresh, left), chosen) << left;
    // Servant 1 would kill with 9 but is spent. Of the other two, 7 and 5, neither can, so the
    // stronger one is taken.
    EXPECT_EQ(weakestKiller(tired, 8), 2) << "the only one who could kill is spent";
    // An id of 0 means that nobody can go.
    EXPECT_EQ(weakestKiller(spent, 1), 0);
    EXPECT_EQ(weakestKiller({}, 1), 0);
    EXPECT_EQ(fightButton({}), FightButton::choose);
    EXPECT_EQ(fightButton({.h = 0, .f = 1}), FightButton::revive);
    EXPECT_EQ(fightButton({.h = 0, .f = 2}), FightButton::none);
}

TEST(FightRules, RoundPowerAndHealth) {
    // The sum is rounded up: 845 with 15 percent is 971.75 and gives 972, 101 with 20 percent is
    // 121.2 and gives 122. A sum that comes out even must stay so: 100 with 7 percent is 107, not
    // 108.
    for (const auto& [power, bonus, sum] : {std::tuple(845, 15, 972), {101, 20, 122}, {845, 0, 845}, {100, 7, 107}})
        EXPECT_EQ(withBonus(power, bonus), sum);
    // A share of 66.666 is cut to 66.66, and a boss who has lost a single point stays at 99.99
    // instead of 100. The small 0.066 becomes 0.07. Health below zero or above full is held within
    // 0 and 100, and a full health of 0 gives 0 instead of a division by zero.
    const std::tuple<double, double, double> cases[] = {
        {10, 15000, 0.07}, {10000, 15000, 66.66}, {7500, 15000, 50}, {15569999999, 15570000000, 99.99},
        {75, 15000, 0.5},  {-5, 100, 0},          {120, 100, 100},   {1, 0, 0}};
    for (const auto& [left, full, share] : cases) EXPECT_EQ(hpPercent(left, full), share) << left;
}

TEST_F(PeopleParts, ARowOffersItsButtonsOrAMarkAndTheButtonDecidesWhenToClose) {
    auto rows = people({1, 2, 3});
    // Receives the close call that the picker hands to the button. The picker must stay open until
    // the test calls it.
    Call later;
    rows[0].lines = {{"等级：", "7"}, {"资质：", "9"}};
    rows[0].buttons = {{"送", [&](Call close) { later = std::move(close); }}, {"召", {}, true, false}};
    rows[1].mark = "已派遣";
    rows[1].buttons = {{"藏"}};
    show<PersonPicker>(
        PersonPickerSpec{.empty = "无人", .rows = [&] { return rows; }, .closed = [&] { note("closed"); }});
    EXPECT_EQ(client.read("value"), "7, 9");
    EXPECT_EQ(client.read("mark"), "已派遣");
    // A row with a mark shows the mark in place of its buttons.
    EXPECT_FALSE(client.sees("藏"));
    EXPECT_FALSE(client.canTap("召"));
    client.tap("送");
    EXPECT_EQ(notes(), "");

    // The picker reads rows anew at each redraw. The one row that is left must not show lines or
    // buttons from the person who stood there before.
    rows = people({3});
    redraw();
    EXPECT_EQ(client.read("name"), "人3");
    EXPECT_FALSE(client.sees("value") || client.sees("btn1") || client.sees("无人"));
    rows.clear();
    redraw();
    EXPECT_TRUE(client.sees("无人"));
    later();
    client.wait(0.5);
    // Closing a second time must not report closed again.
    later();
    EXPECT_EQ(notes(), "closed");
}

TEST_F(PeopleParts, SeveralAreHandedOverInTheOrderThatIsWanted) {
    using Order = SeveralSpec::Order;
    // Each case runs the same taps. 99 is not among the rows and drops out, so the choice starts
    // as 3; tapping 1 and 4 fills it to the most of three, and 2 is refused with the tip. With
    // giveBack the tap on 3 frees a place and 2 comes in, which gives 1, 4, 2 as picked or 1, 2, 4
    // by rows. Without it 3 stays, 2 is refused again, and newest first gives 4, 1, 3.
    const std::tuple<Order, bool, std::vector<Id>> cases[] = {
        {Order::picked, true, {1, 4, 2}}, {Order::rows, true, {1, 2, 4}}, {Order::newestFirst, false, {4, 1, 3}}};
    for (const auto& [order, giveBack, expected] : cases) {
        std::vector<Id> got;
        const auto done = [&](std::vector<Id> chosen, Call close) { got = std::move(chosen), close(); };
        show<PersonPicker>(PersonPickerSpec{
            .rows =
                [] {
                    return people({1, 2, 3, 4});
                },
            .several = SeveralSpec{
                .most = 3, .chosen = {99, 3}, .giveBack = giveBack, .order = order, .fullTip = "满", .done = done}});
        for (const auto* name : {"人1", "人4", "人2"}) client.tap(name);
        EXPECT_EQ(notes(), "tip 满");
        EXPECT_EQ(client.count("mask"), 1);
        redraw();
        for (const auto* name : {"人3", "人2"}) client.tap(name);
        // Reading the notes empties them. The second round may leave another tip, which is of no
        // interest here.
        notes();
        client.tap("okBtn");
        EXPECT_EQ(got, expected);
    }
}

TEST_F(PeopleParts, AChangedChoiceIsNotLeftWithoutAQuestion) {
    show<PersonPicker>(PersonPickerSpec{.rows = [] { return people({1}); },
                                        .several = SeveralSpec{.leaveQuestion = "book.giveupSaveTip"}});
    client.tap("人1");
    client.tap("closeBtn");
    // The close button has opened the question and not closed the picker. Running the first popup
    // stands for the player's yes.
    EXPECT_TRUE(session().isShown(key));
    proxy<PopupProxy>().popupVos.at(0).run();
    client.wait(0.5);
    EXPECT_FALSE(session().isShown(key));
}

TEST_F(PeopleParts, AHitShowsItsBlowThenItsResultThenTheNextServant) {
    const auto& screen = showBoss();
    // Without a rule of its own the screen starts with the strongest servant.
    EXPECT_EQ(screen.servant(), 3);
    client.tap("btn_fight");
    // While a hit is under way, neither the servant may be changed nor the screen closed.
    for (const auto* resting : {"btn_servant", "closeBtn"}) EXPECT_FALSE(client.canTap(resting)) << resting;
    EXPECT_EQ(notes(), "hit 3");
    EXPECT_FALSE(client.sees("listView") || client.sees("btn_fight"));

    // The new health is known before the blow is shown. The screen must keep the old 50% until the
    // blow lands, even though the change has been announced.
    boss.left = 500, states = {{3, 0, 0}};
    proxy<Bindings>().noteChange();
    done(HitReply{.damage = 500, .result = ResultSpec{.lines = {"还没倒"}}});
    // A second answer to the same hit must have no effect.
    done({});
    client.wait(0.8);
    EXPECT_EQ(client.read("txt_blood"), "剩余：50%");
    // Now 1.1 seconds after the answer the health has dropped to 500 of 2000. The result comes
    // later still, within 2.4 seconds in all.
    client.wait(0.3);
    EXPECT_EQ(client.read("txt_blood"), "剩余：25%");
    EXPECT_FALSE(client.sees("还没倒"));
    client.wait(1.3);
    client.tap("还没倒");
    // Servant 3 is spent by now, so the strongest of the others follows once the result is tapped
    // away.
    EXPECT_EQ(screen.servant(), 2);
    EXPECT_TRUE(client.sees("btn_fight") && client.sees("btn_servant"));
}

TEST_F(PeopleParts, ARefusedHitGivesTheControlsBackAndAKillEndsTheScreen) {
    // The bonus decides the choice: 800 with 30 percent is 1040, just above the 1000 that are
    // left, so the weakest servant can kill. Without the bonus it would have to be servant 3 or 2.
    showBoss({.fighters = {.bonus = [] { return 30; }}, .pick = weakestKiller});
    EXPECT_EQ(client.read("txt_fightNum"), "战力：1040");
    client.tap("btn_fight");
    // An empty answer is a refusal. The button has to come back, which the second hit proves.
    done({});
    client.tap("btn_fight");
    EXPECT_EQ(notes(), "hit 1, hit 1");

    // The data already holds the next boss while the blow on the old one is still to be shown.
    // Name and health on the screen must stay with the old boss until the result is closed.
    boss = {"下一个", getNpcBodyUrl(2), 9000, 9000};
    done(HitReply{.damage = 1040, .killed = true, .result = ResultSpec{.lines = {"倒了"}}});
    client.wait(2.4);
    EXPECT_EQ(client.read("txt_name") + client.read("txt_blood"), "山贼剩余：0%");
    client.tap("倒了");
    // The spec has no killed of its own, so the screen closes after the kill.
    EXPECT_FALSE(session().isShown(key));
}

TEST_F(PeopleParts, AScreenThatGoesDuringAHitLeavesNothingBehind) {
    for (const bool isAnswered : {false, true}) {
        showBoss();
        client.tap("btn_fight");
        const HitReply reply{.damage = 1, .result = ResultSpec{.lines = {"迟了"}}};
        // In the second round the screen goes one second into the blow, in the first while the
        // answer is still awaited.
        if (isAnswered) done(reply), client.wait(1);
        session().hide(key);
        done(reply);
        // Three seconds are longer than a blow and its result take, so anything left running would
        // show up by now.
        client.wait(3);
        EXPECT_FALSE(client.sees("迟了"));
    }
}

TEST_F(PeopleParts, ThePickerRevivesAndKeepsItsOrderForTheNextBoss) {
    // Nobody can fight, and servant 2 alone can be revived. That is why a single button text is
    // read below.
    states = {{1, 0, 2}, {2, 0, 1}, {3, 0, 2}};
    const auto& screen = showBoss();
    EXPECT_FALSE(client.sees("btn_fight"));
    client.tap("btn_empty");
    EXPECT_EQ(client.read("btn1"), "恢复");
    client.tap("恢复");
    // Reviving is asked about first; the request goes out at gOk.
    EXPECT_EQ(notes(), "");
    client.tap("gOk");
    EXPECT_EQ(notes(), "revive 2");
    // The new state is in place before the answer, as the picker draws from the states when
    // revived() is called.
    states = {{1, 0, 2}, {2, 1, 2}, {3, 0, 2}};
    proxy<Bindings>().noteChange();
    revived();
    client.wait(0.5);
    EXPECT_FALSE(client.sees("gOk"));
    EXPECT_EQ(client.read("btn1"), "确定");
    EXPECT_EQ(screen.servant(), 2);

    client.tap("从低到高");
    EXPECT_TRUE(client.sees("从高到低"));
    session().hide(key);
    EXPECT_FALSE(client.sees("listView")) << "the picker goes with its screen";
    states.clear();
    // The order from low to high outlives the screen: with everyone fresh the new one begins with
    // servant 1, the weakest, where the first test got servant 3.
    EXPECT_EQ(showBoss().servant(), 1);
}

TEST_F(PeopleParts, EachSeatFollowsItsOwnTimeAndAnswersByItsState) {
    std::int64_t owned = 3;
    proxy<ServerClock>().second = 1000;
    std::map<int, Seat> seats{{1, {7, 1009}}, {3, {8, 1099}}};
    SeatHall hall(showLayout("gallery.seats"),
                  {.owned = [&] { return owned; },
                   .at = [&](int number) { return seats[number]; },
                   .price = [&] { return owned < 5 ? std::optional<std::int64_t>(500) : std::nullopt; },
                   .buy = [&](const Price& price) { note("buy", *price()); },
                   .choose = [&](int number) { note("choose", number); },
                   .running = [&](int number) { note("running", number); },
                   .finished = [&](int number) { note("finished", number); },
                   .all = [&] { note("all"); },
                   .time = {.over = "完"}});
    // A seat shows one second more than the difference: 1009 - 1000 gives 10 seconds, 1099 - 1000
    // gives 100. At 1010, past its end, seat 1 is done.
    EXPECT_EQ(client.read("time"), "00:00:10, 00:01:40");
    EXPECT_EQ(client.read("seatsText"), "书案：2/3");
    EXPECT_TRUE(client.sees("fewText") && !client.sees("allButton"));
    proxy<ServerClock>().second = 1010;
    // The hall notices the new time on its own, without a refill, but it needs a moment to run.
    client.wait(0.1);
    EXPECT_EQ(client.count("done"), 1);
    for (const auto* what : {"完", "running", "点击派遣门客读书", "buyButton"}) client.tap(what);
    EXPECT_EQ(notes(), "finished 1, running 3, choose 2, buy 500");

    // With five seats there is no price any more, so nothing can be bought. Seat 1 is erased and
    // operator[] makes an empty one in its place, which leaves seat 3 as the only one taken.
    owned = 5, seats.erase(1);
    hall.refill();
    EXPECT_EQ(client.count("free"), 4);
    EXPECT_FALSE(client.canTap("buyButton") || client.sees("fewText"));
    client.tap("allButton");
    EXPECT_EQ(notes(), "all");

    // The number does not fit into 32 bits; cut down to them it would become 294967296 seats. It
    // has to be limited to 0 before it is made smaller.
    owned = -4'000'000'000;
    hall.refill();
    EXPECT_EQ(client.read("seatsText"), "书案：0/0") << "whatever a server says";
}

TEST_F(PeopleParts, TheStageGoesRoundItsHoldersAndMayBeVacant) {
    std::vector<Holder> holders{
        {.name = "甲", .words = "#H平身", .uid = 1}, {.name = "乙", .uid = 2}, {.name = "丙", .uid = 3}};
    PersonStage stage(showLayout("gallery.stage"), "stage",
                      {.holders = [&] { return holders; }, .tap = [&](const Holder& one) { note("tap", one.uid); }});
    client.wait(6.5);
    // The sign #H is part of the words and must be shown as typed.
    EXPECT_TRUE(client.sees("#H平身"));
    client.wait(0.6);
    // The words go after about seven seconds, while the first holder still stands there.
    EXPECT_FALSE(client.sees("bubble"));
    // One step back from the first holder leads round to the last, so the tap notes uid 3.
    stage.step(-1);
    client.wait(0.5);
    client.tap("figure");
    // The holder on show has just left the list. The refill must fall back to the last one that
    // remains.
    holders.pop_back();
    stage.refill();
    EXPECT_EQ(client.read("name"), "乙");
    stage.step(1);
    client.wait(0.5);
    EXPECT_TRUE(client.sees("甲") && client.sees("bubble"));
    holders.clear();
    // The step itself has to cope with an empty list, as no refill comes before it.
    stage.step(1);
    EXPECT_FALSE(client.canTap("figure"));
    EXPECT_EQ(notes(), "tap 3");
    EXPECT_TRUE(client.sees("noRole") && !client.sees("bubble"));
}

TEST_F(PeopleParts, WorshipPaysAtTheFirstTouchAndClosesAtTheSecond) {
    bool isDone = false;
    const WorshipButton bow(showLayout("gallery.find"), "bow",
                            {.done = [&] { return isDone; }, .worship = [&] { note("bow"); }});
    client.tap("行礼");
    isDone = true;
    // The button learns of the change at a refill, so done is asked again here.
    bow.refill();
    EXPECT_TRUE(client.sees("已行礼") && !client.canTap("已行礼"));
    EXPECT_EQ(notes(), "bow");

    client.package.command(floatAwards, [&] { note("float"); });
    show<WorshipPopup>(WorshipResult{.name = "刘知县", .amount = [] { return 20; }});
    EXPECT_FALSE(client.sees("+20"));
    // Two quick touches count as one: the amount appears and the popup stays. The next touch
    // closes it and lets the awards float, once.
    client.tapTwice("刘知县");
    EXPECT_TRUE(client.sees("+20"));
    client.tap("刘知县");
    EXPECT_FALSE(session().isShown(key));
    EXPECT_EQ(notes(), "float");
}

TEST_F(PeopleParts, ABossMayBeFollowedByTheNextWithAResultOfItsOwn) {
    // The killed lambda needs the screen that showBoss() returns, so the pointer exists first and
    // is caught by reference. It is set long before a kill can call it.
    BossHitScreen* screen = nullptr;
    screen = &showBoss({.hpAtEnd = true, .killed = [&] { screen->next(); }, .drawn = [&] { note("drawn"); }});
    Call closed;
    client.tap("btn_fight");
    boss = {"下一个", getNpcBodyUrl(2), 9000, 9000};
    done(HitReply{.killed = true, .met = [&] { note("met"); }, .show = [&](Call close) { closed = std::move(close); }});
    client.wait(1.5);
    // With hpAtEnd the health drops late: after 1.5 seconds it is still at 50%, where the earlier
    // test had its drop by 1.1 seconds.
    EXPECT_EQ(client.read("txt_blood"), "剩余：50%");
    client.wait(1);
    EXPECT_EQ(client.read("txt_blood"), "剩余：0%");
    // The result shown here is the test's own, so the screen waits for this call before it runs
    // killed, and with it next().
    closed();
    EXPECT_EQ(client.read("txt_name") + client.read("txt_blood"), "下一个剩余：100%");

    client.tap("btn_fight");
    // The second kill leads to next() again, but this boss is gone, so the end panel takes the
    // place of the fight.
    boss.gone = true;
    done(HitReply{.killed = true, .atOnce = true});
    EXPECT_TRUE(client.sees("endPanel") && client.canTap("closeBtn") && !client.sees("btn_fight"));
    // The order is the point: met comes before the next boss is drawn, and drawn is noted for each
    // of the three drawings.
    EXPECT_EQ(notes(), "drawn, hit 3, met, drawn, hit 3, drawn");
}

TEST_F(PeopleParts, FightersAreListedAsTheirBossWantsIt) {
    hire();
    states = {{3, 0, 0}, {2, 1, 1}};
    // Servant 3 is spent, 2 has been revived and 1 has no state. By power that is 3, 2, 1; with
    // the able first, 3 goes to the end; by least revived, 2 goes to the end and the able 1 stands
    // before the spent 3. The banished 4 is in none of them.
    const std::pair<Listing, const char*> cases[] = {
        {Listing::byPower, "321"}, {Listing::ableFirst, "213"}, {Listing::leastRevivedFirst, "132"}};
    for (const auto& [listing, expected] : cases) {
        std::string order;
        for (const Fighter& one : fighters({.states = [&] { return states; }, .listing = listing}))
            order += toText(one.id);
        EXPECT_EQ(order, expected);
    }
}
