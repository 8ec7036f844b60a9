// The keys by which the union's own screens reach each other and the server.
#pragma once
#include "game/union/rules.h"
#include "wire/request.h"

namespace game::union_ {

using Call = std::function<void()>;

// ---- finding one

inline constexpr View<> unionCreateView{"game.union.UnionCreateView"};
inline constexpr View<> unionSearchView{"game.union.UnionSearchView"};
inline constexpr View<Profile> unionInfoView{"game.union.UnionInfoView"};

struct Details {  // as they were typed
    std::string name{}, qq{}, weixin{}, password{}, outmsg{}, notice{};
    bool isJoin = false;  // it takes those who ask for any union
};
inline constexpr Command<Details> createUnion{"game.union.UnionCommand.createUnion"};
inline constexpr Command<std::string> searchUnion{"game.union.UnionCommand.searchUnion"};
inline constexpr Command<cs::Value> applyUnion{"game.union.UnionCommand.applyUnion"};  // its id, or that as typed
inline constexpr Command<> randomAddUnion{"game.union.UnionCommand.randomAddUnion"};
inline constexpr Command<cs::Value> requestRankList{"game.union.UnionCommand.requestRankList"};  // 0, or no id at all

// ---- the hall and its logs

/// Whether the log strip stays as it is, and what to do in the hall.
inline constexpr Command<bool, std::string> requestEnterUnion{"game.union.UnionCommand.requestEnterUnion"};
inline constexpr Command<> exitUnionMenu{"game.union.UnionCommand.exitUnionMenu"};

inline constexpr Id unionLog = 1, bossLog = 2, eliteLog = 3;
inline constexpr View<Id> moreView{"game.union.MoreView"};  // the strip with the newest entry of a log
inline constexpr View<Id> unionMessageView{"game.union.UnionMessageView"};
inline constexpr Command<bool, Id> openMoreView{"game.union.UnionCommand.openMoreView"};  // false hides it
void changeStrip(Id log);                                                                 // also one that is shown

// ---- members and management

inline constexpr View<> unionMemberView{"game.union.UnionMemberView"};
inline constexpr View<wire::membersInfo> changePositionView{"game.union.ChangePositionView"};
/// The second until which the member has to stay, the question, and what "yes" does.
inline constexpr View<Id, std::string, Call> unionExitView{"game.union.UnionExitView"};
inline constexpr View<> unionManageView{"game.union.UnionManageView"};
inline constexpr View<> unionApplyListView{"game.union.UnionApplyListView"};
inline constexpr View<> transferView{"game.union.TransferView"};
inline constexpr View<std::string, Id> unionConfirm{"game.union.UnionConfirm"};  // "dismiss", or "trans" and the heir
inline constexpr View<> pwdRestView{"game.union.PwdRestView"};
inline constexpr View<> unionInfoModification{"game.union.UnionInfoModification"};
inline constexpr View<> unionRename{"game.union.UnionRename"};

inline constexpr Command<> exitUnion{"game.union.UnionCommand.exitUnion"};
inline constexpr Command<std::string> dismissUnion{"game.union.UnionCommand.dismissUnion"};  // with the password
inline constexpr Command<bool> getApplyList{"game.union.UnionCommand.getApplyList"};         // true: and show it
inline constexpr Command<Id, bool> joinResult{"game.union.UnionCommand.joinResult"};         // true accepts him
inline constexpr Command<Id> reject{"game.union.UnionCommand.reject"};                       // 0: all applicants
inline constexpr Command<Id> allowRandomJoin{"game.union.UnionCommand.allowRandomJoin"};
inline constexpr Command<wire::membersInfo> showChangePositionView{"game.union.UnionCommand.showChangePositionView"};
inline constexpr Command<wire::membersInfo, Id> changePosition{"game.union.UnionCommand.changePosition"};
inline constexpr Command<> showTransferView{"game.union.UnionCommand.showTransferView"};
inline constexpr Command<std::string, Id> transWang{"game.union.UnionCommand.transWang"};  // password and heir
inline constexpr Command<std::string> modifyPwd{"game.union.UnionCommand.modifyPwd"};
inline constexpr Command<Details> saveUnionInfo{"game.union.UnionCommand.saveUnionInfo"};

// ---- construction, shop, recharge event

inline constexpr View<> unionConstructionView{"game.union.UnionConstructionView"};
inline constexpr View<> unionConvertView{"game.union.UnionConvertView"};
inline constexpr View<> unionChargeView{"game.union.charge.UnionChargeView"};

inline constexpr Command<Id, Call> dayGongXian{"game.union.UnionCommand.dayGongXian"};  // calls when it has ended
inline constexpr Command<> requestShopList{"game.union.UnionCommand.requestShopList"};
inline constexpr Command<Id> buyGoods{"game.union.UnionCommand.buyGoods"};
inline constexpr Command<> requestUnionCharge{"game.union.UnionCommand.CS_requestUnionCharge"};
inline constexpr Command<> showUnionChargeView{"game.union.UnionCommand.showUnionChargeView"};
inline constexpr Command<Id, Id> requestReceivRwd{"game.union.UnionCommand.CS_requestReceivRwd"};  // tier and day

// ---- the works; the first id is that of a building

inline constexpr View<> houseHoldView{"game.union.HouseHoldView"};
inline constexpr View<Id> houseHoldDetailView{"game.union.HouseHoldDetailView"};
inline constexpr View<Id> houseHoldMakeView{"game.union.HouseHoldMakeView"};
inline constexpr View<Id> houseHoldRecordView{"game.union.HouseHoldRecordView"};
inline constexpr View<> houseHoldAchievementView{"game.union.HouseHoldAchievementView"};
inline constexpr View<Id> houseHoldGetSuccView{"game.union.HouseHoldGetSuccView"};

/// Asks how far the works are. Then the servant goes to a building that still needs him; with 0 and 0 the map opens.
inline constexpr Command<Id, Id> sendHouseHoldInfo{"game.union.UnionCommand.sendHouseHoldInfo"};
inline constexpr Command<Id, Id> sendHouseHoldMake{"game.union.UnionCommand.sendHouseHoldMake"};
inline constexpr Command<bool> sendHouseHoldCjInfo{"game.union.UnionCommand.sendHouseHoldCjInfo"};  // true: and show it
inline constexpr Command<Id> sendHouseHoldReward{"game.union.UnionCommand.sendHouseHoldReward"};
inline constexpr Command<Id> sendHouseHoldRankInfo{"game.union.UnionCommand.sendHouseHoldRankInfo"};
inline constexpr Command<Id> recoveryServantWin{"game.union.UnionCommand.recoveryServantWin"};  // a servant; asks first
inline constexpr Command<> playMake{"game.union.UnionCommand.playMake"};                        // a hammer's sound

// ---- the bosses; the first id is that of a boss

inline constexpr Id withGold = 1, withFund = 2;
inline constexpr View<int> unionCopyView{"game.union.UnionCopyView"};  // at tab 1, or 2: the elite boss
inline constexpr View<Id> unionCopyOpenView{"game.union.UnionCopyOpenView"};
inline constexpr View<Id, Id> unionCopyOpenView1{"game.union.UnionCopyOpenView1"};  // once more, for so much gold
inline constexpr View<Call> unionEliteDialogView{"game.union.UnionEliteDialogView"};
inline constexpr View<Id, Id> unionFightMenu{"game.union.UnionFightMenu"};  // with the health that it has left
inline constexpr View<> unionEliteFightView{"game.union.UnionEliteFightView"};
inline constexpr View<bool, Call> unionkillReward{"game.union.UnionkillReward"};  // true: a kill; calls when gone
inline constexpr View<Call> unionEliteReward{"game.union.UnionEliteReward"};
inline constexpr View<Id, Id> unionFightRank{"game.union.UnionFightRank"};  // with the experience for its kill

inline constexpr Command<> requestBossList{"game.union.UnionCommand.requestBossList"};
inline constexpr Command<> requestEliteBoss{"game.union.UnionCommand.requestEliteBoss"};  // the list opens after it
inline constexpr Command<Id, Id> reqOpenCopy{"game.union.UnionCommand.reqOpenCopy"};
inline constexpr Command<Call> showEliteDialog{"game.union.UnionCommand.showEliteDialog"};
inline constexpr Command<Id, Id, Call> requestOpenEliteBoss{"game.union.UnionCommand.requestOpenEliteBoss"};
// A servant hits. These two call when the request has ended, the third when he is back.
inline constexpr Command<Id, Id, Call> unionFight{"game.union.UnionCommand.unionFight"};
inline constexpr Command<Id, Id, Call> requestPlayEliteBoss{"game.union.UnionCommand.requestPlayEliteBoss"};
inline constexpr Key bigDialogView = "game.union.BigDialogView";  // asks before it:
inline constexpr Command<Id, Call> reliveServant{"game.union.UnionCommand.reliveServant"};
inline constexpr Command<Id, Id> requestFightRank{"game.union.UnionCommand.requestFightRank"};
inline constexpr Command<Id> requestFightInfo{"game.union.UnionCommand.requestFightInfo"};
inline constexpr Command<Id> requestEliteFightInfo{"game.union.UnionCommand.requestEliteFightInfo"};
inline constexpr Command<Id> requestEliteHurtinfo{"game.union.UnionCommand.requestEliteHurtinfo"};

// Each source registers what it holds.
void addCommands(Package& package);
void addJoining(Package& package);
void addHall(Package& package);
void addLogs(Package& package);
void addMembers(Package& package);
void addManagement(Package& package);
void addConstruction(Package& package);
void addCharge(Package& package);
void addWorks(Package& package);
void addWorksSite(Package& package);
void addBosses(Package& package);
void addBossFights(Package& package);

}  // namespace game::union_
