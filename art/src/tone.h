// Instruments: each makes one note as samples, from -1 to 1.
#pragma once
#include <cmath>
#include <functional>
#include <map>
#include <string>
#include <utility>
#include <vector>

namespace art {

using Samples = std::vector<float>;
constexpr int sampleRate = 32000;

/// A tone and its overtones, each as loud as it is told, at that place of the tone's swing.
inline double overtonesAt(double phase, const std::vector<double>& loudness) {
    const double twice = 2 * std::cos(phase);
    double sum = 0, before = 0, now = std::sin(phase);  // each overtone's sine follows from the two below it
    for (const double one : loudness) {
        sum += one * now;
        before = std::exchange(now, twice * now - before);
    }
    return sum;
}

/// A note of that pitch in hertz, held for so many seconds; it may ring on.
using Instrument = std::function<Samples(double pitch, double seconds)>;
const std::map<std::string, Instrument>& instruments();

}  // namespace art
