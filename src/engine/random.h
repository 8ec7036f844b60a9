// Random numbers. This header is small, since every source includes it.
#pragma once
#include <cstdint>

namespace engine {

/// Whole random numbers. The same seed gives the same row of numbers.
class Random {
public:
    void seed(std::uint64_t seed) { state_ = seed; }
    std::int64_t between(std::int64_t least, std::int64_t most);  // both included

private:
    std::uint64_t state_ = 1;
};

/// From the operating system's source, for accounts and passwords.
std::int64_t secureBetween(std::int64_t least, std::int64_t most);

}  // namespace engine
