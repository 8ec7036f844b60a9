// Rankings of this server and of all, the daily bow to their leaders, and the card that shows any player.
#pragma once
#include <optional>
#include "sc/ranking.h"
#include "sornmvc/package.h"

namespace game::rank {

enum class Card {
    plain,
    withFeast,  // it offers the way to his banquet
    cross,      // of somebody from another server: without his stage
};
inline constexpr Command<Id, Card> showRoleView{"game.rank.RankCommand.showRoleView"};  // the player with this uid
inline constexpr View<Card> rankRoleView{"game.rank.RankRoleView"};                     // shows sc::user().fuser

/// A row of the servants' ranking, and which servant of that player is meant.
inline constexpr Command<wire::fHeroData, Id> showServantView{"game.rank.RankCommand.showServantView"};
inline constexpr View<Id, wire::fHeroData> otherServantView{"game.rank.OtherServantView"};

inline constexpr View<> mainRankView{"game.rank.MainRankView"};  // offers the other two
inline constexpr View<> rankView{"game.rank.RankView"};
inline constexpr View<> crossServerRankView{"game.rank.CrossServerRankView"};
inline constexpr Command<> showLocalView{"game.rank.RankCommand.showLocalView"};  // those of the player's own server
inline constexpr Command<> showCrossView{"game.rank.RankCommand.showCrossView"};
inline constexpr Command<> showCrossServerView{"game.rank.RankCommand.showCrossServerView"};  // the same

inline constexpr Command<Id> paihang{"game.rank.RankCommand.paihang"};  // asks for 1 power, 2 stages, 3 intimacy
/// "cross_shili", "cross_club", or "crossFight_score", which then opens the ranking of the union war.
inline constexpr Command<std::string> requestRankData{"game.rank.RankCommand.requestRankData"};
inline constexpr Command<Id> requestServantRankData{"game.rank.RankCommand.requestServantRankData"};  // 0: all

/// Bows to the leader of "shili", "guanka", "love", "cross_shili" or "cross_club".
inline constexpr Command<std::string> mobai{"game.rank.RankCommand.mobai"};
inline constexpr Command<std::optional<Id>> mobaiServant{"game.rank.RankCommand.mobaiServant"};
inline constexpr Id localWorship = 1, crossWorship = 2;
inline constexpr View<Id> moBaiView{"game.rank.MoBaiView"};
inline constexpr View<> moBaiServantView{"game.rank.MoBaiServantView"};
inline constexpr Command<> worshipSound{"game.rank.mobai"};

/// The lists themselves are sc::ranking(), the union war's `clubkuajf` and `myclubkuaRid` among them.
struct RankProxy : Proxy {
    Signal<> mobaiAction;  // a bow has been accepted
    Signal<> upCard;       // the player has come whose card was asked for

    Id type = localWorship;    // of the last bow
    std::string rankDataType;  // of requests that overlap the last one counts
};

void init(Package& package);

}  // namespace game::rank
