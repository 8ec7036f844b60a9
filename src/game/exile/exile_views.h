// The road with its carts, and the choice of who travels.
#pragma once
#include "game/exile/exile.h"
#include "gameui/parts/person_picker.h"
#include "gameui/parts/seat_hall.h"
#include "gameui/world.h"

namespace game::exile {

/// The country passes by, while the carts keep their places in a scene that the finger drags.
class ExileLayerUI {
public:
    explicit ExileLayerUI(const Node& place);
    void addCart(Kept cart, int seat);

private:
    struct Band {
        Node node;
        std::string_view picture;
        float speed;  // units a step
    };
    void lengthen(int stretches);

    LineWorld world_;
    const Node front_, back_;
    const Band bands_[2];
    int stretches_ = 0;
};

class ExileView : public Screen {
public:
    ExileView();

private:
    SeatHallSpec hall();

    ExileLayerUI road_{at("road")};
    SeatHall carts_{*this, hall()};
};

struct ExileServantChooseView : PersonPicker {
    explicit ExileServantChooseView(Id seat);
};

}  // namespace game::exile
