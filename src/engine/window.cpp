/*
 * Opens the window, keeps a picture of the stage in it and brings that picture to the screen. A
 * frame works out where the stage lies, fits the picture to that size, lets the painter renew what
 * has changed and then shows it. There are two ways to show: through a renderer on the graphics
 * card, or by copying the changed parts into the window's surface, and ground_ is set in the
 * second case. Drawing counts in pixels, while places for input are in the window's own points.
 * draw() needs a window and a renderer that could be created.
 */
#include "engine/window.h"
#include <algorithm>
#include <cmath>
#include <string_view>
#include "engine/engine.h"
#include "engine/log.h"

namespace engine {

System::Window::Window(Engine& engine) : engine_(engine) {
    const auto w = static_cast<int>(engine.settings.design.w), h = static_cast<int>(engine.settings.design.h);
    SDL_Rect screen{0, 0, w, h};
    SDL_GetDisplayUsableBounds(0, &screen);
    // Never enlarges, and leaves room around the window. A design of 1080 by 1920 on a usable area
    // of 1920 by 1080 gives 0.5175, so the window becomes 558 by 993.
    const double fits = std::min({1.0, 0.95 * screen.w / w, 0.92 * screen.h / h});
    window_.reset(SDL_CreateWindow(engine.settings.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                                   static_cast<int>(w * fits), static_cast<int>(h * fits),
                                   SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI));
    if (window_) createRenderer();
    if (renderer_) renew();
}

// ---- who draws

/// Without a graphics card OpenGL may still be there, drawn by all cores. That costs a hundred times as much as to send
/// the changes ourselves.
static bool isCardMissing(SDL_Renderer& renderer) {
    SDL_RendererInfo info;
    if (SDL_GetRendererInfo(&renderer, &info) != 0 || (info.flags & SDL_RENDERER_SOFTWARE) != 0) return true;
    constexpr unsigned nameOfRenderer = 0x1F01;
    const auto ask = reinterpret_cast<const char* (*)(unsigned)>(SDL_GL_GetProcAddress("glGetString"));
    const char* const answer = ask ? ask(nameOfRenderer) : nullptr;
    // glGetString may answer null, from which a string_view must not be made. An empty name counts
    // as a card that is there.
    const std::string_view name = answer ? answer : "";
    return name.find("llvmpipe") != name.npos || name.find("softpipe") != name.npos;
}

void System::Window::createRenderer() {
    // Both hints have to be set before the renderer, the textures and the window's surface are
    // made, for SDL reads them then.
    SDL_SetHint(SDL_HINT_RENDER_SCALE_QUALITY, "linear");
    SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");  // else the window's surface would be sent through OpenGL
    renderer_.reset(SDL_CreateRenderer(window_.get(), -1, SDL_RENDERER_PRESENTVSYNC));
    if (!renderer_ || isCardMissing(*renderer_)) drawWithoutCard();
}

void System::Window::drawWithoutCard() {
    // Painter and picture hold textures of the renderer and have to go before it. The renderer
    // itself must go before the window's surface is asked for, since SDL doesn't allow both on one
    // window.
    painter_.reset();
    picture_.reset();
    renderer_.reset();
    if (SDL_GetWindowSurface(window_.get())) {
        // A software renderer needs a surface to start with, but everything is drawn on the
        // picture, so one pixel is enough.
        ground_ = blank(1, 1);
        renderer_.reset(SDL_CreateSoftwareRenderer(ground_.get()));
    } else {
        renderer_.reset(SDL_CreateRenderer(window_.get(), -1, SDL_RENDERER_PRESENTVSYNC));
    }
}

void System::Window::renew() {
    painter_.reset();
    painter_ = std::make_unique<Painter>(*renderer_, engine_.scene, engine_.images);
    picture_.reset();
    // The new picture is empty, so the next frame has to show all of it and the black bands too.
    isExposed_ = true;
}

// ---- where

Size System::Window::pixels() const {
    int w = 0, h = 0;
    // The software renderer would answer with the size of its single pixel.
    if (ground_) SDL_GetWindowSize(window_.get(), &w, &h);
    else SDL_GetRendererOutputSize(renderer_.get(), &w, &h);
    return {static_cast<float>(w), static_cast<float>(h)};
}

/// A phone's screen is filled, however tall it is.
static bool hasWholeScreen(SDL_Window& window) {
    SDL_Rect screen{};
    int w = 0;
    SDL_GetWindowSize(&window, &w, nullptr);
    return SDL_GetDisplayBounds(SDL_GetWindowDisplayIndex(&window), &screen) == 0 && w >= screen.w;
}

/// The stage keeps its shape, and the rest of the window is black.
SDL_Rect System::Window::placeIn(Size window) const {
    constexpr float unseen = 1.01f;  // phones differ a little from the stage's shape
    const Size design = engine_.settings.design;
    const float shape = engine_.scene.stage().scale().y * design.w / design.h;  // the bands of a squeezed one count
    // The width that suits the window's height, and the height that suits its width. For a shape
    // of 0.5625 and a window of 1000 by 2000 these are 1125 and 1778: the width is cut to 1000,
    // and the stage lies 111 below the top. On a whole screen the height becomes 2000 instead.
    Size size{std::round(window.h * shape), std::round(window.w / shape)};
    if (window.w <= size.w * unseen) size.w = window.w;
    if (window.h <= size.h * unseen || hasWholeScreen(*window_)) size.h = window.h;
    return {static_cast<int>((window.w - size.w) / 2), static_cast<int>((window.h - size.h) / 2),
            static_cast<int>(size.w), static_cast<int>(size.h)};
}

static Size pointsOf(SDL_Window& window) {
    int w = 0, h = 0;
    SDL_GetWindowSize(&window, &w, &h);
    return {static_cast<float>(w), static_cast<float>(h)};
}

bool System::Window::shows(int x, int y) const {
    const SDL_Rect place = placeIn(pointsOf(*window_));
    const SDL_Point at{x, y};
    return SDL_PointInRect(&at, &place) == SDL_TRUE;
}

Matrix System::Window::fromStage() const {
    const SDL_Rect place = placeIn(pointsOf(*window_));
    const auto x = static_cast<float>(place.x), y = static_cast<float>(place.y);
    const auto w = static_cast<float>(place.w), h = static_cast<float>(place.h);
    const Size design = engine_.settings.design;
    // Read from the right: the stage's own transform, the scale to the window, then the shift. The
    // stage counts upwards and the window downwards, hence the negative scale and the start at the
    // lower edge, y + h.
    return Matrix::shift({x, y + h}) * Matrix::scale(w / design.w, -h / design.h) *
           localOf(*Scene::item(engine_.scene.stage()));
}

void System::Window::typesAt(const Rect& rect) {
    const Rect around = fromStage().around(rect);
    // SDL hears of it only when the place has changed.
    if (std::exchange(input_, around) == around) return;
    const SDL_Rect place{toWhole(around.x), toWhole(around.y), toWhole(around.w), toWhole(around.h)};
    SDL_SetTextInputRect(&place);
}

// ---- frames

void System::Window::draw() {
    if ((SDL_GetWindowFlags(window_.get()) & (SDL_WINDOW_HIDDEN | SDL_WINDOW_MINIMIZED)) != 0) return;
    const SDL_Rect place = placeIn(pixels()), whole{0, 0, place.w, place.h};
    // Without news nothing is presented, and the window keeps what it shows.
    if (!isExposed_ && !painter_->hasNews(place.w, place.h)) return;

    if (!fitPicture(place)) {  // some cards can't draw on a picture, or not on one as large
        // renew() leaves the window marked as exposed, so the next call draws everything the other
        // way.
        if (!ground_) drawWithoutCard(), renew();
        return;
    }
    SDL_SetRenderTarget(renderer_.get(), picture_.get());
    const std::span<const SDL_Rect> changed = painter_->frame(place.w, place.h);
    // Must come before the target is reset, because send() reads its pixels from the picture as
    // the current target. The mark is cleared last, for send() looks at it as well.
    if (isExposed_) show({&whole, 1}, place);
    else if (!changed.empty()) show(changed, place);
    SDL_SetRenderTarget(renderer_.get(), nullptr);
    isExposed_ = false;
}

bool System::Window::fitPicture(const SDL_Rect& place) {
    int w = 0, h = 0;
    if (picture_) SDL_QueryTexture(picture_.get(), nullptr, nullptr, &w, &h);
    if (w == place.w && h == place.h) return true;
    // With the window's own format the pixels can be copied to its surface without conversion.
    const Uint32 format = ground_ ? SDL_GetWindowPixelFormat(window_.get()) : SDL_PIXELFORMAT_ARGB8888;
    picture_.reset(SDL_CreateTexture(renderer_.get(), format, SDL_TEXTUREACCESS_TARGET, place.w, place.h));
    if (picture_) SDL_SetTextureBlendMode(picture_.get(), SDL_BLENDMODE_NONE);
    return picture_ != nullptr;
}

void System::Window::show(std::span<const SDL_Rect> parts, const SDL_Rect& place) {
    if (ground_) return send(parts, place);
    // The parts don't matter here: after a present the back buffer's content is undefined, so
    // bands and picture are drawn in full.
    SDL_SetRenderTarget(renderer_.get(), nullptr);
    SDL_SetRenderDrawColor(renderer_.get(), 0, 0, 0, 255);
    SDL_RenderClear(renderer_.get());
    SDL_RenderCopy(renderer_.get(), picture_.get(), nullptr, &place);
    SDL_RenderPresent(renderer_.get());
}

void System::Window::send(std::span<const SDL_Rect> parts, const SDL_Rect& place) {
    // Asked for each time, since SDL makes the old surface invalid when the window changes its
    // size.
    SDL_Surface* const screen = SDL_GetWindowSurface(window_.get());
    if (!screen) return;
    if (isExposed_) SDL_FillRect(screen, nullptr, 0);
    std::vector<SDL_Rect> places;
    for (const SDL_Rect& part : parts) {
        const SDL_Rect& to = places.emplace_back(SDL_Rect{place.x + part.x, place.y + part.y, part.w, part.h});
        // The address of the part's first pixel on the screen. With a pitch of 4000 and 4 bytes
        // per pixel, x = 10 and y = 2 lie 8040 bytes in.
        char* const first = static_cast<char*>(screen->pixels) + std::ptrdiff_t{to.y} * screen->pitch +
                            std::ptrdiff_t{to.x} * screen->format->BytesPerPixel;
        SDL_RenderReadPixels(renderer_.get(), &part, screen->format->format, first, screen->pitch);
    }
    // The bands were painted too, so the whole surface must go out and not just the parts.
    if (isExposed_) SDL_UpdateWindowSurface(window_.get());
    else SDL_UpdateWindowSurfaceRects(window_.get(), places.data(), static_cast<int>(places.size()));
}

}  // namespace engine
