/*
 * Asks for the shop's list before either way of opening the view, which is shown from the
 * follow-up of that request. The plain way hides the home page and starts at single items; the
 * other leaves it and takes a tab.
 */
#include "game/shop/shop.h"
#include "cs/shop.h"
#include "game/player/player.h"
#include "game/shop/shop_view.h"
#include "gameui/keys.h"

namespace game::shop {

static void enterShop() {
    player::hideHomePage();
    shopView.show(singleTab);
}

void init(Package& package) {
    package.view<ShopView>(shopView);
    package.command(getShopList, [] { newCS(cs::shop::shoplist{}).then(enterShop).send(); });
    package.command(actGetShopList,
                    [](Id tab) { newCS(cs::shop::shoplist{}).then([tab] { shopView.show(tab); }).send(); });
    package.command(buySingle, [](Id id) { newCS(cs::shop::shopLimit{.id = id}).then(floatAwards).send(); });
    package.command(buyGift, [](Id id) { newCS(cs::shop::shopGift{.id = id}).then(floatAwards).send(); });
}

}  // namespace game::shop
