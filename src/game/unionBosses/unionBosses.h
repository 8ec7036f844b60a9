// The dead that a union fights: bosses that its leaders open, and the elite boss.
#pragma once
#include "conf/conf.h"
#include "conf/union.h"
#include "gameui/things.h"
#include "sc/union.h"
#include "sornmvc/package.h"

namespace game::unionBosses {

// The first id is that of a boss.
inline constexpr View<int> unionCopyView{"game.union.UnionCopyView"};  // at tab 1, or 2: the elite boss
inline constexpr View<Id> unionCopyOpenView{"game.union.UnionCopyOpenView"};
inline constexpr View<Id> unionCopyOpenView1{"game.union.UnionCopyOpenView1"};  // once more
inline constexpr View<Call> unionEliteDialogView{"game.union.UnionEliteDialogView"};
inline constexpr View<Id, Id> unionFightMenu{"game.union.UnionFightMenu"};  // with the health that it has left
inline constexpr View<> unionEliteFightView{"game.union.UnionEliteFightView"};
inline constexpr View<bool, Call> unionkillReward{"game.union.UnionkillReward"};  // true: a kill; calls when gone
inline constexpr View<wire::Scbosspkwin1, std::vector<Reward>, Call> unionEliteReward{"game.union.UnionEliteReward"};
inline constexpr View<Id, Id> unionFightRank{"game.union.UnionFightRank"};  // with the experience for its kill

inline constexpr Command<> requestBossList{"game.union.UnionCommand.requestBossList"};
inline constexpr Command<> requestEliteBoss{"game.union.UnionCommand.requestEliteBoss"};  // the list opens after it
inline constexpr Id withGold = 1, withFund = 2;
inline constexpr Command<Id, Id> reqOpenCopy{"game.union.UnionCommand.reqOpenCopy"};
inline constexpr Command<Call> showEliteDialog{"game.union.UnionCommand.showEliteDialog"};
inline constexpr Command<Id, Id, Call> requestOpenEliteBoss{"game.union.UnionCommand.requestOpenEliteBoss"};
// A servant hits. These two call when the request has ended, the third when he is back.
inline constexpr Command<Id, Id, Call> unionFight{"game.union.UnionCommand.unionFight"};
inline constexpr Command<Id, Id, Call> requestPlayEliteBoss{"game.union.UnionCommand.requestPlayEliteBoss"};
inline constexpr Key bigDialogView = "game.union.BigDialogView";  // asks before it:
inline constexpr Command<Id, Call> reliveServant{"game.union.UnionCommand.reliveServant"};
inline constexpr Command<Id, Id> requestFightRank{"game.union.UnionCommand.requestFightRank"};
inline constexpr Command<Id> requestEliteHurtinfo{"game.union.UnionCommand.requestEliteHurtinfo"};

inline constexpr Id eliteBoss = 14;
inline constexpr Id alive = 1, killed = 2, escaped = 3;

std::vector<row::UnionBoss> bossesInReach();  // by the union's level; never the elite boss
bool isBossAlive();                           // any of them
bool getEliteIsOpen();                        // the union may have it
bool isOpenHd(Id boss);                       // the elite boss of this id is there
bool mayReopen(Id boss);

struct UnionBossesProxy : Proxy {
    Signal<> updateReport, updateBigReport;  // a hit has its result

    bool hasBossCounts = false;  // they have arrived
    bool hasBossDie = false;     // by the last hit
};

void init(Package& package);

}  // namespace game::unionBosses
