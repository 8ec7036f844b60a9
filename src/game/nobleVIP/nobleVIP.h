// The event that gives a great buyer the number of a contact of his own. Its record is sc::viphuodong().service.
#pragma once
#include "sornmvc/package.h"

namespace game::nobleVIP {

inline constexpr View<> nobleView{"game.nobleVIP.NobleView"};
inline constexpr Command<> showView{"game.nobleVIP.NobleCommand.showView"};  // asks for the record first

enum Hiding : Id { forAWeek = 1, forGood };
inline constexpr Command<Id, Id> hideHD{"game.nobleVIP.NobleCommand.hideHD"};  // for how long, and the event's id

struct NobleProxy : Proxy {
    Signal<> hideSelfView;  // the server has agreed to hide the event
};

void init(Package& package);

}  // namespace game::nobleVIP
