#include "score.h"
#include <lame/lame.h>
#include <algorithm>
#include <cmath>
#include <fstream>
#include <memory>
#include <sstream>
#include "recipe.h"
#include "tone.h"

namespace art {

namespace {

struct Note {
    double start, beats;
    int step;  // semitones above the key
};
struct Voice {
    std::string instrument;
    double loudness;
    std::vector<Note> notes;
};
struct Score {
    double tempo = 90, key = 293.7;
    bool accompanied = false, drums = false;
    std::vector<Voice> voices;

    double beats() const {
        double end = 0;
        for (const auto& voice : voices)
            for (const auto& note : voice.notes) end = std::max(end, note.start + note.beats);
        return end;
    }
};

constexpr int major[] = {0, 2, 4, 5, 7, 9, 11};

/// "5'_": the fifth note, an octave higher, for half a beat.
std::vector<Note> readNotes(std::istream& words) {
    std::vector<Note> notes;
    double now = 0;
    for (std::string word; words >> word;) {
        if (word == "|") continue;
        if (word == "-") {
            if (!notes.empty() && notes.back().start + notes.back().beats > now - 0.01) notes.back().beats += 1;
            now += 1;
            continue;
        }
        double beats = 1;
        int octave = 0;
        for (const char sign : word.substr(1)) {
            if (sign == '_') beats = 0.5;
            if (sign == '=') beats = 0.25;
            octave += sign == '\'' ? 1 : sign == ',' ? -1 : 0;
        }
        const int digit = word.front() - '0';
        if (digit >= 1 && digit <= 7) notes.push_back({now, beats, major[digit - 1] + 12 * octave});
        now += beats;
    }
    return notes;
}

std::map<std::string, Score> readScores() {
    static const std::map<std::string, double> keys = {{"C", 261.6}, {"D", 293.7}, {"E", 329.6},
                                                       {"F", 349.2}, {"G", 392},   {"A", 220}};
    std::map<std::string, Score> scores;
    Score* score = nullptr;
    std::ifstream file(artFolder() / "music.txt");
    for (std::string line; std::getline(file, line);) {
        std::istringstream words(line);
        std::string first, name, key, word;
        if (!(words >> first) || first == "#") continue;
        if (first == "score") {
            words >> name;
            score = &scores[name];
            words >> score->tempo >> key;
            if (keys.contains(key)) score->key = keys.at(key);
            while (words >> word) (word == "drums" ? score->drums : score->accompanied) = true;
        } else if (score) {
            const auto star = first.find('*');
            const double loudness = star == std::string::npos ? 1 : std::atof(first.c_str() + star + 1);
            score->voices.push_back({first.substr(0, star), loudness, readNotes(words)});
        }
    }
    return scores;
}

/// Strings below the melody: the note on which a bar begins tells its harmony.
void accompany(Score& score) {
    const double beats = score.beats();
    Voice strings{"zheng", 0.34, {}}, bass{"zheng", 0.5, {}}, drum{"drum", 0.4, {}}, wood{"wood", 0.14, {}};
    for (double bar = 0; bar + 1 < beats; bar += 4) {
        int first = 0;
        for (const auto& note : score.voices.front().notes)
            if (note.start <= bar + 0.01) first = ((note.step % 12) + 12) % 12;
        const int root = first == 2 || first == 7 ? -5 : first == 9 ? -3 : 0;  // the fifth, the sixth or the first note
        const int third = root == -3 ? 3 : 4;
        bass.notes.push_back({bar, 4, root - 12});
        const int pattern[] = {0, 7, 12, 12 + third, 12, 7, 12, 7};
        for (int i = 1; i < 8; ++i) strings.notes.push_back({bar + i * 0.5, 0.5, root - 12 + pattern[i]});
        for (const double beat : {0.0, 2.0, 3.5}) drum.notes.push_back({bar + beat, 0.5, 0});
        for (const double beat : {1.0, 3.0}) wood.notes.push_back({bar + beat, 1, 19});
    }
    score.voices.push_back(bass);
    score.voices.push_back(strings);
    if (!score.drums) return;
    score.voices.push_back(drum);
    score.voices.push_back(wood);
}

/// Everybody greets with a few notes of his own.
Score greeting(int number, bool woman) {
    Chance chance(number * 13 + woman);
    static constexpr int scale[] = {0, 2, 4, 7, 9, 12, 14, 16};
    Score score{woman ? 150.0 : 130.0,
                woman ? 587.4 : 293.7,
                false,
                false,
                {{woman             ? "flute"
                  : chance.whole(2) ? "pipa"
                                    : "erhu",
                  0.9,
                  {}}}};
    int at = chance.whole(4) + 1;
    double now = 0;
    for (int i = 0; i < 5; ++i) {
        const double beats = i == 4 ? 2 : chance.whole(2) ? 0.5 : 1;
        score.voices.front().notes.push_back({now, beats, scale[at]});
        now += beats;
        at = std::clamp(at + chance.whole(5) - 2, 0, 7);
    }
    return score;
}

struct Stereo {
    Samples left, right;
};

/// What rings over the end is heard at the beginning, so that music goes round without a seam.
Stereo mix(const Score& score, bool round) {
    const double beat = 60 / score.tempo;
    const auto length = static_cast<std::size_t>((score.beats() * beat + (round ? 0 : 1.4)) * sampleRate);
    Stereo sum{Samples(length), Samples(length)};
    for (std::size_t v = 0; v < score.voices.size(); ++v) {
        const auto& [name, loudness, notes] = score.voices[v];
        const auto instrument = instruments().find(name);
        if (instrument == instruments().end()) continue;
        const double side = score.voices.size() == 1 ? 0 : (v % 2 ? 0.32 : -0.18);
        for (const auto& note : notes) {
            const Samples tone = instrument->second(score.key * std::pow(2, note.step / 12.0), note.beats * beat);
            const auto start = static_cast<std::size_t>(note.start * beat * sampleRate);
            for (std::size_t i = 0; i < tone.size(); ++i) {
                if (!round && start + i >= length) break;
                const std::size_t at = (start + i) % length;
                sum.left[at] += static_cast<float>(tone[i] * loudness * (1 - side));
                sum.right[at] += static_cast<float>(tone[i] * loudness * (1 + side));
            }
        }
    }
    return sum;
}

/// The room answers: four echoes that feed each other a little.
void addRoom(Samples& sound, int spread, double wet) {
    Samples answer(sound.size());
    for (const int delay : {1327, 1871, 2293, 2711}) {
        Samples line(delay + spread);
        std::size_t at = 0;
        float soft = 0;
        for (std::size_t i = 0; i < sound.size(); ++i) {
            const float out = line[at];
            soft = soft * 0.4f + out * 0.6f;
            line[at] = sound[i] + soft * 0.74f;
            at = (at + 1) % line.size();
            answer[i] += out;
        }
    }
    for (std::size_t i = 0; i < sound.size(); ++i) sound[i] += static_cast<float>(answer[i] * wet);
}

void level(Stereo& sound, double peak) {
    float most = 0.001f;
    for (const auto* side : {&sound.left, &sound.right})
        for (const float one : *side) most = std::max(most, std::abs(one));
    for (auto* side : {&sound.left, &sound.right})
        for (float& one : *side) one = static_cast<float>(std::tanh(one / most * 1.4) / std::tanh(1.4) * peak);
}

bool write(const Stereo& sound, const std::string& path) {
    const std::unique_ptr<lame_global_flags, int (*)(lame_t)> lame(lame_init(), lame_close);
    lame_set_in_samplerate(lame.get(), sampleRate);
    lame_set_num_channels(lame.get(), 2);
    lame_set_brate(lame.get(), 64);
    lame_set_quality(lame.get(), 5);
    if (lame_init_params(lame.get()) < 0) return false;
    const int count = static_cast<int>(sound.left.size());
    std::vector<unsigned char> data(count * 5 / 4 + 14400);
    int size = lame_encode_buffer_ieee_float(lame.get(), sound.left.data(), sound.right.data(), count, data.data(),
                                             static_cast<int>(data.size()));
    size += lame_encode_flush(lame.get(), data.data() + size, static_cast<int>(data.size()) - size);
    // The tag at the beginning tells players where the music starts and ends, so that it repeats without a gap.
    lame_get_lametag_frame(lame.get(), data.data(), data.size());
    std::ofstream(path, std::ios::binary).write(reinterpret_cast<const char*>(data.data()), size);
    return true;
}

}  // namespace

bool play(const Values& values, const std::string& to) {
    static const auto scores = readScores();
    const bool music = values.has("music"), person = values.has("no");
    const auto found = scores.find(values.text("score"));
    if (!person && found == scores.end()) return false;
    Score score = person ? greeting(values.whole("no"), values.has("woman")) : found->second;
    if (score.accompanied) accompany(score);
    Stereo sound = mix(score, music);
    addRoom(sound.left, 0, music ? 0.09 : 0.05);
    addRoom(sound.right, 23, music ? 0.09 : 0.05);
    level(sound, music ? 0.6 : 0.8);
    return write(sound, to);
}

}  // namespace art
