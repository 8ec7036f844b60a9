// The ranking of the wheels, and who has won what.
#include <algorithm>
#include "cs/huodong.h"
#include "engine/action.h"
#include "game/draws/games.h"
#include "gameui/colours.h"
#include "gameui/keys.h"
#include "gameui/list.h"
#include "gameui/parts/event_rows.h"
#include "gameui/parts/part.h"
#include "gameui/parts/pull_pager.h"
#include "gameui/rankings.h"
#include "gameui/rich_text.h"
#include "sornmvc/format.h"

namespace game::draws {

static constexpr View<> actZpRankView{"game.activity.ActZpRankView"};

// Sorts a copy, so the shared log keeps its order. Draws of the same time go by the higher id
// first. Callers count on the ends: front() is the newest and back() the oldest.
std::vector<wire::Szplog> zp5log() {
    auto draws = sc::zphuodong().zplog;
    std::ranges::stable_sort(draws, std::greater(), [](const auto& draw) { return std::pair(draw.time, draw.id); });
    return draws;
}

// The log holds a slot and not a prize, so the name is looked up in the wheel's present list.
std::string prizeNameOf(const wire::Szplog& draw) {
    const auto prize = prizeAt(wheelOf(draw.type).list, draw.dc);
    return prize ? prizeName(*prize) : "";
}

void showWheelScores(const Node& place) {
    place.at("curScore").text(lang("activity.newactc", sc::zphuodong().total.fenshu));
    place.at("totalScore").text(lang("activity.newactt", sc::zphuodong().zhuanpan.cons));
}

static void showDraw(const Node& box, const wire::Szplog& draw, std::size_t row) {
    const std::string line = "#D" + lang("activity.splogs") + "#E" + asTyped(draw.name) + "#D" +
                             lang("activity.splogs1") + "#G" + prizeNameOf(draw);
    box.at("bg").visible(row % 2 == 0);
    createRichText(box.at("Panel"), formatRichText(line, 21));
    box.at("timeTxt").text(timeFormatMD(draw.time));
}

// The id of the oldest known draw tells the server where to go on: with 57 down to 38 in the log,
// 38 is sent. An empty log, or an id that is not positive, asks for nothing.
static void askForOlder() {
    const auto draws = zp5log();
    if (!draws.empty() && draws.back().id > 0) getMoreHistory(draws.back().id);
}

static OwnLine ownPlace() {
    const auto& ranking = sc::zphuodong().xsRank;
    return {ranking.myName, placeOrUnranked(ranking.myRid), toText(ranking.myNum)};
}

namespace {
struct ActZpRankView : RankScreen<Dialog> {
    ActZpRankView()
        : RankScreen({.layout = "activity.zpRankView",
                      .tabs = {{.list = {.rows = [] { return rankRows(sc::zphuodong().xsRank.xsRank); },
                                         .row = "activity/rank",
                                         .tint = true},
                                .own = ownPlace}}}) {}
};

/// It slides in from below.
class ZpLogView : public PanelUI {
public:
    ZpLogView();
    void close() override;

private:
    static constexpr double sliding = 0.15;

    const Node box_ = at("box");
    // Fields are set in the order they are declared, so `open_` holds the layout's place before
    // the constructor moves the box. With y at 0 and a height of 600, `away_` has y at -600.
    const Point open_ = box_.place(), away_{open_.x, open_.y - box_.size().h};
    List<wire::Szplog> draws_{box_, "ListView", "activity/zpLogItem", showDraw};
};
}  // namespace

ZpLogView::ZpLogView() : PanelUI("activity.zpLogView", dimmed) {
    // The box is put below its place first, because moveTo starts from wherever the node stands.
    box_.place(away_.x, away_.y).touchable(true).run(engine::moveTo(sliding, open_));
    draws([this] {
        box_.at("datetxt").text(eventDates(sc::zphuodong().zhuanpan.cfg.info));
        showWheelScores(box_);
        showOrEmpty(draws_, zp5log());
    });
    askWhenPulled(draws_.area(), PullEnd::bottom, askForOlder);
    closeOn("close");
    closeOn("HIT");
}

// The panel itself closes only after the box has slid out. Stopping the actions first ends a slide
// still going on, and a second call drops the pending close along with it, so the slide starts
// over and PanelUI::close runs once.
void ZpLogView::close() {
    box_.stopActions().run(
        engine::inTurn({engine::moveTo(sliding, away_), engine::call([this] { PanelUI::close(); })}));
}

void addWheelRecords(Package& package) {
    package.view<ActZpRankView>(actZpRankView);
    package.view<ZpLogView>(zpLogView);
    package.command(showZpRank, [] { newCS(cs::huodong::hdGetXSRank{.type = 290}).then(actZpRankView).send(); });
    package.command(getMoreHistory, [](Id oldest) { newCS(cs::huodong::hd290log{.id = oldest}).send(); });
}

}  // namespace game::draws
