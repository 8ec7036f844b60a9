// Where one goes: campaign maps, battlefields, festivals.
#include <algorithm>
#include <cmath>
#include "building.h"
#include "nature.h"
#include "painters.h"
#include "palette.h"

namespace art {

using namespace palette;

namespace {

/// Mountains as old maps have them: a ridge line, shaded on one side. The foot fades into whatever lies there.
void smallMountain(Canvas& canvas, Point foot, double size, Colour colour, Colour land) {
    const auto placed = [&](const char* letters) { return path(letters).scaled(size, size).moved(foot.x, foot.y); };
    constexpr const char* ridge =
        "M-0.95 0 C-0.6 -0.16 -0.5 -0.86 -0.16 -1 C0.06 -1.08 0.16 -0.8 0.3 -0.68 C0.5 -0.6 0.66 -0.14 0.95 0";
    const Box room{foot.x - size, foot.y - size * 1.1, size * 2, size * 1.1};
    canvas.within(rect(room), [&] {
        canvas.sinking({room.x, foot.y - size * 0.7, room.width, size * 0.7}, [&] {
            canvas.fill(placed(ridge), {colour, land});
            canvas.fill(placed("M-0.16 -1 C0.06 -1.08 0.16 -0.8 0.3 -0.68 C0.5 -0.6 0.66 -0.14 0.95 0 C0.5 -0.1 0.1 "
                               "-0.3 0.04 -0.6 Z"),
                        {colour.dark(0.3).fade(0.5), colour.fade(0)});
            canvas.line(placed(ridge), colour.dark(0.5).fade(0.8), 1.8);
        });
    });
}

void smallVillage(Canvas& canvas, Point foot, Colour roof) {
    for (const auto& [x, y, scale] : {std::tuple{0.0, 0.0, 0.28}, {-44.0, 12.0, 0.2}, {42.0, 14.0, 0.22}})
        canvas.at({foot.x + x, foot.y + y}, scale,
                  [&] { drawHouse(canvas, {.width = 170, .bays = 3, .roof = roof, .sign = "", .lanterns = false}); });
}

/// Strips of tilled land.
void fields(Canvas& canvas, Point middle, Colour land, Chance& chance) {
    const Colour crops[] = {gold, leaf.light(0.4), amber.light(0.4), jadeLight};
    for (int row = 0; row < 2; ++row)
        for (int i = -1; i <= 1; ++i) {
            const Point at{middle.x + i * 48 - row * 14, middle.y + row * 26};
            const Colour crop = land.mix(chance.of(crops), 0.7);
            canvas.draw(path("M-16 -12 H29 L16 12 H-29 Z").moved(at.x, at.y), crop, 0.7);
            canvas.line(path("M-16 -6 H22 M-19 0 H19 M-22 6 H16").moved(at.x, at.y), crop.dark(0.35).fade(0.5), 1.2);
        }
}

enum class Growth { orchards, bamboo, snow, none };

struct Country {
    Colour land, high;
    Growth growth = Growth::orchards;
    int number = 0;  // of the map

