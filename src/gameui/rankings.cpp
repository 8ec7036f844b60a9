#include "gameui/rankings.h"
#include "gameui/pictures.h"
#include "sornmvc/text.h"

void colourOnPaper(const Node& text, Colour colour) {
    constexpr int light = 140;
    constexpr Colour wood{90, 47, 22}, pine{32, 80, 48};
    const bool fades = (colour.r * 30 + colour.g * 59 + colour.b * 11) / 100 > light;
    text.as<Label>().colour(colour).outline({colour.g > colour.r + 40 ? pine : wood, fades ? 2.0f : 0});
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
