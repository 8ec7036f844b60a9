// The servers that were entered on this device, as the device keeps them.
#pragma once
#include <map>
#include <optional>
#include <string>
#include "sc/system.h"
#include "sornmvc/keys.h"

namespace game::baner {

/// A server as it was when the player entered it.
struct Visit : wire::Server {
    std::int64_t inTime = 0;  // the second, by the device's clock
};

struct Visits {
    std::map<Id, Visit> list{};
    Id newId = 0;  // the last server entered
};

std::string writeVisits(const Visits& visits);
std::optional<Visits> readVisits(std::string_view text);

}  // namespace game::baner
