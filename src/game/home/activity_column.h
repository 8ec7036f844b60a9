// The icons of the events in the residence. Where the server orders them, those past the twelfth wait in a drawer;
// else they are scrolled to.
#pragma once
#include "game/home/activity_icons.h"
#include "gameui/dialog.h"

namespace game::home {

/// Icons are called "act" and the id of their event, or the key of their group: "act287", "act22222".
class ActivityColumn {
public:
    explicit ActivityColumn(PanelUI& view);
    ActivityColumn(const ActivityColumn&) = delete;

private:
    void draw();
    void fill(const Scroll& area, const std::vector<ActivityIcon>& icons);
    void fillDrawer(const ActivityIcons& icons);
    void showBtnAct(bool isShown) const;
    void showMoreActivity();
    void pointFurther() const;
    void hideMoreActivity();

    const Scroll column_;
    const Node more_, underMore_, mask_, further_;  // layouts for the review may lack them
    const Node drawer_ = mask_.find("pnl_hidebg");
    const Scroll grid_ = drawer_.find("scrollView").as<Scroll>();
    std::optional<ActivityIcons> icons_{};  // as they are drawn
    bool isHideActivity_ = true;            // the drawer is closed
    engine::Alarm slide_{};
};

void autoOpenActivity();  // once a run, when the residence first stands

}  // namespace game::home
