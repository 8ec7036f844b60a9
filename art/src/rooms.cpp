// Rooms: a wall, a floor, and what tells whose room it is.
#include <cmath>
#include "building.h"
#include "furniture.h"
#include "painters.h"
#include "palette.h"

namespace art {

using namespace palette;

namespace {

struct Room {
    Colour wall, panel, floor, carpet, silk;
    std::function<void(Canvas&, double width, double foot, int seed)> furnish;
    bool night = false;
};

void at(Canvas& canvas, double x, double y, const std::function<void()>& work, double scale = 1) {
    canvas.at({x, y}, scale, work);
}

const std::map<std::string, Room>& rooms() {
    static const std::map<std::string, Room> all = {
        {"study",
         {rgb(0xe9dcc0), wood, rgb(0x9a6844), indigo, jade,
          [](Canvas& c, double w, double foot, int seed) {
              at(c, w * 0.5, foot - 300, [&] { drawRoundWindow(c, 112, false, seed); });
              at(c, w * 0.13, foot, [&] { drawShelf(c, 170, 420, seed); });
              at(c, w * 0.87, foot, [&] { drawShelf(c, 170, 420, seed + 1); });
              at(c, w * 0.5, foot + 84, [&] { drawDesk(c, 360); });
          }}},
        {"hall",
         {rgb(0xdcc7a0), lacquer, rgb(0x8a5a3c), lacquer, lacquer,
          [](Canvas& c, double w, double foot, int seed) {
              at(c, w * 0.5, foot, [&] { drawScreen(c, 430, 330, seed); });
              for (const double x : {0.12, 0.88}) at(c, w * x, foot + 40, [&] { drawVase(c, 300, indigo, rose); });
              for (const double x : {0.26, 0.74}) at(c, w * x, foot + 96, [&] { drawCandleStand(c, 150); });
          }}},
        {"palace",
         {rgb(0xb04434), rgb(0xc79338), rgb(0x8f8478), rgb(0xa12a24), gold,
          [](Canvas& c, double w, double foot, int seed) {
              at(c, w * 0.5, foot - 10, [&] { drawScreen(c, 520, 360, seed); });
              at(c, w * 0.5, foot + 76, [&] { drawThrone(c, 250); });
              for (const double x : {0.14, 0.86}) at(c, w * x, foot + 70, [&] { drawCandleStand(c, 190); });
          }}},
        {"chamber",
         {rgb(0xf0dcd4), rgb(0xa8566a), rgb(0xa87458), rgb(0xc77a86), rose,
          [](Canvas& c, double w, double foot, int seed) {
              at(c, w * 0.5, foot - 296, [&] { drawRoundWindow(c, 122, seed % 2, seed); });
              at(c, w * 0.84, foot + 26, [&] { drawBed(c, 300, seed % 2 ? plum : rose); });
              at(c, w * 0.1, foot + 50, [&] { drawVase(c, 310, jade, rose); });
              at(c, w * 0.28, foot + 10, [&] { drawCandleStand(c, 150); });
          }}},
        {"tavern",
         {rgb(0xe3c493), rgb(0x7c3a24), rgb(0x93603c), amber, amber,
          [](Canvas& c, double w, double foot, int seed) {
              at(c, w * 0.5, foot - 380, [&] { drawPicture(c, 190, 250, seed); });
              at(c, w * 0.14, foot, [&] { drawShelf(c, 180, 330, seed + 7); });
              at(c, w * 0.86, foot, [&] { drawShelf(c, 180, 330, seed + 8); });
              for (int i = 0; i < 5; ++i) drawLantern(c, {w * (0.1 + i * 0.2), foot - 470 + (i % 2) * 26.0}, 40);
              at(c, w * 0.5, foot + 96, [&] { drawDesk(c, 400); });
          }}},
        {"barracks",
         {rgb(0xcdbb9a), rgb(0x5a4030), rgb(0x8c7050), rgb(0x6a3a30), lacquer,
          [](Canvas& c, double w, double foot, int) {
              for (const double x : {0.2, 0.8}) at(c, w * x, foot + 20, [&] { drawWeapons(c, 240); });
              drawFlag(c, {w * 0.5 - 16, foot + 6}, 360, lacquer, "帅");
              at(c, w * 0.5, foot + 110, [&] { drawDesk(c, 330); });
          }}},
        {"prison",
         {rgb(0x8a827a), rgb(0x4a423e), rgb(0x6a6058), rgb(0x7a6a50), stone,
          [](Canvas& c, double w, double foot, int) {
              for (const double x : {0.2, 0.5, 0.8}) {
                  const Box cell{w * x - 82, foot - 300, 164, 300};
                  c.draw(rect(cell, 4), {rgb(0x15100f), rgb(0x3a302a)}, 3);
                  for (int i = 0; i <= 6; ++i)
                      c.draw(rect({cell.x + i * 25.0, cell.y, 10, cell.height}, 2),
                             {wood.light(0.1), woodDeep, Fill::across}, 1.2);
                  c.draw(rect({cell.x - 4, cell.y + 130, 172, 14}, 2), {wood.light(0.1), woodDeep}, 1.4);
              }
              for (const double x : {0.35, 0.65}) at(c, w * x, foot + 30, [&] { drawCandleStand(c, 130); });
          },
          true}},
        {"temple",
         {rgb(0xe6d6b0), rgb(0xb27a2c), rgb(0x8c7458), rgb(0xc09040), gold,
          [](Canvas& c, double w, double foot, int seed) {
              at(c, w * 0.5, foot - 300, [&] { drawRoundWindow(c, 126, false, seed + 3); });
              for (const double x : {0.2, 0.8}) at(c, w * x, foot + 40, [&] { drawVase(c, 320, jade, snow); });
              for (const double x : {0.36, 0.64}) at(c, w * x, foot + 70, [&] { drawCandleStand(c, 120); });
          }}},
    };
    return all;
}

void drawFloor(Canvas& canvas, const Room& room, double foot) {
    const double width = canvas.width(), height = canvas.height();
    canvas.fill(rect({0, foot, width, height - foot}), {room.floor.dark(0.28), room.floor.light(0.12)});
    canvas.grain(rect({0, foot, width, height - foot}), Material::wood, 0.12);
    for (int i = -9; i <= 9; ++i)
        canvas.line(Shape().move({width / 2 + i * width * 0.075, foot}).line({width / 2 + i * width * 0.16, height}),
                    room.floor.dark(0.55).fade(0.45), 1.8);
    const double top = foot + 26, deep = height - top;
    const Shape carpet = polygon({{width * 0.3, top},
                                  {width * 0.7, top},
                                  {width * 0.7 + deep * 0.22, height + 4},
                                  {width * 0.3 - deep * 0.22, height + 4}});
    canvas.fill(carpet, {room.carpet.dark(0.2), room.carpet.light(0.08)});
    canvas.grain(carpet, Material::silk, 0.1);
    canvas.within(carpet, [&] {
        for (int i = 0; i < 8; ++i) {
            const double y = top + 24 + i * i * 11.0 + i * 20;
            canvas.at({width / 2, y}, 1 + i * 0.16, [&] {
                canvas.line(petals({0, 0}, 8, 8, 24).scaled(1.6, 0.55), gold.fade(0.45), 2.2);
            });
        }
    });
    canvas.line(carpet, gold, 4);
    canvas.fill(rect({0, foot, width, 60}), {rgb(0x1c0a08, 0.45), rgb(0x1c0a08, 0)});
}

void drawWallOf(Canvas& canvas, const Room& room, double foot) {
    const double width = canvas.width();
    canvas.fill(rect({0, 0, width, foot}), {room.wall.dark(0.3), room.wall.light(0.08)});
    canvas.grain(rect({0, 0, width, foot}), Material::paper, 0.07);
    canvas.glow({width / 2, foot * 0.62}, width * 0.7, rgb(0xfff1cf, room.night ? 0.18 : 0.5));
    const double panel = std::min(92.0, foot * 0.16);
    canvas.fill(rect({0, foot - panel, width, panel}), {room.panel.light(0.06), room.panel.dark(0.35)});
    canvas.grain(rect({0, foot - panel, width, panel}), Material::wood, 0.16);
    for (double x = 0; x < width; x += width / 6)
        canvas.line(rect({x + 12, foot - panel + 12, width / 6 - 24, panel - 26}, 4), gold.fade(0.55), 2);
    canvas.fill(rect({0, foot - panel - 7, width, 8}), {goldLight.fade(0.8), goldDeep});
}

void drawPillars(Canvas& canvas, double foot) {
    const double width = canvas.width();
    for (const double x : {0.0, width - 40}) {
        const Box pillar{x, 0, 40, foot + 34};
        canvas.shadow(rect(pillar), 14, {0, 0}, rgb(0x1c0a08, 0.5));
        canvas.fill(rect(pillar), {lacquerDeep, lacquer.light(0.1), Fill::across});
        canvas.fill(rect({x + 22, 0, 18, foot + 34}), {lacquer.light(0.1), lacquerDeep, Fill::across});
        canvas.draw(rect({x - 7, foot + 18, 54, 24}, 6), {rgb(0xd9cdb8), rgb(0x8d8070)}, 2);
        for (const double y : {54.0, 66.0}) canvas.fill(rect({x, y, 40, 5}), gold);
    }
    canvas.fill(rect({0, 0, width, 46}), {rgb(0x1b3a58), indigo});
    for (double x = 20; x < width; x += 40) {
        canvas.draw(path("M-17 0 H17 L8 16 H-8 Z").moved(x, 46), {jade.light(0.2), jadeDeep}, 1.4);
        canvas.draw(petals({x, 23}, 4, 4, 12, 45), {goldLight, goldDeep}, 1);
    }
    canvas.fill(rect({0, 44, width, 3}), gold);
}

}  // namespace

/// A piece of furniture by itself.
void furniture(Canvas& canvas, const Values& values) {
    const bool turned = values.has("turned");
    const Point foot{canvas.width() / 2, canvas.height() * (turned ? 0.3 : 0.86)};
    canvas.at(
        foot, 1, [&] { drawDesk(canvas, canvas.width() * 0.86); }, turned ? 168 : 0);
}

/// A room for a whole screen, or the backdrop of somebody's picture.
void room(Canvas& canvas, const Values& values) {
    const auto found = rooms().find(values.text("kind"));
    const Room& room = found == rooms().end() ? rooms().at("hall") : found->second;
    // Everything is drawn 750 wide; other pictures show the middle of that.
    const double scale = std::max(canvas.width() / 750, canvas.height() / 1500);
    const double width = canvas.width() / scale, height = canvas.height() / scale;
    Canvas inner(static_cast<int>(std::ceil(width)), static_cast<int>(std::ceil(height)));
    const double foot = inner.height() * values.number("floor", 0.56);
    drawWallOf(inner, room, foot);
    drawFloor(inner, room, foot);
    if (!values.has("empty")) room.furnish(inner, inner.width(), foot, values.whole("no", 1));
    drawPillars(inner, foot);
    if (values.has("curtain"))
        inner.at({inner.width() / 2, 46}, 1, [&] { drawCurtain(inner, inner.width(), foot, room.silk); });
    if (room.night) inner.fill(rect(inner.all()), rgb(0x141430, 0.3));
    canvas.image(inner, canvas.all());
}

}  // namespace art
