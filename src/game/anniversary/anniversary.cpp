/*
 * Keeps the state of the anniversary between the server's records and the views. Records that
 * arrive are turned into a list of open pages, and the first of them also triggers one request for
 * the boxes and the costume. Opening the view asks again, and requests made close together are
 * merged. Claims go out from here as commands, and initRwdList tells the open dialogs when a box
 * is done.
 */
#include "game/anniversary/anniversary.h"
#include <algorithm>
#include "cs/huodong.h"
#include "game/activity/activity.h"
#include "game/anniversary/anniversary_views.h"
#include "gameui/keys.h"
#include "sornmvc/latest.h"
#include "sornmvc/timers.h"

namespace game::anniversary {

Id numberIn(std::string_view text) {
    Id number = 0;
    fromText(text, number);
    return number;
}

std::vector<wire::oldPlayerRwd> AnniversaryProxy::boxes(Id list) {
    const auto& cfg = sc::oldPlayerBack().cfg;
    // Any list other than oldPlayer gives the boxes of the login gift.
    return latest(list == oldPlayer ? cfg.lastrwd : cfg.rwd, &wire::oldPlayerRwd::id);
}

std::optional<wire::oldPlayerRwd> AnniversaryProxy::getRwdInfo(Box box) {
    // boxes() returns a temporary vector, so the match is handed out as a copy and not as a
    // pointer.
    for (const auto& one : boxes(box.list))
        if (numberIn(one.id) == box.id) return one;
    return {};
}

void AnniversaryProxy::loadPages(const std::vector<wire::AnniversaryInfoDetail>& list) {
    pages_.clear();
    // This order, not the server's, is the order of the buttons. Each id gives at most one page:
    // the first entry that is lasting (type 0) or in time.
    for (const Id id : {treasure, costume, recharge, battles, logins}) {
        const auto page = std::ranges::find_if(list, [id](const auto& one) {
            return one.id == id && (one.type == 0 || activity::ActivityProxy::isInTime(numberIn(one.eTime)));
        });
        if (page != list.end()) pages_.push_back({id, page->type == 0, numberIn(page->sTime), numberIn(page->eTime)});
    }
}

void AnniversaryProxy::ask() {
    hasAsked_ = true;
    // Calls made before the delayed part runs are merged: three of them send one pair of requests.
    // The flag is cleared before sending, so a later call can ask again.
    if (std::exchange(isAsking_, true)) return;
    delayCall([this] {  // not in the middle of a reply
        isAsking_ = false;
        newCS(cs::huodong::hd428Info{}).send();
        newCS(cs::huodong::hd429Info{}).send();
    });
}

void AnniversaryProxy::askOnce() {
    if (!hasAsked_) ask();
}

static void claimBox(Box box) {
    // The signal closes the preview of the box, and it stands before the floating awards in the
    // chain.
    newCS(cs::huodong::hd428Rwd{.id = box.id, .type = box.list})
        .then(getsomething)
        .then(tells(&AnniversaryProxy::initRwdList))
        .then(floatAwards)
        .send();
}

static void bindState(Package& package) {
    // Any of the three records may be the first to arrive, so each binding calls askOnce, and
    // hasAsked_ turns the later calls into nothing.
    auto& state = proxy<AnniversaryProxy>();
    package.bind(sc::anniversary().info, [&state](const auto& list) {
        state.askOnce();
        state.loadPages(list);
    });
    package.bind(sc::oldPlayerBack().cfg, [&state](const auto&) { state.askOnce(); });
    package.bind(sc::anniversary().leiji, [&state](const auto&) { state.askOnce(); });
}

void init(Package& package) {
    package.view<AnniversaryView>(anniversaryView);
    package.view<BoxPreView>(boxPreView, showBoxPreView);
    package.command(showView, [] {
        proxy<AnniversaryProxy>().ask();
        anniversaryView.show();
    });
    package.command(getBoxRwd, claimBox);
    package.command(get429Reward, [] { newCS(cs::huodong::hd429Rwd{}).then(floatAwards).send(); });
    bindState(package);
    activity::onInfo(activity::types::anniversary, [](Id) { showView(); });
}

}  // namespace game::anniversary
