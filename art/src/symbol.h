// Signs for things, drawn as art/symbols.txt has them.
#pragma once
#include <string>
#include "canvas.h"

namespace art {

/// The symbol of that name, or of the word that the name of a thing ends in; false if there is none.
bool drawSymbol(Canvas& canvas, const std::string& thing, Point middle, double size);
/// The same as part of a larger drawing: without a shadow, in lines as thin as those around it.
void drawProp(Canvas& canvas, const std::string& thing, Point middle, double size);
/// Where a hand holds it, in the symbol's own picture.
Point gripOf(const std::string& thing);

}  // namespace art
