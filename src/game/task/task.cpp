/*
 * Keeps the state of the daily tasks and chests, and turns claims into requests. Each change of
 * sc::daily() passes through loadDaily, which compares it with the configured goals, and then the
 * red mark is set from the new count. The views read the result through getTaskById, inOrder and
 * isOpened.
 */
#include "game/task/task.h"
#include <tuple>
#include "conf/conf.h"
#include "conf/dailyTask.h"
#include "cs/daily.h"
#include "game/task/jumps.h"
#include "game/task/task_views.h"
#include "sornmvc/format.h"

namespace game::task {

void TaskProxy::loadDaily(const wire::SC_Daily& daily) {
    redNum_ = 0;
    for (const auto& chest : daily.rwds) {
        const auto* row = conf().dailyRwd.find(chest.id);
        // An id that the configuration does not know is neither stored nor counted; the same holds
        // for tasks below.
        if (!row) continue;
        opened_[chest.id] = chest.rwd != 0;
        // Adds 1 or 0: an unopened chest that needs 60 counts from a score of exactly 60.
        redNum_ += chest.rwd == 0 && daily.score >= row->need;
    }
    for (const auto& entry : daily.tasks) {
        const auto* row = conf().dailyTask.find(entry.id);
        if (!row) continue;
        const Task& task = tasks_[entry.id] = {entry.id, entry.num, entry.num >= row->num, entry.rwd != 0};
        redNum_ += task.isCanGet && !task.isGeted;
    }
}

Task TaskProxy::getTaskById(Id id) const {
    const auto found = tasks_.find(id);
    // A task the server has not named yet appears with no progress and unclaimed.
    return found == tasks_.end() ? Task{id} : found->second;
}

std::vector<Task> TaskProxy::inOrder() const {
    std::vector<Task> list;
    for (const auto& row : conf().dailyTask.rows()) list.push_back(getTaskById(row.id));
    // False sorts before true: a claimable task gives (false, false), an unfinished one (false,
    // true), a claimed one begins with true. Within a group the lower id leads.
    std::ranges::sort(list, {}, [](const Task& task) { return std::tuple(task.isGeted, !task.isCanGet, task.id); });
    return list;
}

std::string rewardLine(const std::vector<Reward>& rewards) {
    Texts gains;
    for (const Reward& reward : rewards) gains.push_back(thingOf(reward).name + "+" + toText(reward.count));
    return lang("task.rwd") + joined(gains, "、");
}

void init(Package& package) {
    package.view<TaskView>(taskView);
    addWayBack(package);
    package.view<RwdView>(rwdView, showRwd);
    package.command(getTask, [](Id id) { newCS(cs::daily::gettask{.id = id}).then(floatAwards).send(); });
    package.command(getRwd, [](Id chest) { newCS(cs::daily::getrwd{.id = chest}).then(floatAwards).send(); });
    package.bind(sc::daily(), [](const auto& daily) {
        auto& tasks = proxy<TaskProxy>();
        tasks.loadDaily(daily);
        mark(tasks.getRedNum(), "dailyTask");
    });
}

}  // namespace game::task
