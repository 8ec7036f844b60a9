/*
 * Measures how loud sounds are once a phone's speaker has taken its share, and prints a table of
 * the .mp3 files below a folder. Each file is decoded to samples, which the constructor of
 * Loudness filters and turns into running sums of power. The power of a stretch is then the
 * difference of two sums, however long it is. One set of sums serves the loudest stretch, the
 * other, filtered once more, the loudness of the whole; the peak is taken from the unfiltered
 * samples.
 */
#include "loudness.h"
#include <lame/lame.h>
#include <algorithm>
#include <cmath>
#include <cstdio>
#include <filesystem>
#include <memory>
#include <numbers>
#include <set>
#include "stamp.h"

namespace art {

namespace {
/// A filter: so much is left of what lies far above a frequency, at it, and far below.
struct Filter {
    double hertz, above, at, below;
};
constexpr Filter phone{300, 1, 0, 0};          // 12 decibels an octave are taken from what lies below
// These are factors of amplitude: 1.585 is 4 decibels, as 20 · log10(1.585) = 4, and 1.259, its
// square root, is 2.
constexpr Filter head{1682, 1.585, 1.259, 1};  // makes high sounds 4 decibels louder
}  // namespace

// A filter of second order: each result is made of the last three samples and the last two
// results, with silence assumed before the start. The frequency must be below half the rate, where
// the tangent has its pole. A constant input settles at the factor "below", so the phone filter
// lets none of it through.
static Samples through(const Filter& filter, const Samples& sound, int rate) {
    const double turn = std::tan(std::numbers::pi * filter.hertz / rate), slope = std::numbers::sqrt2 * turn,
                 square = turn * turn, scale = 1 + slope + square;
    const double sides = filter.above + filter.below * square, middle = filter.at * slope;
    Samples result(sound.size());
    double in1 = 0, in2 = 0, out1 = 0, out2 = 0;
    for (std::size_t i = 0; i < sound.size(); ++i) {
        const double in =
            (sides + middle) * sound[i] + 2 * (filter.below * square - filter.above) * in1 + (sides - middle) * in2;
        // Kept as a double for the next two rounds; only the stored copy is rounded to float, so
        // the rounding doesn't feed back.
        const double out = (in - 2 * (square - 1) * out1 - (1 - slope + square) * out2) / scale;
        in2 = std::exchange(in1, sound[i]);
        out2 = std::exchange(out1, out);
        result[i] = static_cast<float>(out);
    }
    return result;
}

/// Of the power, up to each sample.
static std::vector<double> sumsOf(const Samples& left, const Samples& right) {
    // One entry more than there are samples, and the first is 0: samples a up to, but without, b
    // have the power sums[b] - sums[a]. The right side must be at least as long as the left.
    std::vector<double> sums(left.size() + 1);
    for (std::size_t i = 0; i < left.size(); ++i)
        sums[i + 1] = sums[i] + (left[i] * left[i] + right[i] * right[i]) / 2.0;
    return sums;
}

Loudness::Loudness(const Stereo& sound, int rate) : rate_(rate) {
    const Samples left = through(phone, sound.left, rate), right = through(phone, sound.right, rate);
    sums_ = sumsOf(left, right);
    heard_ = sumsOf(through(head, left, rate), through(head, right, rate));
}

double Loudness::over(double seconds) const {
    // The divisor below, so the seconds must cover at least one sample.
    const auto window = static_cast<std::size_t>(seconds * rate_);
    double most = 1e-9;
    // Near the start the window is cut at 0 but still divided by its full length. A sound shorter
    // than the window counts as if silence filled the rest: half the window costs 3 decibels.
    for (std::size_t end = 1; end < sums_.size(); ++end)
        most = std::max(most, sums_[end] - sums_[end < window ? 0 : end - window]);
    return 10 * std::log10(most / static_cast<double>(window));
}

/// The mean of what is louder than a tenth of the mean, in blocks of 0.4 seconds.
double Loudness::whole() const {
    const auto block = static_cast<std::size_t>(0.4 * rate_);
    double gate = 1e-7, mean = gate;  // at first: silence
    // The first round leaves out only what is below -70 decibels, the second also what is below a
    // tenth of the first mean. Blocks of power 0.1 and 0.001 have the mean 0.0505; the gate of
    // 0.00505 then drops the second, and the result is -10 decibels. A sound shorter than one
    // block yields -70.
    for (int round = 0; round < 2; ++round) {
        double sum = 0;
        int count = 0;
        // Blocks overlap by three quarters, so a loud moment isn't missed for lying across a
        // border.
        for (std::size_t end = block; end < heard_.size(); end += block / 4) {
            const double power = (heard_[end] - heard_[end - block]) / static_cast<double>(block);
            if (power <= gate) continue;
            sum += power;
            ++count;
        }
        if (count > 0) mean = sum / count;
        gate = mean / 10;
    }
    return 10 * std::log10(mean);
}

double peak(const Stereo& sound) {
    float most = 0;
    for (const auto* side : {&sound.left, &sound.right})
        for (const float one : *side) most = std::max(most, std::abs(one));
    return most;
}

/// As players decode it.
static Stereo readSound(std::string data, int& rate) {
    const std::unique_ptr<hip_global_flags, int (*)(hip_t)> reader(hip_decode_init(), hip_decode_exit);
    Stereo sound;
    mp3data_struct facts{};
    short left[1152], right[1152];
    constexpr std::size_t portion = 1024;  // the reader takes no more at once
    for (std::size_t at = 0; at < data.size(); at += portion) {
        auto* const bytes = reinterpret_cast<unsigned char*>(data.data() + at);
        std::size_t size = std::min(portion, data.size() - at);
        while (true) {
            // Hands the portion over once; further calls, with size 0, fetch the frames still
            // waiting in the reader. Passing the size again would decode the same bytes twice.
            const int count = hip_decode1_headers(reader.get(), bytes, std::exchange(size, 0), left, right, &facts);
            if (count <= 0) break;
            for (int i = 0; i < count; ++i) {
                sound.left.push_back(static_cast<float>(left[i]) / 32768);
                // A mono file fills only the left buffer, so that is used for both sides.
                sound.right.push_back(static_cast<float>(facts.stereo == 2 ? right[i] : left[i]) / 32768);
            }
        }
    }
    // Without any frame header the rate would be 0, and figuresOf divides by it.
    rate = facts.samplerate > 0 ? facts.samplerate : sampleRate;
    return sound;
}

namespace {
struct Figures {
    double seconds, whole, over3, over01, peak;
};
}  // namespace

static Figures figuresOf(const std::string& data) {
    int rate = 0;
    // Also sets the rate, so it must come before Loudness is built.
    const Stereo sound = readSound(data, rate);
    const Loudness loudness(sound, rate);
    return {static_cast<double>(sound.left.size()) / rate, loudness.whole(), loudness.over(3), loudness.over(0.1),
            peak(sound)};
}

void listSounds(const std::string& folder) {
    // Sorted, since the directory iterator promises no order.
    std::set<std::filesystem::path> files;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder))
        if (entry.path().extension() == ".mp3") files.insert(entry.path());
    std::map<std::string, Figures> known;  // many are the same
    std::map<double, std::string> music;   // by its loudness
    constexpr double shortest = 30;        // seconds
    std::puts("seconds     dB  dB/3s  dB/0.1s  peak");
    for (const auto& file : files) {
        // The content itself is the key, so files with the same bytes are decoded and measured
        // only once.
        const auto [entry, isNew] = known.try_emplace(contentOf(file));
        if (isNew) entry->second = figuresOf(entry->first);
        const auto& [seconds, whole, over3, over01, peak] = entry->second;
        const std::string name = file.lexically_relative(folder);
        std::printf("%7.2f %6.1f %6.1f %8.1f %5.2f  %s\n", seconds, whole, over3, over01, peak, name.c_str());
        if (seconds >= shortest) music.emplace(whole, name);
    }
    // An empty map has no first or last entry. A single piece is both, and lies 0.0 dB from
    // itself.
    if (music.empty()) return;
    const auto &soft = *music.begin(), &loud = *music.rbegin();
    std::printf("%.1f dB lie between %s and %s\n", loud.first - soft.first, soft.second.c_str(), loud.second.c_str());
}

}  // namespace art
