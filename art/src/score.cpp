#include "score.h"
#include <lame/lame.h>
#include <algorithm>
#include <array>
#include <cmath>
#include <fstream>
#include <memory>
#include <sstream>
#include "loudness.h"
#include "recipe.h"
#include "speech.h"
#include "tone.h"

namespace art {

namespace {

struct Note {
    double start, beats;
    int step;  // semitones above the key
    double loudness = 1, bend = 0;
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

struct Chord {
    int root;  // in semitones from the key, the lower way
    int third;
    std::array<int, 3> notes;
};

/// Of the first, the fifth and the sixth the one whose notes the melody holds longest in this bar.
const Chord& chordOf(const Voice& melody, double bar) {
    static constexpr Chord chords[] = {{0, 4, {0, 4, 7}}, {-5, 4, {7, 11, 2}}, {-3, 3, {9, 0, 4}}};
    const auto held = [&](const Chord& chord) {
        double beats = 0;
        for (const auto& note : melody.notes)
            if (std::ranges::count(chord.notes, (note.step % 12 + 12) % 12))
                beats += std::max(0.0, std::min(note.start + note.beats, bar + 4) - std::max(note.start, bar));
        return beats;
    };
    return *std::ranges::max_element(chords, {}, held);
}

/// Strings below the melody.
void accompany(Score& score) {
    const double beats = score.beats();
    Voice strings{"zheng", 0.6, {}}, bass{"zheng", 0.8, {}}, drum{"drum", 0.4, {}}, wood{"wood", 0.14, {}};
    for (double bar = 0; bar + 1 < beats; bar += 4) {
        const auto& [root, third, notes] = chordOf(score.voices.front(), bar);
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

/// A piece goes round four times before it repeats: as written, the melody on another instrument, the strings alone,
/// and all together. Where nothing accompanies the melody, strings take it over.
Score inRounds(const Score& once) {
    static const std::map<std::string, std::string> others = {
        {"flute", "erhu"}, {"erhu", "flute"}, {"pipa", "zheng"}, {"zheng", "pipa"}, {"bell", "zheng"}};
    enum { asWritten, another, strings, together, rounds };
    Score all = once;
    all.voices.clear();
    const double beats = std::ceil(once.beats() / 4) * 4;
    for (const Voice& voice : once.voices) {
        const bool leads = &voice == &once.voices.front();
        const bool isString = voice.instrument == "zheng" || voice.instrument == "pipa";
        Voice first{voice.instrument, voice.loudness, {}}, second{others.at(once.voices.front().instrument), 1, {}};
        for (int round = 0; round < rounds; ++round)
            for (Note note : voice.notes) {
                note.start += round * beats;
                if (leads ? round == asWritten || round == together : round != strings || isString)
                    first.notes.push_back(note);
                if (leads && (round == another || round == together || (round == strings && !once.accompanied)))
                    second.notes.push_back(note);
            }
        all.voices.push_back(first);
        if (leads) all.voices.push_back(second);
    }
    return all;
}

/// Nobody plays like a clock: a few milliseconds, cents and per cent, and more weight on the beat than between two.
Note byHand(Note note, double beat, Chance& hand) {
    const double inBar = std::fmod(note.start, 4);
    note.loudness = (inBar < 0.01 ? 1.15 : inBar == std::floor(inBar) ? 1 : 0.87) * hand.real(0.93, 1.07);
    note.start = std::max(0.0, note.start + hand.real(-0.009, 0.009) / beat);
    note.bend = hand.real(-0.04, 0.04);
    return note;
}

/// What rings over the end is heard at the beginning, so that music goes round without a seam.
Stereo mix(const Score& score, bool round) {
    const double beat = 60 / score.tempo;
    const auto length = static_cast<std::size_t>((score.beats() * beat + (round ? 0 : 1.4)) * sampleRate);
    Stereo sum{Samples(length), Samples(length)};
    Chance hand(7);
    for (std::size_t v = 0; v < score.voices.size(); ++v) {
        const auto& [name, loudness, notes] = score.voices[v];
        const auto instrument = instruments().find(name);
        if (instrument == instruments().end()) continue;
        const double side = score.voices.size() == 1 ? 0 : (v % 2 ? 0.32 : -0.18);
        for (const Note& written : notes) {
            const Note note = round ? byHand(written, beat, hand) : written;
            const Samples tone =
                instrument->second(score.key * std::pow(2, (note.step + note.bend) / 12), note.beats * beat);
            const auto start = static_cast<std::size_t>(note.start * beat * sampleRate);
            for (std::size_t i = 0; i < tone.size(); ++i) {
                if (!round && start + i >= length) break;
                const std::size_t at = (start + i) % length;
                sum.left[at] += static_cast<float>(tone[i] * note.loudness * loudness * (1 - side));
                sum.right[at] += static_cast<float>(tone[i] * note.loudness * loudness * (1 + side));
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

/// What stands out, like a drum, is bent softly below the ceiling, so that music, a voice and a few blows at once still
/// fit into what a speaker can do.
void amplify(Stereo& sound, double decibels) {
    constexpr double bend = 0.25, ceiling = 0.45;
    const double gain = std::pow(10, decibels / 20);
    for (auto* side : {&sound.left, &sound.right})
        for (float& one : *side) {
            const double wanted = std::abs(one * gain), over = std::max(0.0, wanted - bend), room = ceiling - bend;
            one = static_cast<float>(std::copysign(std::min(wanted, bend) + room * std::tanh(over / room), one));
        }
}

/// An effect ends where nobody hears it any longer, and frees its channel.
void trim(Stereo& sound) {
    std::size_t end = sound.left.size();
    while (end > 0 && std::max(std::abs(sound.left[end - 1]), std::abs(sound.right[end - 1])) < 0.002) --end;
    sound.left.resize(end);
    sound.right.resize(end);
}

bool write(const Stereo& sound, const std::string& path) {
    const std::unique_ptr<lame_global_flags, int (*)(lame_t)> lame(lame_init(), lame_close);
    lame_set_in_samplerate(lame.get(), sampleRate);
    lame_set_num_channels(lame.get(), 2);
    lame_set_brate(lame.get(), 64);
    lame_set_quality(lame.get(), 5);
    lame_set_disable_reservoir(lame.get(), 1);  // no frame needs the last one: a song goes on in its middle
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
    const bool music = values.has("music"), speaks = values.has("voice");
    const auto found = scores.find(values.text("score"));
    if (!speaks && found == scores.end()) return false;
    Stereo sound;
    if (speaks) {
        sound.left = speak(values.text("voice"), values.whole("no"), values.has("cries"));
        sound.left.resize(sound.left.size() + sampleRate / 4);  // for the room
        sound.right = sound.left;
    } else {
        Score score = found->second;
        if (score.accompanied) accompany(score);
        sound = mix(music ? inRounds(score) : score, music);
    }
    addRoom(sound.left, 0, music ? 0.09 : 0.05);
    addRoom(sound.right, 23, music ? 0.09 : 0.05);
    if (music) amplify(sound, -25.7 - Loudness(sound).whole());
    else amplify(sound, (values.has("soft") ? -26 : -20) - Loudness(sound).over(0.1));
    if (!music) trim(sound);
    return write(sound, to);
}

}  // namespace art
