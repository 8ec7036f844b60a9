// The hall of the nunnery, and the choice of who goes there.
#pragma once
#include "game/nun/nun.h"
#include "gameui/parts/person_picker.h"
#include "gameui/parts/seat_hall.h"

namespace game::nun {

class NunView : public Screen {
public:
    NunView();

private:
    SeatHall hall_;
};

struct NunChooseView : PersonPicker {
    explicit NunChooseView(Id seat);
};

}  // namespace game::nun
