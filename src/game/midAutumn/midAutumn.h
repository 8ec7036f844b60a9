// Mid-Autumn: wine under the moon, alone or with a wife, and the search for the jade rabbit.
#pragma once
#include <optional>
#include "sc/qixi.h"
#include "sornmvc/package.h"

namespace game::midAutumn {

inline constexpr Id event = 346;
inline constexpr Id alone = 1, together = 2;         // the two drinks
inline constexpr Id drinkPrizes = 1, rabbitBox = 2;  // the two previews

inline constexpr View<> midAutumnView{"game.midAutumn.MidAutumnView"};
inline constexpr View<Id> rankView{"game.midAutumn.RankView"};  // at a tab
inline constexpr View<> rewardRankView{"game.midAutumn.RewardRankView"};
inline constexpr View<Id> rewardView{"game.midAutumn.RewardView"};
inline constexpr View<> exchangeView{"game.midAutumn.ExchangeView"};
inline constexpr View<> shopView{"game.midAutumn.ShopView"};
inline constexpr View<> chooseView{"game.midAutumn.ChooseView"};
inline constexpr View<> findView{"game.midAutumn.FindView"};
inline constexpr View<> clothesView{"game.midAutumn.ClothesView"};

inline constexpr Command<> showMidAutumnView{"game.midAutumn.MidAutumnCommand.showMidAutumnView"};
inline constexpr Command<Id> useTool{"game.midAutumn.MidAutumnCommand.useTool"};
inline constexpr Command<Id, Id> buyTool{"game.midAutumn.MidAutumnCommand.buyTool"};  // the row, how many
inline constexpr Command<Id> chooseWife{"game.midAutumn.MidAutumnCommand.chooseWife"};
inline constexpr Command<Id, Id> findRabit{"game.midAutumn.MidAutumnCommand.findRabit"};  // 1: for gold; the box
inline constexpr Command<> getRabitRwd{"game.midAutumn.MidAutumnCommand.getRabitRwd"};
inline constexpr Command<> getClothesRwd{"game.midAutumn.MidAutumnCommand.getClothesRwd"};
inline constexpr Command<Id> exchangeRwd{"game.midAutumn.MidAutumnCommand.exchangeRwd"};
inline constexpr Command<Id> rankShow{"game.midAutumn.MidAutumnCommand.rankShow"};
inline constexpr Command<Id> rewardShow{"game.midAutumn.MidAutumnCommand.rewardShow"};
inline constexpr Command<> shopShow{"game.midAutumn.MidAutumnCommand.shopShow"};
inline constexpr Command<> rankRewardShow{"game.midAutumn.MidAutumnCommand.rankRewardShow"};
inline constexpr Command<> exchangeShow{"game.midAutumn.MidAutumnCommand.exchangeShow"};
inline constexpr Command<> chooseShow{"game.midAutumn.MidAutumnCommand.chooseShow"};

/// What the server says stands in sc::zqhuodong().
struct MidAutumnProxy : Proxy {
    Signal<Id> doAction, upResult;  // he has drunk this; he has looked into that box

    std::optional<std::int64_t> minScore() const;  // the cheapest that is still to be had, else the cheapest of all
    std::int64_t held(Id drink) const;
};

void addScreens(Package& package);
void init(Package& package);

}  // namespace game::midAutumn
