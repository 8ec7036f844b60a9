// The New Year, from its eve, when the beast is driven off, to the night of the lanterns, when unions cook together.
#pragma once
#include "gameui/things.h"
#include "sornmvc/package.h"

namespace game::newYear {

inline constexpr Id beast = 298, lanterns = 330;  // the events
inline constexpr Id firecrackers = 1, fireworks = 2;
inline constexpr Id flour = 1, filling = 2;
inline constexpr Id flourItem = 346, fillingItem = 347;

inline constexpr View<Id> newYearView{"game.activity.NewYearView"}, lanternView{"game.activity.LanternView"};
inline constexpr View<Id> actSpShopView{"game.activity.ActSpShopView"};    // the tools of either event
inline constexpr View<Id> lanternRwdView{"game.activity.LanternRwdView"};  // what these may bring
inline constexpr View<> preRwdView{"game.activity.PreRwdView"};            // all that the union has earned
inline constexpr View<Id> comTaskRwdView{"game.activity.ComTaskRwdView"};  // one step of that

inline constexpr Command<Id> showComRwd{"game.activity.ActivityCommand.showComRwd"};
inline constexpr Command<Id, Id> shopXyBuyProp{"game.activity.ActivityCommand.shopXyBuyProp"};  // row, count
inline constexpr Command<Id, Id> yxUpPlay{"game.activity.ActivityCommand.yxUpPlay"};            // tool, count
inline constexpr Command<Id> buyYxPro{"game.activity.ActivityCommand.buyYxPro"};                // so much filling
inline constexpr Command<> getLanternRwd{"game.activity.ActivityCommand.getLanternRwd"};

struct NewYearProxy : Proxy {
    Signal<Id, Id> handedIn;  // tool, count

    static std::vector<Reward> preRwd();  // of the steps that the union has reached: added up by id, the highest first
};

void offerShop(Id event);  // to him who has too few tools

void addBeast(Package& package);
void addLanterns(Package& package);
void addDialogs(Package& package);
void init(Package& package);

}  // namespace game::newYear
