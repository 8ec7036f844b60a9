// Who sits in the palace.
#pragma once
#include "server/kit.h"

namespace server::palace {

std::vector<Id> titlesOf(Id number);  // that this stranger holds from the first day on

}  // namespace server::palace
