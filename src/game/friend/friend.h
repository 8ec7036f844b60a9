// The player's relatives by marriage, and private talks with them.
#pragma once
#include <set>
#include "sc/chat.h"
#include "sornmvc/package.h"

namespace game::friend_ {

inline constexpr Id relativesTab = 1, blacklistTab = 2;
inline constexpr View<Id> friendView{"game.friend.FriendView"};
inline constexpr View<> applyListView{"game.friend.ApplyListView"};
inline constexpr View<> searchView{"game.friend.SearchView"};
inline constexpr View<> pChatView{"game.friend.PChatView"};

inline constexpr Command<> getQjList{"game.friend.FriendCommand.getQjList"};  // and opens it
inline constexpr Command<Id> showMainView{"game.friend.FriendCommand.showMainView"};
inline constexpr Command<> showApplyView{"game.friend.FriendCommand.showApplyView"};
inline constexpr Command<> showSearchView{"game.friend.FriendCommand.showSearchView"};
inline constexpr Command<> showPChatView{"game.friend.FriendCommand.showPChatView"};
/// Visits the relative with this uid, with 0 all of them, and calls when that has been granted.
inline constexpr Command<Id, std::function<void()>> visitRelative{"game.friend.FriendCommand.visitRelative"};

// Private talks, by the partner's uid
inline constexpr Command<Id> getPchatList{"game.friend.FriendCommand.getPchatList"};  // opens one
inline constexpr Command<Id> freshPChatLog{"game.friend.FriendCommand.freshPChatLog"};
inline constexpr Command<Id, std::string> sendChatMsg{"game.friend.FriendCommand.sendChatMsg"};
inline constexpr Command<Id> delChatTarget{"game.friend.FriendCommand.delChatTarget"};
inline constexpr Command<Id, Id> getHistoryChatLog{"game.friend.FriendCommand.getHistoryChatLog"};  // before a message

/// `num` is the goodwill, `num2` the number of marriages; `num3` 1: visited today; `tip`: a new one.
using Relative = wire::fUserqjlist;

/// The relatives are sc::friends().qjlist, the talks `fllist`. Here is what the client makes of them.
struct FriendProxy : Proxy {
    Signal<> upPchatTargetlistHd;       // the talks, or who waits for an answer
    Signal<> resetInput, upPchatLogHd;  // a message has been sent

    const Relative* getFriendById(Id uid) const;      // good until the next reply
    std::vector<Relative> mergeRelativeList() const;  // those who have written first, then new ones, then the closest
    std::vector<Relative> chatTargetList() const;     // with whom there is a talk, unless they are blocked
    bool getIsNewChatWithUid(Id uid) const;
    bool hasUnread() const;

    Id curChatUid = 0;       // the last partner
    std::set<Id> removed{};  // talks that a late answer may still bring, until somebody writes again
};

void init(Package& package);

}  // namespace game::friend_
