// What stands in rooms. Each piece has the middle of its foot at the origin.
#pragma once
#include <string>
#include "canvas.h"

namespace art {

/// Any piece by its name, as art/rooms.txt calls it.
struct Piece {
    std::string kind;
    double width = 0, height = 0;
    Colour colour;
    int seed = 1;
    bool night = false;  // what can be seen through the window
};
void drawPiece(Canvas& canvas, const Piece& piece);

void drawShelf(Canvas& canvas, double width, double height, int seed, bool holdsWine = false);  // else books
void drawVase(Canvas& canvas, double height, Colour colour, Colour blossom);
void drawDesk(Canvas& canvas, double width);
void drawScreen(Canvas& canvas, double width, double height, int seed);  // a painted screen of four panels
void drawThrone(Canvas& canvas, double width);
void drawBed(Canvas& canvas, double width, Colour silk);
void drawCandleStand(Canvas& canvas, double height);
void drawWeapons(Canvas& canvas, double width);
void drawCell(Canvas& canvas, double width, double height);

// These hang: the origin is the middle of the upper edge.
void drawCurtain(Canvas& canvas, double width, double height, Colour colour);
void drawPicture(Canvas& canvas, double width, double height, int seed);
void drawRoundWindow(Canvas& canvas, double radius, bool night, int seed);  // the origin is its middle

}  // namespace art
