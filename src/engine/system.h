// The window and what the device offers. Headless all of it lives in memory and can be asked.
#pragma once
#include <chrono>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include "engine/geometry.h"

union SDL_Event;

namespace engine {

class Engine;

class System {
public:
    explicit System(Engine& engine);
    System(const System&) = delete;
    ~System();

    /// Frame after frame, until somebody says quit() or until it is done.
    void run(const std::function<bool()>& isDone = [] { return false; });
    void frame();  // makes up for the time since the last one, draws, and sleeps a little
    void quit() { isOver_ = true; }
    bool isOver() const { return isOver_; }

    Size frameSize() const;  // of the window, in pixels
    void resize(int w, int h);

    // The device asks
    std::function<void()> onClose;                     // the window shall close; without a handler it does
    std::function<void(bool active)> onFocus;          // lost and won
    std::function<void(std::string_view name)> onKey;  // released: "Escape", "Back" (a phone's), "F7" …
    void focus(bool active);                           // as if it had happened
    void press(std::string_view key);

    std::string clipboard() const;
    void copy(const std::string& text);

    /// In the system's browser; only http and https. False: refused.
    bool browse(const std::string& address);
    const std::string& browsed() const { return browsed_; }  // the last one

private:
    struct Window;
    void open();
    void receive();  // input, at the beginning of a step
    void take(const SDL_Event& event);
    void takeMouse(const SDL_Event& event);
    void takeKey(const SDL_Event& event);
    void draw();

    Engine& engine_;
    std::chrono::steady_clock::time_point lastFrame_ = std::chrono::steady_clock::now();
    std::unique_ptr<Window> window_;  // none: headless
    bool isOver_ = false;
    std::string usedKey_;  // that an input has taken and that is still down
    std::string clipboard_, browsed_;
};

}  // namespace engine
