// The game font, and characters out of a text.
#pragma once
#include <cairo.h>
#include <string>
#include <string_view>
#include <vector>

namespace art {

/// One face for each thread, since the font library doesn't share them.
cairo_font_face_t* gameFont(bool bold);
std::vector<std::string> letters(std::string_view text);

}  // namespace art
