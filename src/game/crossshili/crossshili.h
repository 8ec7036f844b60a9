// The race of power between servers. That of intimacy is the same with another RaceSpec.
#pragma once
#include <optional>
#include "gameui/parts/chat_channel.h"
#include "sc/exchanges.h"
#include "sornmvc/package.h"

namespace game::crossshili {

// ---- what both races share

/// Each race has keys of its own for the same screens and commands.
struct RaceKeys {
    View<> mainView, chatView, preListRankView, listRewardView;
    View<Id> listRankView;  // at a tab: 1 players, 2 servers

    Command<> showView, showChatView, showPreListReward, showListReward;
    Command<Id> showListRank;
    Command<> sendInfo, getReward, getPreRank, getAreaRank, getPersonRank;
    Command<std::string> sendMes;
    Command<Id> getHistory;  // the lines before this one
    Command<> checkChat;
    Command<ChatLine> addCrossLimit;  // a line that only he sees
};

struct RaceSpec {
    Id event;
    std::string help;                          // its topic
    std::string score, ownScore, notAdmitted;  // texts: what is counted; before his own in the preselection
    bool hasSecondLook = false;                // of the two that the main screen's layout holds

    const wire::Skuacbkuashili& status;  // its `type`: 0 preselection, 1 it runs, 2 the results are shown
    const std::vector<wire::Skuacblist>& personalRank;
    const std::vector<wire::Skuacbqulist>& areaRank;
    const wire::Skuacblist& ownRow;
    const wire::Skuacbqulist& ownServersRow;
    const std::vector<wire::Skuacbchat>& chat;
    const std::vector<wire::Scblist>& preRankList;
    const wire::Scbrid& myPreRank;
};

struct RaceProxy : Proxy, RaceKeys, RaceSpec {
    RaceProxy(const RaceKeys& keys, RaceSpec spec) : RaceKeys(keys), RaceSpec(std::move(spec)) {}

    Signal<> updateState;       // the status has come
    Signal<> updateListReward;  // the server's reward has been claimed

    std::optional<wire::Skuacblist> myPersonRank;
    std::optional<wire::Skuacbqulist> myAreaRank;
    ChatChannel chatMes;
    int rankRequests = 0;  // under way: a status that comes with their replies asks for no further one
};

void addRace(Package& package, RaceProxy& race);

// ---- the race of power

inline constexpr RaceKeys raceKeys{
    .mainView{"game.crossshili.CrossShiliView"},
    .chatView{"game.crossshili.CrossShiliChatView"},
    .preListRankView{"game.crossshili.CrossPreListRankView"},
    .listRewardView{"game.crossshili.CrossListRewardView"},
    .listRankView{"game.crossshili.CrossListRankView"},
    .showView{"game.crossshili.CrossShiliCommand.showView"},
    .showChatView{"game.crossshili.CrossShiliCommand.showChatView"},
    .showPreListReward{"game.crossshili.CrossShiliCommand.showPreListReward"},
    .showListReward{"game.crossshili.CrossShiliCommand.showListReward"},
    .showListRank{"game.crossshili.CrossShiliCommand.showListRank"},
    .sendInfo{"game.crossshili.CrossShiliCommand.CS_sendInfo"},
    .getReward{"game.crossshili.CrossShiliCommand.CS_getReward"},
    .getPreRank{"game.crossshili.CrossShiliCommand.CS_getPreRank"},
    .getAreaRank{"game.crossshili.CrossShiliCommand.CS_getAreaRank"},
    .getPersonRank{"game.crossshili.CrossShiliCommand.CS_getPersonRank"},
    .sendMes{"game.crossshili.CrossShiliCommand.CS_sendMes"},
    .getHistory{"game.crossshili.CrossShiliCommand.CS_getHistory"},
    .checkChat{"game.crossshili.CrossShiliCommand.CS_checkChat"},
    .addCrossLimit{"game.crossshili.CrossShiliCommand.addCrossLimit"},
};

struct CrossShiliProxy : RaceProxy {
    CrossShiliProxy();
};

void init(Package& package);

}  // namespace game::crossshili
