// What things cost, all over the state: each field that state.wire marks as a price.
#pragma once
#include <cstdint>
#include <vector>

/// In the order of the state. As long as it is the same list, nothing costs another price.
std::vector<std::int64_t> allPrices();
