// The hunt for the stolen treasure: thieves are chased with clubs until they flee, and come back. The state is
// sc::treasure().
#pragma once
#include "gameui/keys.h"
#include "sc/new_year.h"
#include "sornmvc/package.h"

namespace game::robbery {

inline constexpr Id eventId = 422;
inline constexpr Id lowClub = 1, highClub = 2;
inline constexpr Id fivePursuits = 1, onePursuit = 2;
inline constexpr Id today = 1, allDays = 2, pastDays = 3;  // the rankings, as the server numbers them
inline constexpr Id totalTab = 1, dayTab = 2;              // as their screen does

inline constexpr View<> robberyView{"game.robbery.RobberyView"};
inline constexpr View<> robberyIntroView{"game.robbery.RobberyIntroView"};
inline constexpr View<> robberyWinView{"game.robbery.RobberyWinView"};
inline constexpr View<Id> robberyRankView{"game.robbery.RobberyRankView"};  // at this tab
inline constexpr View<> robberyRankReward{"game.robbery.RobberyRankReward"};
inline constexpr View<> robberyShopView{"game.robbery.RobberyShopView"};
inline constexpr View<> robberyExchangeView{"game.robbery.RobberyExchangeView"};
inline constexpr View<> robberyBossRwd{"game.robbery.RobberyBossRwd"};
inline constexpr View<Id> itemChooseView{"game.robbery.ItemChooseView"};  // how many of this offer? No screen opens it

inline constexpr Command<> showRobberyView{"game.robbery.RobberyCommand.showRobberyView"};  // after "hd422Info"
inline constexpr Command<> showRobberyIntroView{"game.robbery.RobberyCommand.showRobberyIntroView"};
inline constexpr Command<> showRobberyWinView{"game.robbery.RobberyCommand.showRobberyWinView"};
inline constexpr Command<Id> showRobberyRankView{"game.robbery.RobberyCommand.showRobberyRankView"};
inline constexpr Command<> showRobberyRankRwdView{"game.robbery.RobberyCommand.showRobberyRankRwdView"};
inline constexpr Command<> showRobberyShopView{"game.robbery.RobberyCommand.showRobberyShopView"};
inline constexpr Command<> showRobberyExchangeView{"game.robbery.RobberyCommand.showRobberyExchangeView"};
inline constexpr Command<> showRobberyBossRwdView{"game.robbery.RobberyCommand.showRobberyBossRwdView"};

inline constexpr Command<> csEnter{"game.robbery.RobberyCommand.CS_enter"};  // asks for all, and opens nothing
/// The pursuits and the club. With too few clubs it offers the shop; else it calls back, and sends.
inline constexpr Command<Id, Id, std::function<void()>> csPlay{"game.robbery.RobberyCommand.CS_play"};
inline constexpr Command<Id, std::int64_t> csBuy{"game.robbery.RobberyCommand.CS_buy"};
inline constexpr Command<Id> csExchange{"game.robbery.RobberyCommand.CS_exchange"};
inline constexpr Command<Id> csRank{"game.robbery.RobberyCommand.CS_rank"};

struct RobberyProxy : Proxy {
    Signal<> updateFightResult;  // a pursuit has been decided
    Signal<> resetFight;         // it was not, or its victory has been seen

    bool isDecided = false;  // the last one that was asked for
};

void init(Package& package);

}  // namespace game::robbery
