// What can be drawn: picture files, glyphs, and copies of them. Decoded when first drawn.
#pragma once
#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include "engine/picture.h"

struct SDL_Surface;

namespace engine {

class Files;

/// 32 bits each: alpha, red, green, blue; none of a broken file.
using Pixels = std::shared_ptr<SDL_Surface>;
Pixels blank(int w, int h);

struct Image {
    int w = 0, h = 0;                           // pixels, and design units
    Insets borders{};                           // they keep their width wherever the picture is stretched
    std::function<Pixels()> load{};             // again after its texture was dropped
    std::uint32_t id = 0;                       // no two share one, not even one after the other
    Image *grey = nullptr, *blurred = nullptr;  // made when first asked for
};

inline Size sizeOf(const Image& image) { return {static_cast<float>(image.w), static_cast<float>(image.h)}; }

class Images {
public:
    explicit Images(const Files& files) : files_(files) {}
    Images(const Images&) = delete;

    /// The size comes from the file's header. None if the file is missing, broken or too large.
    Image* find(std::string_view path);

    Image make(int w, int h, std::function<Pixels()> load);
    Image& grey(Image& image);
    Image& blurred(Image& image);

private:
    struct Hash {
        using is_transparent = void;
        std::size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
    };

    const std::map<std::string, Insets, std::less<>>& borders();

    const Files& files_;
    std::optional<std::map<std::string, Insets, std::less<>>> borders_;  // of the file slices.tsv
    std::deque<Image> images_;
    std::unordered_map<std::string, Image*, Hash, std::equal_to<>> known_;
    std::uint32_t lastId_ = 0;
};

/// How wide and high the picture of a file is, without decoding it; nothing if it is none.
struct PixelSize {
    int w = 0, h = 0;
};
PixelSize headerSize(const std::string& file);

}  // namespace engine
