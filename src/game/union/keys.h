// The keys by which the union's own screens reach each other and the server.
#pragma once
#include "game/union/rules.h"
#include "wire/request.h"

namespace game::union_ {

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

// ---- its logs

inline constexpr View<Id> moreView{"game.union.MoreView"};  // the strip with the newest entry of a log
inline constexpr View<Id> unionMessageView{"game.union.UnionMessageView"};

// ---- members and management

inline constexpr View<wire::membersInfo> changePositionView{"game.union.ChangePositionView"};
/// The second until which the member has to stay, the question, and what "yes" does.
inline constexpr View<Id, std::string, Call> unionExitView{"game.union.UnionExitView"};
inline constexpr View<> unionApplyListView{"game.union.UnionApplyListView"};
inline constexpr View<> transferView{"game.union.TransferView"};
inline constexpr View<std::string, Id> unionConfirm{"game.union.UnionConfirm"};  // "dismiss", or "trans" and the heir
inline constexpr View<> unionInfoModification{"game.union.UnionInfoModification"};
inline constexpr View<> unionRename{"game.union.UnionRename"};

inline constexpr Command<> exitUnion{"game.union.UnionCommand.exitUnion"};
inline constexpr Command<std::string> dismissUnion{"game.union.UnionCommand.dismissUnion"};  // with the password
inline constexpr Command<Id, bool> joinResult{"game.union.UnionCommand.joinResult"};         // true accepts him
inline constexpr Command<Id> reject{"game.union.UnionCommand.reject"};                       // 0: all applicants
inline constexpr Command<Id> allowRandomJoin{"game.union.UnionCommand.allowRandomJoin"};
inline constexpr Command<wire::membersInfo> showChangePositionView{"game.union.UnionCommand.showChangePositionView"};
inline constexpr Command<wire::membersInfo, Id> changePosition{"game.union.UnionCommand.changePosition"};
inline constexpr Command<> showTransferView{"game.union.UnionCommand.showTransferView"};
inline constexpr Command<std::string, Id> transWang{"game.union.UnionCommand.transWang"};  // password and heir
inline constexpr Command<std::string> modifyPwd{"game.union.UnionCommand.modifyPwd"};
inline constexpr Command<Details> saveUnionInfo{"game.union.UnionCommand.saveUnionInfo"};

// Each source registers what it holds.
void addCommands(Package& package);
void addJoining(Package& package);
void addLogs(Package& package);
void addMembers(Package& package);
void addManagement(Package& package);

}  // namespace game::union_
