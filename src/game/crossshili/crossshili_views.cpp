/*
 * Draws the screens of a race between servers, all of them from one RaceProxy. MainView asks for
 * the ranks when it opens and again when a status comes, and shows or hides its parts by the phase
 * in that status. The ranking screen turns the proxy's lists into rows through playersOf and
 * serversOf, while the preselection, reward and chat screens only fill in the specs of crossEvent.
 * addRaceViews ties each class to the race's own key.
 */
#include "game/crossshili/crossshili_views.h"
#include "game/activity/activity.h"
#include "game/crossEvent/crossEvent.h"
#include "game/help/help.h"
#include "game/time/time.h"
#include "gameui/colours.h"
#include "gameui/names.h"
#include "gameui/parts/countdown.h"
#include "gameui/portraits.h"
#include "gameui/rankings.h"
#include "sc/player.h"

namespace game::crossshili {

// These are the values of status.type, from 0 to 2, and they also index the headings in
// MainView::updateState, so their order must not change.
enum Phase : Id { preselection, running, display };
// The numbers follow the order of the tabs in ListRankView, players first.
constexpr Id playersTab = 1, serversTab = 2;

static void fillPlayer(const Node& box, const wire::Skuacblist& player) {
    // Colours alternate by place, not by row: place 3 is blood, place 4 is ink, and an unranked 0
    // counts as even and is ink.
    const char* colour = player.rid % 2 == 1 ? "blood" : "ink";
    box.at("rank").text(placeOrUnranked(player.rid, "crossyamen.rank")).colour(colour);
    box.at("name").text(player.name).colour(colour);
    box.at("shili").text(toText(player.score)).colour(colour);
    box.at("area").text(serverName(player.serv)).colour(colour);
}

static void fillServer(const Node& box, const wire::Skuacbqulist& server) {
    const char* colour = server.rid == 1 ? "crimson" : "sand";
    box.at("first").visible(server.rid == 1);
    // The same place is given as both ends of the range, which makes a tier title for a single
    // place.
    box.at("rank").text(tierTitle(TierTitle::numerals, server.rid, server.rid).text).colour(colour);
    box.at("shili").text(toText(server.score)).colour(colour);
    box.at("area").text(serverName(server.serv)).colour(colour);
    // An outline in the text's own colour thickens the letters of the first server; a width of 0
    // leaves the others plain. The dereference needs both colour names to be known to readColour.
    const engine::Outline bolder{*readColour(colour), server.rid == 1 ? 0.7f : 0};
    for (const char* name : {"rank", "shili", "area"}) box.at(name).as<Label>().outline(bolder);
}

// Before the own row has come there is no line at all. Both row types need a name member, because
// own->name is compiled for servers too, even though isNamed is false for them.
template <class Row>
static std::optional<OwnLine> ownLine(const RaceProxy& race, const std::optional<Row>& own, bool isNamed) {
    if (!own) return std::nullopt;
    return OwnLine{isNamed ? lang("rank.nicheng") + own->name : "", lang("boss.rankIndex1") + placeOrUnranked(own->rid),
                   race.score + "：" + toText(own->score), lang("crosshili.area", serverName(own->serv))};
}

// The lambdas read the race when they are called, so they give the rows as they are by then; the
// proxy has to outlive the tab.
static RankTab playersOf(const RaceProxy& race, std::function<void()> drawn) {
    const auto rows = [&race] {
        std::vector<RankRow> all;
        for (const auto& one : race.personalRank)
            all.push_back({one.rid, one.uid, 0, one.name, toText(one.score), serverName(one.serv)});
        return all;
    };
    return {.button = "btnPerson",
            .box = "box1",
            .list = {.rows = rows,
                     .row = "crossyamen/itemListRank",
                     .stripe = Stripe::even,
                     .number = true,
                     .tap = crossEvent::showCard},
            .own = [&race] { return ownLine(race, race.myPersonRank, true); },
            .ownLive = false,
            .heads = {lang("crossshili.player"), lang("union.war.quFuTitle"), race.score},
            .drawn = std::move(drawn)};
}

static RankTab serversOf(const RaceProxy& race, std::function<void()> drawn) {
    // Serves both as the number of cards and as the limit for the caption. The size is taken
    // before the row is added, so the rows with 0, 1 and 2 others before them carry the score's
    // name and the fourth has an empty extra.
    constexpr int cards = 3;
    const auto rows = [&race] {
        std::vector<RankRow> all;
        for (const auto& one : race.areaRank)
            all.push_back({.place = one.rid,
                           .name = serverName(one.serv),
                           .value = toText(one.score),
                           .extra = std::ssize(all) < cards ? race.score : ""});
        return all;
    };
    return {.button = "btnArea",
            .box = "box2",
            .list = {.rows = rows, .row = "crossshili/itemListAreaRank", .stripe = Stripe::even, .number = true},
            .own = [&race] { return ownLine(race, race.myAreaRank, false); },
            .ownLive = false,
            .cards = cards,
            .heads = {lang("union.war.quFuTitle"), "", race.score},
            .drawn = std::move(drawn)};
}

namespace {

// The race's main screen, which keeps no state besides its lists: each draw reads the proxy
// afresh.
class MainView : public Screen {
public:
    explicit MainView(RaceProxy* race) : Screen("crossshili.shiliDetail"), race_(*race) {
        on("rewardEvent", race->showListReward);
        on("rankEvent", [race] { race->showListRank(playersTab); });
        on("areaRankEvent", [race] { race->showListRank(serversTab); });
        on("chatEvent", race->showChatView);
        on("prerank", race->showPreListReward);
        on("helpEvent", [race] { help::showHelp(race->help); });
        dress();
        startCountdown();
        draws([this] {
            updateState();
            updatePersonRank();
            updateAreaRank();
        });
        askForRanks();
        // Each new status asks again, since the race may just have left the preselection, where
        // there are no ranks to ask for. A status that arrives while a rank request is under way
        // is passed over by askForRanks.
        listen(race->updateState, [this] { askForRanks(); });
    }

private:
    void dress() const {
        // The layout holds both looks on top of each other, so one set has to be hidden whenever
        // the other is shown.
        for (const char* first : {"scene", "eve/scene", "top/title"}) at(first).visible(!race_.hasSecondLook);
        for (const char* second : {"bg1", "eve/bg1", "top/title1"}) at(second).visible(race_.hasSecondLook);
        for (const char* caption : {"table/cType", "areaRankBox/cType"}) at(caption).text(race_.score);
    }

