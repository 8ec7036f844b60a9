// Characters and pictures in lines: what labels, inputs and rich texts have in common.
#pragma once
#include <span>
#include <vector>
#include "engine/font.h"
#include "engine/text.h"

namespace engine {

class Painter;

/// A stretch of one look.
struct Piece {
    std::string_view text;
    float points = 24;
    Colour colour{0, 0, 0, 255};
    Image* picture = nullptr;  // instead of a text
    Size pictureSize{};
};

struct Lines {
    Size box{};  // where to wrap; a width of 0: only at line breaks
    float gap = 0, characterGap = 0;
    Align across = Align::left;
};

class Paragraph {
public:
    Size lay(Font& font, std::span<const Piece> pieces, const Lines& lines);
    Size size() const { return size_; }
    void draw(Painter& painter, Font& font, std::span<const Piece> pieces, Point topLeft,
              const Outline& outline = {}) const;
    int pieceAt(Point fromTopLeft, std::span<const Piece> pieces, Font& font) const;  // below 0: none
    float widthOf(std::size_t characters) const;  // of the first ones of a line: where a cursor stands

private:
    struct Mark {
        char32_t character;  // 0: a picture
        float x, y;          // from the upper left to where it stands; y goes up
        std::uint32_t piece;
    };

    void choose(Font& font, std::span<const Piece> pieces, float outline) const;

    std::vector<Mark> marks_;
    Size size_;
    mutable float scale_ = 0, drawnScale_ = 0;  // of the last frame, and of its glyphs
    mutable float outline_ = 0;                 // of the glyphs
    mutable std::vector<const Glyph*> glyphs_;  // of the marks, first all outlines; empty: not chosen yet
};

}  // namespace engine
