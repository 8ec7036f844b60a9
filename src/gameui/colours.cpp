/*
 * Replaces colours that read badly on wood or paper, judging them by how far one channel outweighs
 * the others, and turns a name or hex code into a colour. Replacements that are looked up by name
 * must stay in the table, as the result is dereferenced at once.
 */
#include "gameui/colours.h"
#include <algorithm>
#include <charconv>

static bool isGreen(const engine::Colour& one) { return one.g > one.r + 40 && one.g > one.b + 40; }

// Red must be more than twice both others: orange, 246 against 158, is not red.
static bool isRed(const engine::Colour& one) { return one.r > 2 * std::max(one.g, one.b); }

engine::Colour onWood(engine::Colour given) {
    if (isGreen(given)) return *readColour("jade");
    if (given.b > given.r + 80) return {0x84, 0xD0, 0xEC};
    return isRed(given) ? *readColour("coral") : given;
}

engine::Colour onPaper(engine::Colour given) {
    constexpr int glaring = 150;
    const bool isOrange = given.r > given.g + 80 && given.g > 2 * given.b;
    if (isGreen(given) && given.g > glaring) return *readColour("leaf");
    if (isOrange && given.r > glaring) return {0x92, 0x5E, 0x06};
    return isRed(given) && given.r > glaring ? *readColour("crimson") : given;
}

std::optional<engine::Colour> readColour(std::string_view text) {
    const auto known = std::ranges::find(colours, text, &NamedColour::name);
    if (known != std::end(colours)) return known->colour;
    if (!text.starts_with('#') || (text.size() != 7 && text.size() != 9)) return {};
    std::uint32_t digits = 0;
    const auto [end, error] = std::from_chars(text.data() + 1, text.data() + text.size(), digits, 16);
    if (error != std::errc() || end != text.data() + text.size()) return {};
    // Six digits become eight with full opacity: 2C2C2C is read as 2C2C2CFF.
    if (text.size() == 7) digits = digits << 8 | 0xFF;
    const auto byte = [digits](int shift) { return static_cast<std::uint8_t>(digits >> shift); };
    return engine::Colour{byte(24), byte(16), byte(8), byte(0)};
}
