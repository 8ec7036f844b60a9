/*
 * Draws the place of a ranking's row as a medal or a number, and words a place for a single line
 * of text.
 */
#include "gameui/rankings.h"
#include "gameui/pictures.h"
#include "sornmvc/text.h"

void showPlace(Id place, const Node& medal, const Node& number, const std::vector<Node>& texts) {
    constexpr Colour ink{44, 44, 44}, colours[] = {{186, 36, 12}, {146, 94, 6}, {38, 112, 48}};  // deep, for paper
    const bool hasMedal = place >= 1 && place <= 3;
    medal.visible(hasMedal);
    // A medal with "img1" has its pictures inside, and the loop picks one; otherwise the picture
    // is loaded here.
    if (hasMedal && !medal.find("img1")) medal.image(getRankIconUrl(place));
    for (Id i = 1; i <= 3; ++i) medal.find("img" + toText(i)).visible(i == place);  // some layouts hold all three
    number.visible(!hasMedal);
    const Node digits = number.as<Label>() ? number : number.at("rankText");
    digits.text(place == 0 ? "" : toText(place));
    // The plain ink is set too, so a row that is drawn again for a lower place loses its medal
    // colour.
    for (const Node& text : texts) text.colour(hasMedal ? colours[place - 1] : ink);
}

std::string placeOrUnranked(Id place, std::string_view key) {
    if (place <= 0) return lang("rank.kua_tip1");
    return key.empty() ? toText(place) : lang(key, place);
}
