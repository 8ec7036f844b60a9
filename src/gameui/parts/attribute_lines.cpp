/*
 * Writes the four values with their gains and adds both up on the way, so that the total goes
 * through the same showLine() at the end. It passes no column there, since nothing stands beside
 * it.
 */
#include "gameui/parts/attribute_lines.h"
#include "gameui/placing.h"
#include "sornmvc/text.h"

/// With a gain, the two numbers become smaller where they would reach the next column.
static void showLine(const Node& line, std::int64_t value, std::int64_t gain, float column = 0) {
    constexpr float gap = 8;
    const Node number = line.at("value").text(toText(value)), more = line.find("gain");
    more.visible(gain != 0).text((gain > 0 ? "+" : "") + toText(gain));
    // Two gaps are kept free: one between the numbers, one before the next column. With a column
    // of 130 and the number at 10 the room is 104; if both need 130, they shrink to 0.8.
    const float room = column - number.place().x - 2 * gap, needed = number.size().w + more.size().w;
    const float scale = gain != 0 && room > 0 && needed > room ? room / needed : 1;
    for (const Node& part : {number, more}) part.scale(scale);
    placeAfter(more, number, gap);
}

void showAttributes(const Node& place, const Attributes& values, const Attributes& gains) {
    const float column = place.at("e2").place().x - place.at("e1").place().x;
    std::int64_t total = 0, totalGain = 0;
    for (std::size_t i = 0; i < values.size(); ++i) {
        showLine(place.at("e" + toText(i + 1)), values[i], gains[i], column);
        total += values[i];
        totalGain += gains[i];
    }
    showLine(place.find("total"), total, totalGain);
}
