#include "game/mainTask/mainTask.h"
#include "conf/conf.h"
#include "gameui/switches.h"

namespace game::mainTask {

bool isOver() { return !conf().mainTask.find(sc::task().tmain.id) || proxy<GobalSwitchProxy>().isFinishMainTask(); }

void init(Package& package) {
    package.bind(sc::task().tmain, [](const auto&) { proxy<MainTaskProxy>().updateMainTask(); });
}

}  // namespace game::mainTask
