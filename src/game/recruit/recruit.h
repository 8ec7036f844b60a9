// The recruit event: toasts with a servant bring prizes and points, the points boxes and a place in its ranking.
#pragma once
#include "gameui/things.h"
#include "sornmvc/package.h"

namespace game::recruit {

inline constexpr View<> recruitView{"game.recruit.RecruitView"};
inline constexpr View<> gearView{"game.recruit.GearView"};        // all boxes
inline constexpr View<Id> boxPreView{"game.recruit.BoxPreView"};  // one of them
inline constexpr View<> rankView{"game.recruit.RankView"};
inline constexpr View<> rewardRankView{"game.recruit.RewardRankView"};  // what the places get
inline constexpr View<> rewardPreView{"game.recruit.RewardPreView"};    // what a toast may bring

inline constexpr Command<> showView{"game.recruit.RecruitCommand.showView"};
inline constexpr Command<> showGearView{"game.recruit.RecruitCommand.showGearView"};
inline constexpr Command<Id> showBoxPreView{"game.recruit.RecruitCommand.showBoxPreView"};
inline constexpr Command<> showRankView{"game.recruit.RecruitCommand.showRankView"};
inline constexpr Command<> showRewardRankView{"game.recruit.RecruitCommand.showRewardRankView"};
inline constexpr Command<> showRewardPreView{"game.recruit.RecruitCommand.showRewardPreView"};

inline constexpr Command<Id> sendRecruit{"game.recruit.RecruitCommand.sendRecruit"};  // 1 toast or 10
inline constexpr Command<Id, std::vector<Reward>> showRecruitRwd{"game.recruit.RecruitCommand.showRecruitRwd"};
inline constexpr Command<Id> getBoxReward{"game.recruit.RecruitCommand.getBoxReward"};

struct RecruitProxy : Proxy {
    Signal<Id> playAnim;  // so many toasts have been granted
    Signal<> upGearView;  // a box has been claimed

    static bool hasGearReward();
    static std::int64_t priceOf(Id count);  // of 1 toast, or 10
};

void addViews(Package& package);
void init(Package& package);

}  // namespace game::recruit
