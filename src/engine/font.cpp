/*
 * Turns bytes into characters, measures them in parts of the font size, and draws them as white
 * pictures that wait for a tint. A glyph is rendered once for each character, size and outline and
 * then stays in a map; an outlined one is grown from the plain one, which goes through the same
 * map. Now and then the map lets go of the pixels but keeps the entries, and their loaders draw
 * again from the font.
 */
#include "engine/font.h"
#include <SDL.h>
#include <ft2build.h>
#include <algorithm>
#include <cmath>
#include <iterator>
#include "engine/log.h"
#include "engine/pixels.h"
#include FT_FREETYPE_H
#include FT_ADVANCES_H

namespace engine {

// ---- characters

char32_t nextCharacter(std::string_view text, std::size_t& at) {
    // The caller makes sure that a byte is left at this place; an empty text must not come here.
    const auto first = static_cast<unsigned char>(text[at++]);
    if (first < 0x80) return first;
    const int more = first >= 0xF0 ? 3 : first >= 0xE0 ? 2 : 1;
    // The first byte keeps the bits below its length mark: for C3 A9 that is C3 & 1F = 3, and 3 <<
    // 6 | 29 gives E9. A byte that does not continue the sequence is left for the next call.
    char32_t character = first & (0x3F >> more);
    int read = 0;
    for (; read < more && at < text.size() && (text[at] & 0xC0) == 0x80; ++read)
        character = character << 6 | (text[at++] & 0x3F);
    // A character written with more bytes than it needs counts as broken: E0 80 80 gives 0, below
    // the 0x800 that three bytes start at.
    constexpr char32_t least[] = {0, 0x80, 0x800, 0x10000}, broken = 0xFFFD;
    const bool isWhole = first >= 0xC2 && first < 0xF5 && read == more && character >= least[more] &&
                         character < 0x110000 && (character < 0xD800 || character > 0xDFFF);
    return isWhole ? character : broken;
}

// ---- the file

void Font::Close::operator()(FT_LibraryRec_* library) const { FT_Done_FreeType(library); }

Font::Font(const std::string& file, Images& images) : images_(images) {
    FT_Library library = nullptr;
    FT_Init_FreeType(&library);
    // Owned before the first return, so that the library is freed also when there is no face.
    library_.reset(library);
    if (file.empty()) return;
    if (FT_New_Face(library, file.c_str(), 0, &face_) != 0) {
        log(file + " is no font, texts are measured as boxes and not drawn");
        face_ = nullptr;
        return;
    }
    const auto em = static_cast<float>(face_->units_per_EM);
    ascent_ = static_cast<float>(face_->ascender) / em;
    // The descender is below 0, so taking it away adds: 800 and -200 of 1000 units give a height
    // of 1.
    height_ = static_cast<float>(face_->ascender - face_->descender) / em;
}

Font::~Font() = default;

/// Characters that are as wide as high, as Chinese ones are.
static bool isWide(char32_t character) { return character >= 0x2E80; }

float Font::advance(char32_t character) {
    // Room for the first 65536 characters comes at once, so common texts do not make the table
    // grow again and again. The reference below holds because nothing resizes after it.
    if (character >= advances_.size()) advances_.resize(std::max<std::size_t>(character + 1, 0x10000), -1.0f);
    float& advance = advances_[character];
    if (advance >= 0) return advance;
    // Stays as the measure if there is no face or it can't tell the width, and is remembered like
    // a real one.
    advance = isWide(character) ? 1 : 0.5f;
    FT_Fixed units = 0;
    if (face_ && FT_Get_Advance(face_, FT_Get_Char_Index(face_, character), FT_LOAD_NO_SCALE, &units) == 0)
        advance = static_cast<float>(units) / static_cast<float>(face_->units_per_EM);
    return advance;
}

// ---- glyphs

/// White, with the shape as its alpha: it is tinted when drawn.
static Pixels pixelsOf(const FT_Bitmap& bitmap) {
    Pixels pixels = blank(static_cast<int>(bitmap.width), static_cast<int>(bitmap.rows));
    for (unsigned y = 0; y < bitmap.rows; ++y) {
        auto* const line = static_cast<std::uint8_t*>(pixels->pixels) + std::ptrdiff_t{pixels->pitch} * y;
        for (unsigned x = 0; x < bitmap.width; ++x)
            reinterpret_cast<std::uint32_t*>(line)[x] =
                std::uint32_t{bitmap.buffer[y * bitmap.pitch + x]} << 24 | 0xFFFFFF;
    }
    return pixels;
}

struct Shape {
    Pixels pixels{};  // none: nothing to draw
    float left = 0, top = 0;
};

static Shape drawn(FT_FaceRec_* face, char32_t character, int pixels) {
    if (!face) return {};
    FT_Set_Pixel_Sizes(face, 0, pixels);
    if (FT_Load_Char(face, character, FT_LOAD_RENDER | FT_LOAD_TARGET_LIGHT | FT_LOAD_NO_BITMAP) != 0) return {};
    // The face has one slot that the next character overwrites, so the pixels are copied out
    // before this returns.
    const FT_GlyphSlotRec& slot = *face->glyph;
    // A space ends here: it has an advance but no picture.
    if (slot.bitmap.width == 0 || slot.bitmap.rows == 0) return {};
    return {pixelsOf(slot.bitmap), static_cast<float>(slot.bitmap_left), static_cast<float>(slot.bitmap_top)};
}

/// Grown from the pixels: to stroke the curves of a Chinese character takes three times as long as to draw it.
static Shape outlined(const Glyph& plain, int quarters) {
    if (!plain.image.load) return {};
    const float width = static_cast<float>(quarters) / 4, margin = static_cast<float>(marginOf(width));
    // The picture grows by the margin on all sides, so its upper left corner moves left and up. 6
    // quarters are a stroke of 1.5 pixels.
    return {widened(plain.image.load(), width), plain.left - margin, plain.top + margin};
}

static Shape shapeOf(Font& font, FT_FaceRec_* face, char32_t character, int pixels, int outline) {
    return outline > 0 ? outlined(font.glyph(character, pixels), outline) : drawn(face, character, pixels);
}

const Glyph& Font::glyph(char32_t character, int pixels, int outline) {
    pixels = std::clamp(pixels, 1, 400);
    outline = std::clamp(outline, 0, 255);
    // The limits above keep the parts from running into each other: 8 bits for the outline, 16 for
    // the size. A at 32 pixels with outline 6 is 0x41002006.
    const std::uint64_t key = std::uint64_t{character} << 24 | std::uint64_t(pixels) << 8 | std::uint64_t(outline);
    if (const auto known = glyphs_.find(key); known != glyphs_.end()) return known->second;
    // An outlined glyph puts its plain one into the map while it is rendered. References to
    // entries outlast that, as the map moves no elements when it grows.
    const Glyph& fresh = glyphs_.emplace(key, render(character, pixels, outline)).first->second;

    constexpr std::size_t mostKept = 1000;
    if (glyphs_.size() % mostKept != 0) return fresh;
    for (auto& [drawn, glyph] : glyphs_)  // by now the textures have them; those that these drop are drawn once more
        if (glyph.image.load)
            glyph.image.load = [this, key = drawn] {
                return shapeOf(*this, face_, key >> 24, key >> 8 & 0xFFFF, key & 0xFF).pixels;
            };
    return fresh;
}

Glyph Font::render(char32_t character, int pixels, int outline) {
    const auto [shape, left, top] = shapeOf(*this, face_, character, pixels, outline);
    // An empty glyph is stored too, so a character without a shape is not tried again.
    if (!shape) return {};
    return {images_.make(shape->w, shape->h, [shape] { return shape; }), left, top};
}

}  // namespace engine
