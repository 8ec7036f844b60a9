// Races between players or between unions: what the places will get, and who holds them.
#include "sc/races.h"
#include <algorithm>
#include "conf/conf.h"
#include "conf/item.h"
#include "conf/reward_kinds.h"
#include "game/activity/sections.h"
#include "gameui/parts/countdown.h"
#include "gameui/parts/event_rows.h"
#include "gameui/parts/rules.h"
#include "gameui/portraits.h"
#include "gameui/rankings.h"
#include "gameui/switches.h"
#include "sc/player.h"

namespace game::activity {

// Shows a race with its reward tiers, the player's own place and the full ranking. Each race has a
// record, a list and an own line in sc::cbhuodong(); raceOf gathers the three into one Race, which
// the windows read. A switch decides between ActPopView3 and ActPopView3New, and their ranking
// button leads to ActRankView. Rows, tiers and own line are passed on as functions that call
// raceOf again, so they follow the section as it changes.
static constexpr View<Id> actPopView3{"game.activity.ActPopView3"}, actPopView3New{"game.activity.ActPopView3New"};
static constexpr View<Id> actRankView{"game.activity.ActRankView"};
// Opens the ranking with what the section holds already; getCbRank comes here too, once its reply
// has arrived.
static constexpr Command<Id> showRank{"game.activity.ActivityCommand.showRank"};
static constexpr Command<Id> getCbRank{"game.activity.ActivityCommand.getCbRank"};  // asks first

namespace {
// raceOf fills this by position, so the order of the members matters. The defaults describe an
// unknown event: no title, no tiers and no rows.
struct Race {
    wire::Shdinfo info{};
    Id title = 0;  // for its winner
    std::vector<RankTier> tiers{};
    std::vector<RankRow> rows{};
    wire::Scbrid own{};
    bool isOfUnions = false;
};
}  // namespace

template <class Record>
static Race raceOf(const Record& race, const std::vector<wire::Scblist>& rows, const wire::Scbrid& own) {
    // Whether unions or players compete is read from the type of the record, so no list of event
    // ids has to be kept for it.
    return {race.cfg.info,
            race.cfg.showNeed.wang,
            rankTiers(race.cfg.rwd),
            rankRows(rows),
            own,
            std::same_as<Record, wire::Scbhuodongclub>};
}

static Race raceOf(Id event) {
    // Each case must name the record, list and own line of the same race. Lists and own lines have
    // the same types throughout, so the compiler would not notice a mix-up.
    const auto& all = sc::cbhuodong();
    switch (event) {
        case races::unions:
            return raceOf(all.club, all.clublist, all.myclubRid);
        case races::campaign:
            return raceOf(all.guanqia, all.guanqialist, all.myguanqiaRid);
        case races::power:
            return raceOf(all.shili, all.shililist, all.myshiliRid);
        case races::intimacy:
            return raceOf(all.love, all.lovelist, all.myloveRid);
        case races::hall:
            return raceOf(all.yamen, all.yamenlist, all.myyamenRid);
        case races::silver:
            return raceOf(all.yinliang, all.yinlianglist, all.myYinLiangRid);
        case races::tavern:
            return raceOf(all.jiulou, all.jiuloulist, all.myJiuLouRid);
        case races::soldiers:
            return raceOf(all.shibing, all.shibinglist, all.myShiBingRid);
        case races::charm:
            return raceOf(all.meili, all.meililist, all.myMeiLiRid);
        case races::grain:
            return raceOf(all.liangshi, all.liangshilist, all.myLiangShiRid);
        case races::unionPower:
            return raceOf(all.clubshili, all.clubshililist, all.myclubShiliRid);
        case races::childPower:
            return raceOf(all.zsshili, all.zsshililist, all.myzsShiliRid);
        case races::unionIntimacy:
            return raceOf(all.clublove, all.clublovelist, all.myclubLoveRid);
        case races::unionHall:
            return raceOf(all.clubyamen, all.clubyamenlist, all.myclubyamen);
        default:
            // An unknown event gives an empty Race rather than an error, and the windows then show
            // empty lists.
            return {};
    }
}

static void showNote(const Node& note, Id event, const std::string& ofUnionPower) {
    using namespace races;
    // Tested before the single events, so with the switch on unionIntimacy gets this text instead
    // of its usual one.
    const bool losesScore = isSwitchedOn("isClubRankScoreChange") && (event == unionPower || event == unionIntimacy);
    if (losesScore) note.text(lang("activity.qmcb1"));
    else if (event == childPower) note.text(lang("activity.zscb"));
    else if (event == unionIntimacy) note.text(lang("activity.qmcb"));
    else if (event == unionHall) note.text(lang("activity.unionymcb"));
    else note.visible(event == unionPower).text(ofUnionPower);
}

/// The first title among the rewards gets a line of its own.
static void showTitleLine(const Node& line, const std::vector<Reward>& rewards) {
    const auto* won = findBy(rewards, &Reward::kind, reward::title);
    line.visible(won != nullptr);
    if (!won) return;
    const auto& titles = conf().fashion.rows();
    // The reward's id is looked up in the img column, not among the ids of the table. The id of
    // the row found then picks the picture, so the two numbers must not be swapped.
    const auto row = std::ranges::find(titles, won->id, &row::Fashion::img);
    if (row != titles.end()) line.at("tag").visible(true).image(getUserTitle1IconUrl(row->id)).as<Picture>().natural();
}

static TierListSpec tiersOf(Id event, bool namesTitles) {
    const auto tiers = [event] { return raceOf(event).tiers; };
    // Without titles the list keeps its default row; the new row is needed for the leaderTitle and
    // memberTitle nodes.
    if (!namesTitles) return {.tiers = tiers};
    return {.tiers = tiers, .row = "activity/actPopItem3_new", .more = [](const Node& row, const RankTier& tier) {
                showTitleLine(row.at("leaderTitle"), tier.leader);
                showTitleLine(row.at("memberTitle"), tier.member);
            }};
}

static RankScreenSpec boardOf(Id event) {
    // Read once, for the heading only; the own line below asks raceOf anew each time.
    const bool isOfUnions = raceOf(event).isOfUnions;
    const std::string measure = lang("activity.rank" + toText(event));
    const auto own = [event, measure] {
        const Race race = raceOf(event);
        // Used when the own line has no name: a union race then says that there is no union, a
        // race of players shows the user's own name.
        const std::string nobody = race.isOfUnions ? lang("union.nounion") : sc::user().user.name;
        return OwnLine{
            lang(race.isOfUnions ? "union.bh" : "rank.nicheng") + (race.own.name.empty() ? nobody : race.own.name),
            lang("rank.realTimeRank") + placeOrUnranked(race.own.rid), measure + "：" + toText(race.own.score)};
    };
    return {.layout = "activity.actRankView",
            .tabs = {{.list = {.rows = [event] { return raceOf(event).rows; },
                               .row = "activity/rank",
                               .stripe = Stripe::none,
                               .tint = true},
                      .own = own,
                      .heads = {lang(isOfUnions ? "rank.unionname" : "rank.wjnc"), "", measure}}}};
}

namespace {
class ActPopView3 : public Screen {
public:
    // isNew picks the layout, the rows that name titles, and whether sign or light is seen.
    explicit ActPopView3(Id event, bool isNew = false);

private:
    void refill(Id event) const;

