// Rewards for the gold that is spent in a day: step by step, and by the day's ranking.
#pragma once
#include "sornmvc/package.h"

namespace game::yuanBaoXH {

inline constexpr View<> yuanBaoXHView{"game.yuanBaoXH.YuanBaoXHView"};
inline constexpr View<> totalRankView{"game.yuanBaoXH.YuanBaoXHTotalRankView"};

inline constexpr Command<> getActInfo{"game.yuanBaoXH.YuanBaoXHCommand.getActInfo"};  // asks, then opens
inline constexpr Command<> getActRwd{"game.yuanBaoXH.YuanBaoXHCommand.getActRwd"};    // the next step
inline constexpr Id today = 1, history = 2;
inline constexpr Command<Id> getRankList{"game.yuanBaoXH.YuanBaoXHCommand.getRankList"};
inline constexpr Command<> showYuanBaoXHView{"game.yuanBaoXH.YuanBaoXHCommand.showYuanBaoXHView"};
inline constexpr Command<> showTotalRankView{"game.yuanBaoXH.YuanBaoXHCommand.showTotalRankView"};

struct YuanBaoXHProxy : Proxy {
    Signal<> updateRwd;  // a step has been paid
};

void init(Package& package);

}  // namespace game::yuanBaoXH
