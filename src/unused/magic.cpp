/*
 * Measures distances and places points with plain vector arithmetic, and times what runs between
 * two calls of useTime.
 */
#include "unused/magic.h"
#include <chrono>
#include <cmath>
#include <numbers>
#include <optional>
#include "sornmvc/text.h"

using engine::Point;

double getPPLong(Point a, Point b) { return std::hypot(b.x - a.x, b.y - a.y); }

// The cross product over the length of the line: a (0, 0), b (0, 2) and point (3, 0) give 6 / 2 =
// 3. a and b must differ.
double getPLLong(Point point, Point a, Point b) {
    const Point line = b - a, way = point - a;
    return (line.y * way.x - line.x * way.y) / getPPLong(a, b);
}

Point getPLVertex(Point point, Point a, Point b) {
    const Point line = b - a, way = point - a;
    return line * ((line.x * way.x + line.y * way.y) / (line.x * line.x + line.y * line.y));
}

Point comPl(Point a, Point b, double distance) { return a + (b - a) * static_cast<float>(distance / getPPLong(a, b)); }

// Half a turn for each unit of radius: n = 1 gives (0, -1) and n = 4 gives (0, 2), up to rounding.
Point getLX(double n) {
    const double radius = std::sqrt(n), angle = radius * std::numbers::pi;
    return {static_cast<float>(std::sin(angle) * radius), static_cast<float>(std::cos(angle) * radius)};
}

void useTime() {
    using Tenth = std::chrono::duration<double, std::ratio<1, 10000>>;
    static std::optional<std::chrono::steady_clock::time_point> mark;
    const auto now = std::chrono::steady_clock::now();
    // The first call has no mark yet and prints nothing.
    if (mark) sornPrint(toText(std::round(Tenth(now - *mark).count() * 100) / 100));
    mark = now;
}
