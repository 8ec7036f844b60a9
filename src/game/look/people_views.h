// The people of the city: whom a ride has met, who lives in a building, and a beauty's card.
#pragma once
#include "game/look/look.h"
#include "gameui/dialog.h"
#include "gameui/list.h"
#include "gameui/parts/summary_grid.h"

namespace game::look {

std::string outcomeOf(const wire::XFNpcWin& ride);  // in one line
void endRide();                                     // its gains have been seen; a beauty who was won tells her story

class LookAimView : public Dialog {
public:
    LookAimView();
    void close() override;

private:
    void showPerson(const row::Look& person, bool isWon) const;
    void showGain(const wire::XFNpcWin& ride) const;
};

struct RidesView : SummaryGrid {
    RidesView();
};

class LookListView : public Dialog {
public:
    explicit LookListView(Id building);

private:
    List<row::Look> people_;
};

struct GetWifeView : PanelUI {
    GetWifeView();
};

}  // namespace game::look
