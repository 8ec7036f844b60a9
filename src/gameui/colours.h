// The colours of the game. Layouts say them by name, texts by a code: "#F" and what follows is green. On dark wood jade
// and coral stand for green and red, on paper leaf and crimson.
#pragma once
#include <optional>
#include <string_view>
#include "engine/geometry.h"

struct NamedColour {
    char code;  // after "#", capitals count; 0: none
    std::string_view name;
    engine::Colour colour;
};
inline constexpr NamedColour colours[] = {
    {'A', "sand", {0xD9, 0xCB, 0xAF}},    {'B', "brown", {0x78, 0x58, 0x42}},  {'C', "white", {0xFF, 0xFF, 0xFF}},
    {'D', "ink", {0x2C, 0x2C, 0x2C}},     {'E', "pine", {0x20, 0x50, 0x30}},   {'F', "green", {0x2F, 0xB8, 0x35}},
    {'G', "blood", {0x5E, 0x08, 0x08}},   {'H', "red", {0xFF, 0x35, 0x35}},    {'I', "gold", {0xF3, 0xD2, 0x72}},
    {'J', "wood", {0x5A, 0x2F, 0x16}},    {'K', "sky", {0x10, 0x9E, 0xBC}},    {'L', "grey", {0x81, 0x81, 0x81}},
    {'M', "mist", {0x95, 0xB6, 0xC4}},    {'N', "orange", {0xF6, 0x9E, 0x2D}}, {'b', "black", {0x00, 0x00, 0x00}},
    {'r', "scarlet", {0xFF, 0x00, 0x00}}, {0, "jade", {0xA6, 0xDC, 0x84}},     {0, "coral", {0xFF, 0x98, 0x7C}},
    {0, "leaf", {0x26, 0x70, 0x30}},      {0, "crimson", {0xB0, 0x18, 0x12}}};

inline constexpr engine::Colour dimmed{0, 0, 0, 200};  // over the game, behind a dialog

/// Greens, reds and blues glare or drown on dark wood: there they become jade, coral and a light blue.
engine::Colour onWood(engine::Colour given);
engine::Colour onPaper(engine::Colour given);  // there they become leaf and crimson; blues stay

/// "ink", "#2C2C2C", or with an opacity "#2C2C2C80".
std::optional<engine::Colour> readColour(std::string_view text);
