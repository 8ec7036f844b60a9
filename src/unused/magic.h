// Geometry and a stopwatch for experiments.
#pragma once
#include "engine/geometry.h"

/// From the point to the line through a and b; above 0 on its right side.
double getPLLong(engine::Point point, engine::Point a, engine::Point b);
double getPPLong(engine::Point a, engine::Point b);
engine::Point getPLVertex(engine::Point point, engine::Point a, engine::Point b);  // the foot on the line, from a
engine::Point comPl(engine::Point a, engine::Point b, double distance);            // so far from a towards b
engine::Point getLX(double n);                                                     // the nth point of a spiral

void useTime();  // prints the tenths of milliseconds since the last call
