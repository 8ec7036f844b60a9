// Where a player makes up his role, and where a portrait gained is shown to him.
#pragma once
#include "game/guide/guide.h"
#include "gameui/dialog.h"
#include "gameui/list.h"
#include "gameui/tabs.h"

namespace game::guide {

/// The figure, sex, name and buttons. How the faces are offered is left open.
class RoleForm : public PanelUI {
protected:
    explicit RoleForm(Id mode);
    void begin(std::function<void(int sex)> openSex);
    void present(Id place);  // the chosen role, whose face has this place

    GuideProxy& proxy_ = proxy<GuideProxy>();
    const bool isChange_;
    Id picked_ = 0;  // a place, from 1, also of the other sex

private:
    void showRole() const;
    void submit() const;

    const Node figure_ = at("box/surfacePanel"), name_ = at("box/Image_48/nameField");
    TabFM sexes_{};
};

class CreateRoleView : public RoleForm {
public:
    explicit CreateRoleView(Id mode);

private:
    void openSex(int sex);
    void pick(Id place);
    void refreshFaces();
    void fillFace(const Node& box, Id place) const;
    void follow() const;  // the right column goes with the left one
    void upArrows() const;

    std::vector<Figure> faces_{};
    List<Id> left_, right_;  // the odd places and the even ones
};

/// While a store reviews the game: a fixed panel of ordinary faces.
class PlainRoleView : public RoleForm {
public:
    explicit PlainRoleView(Id mode);

private:
    void openSex(int sex);
    void pick(Id job);

    std::vector<Node> heads_{};
    Node mark_{};
};

class ChangeRoleSuccessView : public PanelUI {
public:
    explicit ChangeRoleSuccessView(Id item);
};

}  // namespace game::guide