    void startCountdown() const {
        // A next of 0 stands for no end and becomes nullopt, so that it is not taken for a moment
        // long past.
        const auto end = [&status = race_.status] {
            return status.cd.next == 0 ? std::nullopt : std::optional(status.cd.next);
        };
        // At the end of the preselection or of the race itself the label is passed on to ask for
        // what comes next; the display of results is the last phase, so nothing is asked after it.
        const auto askForNext = [&status = race_.status] {
            if (status.type != display) time::adok(status.cd.label);
        };
        countDown(at("top/content_0"), {.end = end, .atEnd = askForNext});
    }

    bool hasRanks() const { return race_.status.type == running || race_.status.type == display; }

    void askForRanks() const {
        if (race_.rankRequests == 0 && hasRanks()) race_.getPersonRank();
    }

    void updateState() const {
        constexpr const char* headings[] = {"crossyamen.pre_counttime", "crossyamen.end_counttime",
                                            "crossyamen.reward_counttime"};
        const Id phase = race_.status.type;
        // The check guards the index into headings: a type outside 0 to 2 leaves the text as it
        // was.
        if (phase >= preselection && phase <= display) at("top/content").text(lang(headings[phase]));
        // The chat opens only once the clock has passed yueTime; at exactly that second it is
        // still hidden.
        find("chatPanel").visible(proxy<ServerClock>().second > activity::entryOf(race_.event).yueTime);
        crossEvent::showNewest(find("mesPanel"), race_.chatMes);
        for (const char* part : {"btnPrerankBg", "eve"}) at(part).visible(phase == preselection);
        for (const char* part : {"btnRankBg", "btnRewardBg", "table"}) at(part).visible(phase != preselection);
        at("areaRankBox").visible(phase == running);
        find("blackBg").visible(phase == display);
        for (const char* unused : {"blackBg/time", "blackBg/time_0"}) find(unused).visible(false);

        // Three cases: without an own row, or in the preselection, neither part shows; with a row
        // and comein 1 his rank shows; with a row and any other comein the text for those not
        // admitted shows instead.
        const bool knowsOwn = hasRanks() && race_.myPersonRank, isIn = race_.status.comein == 1;
        at("tip_txt").visible(knowsOwn && !isIn).text(race_.notAdmitted);
        const Node own = at("myPersonRank").visible(knowsOwn && isIn);
        if (knowsOwn) fillPlayer(own.at("box"), *race_.myPersonRank);
    }

