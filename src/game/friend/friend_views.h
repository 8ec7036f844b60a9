// The list of relatives with the blacklist beside it, and the two popups that hold nothing of the server's.
#pragma once
#include "game/friend/friend.h"
#include "gameui/dialog.h"
#include "gameui/list.h"
#include "gameui/tabs.h"

namespace game::friend_ {

class FriendView : public Screen {
public:
    explicit FriendView(Id tab);

private:
    void refill();
    void fillRelative(const Node& box, const Relative& relative) const;
    void offerOneKey() const;
    void visit(Id uid);
    void visitAll();
    Node boxOf(Id uid) const;
    void floatGains(const std::vector<Id>& visited);

    FriendProxy& proxy_ = proxy<FriendProxy>();
    TabFM tabs_{};
    List<Relative> relatives_;
    List<wire::FuserData> blocked_;
};

class ApplyListView : public Dialog {
public:
    ApplyListView();

private:
    struct Caller {
        Id sex = 0, face = 0;
    };
    List<Caller> list_;
};

struct SearchView : Dialog {
    SearchView() : Dialog("friends.seachFriendNode", "closeEvent") {}
};

}  // namespace game::friend_
