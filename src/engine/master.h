// Several sounds at once are louder than a speaker can be.
#pragma once
#include <cstdint>
#include <span>

namespace engine {

/// All is mixed at this part of its loudness, so that the sum fits.
inline constexpr int headroom = 4;
/// Gives the mixture its loudness back. What would stick out is bent softly below the ceiling.
void master(std::span<std::int16_t> mixture);

}  // namespace engine
