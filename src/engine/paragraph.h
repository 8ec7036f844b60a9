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
    Size box{};  // of what stands there instead of a text
    Image* picture = nullptr;

    bool isBox() const { return box.w > 0; }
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
    bool splits() const { return splits_; }  // a word or a number is longer than a line
    void draw(Painter& painter, Font& font, std::span<const Piece> pieces, Point topLeft,
              const Outline& outline = {}) const;
    Point cornerOf(std::size_t piece, Size box) const;  // the lower left one, from the upper left of the text
    int pieceAt(Point fromTopLeft, std::span<const Piece> pieces, Font& font) const;  // below 0: none

private:
    struct Mark {
        char32_t character;  // 0: a picture
        float x, y;          // from the upper left to where it stands; y goes up
        std::uint32_t piece;
    };

    void choose(Font& font, std::span<const Piece> pieces, float outline) const;

    std::vector<Mark> marks_;
    Size size_;
    bool splits_ = false;
    mutable float scale_ = 0, drawnScale_ = 0;  // of the last frame, and of its glyphs
    mutable float outline_ = 0;                 // of the glyphs
    mutable std::vector<const Glyph*> glyphs_;  // of the marks, first all outlines; empty: not chosen yet
};

}  // namespace engine
