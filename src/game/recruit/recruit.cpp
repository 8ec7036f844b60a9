/*
 * Sends the toasts and box claims of the recruit event and passes their replies on. A toast is
 * checked against the clock and the cash, then sent, and its prizes are stored in the event's win.
 * If the table is open, it plays its animation and then asks for the result; otherwise the result
 * is shown at once. The result of ten can send the next toast, which goes through the same checks
 * again.
 */
#include "game/recruit/recruit.h"
#include "cs/huodong.h"
#include "game/activity/activity.h"
#include "gameui/keys.h"
#include "gameui/parts/prizes.h"
#include "gameui/parts/rules.h"
#include "sc/contests.h"
#include "sc/player.h"
#include "wire/request.h"

namespace game::recruit {

bool RecruitProxy::hasGearReward() { return isAnyReady(sc::zmhuodong().zhaomu.cfg.baoxiang); }

// Every count but 1 gets the price of ten.
std::int64_t RecruitProxy::priceOf(Id count) {
    const auto& set = sc::zmhuodong().zhaomu.cfg.set;
    return count == 1 ? set.price : set.tenPrice;
}

// Cash equal to the price is enough, and the last second of the event still counts.
static void toast(Id count) {
    const auto& cfg = sc::zmhuodong().zhaomu.cfg;
    if (proxy<ServerClock>().second > cfg.info.eTime) return tip(lang("hunt.rank.shootActivityClose"));
    if (RecruitProxy::priceOf(count) > sc::user().user.cash) return tip(lang("activity.nonetips"));
    const auto drink = [count] {
        if (recruitView.isShown()) return proxy<RecruitProxy>().playAnim(count);
        showRecruitRwd(count, prizesOf(sc::zmhuodong().win));  // "again" in a result that has followed the player out
    };
    newCS(cs::huodong::hd337Zhao{.num = count}).take(sc::zmhuodong().win).then(drink).send();
}

static void showPrizes(Id count, const std::vector<Reward>& won) {
    ka(0);
    if (count == 1) return floatAwards();
    activity::showComPreRwd({.rewards = won,
                             .again = [count] { sendRecruit(count); },
                             .price = [count] { return RecruitProxy::priceOf(count); },
                             .btnTxt = lang("recruit.ten")});
}

void init(Package& package) {
    addViews(package);
    activity::onInfo(activity::types::recruit, [](Id) { showView(); });
    package.command(sendRecruit, toast);
    package.command(showRecruitRwd, showPrizes);
    package.command(getBoxReward, [](Id box) {
        // The signal comes before the floating prizes, so an open box preview closes first.
        newCS(cs::huodong::hd337Get{.id = box}).then(tells(&RecruitProxy::upGearView)).then(floatAwards).send();
    });
}

}  // namespace game::recruit
