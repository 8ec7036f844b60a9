// The current task: what to do, how far it is, and what it pays.
#pragma once
#include "gameui/dialog.h"

namespace game::mainTask {

class MainTaskDetailView : public Dialog {
public:
    MainTaskDetailView();
    void enterStage() override { PanelUI::enterStage(); }  // at once: the tutorial points at its buttons

private:
    void refreshView();
    void go();
};

}  // namespace game::mainTask
