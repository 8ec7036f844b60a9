// Reckoning with numbers that a reply has brought. They may be anything up to `largestNumber`, also below 0.
#pragma once
#include <algorithm>
#include <cstdint>

/// In a reply what lies beyond counts as this, so sums and multiples up to a thousand cannot overflow.
inline constexpr std::int64_t largestNumber = 9'000'000'000'000'000;

/// Without its fraction, and no farther out than the largest number. What is no number counts as 0.
constexpr std::int64_t wholeOf(double number) {
    constexpr auto most = static_cast<double>(largestNumber);
    return number == number ? static_cast<std::int64_t>(std::clamp(number, -most, most)) : 0;
}

/// Exact, but it stops at the largest number.
constexpr std::int64_t product(auto... factors) { return wholeOf((static_cast<double>(factors) * ...)); }
