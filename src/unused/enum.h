// Choices with a name and a position. Positions count from 1, as in the tables.
#pragma once
#include <array>
#include <concepts>
#include <string>
#include <string_view>

/// constexpr auto sides = makeEnum("game.fight.side", "LEFT", "RIGHT");  sides[1].index == 2
struct EnumValue {
    std::string_view parent, value;
    int index;
    friend bool operator==(const EnumValue&, const EnumValue&) = default;
};

template <std::convertible_to<std::string_view>... Names>
constexpr auto makeEnum(std::string_view path, const Names&... names) {
    int index = 0;
    return std::array<EnumValue, sizeof...(Names)>{EnumValue{path, names, ++index}...};
}

inline std::string toText(const EnumValue& value) { return std::string(value.parent) + "." + std::string(value.value); }
