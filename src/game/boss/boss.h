// The battlefield, where all players fight the same enemy: fifty waves at lunch, and one boss at dinner.
#pragma once
#include "sc/ranking.h"
#include "sornmvc/package.h"

namespace game::boss {

inline constexpr View<> lBossReadyView{"game.boss.LBossReadyView"}, dBossReadyView{"game.boss.DBossReadyView"};
inline constexpr View<> lBossFightView{"game.boss.LBossFightView"}, dBossFightView{"game.boss.DBossFightView"};
inline constexpr Key lServantListView = "game.boss.LServantListView", dServantListView = "game.boss.DServantListView";
inline constexpr View<> bossChangeView{"game.boss.BossChangeView"};
inline constexpr View<> bossRankView{"game.boss.BossRankView"};
inline constexpr View<> bossHurtRankView{"game.boss.BossHurtRankView"};
inline constexpr View<> rankRewardView{"game.boss.RankRewardView"};

// The results of a hit, as its own answer tells them. The callback runs when the popup has gone.
using Win = wire::WordBossWin;
inline constexpr View<Win, Call> lBossWinView{"game.boss.LBossWinView"}, lBossFailView{"game.boss.LBossFailView"};
inline constexpr View<Win, Call> dBossHitView{"game.boss.DBossHitView"}, dBossKillView{"game.boss.DBossKillView"};

inline constexpr Command<> inBossView{"game.boss.BossCommand.inBossView"};  // lunch until it is over, then dinner
inline constexpr Command<> openBoss{"game.boss.BossCommand.openBoss"};      // asks how both stand
inline constexpr Command<> inLFight{"game.boss.BossCommand.inLFight"};
inline constexpr Command<> inDFight{"game.boss.BossCommand.inDFight"};
inline constexpr Command<> change{"game.boss.BossCommand.change"};            // the exchange of its points
inline constexpr Command<Id> changeProp{"game.boss.BossCommand.changeProp"};  // buys a row of it
inline constexpr Command<> rank{"game.boss.BossCommand.rank"};
inline constexpr Command<> openRank{"game.boss.BossCommand.openRank"};  // asks for the ranking
inline constexpr Command<> hurtRank{"game.boss.BossCommand.hurtRank"};
inline constexpr Command<> rankReward{"game.boss.BossCommand.rankReward"};  // shows what a place has brought
inline constexpr Command<> hitSound{"game.boss.hitNormal"};

/// The `state` of both records. The raid at lunch is `over`, the dinner boss has then been killed.
inline constexpr Id notCome = 1, fighting = 2, over = 3, escaped = 4;

/// Which result a reply has brought. Of two the later one here counts.
enum class WinState { none, lfail, lwin, dhit, dkill };

/// The records themselves are sc::wordboss().
struct BossProxy : Proxy {
    WinState winState = WinState::none;  // since the last hit was sent
    bool waitPlayEnd = false;            // the end of the raid is told when the list of servants has closed

    static std::string getRandomContent();  // something that a boss says
};

void init(Package& package);

}  // namespace game::boss
