// The advisor's dialog: the pending affair, or the time until the next one.
#pragma once
#include "game/shiye/shiye.h"
#include "gameui/dialog.h"

namespace game::shiye {

class ShiyeView : public Dialog {
public:
    ShiyeView();

private:
    void draw();
    void showMerit() const;
    void doAction(Id choice);

    const Node affair_ = at("gResImage"), none_ = at("gNoevent");
    Affair shown_{};
};

}  // namespace game::shiye
