// The music: a piece fades out before the next one fades in, and it steps back while somebody speaks. The mixer itself
// would let the game wait for that, so a thread turns the volume.
#pragma once
#include <SDL_mixer.h>
#include <condition_variable>
#include <map>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <thread>

namespace engine {

class Band {
public:
    struct Piece {
        std::string path;
        std::shared_ptr<Mix_Music> music;  // none: silence
    };

    /// Somebody speaks while one of these channels is busy.
    Band(int firstVoice, int endOfVoices);
    Band(const Band&) = delete;
    ~Band();

    /// Again and again. After another piece it goes on where it was left, after itself it begins anew.
    void play(Piece piece);
    void speaks();  // from now on

private:
    void work();
    bool hearsVoice() const;
    void change();

    const int firstVoice_, endOfVoices_;
    std::mutex mutex_;  // for all that follows
    std::condition_variable news_;
    std::optional<Piece> next_;
    Piece current_;
    std::string last_;
    std::map<std::string, double> left_;  // seconds from the beginning
    int volume_ = 0;
    bool isOver_ = false;
    std::thread worker_;
};

}  // namespace engine
