// Outlines, written like the paths of SVG.
#pragma once
#include <cairo.h>
#include <functional>
#include <string_view>
#include <vector>

namespace art {

struct Point {
    double x = 0, y = 0;
};
constexpr Point operator+(Point a, Point b) { return {a.x + b.x, a.y + b.y}; }
constexpr Point operator-(Point a, Point b) { return {a.x - b.x, a.y - b.y}; }
constexpr Point operator*(Point a, double by) { return {a.x * by, a.y * by}; }
constexpr Point between(Point a, Point b, double part) { return a + (b - a) * part; }

struct Box {
    double x = 0, y = 0, width = 0, height = 0;
    Point middle() const { return {x + width / 2, y + height / 2}; }
    Box inner(double by) const { return {x + by, y + by, width - 2 * by, height - 2 * by}; }
};

/// One or several outlines; y grows downwards.
class Shape {
public:
    Shape& move(Point to);
    Shape& line(Point to);
    Shape& curve(Point first, Point second, Point to);
    Shape& close();
    Shape& add(const Shape& other);

    Shape mirrored(double axis) const;  // about the vertical line at axis
    Shape moved(double x, double y) const;
    Shape scaled(double x, double y) const;
    Shape bent(const std::function<Point(Point)>& map) const;
    void trace(cairo_t* on) const;
    std::vector<Shape> parts() const;  // its outlines, one by one

    friend Shape symmetric(const Shape& right, double axis);

private:
    struct Step {
        char kind;
        Point points[3];
    };
    std::vector<Step> steps_;
    template <class Change> Shape changed(Change change) const;
};

/// "M0 0 L10 0 Q15 5 10 10 Z": the letters M L H V C S Q Z of SVG, small ones for relative places.
/// "O x y w h" is an oval with its half width and half height.
Shape path(std::string_view letters);
Shape rect(Box box, double radius = 0);
Shape oval(Point middle, double radiusX, double radiusY);
Shape circle(Point middle, double radius);
Shape polygon(const std::vector<Point>& corners);
Shape taper(Point from, double thick, Point to, double thin);  // round at both ends, like a limb
/// A smooth line through all points.
Shape ribbon(const std::vector<Point>& points, bool closed = false);
/// A flower: round petals from the inner to the outer radius, the first one on top.
Shape petals(Point middle, int count, double inner, double outer, double turn = 0);
/// The closed shape whose right half is given as one open line from top to bottom.
Shape symmetric(const Shape& right, double axis);

}  // namespace art
