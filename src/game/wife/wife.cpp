#include "game/wife/wife.h"
#include "cs/wife.h"
#include "game/home/home.h"
#include "game/popups/popups.h"
#include "game/time/time.h"
#include "game/universe/universe.h"

namespace game::wife {

static WifeProxy& wives() { return proxy<WifeProxy>(); }

static void tellResidence(const wire::SC_Wife& state) {
    const bool hasWife = !state.wifeList.empty();
    home::setIsCan("wife", hasWife && state.jingLi.num > 0);
    if (hasWife) home::setIsShowYard(true);
}

static void tellOfWives(const std::vector<wire::WifeInfo>& list) {
    if (list.size() == 1 && proxy<universe::UniverseProxy>().first) proxy<popups::AwardProxy>().isFirstWifeGuide = true;
    wives().upWifeList();
}

static void addBindings(Package& package) {
    const auto& state = sc::wife();
    package.bind(state, [](const auto& section) {  // before all who are bound to a part of it
        wives().loadWifeList(section.wifeList);
        tellResidence(section);
        wives().updateHomeUI();
    });
    package.bind(state.wifeList, tellOfWives);
    package.bind(state.skin, [](const auto&) { wives().upWifeList(); });
    package.bind(state.weifen, [](const auto&) { wives().updateWifeOrder(); });
    package.bind(state.jingLi, [](const auto& vigour) { proxy<time::TimeProxy>().checkTime(vigour); });
    package.bind(state.win.baby.id, [](Id child) { wives().babyId = child; });
    package.bind(state.win.yjxo, [](const auto&) { wives().showYjXxoo(); });
}

void init(Package& package) {
    addBindings(package);
    package.command(getWifeCefengInfo,
                    [] { newCS(cs::wife::weifen{}).then([] { wives().updateCefengInfo(); }).send(); });
}

}  // namespace game::wife
