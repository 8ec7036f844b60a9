/*
 * Hands out the cairo faces of the game font and cuts UTF-8 into characters. gameFont opens a face
 * when a thread first asks for it and keeps it for later calls, so callers only borrow it.
 */
#include "text.h"
#include <cairo-ft.h>
#include <stdexcept>

namespace art {

/// In the first of these weights that the font's package has.
static cairo_font_face_t* openFont(std::initializer_list<const char*> weights) {
    thread_local FT_Library library = [] {
        FT_Library made;
        FT_Init_FreeType(&made);
        return made;
    }();
    FT_Face face;
    for (const char* weight : weights) {
        const std::string path = FONT_FOLDER "/LXGWWenKai-" + std::string(weight) + ".ttf";
        // FreeType returns 0 for success, so a missing weight leads on to the next one.
        if (!FT_New_Face(library, path.c_str(), 0, &face)) return cairo_ft_font_face_create_for_ft_face(face, 0);
    }
    throw std::runtime_error("no font in " FONT_FOLDER);
}

cairo_font_face_t* gameFont(bool bold) {
    thread_local cairo_font_face_t* faces[2] = {};
    auto*& face = faces[bold];
    if (!face) face = bold ? openFont({"Bold", "Medium"}) : openFont({"Regular"});
    return face;
}

std::vector<std::string> letters(std::string_view text) {
    std::vector<std::string> result;
    for (const char byte : text) {
        // Bytes of the form 10xxxxxx continue a character: the three of 大 end up in one string.
        const bool continues = (byte & 0xC0) == 0x80;
        if (continues && !result.empty()) result.back() += byte;
        else result.emplace_back(1, byte);
    }
    return result;
}

}  // namespace art
