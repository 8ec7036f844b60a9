#include "game/servant/servant.h"

namespace game::servant {

void init(Package& package) {
    auto& store = proxy<ServantProxy>();
    package.bind(sc::hero().heroList, [&store](const auto& list) {
        store.loadServantList(list);
        store.upServantList();
    });
    package.bind(sc::hero().skin, [&store](const auto&) {
        store.loadServantDress();
        store.upSkinList();
        store.refreshServant();
    });
}

}  // namespace game::servant
