/*
 * Turns animation texts into movements and tells where a part stands at a time. `load` finds a
 * text, has it read once and keeps the result under its name. The reader takes one line after the
 * other and adds parts, frames and events to the movement begun last, so the order of the lines
 * counts. A line with a mistake gives a message for the log, and reading goes on. Even an empty
 * text ends up with one movement, because players take the first without asking.
 */
#include "engine/animation_file.h"
#include <algorithm>
#include <charconv>
#include <cmath>
#include <iterator>
#include <optional>
#include <sstream>
#include "engine/log.h"

namespace engine {

AnimationKey AnimationPart::at(float time) const {
    // The first key later than `time`. At a key's own time that key is the one before it, so it is
    // met exactly. Before the first key and after the last the part stands still.
    const auto next = std::ranges::find_if(keys, [time](const AnimationKey& key) { return key.time > time; });
    if (next == keys.begin()) return keys.front();
    if (next == keys.end()) return keys.back();
    const AnimationKey &a = *std::prev(next), &b = *next;
    // The reader lets times only rise, so the divisor is above zero. Between keys at 0.4 and 0.8,
    // the time 0.5 gives 0.25.
    const float share = (time - a.time) / (b.time - a.time);
    return {time,
            std::lerp(a.x, b.x, share),
            std::lerp(a.y, b.y, share),
            std::lerp(a.scale, b.scale, share),
            std::lerp(a.turn, b.turn, share),
            std::lerp(a.alpha, b.alpha, share)};
}

// ---- reading

/// `walk=4`: the part goes on foot, and each step lifts it so high. Between its keys stand those of its steps.
static std::vector<AnimationKey> onFoot(const AnimationPart& part, float lift) {
    constexpr float stepsASecond = 2.2f, lean = 0.5f;  // degrees for each unit of height
    std::vector<AnimationKey> keys{part.keys.front()};
    for (std::size_t i = 1; i < part.keys.size(); ++i) {
        const float start = part.keys[i - 1].time, way = part.keys[i].time - start;
        // Two halves a step, up and down. One second gives 2.2, so 2 whole steps and 4 halves:
        // with walk=4 the part is lifted at 0.25 and 0.75 and on the ground at 0.5. A way too
        // short for a step gets no keys between.
        const int halves = 2 * toWhole(way * stepsASecond);
        for (int half = 1; half < halves; ++half) {
            AnimationKey& key =
                keys.emplace_back(part.at(start + way * static_cast<float>(half) / static_cast<float>(halves)));
            if (half % 2 == 0) continue;
            key.y += lift;
            // Leans to one side, then to the other: with walk=4, half 1 turns it by 2 and half 3
            // by -2.
            key.turn += half % 4 == 1 ? lift * lean : -lift * lean;
        }
        keys.push_back(part.keys[i]);
    }
    return keys;
}

static std::optional<float> number(std::string_view word) {
    float value = 0;
    const auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), value);
    // The whole word must be a number, so `8x` is none, nor are the `inf` and `nan` that
    // `from_chars` takes.
    const bool isNumber = error == std::errc() && end == word.data() + word.size() && std::isfinite(value);
    return isNumber ? std::optional(value) : std::nullopt;
}

/// Reads a file line by line. A function returns what is wrong with its line, or nothing.
class AnimationReader {
public:
    explicit AnimationReader(AnimationFile& file) : file_(file) {}

    std::string line(const std::string& text) {
        std::istringstream stream(text.substr(0, text.find('#')));
        words_.assign(std::istream_iterator<std::string>(stream), {});
        if (words_.empty()) return {};
        if (words_[0] == "size") return size();
        if (words_[0] == "movement") return movement();
        if (file_.movements.empty()) return "stands before the first movement";
        if (words_[0] == "part") return part();
        if (words_[0] == "frames") return frames();
        if (words_[0] == "event") return event();
        return "unknown word " + words_[0];
    }

private:
    const std::string& word(std::size_t index) const {
        static const std::string none;
        // A missing word reads as an empty one, which `number` refuses, so callers need not count
        // the words.
        return index < words_.size() ? words_[index] : none;
    }

    std::string size() {
        const std::string& text = word(1);
        // Without an x the height is empty and refused. `substr` throws past the end, hence the
        // `min`.
        const auto cross = std::min(text.find('x'), text.size());
        const auto width = number(text.substr(0, cross)),
                   height = number(text.substr(std::min(cross + 1, text.size())));
        if (!width || !height) return "the size is not like 115x115";
        file_.size = {*width, *height};
        return {};
    }

