// Arms: sleeves that fall by their own weight, bracers, and the hands.
#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>
#include <vector>
#include "palette.h"
#include "robe.h"

namespace art {

using namespace palette;

namespace {

double length(Point way) { return std::hypot(way.x, way.y); }
Point unit(Point way) { return way * (1 / std::max(0.001, length(way))); }
Point across(Point way) { return {-way.y, way.x}; }
double angleOf(Point way) { return std::atan2(way.y, way.x) * 180 / std::numbers::pi; }
constexpr Point downwards{0, 1};
constexpr double axis = 200;

struct Joints {
    Point shoulder, elbow, wrist;
    double side;  // -1 is the left of the picture
};

/// The elbow falls to where it can: outwards and down. An arm that reaches towards us looks shorter than it is.
Point fallingElbow(Point shoulder, Point wrist, double upper, double fore, double side) {
    const Point hanging = shoulder + Point{side * 0.2, 0.94} * upper;
    const double left = length(wrist - hanging) / fore;
    if (left > 0.42 && left < 1) return hanging;
    const Point folded{shoulder.x + side * 12, wrist.y + fore * 0.92};  // the hand is at the chin
    if (std::abs(wrist.x - shoulder.x) < 60 && folded.y > shoulder.y + 24 && folded.y < hanging.y) return folded;
    const Point way = wrist - shoulder;
    const double far = length(way), shrunk = std::clamp(0.72 + 0.34 * far / (upper + fore), 0.72, 1.0);
    const double a = upper * shrunk, b = fore * shrunk;
    const double along = std::clamp((far * far + a * a - b * b) / (2 * std::max(far, 1.0)), -a, a);
    const double off = std::sqrt(std::max(0.0, a * a - along * along));
    const Point foot = shoulder + unit(way) * along, aside = across(unit(way)) * off;
    const auto ease = [&](Point at) { return at.x * side + at.y * 0.9; };
    return ease(foot + aside) > ease(foot - aside) ? foot + aside : foot - aside;
}

struct Reach {
    double shoulder, upper, fore;  // how far from the middle the arm begins, and how long its halves are
};
Reach reachOf(const Person& who) {
    if (who.trade == Trade::general) return {64, 92, 84};
    if (isBareArmed(who)) return {60, 90, 84};
    if (who.trade == Trade::child) return {50, 74, 66};
    return who.woman ? Reach{45, 84, 78} : Reach{60, 90, 82};
}

Joints jointsOf(const Person& who, int arm) {
    const double side = arm ? 1 : -1;
    const auto [wide, upper, fore] = reachOf(who);
    const Point shoulder = who.pose.ofTrunk({200 + side * wide * who.build, who.woman ? 197.0 : 200.0});
    const auto [wrist, elbow, grasp, degrees, behind] = armOf(who, arm);
    return {shoulder, elbow.y ? elbow : fallingElbow(shoulder, wrist, upper, fore, side), wrist, side};
}

/// Parts that are one piece of cloth: no line runs where they meet, nor where they meet the trunk, but beside it.
void drawCloth(Canvas& canvas, const Shape& whole, const Fill& with, Point armpit) {
    const auto outline = [&] { canvas.line(whole, with.to.mix(rgb(0x2a1210), 0.72), 3.8); };
    const Shape seam = circle(armpit, 33);
    canvas.within(rect({-300, -300, 1000, 1400}).add(seam.mirrored(armpit.x)), outline);
    canvas.within(seam, [&] {
        cairo_set_operator(canvas.pen(), CAIRO_OPERATOR_DEST_OVER);
        outline();
    });
    canvas.fill(whole, with);
}

Point armpitOf(const Joints& arm) { return arm.shoulder + Point{-arm.side * 16, 12}; }

/// How a wide sleeve hangs from its arm: the mouth from top to corner, then the lower edge up to the armpit.
struct Drape {
    Point way, under;  // along the forearm, and to that side of it where the cloth hangs
    Point edge, top, corner, below, upper;
    Point slope;  // of the lower edge at its middle, which is "below"
    double thick;
    double back;  // the side of the elbow that is away from the mouth: -1 is the left of the picture
};

/// From an arm that is raised it slips down to the elbow. There the mouth hangs outside, or towards a hand at the face.
Drape drapeOf(const Person& who, const Joints& arm) {
    const double deep = who.woman ? 104 : 92, thick = (who.woman ? 21 : 25) * std::sqrt(who.build);
    const Point way = unit(arm.wrist - arm.elbow);
    const double up = std::max(0.0, -way.y), down = std::max(0.0, way.y);
    const double ahead = way.x * arm.side > -0.2 ? arm.side : -arm.side;
    Point under = across(way);
    if (under.y + under.x * ahead * up < 0) under = under * -1;
    const double low = std::max(0.0, under.y);

    const Point edge = arm.wrist - way * (6 + up * 0.5 * length(arm.wrist - arm.elbow)),
                top = edge - under * thick * 0.62;
    const Point hanging = edge + unit(under + downwards * (0.6 + down)) * deep * (0.5 + 0.5 * low),
                corner = between(hanging, arm.elbow + Point{ahead * 30, deep * 0.95}, up * up);
    const Point heel = between(arm.elbow + unit(downwards + under * 0.4) * deep * (0.3 + 0.42 * low),
                               arm.elbow + Point{ahead * -26, deep * 0.8}, up * up),
                upper = between(arm.shoulder, arm.elbow, 0.3) + unit(under + downwards) * thick * 0.7;
    const double folded = ahead == arm.side ? 0 : std::min(1.0, 3 * up);  // then the heel is round
    return {way,    under,
            edge,   top,
            corner, heel - downwards * folded * deep * 0.28,
            upper,  between((corner - upper) * (1 / 6.0), downwards * deep * 0.32, folded),
            thick,  -ahead};
}

/// The mouth's edge runs across the forearm and then falls.
std::array<Point, 4> hemOf(const Drape& drape) {
    const double deep = length(drape.corner - drape.top);
    return {drape.top, drape.top + drape.under * deep * 0.4, drape.corner - downwards * deep * 0.3, drape.corner};
}

/// Points on a curve, without its end.
std::vector<Point> pointsOf(const std::array<Point, 4>& curve) {
    constexpr int count = 10;
    std::vector<Point> points;
    for (int i = 0; i < count; ++i) {
        const double part = 1.0 * i / count;
        const auto& [a, b, c, d] = curve;
        const Point ab = between(a, b, part), bc = between(b, c, part), cd = between(c, d, part);
        points.push_back(between(between(ab, bc, part), between(bc, cd, part), part));
    }
    return points;
}

/// Patches that run the same way round may lie on each other: together they are one piece of cloth.
Shape patch(std::vector<Point> points) {
    double area = 0;
    for (std::size_t i = 0; i < points.size(); ++i) {
        const Point one = points[i], next = points[(i + 1) % points.size()];
        area += one.x * next.y - one.y * next.x;
    }
    if (area < 0) std::ranges::reverse(points);
    return polygon(points);
}

/// Between the upper arm and the lower edge, and between that, the forearm and the mouth. Either is whole by itself, so
/// that nothing tears when the arm is folded.
Shape hangingCloth(const Joints& arm, const Drape& drape) {
    const auto& [way, under, edge, top, corner, below, upper, slope, thick, back] = drape;
    const Point side = under * thick, heel = arm.elbow + Point{back * thick * 0.92, 0};
    auto inner = pointsOf({upper, between(upper, below, 0.3), back == arm.side ? arm.elbow : below - slope, below}),
         outer = pointsOf({below, below + slope, between(corner, below, 0.3), corner}), hem = pointsOf(hemOf(drape));
    inner.insert(inner.end(), {below, arm.elbow});
    outer.push_back(corner);
    outer.insert(outer.end(), hem.rbegin(), hem.rend());
    outer.insert(outer.end(), {arm.elbow, heel});
    return patch(inner)
        .add(patch(outer))
        .add(patch({arm.elbow - side * 0.92, top, edge + side * 0.3, arm.elbow + side * 0.5}));
}

/// The dark inside of the mouth, and the white sleeve that comes out of it with the hand.
void underSleeve(Canvas& canvas, const Person& who, const Joints& arm, const Drape& drape) {
    const Colour dark = who.robe.dark(0.55);
    const Point bulge = drape.way * 11;
    const auto [top, across, falling, corner] = hemOf(drape);
    canvas.draw(Shape()
                    .move(top)
                    .curve(across + bulge, falling + bulge, corner)
                    .curve(falling - bulge, across - bulge, top)
                    .close(),
                {dark, dark.dark(0.3)}, 1.7);
    if (armOf(who, arm.side > 0).grasp != Grasp::sleeve)
        canvas.draw(taper(between(arm.elbow, arm.wrist, 0.3), 14, arm.wrist, 9.5),
                    {who.lining.light(0.4), who.lining.dark(0.1)}, 1.6);
}

void hemAndFolds(Canvas& canvas, const Person& who, const Joints& arm, const Drape& drape) {
    const auto& [way, under, edge, top, corner, below, upper, slope, thick, back] = drape;
    const auto [from, over, falling, to] = hemOf(drape);
    const Shape hem = Shape().move(from).curve(over, falling, to);
    canvas.line(hem.moved(way.x * -5, way.y * -5), who.trim.dark(0.45), 16);
    canvas.line(hem.moved(way.x * -4, way.y * -4), who.trim, 14);
    const Point low = between(corner, below, 0.5);
    Shape folds;
    folds.move(arm.elbow).curve(between(arm.elbow, low, 0.5) + way * 8, low, low);
    folds.move(between(arm.elbow, edge, 0.35))
        .curve(between(arm.elbow, corner, 0.4), between(edge, corner, 0.6), between(low, corner, 0.55));
    if (back != arm.side)
        folds.move(between(arm.shoulder, arm.elbow, 0.35))
            .curve(between(arm.shoulder, arm.elbow, 0.7), arm.elbow, between(arm.elbow, below, 0.8));
    canvas.line(folds, who.robe.dark(0.6).fade(0.5), 1.7);
}

void wideSleeve(Canvas& canvas, const Person& who, const Joints& arm) {
    const Drape drape = drapeOf(who, arm);
    underSleeve(canvas, who, arm, drape);
    const Shape whole = taper(arm.shoulder, drape.thick, arm.elbow, drape.thick * 0.92).add(hangingCloth(arm, drape));
    drawCloth(canvas, whole, {who.robe.light(0.15), who.robe.dark(0.25)}, armpitOf(arm));
    woven(canvas, whole, who.robe.light(0.42).fade(0.4), who.number);
    canvas.within(whole, [&] { hemAndFolds(canvas, who, arm, drape); });
}

/// Closed at the wrist, for whoever has something to do.
void narrowSleeve(Canvas& canvas, const Person& who, const Joints& arm) {
    const double thick = (who.woman ? 18 : 22) * std::sqrt(who.build);
    const Shape whole =
        taper(arm.shoulder, thick, arm.elbow, thick * 0.92).add(taper(arm.elbow, thick * 0.92, arm.wrist, 12));
    drawCloth(canvas, whole, {who.robe.light(0.15), who.robe.dark(0.2)}, armpitOf(arm));
    canvas.line(
        Shape().move(between(arm.shoulder, arm.elbow, 0.5)).line(arm.elbow).line(between(arm.elbow, arm.wrist, 0.4)),
        who.robe.dark(0.55).fade(0.4), 1.8);
    canvas.draw(taper(between(arm.elbow, arm.wrist, 0.78), 14.5, arm.wrist, 13),
                {who.trim.light(0.15), who.trim.dark(0.15)}, 1.6);
}

/// A short sleeve; raiders wear leather at the wrist.
void bareArm(Canvas& canvas, const Person& who, const Joints& arm) {
    const Colour flesh = who.skin.mix(rose, 0.16), leather = wood.light(0.05);
    const double thick = 21 * std::sqrt(who.build);
    const Shape bare = taper(arm.shoulder, thick, arm.elbow, 18).add(taper(arm.elbow, 18, arm.wrist, 12));
    canvas.line(bare, flesh.dark(0.7), 3.4);
    canvas.fill(bare, {who.skin.light(0.08), flesh});
    if (who.trade == Trade::rogue)
        canvas.draw(taper(between(arm.elbow, arm.wrist, 0.25), 18.5, arm.wrist, 14),
                    {leather.light(0.15), leather.dark(0.25)}, 1.6);
    const Point end = between(arm.shoulder, arm.elbow, 0.62),
                side = across(unit(arm.elbow - arm.shoulder)) * (thick + 8);
    drawCloth(canvas, taper(arm.shoulder, thick + 4, end, thick + 7), {who.robe.light(0.14), who.robe.dark(0.2)},
              armpitOf(arm));
    canvas.line(Shape()
                    .move(end - side)
                    .curve(end + (end - arm.shoulder) * 0.3 - side * 0.5, end + (end - arm.shoulder) * 0.3 + side * 0.5,
                           end + side),
                who.lining.light(0.2), 6);
}

void armouredArm(Canvas& canvas, const Person& who, const Joints& arm) {
    const Colour steel = steelOf(who);
    const double thick = (who.woman ? 19 : 23) * std::sqrt(who.build);
    const Shape cloth =
        taper(arm.shoulder, thick, arm.elbow, thick * 0.92).add(taper(arm.elbow, thick * 0.92, arm.wrist, 15));
    canvas.line(cloth, who.robe.dark(0.8), 3.6);
    canvas.fill(cloth, {who.robe.light(0.1), who.robe.dark(0.3)});
    canvas.draw(taper(between(arm.elbow, arm.wrist, 0.2), thick * 0.86, arm.wrist, 15.5),
                {steel.light(0.3), steel.dark(0.3)}, 1.7);
    const Point band = between(arm.elbow, arm.wrist, 0.6), side = across(unit(arm.wrist - arm.elbow)) * 16;
    canvas.line(Shape().move(band - side).line(band + side), gold, 3);
    canvas.at(
        arm.shoulder, who.woman ? 0.82 : 1,
        [&] {
            canvas.at({-axis, -230}, 1, [&] {
                drawScales(canvas,
                           path("M166 210 Q196 190 238 202 Q250 230 238 258 Q196 270 166 250 Q156 230 166 210 Z"),
                           steel);
            });
        },
        angleOf(arm.elbow - arm.shoulder));
}

using Draw = void (*)(Canvas&, const Fill&);

void finger(Canvas& canvas, const char* outline, const Fill& flesh) { canvas.draw(path(outline), flesh, 1.3); }

void fist(Canvas& canvas, const Fill& flesh) {
    finger(canvas, "M-5 -8 Q5 -13 15 -11 Q23 -9 22 0 Q22 9 14 11 Q4 12 -5 8 Z", flesh);
    canvas.line(path("M11 -5 L22 -5 M12 1 L22 1 M11 6 L20 7"), flesh.to.mix(rgb(0x5a2a20), 0.6), 1.1);
    finger(canvas, "M2 -9 Q9 -15 16 -10 Q18 -5 12 -4 Q7 -5 4 -2 Z", flesh);
}
void open(Canvas& canvas, const Fill& flesh) {
    finger(
        canvas,
        "M-5 -8 Q5 -11 14 -10 L27 -9 Q32 -7 28 -5 L31 -3 Q34 0 30 1 L30 3 Q32 6 27 6 L24 8 Q24 11 19 10 Q5 12 -5 8 Z",
        flesh);
    canvas.line(path("M16 -5 L28 -5 M17 0 L30 1 M16 5 L27 6"), flesh.to.mix(rgb(0x5a2a20), 0.6), 1);
    finger(canvas, "M2 -8 Q8 -17 18 -18 Q22 -16 18 -13 Q12 -10 9 -5 Z", flesh);
}
void flat(Canvas& canvas, const Fill& flesh) {
    finger(canvas, "M-5 -8 Q6 -8 14 -12 L29 -17 Q34 -16 31 -12 L16 2 Q6 9 -5 8 Z", flesh);
    canvas.line(path("M16 -7 L30 -13"), flesh.to.mix(rgb(0x5a2a20), 0.6), 1);
}
void point(Canvas& canvas, const Fill& flesh) {
    finger(canvas, "M12 -10 L33 -9 Q37 -6 33 -4 L13 -2 Z", flesh);
    fist(canvas, flesh);
}
void pinch(Canvas& canvas, const Fill& flesh) {
    finger(canvas, "M-5 -8 Q7 -14 17 -11 Q26 -8 29 -1 Q28 3 24 0 Q20 10 10 11 Q2 11 -5 8 Z", flesh);
    finger(canvas, "M2 -2 Q12 -6 28 -2 Q30 1 26 2 Q14 4 6 5 Z", flesh);
}

/// A palm that carries something is level, and points away from him if the arm is upright.
double turnOf(const Person& who, const Joints& arm) {
    const Point way = arm.wrist - arm.elbow;
    const int which = arm.side > 0;
    const Arm told = armOf(who, which);
    const bool carries =
        told.grasp == Grasp::flat && std::ranges::find(who.pose.held, which, &Thing::hand) != who.pose.held.end();
    if (!carries) return angleOf(way) + told.degrees;
    return (std::abs(way.x) > std::abs(way.y) ? way.x : arm.side) > 0 ? 20 : 160;
}

void drawHand(Canvas& canvas, const Person& who, const Joints& arm) {
    static constexpr Draw hands[] = {nullptr, fist, open, flat, point, pinch};
    const Arm told = armOf(who, arm.side > 0);
    const Draw draw = hands[static_cast<int>(told.grasp)];
    if (!draw) return;
    const double degrees = turnOf(who, arm);
    const Fill flesh{who.skin.light(0.22), who.skin.mix(rose, 0.25)};
    canvas.at(
        arm.wrist, who.woman ? 0.94 : 1.08,
        [&] {
            if (std::abs(degrees) > 90) cairo_scale(canvas.pen(), 1, -1);  // the thumb is above
            draw(canvas, flesh);
        },
        degrees);
}

}  // namespace

Point holdOf(const Person& who, int which) {
    const Joints arm = jointsOf(who, which);
    const double turn = turnOf(who, arm) * std::numbers::pi / 180;
    const Point way{std::cos(turn), std::sin(turn)};
    return armOf(who, which).grasp == Grasp::flat ? arm.wrist + Point{way.x * 16, -6} : arm.wrist + way * 10;
}

void drawFist(Canvas& canvas, Point at, Colour skin, double degrees) {
    const Fill flesh{skin.light(0.22), skin.mix(rose, 0.25)};
    canvas.at(
        at, 1.08, [&] { fist(canvas, flesh); }, degrees);
}

void drawArm(Canvas& canvas, const Person& who, int which) {
    const Joints arm = jointsOf(who, which);
    if (who.trade == Trade::general) armouredArm(canvas, who, arm);
    else if (isBareArmed(who)) bareArm(canvas, who, arm);
    else if (who.trade == Trade::child || who.narrow) narrowSleeve(canvas, who, arm);
    else wideSleeve(canvas, who, arm);
    drawHand(canvas, who, arm);
}

}  // namespace art
