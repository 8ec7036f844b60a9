// Seats that hold somebody for a time: the desks of the academy and the college, the nunnery, the carts of the exile.
//
//   SeatHall hall_{*this, {.owned = desks, .at = deskOf, .draw = drawStudent, .choose = showChooseView, …}};
//
// The screen's layout is `use common/seatHall scene=room/study.jpg title=… buy=… all=… few=…`, or has at any depth,
// each only if it is wanted: the scroll area "seats", "seatsText", "buyButton", "allButton" and, shown in its place,
// "fewText". A seat is `use common/seat desk=… free=…`: "button", "free", and "taken" with "role", "name", "time",
// "running" and "done".
#pragma once
#include <deque>
#include "gameui/parts/countdown.h"
#include "gameui/parts/part.h"
#include "gameui/price.h"
#include "sc/common.h"

struct Seat {
    Id who = 0;            // 0: free
    std::int64_t end = 0;  // server second
};

/// Gold for the seat with this number. Beyond the list each costs as much as the last one; without a list none is sold.
std::optional<std::int64_t> seatPrice(const std::vector<wire::BanishDeskCashList>& prices, Id seat);

struct SeatHallSpec {
    std::string seat = "common/seat";
    std::function<std::int64_t()> owned{};                      // three hundred at most are shown
    std::function<Seat(int number)> at{};                       // seats count from 1
    std::function<void(const Node& seat, int number)> draw{};   // whoever sits there: `seat.at("taken/role")`
    std::function<std::string(int taken, int owned)> header{};  // none: "book.currentSeats"
    std::function<std::optional<std::int64_t>()> price{};       // of the next seat; none: no more to buy
    std::function<void(const Price& price)> buy{};
    std::function<void(int number)> choose{}, running{}, finished{};  // tap on a free seat, during the term, after it
    std::function<void()> all{};                       // one button for all that have finished, from 5 seats on
    CountdownSpec time{};                              // all but its `end` and `look`
    bool endsGreen = false;                            // the time turns from gold to green when it is over
    std::function<void(Kept seat, int number)> put{};  // into a scene of one's own; none: in lines into "seats"
};

class [[nodiscard]] SeatHall {
public:
    SeatHall(const Site& site, SeatHallSpec spec);
    void refill() const { drawing_(); }  // new seats appear, too

private:
    void draw();
    void add(int number);
    void showTaken(int number, bool isNew);
    CountdownSpec timeOf(const Node& seat, int number) const;
    void arrange() const;
    void tap(int number) const;
    bool isOver(const Seat& seat) const;

    const Site site_;
    const SeatHallSpec spec_;
    std::vector<Node> seats_{};
    std::vector<bool> taken_{};  // as they are shown
    const Drawing drawing_;
};
