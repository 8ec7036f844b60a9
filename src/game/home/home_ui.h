// The scene of the residence: its buildings, in the look that the player has chosen.
#pragma once
#include "gameui/dialog.h"
#include "gameui/world.h"

namespace game::home {

/// Its buildings raise the events of the screen: "huaan", "sy", "look", "backyard", "school".
class HomeUI {
public:
    HomeUI(PanelUI& screen, const Node& place);

    void showDlgUI(std::string_view building, bool isShown) const;  // "huaan", "shiye", "laoshi", "xunfang", "yard"
    void showOpen(Id building, bool isOpen) const;                  // the sign of a closed one is grey
    void showYard(bool isShown) const;                              // the gate to the inner court
    void setRLNode(const Node& left, const Node& right) { world_->setRLNode(left, right); }

private:
    std::optional<LineWorld> world_{};
    Node near_{}, main_{};  // the front layer, and the one with the gates
};

}  // namespace game::home
