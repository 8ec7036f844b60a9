// The player's servants as they go against a boss, and the picker in which he chooses or revives one.
#pragma once
#include "gameui/parts/person_picker.h"
#include "gameui/parts/rules.h"

/// The wire's rows of a boss as states: `.states = [] { return fightStates(sc::club().bossft); }`
template <class Rows> std::vector<FightState> fightStates(const Rows& rows) {
    std::vector<FightState> states;
    for (const auto& row : rows) states.push_back({row.id, row.h, row.f});
    return states;
}

/// After the revivals the able ones come first; all go on by power. `byCounter` goes by revivals, too, but one who has
/// struck once keeps his place among the fresh.
enum class Listing { byPower, ableFirst, leastRevivedFirst, byCounter };
enum class BonusText { added, apart, apartIfAny };  // in the picker: 972 · 845+127 · the same, but never "+0"

struct FightersSpec {
    std::function<std::vector<FightState>()> states{};
    std::function<int()> bonus{};  // per cent on every power
    Listing listing = Listing::byPower;
    std::string order = "fight";  // under this name the session keeps whether the strongest come first
    bool namesNextOrder = true;   // on the sort button; false: the present one
    BonusText bonusText = BonusText::added;
    std::function<std::string()> header{};                                 // of the picker
    std::string_view chooseKey = "fight.sure", reviveKey = "fight.reset";  // the texts of its buttons
};

/// All who are not in exile, in the order that the player has set.
std::vector<Fighter> fighters(const FightersSpec& spec);
void setStrongestFirst(const std::string& order, bool isFirst);

/// A row offers "choose", which closes the picker, or "revive", which does not.
PersonPickerSpec fighterPicker(const FightersSpec& spec, std::function<void(Id)> choose,
                               std::function<void(Id)> revive);

struct RevivalSpec {
    Key view = "gameui.RevivalQuestion";
    std::string_view question = "boss.LServantRestore";  // a text key; it may have a slot for the price
    std::string words{};                                 // in its place, with colour codes
};

/// Asks whether an order of battle shall be spent, as long as he is tired: midnight wakes all.
void askRevival(const std::function<bool()>& isTired, const std::function<void()>& revive,
                const RevivalSpec& spec = {});
