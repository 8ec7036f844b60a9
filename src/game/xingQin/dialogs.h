// The menu of a relative, and the lists and results that it leads to.
#pragma once
#include "game/xingQin/xingQin.h"
#include "gameui/parts/person_picker.h"

namespace game::xingQin {

struct HudongView : Dialog {
    HudongView();
};

struct DoIntervieView : PanelUI {
    DoIntervieView(const std::string& text, Id index);
};

// His own children

struct ChildListView : PersonPicker {
    ChildListView();
};

struct RecallListView : PersonPicker {
    RecallListView();
};

struct XinQinSuccessView : PanelUI {
    explicit XinQinSuccessView(Visits list);
};

// Those of the relative

struct IntervieListView : PersonPicker {
    IntervieListView();
};

struct WifeListView : PersonPicker {
    WifeListView();
};

struct IntervieSuccView : Dialog {
    IntervieSuccView();
};

}  // namespace game::xingQin
