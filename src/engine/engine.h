// The 2D layer as a whole: one object a process. It knows no game, so the client hands in what it needs of one.
#pragma once
#include "engine/animation_file.h"
#include "engine/edit.h"
#include "engine/files.h"
#include "engine/font.h"
#include "engine/http.h"
#include "engine/images.h"
#include "engine/scene.h"
#include "engine/secrets.h"
#include "engine/sound.h"
#include "engine/store.h"
#include "engine/system.h"
#include "engine/text.h"
#include "engine/touch.h"

namespace engine {

struct Settings {
    std::string title{};  // of the window; without one nothing is opened, heard or kept on the device
    Size design{750, 1336};
    Files files{{}, {}};
    std::string font{};  // its path among the files
    std::map<std::string, TextStyle, std::less<>> styles{};
    std::map<std::string, Colour, std::less<>> colours{};
    std::vector<std::string> animations{};                    // folders where one is looked for by its bare name
    std::function<void(const std::string& error)> onError{};  // what nobody foresaw; it has ended its event
    std::string certificates{};  // the file by which servers are believed; empty: the system's
    int keptMemory = 256;        // megabytes that are free and stay with the process all the same
};

class Engine {
public:
    explicit Engine(Settings settings = {});
    Engine(const Engine&) = delete;
    ~Engine();

private:
    struct Latest {  // goes last: what is taken down may still ask for the engine
        explicit Latest(Engine& engine);
        ~Latest();
        Engine* const before;
    } latest_{*this};

public:
    const Settings settings;
    const bool headless = settings.title.empty();
    const Files& files = settings.files;

    Clock clock;
    Loop loop{clock};
    Store store;
    Secrets secrets;
    std::unique_ptr<Http> http;  // never none
    Images images{files};
    Font font{files.find(settings.font), images};
    Scene scene{clock, loop, settings.design};
    Touches touches{scene};
    Keyboard keyboard;
    Animations animations{files, settings.animations};
    Sound sound{clock, files, !headless};
    System system{*this};

    /// Draws the stage as it is to a PNG file, with a window or without one.
    void shot(const std::string& file, int w, int h);
};

Engine& theEngine();  // the last one that was made, until its end: then the one before

}  // namespace engine
