// The hunt for rebels: a player explores, and his whole union may fight or open what he finds. The state is
// sc::peacekingdom().
#pragma once
#include "gameui/keys.h"
#include "sc/rebels.h"
#include "sornmvc/package.h"

namespace game::rebel {

inline constexpr Id eventId = 338;
inline constexpr Id box = 0, boss = 1;                // the types of a find
inline constexpr Id personalRank = 1, unionRank = 2;  // and of a ranking

using Find = wire::TptgProbing;

inline constexpr View<> rebelView{"game.rebel.RebelView"};
inline constexpr View<> searchResultView{"game.rebel.SearchResultView"};  // the boss who was found last
inline constexpr View<Find> rebelBoxView{"game.rebel.RebelBoxView"};
inline constexpr View<> rebelFightView{"game.rebel.RebelFightView"};
inline constexpr View<std::string> rebelWinView{"game.rebel.RebelWinView"};  // the name of the boss
inline constexpr View<> unionSituation{"game.rebel.UnionSituation"};
inline constexpr View<> rebelRankReward{"game.rebel.RebelRankReward"};
inline constexpr View<> personRankView{"game.rebel.PersonRankView"};
inline constexpr View<> unionRankView{"game.rebel.UnionRankView"};
inline constexpr View<> rebelShopView{"game.rebel.RebelShopView"};

inline constexpr Command<> showRebelView{"game.rebel.RebelCommand.showRebelView"};
inline constexpr Command<> showRebelSearchView{"game.rebel.RebelCommand.showRebelSearchView"};
inline constexpr Command<> showRebelFightView{"game.rebel.RebelCommand.showRebelFightView"};
inline constexpr Command<std::string> showRebelWinView{"game.rebel.RebelCommand.showRebelWinView"};
inline constexpr Command<> showUnionSituation{"game.rebel.RebelCommand.showUnionSituation"};
inline constexpr Command<> showRankRewardView{"game.rebel.RebelCommand.showRankRewardView"};
inline constexpr Command<> showPersonRankView{"game.rebel.RebelCommand.showPersonRankView"};
inline constexpr Command<> showUnionRankView{"game.rebel.RebelCommand.showUnionRankView"};
inline constexpr Command<> showShopView{"game.rebel.RebelCommand.showShopView"};

inline constexpr Command<> csEnter{"game.rebel.RebelCommand.CS_enter"};
inline constexpr Command<> csExplore{"game.rebel.RebelCommand.CS_explore"};
inline constexpr Command<> csBuyExploreTimes{"game.rebel.RebelCommand.CS_buyExploreTimes"};
inline constexpr Command<Find> csGo{"game.rebel.RebelCommand.CS_go"};
inline constexpr Command<Id, Id> csFight{"game.rebel.RebelCommand.CS_fight"};  // a servant, the id of a find
inline constexpr Command<Id> csRecoverHero{"game.rebel.RebelCommand.CS_recoverHero"};
inline constexpr Command<Id> csOpenBox{"game.rebel.RebelCommand.CS_openBox"};
inline constexpr Command<Id> csGetRank{"game.rebel.RebelCommand.CS_getRank"};
inline constexpr Command<> csGetUnionSituation{"game.rebel.RebelCommand.CS_getUnionSituation"};
inline constexpr Command<Id> csBuyItem{"game.rebel.RebelCommand.CS_buyItem"};
inline constexpr Command<Id> csChargePoints{"game.rebel.RebelCommand.CS_chargePoints"};

inline constexpr Id score = 47, points = 48;  // resources

std::string nameOf(Id type, Id typeId);  // of a box or a boss; empty when the tables have none
std::string getBoxIcon(Id typeId);
double shareLeft(std::int64_t hp, std::int64_t hurt);  // per cent, cut to two decimals; who lives has at least 1
std::string logLine(const wire::TptgRwdLog& entry);
std::vector<wire::TptgEnemy> standingFinds();  // of the union, in the order that the player has chosen
std::vector<wire::TptgEnemy> finishedFinds();

struct RebelProxy : Proxy {
    Signal<> updateState, updateExploreInfo;
    Signal<> startHitEffect, recoverFight;  // the result of a hit has come; its request is over, with one or without

    bool hasTimes = false, hasMyScore = false, hasMyClubRank = false;  // the server has sent them
    Id met = 0;              // the last find that he has been told of: later answers may repeat it
    bool isUpUnkill = true;  // the bosses come first, the strong ones at the top
};

void init(Package& package);

}  // namespace game::rebel
