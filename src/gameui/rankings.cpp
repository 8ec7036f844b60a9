#include "gameui/rankings.h"
#include <algorithm>
#include "gameui/pictures.h"
#include "sornmvc/text.h"

void colourOnPaper(const Node& text, Colour colour) {
    constexpr int deep = 95;  // of 255
    constexpr Colour white{255, 255, 255}, ink{0x2C, 0x2C, 0x2C};
    const int light = (colour.r * 30 + colour.g * 59 + colour.b * 11) / 100;
    const auto deepen = [light = std::max(light, deep)](int part) -> std::uint8_t { return part * deep / light; };
    text.as<Label>().colour(colour == white ? ink : Colour{deepen(colour.r), deepen(colour.g), deepen(colour.b)});
}

void showPlace(Id place, const Node& medal, const Node& number, const std::vector<Node>& texts) {
    constexpr Colour colours[] = {{246, 48, 10}, {248, 227, 86}, {106, 251, 0}};
    const bool hasMedal = place >= 1 && place <= 3;
    medal.visible(hasMedal);
    if (hasMedal && !medal.find("img1")) medal.image(getRankIconUrl(place));
    for (Id i = 1; i <= 3; ++i) medal.find("img" + toText(i)).visible(i == place);  // some layouts hold all three
    number.visible(!hasMedal);
    const Node digits = number.as<Label>() ? number : number.at("rankText");
    digits.text(toText(place));
    for (const Node& text : texts) colourOnPaper(text, hasMedal ? colours[place - 1] : Colour{255, 255, 255});
}

std::string placeOrUnranked(Id place, std::string_view key) {
    if (place <= 0) return lang("rank.kua_tip1");
    return key.empty() ? toText(place) : lang(key, place);
}
