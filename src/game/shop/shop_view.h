// The shop's screen: a tab for single items, and one for gift packs while there are any.
#pragma once
#include "gameui/dialog.h"
#include "gameui/parts/offers.h"
#include "gameui/tabs.h"

namespace game::shop {

class ShopView : public Screen {
public:
    explicit ShopView(Id tab);

private:
    void showBanner(int tab) const;
    void showGifts() const;

    Offers singles_;
    TabFM tabs_;
};

}  // namespace game::shop
