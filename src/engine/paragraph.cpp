#include "engine/paragraph.h"
#include <algorithm>
#include <cmath>
#include "engine/painter.h"

namespace engine {

/// Marks that close a phrase never begin a line.
static bool closes(char32_t character) {
    constexpr std::u32string_view closing = U",.!?:;)]}%，。！？、：；）】》」』”’…";
    return closing.find(character) != std::u32string_view::npos;
}

/// Lines break after blanks and around Chinese characters, not inside other words.
static bool mayBreakBetween(char32_t before, char32_t after) {
    constexpr char32_t firstChinese = 0x2E80;
    if (closes(after)) return false;
    return before == U' ' || before >= firstChinese || after >= firstChinese || before == 0 || after == 0;
}

namespace {

/// Puts marks one after the other and ends the lines.
template <class Mark> struct Typesetter {
    Font& font;
    std::span<const Piece> pieces;
    const Lines& lines;
    std::vector<Mark>& marks;
    Size size{};
    std::size_t lineStart = 0, breakAt = 0;  // the latest place where the line may end
    float x = 0;

    void add(char32_t character, std::uint32_t piece, float width) {
        if (marks.size() > lineStart && mayBreakBetween(marks.back().character, character)) breakAt = marks.size();
        const bool isTooLong = lines.box.w > 0 && x + width > lines.box.w + 0.01f && marks.size() > lineStart;
        if (isTooLong && character != U' ') wrap();
        marks.push_back({character, x, 0, piece});
        x += width + lines.characterGap;
    }

    void wrap() {
        const std::size_t end = breakAt > lineStart ? breakAt : marks.size();
        const float start = end < marks.size() ? marks[end].x : x;
        endLine(end, start);
        for (std::size_t i = end; i < marks.size(); ++i) marks[i].x -= start;
        x -= start;
    }

    void endLine(std::size_t end, float width, float points = 0) {
        float above = points * font.ascent(), below = points * font.height() - above;
        for (std::size_t i = lineStart; i < end; ++i) {
            const Piece& piece = pieces[marks[i].piece];
            const float ascent = piece.picture ? piece.pictureSize.h * 0.85f : piece.points * font.ascent();
            const float height = piece.picture ? piece.pictureSize.h : piece.points * font.height();
            above = std::max(above, ascent);
            below = std::max(below, height - ascent);
        }
        if (lineStart > 0 || size.h > 0) size.h += lines.gap;
        width = std::max(0.0f, width - lines.characterGap);
        for (std::size_t i = end; i > lineStart && marks[i - 1].character == U' '; --i) width = marks[i - 1].x;
        for (std::size_t i = lineStart; i < end; ++i) marks[i].y = -size.h - above;
        size.h += above + below;
        size.w = std::max(size.w, width);
        widths.push_back({end, width});
        lineStart = breakAt = end;
    }

    void align(float width) {
        if (lines.across == Align::left) return;
        std::size_t i = 0;
        for (const auto& [end, lineWidth] : widths) {
            const float more = (width - lineWidth) / (lines.across == Align::centre ? 2 : 1);
            for (; i < end; ++i) marks[i].x += more;
        }
    }

    struct Line {
        std::size_t end;
        float width;
    };
    std::vector<Line> widths{};
};

}  // namespace

Size Paragraph::lay(Font& font, std::span<const Piece> pieces, const Lines& lines) {
    marks_.clear();
    glyphs_.clear();
    Typesetter<Mark> setter{font, pieces, lines, marks_};
    float points = 0;
    for (std::uint32_t number = 0; number < pieces.size(); ++number) {
        const Piece& piece = pieces[number];
        if (piece.picture) setter.add(0, number, piece.pictureSize.w);
        points = piece.points;
        for (std::size_t at = 0; at < piece.text.size();) {
            const char32_t character = nextCharacter(piece.text, at);
            if (character == U'\n') {
                setter.endLine(marks_.size(), setter.x, points);
                setter.x = 0;
            } else if (character >= U' ') {
                setter.add(character, number, font.advance(character) * points);
            }
        }
    }
    setter.endLine(marks_.size(), setter.x, marks_.size() > setter.lineStart ? 0 : points);
    setter.align(lines.box.w > 0 ? lines.box.w : setter.size.w);
    return size_ = setter.size;
}

static int pixelsOf(float points, float scale) { return std::max(1, static_cast<int>(std::lround(points * scale))); }

void Paragraph::choose(Font& font, std::span<const Piece> pieces, float outline) const {
    outline_ = outline;
    glyphs_.clear();
    const int border = outline > 0 ? std::max(1, static_cast<int>(std::lround(outline * drawnScale_ * 4))) : 0;
    for (const int width : {border, 0}) {
        for (const Mark& mark : marks_) {
            const int pixels = pixelsOf(pieces[mark.piece].points, drawnScale_);
            glyphs_.push_back(mark.character > U' ' ? &font.glyph(mark.character, pixels, width) : nullptr);
        }
        if (border == 0) return;
    }
}

void Paragraph::draw(Painter& painter, Font& font, std::span<const Piece> pieces, Point topLeft,
                     const Outline& outline) const {
    const float scale = painter.pixelsPerUnit(), before = drawnScale_;
    const bool isFarOff = scale > drawnScale_ * 1.2f || scale < drawnScale_ * 0.6f;
    if (scale == scale_ || isFarOff) drawnScale_ = scale;  // while it grows, the glyphs of a near size do
    if (drawnScale_ != scale) painter.drawAgain();
    scale_ = scale;
    if (glyphs_.empty() || drawnScale_ != before || outline_ != outline.width) choose(font, pieces, outline.width);

    for (std::size_t i = 0; i < glyphs_.size(); ++i) {
        const Mark& mark = marks_[i % marks_.size()];
        const Piece& piece = pieces[mark.piece];
        const bool isOutline = i + marks_.size() < glyphs_.size();
        if (glyphs_[i])
            painter.glyph(*glyphs_[i], topLeft + Point{mark.x, mark.y}, piece.points,
                          pixelsOf(piece.points, drawnScale_), isOutline ? outline.colour : piece.colour);
    }
    for (const Mark& mark : marks_) {
        const Piece& piece = pieces[mark.piece];
        if (mark.character != 0 || !piece.picture) continue;
        const Size size = piece.pictureSize;
        painter.image(*piece.picture, {topLeft.x + mark.x, topLeft.y + mark.y - size.h * 0.15f, size.w, size.h});
    }
}

int Paragraph::pieceAt(Point at, std::span<const Piece> pieces, Font& font) const {
    for (const Mark& mark : marks_) {
        const Piece& piece = pieces[mark.piece];
        const Size size =
            piece.picture ? piece.pictureSize : Size{font.advance(mark.character) * piece.points, piece.points};
        const Rect around{mark.x, mark.y - size.h * 0.2f, size.w, size.h * 1.1f};
        if (around.holds(at)) return static_cast<int>(mark.piece);
    }
    return -1;
}

float Paragraph::widthOf(std::size_t characters) const {
    return characters < marks_.size() ? marks_[characters].x : size_.w;
}

}  // namespace engine
