// Unions of players. The state is sc::club(); whether its union record is the player's own, only the proxy tells.
#pragma once
#include "conf/conf.h"
#include "sc/union.h"
#include "sornmvc/package.h"

namespace game::union_ {

inline constexpr Command<> enterUnion{"game.union.UnionCommand.enterUnion"};  // its hall, or the ways to find one
// The same; a hall that is open already goes on to the daily construction, or to the war.
inline constexpr Command<> enterUnionConstruction{"game.union.UnionCommand.enterUnionConstruction"};
inline constexpr Command<> enterCrossUnionFight{"game.union.UnionCommand.enterCrossUnionFight"};
/// The hall, and what to do there: "requestShopList", "requestConstructionList", or nothing.
inline constexpr Command<std::string> enterUnionMenu{"game.union.UnionCommand.enterUnionMenu"};
inline constexpr View<> unionMenuView{"game.union.UnionMenuView"};     // the hall
inline constexpr View<> addUnionView{"game.union.AddUnionView"};       // for a player who has none
inline constexpr View<int> unionRankView{"game.union.UnionRankView"};  // at first 1 by power, 2 by war score
/// The name, and what pays for it: 0 gold, 1 the card.
inline constexpr Command<std::string, Id> modifyUnionName{"game.union.UnionCommand.modifyUnionName"};

namespace post {
inline constexpr Id leader = 1, deputy = 2, elite = 3, member = 4;
inline constexpr Id expelled = 5;  // as the post to be given; a member who has it is "other"
}  // namespace post
inline bool isMengZhu(Id held) { return held == post::leader; }
std::string getPosition(Id post);  // 副帮主

/// The server on which a union was founded.
inline Id getArea(Id club) { return club < 10000 ? 99 : club / 10000; }
const row::Union& getUnionConf(Id level);  // level 0 counts as 1; one that the table lacks has an empty row
Id maxMember(Id level);

class UnionProxy : public Proxy {
public:
    /// The player's own union. None without one, also when sc::club().clubInfo holds what a search has found.
    const wire::SClubInfo* unionInfo() const;
    const wire::SMemberInfo* memberInfo() const;  // none until the server has sent it
    bool isInUnion() const { return sc::club().memberInfo.cid > 0; }
    const wire::membersInfo* getMemberInfoById(Id uid) const;  // in his own union; good until the next reply

    Signal<> updateUnionInfo, updateMemberInfo;  // a reply has touched the union record, the membership

    // The rest is for the union's own screens.
    Signal<> upManDlg, upBuildPrompt, upClubfightDlg, updateGoldTicket;  // hints of the hall are out of date
    Signal<> toConstruction, toUnionWar;                                 // the hall is to go on there
    Signal<> updateClubList, upMyRank, updateShopList, updateApplyListList, updateMembers, closeTransView;
    Signal<> updateClubLogList, updateFightInfoList, updateEliteFightInfoList;
    Signal<> updateBossList, updateEliteBoss, updateFighterList, updateFightRankList;
    Signal<> updateReport, updateBigReport;  // a hit has its result
    Signal<> initList, updateView, updateHouseDetailView, initAchievementList, initServant, gotoItem;  // the works
    Signal<> updateChargeInfo, updateRedDot;                                                           // the event

    // What has arrived. Leaving the union takes back the first and the last.
    bool hasRecord = false, hasMembership = false, hasBossCounts = false, hasChargeEvent = false;

    std::string searchedId{};     // as it was typed
    bool hasBossDie = false;      // by the last hit
    bool isWeakestFirst = false;  // the order of the servants at the works
    Id heroIndex = 1;             // the chosen one among them, from 1
};

void init(Package& package);

}  // namespace game::union_
