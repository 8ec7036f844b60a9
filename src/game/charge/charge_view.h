// The screen that sells gold, and tells what each level of the players' club allows.
#pragma once
#include "conf/conf.h"
#include "conf/vip.h"
#include "game/charge/charge.h"
#include "gameui/dialog.h"
#include "gameui/list.h"
#include "gameui/tabs.h"
#include "platform/payment.h"

namespace game::charge {

class ChargeView : public Screen {
public:
    ChargeView();

private:
    void refill();
    void showProgress() const;
    void scrollToOwnLevel() const;

    ChargeProxy& proxy_ = proxy<ChargeProxy>();
    List<wire::Srshop> packages_;
    List<row::Vip> privileges_;
    TabFM tabs_;
    OrderPoll poll_;
};

}  // namespace game::charge
