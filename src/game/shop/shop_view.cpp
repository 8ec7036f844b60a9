/*
 * Builds the shop's two tabs from sc::shop(): single items through the shared Offers part, gift
 * packs as rows made here. Both kinds of purchase pass through buyFor(), which compares the price
 * with the player's gold before it sends a command. The banner depends on the tab and on the
 * gifts, so it is refreshed on a tab change and on a redraw.
 */
#include "game/shop/shop_view.h"
#include "game/player/player.h"
#include "game/shop/shop.h"
#include "gameui/icons.h"
#include "gameui/parts/part.h"
#include "gameui/some.h"
#include "sc/system.h"
#include "sornmvc/find.h"
#include "sornmvc/format.h"

namespace game::shop {

/// The level of the club and the limit are only shown: the server refuses what they do not allow.
static void buyFor(std::int64_t gold, Command<Id> buy, Id id) {
    // Gold equal to the price is enough: 100 buys for 100, while 99 leads to the question whether
    // to get more.
    if (sc::user().user.cash >= gold) buy(id);
    else confirm("shop.noCash", player::goldBuy);
}

// ---- single items

std::vector<Offer> offersOf(const std::vector<wire::OneBuyInfo>& singles) {
    std::vector<Offer> offers;
    for (const auto& one : singles) {
        offers.push_back({.id = one.id, .thing = rewardOf(one.item), .price = one.need});
        // Without a limit, left keeps its default and one.limit is ignored, whatever number it
        // holds.
        if (one.islimit == 1) offers.back().left = one.limit;
    }
    return offers;
}

void showVipNeeded(const Node& box, Id vip) {
    box.at("vipImg").visible(vip > 0).at("vipText").text("VIP" + toText(vip));
}

static void showSingle(const Node& box, const Offer& offer) {
    // An Offer does not carry the club level, so the record is found again by its id; if it is
    // gone, 0 hides the badge.
    const auto* record = findById(sc::shop().list, offer.id);
    showVipNeeded(box, record ? record->vip : 0);
}

// ---- gift packs

static Kept makeGiftRow(const wire::ShopGiftList& gift) {
    Kept box = loadBox("shopping/shopPackageItem");
    box->at("imgNameBg/txtName").text(gift.name);
    box->at("txtNeed").text(toText(gift.need));
    box->at("rImg").visible(gift.price > 0).at("rnum").text(":" + toText(gift.price));
    box->at("viptype").visible(gift.vip > 0).at("viptxt").text(lang("shop.vipTip", gift.vip));
    box->at("txtLimit").visible(gift.islimit == 1).text(lang("shop.limitBuy", gift.limit));
    // Price and id are copied into the handler, because the row stays on the screen longer than
    // the reference to the gift is sure to hold.
    const Node buy = box->at("btn").onTap([gold = gift.need, id = gift.id] { buyFor(gold, buyGift, id); });
    // Dull only if there is a limit and it is used up: islimit 1 with limit 0. An unlimited pack
    // stays bright even with limit 0.
    buy.as<engine::Button>().bright(gift.islimit != 1 || gift.limit > 0);
    showIcons(box->at("scrollView"), rewards(gift.items), {.cell = {145, 128}, .glows = true});
    stack(*box, {box->at("scrollView")});
    return box;
}

void ShopView::showBanner(int tab) const {
    const auto& sale = sc::shop().giftlist;
    const bool hasGifts = !sale.list.empty();
    const Node banner = at("gTitle/imgTipBg").visible(tab == giftTab && hasGifts);
    // Without an end time the title keeps the text it had.
    if (sale.cft.cd.next > 0) banner.at("txtTitle").text(lang("shop.endTime", timeStamp(sale.cft.cd.next)));
    at("gContentObjs/gPackage/btn").visible(hasGifts);
}

void ShopView::showGifts() const {
    // Rows are rebuilt from nothing, so that a redraw does not append the packs a second time.
    const auto list = at("listView2").as<engine::List>().clearRows();
    for (const auto& gift : some(sc::shop().giftlist.list)) list.append(makeGiftRow(gift));
}

// ---- the screen

ShopView::ShopView(Id tab)
    : Screen("shopping.shopView"),
      singles_(*this, "listView1",
               {.offers = [] { return offersOf(sc::shop().list); },
                .cell = "shopping/shopSingleItem",
                .buy = [](const Offer& offer) { buyFor(offer.price, buySingle, offer.id); },
                .more = showSingle}) {
    // The order of adding matters: it makes the singles tab 1 and the gifts tab 2, as singleTab
    // and giftTab expect.
    tabs_.addBtn(at("gContentObjs/gSingle/btn"), at("listView1"));
    tabs_.addBtn(at("gContentObjs/gPackage/btn"), at("listView2"));
    tabs_.onCut([this](int tab) { showBanner(tab); });
    // Everything but giftTab, 0 included, opens the single items. The handler above is set first
    // so that this cut can reach it.
    tabs_.cut(tab == giftTab ? giftTab : singleTab);

    on("goldBuy", player::goldBuy);
    player::followGold(*this, "gContentObjs/txtGold");
    draws([this] { showBanner(tabs_.getId()); });
    draws([this] { showGifts(); });
}

}  // namespace game::shop
