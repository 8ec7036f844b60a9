/*
 * Runs a race between servers from its RaceProxy: addRace registers the views, ties the commands
 * to requests and binds incoming data to the proxy. Replies reach the screens by way of those
 * bindings, through the proxy's fields and signals. The race is always a parameter here, so the
 * race of power and that of intimacy share the code. The lambdas hold it by reference, so it has
 * to live as long as the package uses them.
 */
#include "game/crossshili/crossshili.h"
#include "game/activity/activity.h"
#include "game/chat/chat.h"
#include "game/crossEvent/crossEvent.h"
#include "game/crossshili/crossshili_views.h"
#include "sc/races.h"
#include "wire/keep_latest.h"

namespace game::crossshili {

// hasSecondLook is left out and so stays false, which keeps the first set of backgrounds and
// titles.
CrossShiliProxy::CrossShiliProxy()
    : RaceProxy(raceKeys, {.event = activity::races::crossPower,
                           .help = "crossshili",
                           .score = lang("activity.rank252"),
                           .ownScore = lang("union.shilitip"),
                           .notAdmitted = lang("act.baifu.nojion"),
                           .status = sc::kuacbhuodong().kuashili,
                           .personalRank = sc::kuacbhuodong().userlist,
                           .areaRank = sc::kuacbhuodong().qufulist,
                           .ownRow = sc::kuacbhuodong().mykuashiliRid,
                           .ownServersRow = sc::kuacbhuodong().mykuaquRid,
                           .chat = sc::kuacbhuodong().chat,
                           .preRankList = sc::cbhuodong().shililist,
                           .myPreRank = sc::cbhuodong().myshiliRid}) {}

// The name is built from the race's event, so one word such as "Info" serves both races.
static std::string action(const RaceProxy& race, std::string_view word) { return activity::actionOf(race.event, word); }

// Counts instead of setting a flag: with two requests under way the number is 2, and the end of
// the first leaves 1, so MainView::askForRanks still holds back. Without it, a status arriving
// with the reply would ask for the ranks again, and so on without end.
static void getPersonRank(RaceProxy& race) {
    ++race.rankRequests;
    newCS(action(race, "UserRank")).end([&] { --race.rankRequests; }).send();
}

static void addCommands(Package& package, RaceProxy& race) {
    package.command(race.showView, [&] {
        // Outside the event's show time nothing is sent and no screen opens.
        if (crossEvent::isShown(race.event)) race.sendInfo();
    });
    package.command(race.sendInfo, [&] { crossEvent::enter(action(race, "Info"), race.mainView); });
    package.command(race.showPreListReward, race.preListRankView);
    package.command(race.showListReward, race.listRewardView);
    package.command(race.showListRank, race.listRankView);
    package.command(race.showChatView, race.chatView);

    package.command(race.getPreRank, [&] { newCS(action(race, "YXRank")).send(); });
    package.command(race.getAreaRank, [&] { newCS(action(race, "QuRank")).send(); });
    package.command(race.getPersonRank, [&] { getPersonRank(race); });
    package.command(race.getReward, [&] {
        // The signal comes before the awards, so an open reward view is already marked as claimed
        // when they float up.
        newCS(action(race, "Get")).then([&] { race.updateListReward(); }).then(floatAwards).send();
    });
    package.command(race.sendMes, [&](const auto& text) { sendLine(race.chatMes, action(race, "Chat"), text); });
    package.command(race.getHistory, [&](Id oldest) { crossEvent::askHistory(action(race, "Log"), oldest); });
    package.command(race.checkChat, [&] { newCS(action(race, "Check")).poll(); });
    package.command(race.addCrossLimit, [&](const ChatLine& line) { race.chatMes.echo(line); });
}

static std::vector<ChatLine> chatLines(const std::vector<wire::Skuacbchat>& said) {
    std::vector<ChatLine> lines;
    for (const auto& one : said)
        lines.push_back({.msg = one.msg, .id = one.id, .time = one.time, .type = one.type, .user = one.user});
    return lines;
}

void addRace(Package& package, RaceProxy& race) {
    addRaceViews(race);
    addCommands(package, race);
    package.bind(race.status, [&](const auto&) { race.updateState(); });
    package.bind(race.ownServersRow, [&](const auto& row) { race.myAreaRank = row; });
    package.bind(race.ownRow, [&](const auto& row) { race.myPersonRank = row; });
    package.bind(race.chat, [&](const auto& said) {
        // The channel gets its own copies of the lines before keepLatest is given the list, with
        // the channel's own limit as the number to keep.
        race.chatMes.load(chatLines(said));
        keepLatest(said, race.chatMes.most());
    });
    package.bind(sc::chat().blacklist,
                 [&](const auto&) { race.chatMes.block(proxy<chat::ChatProxy>().blockedUids()); });
}

void init(Package& package) { addRace(package, proxy<CrossShiliProxy>()); }

}  // namespace game::crossshili
