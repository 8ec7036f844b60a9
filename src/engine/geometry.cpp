/*
 * Computes with rectangles and matrices as plain values: moves, scalings and turns are built here,
 * joined by multiplication, and undone by the inverse.
 */
#include "engine/geometry.h"
#include <algorithm>
#include <cmath>
#include <numbers>

namespace engine {

// The right and upper edges do not belong to it, so of two rectangles side by side only one holds
// a point on their border.
bool Rect::holds(Point point) const { return point.x >= x && point.y >= y && point.x < x + w && point.y < y + h; }

Rect Rect::common(const Rect& other) const {
    const float left = std::max(x, other.x), low = std::max(y, other.y);
    const float right = std::min(x + w, other.x + other.w), high = std::min(y + h, other.y + other.h);
    return {left, low, std::max(0.0f, right - left), std::max(0.0f, high - low)};
}

Matrix Matrix::shift(Point by) { return {1, 0, 0, 1, by.x, by.y}; }

Matrix Matrix::scale(float x, float y) { return {x, 0, 0, y, 0, 0}; }

Matrix Matrix::turn(float degrees) {
    const float angle = degrees * std::numbers::pi_v<float> / 180, sine = std::sin(angle), cosine = std::cos(angle);
    // With y up this is clockwise: at 90 degrees the point (1, 0) goes to (0, -1).
    return {cosine, -sine, sine, cosine, 0, 0};
}

Matrix Matrix::inverse() const {
    if (flat()) return {0, 0, 0, 0, 0, 0};
    const float area = a * d - b * c;
    const Matrix turned{d / area, -b / area, -c / area, a / area, 0, 0};
    // The shift is undone after the scale, so it has to be turned back as well: x' = 2x + 10
    // becomes x = 0.5x' - 5.
    const Point origin = turned * Point{x0, y0};
    return {turned.a, turned.b, turned.c, turned.d, -origin.x, -origin.y};
}

Rect Matrix::around(const Rect& rect) const {
    // All four are needed, since after a turn any of them may be the outermost: 10 by 20 turned by
    // 90 degrees is 20 by 10.
    const Point corners[] = {*this * Point{rect.x, rect.y}, *this * Point{rect.x + rect.w, rect.y},
                             *this * Point{rect.x, rect.y + rect.h}, *this * Point{rect.x + rect.w, rect.y + rect.h}};
    const auto [left, right] = std::ranges::minmax(corners, {}, &Point::x);
    const auto [low, high] = std::ranges::minmax(corners, {}, &Point::y);
    return {left.x, low.y, right.x - left.x, high.y - low.y};
}

}  // namespace engine
