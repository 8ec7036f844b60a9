// The looks of the residence: which he owns, which he lives in, and the weekly gift of some.
#pragma once
#include "conf/conf.h"
#include "gameui/dialog.h"
#include "gameui/tabs.h"

namespace game::home {

class HomeChooseView : public Screen {
public:
    HomeChooseView();

private:
    void addSkin(Id skin);
    void draw() const;
    void turn(int steps);
    void select(Id skin) const;
    void upMessage(Id skin) const;
    void showChest(bool isFull) const;

    const engine::List strip_ = at("listView").as<engine::List>();
    TabFM tabs_{};  // tab 1 is skin 0
};

}  // namespace game::home
