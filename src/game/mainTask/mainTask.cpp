#include "game/mainTask/mainTask.h"

namespace game::mainTask {

void init(Package& package) {
    package.bind(sc::task().tmain, [](const auto&) { proxy<MainTaskProxy>().updateMainTask(); });
}

}  // namespace game::mainTask
