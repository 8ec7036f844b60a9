// How loud a sound is where it is heard: from the speaker of a phone, which gives nothing below 250 Hz.
#pragma once
#include <string>
#include "tone.h"

namespace art {

struct Stereo {
    Samples left, right;
};

/// Of the loudest stretch of so many seconds, in decibels below the full scale.
double loudness(const Stereo& sound, double seconds, int rate = sampleRate);
double peak(const Stereo& sound);

/// A table of all sounds below the folder: seconds, loudness over 3 s and over 0.1 s, peak, name.
int listSounds(const std::string& folder);

}  // namespace art
