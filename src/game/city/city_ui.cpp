#include "game/city/city_ui.h"
#include "gameui/effects.h"
#include "gameui/placing.h"

namespace game::city {

static constexpr Size view{screenSize.w, screenSize.h - 320};  // between the bars
static constexpr float length = 1200, start = 200;
static constexpr Id battlefield = 6;

CityUI::CityUI(PanelUI& screen, const Node& place) : world_(place, view, length, start) {
    const Node drawn = screen.load(place.add(group()), "city.city");
    for (const auto& [name, ratio] : {std::pair("box3", 1.9f), {"box2", 1.4f}, {"box1", 1.0f}})
        world_.addItem(ratio).add(drawn.at(name).detach());
    drawn.remove();
    near_ = place.find("box1");
    for (const Node& node : near_.children()) {
        const std::string name = node.name();
        if (name.starts_with('b')) world_.addBtn(node);
        if (name.starts_with('n')) repeatUpAndDown(node);
    }
    const Node battle = near_.find("zcEffectNode");
    for (const int part : {45, 46}) battle.tagged(part).as<Animation>().speed(1.3f);
    repeatUpAndDown(battle.tagged(46));
    showBattle(false);
}

void CityUI::sysFuncOpen(const universe::SysFunc& func) {
    const Id building = func.row.ui;
    State& state = states_[building];
    if (state.isOpen == func.isOpen) return;
    state.isOpen = func.isOpen;
    state.isHidden = !func.row.hidd && !func.isOpen;
    const Node sign = board(building);
    putBack(sign).stopActions().grey(!func.isOpen);
    if (func.isOpen) repeatUpAndDown(sign);
    show(building);
}

void CityUI::dealSystem(Id building, bool isOn) {
    states_[building].isOn = isOn;
    show(building);
}

void CityUI::show(Id building) const {
    const State& state = states_.at(building);
    for (const Node& node : {house(building), board(building)}) node.visible(state.isOn && !state.isHidden);
}

/// It comes to stand in the middle of the screen, where no button lies over it. For half of the time other houses pass
/// below the hand that points there.
void CityUI::moveToTargetBuilding(Id building) {
    constexpr float rest = 10;  // the scene comes from the left, and stops so far before its aim
    if (const Node node = house(building)) ka(world_.moveTo(node.place().x - view.w / 2 + rest) / 2);
}

void CityUI::showBattle(bool isOn) const {
    const Node battle = near_.find("zcEffectNode");
    battle.visible(isOn);
    if (battle) board(battlefield).visible(!isOn);
}

void CityUI::showCityEffect(bool isOn) {
    constexpr int inTheStreets = -1;  // between the houses on their two sides
    effect_.remove();
    if (!isOn) return;
    effect_ = near_.add(group()).place(0, 0).order(inTheStreets);
    build(effect_, layoutOf("city.cityEffect"));
}

}  // namespace game::city
