/*
 * Draws shapes, shadows, textures and text through cairo and saves the result as PNG or JPEG.
 * Shapes reach the pen by way of trace, which applies the bend in force, if there is one, and
 * makes them the current path that is then filled, stroked or used as a clip. All methods share
 * one pen, so those that take a piece of work change its matrix, clip or target, run the work at
 * once and put the state back. Soft shadows and grain are computed pixel by pixel on surfaces of
 * their own and then painted through the pen.
 */
#include "canvas.h"
#include <cairo-ft.h>
#include <jpeglib.h>
#include <algorithm>
#include <cmath>
#include <memory>
#include <numbers>
#include <stdexcept>
#include <vector>
#include "text.h"

namespace art {

// A part of 0 gives this colour and 1 the other, opacity included. Parts outside that range are
// not held back and overshoot.
Colour Colour::mix(Colour other, double part) const {
    const auto blend = [=](double a, double b) { return a + (b - a) * part; };
    return {blend(red, other.red), blend(green, other.green), blend(blue, other.blue), blend(alpha, other.alpha)};
}

// Steps a linear congruential generator, whose multiplication is meant to wrap around. Its low
// bits repeat quickly, so the top 24 are used; divided by 2 to the 24th they give from 0 up to,
// but not including, 1.
double Chance::real(double from, double to) {
    state_ = state_ * 6364136223846793005u + 1442695040888963407u;
    return from + (to - from) * static_cast<double>(state_ >> 40) / (1 << 24);
}

static void source(cairo_t* pen, Colour colour) {
    cairo_set_source_rgba(pen, colour.red, colour.green, colour.blue, colour.alpha);
}

// Measures the current path in the pen's present units, without any line width, so trace has to
// come first.
static Box extents(cairo_t* pen) {
    double left, top, right, bottom;
    cairo_path_extents(pen, &left, &top, &right, &bottom);
    return {left, top, right - left, bottom - top};
}

// Callers draw in units while the surface has finer pixels to each: 100 units at 1.5 make 150
// pixels. pen_ is made from surface_, so the class must declare surface_ before it.
Canvas::Canvas(int width, int height, double finer)
    : width_(width),
      height_(height),
      finer_(finer),
      surface_(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, static_cast<int>(std::ceil(width * finer)),
                                          static_cast<int>(std::ceil(height * finer)))),
      pen_(cairo_create(surface_)) {
    cairo_scale(pen_, finer, finer);
    cairo_set_line_cap(pen_, CAIRO_LINE_CAP_ROUND);
    cairo_set_line_join(pen_, CAIRO_LINE_JOIN_ROUND);
}
Canvas::~Canvas() {
    cairo_destroy(pen_);
    cairo_surface_destroy(surface_);
}

Shape Canvas::placed(const Shape& shape) const { return bend_ ? shape.bent(bend_) : shape; }
void Canvas::trace(const Shape& shape) {
    cairo_new_path(pen_);
    placed(shape).trace(pen_);
}

void Canvas::fill(const Shape& shape, const Fill& with) {
    trace(shape);
    // The gradient spans the box of the shape itself, after bending, so one Fill suits shapes of
    // any size and place. Outward it reaches its end colour at half the longer side.
    const Box box = extents(pen_);
    const Point middle = box.middle();
    cairo_pattern_t* colours = with.course == Fill::down ? cairo_pattern_create_linear(0, box.y, 0, box.y + box.height)
                               : with.course == Fill::across
                                   ? cairo_pattern_create_linear(box.x, 0, box.x + box.width, 0)
                                   : cairo_pattern_create_radial(middle.x, middle.y, 0, middle.x, middle.y,
                                                                 std::max(box.width, box.height) / 2);
    cairo_pattern_add_color_stop_rgba(colours, 0, with.from.red, with.from.green, with.from.blue, with.from.alpha);
    cairo_pattern_add_color_stop_rgba(colours, 1, with.to.red, with.to.green, with.to.blue, with.to.alpha);
    cairo_set_source(pen_, colours);
    cairo_fill(pen_);
    // The pen holds its own reference to a pattern that is set as its source, so this gives up
    // just ours.
    cairo_pattern_destroy(colours);
}

void Canvas::line(const Shape& shape, Colour colour, double width) {
    trace(shape);
    source(pen_, colour);
    cairo_set_line_width(pen_, width);
    cairo_stroke(pen_);
}