    void updateAreaRank() {
        constexpr std::ptrdiff_t shown = 5;
        const auto& servers = race_.areaRank;
        // Returning here leaves the empty notice in place, and front() below needs at least one
        // server.
        if (servers.empty()) return;
        find("blackBg/area").text(serverName(servers.front().serv));
        showEmpty(servers_.area(), false);
        // Shows at most 5 servers: of 12 the first 5 are passed on, of 3 all 3, so the range never
        // runs past the end.
        servers_.show({servers.begin(), servers.begin() + std::min(shown, std::ssize(servers))});
    }

    void updatePersonRank() {
        if (race_.personalRank.empty()) return;
        showEmpty(players_.area(), false);
        players_.show(race_.personalRank);
    }

    RaceProxy& race_;
    List<wire::Skuacblist> players_{*this, "table/listView", "crossshili/itemPersonRank", fillPlayer};
    List<wire::Skuacbqulist> servers_{*this, "areaRankBox/childbox", "crossshili/itemAreaRank", fillServer};
};

// Opens on the servers only for tab 2; any other number falls back to the players.
struct ListRankView : RankScreen<Screen> {
    ListRankView(RaceProxy* race, Id tab)
        : RankScreen({.layout = "crossshili.listRank",
                      .tabs = {playersOf(*race, [this] { showTitles(); }), serversOf(*race, [this] { showTitles(); })},
                      .first = static_cast<int>(tab == serversTab ? serversTab : playersTab),
                      .opened = race->getPersonRank}) {
        for (const char* box : {"box1", "box2"}) addHeadImg(at(box).find("myInfo/head"), figureOf(sc::user().user));
    }

private:
    // Runs after either tab is drawn and sets both titles, so the one left behind goes back to its
    // "-1" picture.
    void showTitles() const {
        const bool isPlayers = ranks_.current() == playersTab;
        const std::string folder = "assetsRes/res/crossyamen/";
        at("btnPerson/title").image(folder + (isPlayers ? "24.png" : "24-1.png"));
        at("btnArea/title").image(folder + (isPlayers ? "25-1.png" : "25.png"));
    }
};

// The rows and his own entry stay references to the proxy's data, while the number admitted is
// copied when the screen opens.
struct PreListRankView : crossEvent::PreRankView {
    explicit PreListRankView(RaceProxy* race)
        : PreRankView({.layout = "crossshili.preListRank",
                       .rows = race->preRankList,
                       .own = race->myPreRank,
                       .column = race->score,
                       .ownScore = race->ownScore,
                       .admitted = race->status.rnum,
                       .request = race->getPreRank}) {}
};

// The claim state and the end are copied at opening, so a later status changes neither; from then
// on the state moves only by the countdown and the updateListReward signal. The tiers are still
// read from the status by reference.
struct ListRewardView : crossEvent::RewardView {
    explicit ListRewardView(RaceProxy* race)
        : RewardView({.layout = "crossshili.listReward",
                      .serverTiers = race->status.cfg.qrwd,
                      .playerTiers = race->status.cfg.rwd,
                      .state = reportedClaim(race->status.get),
                      .end = race->status.cd.next,
                      .claim = race->getReward,
                      .claimed = race->updateListReward,
                      .rank = [](int) { return lang("crossshili.rewardHint"); }}) {}
};

struct ChatView : crossEvent::EventChatView {
    explicit ChatView(RaceProxy* race)
        : EventChatView("crossshili.chatView",
                        {.channel = &race->chatMes, .send = race->sendMes, .older = race->getHistory},
                        race->checkChat) {}
};

}  // namespace

// Every class is registered under the key that this race brings along, so a call for each race
// gives it a full set of screens.
void addRaceViews(RaceProxy& race) {
    addTwinView<MainView>(race.mainView, race);
    addTwinView<ListRankView>(race.listRankView, race);
    addTwinView<PreListRankView>(race.preListRankView, race);
    addTwinView<ListRewardView>(race.listRewardView, race);
    addTwinView<ChatView>(race.chatView, race);
}

}  // namespace game::crossshili
