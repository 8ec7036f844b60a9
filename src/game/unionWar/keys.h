// What the screens of the war share.
#pragma once
#include <optional>
#include "game/unionWar/unionWar.h"
#include "sc/union.h"

namespace game::unionWar {

inline constexpr View<> unionWarMainView{"game.unionWar.UnionWarMainView"};
inline constexpr View<> unionWarRewardView{"game.unionWar.UnionWarRewardView"};
inline constexpr View<> joinWarListView{"game.unionWar.JoinWarListView"};          // both line-ups
inline constexpr View<bool> resultView{"game.unionWar.ResultView"};                // true: after the playback
inline constexpr View<bool, Id> servantListView{"game.unionWar.ServantListView"};  // true: for this tactic
inline constexpr View<> jinNangListView{"game.unionWar.JinNangListView"};          // the tactics
inline constexpr View<> fightView{"game.unionWar.FightView"};
inline constexpr View<> memberListView{"game.unionWar.MemberListView"};  // who has entered
inline constexpr View<> moreFightLogView{"game.unionWar.MoreFightLogView"};
inline constexpr View<int> hurtRankView{"game.unionWar.HurtRankView"};  // at first 1 the winner, 2 the loser
inline constexpr View<> clubRankView{"game.unionWar.ClubRankView"};

// These show a view.
inline constexpr Command<> showMainView{"game.unionWar.UnionWarComand.showMainView"};
inline constexpr Command<> showResultRewardView{"game.unionWar.UnionWarComand.showResultRewardView"};
inline constexpr Command<> showJoinWarListView{"game.unionWar.UnionWarComand.showJoinWarListView"};
inline constexpr Command<> shoMemberListView{"game.unionWar.UnionWarComand.shoMemberListView"};
inline constexpr Command<bool> fightResult{"game.unionWar.UnionWarComand.fightResult"};
inline constexpr Command<bool, Id> myServantList{"game.unionWar.UnionWarComand.myServantList"};
inline constexpr Command<> myJinNangList{"game.unionWar.UnionWarComand.myJinNangList"};
inline constexpr Command<> showFightView{"game.unionWar.UnionWarComand.showFightView"};
inline constexpr Command<> showMoreFightLogView{"game.unionWar.UnionWarComand.showMoreFightLogView"};
inline constexpr Command<> showHurtRankView{"game.unionWar.UnionWarComand.showHurtRankView"};
inline constexpr Command<int> showUnionRankView{"game.unionWar.UnionWarComand.showUnionRankView"};  // at this tab

// Only the sound listens to these.
inline constexpr Command<> playLqSound{"game.unionWar.UnionWarComand.playLqSound"};
inline constexpr Command<> playAttackSound{"game.unionWar.UnionWarComand.playAttackSound"};

struct TacticUse {
    Id id = 0, heroid = 0;
    std::function<void()> close{};
};
// These ask the server. A union that is not named is the player's own.
inline constexpr Command<> kuaPKCszr{"game.unionWar.UnionWarComand.kuaPKCszr"};  // who has entered
inline constexpr Command<Id, std::function<void()>> kuaPKAdd{"game.unionWar.UnionWarComand.kuaPKAdd"};
inline constexpr Command<> kuaPKBack{"game.unionWar.UnionWarComand.kuaPKBack"};  // recalls the servant
inline constexpr Command<TacticUse> kuaPKJinNangUse{"game.unionWar.UnionWarComand.kuaPKJinNangUse"};
inline constexpr Command<> kuaPKzr{"game.unionWar.UnionWarComand.kuaPKzr"};                         // both line-ups
inline constexpr Command<std::optional<Id>> kuaPKbflog{"game.unionWar.UnionWarComand.kuaPKbflog"};  // the rounds
inline constexpr Command<std::optional<Id>> kuaLookWin{"game.unionWar.UnionWarComand.kuaLookWin"};
inline constexpr Command<> kuaLookHit{"game.unionWar.UnionWarComand.kuaLookHit"};  // of the last result
inline constexpr Command<> kuaPKrwdinfo{"game.unionWar.UnionWarComand.kuaPKrwdinfo"};
inline constexpr Command<Id> kuaPKrwdget{"game.unionWar.UnionWarComand.kuaPKrwdget"};  // 1 his own, 2 the union's

std::string withServer(Id server, const std::string& name);  // 【2区】清风社
std::string memberName(const wire::SCcslist& member);        // 帮主 柳长风
std::string postTitle(Id post);                              // empty for one that does not exist
std::string getLogStr(const wire::SCclubKualooklog& battle);

bool isSigningUp();
bool hasRewards();  // they wait to be claimed

void addHub(Package& package);
void addEntering(Package& package);
void addPlayback(Package& package);
void addResults(Package& package);

}  // namespace game::unionWar
