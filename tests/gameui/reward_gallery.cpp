// The screen parts that show rewards, results and rankings, and the small ones.
#include "gallery.h"
#include "gameui/dress.h"
#include "gameui/parts/ask_gold.h"
#include "gameui/parts/attribute_lines.h"
#include "gameui/parts/claim_list.h"
#include "gameui/parts/countdown.h"
#include "gameui/parts/float_text.h"
#include "gameui/parts/free_button.h"
#include "gameui/parts/milestones.h"
#include "gameui/parts/rank_list.h"
#include "gameui/parts/result_popup.h"
#include "gameui/parts/reward_dialog.h"
#include "gameui/parts/summary_grid.h"
#include "gameui/parts/text_prompt.h"
#include "gameui/parts/tier_list.h"
#include "gameui/parts/title_badge.h"
#include "gameui/pictures.h"

namespace {

// The third name is eight characters long, so a list of three rows or more also shows how a wide
// name fits. ranks starts at the first name and summary at the second; both wrap round after
// seven.
const char* const names[] = {"刘知县", "陈师爷", "八个字的长名字呀", "王捕头", "李掌柜", "赵秀才", "孙大娘"};

// Works through nine item ids in a fixed cycle, so the pages get the same rewards on each run.
// Counts go 1, 151, 301 and round again. The last field is set at indexes 0, 4, 8 and so on, which
// gives a grid with onlyTips both glowing and plain icons.
std::vector<Reward> gifts(int count) {
    constexpr Id items[] = {1, 61, 2, 62, 3, 71, 4, 72, 124};
    std::vector<Reward> list;
    for (int i = 0; i < count; ++i) list.push_back({1, items[i % 9], 1 + i % 3 * 150, i % 4 == 0});
    return list;
}

// Place 1 gets title 22, place 5 title 2 and place 6 a server, so a list needs six rows to show
// each variant. Values shrink by integer division: 98765432, 49382716, 32921810. A count of 0
// gives an empty list.
std::vector<RankRow> ranks(Id count, bool withExtras) {
    std::vector<RankRow> rows;
    for (Id place = 1; place <= count; ++place) {
        rows.push_back(
            {.place = place, .uid = place, .name = names[(place - 1) % 7], .value = toText(98765432 / place)});
        if (!withExtras) continue;
        rows.back().title = place == 1 ? 22 : place == 5 ? 2 : 0;
        rows.back().extra = "从五品";
        if (place == 6) rows.back().server = "12服";
    }
    return rows;
}

OwnLine ownLine() { return {"谢远达", "128", "45678", "3服"}; }

// Count and Tint are template arguments because write is given just a type and builds the page
// without arguments. Tint * 12 turns the bool into a number: a tinted page is filled up to place
// 12, a plain one has filled at 0.
template <Id Count, bool Tint> struct RankPage : RankScreen<Dialog> {
    RankPage()
        : RankScreen({.layout = "common.rankDialog",
                      .tabs = {{.list = {.rows = [] { return ranks(Count, !Tint); }, .tint = Tint, .filled = Tint * 12},
                                .own = ownLine}}}) {}
};

// The first tab is written by position: after the list come own, ownLive, request and cards, so a
// field added between them would shift the values. days is static because the base initializer
// uses it before the page itself exists.
template <int First> struct RankTabsPage : RankScreen<Dialog> {
    static std::vector<RankDay> days() { return {{"12月25日", ranks(4, false)}, {"12月24日", ranks(5, false)}}; }
    RankTabsPage()
        : RankScreen({.layout = "gallery.rankTabs",
                      .tabs = {{"tab1", "box1", {.rows = [] { return ranks(30, true); }}, ownLine, true, {}, 3},
                               {"tab2", "box2", {.days = days}}},
                      .first = First}) {}
};

template <TierTitle Title> struct TiersPage : Dialog {
    TiersPage() : Dialog("gallery.rows") {}
    static std::vector<RankTier> tiers() {
        if (Title == TierTitle::badge)
            return {{1, 1, gifts(6)}, {2, 3, gifts(4)}, {4, 10, gifts(2)}, {11, 50, gifts(1)}};
        return {{1, 1, gifts(3), gifts(5)}, {4, 10, gifts(2), gifts(1)}};
    }
    // Members are built after the Dialog base, so the layout with listView is there when the list
    // looks for it.
    TierList list{*this, "listView", {.tiers = tiers, .title = Title}};
};

// Draws one row each for claimed, ready, locked and over. The number after the progress text is
// its percentage: 600 of 2000 is 30. Chests switches the row layout and the locked mark together.
template <bool Chests> struct ClaimsPage : Dialog {
    ClaimsPage() : Dialog("gallery.rows") {}
    static std::vector<ClaimRow> rows() {
        return {{1, "累计充值 100 元宝", "100/100", 100, gifts(3), Claim::claimed},
                {2, "累计充值 500 元宝", "500/500", 100, gifts(7), Claim::ready},
                {3, "累计充值 2000 元宝", "600/2000", 30, gifts(5), Claim::locked},
                {4, "第四日", "", 0, gifts(1), Claim::over}};
    }
    ClaimList list{*this,
                   "listView",
                   {.rows = rows,
                    .row = Chests ? "common/claimChestRow" : "common/claimRow",
                    .lockedText = "去充值",
                    .overText = "已结束",
                    .lockedMark = Chests,
                    .locked = [](Id) {}}};
};

struct SmallPage : Dialog {
    // gains is declared further down but built before this body runs, which is why add can be
    // called on it here.
    SmallPage() : Dialog("gallery.small") {
        // Set before countDown is called, so that the end at 94788 lies 93788 seconds ahead: 26 h
        // 3 min 8 s.
        proxy<ServerClock>().second = 1000;
        showAttributes(at("attributes"), {1280, 96, 20455, 730}, {20, 0, 1500, 0});
        countDown(at("time"), {.end = [] { return 94788; }, .key = "activity.endtime"});
        showClaim(at("getBtn"), {.state = [] { return Claim::ready; }});
        showTitleBadge(at("badge"), 22);
        gains.add("+200", getResIconUrl(1));
        gains.add("运势+10");
    }
    Milestones few{*this, "fixed", {.boxes = [] { return chests(5); }, .value = [] { return 350; }}};
    Milestones many{*this, "strip", {.boxes = [] { return chests(9); }, .value = [] { return 450; }, .inView = 4}};
    FreeButton free{*this, "freeBtn", {.next = [] { return 4908; }, .paidText = "摇一次", .time = "freeTime"}};
    FloatText gains{*this, "gains", {.seconds = 2, .pause = 0.9}};
    // With two claimed and 350 reached, boxes 1 and 2 are claimed, box 3 at 300 is ready and those
    // from 400 on are locked. The cast keeps the braces legal, as an integer variable may not
    // narrow to double there.
    static std::vector<Milestone> chests(Id count) {
        std::vector<Milestone> boxes;
        for (Id id = 1; id <= count; ++id)
            boxes.push_back({id, 100.0 * static_cast<double>(id), "", claimState(id, 2, 100 * id, 350)});
        return boxes;
    }
};

SummarySpec summary(Id count) {
    SummarySpec spec{.title = "一键传唤"};
    // Each cell's lambda runs after the loop has ended, so it must hold id by value.
    for (Id id = 1; id <= count; ++id)
        spec.cells.push_back(
            {[id](const Node& image) { setWifeHeadImg(image, id); }, names[id % 7], "传唤 3 次", "经验 +120"});
    return spec;
}

void writeDialogs(const std::string& folder) {
    // The inner lambda borrows spec, which callers pass as a temporary. write therefore has to run
    // it before returning.
    const auto rewards = [&](const char* name, const RewardDialogSpec& spec) {
        write(folder + name + ".png", [&] { showRewards(spec); });
    };
    rewards("rewardPreview", {.text = "积分达到 500 可得", .rewards = gifts(6), .grid = {.glows = true, .fill = true}});
    rewards("rewardBox", {.rewards = gifts(3),
                          .grid = {.cell = {128, 158}, .names = true},
                          .claim = ClaimSpec{.state = [] { return Claim::claimed; }}});
    // 43 rewards at five a line make nine lines, the last with three. onlyTips leaves the glow to
    // the 11 rewards whose last field is set.
    rewards("rewardDraw", {.title = "恭喜获得",
                           .picture = "assetsRes/res/lover/t10.png",
                           .rewards = gifts(43),
                           .grid = {.perLine = 5, .cell = {115, 115}, .glows = true, .onlyTips = true, .crits = true},
                           .repeat = [] { return true; }});
    rewards("rewardNone", {});

    const auto result = [&](const char* name, const ResultSpec& spec) {
        write(folder + name + ".png", [&] { showResult(spec); });
    };
    result("result", {.picture = "Image_kill", .lines = {"造成伤害 128450", "积分 +12"}, .rewards = gifts(3)});
    result("resultPlain", {.title = "联姻成功", .lines = {"两家从此结为秦晋之好"}});
    auto many = gifts(23);
    // These three are of kinds 2 and 5, while gifts makes kind 1 only. Kind 2 is written as a name
    // with its count, so the picture mixes icons and words.
    many.insert(many.end(), {{2, 2, 5000}, {2, 3, 120}, {5, 1, 40}});
    result("resultBlocks", {.picture = "Image_win", .rewards = many, .blocks = true});

    write(folder + "gold.png",
          [] { askGold({.price = always(1200), .text = "寻找一次玉兔？", .mark = dayMark(346)}); });
    const TextPromptSpec prompt{.title = "改名", .text = "谢远达", .note = "消耗 100 元宝", .dice = [](auto) {}};
    write(folder + "prompt.png", [&] { showPart<TextPrompt>("prompt", prompt); });
    write(folder + "summary.png", [] { showPart<SummaryGrid>("summary", summary(3)); });
    write(folder + "summaryFull.png", [] { showPart<SummaryGrid>("summary", summary(12)); });
}

}  // namespace

// write comes in two forms: with a type it builds the page itself, with a function it lets that
// function put up the dialog.
void writeRewardPages(const std::string& folder) {
    writeDialogs(folder);
    write<RankPage<100, false>>(folder + "rank.png");
    write<RankPage<6, true>>(folder + "rankTinted.png");
    write<RankPage<0, false>>(folder + "rankEmpty.png");
    write<RankTabsPage<1>>(folder + "rankCards.png");
    write<RankTabsPage<2>>(folder + "rankDays.png");
    write<TiersPage<TierTitle::badge>>(folder + "tiers.png");
    write<TiersPage<TierTitle::numerals>>(folder + "tiersOfUnions.png");
    write<ClaimsPage<false>>(folder + "claims.png");
    write<ClaimsPage<true>>(folder + "claimChests.png");
    write<SmallPage>(folder + "small.png");
}
