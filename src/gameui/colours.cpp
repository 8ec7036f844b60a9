#include "gameui/colours.h"
#include <algorithm>
#include <charconv>

engine::Colour onWood(engine::Colour given) {
    const auto [red, green, blue, opacity] = given;
    if (green > red + 40 && green > blue + 40) return *readColour("jade");
    if (blue > red + 80) return {0x84, 0xD0, 0xEC};
    return red > 2 * std::max(green, blue) ? *readColour("coral") : given;
}

std::optional<engine::Colour> readColour(std::string_view text) {
    const auto known = std::ranges::find(colours, text, &NamedColour::name);
    if (known != std::end(colours)) return known->colour;
    if (!text.starts_with('#') || (text.size() != 7 && text.size() != 9)) return {};
    std::uint32_t digits = 0;
    const auto [end, error] = std::from_chars(text.data() + 1, text.data() + text.size(), digits, 16);
    if (error != std::errc() || end != text.data() + text.size()) return {};
    if (text.size() == 7) digits = digits << 8 | 0xFF;
    const auto byte = [digits](int shift) { return static_cast<std::uint8_t>(digits >> shift); };
    return engine::Colour{byte(24), byte(16), byte(8), byte(0)};
}
