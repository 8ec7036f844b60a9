// The system's window. The last frame is kept: only what has changed is drawn and sent to the screen.
#pragma once
#include <SDL.h>
#include "engine/painter.h"
#include "engine/system.h"

namespace engine {

struct System::Window {
    explicit Window(Engine& engine);
    explicit operator bool() const { return renderer_ != nullptr; }

    void draw();                          // nothing while nobody can see it
    void expose() { isExposed_ = true; }  // the system has lost what it showed
    void renew();                         // the graphics card has lost all pictures
    void resize(int w, int h) { SDL_SetWindowSize(window_.get(), w, h); }
    void typesAt(const Rect& rect);  // there an input method shows what it has to offer

    Size pixels() const;
    Matrix fromStage() const;        // to the window's points
    bool shows(int x, int y) const;  // false: there it is black

private:
    struct Close {
        void operator()(SDL_Window* window) const { SDL_DestroyWindow(window); }
        void operator()(SDL_Renderer* renderer) const { SDL_DestroyRenderer(renderer); }
    };
    void createRenderer();
    void drawWithoutCard();
    SDL_Rect placeIn(Size window) const;
    bool fitPicture(const SDL_Rect& place);  // false: there is none
    void show(std::span<const SDL_Rect> parts, const SDL_Rect& place);
    void send(std::span<const SDL_Rect> parts, const SDL_Rect& place);

    Engine& engine_;
    std::unique_ptr<SDL_Window, Close> window_;
    Pixels ground_;  // for a renderer without a window; none: a graphics card draws
    std::unique_ptr<SDL_Renderer, Close> renderer_;
    TexturePtr picture_;  // the last frame
    std::unique_ptr<Painter> painter_;
    bool isExposed_ = true;
    Rect input_;
};

}  // namespace engine
