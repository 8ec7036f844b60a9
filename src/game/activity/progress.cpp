// Events against time: one measure of play is counted, and pays step by step.
#include <algorithm>
#include "cs/huodong.h"
#include "game/activity/sections.h"
#include "gameui/colours.h"
#include "gameui/parts/event_rows.h"
#include "gameui/rankings.h"
#include "gameui/switches.h"
#include "sc/races.h"
#include "sornmvc/format.h"

namespace game::activity {

// Shows an event that counts one measure of play as a list of steps, and for some events a
// ranking. Both windows draw on the section sc::xshuodong(): limitAct finds an event's record
// there, and the board reads the shared xsRank. The ranking has to be fetched first, so
// getXsRankInfo sends a request and opens ActXsRankView only with the reply.
static constexpr View<Id> actPopView2{"game.activity.ActPopView2"};
static constexpr View<> actXsRankView{"game.activity.ActXsRankView"};
static constexpr Command<Id> getXsRankInfo{"game.activity.ActivityCommand.getXsRankInfo"};

/// Each record says itself which event it is.
static const wire::Sxshuodong& limitAct(Id event) {
    // Stands in for an event that is not found, so callers always get a usable record. It is
    // static because the function returns a reference.
    static const wire::Sxshuodong none;
    const auto& all = sc::xshuodong();
    // Records are compared by the id they carry, not by their name. A new kind of record must be
    // added to this list, or its event will be treated as unknown.
    for (const auto* record :
         {&all.cash,     &all.amy,         &all.coin,       &all.juanzhou, &all.qinmi,     &all.shili,    &all.zhengwu,
          &all.login,    &all.yamen,       &all.lianyin,    &all.school,   &all.jingshang, &all.nongchan, &all.zhaomu,
          &all.jishag2d, &all.tiaozhanshu, &all.cjfanren,   &all.zhenzai,  &all.tilidan,   &all.huolidan, &all.meilizhi,
          &all.fuyanhui, &all.clubbosshit, &all.clubbossjs, &all.jiulouzf, &all.food,      &all.jinglidan})
        if (record->cfg.info.id == event) return *record;
    return none;
}

static ClaimListSpec stepsOf(Id event) {
    const auto rows = [event] {
        const auto& record = limitAct(event);
        auto steps = claimRows(record.cfg.rwd, record.rwd, record.cons, "activity.dc");
        // Replaces the title of each row with one made from the step's own id.
        for (ClaimRow& step : steps) step.title = lang("activity.dc", step.id);
        return steps;
    };
    const auto showProgress = [event](const Node& box, const ClaimRow& step) {
        // Reaching the goal exactly already counts: 100 percent is jade, 99 is coral.
        const Colour colour = *readColour(step.percent >= 100 ? "jade" : "coral");
        box.at("line").as<RichText>().runs(
            {{lang("activity.con" + toText(event)), 20, {255, 243, 220}}, {"(" + step.progress + ")", 20, colour}});
    };
    // The claim names only the event; the id of the pressed step is dropped. The rows are a
    // function, so each call reads the record again.
    return {.rows = rows,
            .row = "activity/actPopItem2",
            .grid = {.cell = {136, 128}, .glows = true, .fill = true},
            .claim = [event](Id) { getActRwd(event, 0); },
            .more = showProgress};
}

/// Of the event that was asked for last.
static RankScreenSpec rankedBoard() {
    // Returns a reference to the live section, so the functions below see the latest reply. Being
    // static, it can be used in them without being captured.
    static constexpr auto board = []() -> const wire::xsRankWin& { return sc::xshuodong().xsRank; };
    const auto labelOf = [](const std::string& key) {
        // Type 0 gives an empty label, which also makes the own line leave out the score.
        return board().type == 0 ? "" : lang("activity.xsBangDan." + key + toText(board().type));
    };
    const auto rows = [] {
        auto places = rankRows(board().xsRank);
        // Score and row are paired by index, which relies on rankRows keeping the order and number
        // of the places.
        for (std::size_t i = 0; i < places.size(); ++i) places[i].value = parseNum(board().xsRank[i].score);
        return places;
    };
    const auto own = [labelOf] {
        const std::string label = labelOf("self_scoreTitle_");
        return OwnLine{lang("rank.nicheng") + board().myName, lang("rank.paiming2") + placeOrUnranked(board().myRid),
                       label.empty() ? "" : label + "：" + parseNum(board().myNum)};
    };
    // The heading is worked out once, when the window is built, while rows and own line are
    // functions. That is why the reply must be in place before the window opens.
    return {.layout = "activity.actRankView",
            .tabs = {{.list = {.rows = rows, .row = "activity/rank", .stripe = Stripe::none, .tint = true},
                      .own = own,
                      .heads = {lang("rank.wjnc"), "", labelOf("scoreTitle_")}}}};
}

namespace {
class ActPopView2 : public Dialog {
public:
    explicit ActPopView2(Id event) : Dialog("activity.actPopView2"), steps_(*this, "listView", stepsOf(event)) {
        // Both ends count: 201 and 224 can show the ranking button, 225 cannot. The xsRank switch
        // must be on as well.
        constexpr Id firstRanked = 201, lastRanked = 224;
        const auto& record = limitAct(event);
        // An id of 0 means that limitAct found no record, and so no type to build the picture's
        // path from.
        if (record.cfg.info.id != 0) at("titleImg").visible(true).image(getActTitle2Url(record.cfg.info.type, event));
        draws([this, event] {
            at("rankBtn").visible(event >= firstRanked && event <= lastRanked && isSwitchedOn("xsRank"));
        });
        on("rankEvent", [event] { getXsRankInfo(event); });
        // The row to scroll to, kept within the list. With ten steps, a rwd of 3 gives row 3 and a
        // rwd of 10 gives row 9, the last. An empty list gives -1, which the test below turns into
        // no scrolling.
        const Id firstOpen = std::min<Id>(record.rwd, std::ssize(record.cfg.rwd) - 1);
        if (firstOpen > 0)
            whenEntering([=, this] { at("listView").as<engine::List>().toRow(static_cast<int>(firstOpen), 1); });
    }

private:
    ClaimList steps_;
};

struct ActXsRankView : RankScreen<Dialog> {
    ActXsRankView() : RankScreen(rankedBoard()) {}
};
}  // namespace

void addProgress(Package& package) {
    package.view<ActPopView2>(actPopView2);
    package.view<ActXsRankView>(actXsRankView);
    package.command(getXsRankInfo, [](Id event) {
        newCS(cs::huodong::hdGetXSRank{.type = event})
            .take(sc::xshuodong().xsRank)  // of whichever event was asked for last
            .then(actXsRankView)
            .send();
    });
}

}  // namespace game::activity
