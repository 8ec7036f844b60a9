/*
 * This connects the engine to the window, the input and the clock of the device. run() repeats
 * frame(), which advances the loop by the time passed and draws if there was a step; receive()
 * runs in the loop's input stage and hands SDL's events to touches, keyboard and handlers. A null
 * window_ means there is no screen, and the methods then do without one. Signals only set a flag,
 * which frame() turns into quit().
 */
#include "engine/system.h"
#include <SDL.h>
#include <algorithm>
#include <csignal>
#include "engine/engine.h"
#include "engine/log.h"
#include "engine/memory.h"
#include "engine/window.h"

namespace engine {

// ---- from the first moment to the last

static volatile std::sig_atomic_t isCalledOff = 0;

/// Ctrl+C, a logout and a closed terminal ask nobody, but what waits to be written still is. Whoever insists ends the
/// game at once.
static void endOnSignals() {
    isCalledOff = 0;
    for (const int number : {SIGINT, SIGTERM, SIGHUP}) {
        // A handler may do very little, so it sets the flag and gives this one signal back to the
        // system. A second Ctrl+C then ends the process, while a SIGTERM after a Ctrl+C still
        // comes here first.
        const auto before = std::signal(number, [](int heard) {
            isCalledOff = 1;
            std::signal(heard, SIG_DFL);
        });
        // A program started with nohup, for example, goes on ignoring SIGHUP.
        if (before == SIG_IGN) std::signal(number, SIG_IGN);  // the shell's wish
    }
}

System::System(Engine& engine) : engine_(engine) {
    engine.loop.at(Stage::input, [this] { receive(); });
    if (engine.headless) return;
    endOnSignals();
    open();
}

void System::open() {
    SDL_SetHint(SDL_HINT_ANDROID_TRAP_BACK_BUTTON, "1");  // it asks, and does not end the game
    if (SDL_Init(SDL_INIT_VIDEO) != 0)
        return log(std::string("there is no screen, the game runs without: ") + SDL_GetError());

    window_ = std::make_unique<Window>(engine_);
    // A window that failed is thrown away, so the other methods need to test only the pointer.
    if (*window_) return;
    log(std::string("no window, the game runs without: ") + SDL_GetError());
    window_.reset();
}

System::~System() {
    if (!window_) return;
    // The window has to go before the video system it was made with.
    window_.reset();
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void System::run(const std::function<bool()>& isDone) {
    // Without this the time between construction and run() would count as part of the first frame.
    lastFrame_ = std::chrono::steady_clock::now();
    while (!isOver_ && !isDone()) frame();
}

void System::frame() {
    const auto now = std::chrono::steady_clock::now();
    // Measured from the start of the last frame to the start of this one, so the time spent
    // drawing and waiting is included.
    const double seconds = std::chrono::duration<double>(now - std::exchange(lastFrame_, now)).count();
    if (engine_.loop.advance(seconds) > 0) draw();  // between two steps nothing changes
    if (isCalledOff != 0) quit();
    // Two milliseconds of rest keep the loop from using a whole processor core. They are left out
    // while there is a window and readyMemory() returns true.
    if (!window_ || !readyMemory()) SDL_Delay(2);
}

void System::draw() {
    if (window_) window_->draw();
}

Size System::frameSize() const { return window_ ? window_->pixels() : engine_.settings.design; }

void System::resize(int w, int h) {
    if (window_) window_->resize(w, h);
}

// ---- input

void System::focus(bool active) {
    if (!active) engine_.touches.cancel();
    if (onFocus) engine_.loop.event([&] { onFocus(active); });
    // Last, so that what the handler puts into the store is written too. A phone may end a game in
    // the background without another call.
    if (!active) engine_.store.writeNow();
}

void System::press(std::string_view key) {
    if (engine_.keyboard.press(key)) return;
    if (onKey) engine_.loop.event([&] { onKey(key); });
}

void System::receive() {
    if (!window_) return;
    // All waiting events are taken before the focus is looked at, since one of them may change it.
    for (SDL_Event event; SDL_PollEvent(&event) != 0;) take(event);
    Item* const input = Scene::item(engine_.keyboard.focused());
    const bool isTyping = input != nullptr;
    // Repeated each time while an input has the focus, because it may move on the screen.
    if (isTyping) window_->typesAt(engine_.scene.worldOf(*input).around(input->rect()));
    // SDL is told only when its state differs from the wanted one, not at every step.
    if (isTyping == (SDL_IsTextInputActive() == SDL_TRUE)) return;
    if (isTyping) SDL_StartTextInput();
    else SDL_StopTextInput();
}

void System::take(const SDL_Event& event) {
    switch (event.type) {
        case SDL_QUIT:
            // With a handler the game goes on, and the handler decides whether it ends.
            if (onClose) engine_.loop.event(onClose);
            else quit();
            break;
        case SDL_WINDOWEVENT:
            if (event.window.event == SDL_WINDOWEVENT_EXPOSED) window_->expose();
            if (event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED) {
                // A new size changes how window places map to the stage, so a touch begun before
                // would jump.
                engine_.touches.cancel();
                window_->expose();
            }
            if (event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED) focus(true);
            if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) focus(false);
            break;
        // Going to the background counts as losing the focus, which also writes the store.
        case SDL_APP_WILLENTERBACKGROUND:
        case SDL_APP_DIDENTERFOREGROUND:
            focus(event.type == SDL_APP_DIDENTERFOREGROUND);
            break;
        case SDL_RENDER_TARGETS_RESET:
        // After a reset the contents of render targets, or all textures, are lost and have to be
        // made again.
        case SDL_RENDER_DEVICE_RESET:
            window_->renew();
            break;
        case SDL_TEXTINPUT:
            engine_.keyboard.type(event.text.text);
            break;
        case SDL_TEXTEDITING:
            engine_.keyboard.compose(event.edit.text);
            break;
        case SDL_KEYDOWN:
        case SDL_KEYUP:
            takeKey(event);
            break;
        default:
            takeMouse(event);  // a finger comes as a mouse, too
    }
}

void System::takeKey(const SDL_Event& event) {
    std::string key = SDL_GetKeyName(event.key.keysym.sym);
    if (key == "AC Back") key = "Back";
    if (key == "Keypad Enter") key = "Return";
    if (event.type == SDL_KEYDOWN) {
        // Only keys with a name of one character become commands: Ctrl and C give "Ctrl+C", but
        // Ctrl and Return stay "Return".
        const bool isCommand = key.size() == 1 && (event.key.keysym.mod & KMOD_CTRL) != 0;
        // The keyboard acts when a key goes down, onKey when it comes up. The used key is
        // remembered so that a Return taken by an input does not also reach onKey on release. The
        // name is stored without "Ctrl+", as Ctrl may be let go first.
        if (engine_.keyboard.press(isCommand ? "Ctrl+" + key : key)) usedKey_ = key;
    } else if (std::exchange(usedKey_, "") != key && onKey) {
        engine_.loop.event([&] { onKey(key); });
    }
}

void System::takeMouse(const SDL_Event& event) {
    const auto stage = [toStage = window_->fromStage().inverse()](int x, int y) {
        return toStage * Point{static_cast<float>(x), static_cast<float>(y)};
    };
    const bool isLeft = event.button.button == SDL_BUTTON_LEFT;
    // A touch begins only where the window shows the stage. Its end and its moves pass from
    // anywhere, or a drag that leaves the picture would never finish.
    if (event.type == SDL_MOUSEBUTTONDOWN && isLeft && window_->shows(event.button.x, event.button.y))
        engine_.touches.begin(stage(event.button.x, event.button.y));
    if (event.type == SDL_MOUSEBUTTONUP && isLeft) engine_.touches.end(stage(event.button.x, event.button.y));
    if (event.type == SDL_MOUSEMOTION) engine_.touches.move(stage(event.motion.x, event.motion.y));
    if (event.type != SDL_MOUSEWHEEL) return;
    constexpr float notch = 80;  // units
    // SDL counts up as positive, offsets grow downwards: one notch down is -1 and becomes 80
    // units.
    engine_.touches.wheel(stage(event.wheel.mouseX, event.wheel.mouseY), -event.wheel.preciseY * notch);
}

// ---- clipboard and browser

std::string System::clipboard() const {
    if (!window_) return clipboard_;
    // SDL hands over the text as memory that only SDL_free may release.
    const std::unique_ptr<char, void (*)(void*)> text(SDL_GetClipboardText(), SDL_free);
    return text ? text.get() : "";
}

void System::copy(const std::string& text) {
    clipboard_ = text;
    if (window_) SDL_SetClipboardText(text.c_str());
}

bool System::browse(const std::string& address) {
    const bool isWeb = address.starts_with("http://") || address.starts_with("https://");
    // The unsigned type lets the bytes of UTF-8 letters pass; as signed values they would be
    // negative and count as below a space.
    const bool isPlain = std::ranges::all_of(address, [](unsigned char c) { return c > ' ' && c != 0x7F; });
    if (!isWeb || !isPlain) return false;
    browsed_ = address;
    // Without a window nothing is opened, and the answer is true.
    return !window_ || SDL_OpenURL(address.c_str()) == 0;
}

}  // namespace engine
