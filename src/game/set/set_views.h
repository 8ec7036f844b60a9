// The settings, and the dialog for gift codes.
#pragma once
#include "game/set/set.h"
#include "gameui/dialog.h"

namespace game::set {

class SetView : public PanelUI {
public:
    SetView();

private:
    void fillTexts() const;
    void fillChoices() const;
    void fillSecret() const;
};

class CdkeyView : public Dialog {
public:
    CdkeyView();
};

}  // namespace game::set
