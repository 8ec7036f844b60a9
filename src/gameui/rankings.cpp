#include "gameui/rankings.h"
#include "gameui/pictures.h"
#include "sornmvc/text.h"

void showPlace(Id place, const Node& medal, const Node& number, const std::vector<Node>& texts) {
    constexpr Colour colours[] = {{246, 48, 10}, {248, 227, 86}, {106, 251, 0}};
    const bool hasMedal = place >= 1 && place <= 3;
    medal.visible(hasMedal);
    if (hasMedal && !medal.find("img1")) medal.image(getRankIconUrl(place));
    for (Id i = 1; i <= 3; ++i) medal.find("img" + toText(i)).visible(i == place);  // some layouts hold all three
    number.visible(!hasMedal);
    const Node digits = number.as<Label>() ? number : number.at("rankText");
    digits.text(toText(place));
    const Colour colour = hasMedal ? colours[place - 1] : Colour{255, 255, 255};
    const engine::Outline bolder{colour, hasMedal ? 0.7f : 0};
    for (const Node& text : texts) text.as<Label>().colour(colour).outline(bolder);
}

std::string placeOrUnranked(Id place, std::string_view key) {
    if (place <= 0) return lang("rank.kua_tip1");
    return key.empty() ? toText(place) : lang(key, place);
}
