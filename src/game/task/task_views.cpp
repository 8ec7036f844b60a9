/*
 * Shows the daily tasks as a list with the chests and the score above them. The order of the rows
 * is settled once, when the screen opens; each later draw only exchanges the state inside the
 * rows. Claims go out as commands, and a jump closes the screen if it succeeds.
 */
#include "game/task/task_views.h"
#include "conf/dailyTask.h"
#include "game/feast/feast.h"
#include "game/task/jumps.h"
#include "gameui/overseas.h"
#include "gameui/pictures.h"
#include "gameui/switches.h"
#include "sornmvc/format.h"

namespace game::task {

constexpr ArtPaths getDailyTaskIconUrl{"hint/duty/*.png"};  // daily task icon

static void fillRow(const Node& box, const Task& task) {
    const auto& row = conf().dailyTask[task.id];
    const Node bg = box.at("bg");
    bg.at("nameText").text(row.title);
    bg.at("taskImage").image(getDailyTaskIconUrl(task.id));
    bg.at("aimText").text(lang("task.target") + doneOf(task.curNum, row.num));
    bg.at("infoText").text(rewardLine(rewards(row.rwd)));

    // Exactly one of four shows: the claim button when the task is done, the stamp when it is
    // claimed, and otherwise the jump button or, with jumps switched off, a plain picture.
    const bool isOpen = !task.isCanGet && !task.isGeted, leads = proxy<GobalSwitchProxy>().isDailyTaskJump();
    bg.at("getBtn").visible(task.isCanGet && !task.isGeted);
    bg.at("jxBtn").visible(isOpen && leads);
    bg.at("jxImg").visible(isOpen && !leads);
    showStamp(bg.at("getedImg"), task.isGeted);
    bg.at("Image_15").visible(false);
    setTaskItem(box, task.id);
}

static std::vector<Milestone> chests() {
    std::vector<Milestone> list;
    for (const auto& row : conf().dailyRwd.rows()) {
        // Only says what an unopened chest would be. Having been opened outweighs it, so a chest
        // with enough score still shows as claimed.
        const Claim unopened = sc::daily().score >= row.need ? Claim::ready : Claim::locked;
        const bool isOpened = proxy<TaskProxy>().isOpened(row.id);
        list.push_back(
            {.id = row.id, .need = static_cast<double>(row.need), .state = isOpened ? Claim::claimed : unopened});
    }
    return list;
}

TaskView::TaskView()
    : Screen("task.missionView"),
      list_(*this, "ListView", "task/taskItem", fillRow),
      chests_(*this, "gBackBg/chests",
              {.boxes = chests,
               .value = [] { return sc::daily().score; },
               .knots = {{10, 12}, {30, 33.25}, {60, 54.5}, {60.001, 55.5}, {140, 98}, {140, 100}},
               .claim = getRwd,
               .look = showRwd}) {
    constexpr Id banquet = 7;
    auto tasks = proxy_.inOrder();
    // While the feast is shut its task could not be done, so it is left out. As refill works on
    // the rows already listed, it stays out until the screen is opened again.
    if (feast::isShut()) std::erase_if(tasks, [](const Task& task) { return task.id == banquet; });
    list_.show(std::move(tasks));
    list_.on("claim", [](const Task& task) { getTask(task.id); });
    list_.on("go", [](const Task& task) {
        // When the place is still closed to the player, jumpTo returns false and the tasks stay
        // open beneath the tip.
        if (jumpTo(conf().dailyTask[task.id])) taskView.hide();
    });
    // Registered after the list has been filled, because refill takes its rows from there.
    draws([this] { refill(); });
}

/// The tasks keep their places, under his finger.
void TaskView::refill() {
    auto tasks = list_.data();
    // Looked up by id in the old order: a task claimed in the second row gets its stamp there, and
    // sinks to the end only when inOrder is asked at the next opening.
    for (Task& task : tasks) task = proxy_.getTaskById(task.id);
    list_.show(std::move(tasks));
    at("gBackBg/plate/scoreText").text(toText(sc::daily().score));
}

RwdView::RwdView(Id chest)
    : RewardDialog({.text = lang("task.unlockCon", conf().dailyRwd[chest].need),
                    .rewards = rewards(conf().dailyRwd[chest].rwd),
                    .grid = {.glows = true, .fill = true, .counts = false},
                    .grow = 1}) {}

}  // namespace game::task