void Canvas::draw(const Shape& shape, const Fill& with, double ink) {
    fill(shape, with);
    if (ink <= 0) return;
    const auto parts = shape.parts();
    for (const auto& part : parts) {
        // Outlines go on part by part, so a later part must first cover the lines beneath it. The
        // whole shape is filled again inside the clip, not the part alone, since the gradient is
        // measured on the box of what is filled and would otherwise jump.
        if (&part != &parts.front()) within(part, [&] { fill(shape, with); });  // it hides what lies behind it
        line(part, with.to.mix(rgb(0x2a1210), 0.72), ink);
    }
}

/// Three passes of a running mean come close to a soft brush.
static void soften(std::uint8_t* data, int width, int height, int stride, int radius) {
    std::vector<std::uint8_t> row(std::max(width, height));
    // Replaces values by the mean of the 2 * radius + 1 around them, counting what lies outside as
    // 0. With radius 1, 0 0 9 0 0 becomes 0 3 3 3 0. It reads from the copy in row, because start
    // is overwritten on the way, and adjusts one sum, so a large radius costs no more than a small
    // one.
    const auto pass = [&](std::uint8_t* start, int count, int step) {
        int sum = 0;
        for (int i = 0; i < count; ++i) row[i] = start[i * step];
        for (int i = 0; i < std::min(radius, count); ++i) sum += row[i];
        for (int i = 0; i < count; ++i) {
            if (i + radius < count) sum += row[i + radius];
            if (i - radius - 1 >= 0) sum -= row[i - radius - 1];
            start[i * step] = static_cast<std::uint8_t>(sum / (2 * radius + 1));
        }
    };
    for (int round = 0; round < 3; ++round) {
        for (int y = 0; y < height; ++y) pass(data + y * stride, width, 1);
        for (int x = 0; x < width; ++x) pass(data + x, height, stride);
    }
}

void Canvas::blurred(const Shape& shape, double blur, Point offset, Colour colour, bool outside) {
    cairo_matrix_t matrix;
    cairo_get_matrix(pen_, &matrix);
    // The mask is blurred in pixels while blur is in the pen's units. A blur of 6 at scale 2 makes
    // 12 pixels, split over three passes of radius 4; the margin of 14 leaves room for all three
    // to spread.
    const double scale = std::hypot(matrix.xx, matrix.yx);
    const int radius = std::max(1, static_cast<int>(blur * scale / 3)), margin = radius * 3 + 2;

    trace(shape);
    cairo_save(pen_);
    // The path is kept in pixels, so resetting the matrix after tracing makes extents answer in
    // pixels too. Rounding down then keeps the mask aligned to the pixel grid.
    cairo_identity_matrix(pen_);
    const Box box = extents(pen_);
    cairo_new_path(pen_);
    cairo_translate(pen_, std::floor(box.x) - margin, std::floor(box.y) - margin);
    const int width = static_cast<int>(box.width) + 2 * margin + 2,
              height = static_cast<int>(box.height) + 2 * margin + 2;

    auto* mask = cairo_image_surface_create(CAIRO_FORMAT_A8, width, height);
    auto* on = cairo_create(mask);
    cairo_translate(on, margin - std::floor(box.x), margin - std::floor(box.y));
    // The shift to the mask's corner comes before the drawing's matrix and the offset after it, so
    // the offset scales and turns with the drawing.
    cairo_transform(on, &matrix);
    cairo_translate(on, offset.x, offset.y);
    if (!outside) {  // the shadow of everything around the shape
        cairo_set_source_rgba(on, 0, 0, 0, 1);
        cairo_paint(on);
        cairo_set_operator(on, CAIRO_OPERATOR_CLEAR);
    }
    placed(shape).trace(on);
    cairo_fill(on);
    cairo_destroy(on);
    // Cairo needs the flush before its pixels are touched directly, and the mark after, or it may
    // work with stale ones.
    cairo_surface_flush(mask);
    soften(cairo_image_surface_get_data(mask), width, height, cairo_image_surface_get_stride(mask), radius);
    cairo_surface_mark_dirty(mask);
    source(pen_, colour);
    cairo_mask_surface(pen_, mask, 0, 0);
    cairo_surface_destroy(mask);
    cairo_restore(pen_);
}

