/*
 * Babbles without words: speak draws the speaker's size and pitch from one seeded Chance, then
 * appends syllable after syllable to a single growing vector. Before some syllables hiss adds
 * noise; sing then lays an overtone series under formants that may glide. Every draw comes from
 * that same Chance, so an added or reordered draw changes what follows in the voice.
 */
#include "speech.h"
#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>
#include "canvas.h"

namespace art {

namespace {

using Formants = std::array<double, 3>;  // hertz: where throat and mouth ring
constexpr Formants vowels[] = {{730, 1090, 2440}, {570, 840, 2410},  {300, 870, 2240},
                               {270, 2290, 3010}, {530, 1840, 2480}, {500, 1500, 2500}};

struct Syllable {
    Formants from, to;
    // Hertz, a share of the pitch, seconds, and a factor. A bend of -0.05 starts 5 % above the
    // pitch and ends 5 % below it.
    double pitch, bend, seconds, loudness;
};

/// How well a mouth of that shape lets a frequency out.
double passes(const Formants& formants, double frequency) {
    constexpr Formants widths{90, 110, 170}, shares{1, 0.63, 0.4};
    double sum = 0.01;
    // Each formant gives its whole share at its centre and 0.71 of it half a width away: 45 Hz
    // beside the first, hypot(1, 1) divides by 1.41.
    for (std::size_t i = 0; i < formants.size(); ++i)
        sum += shares[i] / std::hypot(1, (frequency - formants[i]) / widths[i] * 2);
    return sum / (1 + frequency / 900);
}

/// Overtones up to 4.5 kHz while the mouth moves from one vowel to the other.
void sing(const Syllable& syllable, Samples& to) {
    constexpr double highest = 4500, attack = 0.025, release = 0.06;
    constexpr int portion = 64;  // samples for which the mouth holds still
    std::vector<double> overtones(static_cast<std::size_t>(highest / syllable.pitch));
    const int count = static_cast<int>(syllable.seconds * sampleRate);
    double phase = 0;
    for (int i = 0; i < count; ++i) {
        const double time = static_cast<double>(i) / sampleRate, part = time / syllable.seconds;
        const double pitch = syllable.pitch * (1 + syllable.bend * (2 * part - 1) + 0.006 * std::sin(time * 36));
        // Every 2 ms the filter is worked out anew, while pitch and phase move with each sample.
        if (i % portion == 0) {
            Formants now;
            for (std::size_t n = 0; n < now.size(); ++n) now[n] = std::lerp(syllable.from[n], syllable.to[n], part);
            for (std::size_t n = 0; n < overtones.size(); ++n)
                overtones[n] = passes(now, pitch * static_cast<double>(n + 1));
        }
        phase += 2 * std::numbers::pi * pitch / sampleRate;
        const double sum = overtonesAt(phase, overtones);
        // Almost silent at both ends, so syllables join without a click; even 0.12 s outlasts rise
        // and fall together.
        const double breath = std::min({1.0, time / attack, (syllable.seconds - time) / release});
        to.push_back(static_cast<float>(sum * breath * syllable.loudness));
    }
}

/// A consonant: a little air between the teeth.
void hiss(Chance& chance, Samples& to) {
    const int count = static_cast<int>(chance.real(0.03, 0.06) * sampleRate);
    double before = 0;
    for (int i = 0; i < count; ++i) {
        const double air = chance.real(-1, 1), swell = std::sin(std::numbers::pi * i / count);
        // The difference of neighbouring noise samples leaves mostly the high frequencies.
        to.push_back(static_cast<float>((air - std::exchange(before, air)) * swell * 0.12));
    }
}

}  // namespace

Samples speak(const std::string& who, int number, bool cries) {
    const double usual = who == "man" ? 122 : who == "woman" ? 215 : 310;
    Chance chance(number * 31 + static_cast<int>(usual));
    const double size = (who == "man" ? 1 : who == "woman" ? 1.17 : 1.32) * chance.real(0.95, 1.05);
    const double height = usual * chance.real(0.9, 1.1) * (cries ? 1.5 : 1);
    const auto vowel = [&] {
        Formants formants = chance.of(vowels);
        for (double& one : formants) one *= size;
        return formants;
    };
    const int count = cries ? 2 : 4 + chance.whole(4);
    Samples words;
    for (int i = 0; i < count; ++i) {
        const double part = i / (count - 1.0);
        if (chance.whole(3) == 0) hiss(chance, words);
        const Formants from = vowel(), to = chance.whole(3) == 0 ? vowel() : from;
        const double sinking = (1.12 - 0.26 * part) * chance.real(0.96, 1.04);
        // Braces evaluate from left to right, which keeps the draws for bend and length in a fixed
        // order.
        sing({from, to, height * sinking, chance.real(-0.06, 0.03) - (cries ? 0.08 : 0),
              i + 1 == count ? 0.3 : chance.real(0.12, 0.21), 1 - 0.3 * part},
             words);
    }
    return words;
}

}  // namespace art
