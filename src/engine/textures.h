// Images on their way to a renderer. Small ones share large textures, so that a screen is drawn in few calls.
#pragma once
#include <SDL.h>
#include <memory>
#include <vector>
#include "engine/images.h"

namespace engine {

struct FreeTexture {
    void operator()(SDL_Texture* texture) const { SDL_DestroyTexture(texture); }
};
using TexturePtr = std::unique_ptr<SDL_Texture, FreeTexture>;

/// No two textures share a number, not even one after the other, as addresses do.
TexturePtr numbered(SDL_Texture* texture);
std::uint64_t numberOf(SDL_Texture* texture);  // 0 of none

class Textures {
public:
    struct Place {
        SDL_Texture* texture = nullptr;  // none: the image is broken
        float left = 0, top = 0, right = 1, bottom = 1;
        bool isOpaque = false;
        std::int64_t used = -1;  // the frame; below 0: not loaded yet
        TexturePtr own{};        // of a large one
    };

    static constexpr int largestShared = 256;

    explicit Textures(SDL_Renderer& renderer) : renderer_(renderer) {}

    const Place& of(const Image& image);  // good until the next call
    Pixels pixelsOf(const Image& image);  // the latest are kept: a copy of another size often follows at once
    bool forget(const Image& image);      // false: it shares a texture with others, and nothing would be won
    void nextFrame();  // drops what nobody has used lately, once there is too much; it comes back by itself
    std::int64_t frame() const { return frame_; }

private:
    struct Shelf {
        int page, top, height, used;  // a row of images that are about as high
    };

    void load(const Image& image, Place& place);
    void share(const Pixels& pixels, Place& place);
    Shelf& shelfFor(int w, int h);
    TexturePtr create(int w, int h) const;

    SDL_Renderer& renderer_;
    std::vector<Place> places_;                  // by the number of the image
    std::vector<TexturePtr> pages_, pastPages_;  // the last frame may be drawn once more
    std::vector<Shelf> shelves_;
    std::deque<std::pair<std::uint32_t, Pixels>> recent_;  // by the number of the image, the oldest first
    std::int64_t frame_ = 0, ownPixels_ = 0, recentPixels_ = 0;
    int pageTop_ = 0;  // of the free part of the last page
};

}  // namespace engine