void Canvas::shadow(const Shape& shape, double blur, Point offset, Colour colour) {
    blurred(shape, blur, offset, colour, true);
}
void Canvas::innerShadow(const Shape& shape, double blur, Point offset, Colour colour) {
    // Here the blurred surroundings spill inwards over the edge; the clip keeps what falls inside
    // the shape.
    within(shape, [&] { blurred(shape, blur, offset, colour, false); });
}

void Canvas::glow(Point middle, double radius, Colour colour) {
    // It fades to the same colour at opacity 0, so the rim does not turn dark.
    fill(circle(middle, radius), {colour, colour.fade(0), Fill::outward});
}

namespace {

/// Smooth noise that repeats at its edges, from -1 to 1.
std::vector<float> noise(int size, int cellsX, int cellsY, std::uint64_t seed) {
    Chance chance(seed);
    std::vector<double> knots(static_cast<std::size_t>(cellsX) * cellsY);
    for (auto& knot : knots) knot = chance.real(-1, 1);
    // This curve is flat at 0 and 1, so no creases show where two cells meet.
    const auto smooth = [](double t) { return t * t * (3 - 2 * t); };
    std::vector<float> result(static_cast<std::size_t>(size) * size);
    for (int y = 0; y < size; ++y)
        for (int x = 0; x < size; ++x) {
            const double u = double(x) * cellsX / size, v = double(y) * cellsY / size;
            // The last cell takes its far knots from the first, which is what lets tiles join
            // without a seam. With size 512 and 6 cells, x = 128 gives u = 1.5, halfway between
            // knots 1 and 2; in cell 5, k is 0.
            const int i = static_cast<int>(u), j = static_cast<int>(v), k = (i + 1) % cellsX, l = (j + 1) % cellsY;
            const double s = smooth(u - i), t = smooth(v - j);
            const double top = knots[j * cellsX + i] * (1 - s) + knots[j * cellsX + k] * s;
            const double bottom = knots[l * cellsX + i] * (1 - s) + knots[l * cellsX + k] * s;
            result[y * size + x] = static_cast<float>(top * (1 - t) + bottom * t);
        }
    return result;
}

struct Layer {
    int cellsX, cellsY;
    double part;
};

/// Lights and darks of a material as a tile of white and black with changing opacity.
cairo_surface_t* tile(Material material) {
    constexpr int size = 512;
    // Picked by the numeric value of Material, so the rows must follow its order. The parts of
    // each row add up to 1, which keeps the sum between -1 and 1.
    static const std::vector<Layer> layers[] = {
        {{6, 6, 0.2}, {48, 96, 0.25}, {256, 256, 0.55}},  // paper: clouds and fibres
        {{2, 24, 0.25}, {3, 96, 0.45}, {8, 256, 0.3}},    // wood: long streaks
        {{128, 4, 0.2}, {256, 256, 0.5}, {6, 6, 0.3}},    // silk: threads
    };
    std::vector<double> sum(static_cast<std::size_t>(size) * size);
    for (const auto& [cellsX, cellsY, part] : layers[static_cast<int>(material)]) {
        const auto one = noise(size, cellsX, cellsY, cellsX * 31 + cellsY);
        for (std::size_t i = 0; i < sum.size(); ++i) sum[i] += part * one[i];
    }
    auto* result = cairo_image_surface_create(CAIRO_FORMAT_ARGB32, size, size);
    auto* pixels = reinterpret_cast<std::uint32_t*>(cairo_image_surface_get_data(result));
    for (std::size_t i = 0; i < sum.size(); ++i) {
        // Cairo wants colours already multiplied by opacity, so white has alpha in all four bytes.
        // A sum of 0.25 gives an opacity of 0.4, about 102. The darks are a deep brown: a fifth of
        // alpha in red, a twelfth in green and no blue.
        const auto alpha = static_cast<std::uint32_t>(std::min(1.0, std::abs(sum[i]) * 1.6) * 255);
        pixels[i] = sum[i] > 0 ? alpha << 24 | alpha << 16 | alpha << 8 | alpha
                               : alpha << 24 | alpha / 5 << 16 | alpha / 12 << 8;
    }
    cairo_surface_mark_dirty(result);
    return result;
}

}  // namespace

