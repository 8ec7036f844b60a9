// Private talks: the partners above, the messages of one of them below.
#pragma once
#include <deque>
#include "game/friend/friend.h"
#include "gameui/dialog.h"
#include "gameui/list.h"
#include "gameui/parts/filtered_input.h"

namespace game::friend_ {

class PChatView : public Dialog {
public:
    PChatView();

private:
    static constexpr std::size_t usualMost = 100;  // rows: they are as high as their words, so none serves another
    void fillPartner(const Node& box, const Relative& partner) const;
    void upPartners();
    void select(Id uid);
    void clearLog();
    void upLog();
    void addRows(const std::vector<wire::Ssllist>& messages);

    void addEmotions();
    void touchFace(const ControlEvent& event);

    FriendProxy& proxy_ = proxy<FriendProxy>();
    List<Relative> partners_;
    const engine::List log_ = at("chatBox/list_0").as<engine::List>();
    const FilteredInput input_;
    const Node faceTip_ = at("ebox/tip");

    Id partner_ = 0;                // his uid
    std::deque<Id> drawn_{};        // the messages: each gets its row once
    std::size_t most_ = usualMost;  // more once he has pulled for older ones
    bool isPulled_ = false;         // he has, and they are not here yet
    engine::Alarm holding_{};       // a face
};

}  // namespace game::friend_
