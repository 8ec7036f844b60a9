// Where gold is bought: the packages on sale, and an order's road from the server to the channel and back.
#pragma once
#include <optional>
#include "sc/welfare.h"
#include "sornmvc/package.h"

namespace game::charge {

inline constexpr View<> chargeView{"game.charge.ChargeView"};

/// Takes a package's `rmb`, `diamond` and `dc`. The rest of the road is in platform/payment.h.
inline constexpr Command<Id, Id, Id> buyDiamond{"game.charge.ChargeCommand.buyDiamond"};

struct ChargeProxy : Proxy {
    Signal<> monthHd, yearHd;  // the server knows that a card has been paid

    std::vector<wire::Srshop> generalList;           // the packages of gold
    std::optional<wire::Srshop> moonthObj, yearObj;  // those of the cards
    std::optional<wire::Srorder> orderList;          // the last order that the server has made
    std::pair<std::string, Id> told;                 // the last one that was told of, and what he had bought by then
    engine::Alarm justAsked;                         // runs for a second after the question whether one is paid
    engine::Alarm justOrdered;                       // and this one until the channel's own window is there

    void loadChargeList(const std::vector<wire::Srshop>& packages);
};

void init(Package& package);

}  // namespace game::charge
