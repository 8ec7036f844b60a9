/*
 * Runs the nunnery's commands: entering, buying a seat, sending a wife there and calling her back.
 * Each one sends a request, after a question where gold or a wife is at stake, and the screens
 * draw the outcome from sc::wife(). Prices are worked out from that state whenever they are
 * needed, not stored.
 */
#include "game/nun/nun.h"
#include "conf/conf.h"
#include "conf/wife.h"
#include "cs/wife.h"
#include "game/bag/bag.h"
#include "game/guide/guide.h"
#include "game/nun/nun_views.h"
#include "game/time/time.h"
#include "gameui/keys.h"
#include "gameui/parts/rules.h"
#include "gameui/parts/seat_hall.h"

namespace game::nun {

// The price is that of the seat after those owned: with 3 seats, the list is asked for the fourth.
std::optional<std::int64_t> NunProxy::getNeedCash() {
    return seatPrice(sc::wife().deskCashList, sc::wife().banishDesk.desk + 1);
}

static void enter() {
    nunView.show();
    guide::hideNewFuncGuide();
}

static void buySeat() {
    bag::thingSure(bag::gold, lang("nun.addSeats"), NunProxy::getNeedCash,
                   [] { newCS(cs::wife::banishDesk{}).then([] { tip(lang("nun.exileAddSeats", 1)); }).send(); });
}

static void sendWife(const Stay& stay) {
    // The stay is copied, because the player may confirm long after the reference has gone. begun
    // runs on the server's answer, not on the tap.
    const auto send = [stay] { newCS(cs::wife::banish{.wid = stay.wife, .did = stay.seat}).then(stay.begun).send(); };
    popup(lang("nun.nunSure", conf().wife[stay.wife].wname), sureOrCancel(send));
}

static void recallWife(Id number) {
    constexpr std::int64_t goldADay = 10;
    constexpr Id afterTerm = 0, forGold = 1;
    // Worked out anew at each call, as the term runs on while the question is open. A seat no
    // longer in the list has no price, and then the recall ends without a request.
    const auto price = [number]() -> std::optional<std::int64_t> {
        const auto* seat = findById(sc::wife().banishList, number);
        if (!seat) return std::nullopt;
        return recallPrice(seat->cd.next - proxy<time::TimeProxy>().getTime(), goldADay);
    };
    if (!price()) return;
    // The type is chosen when the request goes out: if the term ends while the player hesitates,
    // it is sent as afterTerm. An empty price also compares as not above 0.
    const auto send = [=] { newCS(cs::wife::recall{.type = price() > 0 ? forGold : afterTerm, .did = number}).send(); };
    if (price() > 0) bag::thingSure(bag::gold, lang("nun.recallPay"), price, send);
    else send();
}

void init(Package& package) {
    package.view<NunView>(nunView);
    package.view<NunChooseView>(nunChooseView, showNunChooseView);
    package.command(showNunView, [] { newCS(cs::wife::calmyuan{}).then(enter).send(); });
    package.command(plusSeats, buySeat);
    package.command(exileWife, sendWife);
    package.command(recall, recallWife);

    package.bind(sc::wife().banishList, [](const auto& seats) {
        for (const auto& seat : seats) proxy<time::TimeProxy>().checkTime(seat.cd);
    });
}

}  // namespace game::nun
