// Points, sizes, matrices and colours. Lengths are design units, y goes up, degrees turn clockwise.
#pragma once
#include <algorithm>
#include <cmath>
#include <cstdint>

namespace engine {

/// Without its fraction. What lies beyond any picture, or is no number, stops at a million.
inline int toWhole(float length) { return static_cast<int>(std::min(1e6f, std::max(-1e6f, length))); }

struct Point {
    float x = 0, y = 0;
    friend Point operator+(Point a, Point b) { return {a.x + b.x, a.y + b.y}; }
    friend Point operator-(Point a, Point b) { return {a.x - b.x, a.y - b.y}; }
    friend Point operator*(Point a, float factor) { return {a.x * factor, a.y * factor}; }
    friend bool operator==(Point, Point) = default;
};

struct Size {
    float w = 0, h = 0;
    friend bool operator==(Size, Size) = default;
};

struct Rect {
    float x = 0, y = 0, w = 0, h = 0;  // from the lower left corner
    bool holds(Point point) const;
    Rect common(const Rect& other) const;  // empty when they do not meet
    bool empty() const { return w <= 0 || h <= 0; }
    friend bool operator==(const Rect&, const Rect&) = default;
};

struct Colour {
    std::uint8_t r = 255, g = 255, b = 255, a = 255;
    friend bool operator==(Colour, Colour) = default;
};

/// Where a point of one node lies in another: x' = a x + c y + x0, y' = b x + d y + y0.
struct Matrix {
    float a = 1, b = 0, c = 0, d = 1, x0 = 0, y0 = 0;

    static Matrix shift(Point by);
    static Matrix scale(float x, float y);
    static Matrix turn(float degrees);

    Point operator*(Point point) const { return {a * point.x + c * point.y + x0, b * point.x + d * point.y + y0}; }
    Matrix operator*(const Matrix& inner) const;                    // first the inner one, then this
    Matrix inverse() const;                                         // of a flat one: all points go to the origin
    bool flat() const { return std::abs(a * d - b * c) < 1e-12f; }  // has no area: draws nothing, takes no touch
    bool upright() const { return std::abs(b) < 1e-5f && std::abs(c) < 1e-5f; }  // neither turned nor slanted
    Rect around(const Rect& rect) const;  // the upright rectangle that holds the moved one
};

// How it works

inline Matrix Matrix::operator*(const Matrix& inner) const {
    const Point origin = *this * Point{inner.x0, inner.y0};
    return {a * inner.a + c * inner.b,
            b * inner.a + d * inner.b,
            a * inner.c + c * inner.d,
            b * inner.c + d * inner.d,
            origin.x,
            origin.y};
}

}  // namespace engine
