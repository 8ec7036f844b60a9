// The screen parts that show people, offers and chats.
#include "gallery.h"
#include "gameui/dress.h"
#include "gameui/parts/boss_hit_screen.h"
#include "gameui/parts/chat_panel.h"
#include "gameui/parts/count_picker.h"
#include "gameui/parts/find_by_id.h"
#include "gameui/parts/marquee.h"
#include "gameui/parts/offers.h"
#include "gameui/parts/person_stage.h"
#include "gameui/parts/refill_counter.h"
#include "gameui/parts/seat_hall.h"
#include "gameui/parts/tool_box.h"
#include "gameui/parts/worship.h"
#include "gameui/pictures.h"
#include "wire/merge.h"

namespace {

// Builds a server reply with nine servants and merges it as if it had arrived. The values vary
// with the id, so the rows differ: servant 6 gets level 102, senior 1 + 6 % 6 = 1 and an e1 of 9.
void hireServants() {
    std::string rows;
    for (int id = 1; id <= 9; ++id)
        rows += std::string(id > 1 ? "," : "") + R"({"id":)" + toText(id) + R"(,"level":)" + toText(id * 17) +
                R"(,"senior":)" + toText(1 + id % 6) + R"(,"zz":{"e1":)" + toText(id + 3) + "}}";
    mergeReply(R"({"a":{"hero":{"heroList":[)" + rows + "]}}}");
}

// Hires the servants as a side effect, so that a page built from this spec has people to list.
// Servants 9 and 7 get a state of their own, the other seven have none.
FightersSpec someSpent() {
    hireServants();
    return {.states = [] { return std::vector<FightState>{{9, 0, 1}, {7, 0, 2}}; }, .bonus = [] { return 15; }};
}

// Starts at 37 of 100, so the picture shows a count between both ends.
struct UsePage : CountPicker {
    UsePage() : CountPicker({.thing = {.id = 61}, .last = 100, .start = 37}) {}
};
// Has a fixed price and gives no last, unlike UsePage.
struct BuyPage : CountPicker {
    BuyPage() : CountPicker({.thing = {.id = 124}, .start = 11, .price = always(20)}) {}
};

// Makes offers that differ in price, amount and state, so one picture shows many cases. Even ones
// have a number left and a coin, odd ones a price written as text. Ten things are used in turn, so
// any count will do.
std::vector<Offer> someOffers(int count) {
    std::vector<Offer> offers;
    const Id items[] = {61, 62, 71, 72, 73, 121, 122, 124, 270, 11};
    for (int i = 0; i < count; ++i) {
        // The shift is (2 * i) % 16, as * and % bind tighter than <<. Prices go 80, 320, 1280 and
        // so on up to 80 << 14 = 1310720 for the eighth offer, and the ninth starts again at 80.
        Offer& offer =
            offers.emplace_back(Offer{.id = i, .thing = {1, items[i % 10], 1 + i}, .price = 80 << 2 * i % 16});
        // Gives 4, 2, 0, 3, 1 for i = 0, 2, 4, 6, 8. The fifth offer is thus sold out, and the
        // line below switches it off.
        if (i % 2 == 0) offer.left = 4 - i % 5, offer.coin = getResIconUrl(1);
        else offer.priceText = "积分：" + toText(offer.price);
        offer.on = offer.bright = offer.left != 0;
    }
    return offers;
}
// Count sets how many offers there are, with 0 for the empty list, and InRows chooses the layout
// of a cell. The dialog is built before the member offers, which needs its nodes.
template <int Count, bool InRows> struct OffersPage : Dialog {
    OffersPage() : Dialog("gallery.offers") { at("gBack/scoreText").text("我的积分：12800"); }
    Offers offers{
        *this,
        "scrollView",
        {.offers = [] { return someOffers(Count); }, .cell = InRows ? "common/offerRow" : "activity/excItem"}};
};

struct FightersPage : PersonPicker {
    FightersPage() : PersonPicker(fighterPicker(someSpent(), {}, {})) {}
};

// Three rows of different make: one with two buttons, one with a mark in place of buttons, and one
// with four lines, among them a number of seven digits that tests the width.
std::vector<PersonRow> mixedRows() {
    return {{1, wifeFace(1), "沈清漪", "", {{"亲密：", "320"}, {"魅力：", "88"}}, {{"省亲"}, {"召回", {}, true}}},
            {2, wifeFace(2), "顾小满", "省亲之中", {{"亲密：", "15"}}},
            {3,
             pictureFace(getChildHeadIconUrl(2, 1)),
             "谢承安",
             "",
             {{"武力：", "1234567"}, {"智力：", "980"}, {"政治：", "77"}, {"魅力：", "5"}},
             {{"联姻", {}, false, false}}}};
}
struct PeoplePage : PersonPicker {
    PeoplePage()
        : PersonPicker({.title = "选择佳人", .header = "时长：3天", .rows = mixedRows, .sorts = [] {
                            return std::vector<PickSort>{{"按亲密", {}, true}, {"按魅力"}};
                        }}) {}
};
// No title, no header and no rows: what remains when there is nobody to choose.
struct NobodyPage : PersonPicker {
    NobodyPage() : PersonPicker({.rows = [] { return std::vector<PersonRow>(); }}) {}
};

// The rows of the fighters without their buttons, for a picker in which several people are chosen
// together and not each by a button.
std::vector<PersonRow> students() {
    auto rows = fighterPicker(someSpent(), {}, {}).rows();
    for (PersonRow& row : rows) row.buttons.clear();
    return rows;
}
// Three of the nine servants are chosen from the start, so chosen and free rows stand side by
// side.
struct SeveralPage : PersonPicker {
    SeveralPage()
        : PersonPicker({.header = "最多可选五位门客", .rows = students, .several = SeveralSpec{.chosen = {8, 6, 2}}}) {}
};

// Shows a hall with the given number of seats. Three show each state once, ten make the list long.
template <int Owned> struct SeatsPage : Screen {
    SeatsPage() : Screen("gallery.seats") {}
    SeatHall hall{*this,
                  {.owned = [] { return Owned; },
                   .at =
                       [](int number) {
                           // Every third seat is free. Seat 2 has its end at -9, long over, and
                           // the other taken seats end at 5000.
                           return number % 3 == 0 ? Seat() : Seat{number, number == 2 ? -9 : 5000};
                       },
                   .draw = [](const Node& seat, int number) { setServantImg(seat.at("taken/role"), number); },
                   .price = [] { return 500; },
                   .all = [] {},
                   .time = {.over = lang("book.over")}}};
};

// The boss has 10000 of 15000 left, which is no round share: hpPercent() gives 66.66. Gone
// switches to the picture of a boss that is no longer there.
template <bool Gone> struct BossPage : BossHitScreen {
    BossPage()
        : BossHitScreen({.layout = "gallery.boss",
                         .boss =
                             [] {
                                 return Boss{"黑风寨主", getNpcBodyUrl(2), 10000, 15000, Gone};
                             },
                         .fighters = someSpent()}) {
        say(at("fight/bubble"), "就凭你们几个，也想闯我的山寨？");
    }
};
struct RevivalPage : BossPage<false> {
    RevivalPage() {
        // The question is asked a moment later, so that it opens over a page that is already
        // built.
        timers.after(0.1, [] { askRevival([] { return true; }, {}); });
    }
};

// Makes tools with ids from 256 on. The fourth value falls with the id, 2, 1, 0 and so on, and the
// last tool then gets a count of 1200 to show a long number. count must be at least 1, because
// back() needs an element.
std::vector<Tool> someTools(std::size_t count) {
    std::vector<Tool> tools;
    for (Id id = 256; tools.size() < count; ++id) {
        const Thing thing = getSomeByKindAndId(1, id);
        tools.push_back({id, thing.name, thing.icon, 258 - id, id == 256 ? 10 : 0});
    }
    tools.back().count = 1200;
    return tools;
}
// The two pages differ in Back alone: 0 for a beast that is there, 754 for one that is away.
template <int Back> struct ToolsPage : Screen {
    ToolsPage() : Screen("gallery.toolBoss") {
        sayAgain(at("beast/gBack/bubble"));
        runLines(at("racePanel"), {.lines = [] {
                     return Texts{"刘知县 燃放了爆竹，获得了 武力丹", "小翠 燃放了烟花，获得了 出战令"};
                 }});
    }
    // Both boxes below get the address of this one choice, so it is declared before them and
    // outlives them. Id 257 is the second tool and occurs in the list of four as well as in the
    // list of two.
    Id chosen = 257;
    ToolBox four{*this, "tools", {.tools = [] { return someTools(4); }, .kept = &chosen}};
    ToolBoss beast{*this,
                   "beast",
                   {.tools = {.tools = [] { return someTools(2); }, .uses = {1, 5}, .kept = &chosen},
                    .percent = [] { return 37.5; },
                    .back = [] { return Back; },
                    .still = "gallery.still"}};
};

// Fills a channel with six lines. They cover speakers with and without title and vip, a text of
// full length, and signs that look like markup but have to appear as they were typed.
struct Talk {
    Talk() {
        const std::tuple<const char*, Id, Id, const char*> said[] = {
            {"刘知县", 0, 0, "今晚酒楼设宴，诸位赏光"},
            {"陈师爷", 0, 13, "一句话最多四十个字，这一句正好写满了四十个字，为的是看它在气泡里究竟放不放得下去呀"},
            {"小翠", 1, 3, "#H不是颜色，<b>也不是标记</b>"},
            {"王捕头", 12, 0, "帮会招人"},
            {"大晏天子", 22, 9, "众卿平身"},
            {"客服", 0, 9, "今晚子时维护"}};
        std::vector<ChatLine> lines;
        for (const auto& [name, title, vip, words] : said) {
            ChatLine& line = lines.emplace_back(ownLine(words));
            // The new line is already in the list when its size is taken, so the numbers run from
            // 1 to 6. The reference is good until the next emplace_back.
            line.id = line.user.job = line.user.level = std::ssize(lines);
            line.user.name = name, line.user.chenghao = title, line.user.vip = vip;
        }
        lines.back().isGM = 1;
        channel.load(lines);
    }
    ChatChannel channel;
};
// Talk is a base and not a member of the panel's making: bases are built before members, so the
// channel is loaded when chat takes its address, and it is destroyed after chat.
struct ChatPage : Dialog, Talk {
    ChatPage() : Dialog("gallery.chat") {}
    ChatPanel chat{*this, {.tabs = {{.channel = &channel, .more = [](const Node& box, const ChatLine&) {
                                         box.at("area").text("2区");
                                     }}}}};
};

struct FindPage : Dialog {
    // Refills once the members stand, so the result is part of the picture although nobody has
    // typed an id.
    FindPage() : Dialog("gallery.find") { search.refill(); }
    FindById search{*this,
                    "find",
                    {.go = [](const auto&) {},
                     .found =
                         [](const Node& result) {
                             result.at("line1").text("青云会");
                             result.at("line2").text("帮主：刘知县");
                             result.at("line3").text("成员：18/20");
                             return true;
                         }}};
    RefillCounter stock{*this,
                        {.stock =
                             [] {
                                 return Stock{0, 5, 754};
                             },
                         .act = "act",
                         .refill = "restore",
                         .text = "stock"}};
    // Starts at 60 of 90, so the slider stands at two thirds.
    CountSlider count{*this, "count", {.first = 0, .last = 90, .start = 60}};
    WorshipButton bow{*this, "bow", {.done = [] { return false; }}};
};

// Servant 0 shows a person with words of his own. Any other id shows that servant, with an office
// and no words.
template <Id Servant> struct WorshipPage : WorshipPopup {
    WorshipPage()
        : WorshipPopup({.who = {1, 2, 9},
                        .servant = Servant,
                        .name = "刘知县",
                        .office = Servant ? "陈师爷" : "",
                        .words = Servant ? "" : "为官一任，造福一方。",
                        .amount = [] { return 20; }}) {
        // Raises the HIT itself, since nobody touches a page of the gallery. In the popup's test
        // the amount appears at the first touch.
        raise({"HIT", behind_});
    }
};

template <bool IsVacant> struct StagePage : Screen {
    StagePage() : Screen("gallery.stage") {}
    PersonStage holder{
        *this, "stage", {.holders = [] {
            const Holder king{{1, 3, 18, 22}, "刘知县（2区）", getUserTitle3IconUrl(1), "众卿有事早奏，无事退朝。"};
            // Round brackets are needed: they mean this many copies of king, so a vacant stage
            // gets an empty list.
            return std::vector<Holder>(IsVacant ? 0 : 1, king);
        }}};
};

}  // namespace

