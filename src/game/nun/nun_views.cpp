/*
 * Shows the nunnery's seats and the list of wives who may be sent to one. SeatHall and
 * PersonPicker do the drawing; the functions here feed them from sc::wife() and WifeProxy and pass
 * taps on to the nun commands. Choosing for an empty seat opens NunChooseView with the seat's
 * number, and that number travels with each row into exileWife.
 */
#include "game/nun/nun_views.h"
#include "game/wife/wife.h"
#include "gameui/dress.h"
#include "gameui/rich_text.h"

namespace game::nun {

static wife::WifeProxy& wives() { return proxy<wife::WifeProxy>(); }

// A seat with no record and one whose wid is 0 both come out as an empty Seat, so callers need no
// check of their own.
static Seat seatAt(int number) {
    const auto* seat = findById(sc::wife().banishList, number);
    return seat && seat->wid > 0 ? Seat{seat->wid, seat->cd.next} : Seat{};
}

static void drawWife(const Node& seat, int number) {
    const auto* wife = wives().getWifeById(seatAt(number).who);
    const Node figure = seat.at("taken/Panel_1/roleImg").visible(wife != nullptr);
    // On an empty seat the figure is hidden and the name blanked, so nothing of an earlier wife
    // remains when the box is drawn again.
    if (wife) setWifeImg(figure, wife->id, wife->dress());
    feel(figure, "sorry");
    seat.at("taken/name").text(wife ? wife->wname : "");
}

// Running and finished terms share the recall command, since recallWife itself decides between a
// price and a free return. Numbers of seats and prices are given as functions, so the hall can ask
// again after a purchase.
NunView::NunView()
    : Screen("nun.nunMain"),
      hall_(*this, {.seat = "nun/nunItem",
                    .owned = [] { return sc::wife().banishDesk.desk; },
                    .at = seatAt,
                    .draw = drawWife,
                    .header = [](int taken, int owned) { return lang("child.now", taken, owned); },
                    .price = NunProxy::getNeedCash,
                    .buy = [](const Price&) { plusSeats(); },
                    .choose = showNunChooseView,
                    .running = recall,
                    .finished = recall,
                    .time = {.over = lang("exile.freeCallB"), .form = TimeForm::twoUnits}}) {
    createRichText(at("node/introNode"), formatRichText(lang("nun.ruleInfo"), 22, {77, 77, 77})).spacing(8, -2);
}

static std::vector<PersonRow> candidates(Id seat) {
    std::vector<PersonRow> rows;
    for (const auto& wife : wives().getUnBanishList()) {
        // Takes the id by value, not the loop's wife, because the button is pressed after the loop
        // has ended. close is handed on as begun, so the picker stays open until the server has
        // answered, and also if the player cancels.
        const auto send = [seat, id = wife.id](const Call& close) {
            exileWife({.seat = seat, .wife = id, .begun = close});
        };
        rows.push_back({.id = wife.id,
                        .face = wifeFace(wife.id),
                        .name = wife.wname,
                        .lines = {{lang("nun.love"), toText(wife.love)}, {lang("nun.flower"), toText(wife.flower)}},
                        .buttons = {{.text = lang("nun.btnNun"), .run = send, .red = true}}});
    }
    return rows;
}

// The rows are given as a function bound to this seat, so a redraw can list the wives still at
// home.
NunChooseView::NunChooseView(Id seat)
    : PersonPicker({.layout = "nun.nunList", .rows = [seat] { return candidates(seat); }}) {
    draws([this] {
        at("header").text(lang("nun.nunLongTime", sc::wife().days.day));
        at("txt1_0").text(lang("nun.wifeLeftNum", wives().getUnBanishList().size()));
    });
}

}  // namespace game::nun