    std::string movement() {
        const auto seconds = number(word(2));
        // Added before its length is checked, so that the parts below it don't land in the
        // movement before.
        Movement& movement = file_.movements.emplace_back();
        movement.name = word(1);
        movement.loops = word(3) == "loop";
        if (!seconds || *seconds <= 0) return "the movement has no length, it takes half a second";
        movement.seconds = *seconds;
        return {};
    }

    std::string part() {
        AnimationPart part{word(1), {}, {}};
        std::size_t next = 2;
        // The second word is a picture unless it is a number, which is the time of the first key.
        if (!word(next).empty() && !number(word(next))) part.pictures = {word(next++)};
        // One key goes through the whole line and is changed on the way: in `0.4 alpha=160 0.8
        // scale=1` the key at 0.8 keeps the alpha 160.
        AnimationKey key;
        float lift = 0;
        for (; next < words_.size(); ++next) {
            const std::string& text = words_[next];
            const auto equals = text.find('=');
            const auto value = number(equals == std::string::npos ? text : text.substr(equals + 1));
            if (!value) return "unknown value " + text;
            if (equals == std::string::npos) {
                if (!part.keys.empty() && *value <= part.keys.back().time) return "the times do not rise at " + text;
                key.time = *value;
                part.keys.push_back(key);
            } else if (text.starts_with("walk=")) {
                lift = *value;
            } else if (float* const place = valueOf(key, text.substr(0, equals)); place && !part.keys.empty()) {
                *place = *value;
                // The key has been in the list since its time was read, so each value after it is
                // written there again.
                part.keys.back() = key;
            } else {
                return "unknown value " + text;
            }
        }
        if (part.keys.empty()) part.keys.emplace_back();
        if (lift != 0) part.keys = onFoot(part, lift);
        // Comes last, so that a line with a mistake leaves no half part behind.
        file_.movements.back().parts.push_back(std::move(part));
        return {};
    }
    static float* valueOf(AnimationKey& key, std::string_view name) {
        if (name == "x") return &key.x;
        if (name == "y") return &key.y;
        if (name == "scale") return &key.scale;
        if (name == "turn") return &key.turn;
        return name == "alpha" ? &key.alpha : nullptr;
    }

    std::string frames() {
        constexpr int most = 500;
        const std::string &path = word(1), &range = word(2);
        const auto star = path.find('*'), dash = std::min(range.find('-'), range.size());
        const auto first = number(range.substr(0, dash)), last = number(range.substr(std::min(dash + 1, range.size())));
        if (star == std::string::npos || !first || !last || *last < *first || *last - *first >= most)
            return "the frames are not like name_*.png 1-8";
        AnimationPart part{{}, {}, {AnimationKey()}};
        for (int i = toWhole(*first); i <= toWhole(*last); ++i) {
            const std::string digits = std::to_string(i);  // 01-12 keeps its zeros
            // The first number sets the width: 01-12 gives 01 and 12, 8-12 gives 8 and 12. The
            // `min` keeps the unsigned difference from going below zero.
            const std::string zeros(dash - std::min(dash, digits.size()), '0');
            part.pictures.push_back(path.substr(0, star) + zeros + digits + path.substr(star + 1));
        }
        file_.movements.back().parts.push_back(std::move(part));
        return {};
    }

    std::string event() {
        const auto time = number(word(1));
        if (!time) return "the event has no time";
        file_.movements.back().marks.push_back({*time, word(2)});
        return {};
    }

    AnimationFile& file_;
    std::vector<std::string> words_;
};

AnimationFile readAnimation(std::string_view text, const std::string& name) {
    AnimationFile file;
    AnimationReader reader(file);
    std::istringstream lines{std::string(text)};
    std::string line;
    for (int count = 1; std::getline(lines, line); ++count)
        if (const std::string wrong = reader.line(line); !wrong.empty())
            log(name + ", line " + std::to_string(count) + ": " + wrong);
    if (file.movements.empty()) file.movements.emplace_back();
    return file;
}

// ---- finding

std::shared_ptr<const AnimationFile> Animations::load(const std::string& nameOrPath) {
    // Kept under the name as it was asked for, missing files as well: they are not looked for
    // again.
    auto& loaded = loaded_[nameOrPath];
    if (!loaded) loaded = std::make_shared<AnimationFile>(readAnimation(read(nameOrPath), nameOrPath));
    return loaded;
}

std::string Animations::read(const std::string& nameOrPath) const {
    constexpr std::string_view ending = ".anim";
    const std::string name = nameOrPath.ends_with(ending) ? nameOrPath : nameOrPath + std::string(ending);
    // First as a path, then in the folders in their order; the first one found counts.
    if (const auto text = files_.read(name)) return *text;
    for (const std::string& folder : folders_)
        if (const auto text = files_.read(folder + "/" + name)) return *text;
    return {};
}

}  // namespace engine