void Canvas::grain(const Shape& shape, Material material, double strength, bool upright) {
    // A tile is made on first use and kept for the rest of the thread, as building one is slow.
    // Having one set per thread needs no lock.
    thread_local cairo_surface_t* tiles[3] = {};
    auto*& one = tiles[static_cast<int>(material)];
    if (!one) one = tile(material);
    within(shape, [&] {
        auto* pattern = cairo_pattern_create_for_surface(one);
        cairo_pattern_set_extend(pattern, CAIRO_EXTEND_REPEAT);
        cairo_matrix_t turn;
        // Swaps x and y, so the streaks of wood, which lie level in the tile, stand upright.
        cairo_matrix_init(&turn, 0, 1, 1, 0, 0, 0);
        if (upright) cairo_pattern_set_matrix(pattern, &turn);
        cairo_set_source(pen_, pattern);
        cairo_paint_with_alpha(pen_, strength);
        cairo_pattern_destroy(pattern);
    });
}

void Canvas::write(std::string_view text, Point middle, const Writing& how, double maxWidth) {
    // A string_view need not end in a zero, which cairo's text calls rely on.
    const std::string words(text);
    cairo_set_font_face(pen_, gameFont(how.bold));
    cairo_set_font_size(pen_, how.size);
    cairo_text_extents_t size;
    cairo_text_extents(pen_, words.c_str(), &size);
    // Text is narrowed when it is too wide but never stretched: 200 units in 150 give 0.75. The
    // inner max keeps empty text from dividing by zero.
    const double squeeze = std::min(1.0, maxWidth / std::max(1.0, size.x_advance));
    const double part = how.align == Align::left ? 0 : how.align == Align::middle ? 0.5 : 1;
    cairo_save(pen_);
    // The baseline goes 0.36 of the size below middle, which centres the letters by eye: 5.76
    // units at size 16.
    cairo_translate(pen_, middle.x - size.x_advance * squeeze * part, middle.y + how.size * 0.36);
    cairo_scale(pen_, squeeze, 1);
    cairo_new_path(pen_);
    cairo_move_to(pen_, 0, 0);
    cairo_text_path(pen_, words.c_str());
    if (how.edge.alpha > 0) {
        source(pen_, how.edge);
        cairo_set_line_width(pen_, how.edgeWidth);
        cairo_stroke_preserve(pen_);
    }
    source(pen_, how.colour);
    if (how.edge.alpha > 0) {  // or the thin strokes would drown in their outline
        cairo_set_line_width(pen_, std::min(how.edgeWidth / 5, 0.9));
        cairo_stroke_preserve(pen_);
    }
    cairo_fill(pen_);
    cairo_restore(pen_);
}

void Canvas::writeDown(std::string_view text, Point top, const Writing& how) {
    double y = top.y + how.size / 2;
    for (const auto& letter : letters(text)) {
        // Each letter is aligned on its own around top.x. At size 20 the first is centred 10 below
        // top and the next 21.2 further down.
        write(letter, {top.x, y}, how);
        y += how.size * 1.06;
    }
}

