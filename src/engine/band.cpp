/*
 * Plays one piece of music at a time and fades between pieces on a thread of its own. `play` only
 * leaves its wish in `next_` and wakes the worker; `work` leads the volume towards its aim, and
 * `change` swaps the pieces once it is silent. `mutex_` guards what both threads share.
 */
#include "engine/band.h"
#include <algorithm>
#include <chrono>
#include <utility>
#include "engine/master.h"

namespace engine {

Band::Band(int firstVoice, int endOfVoices)
    : firstVoice_(firstVoice), endOfVoices_(endOfVoices), worker_([this] { work(); }) {}

Band::~Band() {
    {
        const std::lock_guard lock(mutex_);
        isOver_ = true;
    }
    news_.notify_one();
    worker_.join();
}

void Band::play(Piece piece) {
    const std::lock_guard lock(mutex_);
    // The current piece is fading out for another one; asking for it again drops that wish, and
    // the volume rises from where it is.
    const bool isLeaving = next_ && next_->path != current_.path;
    if (isLeaving && piece.path == current_.path) next_.reset();  // it is still heard, and stays
    else next_ = std::move(piece);
    news_.notify_one();
}

void Band::speaks() {
    const std::lock_guard lock(mutex_);
    news_.notify_one();
}

bool Band::hearsVoice() const {
    for (int channel = firstVoice_; channel < endOfVoices_; ++channel)
        if (Mix_Playing(channel)) return true;
    return false;
}

void Band::work() {
    // Of 128 these are 51 and 10, so 13 pauses lead from silence to full.
    constexpr int behindVoices = MIX_MAX_VOLUME * 2 / 5, turn = MIX_MAX_VOLUME / 12;
    constexpr std::chrono::milliseconds pause(20);  // so from silence to full in a quarter of a second
    std::unique_lock lock(mutex_);
    while (!isOver_) {
        const bool isBehind = hearsVoice();
        const int aim = next_ ? 0 : isBehind ? behindVoices : MIX_MAX_VOLUME;
        if (!current_.music) volume_ = 0;
        else Mix_VolumeMusic((volume_ = std::clamp(aim, volume_ - turn, volume_ + turn)) / headroom);
        if (next_ && volume_ == 0) change();
        else if (!current_.music || (volume_ == aim && !isBehind)) news_.wait(lock);
        else news_.wait_for(lock, pause);
    }
}

void Band::change() {
    if (current_.music) {
        left_[current_.path] = std::max(0.0, Mix_GetMusicPosition(current_.music.get()));
        last_ = current_.path;
        Mix_HaltMusic();
    }
    current_ = *std::exchange(next_, std::nullopt);
    if (!current_.music) return;
    Mix_VolumeMusic(0);
    Mix_PlayMusic(current_.music.get(), -1);
    // A piece heard earlier goes on where it was left, a new one starts at 0.
    if (current_.path != last_) Mix_SetMusicPosition(left_[current_.path]);
}

}  // namespace engine
