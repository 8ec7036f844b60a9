#include "game/sys/sys.h"
#include "start/http_net.h"

namespace game::sys {

void init(Package&) {
    auto& net = proxy<HttpNet>();
    net.listen(net.fail, [](const auto& repeat) { popup(lang("common.reconnect"), {{lang("common.sure"), repeat}}); });
}

}  // namespace game::sys
