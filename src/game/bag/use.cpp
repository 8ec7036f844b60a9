/*
 * Turns the use of an item into a request to the server or into a dialog. useItem chooses by the
 * configured use: "item" goes on to useForItem, while "hero" and "tdwife" open a view for choosing
 * the recipient. giveToServant and giveToWife send the use for a recipient already chosen. Where
 * several may be used at once, useSome gets the owned number and the threshold many.
 */
#include "game/bag/use.h"
#include "conf/conf.h"
#include "conf/item.h"
#include "cs/item.h"
#include "game/activity/activity.h"
#include "game/child/child.h"
#include "game/guide/guide.h"
#include "game/time/time.h"
#include "game/union/union.h"
#include "gameui/parts/count_picker.h"
#include "gameui/switches.h"

namespace game::bag {

// With now at 1000, an event ending at 8200 counts, but one ending at 8201 or at 1000 does not.
// With the switch isLimitPro off, the answer is no whatever is open.
bool isRaceEnding(Race race) {
    using namespace activity::races;
    constexpr std::int64_t twoHours = 7200;
    constexpr Id ofIntimacy[] = {intimacy, unionIntimacy, crossIntimacy};
    const auto now = proxy<time::TimeProxy>().getTime();
    const auto isEnding = [&](const wire::Shdallinfo& event) {
        const bool isIt = race == Race::charm ? event.id == charm : std::ranges::count(ofIntimacy, event.id) > 0;
        return isIt && now < event.eTime && event.eTime <= now + twoHours;
    };
    return isSwitchedOn("isLimitPro") &&
           std::ranges::any_of(proxy<activity::ActivityProxy>().openActivities(), isEnding);
}

static constexpr std::int64_t many = 5;  // who owns so many of an item is asked how many he wants to use

static void sendUse(Id item, std::int64_t count, std::function<void()> then = floatAwards) {
    newCS(cs::item::useitem{.count = count, .id = item}).then(std::move(then)).send();
}

static void renameUnion() {
    const auto& unions = proxy<union_::UnionProxy>();
    if (!unions.isInUnion()) return trace("未加入任何帮会");
    if (!union_::isMengZhu(sc::club().memberInfo.post)) return tip(lang("mengzhu.rename"));
    unionRenameView.show();
}

static void useForItem(Id item) {
    constexpr Id nameCard = 115, portraitCard = 116, unionNameCard = 140, intimacy = 106, charm = 107;
    constexpr Id firstDress = 801, lastDress = 808;
    if (item == nameCard) return child::reNameView.show(child::renamesPlayer);
    if (item == portraitCard) return guide::openReSetImage(guide::changesPortrait);
    if (item == unionNameCard) return renameUnion();
    // While the matching race is about to end, one is used at once without asking; otherwise the
    // item falls through to useSome below.
    if (item == intimacy && isRaceEnding(Race::intimacy)) return sendUse(item, 1);
    if (item == charm && isRaceEnding(Race::charm)) return sendUse(item, 1);
    if (guide::getVipOfPortrait(item)) return sendUse(item, 1, [item] { guide::changeRoleSuccessView.show(item); });
    // From 5 owned on, these go to useSome instead, with the usual awards and not this tip.
    if (item >= firstDress && item <= lastDress && owned(item) < many)
        return sendUse(item, 1, [] { tip(lang("bag.skinuse")); });
    useSome({.item = item, .owned = owned(item), .askFrom = many, .use = [item](auto count) { sendUse(item, count); }});
}

void useItem(Id item) {
    const auto* row = conf().item.find(item);
    if (!row) return;
    if (row->use == "item") useForItem(item);
    if (row->use == "hero") useForHeroView.show(item);
    if (row->use == "tdwife") useForWifeView.show(item);
    if (row->use == "skin") newCS(cs::item::useSkin{.id = item}).then(floatAwards).send();
}

/// One at once, or as many as the player says.
static void give(Id item, const std::function<void(std::int64_t count)>& send) {
    if (owned(item) > 0) useSome({.item = item, .owned = owned(item), .askFrom = many, .use = send});
}

void giveToServant(const Gift& gift) {
    // The gift is captured by value because the callback may run only after the player has picked
    // a count, when the caller's reference may be gone.
    give(gift.item, [gift](std::int64_t count) {
        newCS(cs::item::useforhero{.count = count, .heroid = gift.to, .id = gift.item}).then(floatAwards).send();
    });
}

void giveToWife(const Gift& gift) {
    give(gift.item, [gift](std::int64_t count) {
        newCS(cs::item::useforwife{.wifeid = gift.to, .count = count, .id = gift.item}).then(floatAwards).send();
    });
}

}  // namespace game::bag