// Folder and file name are simply joined, so folder has to end with a slash. Each page needs a
// file name of its own, or a later picture would replace an earlier one.
void writePeoplePages(const std::string& folder) {
    write<UsePage>(folder + "countUse.png");
    write<BuyPage>(folder + "countBuy.png");
    write<OffersPage<14, false>>(folder + "offers.png");
    write<OffersPage<8, true>>(folder + "offerRows.png");
    write<OffersPage<0, false>>(folder + "offersEmpty.png");
    write<FightersPage>(folder + "fighters.png");
    write<PeoplePage>(folder + "people.png");
    write<NobodyPage>(folder + "peopleEmpty.png");
    write<SeveralPage>(folder + "several.png");
    write<SeatsPage<3>>(folder + "seats.png");
    write<SeatsPage<10>>(folder + "seatsFull.png");
    write<BossPage<false>>(folder + "boss.png");
    write<BossPage<true>>(folder + "bossGone.png");
    write<RevivalPage>(folder + "revival.png");
    write<ToolsPage<0>>(folder + "tools.png");
    write<ToolsPage<754>>(folder + "toolsAway.png");
    write<ChatPage>(folder + "chat.png");
    write<FindPage>(folder + "find.png");
    write<WorshipPage<0>>(folder + "worship.png");
    write<WorshipPage<3>>(folder + "worshipServant.png");
    write<StagePage<false>>(folder + "stage.png");
    write<StagePage<true>>(folder + "stageVacant.png");
}
