// The hunters' ranking, what it pays, and the boxes of the whole server.
#include <ranges>
#include "conf/hunt.h"
#include "conf/player.h"
#include "engine/action.h"
#include "game/activity/activity.h"
#include "game/hunt/hunt_views.h"
#include "game/popups/popups.h"
#include "gameui/colours.h"
#include "gameui/effects.h"
#include "gameui/names.h"
#include "gameui/parts/countdown.h"
#include "gameui/parts/event_rows.h"
#include "gameui/parts/steps.h"
#include "gameui/pictures.h"
#include "gameui/rankings.h"
#include "sc/player.h"
#include "sornmvc/format.h"

namespace game::hunt {

namespace {

constexpr ArtPaths huntPicture{"hunt/*.png"}, boxPicture{"extra/rewardcase/case*_*.png"};

// officialRows has to give one row for each player in the same order, since the scores are then
// filled in by index.
std::vector<RankRow> hunters() {
    const auto& players = sc::hunt().scoreRank;
    auto rows = officialRows(players);
    for (std::size_t i = 0; i < rows.size(); ++i) rows[i].value = parseNum(players[i].num);
    return rows;
}

OwnLine ownRank() {
    const auto& own = sc::hunt().myScore;
    return {own.myName, placeOrUnranked(own.myScorerank), toText(own.myScore), officeOf(sc::user().user.level).name};
}

// A ranking with a single tab. The rows and the player's own line are handed over as functions,
// not as finished lists.
struct RankView : RankScreen<Screen> {
    RankView()
        : RankScreen({.layout = "hunt.rankPanel",
                      .tabs = {{.list = {.rows = hunters, .stripe = Stripe::none, .tint = true}, .own = ownRank}}}) {}
};

class RankAwardView : public Screen {
public:
    // Borrows a layout of the activities: the hunt's pictures are put in, the parts it needs are
    // made visible and those it has no use for are hidden.
    RankAwardView() : Screen("activity.actPopView3") {
        at("titleImg").image(huntPicture("rank_title")).visible(true);
        at("scene").image(ArtPaths{"hunt/*.jpg"}("ground"));
        at("sign").image(huntPicture("rankTitle"));
        at("paid").visible(true).at("places").text("前" + toText(paidPlaces) + "名有奖");
        at("info/Text_1").scale(0.75f);
        at("info/Text_12").text(lang("hunt.rank.awardToEmail"));
        at("info/bhTips").visible(false);
        at("rankBtn").visible(false);
        draws([this] {
            at("info/Text_1").text(dateLine(DateForm::years));
            at("myRank").text(lang("hunt.rank.myrankTitle", placeOrUnranked(sc::hunt().myScore.myScorerank)));
        });
        for (const char* node : {"myRank", "rankPlate"}) at(node).place(0, at(node).place().y);
        countDown(at("info/Text_2"), {.end = end, .key = "activity.endtime"});
    }

private:
    static constexpr int paidPlaces = 200;

    // 0 while the hunt is not among the open events, which leaves the countdown without an end.
    static std::int64_t end() {
        const auto& hunt = proxy<activity::ActivityProxy>().hunt;
        return hunt ? hunt->cd.next : 0;
    }

    TierList tiers_{*this, "page/listView", {.tiers = [] { return rankTiers(sc::hunt().rwd); }}};
};

// The boxes are claimed in order, and personInfo().rwd_level is the highest one claimed. A tap on
// the claimable box sends getAward; the reply raises setBoxData, on which the boxes are redrawn
// and the marker moves on to the new level. The light marks the box that can be claimed next.
class AllServerAwardView : public Dialog {
public:
    AllServerAwardView() : Dialog("hunt.allServerAward") {
        for (const auto& box : conf().huntRwd.rows()) {
            at("need" + toText(box.id)).text(parseNum(box.score));
            imageViewClickAction(boxOf(box.id));
            // The row is held by reference, so the table must stay in place as long as the dialog
            // lives.
            boxOf(box.id).onTap([this, &box] { tapBox(box); });
        }
        repeatShake(light_);
        draws([this] { showScores(); });
        draws([this] { showBoxes(); });
        listen(proxy_.setBoxData, [this] {
            showBoxes();
            moveMarker();
        });
        moveMarker();
    }

private:
    // Uses find and not at, because callers also ask for number 0, meaning no box, and then test
    // the node they get.
    Node boxOf(Id number) const { return find("box" + toText(number)); }

