/*
 * Computes notes from formulas: pluck runs a noise loop, struck adds fading partials, sung shapes
 * overtones with breath, and blown filters noise, which turned combines into a page. instruments
 * binds them to names with fixed settings. Each Chance is seeded from a frequency or a constant,
 * so that the same note comes out the same again.
 */
#include "tone.h"
#include <algorithm>
#include <cmath>
#include <numbers>
#include <numeric>
#include <utility>
#include "canvas.h"

namespace art {

namespace {

constexpr double whole = 2 * std::numbers::pi;

int samplesIn(double seconds) { return static_cast<int>(seconds * sampleRate); }

/// A string is plucked: noise runs round and loses its edges.
Samples pluck(double pitch, double ring, double brightness) {
    // Samples in one swing: 108.96 at 293.7 Hz, so the loop gets 109.
    const double round = sampleRate / pitch;
    Chance chance(static_cast<std::uint64_t>(pitch * 10));
    Samples loop(static_cast<std::size_t>(std::ceil(round)));
    float before = 0;
    // Each noise sample leans on the one before: a brightness of 1 leaves raw noise, less makes it
    // duller.
    for (float& one : loop)
        before = one = static_cast<float>(before * (1 - brightness) + chance.real(-1, 1) * brightness);
    const float offset = std::accumulate(loop.begin(), loop.end(), 0.0f) / static_cast<float>(loop.size());
    for (float& one : loop) one -= offset;  // it would never ring out
    // What is left after one turn, so that the pitch * ring turns of the whole note bring it down
    // to a thousandth.
    const double keep = std::pow(0.001, 1 / (pitch * ring));
    // The loop holds whole samples and is half a sample faster than that; the speed of reading tunes it.
    const double speed = (static_cast<double>(loop.size()) - 0.5) / round;
    Samples result(samplesIn(ring));
    std::size_t at = 0, turns = 0;
    float now = 0, last = 0;
    for (std::size_t i = 0; i < result.size(); ++i) {
        const double wanted = static_cast<double>(i) * speed;
        // Runs the loop on until now holds step floor(wanted) and last the one before, between
        // which the result is read. The first sample is therefore 0, and a speed above 1 sometimes
        // takes two steps at once.
        for (; static_cast<double>(turns) <= wanted; ++turns) {
            const std::size_t next = (at + 1) % loop.size();
            last = std::exchange(now, loop[at]);
            // Averaging with the next sample takes the high overtones first, as on a real string.
            loop[at] = static_cast<float>((loop[at] + loop[next]) * 0.5 * keep);
            at = next;
        }
        const double part = wanted - std::floor(wanted);
        result[i] = static_cast<float>(last * (1 - part) + now * part);
    }
    return result;
}

struct Partial {
    double ratio, loudness, ring;  // seconds until it has gone
};
// At time == ring a partial is down to exp(-5), under 1 %. fall lifts the start of the pitch: the
// drum's 1.1 begins at 74 * 2.1, about 155 Hz, and has sunk to about 87 Hz after 0.1 s.
Samples struck(double pitch, const std::vector<Partial>& partials, double seconds, double fall = 0) {
    Samples result(samplesIn(seconds));
    for (const auto& [ratio, loudness, ring] : partials) {
        double phase = 0;
        for (std::size_t i = 0; i < result.size(); ++i) {
            const double time = static_cast<double>(i) / sampleRate;
            phase += whole * pitch * ratio * (1 + fall * std::exp(-time * 18)) / sampleRate;
            result[i] += static_cast<float>(loudness * std::sin(phase) * std::exp(-5 * time / ring));
        }
    }
    return result;
}

/// Wind and bow: overtones under a rising and falling breath, with a hand that trembles.
Samples sung(double pitch, double seconds, const std::vector<double>& overtones, double attack, double breath) {
    // The 0.12 s past the held time are for the fading, which end begins 0.02 s before that time
    // is over.
    Samples result(samplesIn(seconds + 0.12));
    Chance chance(static_cast<std::uint64_t>(pitch));
    double phase = 0, air = 0;
    for (std::size_t i = 0; i < result.size(); ++i) {
        const double time = static_cast<double>(i) / sampleRate;
        // The trembling grows over the first half second; the last term of the phase lets the note
        // begin 2 % flat and slide up within about 0.1 s.
        const double tremble = std::min(1.0, time / 0.5) * 0.006 * std::sin(whole * 5.2 * time);
        phase += whole * pitch * (1 + tremble - 0.02 * std::exp(-time * 30)) / sampleRate;
        const double sum = overtonesAt(phase, overtones);
        air = air * 0.82 + chance.real(-1, 1) * 0.18;
        const double rise = std::min(1.0, time / attack), end = std::clamp((seconds + 0.12 - time) / 0.14, 0.0, 1.0);
        const double arc =
            0.45 + 0.2 * std::sin(std::numbers::pi * std::min(1.0, time / seconds));  // as long as it is held
        result[i] =
            static_cast<float>((sum + air * breath) * rise * end * arc * (1 + 0.1 * std::sin(whole * 5.2 * time)));
    }
    return result;
}

/// Noise whose pitch wanders from one place to another.
Samples blown(double from, double to, double seconds, double attack) {
    Samples result(samplesIn(seconds));
    Chance chance(static_cast<std::uint64_t>(from));
    double low = 0, band = 0;
    for (std::size_t i = 0; i < result.size(); ++i) {
        const double part = static_cast<double>(i) / result.size();
        // The cap of 0.24 is 7680 Hz, which "bang" would pass above a pitch of about 434; a much
        // higher cut would make this filter run away.
        const double cut = 2 * std::sin(std::numbers::pi * std::min(0.24, (from + (to - from) * part) / sampleRate));
        low += cut * band;
        band += cut * (chance.real(-1, 1) - low - 0.5 * band);
        // attack is a share of the whole length here, not seconds as in sung.
        result[i] = static_cast<float>(band * std::min(1.0, part / attack) * (1 - part) * (1 - part));
    }
    return result;
}

/// A sheet is lifted, swings over and comes down: the paper crackles more the faster it moves.
Samples turned(double seconds) {
    Samples result = blown(2200, 5200, seconds, 0.6);
    const Samples landing = blown(1500, 700, 0.09, 0.05);
    Chance chance(11);
    double crackle = 0;
    for (std::size_t i = 0; i < result.size(); ++i) {
        // Cubing makes loud crackles rare: 0.5 becomes 0.125.
        if (i % 90 == 0) crackle = std::pow(chance.real(0, 1), 3);
        const double part = static_cast<double>(i) / result.size();
        result[i] *= static_cast<float>(0.35 + 2.6 * crackle * std::sin(std::numbers::pi * part));
    }
    // The landing lies over the last 0.09 s, so seconds must not be shorter than that.
    for (std::size_t i = 0; i < landing.size(); ++i) result[result.size() - landing.size() + i] += landing[i] * 0.5f;
    return result;
}

}  // namespace

const std::map<std::string, Instrument>& instruments() {
    constexpr double usual = 293.7;  // the pitch at which a noise is itself
    // Just flute and erhu heed the length they are given; the others last as long as their own
    // settings say.
    static const std::map<std::string, Instrument> all = {
        {"zheng", [](double pitch, double) { return pluck(pitch, 2.6, 0.5); }},
        {"pipa", [](double pitch, double) { return pluck(pitch, 1.1, 0.85); }},
        {"flute",
         [](double pitch, double seconds) {
             return sung(pitch, seconds, {0.5, 0.16, 0.05, 0.02}, 0.07, 0.05);
         }},
        {"erhu",
         [](double pitch, double seconds) {
             return sung(pitch, seconds, {0.34, 0.2, 0.15, 0.1, 0.07, 0.05, 0.03}, 0.1, 0.02);
         }},
        {"bell",
         [](double pitch, double) {
             // Partials that aren't whole multiples of the pitch make it sound like metal instead
             // of a string.
             return struck(pitch, {{1, 0.4, 3}, {2.76, 0.2, 1.6}, {5.4, 0.1, 0.8}, {0.5, 0.12, 3.4}}, 2.6);
         }},
        {"drum",
         [](double, double) {
             return struck(74, {{1, 0.9, 0.7}, {1.6, 0.3, 0.3}, {2.4, 0.14, 0.15}, {4.3, 0.3, 0.12}, {7.1, 0.2, 0.07}},
                           0.8, 1.1);
         }},
        {"wood",
         [](double pitch, double) {
             return struck(pitch, {{1, 0.6, 0.12}, {2.7, 0.35, 0.07}, {4.6, 0.15, 0.04}}, 0.16);
         }},
        {"gong",
         [](double pitch, double) {
             return struck(std::max(pitch, 70.0),
                           {{1, 0.4, 5}, {1.48, 0.25, 4}, {2.11, 0.2, 3}, {2.93, 0.14, 2}, {3.7, 0.08, 1.4}}, 4, 0.06);
         }},
        {"metal",
         [](double pitch, double) {
             return struck(pitch * 2, {{1, 0.2, 1.1}, {1.51, 0.2, 0.9}, {2.37, 0.16, 0.7}, {3.89, 0.12, 0.4}}, 1.1);
         }},
        {"cymbal", [](double, double) { return blown(7000, 5000, 0.5, 0.004); }},
        {"hit", [](double pitch, double) { return blown(900 * pitch / usual, 120, 0.22, 0.01); }},
        {"bang", [](double pitch, double) { return blown(5200 * pitch / usual, 300, 0.13, 0.002); }},
        {"page", [](double, double) { return turned(0.42); }},
        {"whoosh", [](double, double) { return blown(500, 3600, 0.45, 0.5); }},
        {"dust", [](double, double) { return blown(5200, 2600, 1.2, 0.02); }},
    };
    return all;
}

}  // namespace art
