// The nine looks of the residence, each a house of its own.
#include "building.h"
#include "crags.h"
#include "nature.h"
#include "painters.h"
#include "palette.h"

namespace art {

using namespace palette;

namespace {
constexpr Colour slateRoof = rgb(0x5d7480), indigoRoof = rgb(0x3f5f92), goldRoof = rgb(0xc98a2e);

// Makes the foot the origin for drawHouse, so that houses are placed and scaled by the point they
// stand on.
void hall(Canvas& canvas, Point foot, double scale, const House& house) {
    canvas.at(foot, scale, [&] { drawHouse(canvas, house); });
}

/// A lake from shore to shore, with lilies.
void water(Canvas& canvas, double top, double foot) {
    // The bank reaches 2 below the water's top and is painted first, so no gap shows between them.
    canvas.fill(rect({0, top - 8, 750, 10}), {stone.light(0.5), stoneDeep});
    drawWater(canvas, {0, top, 750, foot - top}, 4);
    Chance chance(9);
    for (int i = 0; i < 12; ++i) {
        // The margins keep lilies off the shores: for a lake from 480 to 760 their middles lie
        // between 510 and 752.
        const Point at{chance.real(20, 730), chance.real(top + 30, foot - 8)};
        canvas.draw(oval(at, 24, 9), {leaf.light(0.4), leaf}, 1);
        // Those with an odd number bloom, six of the twelve.
        if (i % 2) canvas.draw(petals({at.x + 4, at.y - 8}, 6, 4, 11), {snow, rose}, 0.8);
    }
}

/// What stands in the water stands on posts.
void posts(Canvas& canvas, double left, double right, double top, double length) {
    // Steps of a sixth set a post at both ends: 230 to 560 goes by 55 and makes seven. The right
    // end must lie beyond the left, as a step of 0 would never finish.
    for (double x = left; x <= right; x += (right - left) / 6)
        canvas.draw(rect({x - 5, top, 10, length}), {wood, woodDeep}, 1.4);
    // Laid after the posts to cover their tops, from 10 above to 4 below, and 16 wider at either
    // end.
    canvas.draw(rect({left - 16, top - 10, right - left + 32, 14}, 3), {wood.light(0.3), wood}, 1.6);
}

void willowCourt(Canvas& canvas) {  // 湖光柳院
    water(canvas, 480, 760);
    drawBridge(canvas, {500, 478}, 230);
    hall(canvas, {240, 490}, 1, {.width = 330, .floors = 1, .bays = 7, .roof = jade, .open = true});
    canvas.at({650, 516}, 1.2, [&] { drawPavilion(canvas, 130, 88, jade); });
    // The x is passed on as the last argument too, which gives the two willows different numbers.
    for (const auto& [x, high] : {std::pair{60., 270.}, {704., 260.}})
        drawWillow(canvas, {x, 500}, high, static_cast<int>(x));
    // Hull and cabin are moved by the same amount, so the cabin's foot rests on the hull's upper
    // edge.
    canvas.draw(path("M-70 0 H70 L46 24 H-46 Z").moved(250, 640), {wood.light(0.2), woodDeep});
    canvas.draw(path("M-30 0 V-34 Q0 -56 30 -34 V0 Z").moved(250, 640), {parchment, wood}, 1.6);
}

// This is also what residence falls back on when it doesn't know the mood. The side houses are
// painted before the main one, which stands 20 lower and so in front.
void countryManor(Canvas& canvas) {  // 庄园别墅
    for (const double x : {110., 640.}) hall(canvas, {x, 560}, 1, {.width = 220, .bays = 4, .roof = jade, .sign = ""});
    hall(canvas, {375, 580}, 1.1, {.width = 330, .floors = 2, .bays = 7, .roof = slateRoof, .sign = "府邸"});
    for (const double x : {190., 560.}) drawPine(canvas, {x, 640}, 170, static_cast<int>(x));
    canvas.at({375, 700}, 1.4, [&] { paintPart(canvas, pond, {-160, -60, 320, 140}, 0.7, {}); });
}

void moonTower(Canvas& canvas) {  // 风月阁楼
    hall(canvas, {370, 610}, 1.1,
         {.width = 250, .floors = 4, .wall = 62, .bays = 5, .roof = indigoRoof, .sign = "风月"});
    hall(canvas, {110, 620}, 0.86, {.width = 190, .floors = 2, .bays = 3, .roof = indigoRoof, .sign = ""});
    drawBamboo(canvas, {580, 640}, 260, 3);
    drawBamboo(canvas, {680, 660}, 300, 6);
    for (const double x : {210., 530.}) {
        // A post at x + 24 with an arm to x; the lantern is put at the arm's end, 4 below it.
        canvas.line(Shape().move({x + 24, 660}).line({x + 24, 556}).line({x, 556}), woodDeep, 6);
        drawLantern(canvas, {x, 560}, 50);
    }
}

void iceFestival(Canvas& canvas) {  // 冰雪狂欢
    hall(canvas, {375, 560}, 1.15, {.width = 320, .floors = 2, .bays = 7, .roof = rgb(0xdfe9f0), .sign = "冰雪"});
    for (const auto& [x, high] : {std::pair{90., 150.}, {190., 110.}, {570., 120.}, {670., 160.}}) {
        canvas.glow({x, 600 - high / 2}, high, rgb(0x9fe0f0, 0.7));  // towers of ice with a light in them
        // The outline is 100 high, so scaling by high / 100 makes a tower as tall as the number
        // given. It is scaled before it is moved, or the distance would be scaled as well. The
        // facets below repeat both steps and so stay on the ice.
        canvas.draw(path("M-26 0 L-20 -70 L0 -100 L20 -70 L26 0 Z").scaled(high / 100, high / 100).moved(x, 610),
                    {snow, rgb(0x7cc0d8, 0.85)}, 1.8);
        canvas.line(path("M0 -100 L-6 -60 L0 0 M-20 -70 L-6 -60 L20 -70").scaled(high / 100, high / 100).moved(x, 610),
                    rgb(0x4f9ab8), 1.6);
    }
    for (const auto& [x, size] : {std::pair{260., 1.2}, {480., 1.}})
        canvas.at({x, 690}, size, [&] {
            canvas.draw(circle({0, -24}, 32), {snow, rgb(0xc4d4e0)}, 1.8);
            canvas.draw(circle({0, -74}, 23), {snow, rgb(0xd4e0e8)}, 1.8);
            for (const double eye : {-8., 8.}) canvas.fill(circle({eye, -78}, 3), ink);
            canvas.draw(path("M0 -74 L20 -68 L0 -68 Z"), amber, 1);
            // The scarf comes last because it hides where the balls overlap, between -56 and -51.
            canvas.line(path("M-20 -56 Q0 -46 20 -56 L24 -34"), lacquer, 8);
        });
}

void newYearsEve(Canvas& canvas) {  // 欢度年夜
    hall(canvas, {375, 580}, 1.2, {.width = 350, .floors = 2, .bays = 7, .roof = lacquer, .sign = "福"});
    for (const double x : {80., 670.})
        hall(canvas, {x, 600}, 1, {.width = 180, .roof = lacquer, .sign = "春", .gate = true});
    canvas.line(path("M-10 542 Q374 638 760 542"), woodDeep, 3);
    // The lanterns follow the cord, whose curve is lowest at 590 in the middle. The fifth, i = 4,
    // hangs there; the first and last are 4 * 4 * 3 = 48 higher, at 542, where the cord's ends
    // are. A change to one curve needs the same change to the other.
    for (int i = 0; i < 9; ++i) drawLantern(canvas, {30 + i * 86., 590 + (i - 4) * (i - 4) * -3.}, 56);
    drawBlossomTree(canvas, {170, 700}, 180, lacquer, 4);
    drawBlossomTree(canvas, {590, 700}, 180, lacquer, 7);
}

void springGarden(Canvas& canvas) {  // 春分繁露
    canvas.at({375, 560}, 1.9, [&] { drawMoonGate(canvas, 380); });
    hall(canvas, {610, 470}, 0.8, {.width = 240, .bays = 5, .roof = rgb(0xb0607c), .sign = ""});
    for (const auto& [x, high] : {std::pair{60., 300.}, {210., 230.}, {690., 300.}})
        drawBlossomTree(canvas, {x, 610}, high, rgb(0xee9fb0), static_cast<int>(x));
    Chance chance(4);
    // Fallen petals, scattered after the trees so that they lie over their feet. Two in three are
    // rose, and numbers 0, 3, 6 and so on are snow.
    for (int i = 0; i < 130; ++i)
        canvas.fill(petals({chance.real(0, 750), chance.real(570, 740)}, 5, 2, chance.real(5, 11)),
                    (i % 3 ? rose : snow).light(0.2));
}

void mapleCourt(Canvas& canvas) {  // 言叶之庭
    hall(canvas, {250, 560}, 1.2,
         {.width = 360,
          .wall = 92,
          .bays = 7,
          .roof = rgb(0x7a6250),
          .pillar = wood,
          .sign = "言叶",
          .open = true,
          .lanterns = false});
    drawBlossomTree(canvas, {590, 600}, 380, rgb(0xd9622e), 3);
    drawBlossomTree(canvas, {50, 640}, 230, rgb(0xe0972f), 6);
    drawRock(canvas, {500, 640}, 120, 2);
    // Leaves come after trees and rock, to lie before them; the colours take turns.
    Chance chance(4);
    for (int i = 0; i < 120; ++i)
        canvas.fill(petals({chance.real(0, 750), chance.real(580, 740)}, 3, 1, chance.real(5, 9)),
                    i % 2 ? rgb(0xd9622e) : gold);
}

void waterTown(Canvas& canvas) {  // 蓬莱水城
    // The crags are set at 440 and the lake begins at 430, so the water has to follow them to
    // cover their lower edges.
    drawCrag(canvas, {130, 440}, 250, 300, rgb(0x4f9a96), 3);
    drawCrag(canvas, {640, 440}, 230, 240, rgb(0x4f9a96), 5);
    water(canvas, 430, 760);
    drawBridge(canvas, {262, 476}, 190);
    canvas.at({130, 484}, 1, [&] { drawPagoda(canvas, 110, 5, goldRoof); });
    hall(canvas, {440, 520}, 1, {.width = 250, .roof = goldRoof, .sign = "蓬莱", .gate = true});
    hall(canvas, {660, 490}, 0.86, {.width = 190, .floors = 2, .bays = 4, .roof = jade, .sign = ""});
    for (const double x : {520., 650.}) {
        // Adding x / 16 puts the right boat lower: 652.5 for the one at 520, about 660.6 for the
        // one at 650. The sail uses the same sum, to stay on its hull.
        canvas.draw(path("M-60 0 H60 L40 22 H-40 Z").moved(x, 620 + x / 16), {wood.light(0.2), woodDeep});
        canvas.draw(path("M-4 -4 V-92 Q52 -70 44 -12 Z").moved(x, 620 + x / 16), {paper, parchment}, 1.6);
    }
}

void mistPavilion(Canvas& canvas) {  // 烟霞水阁
    water(canvas, 400, 760);
    // The deck lies from 570 to 584, and the hall's foot at 574 falls within it. The posts come
    // first so that the house stands on them; the pavilion at 598 is set on its deck in the same
    // way.
    posts(canvas, 230, 560, 580, 66);
    hall(canvas, {395, 574}, 1.05, {.width = 280, .floors = 2, .bays = 6, .roof = plum, .sign = "烟霞", .open = true});
    posts(canvas, 30, 170, 606, 52);
    canvas.at({100, 598}, 1, [&] { drawPavilion(canvas, 110, 78, plum); });
    // Two gangways: the first bridges the gap between the decks, which end at 186 and begin at
    // 214; the second slopes from the large deck's end at 576 past the right edge.
    canvas.draw(path("M170 604 H226 V614 H170 Z M576 574 L760 600 V612 L576 588 Z"), {wood.light(0.3), wood}, 1.6);
    // Drawn after the houses, so that the mist drifts before them.
    for (const auto& [x, y, wide] :
         {std::tuple{90., 440., 260.}, {640., 470., 280.}, {400., 690., 330.}, {700., 680., 200.}, {40., 700., 220.}})
        drawCloud(canvas, {x, y}, wide, rgb(0xffe6ec, 0.85));
    drawCrane(canvas, {620, 330}, 90);
}
}  // namespace

/// As one picture, for screens that only show it.
void residence(Canvas& canvas, const Values& values) {
    static const std::map<std::string, void (*)(Canvas&)> looks = {
        {"lake", willowCourt},  {"manor", countryManor},  {"moon", moonTower},
        {"snow", iceFestival},  {"newyear", newYearsEve}, {"spring", springGarden},
        {"autumn", mapleCourt}, {"isle", waterTown},      {"dusk", mistPavilion}};
    // A mood that isn't in the list still goes to backdrop, treeline and ground as it was given;
    // only the house is then the manor.
    const auto look = looks.find(values.text("mood"));
    const Values mood{{"mood", values.text("mood")}};
    const double scale = canvas.width() / 750;
    // Looks are laid out on 750 by 760 and set on the canvas's foot. At 375 by 500 the scale is
    // 0.5 and the shift 500 - 380 = 120, so a taller canvas has room left above and a lower one
    // loses the top.
    canvas.at({0, canvas.height() - 760 * scale}, scale, [&] {
        paintPart(canvas, backdrop, {0, 0, 750, 440}, 1, mood);
        paintPart(canvas, treeline, {0, 250, 750, 130}, 1, mood);
        paintPart(canvas, ground, {0, 380, 750, 380}, 1, {{"mood", values.text("mood")}, {"streets", "1"}});
        (look == looks.end() ? countryManor : look->second)(canvas);
    });
}

}  // namespace art
