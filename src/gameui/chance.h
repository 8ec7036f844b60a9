// Chance in what is only shown. All that counts is drawn by the server.
#pragma once
#include <iterator>
#include "sornmvc/process.h"

/// A whole number, both ends included, for a place, an angle or a time.
inline float roll(int least, int most) { return static_cast<float>(process().random.between(least, most)); }

/// The list must not be empty.
template <class List> const auto& anyOf(const List& list) {
    return list[process().random.between(0, std::ssize(list) - 1)];
}
