// The race of power between servers. That of intimacy is the same with another RaceSpec.
#pragma once
#include <optional>
#include "gameui/parts/chat_channel.h"
#include "gameui/parts/twins.h"
#include "sc/exchanges.h"

namespace game::crossshili {

inline constexpr Command<> showView{"game.crossshili.CrossShiliCommand.showView"};

// ---- what both races share

struct RaceSpec {
    Id event;
    std::string package, name;                 // its views and commands are called after the name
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

class RaceProxy : public Proxy, public RaceSpec {
    TwinKeys keys_{package, name + "Command"};

public:
    explicit RaceProxy(RaceSpec spec) : RaceSpec(std::move(spec)) {}

    const View<> mainView{keys_.view((name + "View").c_str())}, chatView{keys_.view((name + "ChatView").c_str())},
        preListRankView{keys_.view("CrossPreListRankView")}, listRewardView{keys_.view("CrossListRewardView")};
    const View<Id> listRankView{keys_.view("CrossListRankView")};  // at a tab: 1 players, 2 servers

    const Command<> showView{keys_.command("showView")}, showChatView{keys_.command("showChatView")},
        showPreListReward{keys_.command("showPreListReward")}, showListReward{keys_.command("showListReward")};
    const Command<Id> showListRank{keys_.command("showListRank")};
    const Command<> sendInfo{keys_.command("CS_sendInfo")}, getReward{keys_.command("CS_getReward")},
        getPreRank{keys_.command("CS_getPreRank")}, getAreaRank{keys_.command("CS_getAreaRank")},
        getPersonRank{keys_.command("CS_getPersonRank")};
    const Command<std::string> sendMes{keys_.command("CS_sendMes")};
    const Command<Id> getHistory{keys_.command("CS_getHistory")};
    const Command<std::function<void()>> checkChat{keys_.command("CS_checkChat")};  // calls when it has ended
    const Command<ChatLine> addCrossLimit{keys_.command("addCrossLimit")};          // a line that only he sees

    Signal<> updateState, updatePersonRank, updateAreaRank, updateMyPersonRank, updatePreRank;
    Signal<> updateListReward;  // the server's reward has been claimed

    std::optional<wire::Skuacblist> myPersonRank;
    std::optional<wire::Skuacbqulist> myAreaRank;
    ChatChannel chatMes;
    int rankRequests = 0;  // under way: a status that comes with their replies asks for no further one
};

void addRace(Package& package, RaceProxy& race);

struct CrossShiliProxy : RaceProxy {
    CrossShiliProxy();
};

void init(Package& package);

}  // namespace game::crossshili
