// Where a player makes up his role, and where a portrait gained is shown to him.
#pragma once
#include "game/guide/guide.h"
#include "gameui/dialog.h"
#include "gameui/list.h"
#include "gameui/tabs.h"

namespace game::guide {

class CreateRoleView : public PanelUI {
public:
    explicit CreateRoleView(Id mode);

private:
    void openSex(int sex);
    void pick(Id place);
    void refreshFaces();
    void fillFace(const Node& box, Id place) const;
    void showRole() const;
    void follow() const;  // the right column goes with the left one
    void upArrows() const;
    void submit() const;

    GuideProxy& proxy_ = proxy<GuideProxy>();
    const bool isChange_;
    const Node figure_ = at("box/surfacePanel"), name_ = at("box/Image_48/nameField");
    std::vector<Figure> faces_{};  // their places count from 1
    Id picked_ = 0;                // a place, also of the other sex
    List<Id> left_, right_;        // the odd places and the even ones
    TabFM sexes_{};
};

class ChangeRoleSuccessView : public PanelUI {
public:
    explicit ChangeRoleSuccessView(Id item);
};

}  // namespace game::guide
