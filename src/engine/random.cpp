/*
 * Draws whole numbers from a range, either repeatably from a seed or from the system's random
 * device. In both, a `most` below `least` counts as `least`.
 */
#include "engine/random.h"
#include <algorithm>
#include <random>

namespace engine {

/// Steps by a fixed odd number and stirs the bits (splitmix64).
struct Splitmix {
    using result_type = std::uint64_t;
    static constexpr result_type min() { return 0; }
    static constexpr result_type max() { return ~result_type{0}; }
    result_type operator()() {
        std::uint64_t mixed = state += 0x9E3779B97F4A7C15;
        mixed = (mixed ^ (mixed >> 30)) * 0xBF58476D1CE4E5B9;
        mixed = (mixed ^ (mixed >> 27)) * 0x94D049BB133111EB;
        return mixed ^ (mixed >> 31);
    }
    // Refers to the state in Random, so that each draw moves it on. A copy would give the same
    // number again and again.
    std::uint64_t& state;
};

std::int64_t Random::between(std::int64_t least, std::int64_t most) {
    Splitmix source{state_};
    return std::uniform_int_distribution(least, std::max(least, most))(source);
}

std::int64_t secureBetween(std::int64_t least, std::int64_t most) {
    std::random_device source("/dev/urandom");
    return std::uniform_int_distribution(least, std::max(least, most))(source);
}

}  // namespace engine
