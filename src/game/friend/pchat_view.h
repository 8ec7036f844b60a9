// Private talks: the partners above, the messages of one of them below.
#pragma once
#include "game/friend/friend.h"
#include "gameui/dialog.h"
#include "gameui/list.h"
#include "gameui/parts/filtered_input.h"

namespace game::friend_ {

class PChatView : public Dialog {
public:
    PChatView();

private:
    void fillPartner(const Node& box, const Relative& partner) const;
    void upPartners();
    void select(Id uid);
    void clearLog();
    void upLog();

    void addEmotions();
    void touchFace(const ControlEvent& event);

    FriendProxy& proxy_ = proxy<FriendProxy>();
    List<Relative> partners_;
    const engine::List log_ = at("chatBox/list_0").as<engine::List>();
    const FilteredInput input_;
    const Node faceTip_ = at("ebox/tip");

    Id partner_ = 0;  // his uid
    struct Range {
        Id oldest, newest;
    };
    std::optional<Range> drawn_{};  // each message gets its row once
    engine::Alarm holding_{};       // a face
};

}  // namespace game::friend_
