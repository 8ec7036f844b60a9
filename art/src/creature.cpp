/*
 * Paints rounded limbs from a chain of joints, each a point with a thickness. A limb is first
 * smoothed into many close joints, then filled as a stack of shrinking outlines from dark to
 * light, and at last given scales, fur or plates clipped to its skin. Spikes are short limbs drawn
 * the same way, while eyes are painted directly. A limb needs at least one joint, as its last one
 * is read without a check.
 */
#include "creature.h"
#include <algorithm>
#include <cmath>
#include <numbers>
#include "palette.h"

namespace art {

using namespace palette;

/// The limb with joints so close that straight lines between them look round.
static Limb smoothed(const Limb& limb) {
    // Runs a Catmull-Rom curve through the joints, with 8 points for each span and the last joint
    // added at the end: 3 joints become 2 * 8 + 1 = 17.
    const int count = static_cast<int>(limb.size());
    // The curve looks one joint back and two ahead, so indices past the ends repeat the end joint.
    const auto at = [&](int i) { return limb[std::clamp(i, 0, count - 1)]; };
    Limb result;
    for (int i = 0; i < count - 1; ++i)
        for (int step = 0; step < 8; ++step) {
            const double t = step / 8.0;
            const auto between = [&](double Joint::*part) {
                const double a = at(i - 1).*part, b = at(i).*part, c = at(i + 1).*part, d = at(i + 2).*part;
                return b + t * (c - a + t * (2 * a - 5 * b + 4 * c - d + t * (3 * (b - c) + d - a))) / 2;
            };
            // The curve can overshoot between a thick and a thin joint; a thickness below zero
            // would turn the outline inside out.
            result.push_back({between(&Joint::x), between(&Joint::y), std::max(0.0, between(&Joint::thick))});
        }
    result.push_back(limb.back());
    return result;
}

/// Across the limb, from its middle line to the right.
static Point sideOf(const Limb& limb, std::size_t i) {
    const Joint &from = limb[i ? i - 1 : 0], &to = limb[std::min(i + 1, limb.size() - 1)];
    // The lower bound avoids a division by zero where neighbours coincide; the side is then (0,
    // 0).
    const double length = std::max(0.001, std::hypot(to.x - from.x, to.y - from.y));
    return {(from.y - to.y) / length, (to.x - from.x) / length};
}

/// Its outline at a `part` of its thickness, moved towards the light, and `more` around it.
static Shape outline(const Limb& limb, double part, double lift, double more = 0) {
    // Goes along the right side, round the end, back along the left and round the start. Both caps
    // turn the side vector in steps of an eighth of a half turn, and the points must stay in this
    // order for the polygon to close cleanly.
    std::vector<Point> right, left;
    const auto place = [&](const Joint& joint, Point side, double turn) {
        // A lift shifts the point up and to the left in proportion to the thickness, so thin parts
        // move less.
        const double far = joint.thick * part + more, c = std::cos(turn), s = std::sin(turn);
        return Point{joint.x - joint.thick * lift * 0.5 + far * (side.x * c - side.y * s),
                     joint.y - joint.thick * lift * 0.8 + far * (side.x * s + side.y * c)};
    };
    constexpr double half = std::numbers::pi;
    const std::size_t last = limb.size() - 1;
    for (std::size_t i = 0; i <= last; ++i) {
        right.push_back(place(limb[i], sideOf(limb, i), 0));
        left.push_back(place(limb[i], sideOf(limb, i), half));
    }
    for (int i = 1; i < 8; ++i) right.push_back(place(limb[last], sideOf(limb, last), -i * half / 8));
    right.insert(right.end(), left.rbegin(), left.rend());
    for (int i = 1; i < 8; ++i) right.push_back(place(limb[0], sideOf(limb, 0), -half - i * half / 8));
    return polygon(right);
}

/// Scales, hair or the edges of plates, row by row along the limb.
static Shape texture(const Limb& limb, Hide hide) {
    Shape marks;
    Chance chance(limb.size());
    double gone = 0;
    // Measures the way since the last row and starts a new one when it exceeds the mark's size.
    // The end joints are left out, and so are places thinner than 5.
    for (std::size_t i = 1, row = 0; i + 1 < limb.size(); ++i) {
        const Joint& at = limb[i];
        gone += std::hypot(at.x - limb[i - 1].x, at.y - limb[i - 1].y);
        const double size = std::clamp(at.thick * 0.3, 5.0, 13.0);
        if (gone < size * (hide == Hide::plates ? 1.8 : 1) || at.thick < 5) continue;
        gone = 0;
        ++row;
        const Point side = sideOf(limb, i), along{side.y, -side.x};
        const auto place = [&](double across, double ahead) {
            return Point{at.x + side.x * across + along.x * ahead, at.y + side.y * across + along.y * ahead};
        };
        if (hide == Hide::plates) {
            marks.move(place(-at.thick, 0))
                .curve(place(-at.thick / 2, size), place(at.thick / 2, size), place(at.thick, 0));
            continue;
        }
        const int count = std::max(3, static_cast<int>(at.thick * 2.6 / size));
        for (int k = 0; k <= count; ++k) {
            // Equal steps of angle crowd the marks towards the edges, as on a round body, and the
            // sine narrows them there. Odd rows shift by half a step, like roof tiles.
            const double turn = (k + row % 2 * 0.5) / count * std::numbers::pi, x = -at.thick * std::cos(turn),
                         wide = size * 0.75 * std::sin(turn);
            if (hide == Hide::fur)
                marks.move(place(x, 0))
                    .curve(place(x, size), place(x + wide / 2, size), place(x + chance.real(-4, 4), size * 1.7));
            else marks.move(place(x - wide, 0)).curve(place(x - wide, size), place(x + wide, size), place(x + wide, 0));
        }
    }
    return marks;
}

void drawLimb(Canvas& canvas, const Limb& limb, Colour colour, Hide hide) {
    const Limb fine = smoothed(limb);
    canvas.fill(outline(fine, 1, 0, 2.2), colour.dark(0.82));
    // Thicker limbs get more rings for a soft gradient: a thickness of 40 gives 10, with bounds of
    // 4 and 20.
    const double most = std::ranges::max(limb, {}, &Joint::thick).thick, rings = std::clamp(most / 4, 4.0, 20.0);
    // The rings shrink towards 26 percent and drift to the upper left, so later, lighter ones
    // leave a dark rim at the lower right.
    for (double part = 0; part <= 1; part += 1 / rings)
        canvas.fill(outline(fine, 1 - part * 0.74, part * 0.5), colour.dark(0.55).mix(colour.light(0.2), part));
    if (hide == Hide::smooth) return;
    const Shape skin = outline(fine, 1, 0), marks = texture(fine, hide);
    canvas.within(skin, [&] {
        // The light copy goes first and slightly aside, so the dark marks on top look raised.
        canvas.line(marks.moved(0.8, 1.4), colour.light(0.6).fade(0.4), 1.4);
        canvas.line(marks, colour.dark(0.75).fade(0.6), 1.6);
    });
}

void drawSpike(Canvas& canvas, Point from, Point tip, double thick, Colour colour) {
    drawLimb(canvas,
             {{from.x, from.y, thick}, {(from.x + tip.x) / 2, (from.y + tip.y) / 2, thick * 0.62}, {tip.x, tip.y, 0.4}},
             colour);
}

void drawBeastEye(Canvas& canvas, Point middle, double size, Colour colour, bool slit) {
    canvas.glow(middle, size * 2.4, colour.fade(0.7));
    canvas.draw(oval(middle, size * 1.15, size), {colour.light(0.75), colour}, 2.4);
    // A slit is narrow and tall, 0.22 by 0.8 of the size; otherwise the pupil is round.
    canvas.fill(oval(middle, slit ? size * 0.22 : size * 0.45, slit ? size * 0.8 : size * 0.45), rgb(0x140808));
    canvas.fill(circle({middle.x - size * 0.35, middle.y - size * 0.4}, size * 0.2), snow);
}

}  // namespace art
