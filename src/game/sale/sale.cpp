/*
 * Fills a sale screen of three tabs from sc::doubleEleven(): recharge steps to claim, single
 * things to buy and gift packs to buy. Small functions turn the server's rows into ClaimRow or
 * Offer lists, and the screen's lists call them for their content. A tap runs one of three
 * commands, which init() turns into requests that differ only in their action word. Details that
 * those lists have no field for are looked up again by id.
 */
#include "game/sale/sale.h"
#include "game/activity/activity.h"
#include "game/bag/bag.h"
#include "game/player/player.h"
#include "game/shop/shop.h"
#include "gameui/parts/countdown.h"
#include "gameui/parts/event_rows.h"
#include "gameui/parts/offers.h"
#include "gameui/pictures.h"
#include "sc/boss_festivals.h"

namespace game::sale {

static constexpr Id event = 285;

static std::vector<ClaimRow> steps() {
    const auto& sale = sc::doubleEleven();
    return rechargeRows(sale.cfg.rwd, {.total = sale.leiji.total, .rwd = sale.leiji.rwd});
}

/// A step can be claimed.
static bool canDeCharge() {
    // The rows are held in a local because findBy gives a pointer into them.
    const auto rows = steps();
    return findBy(rows, &ClaimRow::state, Claim::ready) != nullptr;
}

// Handles a tap on a locked step. The id is dropped, since gold is bought the same way for each
// step.
static void offerGold(Id) { player::goldBuy(); }

static std::vector<Offer> singles() {
    auto offers = shop::offersOf(sc::doubleEleven().list.items);
    for (Offer& offer : offers) offer.coin = getResIconUrl(bag::gold);
    return offers;
}

// If the row is gone, the needed VIP level is taken as 0.
static void showSingle(const Node& box, const Offer& offer) {
    const auto* row = findById(sc::doubleEleven().list.items, offer.id);
    shop::showVipNeeded(box, row ? row->vip : 0);
}

// Each pack is marked ready although it has to be bought, because the claim button serves here as
// the buy button. Price and limit have no place in a ClaimRow, so showPack() writes them into the
// box.
static std::vector<ClaimRow> packs() {
    std::vector<ClaimRow> rows;
    for (const auto& pack : sc::doubleEleven().giftlist.list)
        rows.push_back({.id = pack.id, .title = pack.name, .rewards = rewards(pack.items), .state = Claim::ready});
    return rows;
}

static void showPack(const Node& box, const ClaimRow& row) {
    const auto* pack = findById(sc::doubleEleven().giftlist.list, row.id);
    if (!pack) return;  // the list is about to be another one
    box.at("txtNeed").text(toText(pack->need));
    box.at("txtLimit").text(lang("shop.limitBuy", pack->limit));
    box.at("Button").text(lang("shop.buy")).as<engine::Button>().bright(pack->limit > 0);
    shop::showVipNeeded(box, pack->vip);
}

// Without an entry of the sale type there is no end time to count to.
static std::optional<std::int64_t> closingTime() {
    const auto& entry = activity::entryOf(event);
    return entry.type == activity::types::sale ? std::optional(entry.cd.next) : std::nullopt;
}

namespace {
class DoubleElevenView : public Screen {
public:
    DoubleElevenView();

private:
    TabFM tabs_;
    ClaimList steps_{*this,
                     "box1/listView",
                     {.rows = steps, .lockedText = lang("activity.noget"), .claim = getActDeRwd, .locked = offerGold}};
    Offers singles_{*this,
                    "box2/listView",
                    {.offers = singles,
                     .cell = "activity/actSingleItem",
                     .buy = [](const Offer& offer) { getActSingleBuy(offer.id); },
                     .more = showSingle}};
    ClaimList packs_{*this,
                     "box3/listView",
                     {.rows = packs, .row = "activity/doubleElevenItem", .claim = getActGiftBuy, .more = showPack}};
};
}  // namespace

DoubleElevenView::DoubleElevenView() : Screen("activity.doubleElevenView") {
    countDown(at("cdText"), {.end = closingTime, .key = "activity.endtips"});
    for (const std::string tab : {"1", "2", "3"}) tabs_.addBtn(at("Btn" + tab), at("box" + tab));
    tabs_.cut(1);

    draws([this] {
        const auto& cfg = sc::doubleEleven().cfg;
        at("timeTxt").text(dateRange(cfg.sTime, cfg.eTime, DateForm::days));
        // The red mark follows the same steps as the first list, so it goes once none is ready.
        at("imgRed").visible(canDeCharge());
    });
}

void init(Package& package) {
    package.view<DoubleElevenView>(doubleElevenView);
    activity::onInfo(activity::types::sale, event, [](Id) { doubleElevenView.show(); });
    // The command keeps a string_view, so word must outlive it; the string literals below do.
    const auto ask = [](std::string_view word) {
        return [=](Id row) { newCS(activity::actionOf(event, word), {{"id", row}}).then(floatAwards).send(); };
    };
    package.command(getActDeRwd, ask("getRwd"));
    package.command(getActSingleBuy, ask("buy"));
    package.command(getActGiftBuy, ask("buyGift"));
}

}  // namespace game::sale
