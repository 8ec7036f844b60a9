// The tasks that bring dice, and what the chests of the board hold.
#include <algorithm>
#include "cs/huodong.h"
#include "game/draws/games.h"
#include "gameui/list.h"
#include "gameui/parts/part.h"
#include "gameui/parts/rules.h"
#include "sc/events.h"
#include "sornmvc/format.h"

namespace game::draws {

using Task = wire::Ssdxbtouzi;

// Shows the tasks that earn dice and previews what a chest of the board holds. Both dialogs read
// the event's config in the server's state, and claiming a task or a chest sends its id and floats
// the awards once the answer is in. The chest claim has no button here: the board's milestones
// call getXbRwd.
static void showTask(const Node& box, const Task& task) {
    box.at("name").text(task.msg);
    box.at("count").text("×" + toText(task.items.count));
    box.at("rate").text("(" + doneOf(task.has, task.max) + ")").colour(task.has < task.max ? "blood" : "pine");
    const Claim state = reportedClaim(task.isGet);
    // At most one of these three shows; a state other than ready, claimed or locked shows none.
    box.at("getBt").visible(state == Claim::ready);
    box.at("jxImg").visible(state == Claim::claimed);
    box.at("btntxt").visible(state == Claim::locked);
}

// Runs before the dialog exists, as the argument of its base, so it may use nothing of the view.
// An id without a chest gives an empty spec.
static RewardDialogSpec previewOf(Id id) {
    const auto* chest = findById(sc::xbhuodong().xunbao.cfg.rwd, id);
    if (!chest) return {};
    return {.text = lang("activity.xbrwd", chest->need),
            .rewards = rewards(chest->items),
            .grid = {.glows = true, .fill = true},
            .grow = 1};
}

namespace {
class ActTaskView : public Dialog {
public:
    ActTaskView() : Dialog("activity.actTaskView") {
        tasks_.on("claim", [](const Task& task) { getXbTask(task.id); });
        draws([this] { refill(); });
    }

private:
    void refill() {
        // A copy, since sorting must not reorder the state itself.
        auto tasks = sc::xbhuodong().xunbao.cfg.touzi;
        // Orders by claim state first and by id within it: of two tasks in the same state, 3 comes
        // before 7. The id also keeps the order steady from one redraw to the next.
        std::ranges::sort(tasks, {},
                          [](const Task& task) { return std::pair(claimOrder(reportedClaim(task.isGet)), task.id); });
        showOrEmpty(tasks_, std::move(tasks));
    }

    List<Task> tasks_{*this, "listView", "activity/actTaskItem", showTask};
};

struct ActTaskRwdView : RewardDialog {
    explicit ActTaskRwdView(Id chest) : RewardDialog(previewOf(chest)) {}
};
}  // namespace

static void claim(const cs::Action& action) { newCS(action).then(floatAwards).send(); }

void addDiceTasks(Package& package) {
    package.view<ActTaskView>(actTaskView);
    package.view<ActTaskRwdView>(actTaskRwdView, showRwd);
    package.command(getXbTask, [](Id task) { claim(cs::huodong::hd293Task{.id = task}); });
    package.command(getXbRwd, [](Id chest) { claim(cs::huodong::hd293Rwd{.id = chest}); });
}

}  // namespace game::draws
