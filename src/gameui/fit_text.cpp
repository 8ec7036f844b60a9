/*
 * Measures a label's new words and shrinks it to the width, never enlarging.
 */
#include "gameui/fit_text.h"

Node fitText(const Node& label, std::string_view words, float width) {
    const float needed = label.text(words).as<Label>().textSize().w;
    return label.scale(needed > width ? width / needed : 1);
}
