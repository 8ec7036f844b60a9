// How loud a sound is where it is heard: from the speaker of a phone, which gives nothing below 300 Hz.
#pragma once
#include <string>
#include "tone.h"

namespace art {

struct Stereo {
    Samples left, right;
};

class Loudness {
public:
    explicit Loudness(const Stereo& sound, int rate = sampleRate);
    /// Of the loudest stretch of so many seconds, in decibels; 0 is the full scale.
    double over(double seconds) const;
    double whole() const;  // without its rests, as broadcasters measure it (EBU R128)

private:
    const int rate_;
    std::vector<double> sums_, heard_;  // of the power up to each sample; as the ear weighs it
};
double peak(const Stereo& sound);

/// A table of all sounds below the folder: seconds, loudness as a whole, over 3 s and over 0.1 s, peak, name. Below it
/// stands how far the pieces of music lie apart.
void listSounds(const std::string& folder);

}  // namespace art
