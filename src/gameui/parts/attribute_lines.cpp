#include "gameui/parts/attribute_lines.h"
#include "gameui/placing.h"
#include "sornmvc/text.h"

static void showLine(const Node& line, std::int64_t value, std::int64_t gain) {
    constexpr float gap = 8;
    const Node number = line.at("value").text(toText(value)), more = line.find("gain");
    more.visible(gain != 0).text((gain > 0 ? "+" : "") + toText(gain));
    placeAfter(more, number, gap);
}

void AttributeLines::show(const Attributes& values, const Attributes& gains) const {
    std::int64_t total = 0, totalGain = 0;
    for (std::size_t i = 0; i < values.size(); ++i) {
        showLine(node_.at("e" + toText(i + 1)), values[i], gains[i]);
        total += values[i];
        totalGain += gains[i];
    }
    showLine(node_.find("total"), total, totalGain);
}
