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
/// The hall with fresh numbers: whether the log strip stays as it is, and what to do there.
inline constexpr Command<bool, std::string> requestEnterUnion{"game.union.UnionCommand.requestEnterUnion"};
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

inline constexpr Id goldQuota = 51;  // a counter of the union, spent before the player's gold
const wire::SClubInfo& ownUnion();   // an empty record without one

inline constexpr Id unionLog = 1, bossLog = 2, eliteLog = 3;
void changeStrip(Id log);  // the strip under the hall and the fights now has the newest entry of this log

class UnionProxy : public Proxy {
public:
    /// The player's own union. None without one, also when sc::club().clubInfo holds what a search has found.
    const wire::SClubInfo* unionInfo() const;
    const wire::SMemberInfo* memberInfo() const;  // none until the server has sent it
    bool isInUnion() const { return sc::club().memberInfo.cid > 0; }
    const wire::membersInfo* getMemberInfoById(Id uid) const;  // in his own union; good until the next reply

    Signal<> updateUnionInfo, updateMemberInfo;  // a reply has touched the union record, the membership

    Signal<> updateClubLogList, updateFightInfoList, updateEliteFightInfoList;  // the three logs
    Signal<> upManDlg, updateGoldTicket;  // the steward's hint, the gold quota: the hall's are out of date

    // The rest is for the union's own screens.
    Signal<> upBuildPrompt, upClubfightDlg;  // other hints of the hall
    Signal<> toConstruction, toUnionWar;     // the hall is to go on there
    Signal<> updateClubList, upMyRank, updateApplyListList, updateMembers, closeTransView;

    bool hasRecord = false, hasMembership = false;  // they have arrived. Leaving the union takes back the first

    std::string searchedId{};  // as it was typed
};

void init(Package& package);

}  // namespace game::union_
