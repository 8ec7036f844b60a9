// What there is to build today, and the shop.
#pragma once
#include "conf/conf.h"
#include "conf/union.h"
#include "game/union/union.h"
#include "game/unionConstruction/unionConstruction.h"
#include "gameui/dialog.h"
#include "gameui/list.h"
#include "gameui/parts/offers.h"

namespace game::unionConstruction {

// Both dialogs are declared here for the sake of the package that registers them.
class UnionConstructionView : public Dialog {
public:
    UnionConstructionView();

private:
    void build(const row::Construction& work);
    // With nothing passed, nothing counts as spent. Being const, it changes what is displayed and
    // no member of the view.
    void showGold(Id spent = 0) const;

    List<row::Construction> works_;
};

class UnionConvertView : public Dialog {
public:
    UnionConvertView();

private:
    void showContribution() const;

    Offers offers_;
};

}  // namespace game::unionConstruction
