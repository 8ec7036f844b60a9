// What there is to do today. Each task that is claimed adds to a score, and the score opens five chests.
#pragma once
#include "gameui/things.h"
#include "sc/welfare.h"
#include "sornmvc/package.h"

namespace game::task {

inline constexpr View<> taskView{"game.task.TaskView"};
inline constexpr View<Id> rwdView{"game.task.RwdView"};  // what a chest holds

inline constexpr Command<Id> getTask{"game.task.TaskCommand.getTask"};  // claims the reward of a task
inline constexpr Command<Id> getRwd{"game.task.TaskCommand.getRwd"};    // opens a chest
inline constexpr Command<Id> showRwd{"game.task.TaskCommand.showRwd"};

struct Task {
    Id id = 0;
    std::int64_t curNum = 0;
    bool isCanGet = false;  // it is done, whether claimed or not
    bool isGeted = false;
};

/// The score is sc::daily().score. Tasks and chests that a reply does not name stay as they were.
class TaskProxy : public Proxy {
public:
    void loadDaily(const wire::SC_Daily& daily);
    int getRedNum() const { return redNum_; }  // tasks and chests to claim
    Task getTaskById(Id id) const;
    std::vector<Task> inOrder() const;  // what can be claimed first, what has been claimed last
    bool isOpened(Id chest) const { return opened_.contains(chest) && opened_.at(chest); }

private:
    std::map<Id, Task> tasks_;
    std::map<Id, bool> opened_;
    int redNum_ = 0;
};

std::string rewardLine(const std::vector<Reward>& rewards);  // 奖励：活跃度+10、政绩+10

void init(Package& package);

}  // namespace game::task
