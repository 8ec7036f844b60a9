// The scene of the residence: its buildings, in the look that the player has chosen.
#pragma once
#include "gameui/dialog.h"
#include "gameui/world.h"

namespace game::home {

struct Skin;

/// Its buildings raise the events of the screen: "huaan", "sy", "look", "backyard", "school".
class HomeUI {
public:
    /// The arrows lead to the next part of the scene.
    HomeUI(PanelUI& screen, const Node& place, const Node& left, const Node& right);

    void build();  // anew if he lives in another look by now, as when a lent one has run out
    void showDlgUI(std::string_view building, bool isShown) const;  // "huaan", "shiye", "laoshi", "xunfang", "yard"
    void showOpen(Id building, bool isOpen) const;                  // the sign of a closed one is grey
    void showYard(bool isShown) const;                              // the gate to the inner court

private:
    void addBubbles() const;

    PanelUI& screen_;
    const Node place_, left_, right_;
    const Skin* skin_ = nullptr;  // in which it stands
    std::optional<LineWorld> world_{};
    Node near_{}, main_{};  // the front layer, and the one with the gates
};

}  // namespace game::home
