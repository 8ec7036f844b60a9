/*
 * Registers the construction and shop dialogs and turns their orders into requests. The shop opens
 * only after its list has been answered; construction and purchases show their awards when the
 * answer comes.
 */
#include "game/unionConstruction/unionConstruction.h"
#include "cs/club.h"
#include "game/unionConstruction/unionConstruction_views.h"
#include "gameui/keys.h"

namespace game::unionConstruction {

void init(Package& package) {
    package.view<UnionConstructionView>(unionConstructionView);
    package.view<UnionConvertView>(unionConvertView);
    package.command(dayGongXian, [](Id work, const auto& ended) {
        newCS(cs::club::dayGongXian{.dcid = work}).then(floatAwards).end(ended).send();
    });
    package.command(requestShopList, [] { newCS(cs::club::shopList{}).then(unionConvertView).send(); });
    package.command(buyGoods, [](Id goods) { newCS(cs::club::shopBuy{.id = goods}).then(floatAwards).send(); });
}

}  // namespace game::unionConstruction
