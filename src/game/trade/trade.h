// Trade along the silk road: at each checkpoint a caravan has to be outbid, one at a time or in a sweep.
#pragma once
#include "sc/offices.h"
#include "sornmvc/package.h"

namespace game::trade {

inline constexpr View<> tradeView{"game.trade.TradeView"};            // the map
inline constexpr View<> tradeFightView{"game.trade.TradeFightView"};  // two caravans meet
inline constexpr View<> tradeResultView{"game.trade.TradeResultView"};
inline constexpr View<> tradeYiJianView{"game.trade.TradeYiJianView"};  // how far shall the sweep go?
inline constexpr View<> tradeYJResultView{"game.trade.TradeYJResultView"};
inline constexpr View<> tradeRankView{"game.trade.TradeRankView"};

inline constexpr Command<> showTradeView{"game.trade.TradeCommand.showTradeView"};
inline constexpr Command<> enterFromCity{"game.city.trade"};                            // the same
inline constexpr Command<Id> showTradeFight{"game.trade.TradeCommand.showTradeFight"};  // contests this checkpoint
inline constexpr Command<> hideTradeFight{"game.trade.TradeCommand.hideTradeFight"};
inline constexpr Command<> showTradeRank{"game.trade.TradeCommand.showTradeRank"};
inline constexpr Command<> showTradeYiJianView{"game.trade.TradeCommand.showTradeYiJianView"};
inline constexpr Command<Id> yiJianTrade{"game.trade.TradeCommand.yiJianTrade"};  // sweeps up to this checkpoint

/// Where the player stands, and what has happened there, is sc::trade().
struct TradeProxy : Proxy {
    Signal<> updateWinInfo, updateFight;  // a reply has brought another result, another fight
    Signal<> hideFightView;               // the caravan moves on

    bool isFirst = false;         // the next drawing of the map puts the camel down in place of letting it walk
    bool isWon = true;            // the last contest; a sweep always counts as won
    std::int64_t yijianCost = 0;  // silver, as estimated for the last sweep

    static Id guanKaMax();  // the last checkpoint
    static bool getIsTongGuan(Id checkpoint) { return checkpoint > guanKaMax(); }
    static double brains();  // the player's, as they count here
};

void init(Package& package);

}  // namespace game::trade
