// The few answers that are worked out, where data would be clumsy.
#pragma once
#include "server/fill.h"

namespace server {

using Rule = Json (*)(const Scope& scope);
Rule ruleOf(const std::string& action);  // none for an action whose reply is data

}  // namespace server
