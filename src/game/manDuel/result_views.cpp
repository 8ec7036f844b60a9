// How the duel has ended, who has done most for the winner, and what the sides get.
#include <algorithm>
#include "conf/conf.h"
#include "conf/dress.h"
#include "conf/hero.h"
#include "game/manDuel/manDuel_views.h"
#include "game/player/player.h"
#include "game/rank/rank.h"
#include "gameui/dress.h"
#include "gameui/list.h"
#include "gameui/parts/rank_list.h"
#include "gameui/parts/result_popup.h"
#include "gameui/pictures.h"
#include "gameui/rankings.h"
#include "sornmvc/format.h"

namespace game::manDuel {

namespace {

constexpr ArtPaths getServantWifeBest{"activity/manDuel/best*.png"};     // duel best badge
constexpr ArtPaths getServantWifebg{"activity/manDuel/item_mask*.png"};  // duel item mask

constexpr ArtPaths rowBackground{"activity/manDuel/r*_*.png"};

// Without a settled winner this falls back to side 0, so the result is a valid index into
// fightHeros and 1 - winner() is the other side.
int winner() { return proxy<ManDuelProxy>().winningSide().value_or(0); }

/// In the first skin that the tables have for him.
std::string dressedUp(const Candidate& one) {
    // Servants and wives have separate skin tables. The first row that belongs to the candidate is
    // taken, and without one the ordinary full picture stays.
    if (ManDuelProxy::isOfServants()) {
        const auto* skin = findBy(conf().servantDress.rows(), &row::ServantDress::hid, one.entry.pkID);
        return skin ? getServantfullDressImgUrl(skin->id) : one.fullIcon;
    }
    const auto* skin = findBy(conf().wifeDress.rows(), &row::WifeDress::wid, one.entry.pkID);
    return skin ? getWifefullDressImgUrl(skin->id) : one.fullIcon;
}

// Places 1 and 2 have animations of their own, whose names end in the number; from place 3 on they
// share the one that ends in "3yu4".
void showLight(const Node& light, std::size_t place) {
    const std::string name = ManDuelProxy::isOfServants() ? "juanzhoubeiguang-" : "jiesuanbeiguang-";
    light.as<Animation>().play(name + (place < 3 ? toText(place) : "3yu4"), Animation::Times::forever);
}

// The flag is a template parameter so that each side gets a plain function which a List can call
// for its rows. It picks the candidate, the mood of the figure and whether light and badge may
// show.
template <bool HasWon> void showSupporter(const Node& box, const wire::Sdjlist& one, std::size_t row) {
    const Candidate& sent = proxy<ManDuelProxy>().fightHeros[HasWon ? winner() : 1 - winner()];
    const int kind = ManDuelProxy::kind();
    const std::size_t place = row + 1;
    const bool isBest = HasWon && place == 1;
    // The tables may have no row for this rank; the area line below then shows the server alone.
    const auto* rank = conf().nobility.find(one.senior);
    // There are four backgrounds by place, so the tenth row uses the same one as the fourth.
    box.at("bg").image(rowBackground(std::min<std::size_t>(place, 4), kind));
    box.at("mask").image(getServantWifebg(kind));
    const std::string picture = isBest ? dressedUp(sent) : sent.fullIcon;
    const Node figure = box.at("portrait/figure");
    showFigure(figure, picture);
    blink(figure, picture);
    if (ManDuelProxy::isOfServants()) laughOrSulk(figure, HasWon);
    else feel(figure, HasWon ? "glad" : "sorry");
    // The light shows for the winner's first three supporters only. The animation is started in
    // the other rows too, but stays hidden there.
    showLight(box.at("portrait/light").visible(HasWon && place <= 3), place);
    box.at("best").image(getServantWifeBest(kind)).visible(isBest);
    // The badge replaces the number, so the best supporter shows no written place.
    box.at("rank").text(lang("duel.result_rank.rank", place)).visible(!isBest);
    box.at("candidate").text(sent.name);
    box.at("name").text(one.name);
    box.at("area").text((rank ? rank->name + " " : "") + player::serverOf(one.uid));
    box.at("score").text(lang("duel.pkTotalProType" + toText(kind)) + toText(one.score));
}

/// Tab 0 is that of the winners.
class ResultShowView : public Screen {
public:
    ResultShowView() : Screen("activity.manDuel.resultShowView") {
        at("scene").image(getServantWifeStarbg(duel_.kind()));
        at("titleImg").image(getServantWifeTitle(duel_.kind()));
        // Tabs are places on the screen and sides are indexes into fightHeros: if side 1 has won,
        // tab 0 shows side 1.
        showTab(0, winner());
        showTab(1, 1 - winner());
        // A player who backed the loser starts on the losers' tab. One without a side has an empty
        // optional, which equals no side, and starts with the winners. This follows showTab
        // because select looks at whether the chosen list is empty.
        select(duel_.ownSide() == 1 - winner() ? 1 : 0);
        closeWithDuel(*this);
    }

private:
    void showTab(int tab, int side) {
        const Node box = at(ofSide("tab", tab));
        const auto members = duel_.getPkMembers(side);
        // Until a ranking has arrived, dashes stand in for the name.
        box.at("name").text(duel_.hasRanks ? duel_.fightHeros[side].name : "---");
        box.at("count").text(lang("duel.support_num", members.count));
        box.at("total").text(lang("duel.team_total_pro" + toText(duel_.kind()), members.allPower));
        // The tab is captured by value, since the handlers run long after showTab has returned.
        box.onTap([this, tab] { select(tab); }).onTouch([this, tab](const Touch&) { sparkle(tab); });
        lists_[tab].show(duel_.ranksOf(side));
    }

