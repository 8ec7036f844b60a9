/*
 * Loads images into textures when they are first asked for and drops them when they take too much
 * room. Those of up to 256 pixels on both sides are packed in rows on shared pages, larger ones
 * get a texture of their own. A place is found by the image's number, and its frame stamp tells
 * whether it is loaded and how recently it was used. nextFrame() has to run between frames, since
 * it moves that clock and does the dropping.
 */
#include "engine/textures.h"
#include <algorithm>
#include "engine/pixels.h"

namespace engine {

static constexpr int pageSize = 1024, largestLetter = 48;
static constexpr std::size_t mostPages = 16;
static constexpr std::int64_t mostOwnPixels = 32'000'000;  // of large images: 128 MB
static constexpr std::int64_t mostRecentPixels = 5'000'000;

static std::int64_t areaOf(const Pixels& pixels) { return std::int64_t{pixels->w} * pixels->h; }

// Counting starts at 1, which leaves 0 for no texture. The number sits in the texture's user data,
// so nothing else may be stored there.
TexturePtr numbered(SDL_Texture* texture) {
    static std::uintptr_t last = 0;
    SDL_SetTextureUserData(texture, reinterpret_cast<void*>(++last));
    return TexturePtr(texture);
}

std::uint64_t numberOf(SDL_Texture* texture) {
    return texture ? reinterpret_cast<std::uintptr_t>(SDL_GetTextureUserData(texture)) : 0;
}

TexturePtr Textures::create(int w, int h) const {
    return numbered(SDL_CreateTexture(&renderer_, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STATIC, w, h));
}

const Textures::Place& Textures::of(const Image& image) {
    // At least doubles, so that rising numbers don't move the list each time: number 10 in a list
    // of 8 makes it 16 long.
    if (image.id >= places_.size()) places_.resize(std::max<std::size_t>(image.id + 1, places_.size() * 2));
    Place& place = places_[image.id];
    if (place.used < 0) load(image, place);
    // Stamped even if loading failed, so a broken image is not loaded again on each call.
    place.used = frame_;
    return place;
}

Pixels Textures::pixelsOf(const Image& image) {
    constexpr std::size_t mostRecent = 256;
    for (const auto& [id, pixels] : recent_)
        if (id == image.id) return pixels;
    Pixels pixels = image.load ? image.load() : nullptr;
    if (!pixels || std::max(pixels->w, pixels->h) <= largestLetter) return pixels;
    recent_.emplace_back(image.id, pixels);
    recentPixels_ += areaOf(pixels);
    // The oldest go first. An image above the pixel limit pushes out all others and then itself,
    // but is still returned.
    for (; recentPixels_ > mostRecentPixels || recent_.size() > mostRecent; recent_.pop_front())
        recentPixels_ -= areaOf(recent_.front().second);
    return pixels;
}

void Textures::load(const Image& image, Place& place) {
    const Pixels pixels = pixelsOf(image);
    if (!pixels) return;
    if (pixels->w <= largestShared && pixels->h <= largestShared) return share(pixels, place);
    place.own = create(pixels->w, pixels->h);
    place.texture = place.own.get();
    place.isOpaque = isOpaque(pixels);
    ownPixels_ += areaOf(pixels);
    SDL_UpdateTexture(place.texture, nullptr, pixels->pixels, pixels->pitch);
}

Textures::Shelf& Textures::shelfFor(int w, int h) {
    // An image 40 high accepts shelves from 40 to 54, which bounds the height wasted.
    for (Shelf& shelf : shelves_)
        if (shelf.height >= h && shelf.height <= h + h / 4 + 4 && shelf.used + w <= pageSize) return shelf;
    if (pages_.empty() || pageTop_ + h > pageSize) {
        pages_.push_back(create(pageSize, pageSize));
        // The gaps between images are never written later, so the page must be cleared here. 32
        // strips of 32 rows cover it.
        const Pixels clear = blank(pageSize, pageSize / 32);  // a small one, for fresh memory is dear
        for (SDL_Rect strip{0, 0, clear->w, clear->h}; strip.y < pageSize; strip.y += strip.h)
            SDL_UpdateTexture(pages_.back().get(), &strip, clear->pixels, clear->pitch);
        pageTop_ = 0;
    }
    shelves_.push_back({static_cast<int>(pages_.size()) - 1, pageTop_, h, 0});
    pageTop_ += h;
    return shelves_.back();
}

void Textures::share(const Pixels& pixels, Place& place) {
    constexpr int gap = 1;  // clear, so that neighbours don't shine through at the edges
    Shelf& shelf = shelfFor(pixels->w + gap, pixels->h + gap);
    const SDL_Rect part{shelf.used, shelf.top, pixels->w, pixels->h};
    shelf.used += pixels->w + gap;
    place.texture = pages_[shelf.page].get();
    SDL_UpdateTexture(place.texture, &part, pixels->pixels, pixels->pitch);
    const auto partOf = [](int pixel) { return static_cast<float>(pixel) / pageSize; };
    place.left = partOf(part.x);
    place.top = partOf(part.y);
    place.right = partOf(part.x + part.w);
    place.bottom = partOf(part.y + part.h);
}

bool Textures::forget(const Image& image) {
    if (image.id >= places_.size() || !places_[image.id].texture) return true;
    const bool isAlone = places_[image.id].own != nullptr;
    if (isAlone) places_[image.id] = {};
    return isAlone;
}

void Textures::nextFrame() {
    ++frame_;
    // Pages given up in the last call are freed now, one frame late, and those given up below wait
    // in their stead.
    pastPages_.clear();
    if (pages_.size() > mostPages) {
        // Shared images can't be dropped singly, so all go at once and are loaded again when next
        // asked for.
        for (Place& place : places_)
            if (!place.own) place = {};
        pastPages_ = std::exchange(pages_, {});
        shelves_.clear();
    }
    if (ownPixels_ <= mostOwnPixels) return;
    ownPixels_ = 0;
    for (Place& place : places_) {
        if (!place.own) continue;
        // The counter has already moved on: when it becomes 10, an image used in frame 9 stays and
        // one last used in 8 goes.
        if (place.used < frame_ - 1) {
            place = {};
            continue;
        }
        int w = 0, h = 0;
        SDL_QueryTexture(place.texture, nullptr, nullptr, &w, &h);
        ownPixels_ += std::int64_t{w} * h;
    }
}

}  // namespace engine
