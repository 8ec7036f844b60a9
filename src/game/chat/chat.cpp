#include "game/chat/chat.h"

namespace game::chat {

void init(Package& package) {
    package.bind(sc::chat().sev, [](const auto&) { proxy<ChatProxy>().upChat(); });
    package.bind(sc::chat().kuafu, [](const auto&) { proxy<ChatProxy>().upCrossChat(); });
}

}  // namespace game::chat
