// The screen of the daily tasks, and the look into one of its chests.
#pragma once
#include "game/task/task.h"
#include "gameui/list.h"
#include "gameui/parts/milestones.h"
#include "gameui/parts/reward_dialog.h"

namespace game::task {

/// The rows stay as they were when it opened, but for those that are claimed.
class TaskView : public Screen {
public:
    TaskView();

private:
    void refill();

    TaskProxy& proxy_ = proxy<TaskProxy>();
    List<Task> list_;
    Milestones chests_;
};

struct RwdView : RewardDialog {
    explicit RwdView(Id chest);
};

}  // namespace game::task
