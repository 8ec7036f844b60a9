// The shop.
#pragma once
#include "sornmvc/keys.h"

namespace game::shop {

inline constexpr Command<> getShopList{"game.shop.ShopCommand.getShopList"};  // and opens it

}  // namespace game::shop
