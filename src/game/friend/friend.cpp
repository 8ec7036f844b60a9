/*
 * Answers questions about relatives and talks from the lists the server keeps filled, and sends
 * the requests that change them. Screens are not called about changes: replies and bindings fire
 * the proxy's signals, and the listeners read the lists again. Two filters lie over the server's
 * data, the chat's blacklist and the local set `removed`, which hides deleted talks until they are
 * opened again or the partner writes.
 */
#include "game/friend/friend.h"
#include <algorithm>
#include <tuple>
#include "cs/friends.h"
#include "game/chat/chat.h"
#include "game/friend/friend_views.h"
#include "game/friend/pchat_view.h"
#include "gameui/keys.h"

namespace game::friend_ {

static bool isBlocked(Id uid) { return proxy<chat::ChatProxy>().getUserIsInBlackList(uid); }

// Null if nobody in the list has this uid, which chatTargetList() relies on.
const Relative* FriendProxy::getFriendById(Id uid) const { return findBy(sc::friends().qjlist, &Relative::uid, uid); }

// Sorts a copy, so that the server's list keeps its order.
std::vector<Relative> FriendProxy::mergeRelativeList() const {
    auto list = sc::friends().qjlist;
    // Everything sorts downwards, and a later value counts only when all earlier ones are equal.
    // An unread message puts a relative with goodwill 10 before one with 900, and three marriages
    // with goodwill 50 come before one with 900. Complete ties stay in the server's order.
    std::ranges::stable_sort(list, std::greater(), [this](const Relative& one) {
        return std::tuple(getIsNewChatWithUid(one.uid), one.tip, one.num2, one.num, one.vip, one.level);
    });
    return list;
}

// Keeps the order of the talks, not that of the relatives. A partner who is no longer in the list
// of relatives is left out.
std::vector<Relative> FriendProxy::chatTargetList() const {
    std::vector<Relative> partners;
    for (const auto& talk : sc::friends().fllist)
        if (const auto* relative = getFriendById(talk.id);
            relative && !isBlocked(talk.id) && !removed.contains(talk.id))
            partners.push_back(*relative);
    return partners;
}

// A blocked writer never counts as new, so he neither rises in the list nor gets a red dot.
bool FriendProxy::getIsNewChatWithUid(Id uid) const {
    return findBy(sc::friends().sltip, &wire::Ssltip::fuid, uid) && !isBlocked(uid);
}

bool FriendProxy::hasUnread() const {
    return std::ranges::any_of(sc::friends().sltip, [](const wire::Ssltip& talk) { return !isBlocked(talk.fuid); });
}

// A blocked partner is turned away before anything is sent. Otherwise the window opens only with
// the reply.
static void openTalk(Id uid) {
    if (isBlocked(uid)) return tip(lang("friends.chat.heIsInBlackList"));
    const auto open = [uid] {
        // Without this a talk deleted earlier would stay out of chatTargetList() although it is
        // open.
        proxy<FriendProxy>().removed.erase(uid);
        showPChatView();
        // Has to precede the signal, whose listeners would otherwise still find the previous
        // partner.
        proxy<FriendProxy>().curChatUid = uid;
        proxy<FriendProxy>().upPchatTargetlistHd();
    };
    newCS(cs::friends::ffchat{.fuid = uid}).then(open).send();
}

static void write(Id uid, const std::string& text) {
    // Text of nothing but white space is refused. Anything else goes out untrimmed, so " hi "
    // keeps its spaces.
    if (text.find_first_not_of(" \t\n\v\f\r") == text.npos) return tip(lang("friends.chat.inputNotEmpty"));
    const auto sent = [] {
        // The input is cleared only after the reply, so a message that was not accepted is still
        // there to be sent again.
        proxy<FriendProxy>().resetInput();
        proxy<FriendProxy>().upPchatLogHd();
    };
    newCS(cs::friends::fschat{.msg = text, .fuid = uid}).then(sent).send();
}

static void addTalks(Package& package) {
    const auto upTalks = tells(&FriendProxy::upPchatTargetlistHd);
    package.view<PChatView>(pChatView, showPChatView);
    package.command(getPchatList, openTalk);
    package.command(freshPChatLog, [](Id uid) { newCS(cs::friends::frchat{.fuid = uid}).poll(); });
    package.command(sendChatMsg, write);
    package.command(delChatTarget, [=](Id uid) {
        // Noted before `upTalks` fires, so the talk is gone from the redrawn list even if `fllist`
        // still contains it.
        const auto remove = [uid] { proxy<FriendProxy>().removed.insert(uid); };
        newCS(cs::friends::fssub{.fuid = uid}).before(remove).then(upTalks).send();
    });
    package.command(getHistoryChatLog, [](Id uid, Id oldest) {
        newCS(cs::friends::fhistory{.fuid = uid, .id = oldest}).then([] { tip(lang("activity.sucget")); }).send();
    });
    package.bind(sc::friends().fllist, [=](const auto&) { upTalks(); });
    package.bind(sc::friends().sltip, [=](const auto& unread) {
        // A new message brings a deleted talk back. The erasing comes before the signal, so that
        // the same redraw shows it.
        for (const auto& talk : unread) proxy<FriendProxy>().removed.erase(talk.fuid);
        upTalks();
    });
}

// getQjList opens the screen only when the reply is there, so its rows start from the fresh list;
// showMainView opens it at once with what is known.
void init(Package& package) {
    addTalks(package);
    package.view<FriendView>(friendView, showMainView);
    package.view<ApplyListView>(applyListView, showApplyView);
    package.view<SearchView>(searchView, showSearchView);
    package.command(getQjList, [] { newCS(cs::friends::qjlist{}).then([] { showMainView(relativesTab); }).send(); });
    package.command(visitRelative,
                    [](Id uid, const auto& done) { newCS(cs::friends::qjvisit{.fuid = uid}).then(done).send(); });
}

}  // namespace game::friend_
