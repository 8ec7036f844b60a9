// Music and effects. Without a sound device, or headless, it only keeps a list of what was asked of it.
#pragma once
#include <array>
#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <utility>
#include <vector>
#include "engine/clock.h"
#include "engine/files.h"

namespace engine {

class Band;
class Sound;

/// Stops an effect. Once the effect is over this does nothing.
class Effect {
public:
    Effect() = default;
    explicit operator bool() const;  // is it heard?
    void stop() const;

private:
    friend class Sound;
    Effect(Sound* sound, int channel, std::int64_t number) : sound_(sound), channel_(channel), number_(number) {}
    Sound* sound_ = nullptr;  // lives as long as the process
    int channel_ = 0;
    std::int64_t number_ = 0;
};

class Sound {
public:
    Sound(const Clock& clock, const Files& files, bool device);
    Sound(const Sound&) = delete;
    ~Sound();

    void music(const std::string& path);  // from its beginning, again and again
    void stopMusic();

    /// At most eight at once and three starts a step; what is beyond that is dropped, unless it is a voice.
    Effect effect(const std::string& path, bool voice = false);
    void volume(double share);  // of all effects, 0 to 1

    /// Without a device: "music a.mp3", "effect b.mp3", "stop b.mp3", "volume 50", since the last question.
    std::vector<std::string> asked() { return std::exchange(asked_, {}); }

private:
    friend class Effect;
    using Loaded = std::shared_ptr<void>;  // the mixer's Mix_Chunk
    struct Channel {
        std::int64_t number = 0;  // of the effect that it plays or has played last
        Loaded chunk;
        std::string path;
    };

    int freeChannel(bool voice) const;  // below 0: none
    Loaded load(const std::string& path);
    bool plays(int channel, std::int64_t number) const;
    void stop(int channel, std::int64_t number);

    const Clock& clock_;
    const Files& files_;
    bool device_;
    std::vector<std::string> asked_;
    std::array<Channel, 16> channels_;  // half of them for voices alone
    std::int64_t lastNumber_ = 0, step_ = -1;
    int startsInStep_ = 0;
    std::map<std::string, Loaded> chunks_;
    std::shared_ptr<Band> band_;  // plays the music; none without a device
};

}  // namespace engine
