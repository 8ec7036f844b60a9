// Reads what src/start/scramble.h has hidden.
#pragma once
#include <optional>
#include "start/scramble.h"

namespace server {

/// The JSON text of a request in any mode; none if the tables do not fit it.
std::optional<std::string> unscramble(const ScrambleTables& tables, const std::string& body, const std::string& token,
                                      const std::string& uid);

}  // namespace server
