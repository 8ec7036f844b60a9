/*
 * Turns texts of the language into numbers, colours or the content of a label, and falls back when
 * a key has no text.
 */
#include "gameui/text_values.h"
#include <algorithm>
#include "gameui/literal.h"
#include "sornmvc/text.h"

/// None when there is no text under the key.
static std::optional<std::string> textOf(std::string_view key) {
    // A missing text is known by `lang` answering with the key itself, so a text equal to its key
    // counts as missing too.
    std::string text = lang(key);
    return text == key ? std::nullopt : std::optional(std::move(text));
}

std::optional<double> toNumber(std::string_view key, double otherwise) {
    const auto text = textOf(key);
    if (!text) return otherwise;
    double number = 0;
    return fromText(*text, number) ? std::optional(number) : std::nullopt;
}

Colour toColor(std::string_view key, Colour otherwise) {
    const auto table = Literal::read(textOf(key).value_or(""));
    if (!table) return otherwise;
    const auto part = [&](std::string_view name) {
        const Literal* value = table->at(name);
        // An absent part counts as 0, and clamping comes before the cast: {r=300} gives 255, 0, 0.
        return static_cast<std::uint8_t>(std::clamp(value ? value->number().value_or(0) : 0.0, 0.0, 255.0));
    };
    return {part("r"), part("g"), part("b")};
}

void changeTextContent(const Node& label, std::string_view key) {
    if (const auto text = textOf(key)) label.text(*text);
}
