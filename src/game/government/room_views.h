// One room, and the debate about a seat in it.
#pragma once
#include "game/government/government.h"
#include "gameui/list.h"
#include "gameui/parts/result_popup.h"

namespace game::government {

// The seats and the host are fixed nodes of the layout; only the log is a list. A redraw goes
// through refill(), which calls the other private methods.
class GovernmentInside : public Screen {
public:
    GovernmentInside();
    void close() override;

private:
    void refill();
    void refillLog();
    void showIncomes() const;
    void drawSeat(Id number) const;
    Node seatAt(Id number) const { return at("role" + toText(number)); }

    List<wire::HanLinLog> log_;
};

// A won debate has four lines and a lost one five.
class GovernmentFightView : public Screen {
public:
    GovernmentFightView();

private:
    // Lines count from 1. The challenger has the odd ones.
    Node speakerOf(int line) const { return at(line % 2 == 1 ? "role1" : "role2"); }
    std::string wordsOf(int line) const;
    void step(int line, bool isForward, double delay) const;
    void speak(int line);
    void spoken(int line);
    void write(const std::string& first, const std::string& second) const;

    // A copy, so that new data in sc::hanlin() cannot change the debate halfway. It must stay
    // above isWon_, because members are initialised in the order of declaration.
    const wire::HanLinWinTif debate_ = sc::hanlin().win.tif;
    const bool isWon_ = debate_.win == 1;
};

struct GovernmentResultView : ResultPopup {
    explicit GovernmentResultView(bool isWon);
};

}  // namespace game::government
