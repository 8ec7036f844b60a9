// The packages of the gold shop.
#include <vector>
#include "painters.h"
#include "symbol.h"

namespace art {

/// So many `ingots`, piled up in a glow.
void heap(Canvas& canvas, const Values& values) {
    // Finds the smallest triangle that holds the ingots: 7 need a base of 4, since 3 rows hold
    // just 6. Wider bases shrink the ingots to fit.
    const int ingots = values.whole("ingots", 1);
    int base = 1;
    while (base * (base + 1) / 2 < ingots) ++base;
    const double size = canvas.height() * 1.9 / (base + 1.4), x = canvas.width() / 2;
    canvas.glow({x, canvas.height() / 2}, canvas.height() / 2, rgb(0xffc84a, 0.8));

    std::vector<Point> places;
    for (int row = 0; row < base; ++row)
        for (int i = 0; i < base - row && std::ssize(places) < ingots; ++i)
            places.push_back(
                {x + (i - (base - row - 1) / 2.0) * size * 0.84, canvas.height() - size * (0.5 + row * 0.44)});
    // Places were filled from the bottom row up; painting them backwards puts lower ingots in
    // front.
    for (auto place = places.rbegin(); place != places.rend(); ++place) drawSymbol(canvas, "元宝", *place, size);
}

}  // namespace art
