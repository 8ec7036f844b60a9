// The union's daily construction earns each member contribution, and the union's shop takes it.
#pragma once
#include "sornmvc/package.h"

namespace game::unionConstruction {

inline constexpr View<> unionConstructionView{"game.union.UnionConstructionView"};
inline constexpr View<> unionConvertView{"game.union.UnionConvertView"};  // the shop

/// Does this work, and calls when the request has ended.
inline constexpr Command<Id, std::function<void()>> dayGongXian{"game.union.UnionCommand.dayGongXian"};
inline constexpr Command<> requestShopList{"game.union.UnionCommand.requestShopList"};  // and opens the shop
inline constexpr Command<Id> buyGoods{"game.union.UnionCommand.buyGoods"};

void init(Package& package);

}  // namespace game::unionConstruction
