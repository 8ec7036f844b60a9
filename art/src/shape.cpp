/*
 * Builds outlines as lists of lettered steps and hands them to Cairo. A shape knows the kinds M,
 * L, C and Z alone: path() reduces its richer alphabet to these, and rect, petals, ribbon and the
 * rest are put together from the same building calls. Those calls change the shape itself and can
 * be chained, while mirrored, moved, scaled and bent return a changed copy. Steps are replayed in
 * the order they were added, so an outline has to begin with a move.
 */
#include "shape.h"
#include <algorithm>
#include <cctype>
#include <charconv>
#include <cmath>
#include <numbers>

namespace art {

Shape& Shape::move(Point to) {
    steps_.push_back({'M', {to}});
    return *this;
}
Shape& Shape::line(Point to) {
    steps_.push_back({'L', {to}});
    return *this;
}
Shape& Shape::curve(Point first, Point second, Point to) {
    steps_.push_back({'C', {first, second, to}});
    return *this;
}
Shape& Shape::close() {
    steps_.push_back({'Z', {}});
    return *this;
}
Shape& Shape::add(const Shape& other) {
    steps_.insert(steps_.end(), other.steps_.begin(), other.steps_.end());
    return *this;
}

// Maps the three points of a step whatever its kind. Unused ones are changed too, which does no
// harm as trace() reads just those that belong to the kind.
template <class Change> Shape Shape::changed(Change change) const {
    Shape result = *this;
    for (auto& step : result.steps_)
        for (auto& point : step.points) point = change(point);
    return result;
}
Shape Shape::mirrored(double axis) const {
    return changed([=](Point p) { return Point{2 * axis - p.x, p.y}; });
}
Shape Shape::moved(double x, double y) const {
    return changed([=](Point p) { return Point{p.x + x, p.y + y}; });
}
// Scales about (0, 0), so a shape that lies elsewhere also shifts; oval() goes to the origin first
// for that reason.
Shape Shape::scaled(double x, double y) const {
    return changed([=](Point p) { return Point{p.x * x, p.y * y}; });
}
// Bends ends and handles, not the line between them: a straight step stays straight however the
// map curves.
Shape Shape::bent(const std::function<Point(Point)>& map) const { return changed(map); }

// Adds to the path Cairo already holds; starting a new one, filling and stroking are left to the
// caller.
void Shape::trace(cairo_t* on) const {
    for (const auto& [kind, p] : steps_) {
        if (kind == 'M') cairo_move_to(on, p[0].x, p[0].y);
        if (kind == 'L') cairo_line_to(on, p[0].x, p[0].y);
        if (kind == 'C') cairo_curve_to(on, p[0].x, p[0].y, p[1].x, p[1].y, p[2].x, p[2].y);
        if (kind == 'Z') cairo_close_path(on);
    }
}
std::vector<Shape> Shape::parts() const {
    std::vector<Shape> result;
    for (const auto& step : steps_) {
        // An M opens a new outline, and back() below relies on it: the first step must be an M.
        if (step.kind == 'M') result.emplace_back();
        result.back().steps_.push_back(step);
    }
    return result;
}

namespace {

/// Reads the letters of a path one after the other.
class PathReader {
public:
    explicit PathReader(std::string_view letters) : rest_(letters) {}

    // A letter stays in force until the next one, so "L10 0 20 0" draws two lines. A round uses up
    // at least one character, which makes the loop end.
    Shape read() {
        while (skipBlanks(), !rest_.empty()) {
            if (std::isalpha(static_cast<unsigned char>(rest_.front()))) {
                letter_ = rest_.front();
                rest_.remove_prefix(1);
            }
            step();
        }
        return shape_;
    }

private:
    std::string_view rest_;
    Shape shape_;
    char letter_ = 'M';
    // The pen, the place Z returns to, and the last handle, which S mirrors.
    Point now_, start_, control_;