    bool isBarren() const { return growth == Growth::snow || growth == Growth::none; }
};

/// In the order of the campaign: the county, the lakes, the tea road, the salt, the river, bamboo, desert and snow.
constexpr Country countries[] = {{rgb(0xc6d6a8), rgb(0x5f9a78)},
                                 {rgb(0xd5dcc0), rgb(0x6a8fa0)},
                                 {rgb(0xdcc394), rgb(0xb08058)},
                                 {rgb(0xe9e6dc), rgb(0x8fb0b4), Growth::none},
                                 {rgb(0xd8d3a0), rgb(0x6f9a86)},
                                 {rgb(0xc9d2ae), rgb(0x5f8f5a), Growth::bamboo},
                                 {rgb(0xe2cda0), rgb(0xc09050), Growth::none},
                                 {rgb(0xd9e2e6), rgb(0x8fa6bc), Growth::snow}};

void copse(Canvas& canvas, Point middle, Growth growth, Chance& chance) {
    const bool isInBloom = chance.whole(3) == 0 && growth == Growth::orchards;
    for (int i = 0; i < 5; ++i) {
        const Point foot{middle.x + (i * 2 % 5 - 2) * 24.0, middle.y + i * 9.0};
        if (isInBloom) drawBlossomTree(canvas, foot, chance.real(48, 62), rgb(0xee9fb0), i);
        else if (growth == Growth::bamboo) canvas.at(foot, 0.4, [&] { drawBamboo(canvas, {0, 0}, 200, i); });
        else drawPine(canvas, foot, chance.real(52, 72), chance.whole(99));
    }
}

void dunes(Canvas& canvas, Point middle, const Country& country) {
    for (const Point step : {Point{-24, 0}, {30, 14}, {-8, 34}}) {
        const Point foot{middle.x + step.x, middle.y + step.y};
        canvas.fill(path("M-56 0 Q-20 -8 0 -28 Q24 -10 56 0 Z").moved(foot.x, foot.y),
                    {country.land.light(0.5), country.land});
        canvas.fill(path("M0 -28 Q24 -10 56 0 H14 Q-6 -12 0 -28 Z").moved(foot.x, foot.y), country.high.fade(0.5));
    }
}

void boat(Canvas& canvas, Point at) {
    canvas.draw(path("M-20 0 H20 L13 8 H-13 Z").moved(at.x, at.y), wood.light(0.2), 1.2);
    canvas.draw(path("M-2 -2 V-30 Q16 -22 14 -4 Z").moved(at.x, at.y), paper, 1.2);
}

/// It winds from top to bottom, with boats where it crosses the middle. Returns its course; tools/curves knows it, too.
std::vector<Point> windingRiver(Canvas& canvas, int number) {
    const double width = canvas.width(), height = canvas.height();
    const auto riverAt = [&](double y) { return width * (0.5 + 0.42 * std::sin(y / height * 6.65 + number)); };
    std::vector<Point> river;
    for (int i = -1; i <= 15; ++i) river.push_back({riverAt(height * i / 14), height * i / 14});
    canvas.line(ribbon(river), paper.fade(0.7), 58);
    canvas.line(ribbon(river), rgb(0x5f97a0), 44);
    canvas.line(ribbon(river), rgb(0xa9d2d2), 36);
    canvas.line(ribbon(river).moved(5, 0), snow.fade(0.5), 2.4);
    for (std::size_t i = 0; i < river.size(); i += 2)
        if (std::abs(river[i].x - width / 2) < 170) boat(canvas, river[i]);
    return river;
}

/// Fields, woods and villages by turns, wherever the river leaves room.
void countryside(Canvas& canvas, const Country& country, const std::vector<Point>& river, Chance& chance) {
    int plot = country.number;
    for (int row = 0; 80 + row * 96 < canvas.height(); ++row)
        for (double x = 190 + row % 2 * 70; x < canvas.width() - 160; x += 160) {
            const Point at{x + chance.real(-16, 16), 80 + row * 96 + chance.real(-10, 10)};
            const auto isWet = [&](Point bank) { return std::hypot(bank.x - at.x, (bank.y - at.y) * 1.5) < 125; };
            if (std::ranges::any_of(river, isWet)) continue;
            ++plot;
            if (plot % 2 == 1 && country.growth != Growth::none) copse(canvas, at, country.growth, chance);
            else if (plot % 4 != 2 && country.isBarren()) dunes(canvas, at, country);
            else if (plot % 4 == 0) fields(canvas, at, country.land, chance);
            else smallVillage(canvas, {at.x, at.y + 20}, row % 2 ? rgb(0x5d7480) : country.high.dark(0.2));
        }
}

/// Two deep, along the left and the right edge.
void borderRanges(Canvas& canvas, const Country& country, Chance& chance) {
    for (double y = 70; y < canvas.height() + 40; y += 54) {
        const double edge = 60 + 50 * std::sin(y * 0.013 + country.number);
        for (const bool isRight : {false, true})
            for (int i = 0; i < 2; ++i) {
                const double inset = edge - i * 62 + chance.real(-14, 14);
                const Point foot{isRight ? canvas.width() - inset : inset, y + i * 18};
                smallMountain(canvas, foot, chance.real(48, 74), country.high, country.land);
            }
    }
}

/// Somebody at a festival, in his group.
struct Guest {
    double group, beside, foot;  // parts of the width, units, parts of the way from the horizon to the lower edge
    std::string as, pose;
    bool woman = false;
};

/// A mother and her child at the stalls, a toast among friends, a bargain, a walk home: from the back to the front.
const Guest guests[] = {{0.13, -10, 0.54, "lady", "pointing", true}, {0.13, 60, 0.55, "child", "child3"},
                        {0.86, -34, 0.54, "scholar", "pondering"},   {0.86, 38, 0.55, "lady", "turnedLeft", true},
                        {0.50, -50, 0.77, "scholar", "toasting"},    {0.50, 46, 0.78, "official", "toastingLeft"},
                        {0.82, 30, 0.80, "child", "child2"},         {0.82, -46, 0.82, "child", "child6"},
                        {0.20, 0, 0.83, "maid", "walking", true},    {0.20, 96, 0.84, "scholar", "walking"}};

void drawGuest(Canvas& canvas, const Guest& guest, double horizon, int scene) {
    const double height = (110 + 70 * guest.foot) * (guest.as == "child" ? 0.66 : 1), width = height * 0.8;
    const Point foot{canvas.width() * guest.group + guest.beside, horizon + (canvas.height() - horizon) * guest.foot};
    paintPart(canvas, figure, {foot.x - width / 2, foot.y - height, width, height}, 0.5,
              {{"no", std::to_string(scene + 3 * (&guest - guests))},
               {"standing", "1"},
               {"woman", guest.woman ? "1" : ""},
               {"as", guest.as},
               {"pose", guest.pose}});
}

void drawFair(Canvas& canvas, double horizon, int scene, double shown) {
    for (int i = 0; i < 3; ++i)
        canvas.at({canvas.width() * (0.18 + i * 0.32), horizon + (canvas.height() - horizon) * 0.5}, 1.15, [&] {
            drawStall(canvas, 170, i == 0 ? lacquer : i == 1 ? jade : amber);
        });
    for (const Guest& guest : guests)
        if (guest.foot < shown) drawGuest(canvas, guest, horizon, scene);
}

}  // namespace

/// The map of a chapter: parchment, a river, mountains at the edges and room for the outposts in the middle.
void campaignMap(Canvas& canvas, const Values& values) {
    const double width = canvas.width(), height = canvas.height();
    const int number = values.whole("no", 1);
    Country country = countries[(number - 1) % std::size(countries)];
    country.number = number;
    canvas.fill(rect(canvas.all()), {country.land.light(0.2), country.land.dark(0.08)});
    canvas.grain(rect(canvas.all()), Material::paper, 0.12);
    Chance chance(number * 17);
    for (int i = 0; i < 14; ++i)
        canvas.glow({chance.real(0, width), chance.real(0, height)}, chance.real(90, 190),
                    (i % 2 ? country.high : paper).fade(0.4));

    countryside(canvas, country, windingRiver(canvas, number), chance);
    borderRanges(canvas, country, chance);
    for (int i = 0; i < 5; ++i)
        drawCloud(canvas, {chance.real(0, width), chance.real(0, height)}, chance.real(110, 190), snow.fade(0.75));
    canvas.innerShadow(rect(canvas.all()), 50, {0, 0}, rgb(0x5a3414, 0.6));
}

/// A street in its best dress: lanterns on strings, and unless it is "late" stalls and people who have come to look.
/// Of the ground only this part may be "shown": then nobody and no tree reaches into it from below.
void festival(Canvas& canvas, const Values& values) {
    const double shown = values.number("shown", 1);
    const double width = canvas.width(), height = canvas.height(), horizon = height * 0.4;
    const std::string mood = values.text("mood");
    paintPart(canvas, backdrop, {0, 0, width, horizon + 40}, 1, {{"mood", mood}});
    paintPart(canvas, distance, {0, horizon - 190, width, 230}, 1, {{"mood", mood}});
    paintPart(canvas, ground, {0, horizon, width, height - horizon}, 1.2,
              {{"mood", mood}, {"streets", "2"}, {"back", shown < 1 ? "-200" : "0"}});
    for (const auto& [x, kind] : {std::pair{0.2, lacquer}, {0.8, indigo}})
        canvas.at({width * x, horizon + 96}, 1.05,
                  [&] { drawHouse(canvas, {.width = 250, .floors = 2, .bays = 5, .roof = kind, .sign = ""}); });
    if (!values.has("late")) drawFair(canvas, horizon, values.whole("no", 1), shown);
    for (int row = 0; row < 2; ++row) {
        const double top = horizon - 250 + row * 90.0;
        canvas.line(Shape().move({-10, top}).curve({width * 0.3, top + 90}, {width * 0.7, top + 90}, {width + 10, top}),
                    woodDeep, 2.6);
        for (int i = 1; i < 8; ++i) {
            const double part = i / 8.0;
            drawLantern(canvas, {width * part, top + 68 * 4 * part * (1 - part)}, row ? 34 : 42);
        }
    }
}

}  // namespace art
