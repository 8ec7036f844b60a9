// The shop: items and gift packs for gold. They are sc::shop().list and sc::shop().giftlist.
#pragma once
#include "gameui/parts/offers.h"
#include "sc/common.h"
#include "sornmvc/package.h"

namespace game::shop {

inline constexpr Id singleTab = 1, giftTab = 2;
inline constexpr View<Id> shopView{"game.shop.ShopView"};  // at a tab; 0: the first

inline constexpr Command<> getShopList{"game.shop.ShopCommand.getShopList"};          // and opens it
inline constexpr Command<Id> actGetShopList{"game.shop.ShopCommand.actGetShopList"};  // at a tab, over what is open
inline constexpr Command<Id> buySingle{"game.shop.ShopCommand.buySingle"};
inline constexpr Command<Id> buyGift{"game.shop.ShopCommand.buyGift"};

// The festival sale sells its single things the same way.
std::vector<Offer> offersOf(const std::vector<wire::OneBuyInfo>& singles);
void showVipNeeded(const Node& box, Id vip);  // in its "vipImg"; 0: anybody may buy

void init(Package& package);

}  // namespace game::shop
