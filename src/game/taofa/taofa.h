// The expedition against the rebels: chapters of up to three bands, fought one at a time or in a sweep.
#pragma once
#include "gameui/things.h"
#include "sc/offices.h"
#include "sornmvc/package.h"

namespace game::taofa {

inline constexpr View<> taoFaView{"game.taofa.TaoFaView"};
inline constexpr View<> taoFaRankView{"game.taofa.TaoFaRankView"};
inline constexpr View<> taoFaYiJianView{"game.taofa.TaoFaYiJianView"};  // how far shall the sweep go?
inline constexpr View<std::vector<Reward>, Id> taoFaWinView{"game.taofa.TaoFaWinView"};
inline constexpr View<> taoFaFailView{"game.taofa.TaoFaFailView"};

inline constexpr Command<> showTaoFa{"game.taofa.TaoFaCommand.showTaoFa"};
inline constexpr Command<> showTaoFaRank{"game.taofa.TaoFaCommand.showTaoFaRank"};
inline constexpr Command<Id> taoFaFight{"game.taofa.TaoFaCommand.taoFaFight"};  // a band; the battle is pushed
inline constexpr Command<> showYiJianTaoFa{"game.taofa.TaoFaCommand.showYiJianTaoFa"};
inline constexpr Command<Id> yiJianTaoFa{"game.taofa.TaoFaCommand.yiJianTaoFa"};  // sweeps up to this chapter
/// The spoils, and how many were beaten.
inline constexpr Command<std::vector<Reward>, Id> showTaoFaWin{"game.taofa.TaoFaCommand.showTaoFaWin"};
inline constexpr Command<> showTaoFaFail{"game.taofa.TaoFaCommand.showTaoFaFail"};
inline constexpr Command<> rewardFinish{"game.taofa.TaoFaCommand.rewardFinish"};  // the result has been read

/// The chapter and its bands are sc::taofa().playInfo.
struct TaoFaProxy : Proxy {
    Signal<> nextBo;  // the beaten bands make room for the next ones

    bool isFight = false;  // from an attack to its result; meanwhile the bands on the screen stay as they are
    bool isWin = false;

    static double force();  // the player's, as it counts here
};

void init(Package& package);

}  // namespace game::taofa
