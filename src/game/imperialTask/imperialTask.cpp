/*
 * Runs the exchange with the server for the cabinet's events and keeps in the proxy what the views
 * need to know about it. Opening an event stores it in `curTask`, fetches its seats, ranking and
 * winnings, and then shows its screen. Sending servants goes from `paiQianSure` through a paid
 * question to the request, after which `curTask` is refreshed. The bindings in `init` note which
 * replies have come and signal changes of phase.
 */
#include "game/imperialTask/imperialTask.h"
#include <ranges>
#include "conf/cabinet.h"
#include "conf/conf.h"
#include "cs/cabinet.h"
#include "game/bag/bag.h"
#include "game/guide/guide.h"
#include "game/imperialTask/imperialTask_views.h"
#include "game/player/player.h"
#include "game/universe/universe.h"
#include "gameui/keys.h"

namespace game::imperialTask {

static ImperialTaskProxy& cabinet() { return proxy<ImperialTaskProxy>(); }

// The phase alone is not enough: the event must also still be in the current list, since `curTask`
// is a copy that outlives it.
bool ImperialTaskProxy::isOpen() const {
    const auto& info = sc::cabinet().info;
    return info.type == dispatching && findById(info.list, curTask.id);
}

// A type other than high or middle is paid as low. A rank without a row gives nothing, which is
// also how the table of awards finds its end.
std::optional<Award> ImperialTaskProxy::awardOf(Id rank) const {
    const auto* row = conf().taskAwardList.find(rank);
    if (!row) return std::nullopt;
    if (curTask.type == "high") return Award{row->highExp, row->highZzexp};
    if (curTask.type == "middle") return Award{row->middleExp, row->middleZzexp};
    return Award{row->lowExp, row->lowZzexp};
}

Id ImperialTaskProxy::getPaiQianItem() const {
    constexpr Id low = 381, middle = 382, high = 383;
    return curTask.type == "high" ? high : curTask.type == "middle" ? middle : low;
}

Id ImperialTaskProxy::getAwardRankIndex() {
    // Searched from the back, so the last row wins if the player is listed twice: ranks 9 and then
    // 4 give 4.
    for (const auto& row : sc::cabinet().rwd.list | std::views::reverse)
        if (row.fuidInfo.id == sc::user().user.uid) return row.fuidInfo.rid;
    return 0;
}

static void openEvent(Id id) {
    if (sc::cabinet().info.type > lastOpenPhase) return tip(lang("imperialTask.on_settle"));
    const Event* event = findById(sc::cabinet().info.list, id);
    if (!event) return;
    // Set before the request, because the screen opened by the reply reads its event from here.
    cabinet().curTask = *event;
    newCS(cs::cabinet::thingInfo{.id = id})
        .take(sc::cabinet().thing)
        .take(sc::cabinet().rwd)
        .take(sc::cabinet().win)
        .then(showISubTaskView)
        .send();
}

static void send(const Dispatch& dispatch) {
    if (bag::owned(cabinet().getPaiQianItem()) < 1) universe::showReminder(universe::zouzheNotEnough);
    std::vector<cs::Fields> servants;
    for (const Id servant : dispatch.heroIds) servants.push_back({{"heroid", servant}});
    // Takes the event anew from the list, so that its `dispatch_type` shows whether servants have
    // gone; if it is no longer listed the old copy stays. Only then does the caller's function
    // run.
    const auto gone = [done = dispatch.callFunc] {
        if (const Event* now = findById(sc::cabinet().info.list, cabinet().curTask.id)) cabinet().curTask = *now;
        if (done) done();
    };
    newCS(cs::cabinet::dispatch{.seat = dispatch.seatid, .hero = servants, .id = cabinet().curTask.id})
        .then(gone)
        .send();
}

static void askToSend(const Dispatch& dispatch) {
    if (dispatch.heroIds.empty()) return tip(lang("imperialTask.emptyPaiQian"));
    const Id item = cabinet().getPaiQianItem();
    const Thing order = getSomeByKindAndId(1, item);
    const std::string question =
        lang("imperialTask.spendZZitemMsg") + lang("imperialTask.spendZZitemMsgResource", order.name, order.source);
    // One item pays for the whole party, however many servants go. The price vanishes once the
    // event is no longer open.
    const Price one = [] { return cabinet().isOpen() ? std::optional<std::int64_t>(1) : std::nullopt; };
    bag::newThingSure(item, question, one, [dispatch] { send(dispatch); });
}

static void addViews(Package& package) {
    package.view<ImperialTaskMainView>(imperialTaskMainView);
    package.view<ISubTaskView>(iSubTaskView, showISubTaskView);
    package.view<IMyPaiQianListView>(iMyPaiQianListView, showIMyPaiQianListView);
    package.view<IPaiQianAwardView>(iPaiQianAwardView, showIPaiQianAwardView);
    package.view<PopAwardView>(popAwardView);
    package.command(showImperialTaskView, [] {
        player::enterFeature(imperialTaskMainView);
        guide::hideNewFuncGuide();
    });
    package.command(showPopAwardInfo, [] {
        const Id rank = ImperialTaskProxy::getAwardRankIndex();
        // The rank is tested first, so `hasAward` is cleared only when the pop-up is really shown;
        // with rank 0 it stays set for a later try.
        if (rank > 0 && std::exchange(cabinet().hasAward, false)) popAwardView.show(rank);
    });
}

void init(Package& package) {
    addViews(package);
    package.command(getTaskList, [] { newCS(cs::cabinet::cabinetInfo{}).then(showImperialTaskView).send(); });
    package.command(getTaskInfo, openEvent);
    package.command(paiQianSure, askToSend);

    package.bind(sc::cabinet().info, tells(&ImperialTaskProxy::upInfo));
    package.bind(sc::cabinet().rwd, [](const auto&) { cabinet().hasRanks = true; });
    package.bind(sc::cabinet().win, [](const auto&) { cabinet().hasAward = true; });
    package.bind(sc::cabinet().thing, [](const auto&) { cabinet().hasSeats = true; });
}

}  // namespace game::imperialTask
