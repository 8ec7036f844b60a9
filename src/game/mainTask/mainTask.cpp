/*
 * Tells whether a main task is left to show, and sends the claim for its reward.
 */
#include "game/mainTask/mainTask.h"
#include "conf/conf.h"
#include "conf/mainTask.h"
#include "cs/task.h"
#include "game/mainTask/detail_view.h"
#include "game/story/story.h"
#include "gameui/keys.h"
#include "gameui/switches.h"

namespace game::mainTask {

bool isOver() {
    const auto& task = sc::task().tmain;
    const bool isNamed = task.max > 0;  // the server has told of it
    // The find also protects callers: when this returns false, the tables do have a row for the
    // task's id.
    return !isNamed || !conf().mainTask.find(task.id) || proxy<GobalSwitchProxy>().isFinishMainTask();
}

void init(Package& package) {
    package.view<MainTaskDetailView>(mainTaskDetailView);
    package.command(recvMainTask,
                    [](Id id) { newCS(cs::task::taskdo{.id = id}).then(story::check).then(floatAwards).send(); });
}

}  // namespace game::mainTask
