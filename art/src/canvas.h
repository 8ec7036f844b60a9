// A picture in the making: shapes, light, materials and writing.
#pragma once
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include "shape.h"

namespace art {

struct Colour {
    double red = 0, green = 0, blue = 0, alpha = 1;
    Colour fade(double to) const { return {red, green, blue, alpha * to}; }
    Colour mix(Colour other, double part) const;
    Colour light(double by) const { return mix({1, 0.96, 0.86, alpha}, by); }  // light is warm here
    Colour dark(double by) const { return mix({0.13, 0.05, 0.07, alpha}, by); }
};
constexpr Colour rgb(std::uint32_t hex, double alpha = 1) {
    return {(hex >> 16 & 255) / 255.0, (hex >> 8 & 255) / 255.0, (hex & 255) / 255.0, alpha};
}

/// What fills a shape: one colour, or two that run over its rectangle.
struct Fill {
    enum Course { down, across, outward } course = down;
    Colour from, to;
    Fill(Colour flat) : from(flat), to(flat) {}
    Fill(Colour top, Colour bottom, Course way = down) : course(way), from(top), to(bottom) {}
};

enum class Material { paper, wood, silk };
enum class Align { left, middle, right };

struct Writing {
    double size = 24;
    Colour colour;
    Colour edge{0, 0, 0, 0};  // an outline, when it can be seen
    double edgeWidth = 4;
    bool bold = true;
    Align align = Align::middle;
};

class Canvas {
public:
    Canvas(int width, int height, double finer = 1);  // "finer" draws for an image that will be shown as much larger
    ~Canvas();
    Canvas(const Canvas&) = delete;
    Canvas& operator=(const Canvas&) = delete;

    double width() const { return width_; }
    double height() const { return height_; }
    Box all() const { return {0, 0, width_, height_}; }

    void fill(const Shape& shape, const Fill& with);
    void line(const Shape& shape, Colour colour, double width = 2);
    /// A filled shape with an ink line around it: the hand in which everything here is drawn.
    void draw(const Shape& shape, const Fill& with, double ink = 2);
    void shadow(const Shape& shape, double blur, Point offset = {0, 4}, Colour colour = rgb(0x1c0a08, 0.45));
    void innerShadow(const Shape& shape, double blur, Point offset = {0, 3}, Colour colour = rgb(0x1c0a08, 0.5));
    void glow(Point middle, double radius, Colour colour);
    void grain(const Shape& shape, Material material, double strength, bool upright = false);

    /// Writes one line around a point; a text wider than the given width is squeezed.
    void write(std::string_view text, Point middle, const Writing& how, double maxWidth = 1e9);
    void writeDown(std::string_view text, Point top, const Writing& how);  // a character below the other

    void within(const Shape& shape, const std::function<void()>& work);  // clipped
    void at(Point origin, double scale, const std::function<void()>& work, double degrees = 0);
    void mirror(double axis, const std::function<void()>& work);
    void bothSides(double axis, const std::function<void()>& work);  // as it is, and mirrored
    /// Whatever is drawn meanwhile goes through the map, in the coordinates that hold here: a flat head turns aside.
    void bent(const std::function<Point(Point)>& map, const std::function<void()>& work);
    void group(double opacity, const std::function<void()>& work);  // faded as one
    void sinking(Box box, const std::function<void()>& work);       // fades out towards the foot of the box
    void image(const Canvas& other, Box to);

    /// PNG, or JPEG when the path says so.
    void save(const std::string& path) const;
    cairo_t* pen() const { return pen_; }

private:
    double width_, height_, finer_;
    cairo_surface_t* surface_;
    cairo_t* pen_;
    std::function<Point(Point)> bend_;
    Shape placed(const Shape& shape) const;
    void trace(const Shape& shape);
    void blurred(const Shape& shape, double blur, Point offset, Colour colour, bool outside);
    void saveJpeg(const std::string& path) const;
};

/// The same picture for the same seed, on every machine.
class Chance {
public:
    explicit Chance(std::uint64_t seed) : state_(seed * 2654435761u + 97) {}
    double real(double from, double to);
    int whole(int below) { return static_cast<int>(real(0, below)); }
    template <class List> const auto& of(const List& list) { return list[whole(static_cast<int>(std::size(list)))]; }

private:
    std::uint64_t state_;
};

}  // namespace art
