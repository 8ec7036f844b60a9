/*
 * Registers the exile screens and turns their commands into requests. Sending a servant, calling
 * one back and buying a seat each put a question first, and the request goes out from its
 * confirmation. Seats and prices are read from sc::banish() when they are needed, and each change
 * of the seat list hands the countdowns to the time proxy.
 */
#include "game/exile/exile.h"
#include "conf/conf.h"
#include "conf/hero.h"
#include "cs/fapei.h"
#include "game/bag/bag.h"
#include "game/exile/exile_views.h"
#include "game/guide/guide.h"
#include "game/time/time.h"
#include "gameui/keys.h"
#include "gameui/parts/rules.h"
#include "gameui/parts/seat_hall.h"

namespace game::exile {

std::optional<std::int64_t> ExileProxy::getNeedCash() {
    // Looks up the seat after the last one owned: with 3 seats, the price of number 4.
    return seatPrice(sc::banish().deskCashList, sc::banish().base.desk + 1);
}

static void buySeat() {
    bag::thingSure(bag::gold, lang("exile.addSeatsMsg"), ExileProxy::getNeedCash,
                   [] { newCS(cs::fapei::addDesk{}).then([] { tip(lang("exile.exileAddSeats", 1)); }).send(); });
}

static void sendAway(const Journey& journey) {
    confirm("exile.exileServantConfirm", {conf().hero[journey.servant].name}, [journey] {
        newCS(cs::fapei::banish{.hid = journey.servant, .did = journey.seat}).then(journey.begun).send();
    });
}

static void callBack(Id number) {
    constexpr std::int64_t goldADay = 100;
    // Worked out anew at each call, because the journey goes on while the question is open. An
    // empty result means that nobody has this seat.
    const auto price = [number]() -> std::optional<std::int64_t> {
        const auto* seat = findById(sc::banish().list, number);
        if (!seat) return std::nullopt;
        return recallPrice(proxy<time::TimeProxy>().getLong(seat->cd.next), goldADay);
    };
    if (!price()) return;
    const auto send = [=] {
        // Asked again on confirmation: if the price has fallen to 0 by then, type 0 is sent
        // instead of 1, and a seat that has been vacated sends nothing.
        if (const auto now = price()) newCS(cs::fapei::recall{.type = now > 0 ? 1 : 0, .did = number}).send();
    };
    if (price() > 0) bag::thingSure(bag::gold, lang("exile.recallPay"), price, send);
    else confirm("exile.sureCbServant", send);
}

void init(Package& package) {
    package.view<ExileView>(exileView, showExileView);
    package.view<ExileServantChooseView>(exileServantChooseView, showExileServantChooseView);
    package.command(getExileInfo,
                    [] { newCS(cs::fapei::info{}).then(showExileView).then(guide::hideNewFuncGuide).send(); });
    package.command(banish, sendAway);
    package.command(recall, callBack);
    package.command(plusSeats, buySeat);
    package.bind(sc::banish().list, [](const auto& seats) {
        for (const auto& seat : seats) proxy<time::TimeProxy>().checkTime(seat.cd);
    });
}

}  // namespace game::exile
