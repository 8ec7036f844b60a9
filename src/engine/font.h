// The game's font: measures in design units, and glyphs at the size at which they appear.
#pragma once
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>
#include "engine/images.h"

struct FT_LibraryRec_;
struct FT_FaceRec_;

namespace engine {

/// A drawn character. Pixels, from the pen: to the right, and up from the line on which letters stand.
struct Glyph {
    Image image;
    float left = 0, top = 0;
};

class Font {
public:
    /// Without the file characters are measured as boxes, and nothing of them is drawn.
    Font(const std::string& file, Images& images);
    Font(const Font&) = delete;
    ~Font();

    // For a size of 1
    float advance(char32_t character);
    float ascent() const { return ascent_; }  // from the line up to the top of a text
    float height() const { return height_; }

    /// An outline lies around the character; it is so many quarters of a pixel wide.
    const Glyph& glyph(char32_t character, int pixels, int outline = 0);

private:
    struct Close {
        void operator()(FT_LibraryRec_* library) const;
    };
    Glyph render(char32_t character, int pixels, int outline);

    Images& images_;
    std::unique_ptr<FT_LibraryRec_, Close> library_;
    FT_FaceRec_* face_ = nullptr;  // none without the file; it ends with the library
    float ascent_ = 0.8f, height_ = 1;
    std::vector<float> advances_;  // by character; below 0: not measured yet
    std::unordered_map<std::uint64_t, Glyph> glyphs_;
};

/// The character that begins there; moves on behind it. Broken bytes give a replacement mark.
char32_t nextCharacter(std::string_view text, std::size_t& at);

}  // namespace engine
