/*
 * Adds the event between servers to the shared court hall: the proxy tells the hall which section,
 * keys and rules to use, and init registers the hall, the screens, the lists, the commands and the
 * bindings with it. Commands send requests, and the data that comes back is bound to the proxy's
 * fields. Once the status turns to results, the views for choosing and challenging are closed.
 */
#include "game/crossyamen/crossyamen.h"
#include "cs/kuayamen.h"
#include "game/activity/activity.h"
#include "game/chat/chat.h"
#include "game/crossEvent/crossEvent.h"
#include "game/crossyamen/crossyamen_views.h"
#include "game/sys/sys.h"
#include "gameui/keys.h"
#include "sc/player.h"
#include "wire/keep_latest.h"

namespace game::crossyamen {

// True for every status but results, so the preselection and the pause count as undecided too.
static bool isUndecided() { return sc::kuayamen().hdinfo.hd_status != results; }

// A challenge needs all four: the event undecided, a ticket of his own, another player than
// himself, and one from a different area.
static bool isRival(Id uid) {
    return isUndecided() && CrossYamenProxy::isGetTicket() && uid != sc::user().user.uid &&
           !proxy<sys::SysProxy>().isSameArea(uid);
}

CrossYamenProxy::CrossYamenProxy()
    : HallProxy(hallKeys, {.layouts = "crossyamen",
                           .section = "kuayamen",
                           .state = sc::kuayamen(),
                           .hideShopKey = "CROSS_YAMEN_HIDE_SHOP",
                           .oneKeySwitch = "oneKeyCrossYamen",
                           .race = eventId,
                           .scoreItem = 38,
                           .ownScore = [] { return sc::kuayamen().myScore.myScore; },
                           .mayChallenge = isRival,
                           .isOpen = isUndecided,
                           .isCross = true}) {}

static void addCommands(Package& package, CrossYamenProxy& event) {
    package.command(enterCrossYamen, [&] {
        // Outside the show time the stored entry stays as it was and no request goes out.
        if (!crossEvent::isShown(eventId)) return;
        // Copied before the request, so the entry is already there when the detail screen opens.
        event.activityInfo = activity::entryOf(eventId);
        crossEvent::enter("kuayamen.comehd", crossYamenDetail);
    });
    package.command(showMainView, [] {
        newCS(cs::kuayamen::yamen{}).before([] { crossYamenDetail.hide(); }).before(showCrossYamenView).send();
    });

    package.command(getYxRank, [] { newCS(cs::kuayamen::getYxRank{}).send(); });
    package.command(getMyRank, [] { newCS(cs::kuayamen::getMyRank{}).send(); });
    package.command(getScoreRank, [] { newCS(cs::kuayamen::getRank{}).send(); });
    package.command(getAreaReward, [&] {
        const auto claimed = [&] {
            // Set before the signal, so a listener that reads lingquState already finds 1 and need
            // not wait for the section's own update.
            event.lingquState = 1;
            event.updateListReward();
        };
        newCS(cs::kuayamen::getSevRwd{}).then(floatAwards).then(claimed).send();
    });
    package.command(sendMes, [&](const std::string& text) { sendLine(event.chatMes, "kuayamen.kuafu", text); });
    package.command(getHistory, [](Id oldest) { crossEvent::askHistory("kuayamen.kuafuhistory", oldest); });
}

static void bindEvent(Package& package, CrossYamenProxy& event) {
    const auto& section = sc::kuayamen();
    package.bind(section.hdinfo, [&](const auto&) {
        // As long as the event is undecided, an update of hdinfo leaves the open views alone.
        if (isUndecided()) return;
        for (const auto& view : {event.oneKeyConfirm, event.shopView, event.chooseView}) view.hide();
        event.seeView.hide();
        event.closeServantView();
    });
    package.bind(section.severScore, [&](const auto& rank) { event.myServerRank = rank; });
    package.bind(section.myScore, [&](const auto& rank) { event.myScoreRank = rank; });
    package.bind(section.lingqu, [&](const auto& reward) { event.lingquState = reward.state; });
    package.bind(section.chat, [&](const auto& lines) {
        // Loaded into the channel first; keepLatest then gets the list with the channel's limit.
        event.chatMes.load(lines);
        keepLatest(lines, event.chatMes.most());
    });
    package.bind(sc::chat().blacklist, [&](const auto&) {
        // A change of the blacklist also cuts the chat: of 50 lines held, the last 20 remain
        // before the blocked players are taken into account.
        constexpr std::size_t kept = 20;
        event.chatMes.keepLast(kept);
        event.chatMes.block(proxy<chat::ChatProxy>().blockedUids());
    });
}

// The hall and the event's own parts get the same proxy, so what a binding stores is what the
// commands and the hall see.
void init(Package& package) {
    auto& event = proxy<CrossYamenProxy>();
    yamen::addHall(package, event);
    addScreens(package);
    addLists(package);
    addCommands(package, event);
    bindEvent(package, event);
}

}  // namespace game::crossyamen
