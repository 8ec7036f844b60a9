#include "engine/system.h"
#include <SDL.h>
#include <algorithm>
#include <chrono>
#include "engine/engine.h"
#include "engine/log.h"
#include "engine/memory.h"
#include "engine/painter.h"

namespace engine {

struct System::Window {
    struct Close {
        void operator()(SDL_Window* window) const { SDL_DestroyWindow(window); }
        void operator()(SDL_Renderer* renderer) const { SDL_DestroyRenderer(renderer); }
    };
    std::unique_ptr<SDL_Window, Close> window{};
    std::unique_ptr<SDL_Renderer, Close> renderer{};
    std::unique_ptr<Painter> painter{};
    bool isExposed = true;  // the system has lost what was drawn
    Rect input{};           // where the system thinks that somebody types

    Size pixels() const {
        int w = 0, h = 0;
        SDL_GetRendererOutputSize(renderer.get(), &w, &h);
        return {static_cast<float>(w), static_cast<float>(h)};
    }
    /// From the stage to the window, whose y goes down.
    Matrix fromStage(const Engine& engine) const {
        int w = 1, h = 1;
        SDL_GetWindowSize(window.get(), &w, &h);
        const Size design = engine.settings.design;
        const auto high = static_cast<float>(h);
        return Matrix::shift({0, high}) * Matrix::scale(static_cast<float>(w) / design.w, -high / design.h) *
               localOf(*Scene::item(engine.scene.stage()));
    }
    /// There an input method shows what it has to offer.
    void typesAt(const Rect& rect) {
        if (std::exchange(input, rect) == rect) return;
        const SDL_Rect place{static_cast<int>(rect.x), static_cast<int>(rect.y), static_cast<int>(rect.w),
                             static_cast<int>(rect.h)};
        SDL_SetTextInputRect(&place);
    }
};

System::System(Engine& engine) : engine_(engine) {
    engine.loop.at(Stage::input, [this] { receive(); });
    if (!engine.headless) open();
}

void System::open() {
    if (SDL_Init(SDL_INIT_VIDEO) != 0)
        return log(std::string("there is no screen, the game runs without: ") + SDL_GetError());

    const auto w = static_cast<int>(engine_.settings.design.w), h = static_cast<int>(engine_.settings.design.h);
    SDL_Rect screen{0, 0, w, h};
    SDL_GetDisplayUsableBounds(0, &screen);
    const double fits = std::min({1.0, 0.95 * screen.w / w, 0.92 * screen.h / h});
    window_ = std::make_unique<Window>();
    window_->window.reset(SDL_CreateWindow(
        engine_.settings.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, static_cast<int>(w * fits),
        static_cast<int>(h * fits), SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI));
    SDL_SetHint(SDL_HINT_RENDER_SCALE_QUALITY, "linear");
    if (window_->window)
        window_->renderer.reset(SDL_CreateRenderer(window_->window.get(), -1, SDL_RENDERER_PRESENTVSYNC));
    if (!window_->renderer) {
        log(std::string("no window, the game runs without: ") + SDL_GetError());
        return window_.reset();
    }
    window_->painter = std::make_unique<Painter>(*window_->renderer, engine_.scene, engine_.images);
}

System::~System() {
    if (!window_) return;
    window_.reset();
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void System::run(const std::function<bool()>& isDone) {
    using Time = std::chrono::steady_clock;
    for (auto last = Time::now(); !isOver_ && !isDone();) {
        const auto now = Time::now();
        engine_.loop.advance(std::chrono::duration<double>(now - std::exchange(last, now)).count());
        if (window_) draw();
        if (!window_ || !readyMemory()) SDL_Delay(2);
    }
}

void System::draw() {
    const Size size = window_->pixels();
    const int w = static_cast<int>(size.w), h = static_cast<int>(size.h);
    if (!window_->painter->hasNews(w, h) && !std::exchange(window_->isExposed, false)) return;
    window_->painter->frame(w, h);
    SDL_RenderPresent(window_->renderer.get());
}

Size System::frameSize() const { return window_ ? window_->pixels() : engine_.settings.design; }

void System::resize(int w, int h) {
    if (window_) SDL_SetWindowSize(window_->window.get(), w, h);
}

// ---- input

void System::focus(bool active) {
    if (!active) engine_.touches.cancel();
    if (onFocus) engine_.loop.event([&] { onFocus(active); });
}

void System::press(std::string_view key) {
    if (engine_.keyboard.press(key)) return;
    if (onKey) engine_.loop.event([&] { onKey(key); });
}

void System::receive() {
    if (!window_) return;
    for (SDL_Event event; SDL_PollEvent(&event) != 0;) take(event);
    Item* const input = Scene::item(engine_.keyboard.focused());
    const bool isTyping = input != nullptr;
    if (isTyping)
        window_->typesAt(window_->fromStage(engine_).around(engine_.scene.worldOf(*input).around(input->rect())));
    if (isTyping == (SDL_IsTextInputActive() == SDL_TRUE)) return;
    if (isTyping) SDL_StartTextInput();
    else SDL_StopTextInput();
}

void System::take(const SDL_Event& event) {
    switch (event.type) {
        case SDL_QUIT:
            if (onClose) engine_.loop.event(onClose);
            else quit();
            break;
        case SDL_WINDOWEVENT:
            if (event.window.event == SDL_WINDOWEVENT_EXPOSED) window_->isExposed = true;
            if (event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED) engine_.touches.cancel();
            if (event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED) focus(true);
            if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) focus(false);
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
    if (key == "AC Back") key = "Escape";
    if (key == "Keypad Enter") key = "Return";
    if (event.type == SDL_KEYDOWN) {
        const bool isCommand = key.size() == 1 && (event.key.keysym.mod & KMOD_CTRL) != 0;
        if (engine_.keyboard.press(isCommand ? "Ctrl+" + key : key)) usedKey_ = key;
    } else if (std::exchange(usedKey_, "") != key && onKey) {
        engine_.loop.event([&] { onKey(key); });
    }
}

void System::takeMouse(const SDL_Event& event) {
    const auto stage = [toStage = window_->fromStage(engine_).inverse()](int x, int y) {
        return toStage * Point{static_cast<float>(x), static_cast<float>(y)};
    };
    const bool isLeft = event.button.button == SDL_BUTTON_LEFT;
    if (event.type == SDL_MOUSEBUTTONDOWN && isLeft) engine_.touches.begin(stage(event.button.x, event.button.y));
    if (event.type == SDL_MOUSEBUTTONUP && isLeft) engine_.touches.end(stage(event.button.x, event.button.y));
    if (event.type == SDL_MOUSEMOTION) engine_.touches.move(stage(event.motion.x, event.motion.y));
    if (event.type != SDL_MOUSEWHEEL) return;
    constexpr float notch = 80;  // units
    engine_.touches.wheel(stage(event.wheel.mouseX, event.wheel.mouseY), -event.wheel.preciseY * notch);
}

// ---- clipboard and browser

std::string System::clipboard() const {
    if (!window_) return clipboard_;
    const std::unique_ptr<char, void (*)(void*)> text(SDL_GetClipboardText(), SDL_free);
    return text ? text.get() : "";
}

void System::copy(const std::string& text) {
    clipboard_ = text;
    if (window_) SDL_SetClipboardText(text.c_str());
}

bool System::browse(const std::string& address) {
    const bool isWeb = address.starts_with("http://") || address.starts_with("https://");
    const bool isPlain = std::ranges::all_of(address, [](unsigned char c) { return c > ' ' && c != 0x7F; });
    if (!isWeb || !isPlain) return false;
    browsed_ = address;
    return !window_ || SDL_OpenURL(address.c_str()) == 0;
}

}  // namespace engine