    const TierList tiers_;
};

/// It shows the player as the winner would look.
struct ActPopView3New : ActPopView3 {
    explicit ActPopView3New(Id event);
};

struct ActRankView : RankScreen<Dialog> {
    explicit ActRankView(Id event) : RankScreen(boardOf(event)) {}
};
}  // namespace

ActPopView3::ActPopView3(Id event, bool isNew)
    : Screen(isNew ? "activity.actPopView3_new" : "activity.actPopView3"),
      tiers_(*this, "page/listView", tiersOf(event, isNew)) {
    at("sign").visible(!isNew).image(getActSignUrl(event));
    at("light").visible(isNew);
    at("titleImg").visible(true).image(getActTitle2Url(types::races, event));
    // The layout's text is saved when the function is made, before showNote can overwrite it, so
    // each redraw can put it back for unionPower.
    draws([this, event, note = at("info/bhTips").text()] {
        // showNote has to run before refill, which looks at whether the note is visible.
        showNote(at("info/bhTips"), event, note);
        refill(event);
    });
    // The end is looked up in the entry each time it is asked for, so a changed cd is followed.
    countDown(at("info/Text_2"), {.end = [event] { return entryOf(event).cd.next; }, .key = "activity.endtime"});
    on("rankEvent", [=] {
        // Only unionHall in the new window asks the server before showing the ranking; the others
        // show what is already here.
        if (isNew && event == races::unionHall) getCbRank(event);
        else showRank(event);
    });
}

void ActPopView3::refill(Id event) const {
    const Race race = raceOf(event);
    // This text appears only when news is 0 and the note is hidden.
    at("info/Text_12").visible(race.info.news == 0 && !at("info/bhTips").visible());
    // A start of 0 in the race's own record means that it has no dates, so both are taken from the
    // event's entry. Start and end always come from the same source. The reference keeps the
    // temporary pair alive until the end of the method.
    const auto& [start, end] = race.info.sTime ? std::pair(race.info.sTime, race.info.eTime)
                                               : std::pair(entryOf(event).sTime, entryOf(event).eTime);
    at("info/Text_1").text(lang("activity.time") + dateRange(start, end, DateForm::days));
    at("myRank").text(lang("activity.myrank", placeOrUnranked(race.own.rid)));
}

ActPopView3New::ActPopView3New(Id event) : ActPopView3(event, true) {
    constexpr Id onlyClothes = 2;  // a type of title
    // A figure of its own, so giving it the winner's title leaves the user's data as it is.
    Figure winner = figureOf(sc::user().user);
    winner.chenghao = raceOf(event).title;
    // The title must be set before this call, or the picture would show the one the player wears
    // now.
    getRoleImg(at("cut/surfacePanel"), winner);
    // Title 0 or an unknown id may find nothing, so the type is read only after the pointer has
    // been tested.
    const auto* title = conf().fashion.find(winner.chenghao);
    const bool isClothes = title && title->type == onlyClothes;
    for (const char* part : {"wangBand", "wangInfo"}) at(part).visible(winner.chenghao > 0);  // a union wins none
    // A title that is only clothes changes the picture of wangInfo and shows no tag; any other
    // title above 0 shows its tag in wangTag.
    if (isClothes) at("wangInfo").image("assetsRes/res/activity/chongBangnewRes/2.png");
    if (winner.chenghao > 0 && !isClothes) at("wangTag").visible(true).image(getUserTitle2IconUrl(winner.chenghao));
}

void addRaces(Package& package) {
    package.view<ActPopView3>(actPopView3);
    package.view<ActPopView3New>(actPopView3New);
    package.view<ActRankView>(actRankView, showRank);
    package.command(getCbRank,
                    [](Id event) { newCS(actionOf(event, "Rank")).then([event] { showRank(event); }).send(); });
    // Every race comes in through this one handler, and the switch is read at each opening, so a
    // change takes effect the next time.
    onInfo(types::races, [](Id event) {
        if (isSwitchedOn("chongBangNew")) actPopView3New.show(event);
        else actPopView3.show(event);
    });
}

}  // namespace game::activity
