// What all clothes are made of.
#pragma once
#include "person.h"

namespace art {

/// Draws the upper body where it leans: upright, around x 200, with the waist at y 285.
void inTrunk(Canvas& canvas, const Person& who, const std::function<void()>& work);
void turned(Canvas& canvas, const Person& who, const std::function<void()>& work);  // its front, aside
Shape trunk(double shoulder, double chest, double waist);                           // half as wide as these

void lowerRobe(Canvas& canvas, const Person& who, double waist, double flare, Colour cloth);
void neck(Canvas& canvas, const Person& who);
void crossedCollar(Canvas& canvas, const Person& who, double low);
/// Figures in rows, only where the cloth is.
void woven(Canvas& canvas, const Shape& cloth, Colour colour, int kind, double step = 44);
void folds(Canvas& canvas, const char* lines, Colour cloth, double width = 2);

void cape(Canvas& canvas, const Person& who, Colour colour);
void generalsArmour(Canvas& canvas, const Person& who);
void shortCoat(Canvas& canvas, const Person& who);  // of whoever works, robs, or is a child
void drawScales(Canvas& canvas, const Shape& plate, Colour steel);
Colour steelOf(const Person& who);

}  // namespace art
