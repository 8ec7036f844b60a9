// The estate is the measure of what all other roads bring.
#pragma once
#include "server/kit.h"

namespace server::huaan {

/// What one collection of silver, food or soldiers brings: the attribute that the estate shows beside it.
Id yieldOf(const Player& player, Id resource);

Id periodOf(
    Id most);  // seconds until the next collection or affair; a high office waits longer, and loses none in an hour

}  // namespace server::huaan