    void select(int chosen) const {
        for (const int tab : {0, 1}) {
            const bool isOn = tab == chosen;
            const Node box = at(ofSide("tab", tab)).scale(isOn ? 1.16f : 1);
            box.at("ground").grey(!isOn);  // a victory keeps its gold
            box.at("light").visible(isOn);
            at(ofSide("list", tab)).visible(isOn);
        }
        // The note for an empty list belongs to the chosen tab alone, so it is set again at each
        // change.
        at("empty").visible(lists_[chosen].data().empty());
    }

    void sparkle(int touched) const {
        for (const int tab : {0, 1}) at(ofSide("effect", tab)).visible(tab == touched);
    }

    ManDuelProxy& duel_ = proxy<ManDuelProxy>();
    // The order must match the tabs: the first list draws its rows as winners, the second as
    // losers.
    List<wire::Sdjlist> lists_[2]{{*this, "list1", "activity/manDuel/resultShowItem", showSupporter<true>},
                                  {*this, "list2", "activity/manDuel/resultShowItem", showSupporter<false>}};
};

// The caller chooses how a score is written: the dialog passes toText, the full screen parseNum.
// The rows are a function, so they are read from the proxy when it is called and not when the spec
// is made.
RankListSpec winners(std::string (*written)(double)) {
    const auto rows = [written] {
        std::vector<RankRow> list;
        for (const auto& one : proxy<ManDuelProxy>().ranksOf(winner()))
            list.push_back({.place = one.rid,
                            .uid = one.uid,
                            .name = one.name,
                            .value = written(one.score),
                            .server = player::serverOf(one.uid)});
        return list;
    };
    return {.rows = rows, .tap = [](const RankRow& row) { rank::showRoleView(row.uid, rank::Card::cross); }};
}

OwnLine ownRank() {
    const auto& me = sc::user().user;
    // Before the rankings arrive there is no entry for the player, so one is made from his own id
    // and name, with place and score left at their defaults.
    const auto own = proxy<ManDuelProxy>().hasRanks ? sc::djhuodong().rank_list.myDjRid
                                                    : wire::Sdjlist{.uid = me.uid, .name = me.name};
    return {own.name, placeOrUnranked(own.rid), toText(own.score),
            lang("union.war.quFuTitle") + "：" + toText(player::PlayerProxy::getArea(own.uid))};
}

RankTab rankOfWinners() {
    const std::string score = lang(ManDuelProxy::isOfServants() ? "duel.xPropertyTxt" : "duel.qinmidu");
    return {.list = winners(toText),
            .own = ownRank,
            .heads = {lang("activity.usertitle"), lang("union.war.quFuTitle"),
                      proxy<ManDuelProxy>().fightHeros[winner()].name + score}};
}

struct PersonRankView : RankScreen<Dialog> {
    // The heading with the winner's name is written once, when the dialog is built, so the dialog
    // must not outlive this duel.
    PersonRankView() : RankScreen({.layout = "activity.manDuel.personRankView", .tabs = {rankOfWinners()}}) {
        closeWithDuel(*this);
    }
};

// Takes place, score and server from ownRank, but puts a label before the name and uses the name
// from the user data instead of the ranking.
OwnLine ownName() {
    const OwnLine own = ownRank();
    return {lang("rank.nicheng") + sc::user().user.name, own.place, own.value, own.server};
}

struct WinnerRankView : RankScreen<Screen> {
    WinnerRankView()
        : RankScreen(
              {.layout = "activity.manDuel.winnerRankView", .tabs = {{.list = winners(parseNum), .own = ownName}}}) {}
};

struct AwardPopuView : Dialog {
    AwardPopuView() : Dialog("activity.manDuel.awardPopu") {
        const auto& own = ManDuelProxy::duiJueInfo();
        at("victory").visible(own.winID == own.pkID);
        at("defeat").visible(own.winID != own.pkID);
        on("GET", getRewardsCall);
    }

    // Lists what both sides get, whichever has won; it differs from the hub's list only in the
    // layout of its rows.
    TierList tiers{*this, "listView", teamRewards("activity/manDuel/awardItem")};
};

struct AwardPopuInfoView : ResultPopup {
    explicit AwardPopuInfoView(const std::vector<Reward>& gains)
        : ResultPopup({.layout = "activity.manDuel.awardPopInfo", .rewards = gains, .perLine = 5, .details = true}) {}
};

}  // namespace

// The last two views are registered together with a command that opens them. The binding on win in
// init uses the last one to show what was gained.
void addResultViews(Package& package) {
    package.view<ResultShowView>(resultShowView);
    package.view<PersonRankView>(personRankView);
    package.view<WinnerRankView>(winnerRankView);
    package.view<AwardPopuView>(awardPopuView, showAwardPopuView);
    package.view<AwardPopuInfoView>(awardPopuInfoView, showAwardPopuInfoView);
}

}  // namespace game::manDuel
