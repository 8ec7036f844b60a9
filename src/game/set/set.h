// Settings of the player, gift codes, and the way back to the title screen.
#pragma once
#include <optional>
#include "sornmvc/package.h"

namespace game::set {

inline constexpr View<> setView{"game.set.SetView"};
inline constexpr View<> cdkeyView{"game.set.CdkeyView"};  // where a gift code is typed

inline constexpr Command<> reStart{"game.set.SetCommand.reStart"};               // asks first
inline constexpr Command<> reGame{"game.set.SetCommand.reGame"};                 // logs out and begins again
inline constexpr Command<> reGame2{"game.set.SetCommand.reGame2"};               // the channel has logged out already
inline constexpr Command<std::string> exchange{"game.set.SetCommand.exchange"};  // a gift code
inline constexpr Command<> setPlayerSecret{"game.set.SetCommand.setPlayerSecret"};  // hides the household, or shows it

/// How the device keeps a switch. One that was never set is on.
inline constexpr Id never = 0, off = 1, on = 2;
inline constexpr Command<Id> setMusic{"game.set.SetCommand.setMusic"};                  // all sounds
inline constexpr Command<Id> setCityScenceEff{"game.set.SetCommand.setCityScenceEff"};  // of the capital map
Id storedChoice(std::string_view key);  // "soundType" or "cityScenceEffType": off or on

struct SetProxy : Proxy {
    Signal<> upSecret;                                // the server has answered, whatever it said
    Id soundType = never, cityScenceEffType = never;  // those in force
    std::optional<bool> isSecret;                     // nobody may see the household; none until the server says so
};

void init(Package& package);

}  // namespace game::set
