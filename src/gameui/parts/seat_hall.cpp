/*
 * Draws a hall of seats that can be bought, taken and left. draw() creates the seats missing up to
 * the owned number, then refreshes each one and the texts and buttons around them. Seats are
 * numbered from 1 while seats_ and taken_ count from 0, and taken_ holds the last state so that
 * only changes fade. What a seat holds is asked from spec_.at whenever it is needed, also at a
 * tap.
 */
#include "gameui/parts/seat_hall.h"
#include <algorithm>
#include "gameui/build.h"
#include "gameui/effects.h"
#include "gameui/icons.h"
#include "gameui/parts/rules.h"
#include "gameui/twilight.h"
#include "sornmvc/find.h"

std::optional<std::int64_t> seatPrice(const std::vector<wire::BanishDeskCashList>& prices, Id seat) {
    if (const auto* listed = findById(prices, seat)) return listed->cash;
    if (prices.empty()) return std::nullopt;
    // A seat that is not listed costs as much as the last of the unbroken run from the lowest id:
    // with 1, 2, 3 and 7 listed, seat 5 has the price of 3.
    const auto* last = &*std::ranges::min_element(prices, {}, &wire::BanishDeskCashList::id);
    while (const auto* next = findById(prices, last->id + 1)) last = next;
    return last->cash;
}

SeatHall::SeatHall(const Site& site, SeatHallSpec spec)
    : site_(site), spec_(std::move(spec)), drawing_(site, [this] { draw(); }) {
    const Node buy = site.find("buyButton").onTap([this] {
        // Asked again at the tap, as the price may be gone since the last drawing.
        if (spec_.price()) spec_.buy(spec_.price);
    });
    repeatScale3(buy, 1.05f, 0.95f);
    if (spec_.all) site.find("allButton").onTap(spec_.all);
}

void SeatHall::draw() {
    constexpr int allFrom = 5;               // seats
    constexpr std::int64_t mostSeats = 300;  // whatever the server says
    const int before = static_cast<int>(seats_.size());
    const int owned = static_cast<int>(std::clamp<std::int64_t>(spec_.owned(), 0, mostSeats));
    // Seats are only ever added. If fewer are owned later, the loop below hides the surplus, and
    // they are used again when the number rises.
    for (int number = before + 1; number <= owned; ++number) add(number);
    // With a put function the caller places the seats, so the hall must not move them.
    if (owned > before && !spec_.put) arrange();

    int taken = 0;
    for (int number = 0; const Node& seat : seats_) {
        // The number is checked first, so a seat beyond the owned ones counts as free without
        // being asked for here.
        const bool isTaken = ++number <= owned && spec_.at(number).who != 0;
        seat.visible(number <= owned).find("free").visible(!isTaken);
        if (isTaken && spec_.draw) spec_.draw(seat, number);
        showTaken(number, number > before);
        countDown(seat.find("time"), timeOf(seat, number));
        taken += isTaken;
    }
    site_.find("seatsText").text(spec_.header ? spec_.header(taken, owned) : lang("book.currentSeats", taken, owned));
    // Without a price function the button is hidden; with one that gives no price it stays visible
    // but cannot be used.
    buttonClickEnabled(site_.find("buyButton").visible(bool(spec_.price)), spec_.price && spec_.price());
    site_.find("allButton").visible(spec_.all && owned >= allFrom);
    site_.find("fewText").visible(spec_.all && owned < allFrom);
}

/// Who sits down or leaves does so softly.
void SeatHall::showTaken(int number, bool isNew) {
    const Node taken = seats_[number - 1].find("taken");
    const bool isTaken = spec_.at(number).who != 0;
    taken_.resize(seats_.size());
    const bool wasTaken = taken_[number - 1];
    taken_[number - 1] = isTaken;
    // A new seat gets its state at once; only a change on a seat already shown fades.
    if (isNew) taken.visible(isTaken);
    else if (isTaken != wasTaken) isTaken ? showDark(taken) : hideDark(taken);
}

void SeatHall::add(int number) {
    Kept box = loadBox(spec_.seat);
    // The node is noted before the box is moved away to its new owner; seats_ goes on using it.
    const Node seat = seats_.emplace_back(*box);
    seat.find("button").onTap([this, number] { tap(number); });
    if (spec_.put) spec_.put(std::move(box), number);
    else site_.find("seats").as<Scroll>().content().add(std::move(box));
}

CountdownSpec SeatHall::timeOf(const Node& seat, int number) const {
    CountdownSpec time = spec_.time;
    // Asks by number each time, so a changed end or a seat that became free is noticed without a
    // new CountdownSpec.
    time.end = [this, number] {
        const Seat now = spec_.at(number);
        return now.who == 0 ? std::nullopt : std::optional(now.end);
    };
    time.look = [seat, isGreen = spec_.endsGreen](std::int64_t left) {
        seat.find("running").visible(left > 0);
        seat.find("done").visible(left == 0);
        if (isGreen) seat.find("time").colour(left == 0 ? "jade" : "gold");
    };
    return time;
}

/// From the upper edge down, as many to a line as fit.
void SeatHall::arrange() const {
    const auto area = site_.find("seats").as<Scroll>();
    const Size cell = seats_.front().size();
    const auto places = layoutBox({area.size().w, 0}, cell, seats_.size());
    // The upper edge of the first line. Each seat is shifted by height - top, so that edge meets
    // the top of the content: with cells 100 high, a first place at 50 and a height of 500, it
    // moves to 450. arrange() needs at least one seat, which draw() sees to.
    const float top = places.front().y + cell.h / 2, height = std::max(2 * top, area.size().h);
    area.contentSize({area.size().w, height});
    for (std::size_t i = 0; i < places.size(); ++i) seats_[i].place(places[i].x, places[i].y - top + height);
}

bool SeatHall::isOver(const Seat& seat) const {
    // Uses the extra of the countdown's spec, so that a tap and the shown time agree on when a
    // seat is done.
    return secondsLeft(seat.end, proxy<ServerClock>().second, spec_.time.extra) == 0;
}

void SeatHall::tap(int number) const {
    const Seat seat = spec_.at(number);
    // A free seat is checked first, since its end means nothing. An answer that was left out makes
    // the tap do nothing.
    const auto& answer = seat.who == 0 ? spec_.choose : isOver(seat) ? spec_.finished : spec_.running;
    if (answer) answer(number);
}
