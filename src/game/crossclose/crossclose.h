// The race of intimacy between servers.
#pragma once
#include "game/crossshili/crossshili.h"

namespace game::crossclose {

// Fills the same fields as the keys of the race of power, but with names under game.crossclose, so
// both races can be registered side by side by the same code. The fields have to stay in the order
// in which RaceKeys declares them, as designated initializers demand. Field and name may differ:
// sendInfo stands for CS_sendInfo.
inline constexpr crossshili::RaceKeys raceKeys{
    .mainView{"game.crossclose.CrossCloseView"},
    .chatView{"game.crossclose.CrossCloseChatView"},
    .preListRankView{"game.crossclose.CrossPreListRankView"},
    .listRewardView{"game.crossclose.CrossListRewardView"},
    .listRankView{"game.crossclose.CrossListRankView"},
    .showView{"game.crossclose.CrossCloseCommand.showView"},
    .showChatView{"game.crossclose.CrossCloseCommand.showChatView"},
    .showPreListReward{"game.crossclose.CrossCloseCommand.showPreListReward"},
    .showListReward{"game.crossclose.CrossCloseCommand.showListReward"},
    .showListRank{"game.crossclose.CrossCloseCommand.showListRank"},
    .sendInfo{"game.crossclose.CrossCloseCommand.CS_sendInfo"},
    .getReward{"game.crossclose.CrossCloseCommand.CS_getReward"},
    .getPreRank{"game.crossclose.CrossCloseCommand.CS_getPreRank"},
    .getAreaRank{"game.crossclose.CrossCloseCommand.CS_getAreaRank"},
    .getPersonRank{"game.crossclose.CrossCloseCommand.CS_getPersonRank"},
    .sendMes{"game.crossclose.CrossCloseCommand.CS_sendMes"},
    .getHistory{"game.crossclose.CrossCloseCommand.CS_getHistory"},
    .checkChat{"game.crossclose.CrossCloseCommand.CS_checkChat"},
    .addCrossLimit{"game.crossclose.CrossCloseCommand.addCrossLimit"},
};

// Hands this race's proxy to the shared addRace, which ties the keys above to views and commands.
void init(Package& package);

}  // namespace game::crossclose