    void showScores() const {
        at("total").text(lang("hunt.rank.serverTotalScore", sc::hunt().allScore.score));
        at("mine").text(lang("hunt.rank.myScore", proxy_.personInfo().score));
        // Cleared first, since each redraw appends its rows anew. A ranking of fewer than ten
        // gives fewer rows.
        const auto list = at("topTen").as<engine::List>().clearRows();
        for (const auto& one : sc::hunt().scoreRank | std::views::take(10)) {
            const Node row = list.append(loadBox("hunt/rankTxtItem"));
            row.at("place").text(toText(one.rid) + ".");
            row.at("name").text(one.name);
            row.at("office").text(officeOf(one.level).name);
            row.at("score").text(toText(one.num));
        }
        showEmpty(list, list.rows().empty());
    }

    void tapBox(const row::HuntRwd& box) const {
        // One box at a time can be claimed. The others, whether open already or still out of
        // reach, show what they hold.
        if (box.id == proxy_.claimableBox()) return getAward(box.id);
        popups::showRewardPreview({.title1 = lang("hunt.rank.popupReward.title1", box.score),
                                   .title2 = lang("hunt.rank.popupReward.title2"),
                                   .reward = rewards(box.rwd)});
    }

    void showBoxes() const {
        const Id claimed = proxy_.personInfo().rwd_level;
        // moveMarker leaves the marker where it is when no box has been claimed, so it has to be
        // put back here.
        if (claimed == 0) marker_.place(marker_.laidOut().place.x, marker_.laidOut().place.y);  // also in the next hunt
        for (const auto& box : conf().huntRwd.rows()) {
            // One level stands for all boxes up to it: with 2 claimed, boxes 1 and 2 are open and
            // 3 is still closed. The colour of the score below depends on the server's total
            // alone, not on claiming.
            boxOf(box.id).image(boxPicture(box.type, box.id <= claimed ? "open" : "default"));
            const bool isReached = sc::hunt().allScore.score >= box.score;
            at("need" + toText(box.id)).colour(*readColour(isReached ? "leaf" : "brown"));
        }
        const Node next = boxOf(proxy_.claimableBox());
        light_.visible(static_cast<bool>(next)).place(next.place().x, next.place().y);
    }

    void moveMarker() {
        const Node box = boxOf(proxy_.personInfo().rwd_level);
        const Point above{box.place().x, box.place().y + 30};
        // The marker slides only from one claimed box to another. On opening, and at the first
        // claim, hasMarkedBox_ is still false, so it is placed at once. The exchange stores the
        // new state in either case, for the next claim.
        if (std::exchange(hasMarkedBox_, static_cast<bool>(box)) && box) {
            marker_.run(engine::inTurn({engine::moveTo(0.6, above), engine::call(floatAwards)}));
            // The awards float up when the marker arrives after 0.6 seconds; the hold of 0.8
            // outlasts that move.
            return hold(*this, 0.8);
        }
        if (box) marker_.place(above.x, above.y);
        floatAwards();
    }

    HuntProxy& proxy_ = proxy<HuntProxy>();
    const Node light_ = at("light"), marker_ = at("marker");
    bool hasMarkedBox_ = false;
};

}  // namespace

void addRankViews(Package& package) {
    package.view<RankView>(rankView);
    package.view<RankAwardView>(rankAwardView);
    package.view<AllServerAwardView>(allServerAwardView);
}

}  // namespace game::hunt
