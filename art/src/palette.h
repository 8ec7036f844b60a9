// The colours of the game. Whatever is painted takes them from here.
#pragma once
#include <map>
#include <string>
#include "canvas.h"

namespace art::palette {

// In the names below, "Deep" is the darker and "Light" the lighter tone of the same colour. Being
// constexpr, they can stand in constant tables and in the initialisers of other constants.
inline constexpr Colour paper = rgb(0xf7ead0), paperShade = rgb(0xe8d3ac), parchment = rgb(0xd9bd8c);
inline constexpr Colour lacquer = rgb(0xb03024), lacquerDeep = rgb(0x701813);
inline constexpr Colour wood = rgb(0x6d402a), woodDeep = rgb(0x3a1f16);
inline constexpr Colour gold = rgb(0xe6bd68), goldLight = rgb(0xfbe6ae), goldDeep = rgb(0xa8742c);
inline constexpr Colour jade = rgb(0x3f9671), jadeDeep = rgb(0x1d5a44), jadeLight = rgb(0xa9dcc0);
inline constexpr Colour ink = rgb(0x3a2620), indigo = rgb(0x3c5c8c), indigoDeep = rgb(0x1f3358);
inline constexpr Colour plum = rgb(0x85446b), plumDeep = rgb(0x4c2040), amber = rgb(0xd98a2b),
                        amberDeep = rgb(0x8b4a12);
inline constexpr Colour skin = rgb(0xfbe3cd), rose = rgb(0xe58a86), stone = rgb(0xa39a90), stoneDeep = rgb(0x5f574f);
inline constexpr Colour snow = rgb(0xfdf9f1), sky = rgb(0xa8cbd6), leaf = rgb(0x6b8f4e), leafDeep = rgb(0x35572f);

// The keys are not always the names of the constants: "red" is lacquer, "black" is woodDeep, and
// jade answers to two words. Most deep tones have no key, while "bullion" exists only here. A new
// constant can be found by its name only after it has been entered here as well.
inline const std::map<std::string, Colour> names = {
    {"paper", paper},  {"parchment", parchment}, {"red", lacquer}, {"wood", wood},          {"gold", gold},
    {"green", jade},   {"jade", jade},           {"ink", ink},     {"blue", indigo},        {"purple", plum},
    {"orange", amber}, {"pink", rose},           {"grey", stone},  {"white", snow},         {"sky", sky},
    {"leaf", leaf},    {"black", woodDeep},      {"skin", skin},   {"paleGold", goldLight}, {"bullion", rgb(0xfcc43c)}};

}  // namespace art::palette
