// City visits: the player rides through the capital and meets people. Each ride takes stamina; relief brings luck.
#pragma once
#include "conf/conf.h"
#include "conf/look.h"
#include "sc/household.h"
#include "sornmvc/package.h"

namespace game::look {

inline constexpr Command<> enterLookView{"game.look.LookCommand.enterLookView"};

inline constexpr View<> lookView{"game.look.LookView"};
inline constexpr View<Id> lookListView{"game.look.LookListView"};  // the people of a building
inline constexpr View<> reliefView{"game.look.ReliefView"};
inline constexpr View<> lookAimView{"game.look.LookAimView"};  // how the last ride went
inline constexpr View<> ridesView{"game.look.RidesView"};      // the same of all rides at once
inline constexpr View<> getWifeView{"game.look.GetWifeView"};  // the card of the beauty whom it met

inline constexpr Command<Id> showList{"game.look.LookCommand.showList"};
inline constexpr Command<> showRelief{"game.look.LookCommand.showRelief"};
inline constexpr Command<> showAimView{"game.look.LookCommand.showAimView"};
inline constexpr Command<> showWifeView{"game.look.LookCommand.showWifeView"};
inline constexpr Command<> find{"game.look.LookCommand.find"};        // one ride or, with `oneKeyLook`, all
inline constexpr Command<> useItem{"game.look.LookCommand.useItem"};  // restores the stamina
inline constexpr Command<Id> zzHand{"game.look.LookCommand.zzHand"};  // gives a Relief
inline constexpr Command<wire::REcover> setAutoRelief{"game.look.LookCommand.setAutoRelief"};

// Sounds
inline constexpr Command<> findHouse{"game.look.findHouse"};
inline constexpr Command<> findBeauty{"game.look.findBeauty"};
inline constexpr Command<> lostSomething{"game.look.lostSomething"};

enum Relief : Id { withGold = 1, withSilver, withFood };
constexpr Id luckOf(Id relief) { return relief == withGold ? 10 : 2; }
enum Outcome : Id { nobody, found, lost, metBeauty, wonBeauty, closer };  // the `type` of a ride

/// Stamina, luck and the settings of relief are sc::xunfang().
struct LookProxy : Proxy {
    Signal<> findHd, oneKeyFind;  // `win` holds one ride, or many
    Signal<Id> addLuckEffect;     // a relief has brought so much

    std::vector<wire::XFNpcWin> win;  // what the last request brought
    bool oneKeyLook = false;
};

std::vector<row::Look> getPeopleByBuildId(Id building);

void init(Package& package);

}  // namespace game::look
