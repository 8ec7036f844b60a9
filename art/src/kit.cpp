// What every screen is made of: wood, paper, lacquer and gold.
#include <cmath>
#include "painters.h"
#include "palette.h"

namespace art {

using namespace palette;

namespace {

/// A plate whose corners are cut out in quarter circles, as on old name boards.
Shape notched(Box box, double notch) {
    // The notch should be at most half the shorter side, or opposite corners run into each other.
    const double left = box.x, top = box.y, right = box.x + box.width, bottom = box.y + box.height, n = notch;
    // Each corner is a quarter circle around the corner point itself. The handles are n - k = 0.55
    // n long, the usual length for a cubic curve to pass as a quarter circle: a notch of 16 gives
    // 8.8.
    const double k = n * 0.45;  // handles of the inward curve
    return Shape()
        .move({left + n, top})
        .line({right - n, top})
        .curve({right - n, top + n - k}, {right - n + k, top + n}, {right, top + n})
        .line({right, bottom - n})
        .curve({right - n + k, bottom - n}, {right - n, bottom - n + k}, {right - n, bottom})
        .line({left + n, bottom})
        .curve({left + n, bottom - n + k}, {left + n - k, bottom - n}, {left, bottom - n})
        .line({left, top + n})
        .curve({left + n - k, top + n}, {left + n, top + n - k}, {left + n, top})
        .close();
}

// Three strokes make a rounded bar: a dark one that shows 0.8 on each side at any width, the gold,
// and a thin light one moved up by about a fifth. For a width of 3.4 they measure 5, 3.4 and 1.19.
void goldLine(Canvas& canvas, const Shape& shape, double width) {
    canvas.line(shape, goldDeep.dark(0.3), width + 1.6);
    canvas.line(shape, gold, width);
    canvas.line(shape.moved(0, -width * 0.22), goldLight.fade(0.8), width * 0.35);
}

/// A cloud hook in the corner of a frame, drawn for the upper left one.
void corner(Canvas& canvas, Point at, double turn) {
    // The turn goes around the given point, so one drawing that extends right and down from it
    // serves all four corners.
    canvas.at(
        at, 1,
        [&] {
            goldLine(canvas, path("M2 44 V14 Q2 2 14 2 H44"), 3.4);
            goldLine(
                canvas,
                path("M12 36 V20 Q12 12 20 12 H36 M36 12 Q44 13 42 20 Q38 25 33 21 M12 36 Q13 44 20 42 Q25 38 21 33"),
                2.4);
            canvas.draw(petals({20, 20}, 4, 3.2, 6.5, 45), {goldLight, goldDeep}, 1);
        },
        turn);
}
// Clockwise from the upper left, with a quarter turn more for each, so that every hook points into
// the box.
void corners(Canvas& canvas, Box box) {
    corner(canvas, {box.x, box.y}, 0);
    corner(canvas, {box.x + box.width, box.y}, 90);
    corner(canvas, {box.x + box.width, box.y + box.height}, 180);
    corner(canvas, {box.x, box.y + box.height}, 270);
}

// The grain lies over the fill, so it has to come second; the same holds for paper.
void woodBoard(Canvas& canvas, const Shape& shape) {
    canvas.fill(shape, {wood.light(0.08), woodDeep});
    canvas.grain(shape, Material::wood, 0.3);
}
void paperSheet(Canvas& canvas, const Shape& shape, Colour top = paper, Colour bottom = paperShade) {
    canvas.fill(shape, {top, bottom});
    canvas.grain(shape, Material::paper, 0.05);
}

/// The body that lacquered things share: depth below, a gold rim, light from above.
void lacquered(Canvas& canvas, const Shape& shape, Box box, Colour colour, bool pressed) {
    // A raised thing casts a shadow and shows a dark copy of itself 4 lower, which reads as its
    // thickness. Both must come before the face. Buttons move down by about as much when pressed,
    // so a change here should be matched there.
    if (!pressed) {
        canvas.shadow(shape, 7, {0, 6});
        canvas.fill(shape.moved(0, 4), colour.dark(0.72));
    }
    // Raised, the light colour is on top; pressed, the order turns round and the upper part is the
    // darker.
    canvas.fill(shape, pressed ? Fill{colour.dark(0.45), colour.dark(0.2)} : Fill{colour.light(0.2), colour.dark(0.3)});
    canvas.grain(shape, Material::silk, 0.05);
    // The gloss is a plain rectangle over the upper 46 percent of the box, cut to the shape. The
    // box must therefore be the one that encloses the shape, or the gloss sits too high or too
    // low.
    canvas.within(shape, [&] {
        const Box top{box.x, box.y, box.width, box.height * 0.46};
        if (!pressed) canvas.fill(rect(top), {rgb(0xffe2c0, 0.26), rgb(0xffe2c0, 0.03)});
    });
    // The shadow inside comes before the gold line, which would otherwise be darkened by it.
    if (pressed) canvas.innerShadow(shape, 9, {0, 5});
    goldLine(canvas, shape, 3);
}

}  // namespace

/// A sheet of paper in a wooden frame: the body of every dialog.
void frame(Canvas& canvas, const Values& values) {
    // The outer 12 are left free for the shadow and the wood takes 26, so the paper starts 38 from
    // each edge. A canvas 400 wide holds a sheet of 324.
    const Box outer = canvas.all().inner(12), sheet = outer.inner(26);
    const Shape board = rect(outer, 20), page = rect(sheet, 6);
    canvas.shadow(board, 14, {0, 5}, rgb(0x120605, 0.6));
    woodBoard(canvas, board);
    // The two side posts are laid over the board with their grain the other way. They stop 26
    // short of top and bottom, so the upper and lower beams seem to run across the full width.
    for (const double x : {outer.x, outer.x + outer.width - 26}) {
        const Shape post = polygon({{x, outer.y + 26},
                                    {x + 26, outer.y + 26},
                                    {x + 26, outer.y + outer.height - 26},
                                    {x, outer.y + outer.height - 26}});
        canvas.fill(post, {wood, woodDeep, Fill::across});
        canvas.grain(post, Material::wood, 0.3, true);
    }
    canvas.line(board, woodDeep.dark(0.4), 2);
    canvas.line(rect(outer.inner(4), 17), wood.light(0.25).fade(0.7), 1.5);
    goldLine(canvas, rect(outer.inner(13), 10), 1.6);
    paperSheet(canvas, page, values.colour("colour", paper));
    // The paper looks sunk into the wood because this shadow falls on it from the edge. The gold
    // line around the page follows and covers the seam.
    canvas.innerShadow(page, 16, {0, 4}, rgb(0x4a2410, 0.55));
    goldLine(canvas, page, 2.4);
    canvas.line(rect(sheet.inner(9), 3), goldDeep.fade(0.45), 1.4);
    // The corner hooks come last, since they lie over board, posts and gold lines.
    corners(canvas, outer.inner(5));
}

/// The board over a dialog that carries its title.
void title(Canvas& canvas, const Values& values) {
    // The margins are uneven on purpose of the shadow: 8 above but 16 below, where the slab under
    // the board and its shadow need room.
    const Box box{26, 8, canvas.width() - 52, canvas.height() - 24};
    const Shape board = notched(box, 16);
    canvas.shadow(board, 9, {0, 6});
    // The same outline 5 lower, painted before the face, leaves a dark edge below that gives the
    // board its thickness.
    canvas.fill(board.moved(0, 5), woodDeep.dark(0.3));
    const Colour colour = values.colour("colour", lacquer);
    canvas.fill(board, {colour.light(0.1), colour.dark(0.4)});
    canvas.grain(board, Material::silk, 0.06);
    canvas.innerShadow(board, 12, {0, 0}, rgb(0x200505, 0.5));
    goldLine(canvas, board, 4);
    goldLine(canvas, notched(box.inner(9), 12), 1.4);
    for (const double x : {box.x + 34, box.x + box.width - 34})
        canvas.draw(petals({x, box.middle().y}, 6, 5, 10), {goldLight, goldDeep}, 1.2);
    const double size = box.height * 0.55;
    // The size follows the height: a box 60 high gives letters of 33. The limit leaves 55 free at
    // each side, enough for the flowers, which end 44 from the edge.
    canvas.write(values.text("text"), box.middle(),
                 {.size = size, .colour = goldLight, .edge = woodDeep, .edgeWidth = size / 7}, box.width - 110);
}

/// Plain paper to put things on; "dark" for recesses, "gold" for the player's own row.
void sheet(Canvas& canvas, const Values& values) {
    const Box box = canvas.all().inner(5);
    const Shape page = rect(box, values.number("radius", 10));
    const Colour colour = values.colour("colour", paper);
    // One flag changes everything that gives depth. Raised paper has a shadow outside, a lighter
    // top and a second line; sunk paper has the shadow inside and none of these.
    const bool sunk = values.has("sunk");
    if (!sunk) canvas.shadow(page, 6, {0, 3}, rgb(0x3a1c10, 0.4));
    paperSheet(canvas, page, colour.light(sunk ? 0 : 0.25), colour.dark(sunk ? 0.04 : 0.08));
    if (sunk) canvas.innerShadow(page, 10, {0, 3}, rgb(0x4a2410, 0.5));
    // The border is mixed from the sheet's own colour and gold, so a tinted sheet gets a border
    // that suits it.
    canvas.line(page, colour.mix(goldDeep, 0.75), 2);
    if (!sunk) canvas.line(rect(box.inner(5), 6), colour.mix(goldDeep, 0.4).fade(0.7), 1.2);
}

/// Patterned paper from edge to edge, for what has no transparent corners.
void cover(Canvas& canvas, const Values& values) {
    const Colour colour = values.colour("colour", paper);
    const Shape all = rect(canvas.all());
    paperSheet(canvas, all, colour.light(0.12), colour.dark(0.1));
    // The rows lie at 30, 90, 150 and so on; the whole part of y / 60 counts them from 0, and odd
    // rows start at 30 instead of 0. Both loops go 30 past the edge, so that flowers cut by the
    // right or lower edge are drawn too.
    for (double y = 30; y < canvas.height() + 30; y += 60)
        for (double x = static_cast<int>(y / 60) % 2 * 30; x < canvas.width() + 30; x += 60)
            canvas.line(petals({x, y}, 4, 4, 13, 45), colour.dark(0.3).fade(0.22), 1.6);
}

/// A lacquered strip for a heading, or a dark one for numbers.
void plate(Canvas& canvas, const Values& values) {
    const Box box = canvas.all().inner(3);
    // The notch shrinks with a low strip: at a box height of 20 it is 5, and from 36 on it stays
    // 9. That keeps the corners from eating up the sides.
    const Shape strip = values.has("pill") ? rect(box, box.height / 2) : notched(box, std::min(9.0, box.height / 4));
    const Colour colour = values.colour("colour", woodDeep);
    canvas.fill(strip, {colour.dark(0.25), colour.light(0.06)});
    canvas.innerShadow(strip, 6, {0, 2});
    goldLine(canvas, strip, 1.6);
    canvas.write(values.text("text"), box.middle(), {.size = box.height * 0.74, .colour = goldLight}, box.width - 16);
}

void button(Canvas& canvas, const Values& values) {
    const bool pressed = values.has("pressed");
    // A pressed button lies 4 lower, exactly the thickness that the raised one shows, so the face
    // sinks to where its lower edge was. The height stays the same and leaves room below for that
    // edge and the shadow.
    const Box box{8, pressed ? 9.0 : 5.0, canvas.width() - 16, canvas.height() - 17};
    const Colour colour = values.colour("colour", lacquer);
    // Shape and box are passed together and must agree, as the gloss is measured from the box.
    lacquered(canvas, notched(box, 10), box, colour, pressed);
    canvas.line(notched(box.inner(6), 8), goldLight.fade(pressed ? 0.25 : 0.5), 1.2);
    canvas.write(values.text("text"), box.middle(), {.size = box.height * 0.55, .colour = snow}, box.width - 20);
}

/// A round button with a sign on it.
void round(Canvas& canvas, const Values& values) {
    const bool pressed = values.has("pressed");
    // Only the width counts for the radius, so the canvas must be at least as high as it is wide.
    // Pressing moves the middle down by 3.
    const double radius = canvas.width() / 2 - 8;
    const Point middle{canvas.width() / 2, canvas.height() / 2 + (pressed ? 1 : -2)};
    const Shape disc = circle(middle, radius);
    lacquered(canvas, disc, {middle.x - radius, middle.y - radius, 2 * radius, 2 * radius},
              values.colour("colour", lacquer), pressed);
    canvas.line(circle(middle, radius - 5), goldLight.fade(0.4), 1.2);
    // The signs are drawn around 0, 0 for a disc with a radius of 26 and are scaled to the real
    // one below. The table is built once, at the first call. A new sign needs only a line here.
    static const std::map<std::string, std::string> signs = {
        {"close", "M-10 -10 L10 10 M10 -10 L-10 10"},
        {"back", "M-3 -12 L-14 -2 L-3 8 M-13 -2 H4 Q14 -2 14 6 Q14 13 5 13"},
        {"plus", "M-10 0 H10 M0 -10 V10"},
        {"minus", "M-10 0 H10"},
        {"left", "M5 -12 L-7 0 L5 12"},
        {"right", "M-5 -12 L7 0 L-5 12"},
        {"up", "M-12 5 L0 -7 L12 5"},
        {"down", "M-12 -5 L0 7 L12 -5"},
        {"seen", "M-15 0 Q0 -15 15 0 Q0 15 -15 0 M0 -1 V1"},
        {"unseen", "M-15 -3 Q0 10 15 -3 M-10 3 L-13 9 M0 5 V12 M10 3 L13 9"},
        {"dice", "M-13 -13 H13 V13 H-13 Z M-6 -6 V-5.9 M0 0 V0.1 M6 6 V6.1"},
        {"search", "M5 -4 C5 -16 -13 -16 -13 -4 C-13 8 5 8 5 -4 M3 4 L12 13"},
    };
    const auto sign = signs.find(values.text("sign"));
    canvas.at(middle, radius / 26, [&] {
        // A name that is not in the table, or none at all, makes the button show its text. The
        // return leaves the lambda, and the lookup below is reached with a valid entry.
        if (sign == signs.end())
            return canvas.write(values.text("text"), {0, 0}, {.size = 32, .colour = goldLight, .edge = woodDeep});
        // The wide dark stroke goes first and leaves an edge around the light one.
        canvas.line(path(sign->second), woodDeep.dark(0.4).fade(0.8), 8.5);
        canvas.line(path(sign->second), goldLight, 5);
    });
}

/// The chosen tab is a paper tongue, the others are wood.
void tab(Canvas& canvas, const Values& values) {
    const bool on = values.has("on");
    // The box is as high as the canvas but starts below its top, so its lower end runs out of the
    // picture and takes the rounded corners with it. On a canvas 60 high the chosen tab goes from
    // 3 to 63, the others from 9 to 69 and so stand lower.
    const Box box{4, on ? 3.0 : 9.0, canvas.width() - 8, canvas.height()};
    const Shape tongue = rect(box, 14);
    canvas.shadow(tongue, 5, {0, 1});
    if (on) paperSheet(canvas, tongue, paper.light(0.3), paper);
    else woodBoard(canvas, tongue);
    goldLine(canvas, tongue, on ? 2.6 : 1.8);
    // A line one unit long is stretched to the width less 36. Starting at 22, it stays 18 away
    // from both sides of the tongue.
    if (on) canvas.line(path("M0 0 H1").scaled(box.width - 36, 1).moved(22, 13), lacquer, 4);
    // The middle of the visible part, from the top of the tongue to the end of the canvas, not of
    // the box.
    const Point middle{canvas.width() / 2, (box.y + canvas.height()) / 2 + 2};
    canvas.write(values.text("text"), middle, {.size = 28, .colour = on ? ink : goldLight}, box.width - 16);
}

/// The beams above and below the main screens: carved wood with a painted edge towards the scene.
void beam(Canvas& canvas, const Values& values) {
    // The last 16 of the height stay free of wood, for the shadow that the beam throws on the
    // scene.
    const double width = canvas.width(), height = canvas.height(), edge = 16;
    // The whole beam is one lambda, because the lower beam is the same drawing turned round.
    const auto draw = [&] {
        const Shape board = rect({0, 0, width, height - edge});
        canvas.shadow(board, 12, {0, 8}, rgb(0x120605, 0.6));
        canvas.fill(board, {lacquer.dark(0.05), lacquerDeep.dark(0.25)});
        canvas.grain(board, Material::wood, 0.1);
        canvas.fill(rect({0, 0, width, 18}), {woodDeep.dark(0.3).fade(0.7), woodDeep.fade(0)});
        for (double x = 46; x < width; x += 94) {
            canvas.line(path("M-30 8 Q-30 -12 -12 -10 Q0 -26 14 -10 Q32 -12 30 8 Z").moved(x, (height - edge) / 2),
                        gold.fade(0.16), 2.4);
        }
        canvas.fill(rect({0, height - edge - 8, width, 8}), {jade, jadeDeep});
        // The beads sit 20 apart on the jade strip, 4 above its lower edge and so in its middle.
        // Strip, beads and both gold lines are measured from the same edge and move together.
        for (double x = 10; x < width; x += 20) canvas.fill(circle({x, height - edge - 4}, 2.4), goldLight);
        // The line starts 4 outside the canvas and ends 4 outside, so that its ends do not show.
        goldLine(canvas, Shape().move({-4, height - edge}).line({width + 4, height - edge}), 3);
        goldLine(canvas, Shape().move({-4, height - edge - 9}).line({width + 4, height - edge - 9}), 1.6);
    };
    if (!values.has("below")) return draw();
    // A half turn around the lower right corner lays the drawing back on the same canvas, with its
    // painted edge now on top.
    canvas.at({width, height}, 1, draw, 180);  // light still comes from above, but wood is dark here
}

/// Health, progress: the groove ("back") and what fills it.
void bar(Canvas& canvas, const Values& values) {
    const Box box = canvas.all().inner(2);
    // Groove and filling are separate pictures from two calls. The return ends the first case, so
    // a groove takes no notice of a colour.
    if (values.has("back")) {
        const Shape groove = rect(box, box.height / 2);
        canvas.fill(groove, {woodDeep.dark(0.4), wood.dark(0.2)});
        canvas.innerShadow(groove, 6, {0, 3});
        return goldLine(canvas, groove, 1.8);
    }
    // The filling is inset by 3 more than the groove, 5 from the edge against 2, and so leaves the
    // rim of a groove of the same size free.
    const Box inner = box.inner(3);
    const Shape body = rect(inner, inner.height / 2);
    const Colour colour = values.colour("colour", jade);
    canvas.fill(body, {colour.light(0.35), colour.dark(0.25)});
    // A pale strip over the upper third makes the filling look round. It takes 5 off at both ends
    // to keep clear of the rounded ones.
    canvas.fill(rect({inner.x + 5, inner.y + 2, inner.width - 10, inner.height * 0.32}, 4), rgb(0xffffff, 0.35));
}

// The shadow falls inside the paper, which marks it as a hollow to write in; the border comes
// after it and stays clear.
void field(Canvas& canvas, const Values&) {
    const Shape groove = rect(canvas.all().inner(3), 8);
    paperSheet(canvas, groove, paper.light(0.4), paper.light(0.2));
    canvas.innerShadow(groove, 7, {0, 3}, rgb(0x4a2410, 0.55));
    canvas.line(groove, goldDeep, 2);
}

void check(Canvas& canvas, const Values& values) {
    const Shape box = rect(canvas.all().inner(5), 8);
    paperSheet(canvas, box, paper.light(0.3));
    canvas.innerShadow(box, 6, {0, 2}, rgb(0x4a2410, 0.5));
    goldLine(canvas, box, 2.4);
    // The tick is laid out for a box of 48 and grows with the width; it goes on last, over the
    // border.
    if (values.has("on"))
        canvas.at({canvas.width() / 2, canvas.height() / 2}, canvas.width() / 48, [&] {
            canvas.draw(path("M-13 -2 Q-9 -4 -5 6 Q4 -12 16 -19 Q4 -4 -3 15 Q-6 18 -8 13 Q-11 4 -13 -2 Z"),
                        {lacquer.light(0.1), lacquer}, 1);
        });
}

/// The red dot that says: something waits here.
void dot(Canvas& canvas, const Values& values) {
    // The bead sits 1 above the middle and 4 inside the edge, as its shadow falls downwards.
    const Point middle{canvas.width() / 2, canvas.height() / 2 - 1};
    const double radius = canvas.width() / 2 - 4;
    const Shape bead = circle(middle, radius);
    const Colour colour = values.colour("colour", rgb(0xe23b2a));
    canvas.shadow(bead, 3, {0, 2});
    canvas.fill(bead, {colour.light(0.15), colour.dark(0.3)});
    canvas.line(bead, goldLight, 2.2);
    // The shine lies up and to the left and is given in shares of the radius, so it keeps its
    // place at any size.
    canvas.fill(oval({middle.x - radius * 0.2, middle.y - radius * 0.42}, radius * 0.42, radius * 0.24),
                rgb(0xffffff, 0.7));
}

/// Speech: paper with a tail below, left of the middle.
void bubble(Canvas& canvas, const Values& values) {
    // The tail is counted from the left edge of the canvas, 60 unless told otherwise. On a canvas
    // 100 high the body ends at 75 and the tail at 97.
    const double width = canvas.width() - 12, height = canvas.height() - 30, x = values.number("tail", 60);
    Shape body = rect({6, 5, width, height}, 20);
    const Shape tail = path("M-12 -4 Q-4 12 -18 22 Q10 16 16 -4 Z").moved(x, height + 5);
    // Body and tail are joined for the shadow, so that it falls as one and does not darken where
    // they overlap.
    Shape whole = body;
    whole.add(tail);
    canvas.shadow(whole, 6, {0, 3});
    // Both outlines come before both fills. The fills cover the inner half of each line, and the
    // tail, which starts 4 inside the body, also wipes out the border between the two. Filling
    // first would leave a line across the neck of the tail.
    canvas.line(body, goldDeep, 4);
    canvas.line(tail, goldDeep, 4);
    paperSheet(canvas, body, paper.light(0.5), paper);
    // Plain paper is the colour that the body has reached at its lower edge, so the tail joins it
    // without a step.
    canvas.fill(tail, paper);
}

void divider(Canvas& canvas, const Values& values) {
    const double middle = canvas.height() / 2, width = canvas.width();
    const Colour colour = values.colour("colour", goldDeep);
    // Two strips meet in full colour in the middle and fade towards the ends; the flower covers
    // the place where they meet.
    canvas.fill(rect({0, middle - 1, width / 2, 2}), {colour.fade(0), colour, Fill::across});
    canvas.fill(rect({width / 2, middle - 1, width / 2, 2}), {colour, colour.fade(0), Fill::across});
    canvas.draw(petals({width / 2, middle}, 4, 3, middle - 2), {goldLight, colour}, 1);
}

/// A soft dark cloud behind light words, as behind the tips.
void shade(Canvas& canvas, const Values& values) {
    const Colour colour = values.colour("colour", rgb(0x1c0d0a)).fade(values.number("depth", 0.82));
    const double width = canvas.width(), height = canvas.height();
    // Rounded to a whole number, so that the three boxes meet on whole pixels without a seam. A
    // width of 330 gives ends of 40 and a middle of 250.
    const double end = std::round(width * 0.12);
    const Colour thin = colour.fade(values.number("ends"));
    const Box left{0, 0, end, height}, middle{end, 0, width - 2 * end, height}, right{width - end, 0, end, height};
    canvas.fill(rect(left), {thin, colour, Fill::across});
    canvas.fill(rect(middle), colour);
    canvas.fill(rect(right), {colour, thin, Fill::across});
    // The lines are 2 thick and stay 1 away from the upper and lower edge, hence 1 and height - 3.
    for (const double y : {1.0, height - 3}) {
        canvas.fill(rect({0, y, width / 2, 2}), {gold.fade(0), gold, Fill::across});
        canvas.fill(rect({width / 2, y, width / 2, 2}), {gold, gold.fade(0), Fill::across});
    }
}

/// A stamped seal: "claimed", "finished".
void seal(Canvas& canvas, const Values& values) {
    const Colour colour = values.colour("colour", lacquer);
    const double side = std::min(canvas.width(), canvas.height());
    // Laid out for a square of 130 around 0, 0 and turned by 14 degrees as a whole, words
    // included, like a stamp set down by hand.
    canvas.at(
        {canvas.width() / 2, canvas.height() / 2}, side / 130,
        [&] {
            // With "on" a disc of paper lies beneath the stamp, so what is behind shows through
            // less.
            if (values.has("on")) canvas.fill(circle({0, 0}, 54), paper.fade(0.85));
            canvas.line(circle({0, 0}, 54), colour.fade(0.92), 5);
            canvas.line(circle({0, 0}, 46), colour.fade(0.8), 1.8);
            // The limit of 84 keeps the words inside the inner ring, which is 92 across.
            canvas.write(values.text("text"), {0, 0}, {.size = 34, .colour = colour.fade(0.95)}, 84);
            for (const double y : {-27.0, 27.0}) canvas.fill(petals({0, y}, 5, 2.4, 7), colour.fade(0.85));
        },
        -14);
}

/// Words as a picture: titles and names in gold, red or green. "plain" ones have no edge, as on a tab.
void words(Canvas& canvas, const Values& values) {
    const Colour colour = values.colour("colour", goldLight), edge = values.colour("edge", woodDeep);
    const std::string text = values.text("text");
    const Point middle{canvas.width() / 2, canvas.height() / 2};
    if (values.has("down")) {
        // Dividing the bytes by 3 gives the number of characters, as long as each takes three
        // bytes in UTF-8, as Chinese ones commonly do. Four of them on a height of 215 give 215 /
        // 4.3 = 50, unless the width allows less.
        const double size = std::min(canvas.width() * 0.86, canvas.height() / (text.size() / 3.0 + 0.3));
        // The column starts half its length above the middle, counting 1.06 of the size for each
        // character. Four characters of 50 take 212, so it starts 106 above.
        return canvas.writeDown(text, {middle.x, middle.y - size * 1.06 * (text.size() / 3.0) / 2},
                                {.size = size, .colour = colour, .edge = edge, .edgeWidth = size / 7});
    }
    // The edge is at least 5 wide so that small words keep one: a height of 40 gives a size of
    // 28.8, whose seventh would be about 4.
    const double size = canvas.height() * 0.72, border = values.has("plain") ? 0 : std::max(5.0, size / 7);
    canvas.write(text, middle, {.size = size, .colour = colour, .edge = edge, .edgeWidth = border},
                 canvas.width() - size / 5);
}

}  // namespace art
