/*
 * Multiplies each sample by headroom in place and flattens what exceeds the bend, so that the cast
 * back to 16 bits cannot overflow.
 */
#include "engine/master.h"
#include <algorithm>
#include <cmath>

namespace engine {

void master(std::span<std::int16_t> mixture) {
    constexpr float full = 32767, bend = 0.7f * full, room = 0.98f * full - bend;
    for (std::int16_t& one : mixture) {
        const float wanted = std::abs(static_cast<float>(one) * headroom), over = std::max(0.0f, wanted - bend);
        // tanh stays within 1, so heard ends at 0.98 of full. A sample of 10000 wants 40000 and
        // gets about 31680.
        const float heard = over > 0 ? bend + room * std::tanh(over / room) : wanted;
        one = static_cast<std::int16_t>(std::copysign(heard, static_cast<float>(one)));
    }
}

}  // namespace engine
