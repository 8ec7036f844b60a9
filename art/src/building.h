// Halls, towers and gates. Each stands with the middle of its foot at the origin.
#pragma once
#include <string>
#include "canvas.h"
#include "palette.h"

namespace art {

struct House {
    double width = 220;  // of the lowest floor; the roof reaches further
    int floors = 1;
    double wall = 74;  // height of a floor
    int bays = 5;      // spaces between columns
    Colour roof = rgb(0x5d7480), pillar = palette::lacquer;
    std::string sign{};  // on the board below the eaves
    bool open = false;   // a hall without doors
    bool gate = false;   // a stone wall with an arch
    bool lanterns = true;
    bool snowy = false;
};
void drawHouse(Canvas& canvas, const House& house);

/// The roof alone; its eaves end at the origin's height.
void drawRoof(Canvas& canvas, double ridge, double eaves, double height, Colour colour);
/// A roof with one point, as pavilions have it.
void drawPavilion(Canvas& canvas, double width, double height, Colour roof, int roofs = 1);
void drawPagoda(Canvas& canvas, double width, int floors, Colour roof);
void drawTent(Canvas& canvas, double width, Colour cloth);
void drawStall(Canvas& canvas, double width, Colour awning);
void drawPrison(Canvas& canvas, double width);
void drawCanal(Canvas& canvas, double width, Colour roof);
/// What is seen through a gate: that of spring unless told otherwise.
struct Garden {
    Colour sky = rgb(0xd5e8e2), lawn = rgb(0xa9c38a), path = rgb(0xeadbb8), blossom = palette::rose.light(0.2);
};
void drawMoonGate(Canvas& canvas, double width, const Garden& garden = {});
void drawLantern(Canvas& canvas, Point top, double size);
void drawFlag(Canvas& canvas, Point foot, double height, Colour colour, const std::string& text = "");
void drawWall(Canvas& canvas, double left, double right, double foot, double height);

}  // namespace art
