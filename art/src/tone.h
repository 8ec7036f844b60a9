// Instruments: each makes one note as samples, from -1 to 1.
#pragma once
#include <functional>
#include <map>
#include <string>
#include <vector>

namespace art {

using Samples = std::vector<float>;
constexpr int sampleRate = 32000;

/// A note of that pitch in hertz, held for so many seconds; it may ring on.
using Instrument = std::function<Samples(double pitch, double seconds)>;
const std::map<std::string, Instrument>& instruments();

}  // namespace art
