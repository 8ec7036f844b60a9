/*
 * Breaks pieces of text and pictures into lines and draws them. `lay` has a Typesetter place one
 * mark per character or picture, wrap the lines and then align them. `draw` lets `choose` look up
 * the glyphs of these marks, anew after each `lay` and when the scale or the outline has changed.
 * Marks hold only the number of their piece, so later calls need the same pieces in the same
 * order.
 */
#include "engine/paragraph.h"
#include <algorithm>
#include <cmath>
#include "engine/painter.h"

namespace engine {

static constexpr float boxDepth = 0.15f;  // so much of a picture hangs below the line

/// Marks that close a phrase never begin a line.
static bool closes(char32_t character) {
    constexpr std::u32string_view closing = U",.!?:;)]}%，。！？、：；）】》」』”’…";
    return closing.find(character) != std::u32string_view::npos;
}

/// Lines break after blanks and around Chinese characters, not inside other words.
static bool mayBreakBetween(char32_t before, char32_t after) {
    constexpr char32_t firstChinese = 0x2E80;
    // Asked first, so a closing mark stays on its line even after a blank or a picture, which
    // counts as character 0.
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
    bool splits = false;

    void add(char32_t character, std::uint32_t piece, float width) {
        if (marks.size() > lineStart && mayBreakBetween(marks.back().character, character)) breakAt = marks.size();
        const bool isTooLong = lines.box.w > 0 && x + width > lines.box.w + 0.01f && marks.size() > lineStart;
        // A blank may hang over the edge without a wrap; endLine leaves blanks at the end out of
        // the width.
        if (isTooLong && character != U' ') wrap();
        marks.push_back({character, x, 0, piece});
        x += width + lines.characterGap;
    }

    // Takes what follows the latest break to a new line. In a box of 100 with 12 a character,
    // "aaaa bbbb" is too long at the last b (96 + 12): the line ends at mark 5, where x is 60, the
    // three b before it move to 0, 12 and 24, and the last follows at 36. Without such a break the
    // word itself is cut here.
    void wrap() {
        splits |= breakAt <= lineStart;
        const std::size_t end = breakAt > lineStart ? breakAt : marks.size();
        const float start = end < marks.size() ? marks[end].x : x;
        endLine(end, start);
        for (std::size_t i = end; i < marks.size(); ++i) marks[i].x -= start;
        x -= start;
    }

    // The greatest ascent and the greatest descent make up the height, so that mixed sizes share
    // one base line. `points` sets a least height, without which an empty line would have none.
    void endLine(std::size_t end, float width, float points = 0) {
        float above = points * font.ascent(), below = points * font.height() - above;
        for (std::size_t i = lineStart; i < end; ++i) {
            const Piece& piece = pieces[marks[i].piece];
            const float ascent = piece.isBox() ? piece.box.h * (1 - boxDepth) : piece.points * font.ascent();
            const float height = piece.isBox() ? piece.box.h : piece.points * font.height();
            above = std::max(above, ascent);
            below = std::max(below, height - ascent);
        }
        // Gaps stand only between lines. The height is asked too, since lineStart is still 0 after
        // leading empty lines.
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
        // The box goes before the text of its piece: cornerOf takes the first mark it finds.
        if (piece.isBox()) setter.add(0, number, piece.box.w);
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
    // An empty last line, as after a final line break, gets the height of the last piece's
    // letters.
    setter.endLine(marks_.size(), setter.x, marks_.size() > setter.lineStart ? 0 : points);
    setter.align(lines.box.w > 0 ? lines.box.w : setter.size.w);
    splits_ = setter.splits;
    return size_ = setter.size;
}

static int pixelsOf(float points, float scale) { return std::max(1, toWhole(points * scale + 0.5f)); }

// Without an outline there is one glyph per mark, otherwise a round of outlines and then one of
// letters. An outline of 2 at scale 1 gives a border of 8 and a bolder of 2. Blanks and pictures
// get null to keep the rounds in step with the marks.
void Paragraph::choose(Font& font, std::span<const Piece> pieces, float outline) const {
    outline_ = outline;
    glyphs_.clear();
    const int border = outline > 0 ? std::max(1, toWhole(std::round(outline * drawnScale_ * 4))) : 0;
    const int bolder = std::min(2, border / 3);  // or the thin strokes would drown in their outline
    for (const int width : {border, bolder}) {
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
    // From scale 1 to 1.1 the old glyphs stay and another frame is asked for; if that one has 1.1
    // too, new ones are chosen. A jump to 1.3 changes them at once, and so does the first frame,
    // as drawnScale_ starts at 0.
    const bool isFarOff = scale > drawnScale_ * 1.2f || scale < drawnScale_ * 0.6f;
    if (scale == scale_ || isFarOff) drawnScale_ = scale;  // while it grows, the glyphs of a near size do
    if (drawnScale_ != scale) painter.drawAgain();
    scale_ = scale;
    if (glyphs_.empty() || drawnScale_ != before || outline_ != outline.width) choose(font, pieces, outline.width);

    // Either 0 or the number of marks. Outlines all come first, so that none covers a neighbour's
    // letter.
    const std::size_t outlines = glyphs_.size() - marks_.size();
    for (std::size_t i = 0; i < glyphs_.size(); ++i) {
        const bool isOutline = i < outlines;
        const Mark& mark = marks_[isOutline ? i : i - outlines];
        const Piece& piece = pieces[mark.piece];
        if (glyphs_[i])
            painter.glyph(*glyphs_[i], topLeft + Point{mark.x, mark.y}, piece.points,
                          pixelsOf(piece.points, drawnScale_), isOutline ? outline.colour : piece.colour);
    }
    for (std::size_t i = 0; i < pieces.size(); ++i) {
        const auto& [text, points, colour, box, picture] = pieces[i];
        if (!picture) continue;
        const Point corner = topLeft + cornerOf(i, box);
        painter.image(*picture, {corner.x, corner.y, box.w, box.h});
    }
}

Point Paragraph::cornerOf(std::size_t piece, Size box) const {
    const auto mark = std::ranges::find(marks_, piece, &Mark::piece);
    // A box 40 high reaches 6 below the base line, the same share that endLine reckons with.
    return mark == marks_.end() ? Point() : Point{mark->x, mark->y - box.h * boxDepth};
}

int Paragraph::pieceAt(Point at, std::span<const Piece> pieces, Font& font) const {
    for (const Mark& mark : marks_) {
        const Piece& piece = pieces[mark.piece];
        const Size size = piece.isBox() ? piece.box : Size{font.advance(mark.character) * piece.points, piece.points};
        // At 20 points this reaches from 4 below the base line to 18 above it.
        const Rect around{mark.x, mark.y - size.h * 0.2f, size.w, size.h * 1.1f};
        if (around.holds(at)) return static_cast<int>(mark.piece);
    }
    return -1;
}

}  // namespace engine
