// Unions of players: finding one, its members and who leads them, its logs. The hall and all that a union does are
// features of their own, which stand on this one. The state is sc::club(); whether its union record is the player's
// own, only the proxy tells.
#pragma once
#include "conf/conf.h"
#include "sc/union.h"
#include "sornmvc/package.h"
#include "wire/request.h"

namespace game::union_ {

// ---- the hall, see unionHall

inline constexpr Command<> enterUnion{"game.union.UnionCommand.enterUnion"};  // its hall, or the ways to find one
// The same; a hall that is open already goes on to the daily construction, or to the war.
inline constexpr Command<> enterUnionConstruction{"game.union.UnionCommand.enterUnionConstruction"};
inline constexpr Command<> enterCrossUnionFight{"game.union.UnionCommand.enterCrossUnionFight"};
/// The hall, and what to do there: "requestShopList", "requestConstructionList", or nothing.
inline constexpr Command<std::string> enterUnionMenu{"game.union.UnionCommand.enterUnionMenu"};
/// The hall with fresh numbers: whether the log strip stays as it is, and what to do there.
inline constexpr Command<bool, std::string> requestEnterUnion{"game.union.UnionCommand.requestEnterUnion"};
inline constexpr Command<> exitUnionMenu{"game.union.UnionCommand.exitUnionMenu"};
inline constexpr View<> unionMenuView{"game.union.UnionMenuView"};

// ---- where it leads to

inline constexpr View<> addUnionView{"game.union.AddUnionView"};       // for a player who has no union
inline constexpr View<int> unionRankView{"game.union.UnionRankView"};  // at first 1 by power, 2 by war score
inline constexpr Command<cs::Value> requestRankList{"game.union.UnionCommand.requestRankList"};  // 0, or no id at all
inline constexpr View<> unionMemberView{"game.union.UnionMemberView"};
inline constexpr View<> unionManageView{"game.union.UnionManageView"};
inline constexpr View<> pwdRestView{"game.union.PwdRestView"};                        // asks for a password
inline constexpr Command<bool> getApplyList{"game.union.UnionCommand.getApplyList"};  // true: and show it
void showOwnUnion();                                                                  // what anybody may know of it
/// The name, and what pays for it: 0 gold, 1 the card.
inline constexpr Command<std::string, Id> modifyUnionName{"game.union.UnionCommand.modifyUnionName"};
void closeScreen(View<> screen);  // unlike hiding it, this brings a main screen back where nothing else is left

// ---- posts and levels

namespace post {
inline constexpr Id leader = 1, deputy = 2, elite = 3, member = 4;
inline constexpr Id expelled = 5;  // as the post to be given; a member who has it is "other"
}  // namespace post
inline bool isMengZhu(Id held) { return held == post::leader; }
bool isManager();                  // the player is the leader or a deputy
std::string getPosition(Id post);  // 副帮主

/// The server on which a union was founded.
inline Id getArea(Id club) { return club < 10000 ? 99 : club / 10000; }
const row::Union& getUnionConf(Id level);  // level 0 counts as 1; one that the table lacks has an empty row
Id maxMember(Id level);
Id fibExp(Id level);  // the experience of all levels below

inline constexpr Id goldQuota = 51;  // a counter of the union, spent before the player's gold
const wire::SClubInfo& ownUnion();   // an empty record without one

// ---- its logs. A strip under the hall and the fights has the newest entry of one of them.

inline constexpr Id unionLog = 1, bossLog = 2, eliteLog = 3;
inline constexpr Command<bool, Id> openMoreView{"game.union.UnionCommand.openMoreView"};  // the strip; false hides it
void changeStrip(Id log);                                                                 // in place of another
// These ask for the hits at a boss.
inline constexpr Command<Id> requestFightInfo{"game.union.UnionCommand.requestFightInfo"};
inline constexpr Command<Id> requestEliteFightInfo{"game.union.UnionCommand.requestEliteFightInfo"};

class UnionProxy : public Proxy {
public:
    /// The player's own union. None without one, also when sc::club().clubInfo holds what a search has found.
    const wire::SClubInfo* unionInfo() const;
    const wire::SMemberInfo* memberInfo() const;  // none until the server has sent it
    bool isInUnion() const { return sc::club().memberInfo.cid > 0; }
    const wire::membersInfo* getMemberInfoById(Id uid) const;  // in his own union; good until the next reply

    Signal<> updateUnionInfo;  // a reply has touched the union record: his own, or one that he has searched for
    Signal<> left;             // the player has gone from his union

    // The rest is for the union's own screens.
    Signal<> updateClubLogList, updateFightInfoList, updateEliteFightInfoList;  // the three logs
    Signal<> closeTransView;

    bool hasRecord = false, hasMembership = false;  // they have arrived. Leaving the union takes back the first

    std::string searchedId{};  // as it was typed
};

void init(Package& package);

}  // namespace game::union_