void Canvas::within(const Shape& shape, const std::function<void()>& work) {
    cairo_save(pen_);
    trace(shape);
    // Cairo intersects this with the clip already set, so nested calls can narrow the area but not
    // widen it. The restore brings the old clip back.
    cairo_clip(pen_);
    work();
    cairo_restore(pen_);
}
// Turning is applied to points before scaling and moving, so the work turns about its own origin;
// with y pointing down, positive degrees go clockwise.
void Canvas::at(Point origin, double scale, const std::function<void()>& work, double degrees) {
    cairo_save(pen_);
    cairo_translate(pen_, origin.x, origin.y);
    cairo_scale(pen_, scale, scale);
    cairo_rotate(pen_, degrees * std::numbers::pi / 180);
    work();
    cairo_restore(pen_);
}
void Canvas::mirror(double axis, const std::function<void()>& work) {
    cairo_save(pen_);
    // A point x lands at 2 * axis - x: with the axis at 10, 3 goes to 17.
    cairo_translate(pen_, 2 * axis, 0);
    cairo_scale(pen_, -1, 1);
    work();
    cairo_restore(pen_);
}
void Canvas::bothSides(double axis, const std::function<void()>& work) {
    // The work runs twice, so whatever it changes outside itself changes twice.
    work();
    mirror(axis, work);
}
void Canvas::bent(const std::function<Point(Point)>& map, const std::function<void()>& work) {
    cairo_matrix_t there;
    cairo_get_matrix(pen_, &there);
    cairo_matrix_t back = there;
    cairo_matrix_invert(&back);
    // Takes a point to pixels and back into the units that held when bent was called, maps it
    // there, and returns it to the pen's present units. So map sees the same space however the
    // work moves the pen. One map holds at a time: an inner call replaces the outer one and clears
    // it at its end.
    bend_ = [this, map, there, back](Point point) {  // what is drawn may have moved and turned since
        cairo_user_to_device(pen_, &point.x, &point.y);
        cairo_matrix_transform_point(&back, &point.x, &point.y);
        point = map(point);
        cairo_matrix_transform_point(&there, &point.x, &point.y);
        cairo_device_to_user(pen_, &point.x, &point.y);
        return point;
    };
    work();
    bend_ = nullptr;
}
void Canvas::group(double opacity, const std::function<void()>& work) {
    // The work is drawn onto a layer of its own and faded as a whole, so overlapping shapes don't
    // show through one another.
    cairo_push_group(pen_);
    work();
    cairo_pop_group_to_source(pen_);
    cairo_paint_with_alpha(pen_, opacity);
}
void Canvas::sinking(Box box, const std::function<void()>& work) {
    cairo_push_group(pen_);
    work();
    cairo_pop_group_to_source(pen_);
    auto* veil = cairo_pattern_create_linear(0, box.y, 0, box.y + box.height);
    // Above 0.3 the veil is fully opaque, then it thins out to nothing at the foot: in a box from
    // 0 to 100, the work is whole down to 30, half gone at 65 and gone at 100.
    cairo_pattern_add_color_stop_rgba(veil, 0.3, 0, 0, 0, 1);
    cairo_pattern_add_color_stop_rgba(veil, 1, 0, 0, 0, 0);
    cairo_mask(pen_, veil);
    cairo_pattern_destroy(veil);
}
void Canvas::image(const Canvas& other, Box to) {
    cairo_save(pen_);
    cairo_translate(pen_, to.x, to.y);
    // The source is measured in pixels, so its finer_ is divided out as well: 100 units at 2
    // pixels each, drawn 50 wide, need 50 / 100 / 2 = 0.25.
    cairo_scale(pen_, to.width / other.width_ / other.finer_, to.height / other.height_ / other.finer_);
    cairo_set_source_surface(pen_, other.surface_, 0, 0);
    cairo_paint(pen_);
    cairo_restore(pen_);
}

void Canvas::save(const std::string& path) const {
    cairo_surface_flush(surface_);
    // The ending decides the format, and its case matters; other names are written as PNG.
    if (path.ends_with(".jpg")) return saveJpeg(path);
    if (cairo_surface_write_to_png(surface_, path.c_str()) != CAIRO_STATUS_SUCCESS)
        throw std::runtime_error("can't write " + path);
}

void Canvas::saveJpeg(const std::string& path) const {
    const std::unique_ptr<FILE, int (*)(FILE*)> file(std::fopen(path.c_str(), "wb"), std::fclose);
    if (!file) throw std::runtime_error("can't write " + path);
    jpeg_compress_struct jpeg;
    jpeg_error_mgr errors;
    jpeg.err = jpeg_std_error(&errors);
    jpeg_create_compress(&jpeg);
    jpeg_stdio_dest(&jpeg, file.get());
    jpeg.image_width = static_cast<JDIMENSION>(width_);
    jpeg.image_height = static_cast<JDIMENSION>(height_);
    jpeg.input_components = 4;
    jpeg.in_color_space = JCS_EXT_BGRX;  // as cairo keeps its pixels
    // Derives its settings from the colour space, so in_color_space has to be set before it.
    jpeg_set_defaults(&jpeg);
    jpeg_set_quality(&jpeg, 90, TRUE);
    jpeg_start_compress(&jpeg, TRUE);
    auto* pixels = cairo_image_surface_get_data(surface_);
    while (jpeg.next_scanline < jpeg.image_height) {
        // Cairo may pad its rows, so they are found by stride and not by width.
        // jpeg_write_scanlines moves next_scanline on, which ends the loop.
        JSAMPROW row = pixels + static_cast<std::size_t>(jpeg.next_scanline) * cairo_image_surface_get_stride(surface_);
        jpeg_write_scanlines(&jpeg, &row, 1);
    }
    jpeg_finish_compress(&jpeg);
    jpeg_destroy_compress(&jpeg);
}

}  // namespace art
