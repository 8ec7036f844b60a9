// Things on plates: what lies in bags, shops and rewards.
#include "painters.h"
#include "palette.h"
#include "symbol.h"
#include "text.h"

namespace art {

using namespace palette;

namespace {

/// From plain to priceless.
constexpr Colour qualities[] = {rgb(0x8d8577), rgb(0x4e9a6a), rgb(0x3f73b5),
                                rgb(0x8a4fa8), rgb(0xdb8b2a), rgb(0xc23a2c)};

// Gold below, the coloured field on it, then glow and corner marks clipped to the field. The inner
// shadow comes at the end and darkens the rim over all of them, so the field looks sunk. Whatever
// lies on the plate has to be drawn after this call.
void plateOf(Canvas& canvas, Colour colour) {
    const Box box = canvas.all().inner(3);
    const Shape outer = rect(box, 14), inner = rect(box.inner(6), 9);
    canvas.draw(outer, {goldLight, goldDeep}, 1.6);
    canvas.fill(inner, {colour.dark(0.45), colour.light(0.18)});
    canvas.within(inner, [&] {
        canvas.glow(box.middle(), box.width * 0.52, colour.light(0.75).fade(0.75));
        // The index runs by rows: 0 and 1 are the upper corners, 2 and 3 the lower ones. The turns
        // run clockwise, which is why 3 has 180 and 2 has 270.
        for (int i = 0; i < 4; ++i)
            canvas.at(
                {box.x + (i % 2 ? box.width - 12 : 12), box.y + (i / 2 ? box.height - 12 : 12)}, 1,
                [&] { canvas.line(path("M0 0 H14 M0 0 V14"), goldLight.fade(0.5), 1.5); },
                i == 0   ? 0
                : i == 1 ? 90
                : i == 3 ? 180
                         : 270);
    });
    canvas.innerShadow(inner, 8, {0, 3}, rgb(0x140505, 0.55));
}

/// A symbol, or the first character of what has none.
void drawSign(Canvas& canvas, const std::string& name, Point middle, double size) {
    // An empty name has no first character to fall back on, so it must leave before the letters
    // are taken.
    if (name.empty()) return;
    // The result tells whether there was a symbol to draw; if there was, the writing below is
    // skipped.
    if (drawSymbol(canvas, name, middle, size)) return;
    const auto characters = letters(name);
    canvas.write(characters.front(), middle,
                 {.size = size * 0.72, .colour = snow, .edge = woodDeep, .edgeWidth = size / 11});
}

}  // namespace

/// What a name says, on a plate in the colour of its worth.
void item(Canvas& canvas, const Values& values) {
    const std::string name = values.text("name");
    static const std::map<std::string, int> words = {
        {"小", 1}, {"残", 1}, {"大", 2}, {"精良", 2}, {"银", 2},   {"玉", 3},   {"稀世", 3},
        {"侯", 3}, {"公", 3}, {"伯", 2}, {"金", 4},   {"龙", 4},   {"凤", 4},   {"无双", 5},
        {"王", 4}, {"皇", 5}, {"圣", 5}, {"神仙", 5}, {"元宝", 4}, {"造化", 5}, {"麒麟", 4}};
    int quality = values.whole("quality", 1);
    // A given quality wins, even a low one. Without it the name is searched for every word and the
    // highest worth counts, not the first: a name with both 银 and 龙 gets 4. With no match it stays
    // 1.
    if (!values.has("quality"))
        for (const auto& [word, worth] : words)
            if (name.find(word) != std::string::npos) quality = std::max(quality, worth);
    // The limits keep the index within the six colours, whatever number was passed in.
    plateOf(canvas, qualities[std::clamp(quality, 0, 5)]);
    // The clip is inset by 9, the same as the field of the plate with its 3 and 6, so the portrait
    // ends where the gold begins.
    if (values.has("no")) return canvas.within(rect(canvas.all().inner(9), 9), [&] { head(canvas, values); });
    if (!values.has("title"))
        return drawSign(canvas, name, {canvas.width() / 2, canvas.height() / 2}, canvas.width() * 0.7);
    // The dot takes two bytes in UTF-8, so the title starts 2 after it. In 甲·乙 it is found at 3
    // and the title starts at 5; a name without a dot is used whole.
    const std::string title = name.substr(name.find("·") == std::string::npos ? 0 : name.find("·") + 2);
    drawSymbol(canvas, "冠", {canvas.width() / 2, canvas.height() * 0.63},
               canvas.width() * 0.46);  // its count lies below
    canvas.write(title, {canvas.width() / 2, canvas.height() * 0.28},
                 {.size = 30, .colour = goldLight, .edge = woodDeep, .edgeWidth = 5}, canvas.width() - 26);
}

namespace {

// A pressed disc loses its shadow and its bright middle, so it seems to lie flat. The caller moves
// the middle; nothing shifts here.
void disc(Canvas& canvas, Point middle, double radius, Colour colour, const std::string& sign, bool pressed = false) {
    const Shape edge = circle(middle, radius);
    if (!pressed) canvas.shadow(edge, 5, {0, 4});
    canvas.draw(petals(middle, 16, radius - 1, radius + 2), {goldLight, goldDeep}, 1.4);
    const Colour light = pressed ? colour : colour.light(0.55);
    canvas.fill(circle(middle, radius - 4), {light, colour.dark(pressed ? 0.5 : 0.3), Fill::outward});
    canvas.line(circle(middle, radius - 6), goldLight.fade(0.5), 1.2);
    drawSign(canvas, sign, middle, radius * 1.45);
}

}  // namespace

/// A sign on a round lacquered disc, as the icons of events have it.
void medallion(Canvas& canvas, const Values& values) {
    const Point middle{canvas.width() / 2, canvas.height() / 2};
    // The smaller half decides, so the disc stays whole on a canvas that is not square. The petals
    // of the rim go 2 beyond the radius, and the 4 leaves them room.
    disc(canvas, middle, std::min(middle.x, middle.y) - 4, values.colour("colour", lacquer), values.text("name"));
}

/// The same with its name below: the buttons of the main screens.
void emblem(Canvas& canvas, const Values& values) {
    const bool pressed = values.has("pressed");
    // The lowest 30 are kept for the words. On a canvas 130 high the radius is 50, less 4 for the
    // rim, and the middle lies at 53, or 56 when pressed; the words stay where they are.
    const double radius = (canvas.height() - 30) / 2, x = canvas.width() / 2;
    disc(canvas, {x, radius + (pressed ? 6 : 3)}, radius - 4, values.colour("colour", lacquer), values.text("sign"),
         pressed);
    canvas.write(values.text("text"), {x, canvas.height() - 15},
                 {.size = 24, .colour = pressed ? gold : goldLight, .edge = rgb(0x2a0d0a), .edgeWidth = 6},
                 canvas.width());
}

/// The same without its plate, for the bars and lists.
void symbol(Canvas& canvas, const Values& values) {
    // The shorter side sets the size, so a sign on a long canvas stays in the middle and is not
    // stretched.
    drawSign(canvas, values.text("name"), {canvas.width() / 2, canvas.height() / 2},
             std::min(canvas.width(), canvas.height()) * 0.9);
}

}  // namespace art
