// The scene of the capital. A building is known by its number, and has its name on a board.
#pragma once
#include <map>
#include "game/universe/universe.h"
#include "gameui/dialog.h"
#include "gameui/world.h"

namespace game::city {

/// Its buildings raise their events on the screen.
class CityUI {
public:
    CityUI(PanelUI& screen, const Node& place);

    void sysFuncOpen(const universe::SysFunc& func);  // a closed one is grey, or not there yet
    void dealSystem(Id building, bool isOn);          // the server may have switched it off
    void moveToTargetBuilding(Id building);
    void showBattle(bool isOn) const;
    void showCityEffect(bool isOn);  // passers-by, and petals in the wind
    void setRLNode(const Node& left, const Node& right) { world_.setRLNode(left, right); }

private:
    Node house(Id building) const { return near_.find("b" + toText(building)); }
    Node board(Id building) const { return near_.find("n" + toText(building)); }
    void show(Id building) const;

    struct State {
        bool isOn = true, isHidden = false;
        std::optional<bool> isOpen{};
    };
    LineWorld world_;
    Node near_{}, effect_{};  // the front layer, and the life in it
    std::map<Id, State> states_{};
};

}  // namespace game::city
