// All that a file of server/rules needs; server/README.md shows how.
#pragma once
#include <algorithm>
#include "conf/rows.h"
#include "server/rules.h"
#include "sornmvc/text.h"

namespace server {

const Conf& conf();  // the client's tables, in a copy of our own

}  // namespace server
