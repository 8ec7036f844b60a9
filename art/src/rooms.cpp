// Rooms: a wall, a floor, and what tells whose room it is.
#include <cmath>
#include <cstdlib>
#include <fstream>
#include <sstream>
#include "building.h"
#include "furniture.h"
#include "painters.h"
#include "palette.h"

namespace art {

using namespace palette;

namespace {

// Paints interiors from records in a text file, which is read on the first call of room and kept
// from then on. A record holds the colours and a list of placed furniture; room picks one by kind,
// paints it on a canvas of its own in fixed units and stretches the result over the target. Walls
// and floor come first, then furniture, then pillars and curtain in front, so the order of the
// calls is the depth of the picture. The single piece of furniture and the alcove are painted
// straight on the target without any record.
struct Placed {
    Piece piece;
    double x, y;  // a share of the width; from the foot of the wall, in units
};
// The first five colours stand in the order in which a room's line gives them. A dungeon uses the
// carpet's colour for its straw, and silk colours the curtain and the flowers on the transom.
// Furniture is painted in list order, later pieces over earlier ones.
struct Room {
    Colour wall, panel, floor, carpet, silk;
    bool dungeon = false;
    std::vector<Placed> furniture;
};

// Names win over numbers; other text is read as hexadecimal up to the first character that doesn't
// fit. So ffcc00 gives that colour, while #ffcc00 or an unknown word such as teal gives 0.
Colour colourOf(const std::string& text) {
    const auto known = names.find(text);
    return known == names.end() ? rgb(static_cast<std::uint32_t>(std::strtoul(text.c_str(), nullptr, 16)))
                                : known->second;
}

std::map<std::string, Room> readRooms() {
    std::map<std::string, Room> rooms;
    // Points into the map while more rooms are added. That holds because std::map doesn't move its
    // elements; a container that does would leave it dangling.
    Room* room = nullptr;
    std::ifstream file(artFolder() / "rooms.txt");
    for (std::string line; std::getline(file, line);) {
        std::istringstream words(line);
        std::string first, name, colour;
        // A remark needs a space after its sign, as only a first word that is exactly # is
        // skipped.
        if (!(words >> first) || first == "#") continue;
        if (first == "room") {
            words >> name;
            // A name that comes up again continues the same room: its colours are overwritten and
            // its furniture is added to.
            room = &rooms[name];
            // Once a word is missing, the stream stays failed, so the remaining colours keep their
            // defaults and the room is no dungeon.
            for (Colour* one : {&room->wall, &room->panel, &room->floor, &room->carpet, &room->silk})
                if (words >> colour) *one = colourOf(colour);
            // Any sixth word after the name makes a dungeon, whatever it says.
            room->dungeon = static_cast<bool>(words >> name);
        } else if (room) {
            Placed& placed = room->furniture.emplace_back();
            placed.piece.kind = first;
            // With vase 0.25 30 60 90, the piece stands at a quarter of the width, 30 below the
            // foot of the wall, 60 wide and 90 high. A colour may follow.
            words >> placed.x >> placed.y >> placed.piece.width >> placed.piece.height;
            if (words >> colour) placed.piece.colour = colourOf(colour);
        }
    }
    return rooms;
}

void furnish(Canvas& canvas, const Room& room, double foot, int seed) {
    for (const auto& [piece, x, y] : room.furniture) {
        // A copy, since the record is shared by later pictures. The night value is taken after the
        // seed has moved on: seed 1 gives 0, seed 2 gives 1.
        Piece one = piece;
        one.seed = seed++;
        one.night = seed % 2;
        canvas.at({x * canvas.width(), foot + y}, 1, [&] { drawPiece(canvas, one); });
    }
}

void drawFloor(Canvas& canvas, const Room& room, double foot) {
    const double width = canvas.width(), height = canvas.height();
    canvas.fill(rect({0, foot, width, height - foot}), {room.floor.dark(0.28), room.floor.light(0.12)});
    canvas.grain(rect({0, foot, width, height - foot}), Material::wood, 0.12);
    // The joints lie 0.075 of the width apart at the wall and 0.16 at the front edge, 56 and 120
    // at a width of 750, so the boards seem to run into the distance.
    for (int i = -9; i <= 9; ++i)
        canvas.line(Shape().move({width / 2 + i * width * 0.075, foot}).line({width / 2 + i * width * 0.16, height}),
                    room.floor.dark(0.55).fade(0.45), 1.8);
    const double top = foot + 26, deep = height - top;
    // Widens towards the viewer and ends 4 below the picture, so that its gold outline doesn't
    // close along the bottom edge.
    const Shape carpet = polygon({{width * 0.3, top},
                                  {width * 0.7, top},
                                  {width * 0.7 + deep * 0.22, height + 4},
                                  {width * 0.3 - deep * 0.22, height + 4}});
    canvas.fill(carpet, {room.carpet.dark(0.2), room.carpet.light(0.08)});
    canvas.grain(carpet, Material::silk, 0.1);
    canvas.within(carpet, [&] {
        for (int i = 0; i < 8; ++i) {
            // The gaps grow by 22 each time: the first figures lie 24, 55, 108 and 183 below the
            // top. Together with the growing scale this makes the carpet lie flat.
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
    canvas.glow({width / 2, foot * 0.62}, width * 0.7, rgb(0xfff1cf, 0.5));
    // High walls get a panel of 92, lower ones 0.16 of their height: a foot at 400 gives 64. The
    // two meet at 575.
    const double panel = std::min(92.0, foot * 0.16);
    canvas.fill(rect({0, foot - panel, width, panel}), {room.panel.light(0.06), room.panel.dark(0.35)});
    canvas.grain(rect({0, foot - panel, width, panel}), Material::wood, 0.16);
    for (double x = 0; x < width; x += width / 6)
        canvas.line(rect({x + 12, foot - panel + 12, width / 6 - 24, panel - 26}, 4), gold.fade(0.55), 2);
    canvas.fill(rect({0, foot - panel - 7, width, 8}), {goldLight.fade(0.8), goldDeep});
}

/// Bare stone, a barred window high up, and straw on the floor.
void drawDungeon(Canvas& canvas, const Room& room, double foot) {
    const double width = canvas.width(), height = canvas.height();
    canvas.fill(rect(canvas.all()), room.panel.dark(0.3));
    Chance chance(6);
    // Rows are laid from the floor up, so a cut row falls at the top. Odd rows start at -60, half
    // a block out, and the inner margin of 2 leaves joints of 4 in the colour beneath.
    for (int row = 0; row * 62 < foot; ++row)
        for (double x = row % 2 * -60.0; x < width; x += 120) {
            const Colour block = room.wall.dark(chance.real(0, 0.22));
            canvas.fill(rect(Box{x, foot - (row + 1) * 62, 120, 62}.inner(2), 7), {block.light(0.08), block.dark(0.1)});
        }
    canvas.fill(rect({0, foot, width, height - foot}), {room.floor.dark(0.35), room.floor.light(0.1)});
    canvas.grain(rect(canvas.all()), Material::paper, 0.14);
    for (int i = 0; i < 260; ++i) {
        // Squaring the random share crowds the straw towards the wall: 0.5 lands at a quarter of
        // the floor's depth.
        const Point at{chance.real(0, width), foot + 8 + (height - foot) * std::pow(chance.real(0, 1), 2)};
        canvas.line(Shape().move(at).line({at.x + chance.real(-34, 34), at.y + chance.real(-7, 7)}),
                    room.carpet.light(chance.real(0, 0.4)).fade(0.8), 2.2);
    }
    for (const double x : {width * 0.06, width * 0.94 - 96}) {
        const Box window{x, foot - 470, 96, 110};
        canvas.draw(rect(window, 6), {indigoDeep, indigo.light(0.2)}, 5);
        for (int i = 1; i < 4; ++i) canvas.fill(rect({x + i * 24 - 3, window.y, 6, window.height}), woodDeep);
    }
    canvas.innerShadow(rect(canvas.all()), 70, {0, 0}, rgb(0x0c0810, 0.7));
}

/// A row of latticed windows and two lanterns, for walls that show in their whole height.
void drawTransom(Canvas& canvas, const Room& room) {
    constexpr double top = 46, high = 150;
    const double width = canvas.width(), bay = (width - 80) / 5;
    canvas.shadow(rect({0, top, width, high}), 10, {0, 6});
    canvas.fill(rect({0, top, width, high}), {wood, woodDeep});
    for (int i = 0; i < 5; ++i) {
        const Box pane{40 + i * bay + 9, top + 26, bay - 18, high - 44};
        canvas.fill(rect(pane, 4), {goldLight, paperShade});
        canvas.within(rect(pane, 4), [&] {
            // Starts one pane height to the left, because a diagonal that enters at the bottom
            // corner begins that far outside.
            for (double x = pane.x - pane.height; x < pane.x + pane.width; x += 26)
                canvas.line(path("M0 0 L1 1 M1 0 L0 1").scaled(pane.height, pane.height).moved(x, pane.y), wood, 3);
        });
        canvas.line(rect(pane, 4), gold, 2);
        canvas.draw(petals(pane.middle(), 4, 9, 20, 45), {room.silk.light(0.2), room.silk}, 1.4);
    }
    for (const double x : {110.0, width - 110}) drawLantern(canvas, {x, top + high}, 62);
}

void drawPillars(Canvas& canvas, double foot) {
    const double width = canvas.width();
    // The second gradient runs the other way over the right 18 of each pillar, which makes it look
    // round. The beam is painted after the loop and hides the tops.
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
    // A turned piece reaches down from its foot instead of up, so the foot moves from near the
    // bottom to near the top.
    const Point foot{canvas.width() / 2, canvas.height() * (turned ? 0.3 : 0.86)};
    const Piece piece{values.text("kind"), canvas.width() * 0.86, canvas.height() * 0.8, palette::lacquer};
    canvas.at(
        foot, 1, [&] { drawPiece(canvas, piece); }, turned ? 168 : 0);
}

/// A room for a whole screen, or the backdrop of somebody's picture.
void room(Canvas& canvas, const Values& values) {
    static const auto rooms = readRooms();
    // An unknown kind falls back to the hall. The file must therefore hold a room of that name, or
    // at throws.
    const auto found = rooms.find(values.text("kind"));
    const Room& room = found == rooms.end() ? rooms.at("hall") : found->second;
    // Everything is drawn 750 wide; other pictures show the middle of that.
    const double scale = std::max(canvas.width() / 750, canvas.height() / 1500);
    // The larger ratio wins, so the inner picture is at most 750 by 1500: a target of 300 by 300
    // has scale 0.4 and is painted 750 by 750.
    const double width = canvas.width() / scale, height = canvas.height() / scale;
    Canvas inner(static_cast<int>(std::ceil(width)), static_cast<int>(std::ceil(height)));
    const double foot = inner.height() * values.number("floor", 0.56);
    if (room.dungeon) {
        drawDungeon(inner, room, foot);
    } else {
        drawWallOf(inner, room, foot);
        drawFloor(inner, room, foot);
        if (values.has("lofty")) drawTransom(inner, room);
    }
    if (!values.has("empty")) furnish(inner, room, foot, values.whole("no", 1));
    if (!room.dungeon) drawPillars(inner, foot);
    if (values.has("curtain"))
        inner.at({inner.width() / 2, 46}, 1, [&] { drawCurtain(inner, inner.width(), foot, room.silk); });
    canvas.image(inner, canvas.all());
}

/// A niche for one seat: a latticed wall under a valance, in a wooden frame.
void alcove(Canvas& canvas, const Values&) {
    // The margin of 6 leaves room for the outer half of the frame's stroke, 3.5. Floor and grain
    // overshoot the box on purpose and are cut by the clip.
    const Box box = canvas.all().inner(6);
    const double foot = box.y + box.height * 0.66;
    canvas.shadow(rect(box, 12), 6, {0, 3});
    canvas.within(rect(box, 12), [&] {
        canvas.fill(rect(box), {paperShade, paper});
        canvas.grain(rect(box), Material::paper, 0.07);
        canvas.at({box.middle().x, box.y + 130}, 1, [&] { drawRoundWindow(canvas, 88, false, 4); });
        canvas.fill(rect({0, foot, canvas.width(), box.height}), {wood.light(0.12), wood.light(0.5)});
        canvas.grain(rect({0, foot, canvas.width(), box.height}), Material::wood, 0.14);
        for (double x = box.x + 14; x < box.x + box.width; x += 29)
            canvas.draw(path("M-14 0 H14 V14 Q0 30 -14 14 Z").moved(x, box.y), {indigo.light(0.2), indigo}, 1.2);
        canvas.innerShadow(rect(box, 12), 14, {0, 4});
    });
    canvas.line(rect(box, 12), woodDeep, 7);
    canvas.line(rect(box, 12), gold, 2);
}

}  // namespace art