    void skipBlanks() {
        while (!rest_.empty() && (rest_.front() == ' ' || rest_.front() == ',' || rest_.front() == '\n'))
            rest_.remove_prefix(1);
    }
    double number() {
        skipBlanks();
        // Stays 0 if nothing can be read, so "L10" at the end of a path goes to (10, 0).
        double value = 0;
        const auto [end, error] = std::from_chars(rest_.data(), rest_.data() + rest_.size(), value);
        // Whatever is no number is skipped, so that a slip of the pen ends the path and not the painter.
        rest_.remove_prefix(error == std::errc() ? end - rest_.data() : std::min<std::size_t>(1, rest_.size()));
        return value;
    }
    Point point() {
        // Two declarators are worked off from left to right; as arguments of one call x and y
        // could be read in either order.
        const double x = number(), y = number();
        return std::islower(letter_) ? Point{now_.x + x, now_.y + y} : Point{x, y};
    }
    // The handle falls on the pen, so an S after a line starts without a bend from before.
    void lineTo(Point to) { shape_.line(now_ = control_ = to); }
    void curveTo(Point first, Point second, Point to) {
        shape_.curve(first, second, to);
        control_ = second;
        now_ = to;
    }

    void step() {
        const bool relative = std::islower(letter_);
        switch (std::toupper(letter_)) {
            case 'M':
                shape_.move(now_ = start_ = control_ = point());
                // Further pairs after a move are lines, as in SVG, and keep its relative or
                // absolute sense.
                letter_ = relative ? 'l' : 'L';
                break;
            case 'L':
                lineTo(point());
                break;
            case 'H':
                lineTo({number() + (relative ? now_.x : 0), now_.y});
                break;
            case 'V':
                lineTo({now_.x, number() + (relative ? now_.y : 0)});
                break;
            case 'Q': {
                const Point middle = point(), to = point();
                // Turns one handle into two, each two thirds of the way from an end to the middle.
                // From (0, 0) by (15, 0) to (15, 15) they are (10, 0) and (15, 5).
                curveTo({(now_.x + 2 * middle.x) / 3, (now_.y + 2 * middle.y) / 3},
                        {(to.x + 2 * middle.x) / 3, (to.y + 2 * middle.y) / 3}, to);
                break;
            }
            case 'C': {
                const Point first = point(), second = point();
                curveTo(first, second, point());
                break;
            }
            case 'S': {
                const Point first{2 * now_.x - control_.x, 2 * now_.y - control_.y}, second = point();
                curveTo(first, second, point());
                break;
            }
            case 'O': {
                // Braces fix the order of the two reads. The half axes are plain sizes, even after
                // a small o, and the pen stays where it was.
                const Point middle = point(), radius{number(), number()};
                shape_.add(oval(middle, radius.x, radius.y));
                break;
            }
            default:
                if (letter_ != 'Z' && letter_ != 'z') return void(number());  // no letter of ours: skip what it says
                shape_.close();
                now_ = control_ = start_;
                letter_ = 'M';
        }
    }
};

constexpr double roundness = 0.5523;  // the handles of a quarter circle

}  // namespace

Shape path(std::string_view letters) { return PathReader(letters).read(); }

Shape rect(Box box, double radius) {
    // The radius is held to half the shorter side, so a box of 20 by 6 with radius 10 gets 3. k is
    // the distance from a corner to the handles beside it.
    const double r = std::min({radius, box.width / 2, box.height / 2}), k = r * (1 - roundness);
    const double left = box.x, top = box.y, right = box.x + box.width, bottom = box.y + box.height;
    if (r <= 0) return polygon({{left, top}, {right, top}, {right, bottom}, {left, bottom}});
    return Shape()
        .move({left + r, top})
        .line({right - r, top})
        .curve({right - k, top}, {right, top + k}, {right, top + r})
        .line({right, bottom - r})
        .curve({right, bottom - k}, {right - k, bottom}, {right - r, bottom})
        .line({left + r, bottom})
        .curve({left + k, bottom}, {left, bottom - k}, {left, bottom - r})
        .line({left, top + r})
        .curve({left, top + k}, {left + k, top}, {left + r, top})
        .close();
}

// A square of 2 with radius 1 is a unit circle; it is taken to the origin, stretched there and
// taken back.
Shape oval(Point middle, double radiusX, double radiusY) {
    return rect({middle.x - 1, middle.y - 1, 2, 2}, 1)
        .moved(-middle.x, -middle.y)
        .scaled(radiusX, radiusY)
        .moved(middle.x, middle.y);
}
Shape circle(Point middle, double radius) { return oval(middle, radius, radius); }

Shape polygon(const std::vector<Point>& corners) {
    Shape result;
    // Comparing addresses finds the first corner, so the loop must go by reference.
    for (const auto& corner : corners) &corner == &corners.front() ? result.move(corner) : result.line(corner);
    return result.close();
}

Shape taper(Point from, double thick, Point to, double thin) {
    // way has length 1 and side stands at right angles to it. The lower limit avoids dividing by
    // zero when both ends coincide; the shape then shrinks to a point.
    const Point way = (to - from) * (1 / std::max(0.001, std::hypot(to.x - from.x, to.y - from.y))),
                side{-way.y, way.x};
    Shape result;
    result.move(from - side * thick).line(to - side * thin);
    // Draws a half circle as two quarters over the tip. The second call reverses both directions
    // and so ends where the outline began.
    const auto round = [&](Point middle, double radius, Point out, Point down) {
        const double k = roundness * radius;
        const Point tip = middle + out * radius;
        result.curve(middle - down * radius + out * k, tip - down * k, tip)
            .curve(tip + down * k, middle + down * radius + out * k, middle + down * radius);
    };
    round(to, thin, way, side);
    result.line(from + side * thick);
    round(from, thick, way * -1, side * -1);
    return result.close();
}

// Needs at least one point. Handles lie a sixth of the way between a point's neighbours: for (0,
// 0), (6, 6), (12, 0) the first curve has (1, 1) and (4, 6), so it arrives level at the top. An
// open line repeats its end points as neighbours, a closed one wraps around.
Shape ribbon(const std::vector<Point>& points, bool closed) {
    const int count = static_cast<int>(points.size());
    const auto at = [&](int i) { return points[closed ? (i + count) % count : std::clamp(i, 0, count - 1)]; };
    Shape result;
    result.move(points.front());
    for (int i = 0; i < count - !closed; ++i) {
        const Point before = at(i - 1), from = at(i), to = at(i + 1), after = at(i + 2);
        result.curve({from.x + (to.x - before.x) / 6, from.y + (to.y - before.y) / 6},
                     {to.x - (after.x - from.x) / 6, to.y - (after.y - from.y) / 6}, to);
    }
    return closed ? result.close() : result;
}

Shape petals(Point middle, int count, double inner, double outer, double turn) {
    const auto at = [&](double part, double radius) {
        // Part 0.5, the middle of the first petal, points straight up when turn is 0.
        const double angle = (turn - 90 + (part - 0.5) * 360 / count) * std::numbers::pi / 180;
        return Point{middle.x + radius * std::cos(angle), middle.y + radius * std::sin(angle)};
    };
    const double reach = (outer - inner / 4) * 4 / 3;  // a curve comes three quarters of the way to its handles
    Shape result;
    result.move(at(0, inner));
    // The handles lie a tenth of a petal beyond its sides, which makes it bulge.
    for (int i = 0; i < count; ++i) result.curve(at(i - 0.1, reach), at(i + 1.1, reach), at(i + 1, inner));
    return result.close();
}

// Walks the mirrored half backwards, swapping the handles of each curve. "M50 0 L80 100" about 50
// gives (50, 0), (80, 100), (20, 100) and back to (50, 0). The half must have steps, with one M at
// the start and no Z.
Shape symmetric(const Shape& right, double axis) {
    const auto left = right.mirrored(axis).steps_;
    Shape result = right;
    const auto endOf = [](const Shape::Step& step) { return step.points[step.kind == 'C' ? 2 : 0]; };
    result.line(endOf(left.back()));
    for (std::size_t i = left.size() - 1; i > 0; --i) {
        const Point to = endOf(left[i - 1]);
        left[i].kind == 'C' ? result.curve(left[i].points[1], left[i].points[0], to) : result.line(to);
    }
    return result.close();
}

}  // namespace art
