/*
 * Music goes to the Band, and effects go to sixteen mixer channels, the first eight for plain
 * effects and the rest for voices. An effect takes a channel and a number of its own; the returned
 * handle holds both, so it can tell whether the channel still plays that effect. Decoded effects
 * stay in chunks_ and are shared with the channels that play them. Without a device the same calls
 * only add lines to asked_.
 */
#include "engine/sound.h"
#include <SDL.h>
#include <SDL_mixer.h>
#include <algorithm>
#include <cmath>
#include "engine/band.h"
#include "engine/log.h"
#include "engine/master.h"

namespace engine {

static constexpr int most = 8, mostInStep = 3;

// The mixer calls this on its audio thread with the finished mix. The size comes in bytes: 4096
// are 2048 samples, left and right counted apart.
static void SDLCALL finishMix(void*, Uint8* stream, int bytes) {
    auto* const samples = reinterpret_cast<std::int16_t*>(stream);
    master({samples, static_cast<std::size_t>(bytes) / sizeof *samples});
}

Sound::Sound(const Clock& clock, const Files& files, bool device) : clock_(clock), files_(files), device_(device) {
    if (!device_) return;
    // From here on device_ says whether a device works, no longer whether one is wanted. Each step
    // runs only if the one before succeeded.
    device_ = SDL_InitSubSystem(SDL_INIT_AUDIO) == 0;
    if (device_ && SDL_GetNumAudioDevices(0) == 0) {  // to open one all the same would print a page of errors
        device_ = false;
        SDL_SetError("the system knows of none");
    }
    device_ = device_ && Mix_OpenAudio(44100, AUDIO_S16SYS, 2, 1024) == 0;
    if (!device_) {
        log(std::string("no sound device, the game is silent: ") + SDL_GetError());
        return;
    }
    // The mixer starts with eight channels, so sixteen are asked for first; volume then reaches
    // all of them, as it sets only channels that exist.
    band_ = std::make_shared<Band>(most, Mix_AllocateChannels(static_cast<int>(channels_.size())));
    volume(1);
    Mix_SetPostMix(finishMix, nullptr);
}

Sound::~Sound() {
    if (!device_) return;
    // The order matters: the channels fall silent before their chunks go, and music and chunks are
    // freed before the mixer closes. A chunk may be held by both chunks_ and channels_, so both
    // are emptied.
    Mix_HaltChannel(-1);
    band_ = nullptr;
    chunks_.clear();
    channels_ = {};
    Mix_CloseAudio();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

static void complain(const std::string& path) { log(path + ": no sound that can be played, there is silence"); }

static SDL_RWops* reader(const std::string& data) {
    return SDL_RWFromConstMem(data.data(), static_cast<int>(data.size()));
}

void Sound::music(const std::string& path) {
    if (!device_) return asked_.push_back("music " + path);
    const auto data = std::make_shared<std::string>(files_.read(path).value_or(""));
    // A missing or empty file ends the music that was playing.
    if (data->empty()) return stopMusic();
    const auto free = [data](Mix_Music* music) { Mix_FreeMusic(music); };  // it reads from the data while it plays
    const std::shared_ptr<Mix_Music> music(Mix_LoadMUS_RW(reader(*data), 1), free);
    if (!music) complain(path);
    band_->play({path, music});
}

void Sound::stopMusic() {
    if (device_) band_->play({});
    else asked_.push_back("stop music");
}

Effect Sound::effect(const std::string& path, bool voice) {
    // The first effect of a new step sets the count back to 0. Voices count too, though the limit
    // does not hold them back.
    if (std::exchange(step_, clock_.step()) != clock_.step()) startsInStep_ = 0;
    const int channel = freeChannel(voice);
    const Loaded chunk = device_ && channel >= 0 ? load(path) : nullptr;
    // This also catches a channel of -1, for which nothing was loaded, so the array below is never
    // indexed with it. What is dropped here does not count as a start.
    if (device_ && !chunk) return {};
    ++startsInStep_;
    channels_[channel] = {++lastNumber_, chunk, path};
    if (device_) Mix_PlayChannel(channel, static_cast<Mix_Chunk*>(chunk.get()), 0);
    else asked_.push_back("effect " + path);
    if (device_ && voice) band_->speaks();
    return {this, channel, lastNumber_};
}

/// The first half is for effects, the other for voices: a ninth voice takes the place of the oldest.
int Sound::freeChannel(bool voice) const {
    // Headless effects take the channels in turn: the seventeenth gets channel 0 again, and the
    // handle of the first then counts as over.
    if (!device_) return static_cast<int>(lastNumber_ % channels_.size());
    if (!voice && startsInStep_ >= mostInStep) return -1;
    const int first = voice ? most : 0;
    for (int channel = first; channel < first + most; ++channel)
        if (!Mix_Playing(channel)) return channel;
    // Reached only when all eight channels of the half are busy. Numbers grow with each start, so
    // the smallest is the oldest voice; a plain effect gets -1 instead.
    const auto oldest = std::min_element(channels_.begin() + most, channels_.end(),
                                         [](const auto& a, const auto& b) { return a.number < b.number; });
    return voice ? static_cast<int>(oldest - channels_.begin()) : -1;
}

Sound::Loaded Sound::load(const std::string& path) {
    constexpr std::size_t mostKept = 64;
    if (const auto known = chunks_.find(path); known != chunks_.end()) return known->second;
    // A count of 1 means that only the map holds the chunk. Those in a channel stay, since freeing
    // one that is heard would pull it from under the mixer.
    if (chunks_.size() >= mostKept)
        std::erase_if(chunks_, [](const auto& kept) { return kept.second.use_count() < 2; });
    const std::string data = files_.read(path).value_or("");
    if (data.empty()) return nullptr;
    SDL_RWops* const source = reader(data);
    Mix_Chunk* const chunk = Mix_LoadWAV_RW(source, 0);  // of a broken file it would not free the source
    SDL_RWclose(source);
    if (!chunk) complain(path);
    // A broken file is kept as null, so the next call finds it and neither reads nor complains
    // again.
    return chunks_[path] = Loaded(chunk, [](void* made) { Mix_FreeChunk(static_cast<Mix_Chunk*>(made)); });
}

bool Sound::plays(int channel, std::int64_t number) const {
    return channels_[channel].number == number && (!device_ || Mix_Playing(channel));
}

void Sound::stop(int channel, std::int64_t number) {
    if (!plays(channel, number)) return;
    // Numbers start at 1, so 0 matches no effect. Without a device this alone marks the effect as
    // over, and a second stop adds no line.
    channels_[channel].number = 0;
    if (device_) Mix_HaltChannel(channel);
    else asked_.push_back("stop " + channels_[channel].path);
}

void Sound::volume(double share) {
    // The full share stays below the mixer's maximum by the factor headroom. Only the channels are
    // set, not the music.
    constexpr int loudest = MIX_MAX_VOLUME / headroom;
    if (device_) Mix_Volume(-1, static_cast<int>(std::lround(std::clamp(share, 0.0, 1.0) * loudest)));
    else asked_.push_back("volume " + std::to_string(std::lround(share * 100)));
}

Effect::operator bool() const { return sound_ && sound_->plays(channel_, number_); }

void Effect::stop() const {
    if (sound_) sound_->stop(channel_, number_);
}

}  // namespace engine
