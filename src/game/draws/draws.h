// Four games of chance. The server draws; the screens play that, and change their counters only afterwards.
#pragma once
#include "gameui/price.h"
#include "sornmvc/package.h"

namespace game::draws {

// ---- eggs, and things for their shells

inline constexpr View<Id> christmasView{"game.activity.ChristmasView"};
inline constexpr View<> actConvertView{"game.activity.ActConvertView"};
/// Asks before a single one: the question, the price, and the words beside the box.
inline constexpr Command<std::string, Price, std::string> sureBuyTips{"game.activity.ActivityCommand.sureBuyTips"};
inline constexpr Command<Id> zdPlay{"game.activity.ActivityCommand.zdPlay"};            // 1 or 10
inline constexpr Command<Id> setShowTips{"game.activity.ActivityCommand.setShowTips"};  // 1: ask before a single one
inline constexpr Command<Id> zdCollect{"game.activity.ActivityCommand.zdCollect"};

// ---- the two wheels

inline constexpr Id outer = 1, inner = 2;
inline constexpr View<Id> doubleTwelveView{"game.activity.DoubleTwelveView"};
inline constexpr View<> zpLogView{"game.activity.ZpLogView"};
inline constexpr Command<Id, Id> zpPlay{"game.activity.ActivityCommand.zpPlay"};      // draws, wheel
inline constexpr Command<Id, Id> buyZpPro{"game.activity.ActivityCommand.buyZpPro"};  // tickets, wheel
inline constexpr Command<> showZpRank{"game.activity.ActivityCommand.showZpRank"};
inline constexpr Command<Id> getMoreHistory{"game.activity.ActivityCommand.getMoreHistory"};  // older than this entry

// ---- the money tree

inline constexpr View<> cashCowView{"game.activity.CashCowView"};
inline constexpr View<Id> cashCowPreView{"game.activity.CashCowPreView"};  // of a milestone; 0: all prizes
inline constexpr Command<Id> showCashCowPreView{"game.activity.ActivityCommand.showCashCowPreView"};
inline constexpr Command<std::function<void()>> showCashSureView{"game.activity.ActivityCommand.showCashSureView"};
inline constexpr Command<Id> cashCowShakeTree{"game.activity.ActivityCommand.cashCowShakeTree"};  // 1 or 10
inline constexpr Command<Id> cashCowSet{"game.activity.ActivityCommand.cashCowSet"};              // as setShowTips
inline constexpr Command<Id> cashCowGetReward{"game.activity.ActivityCommand.CashCowGetReward"};

// ---- the dice board

inline constexpr View<Id> zillionaireView{"game.activity.ZillionaireView"};
inline constexpr View<> actTaskView{"game.activity.ActTaskView"};
inline constexpr View<Id> actTaskRwdView{"game.activity.ActTaskRwdView"};       // what is in a chest
inline constexpr Command<Id> showRwd{"game.activity.ActivityCommand.showRwd"};  // shows that
inline constexpr Command<> xbPlay{"game.activity.ActivityCommand.xbPlay"};
inline constexpr Command<Id> getXbTask{"game.activity.ActivityCommand.getXbTask"};
inline constexpr Command<Id> getXbRwd{"game.activity.ActivityCommand.getXbRwd"};

struct DrawsProxy : Proxy {
    Signal<Id> doZdAction, shakeTree;  // so many times
    Signal<Id, Id> spin;               // a wheel, so many times
    Signal<> playAction;               // the die has been cast
};

void init(Package& package);

}  // namespace game::draws
