// How aptitude skills look, wherever they are shown.
#include "game/servant/training.h"
#include "gameui/pictures.h"

namespace game::servant {

// Looks up the texts and draws the stars and boxes of an aptitude skill. Attributes count from 1:
// number 1 with "Status1" gives the key "servant.forceStatus1", and a number outside 1 to 4 gives
// an empty string instead of reading past the table. showAptitude() puts the pieces together.
static std::string nameOf(Id attribute, std::string_view form) {
    constexpr std::string_view names[] = {"force", "brains", "political", "charm"};
    if (attribute < 1 || attribute > std::ssize(names)) return {};
    return lang("servant." + std::string(names[attribute - 1]) + std::string(form));
}

std::string attributeName(Id attribute) { return nameOf(attribute, "Status1"); }
std::string aptitudeName(Id attribute) { return nameOf(attribute, "Status"); }
std::string quoted(const std::string& skill) {
    return lang("servant.leftQuotes") + skill + lang("servant.rightQuotes");
}

// Clears the node first, so a box can be filled again. Stars are 26 wide but 23 apart, so
// neighbours overlap by 3.
void showStars(const Node& start, Id stars) {
    constexpr float size = 26, step = 23;
    start.clear();
    for (Id i = 0; i < stars; ++i)
        start.add(picture("assetsRes/res/extra/extra116.png"))
            .size({size, size})
            .place(static_cast<float>(i) * step, 0);
}

void showAptitude(const Node& box, const row::EpSkill& skill, Id level) {
    box.at("txt_name").text(quoted(skill.name) + lang("servant.lv") + toText(level));
    box.at("txt_type").text(aptitudeName(skill.ep));
    box.at("txt_num").text(toText(skill.star * level));
    box.at("Image_icon").image(getServantBookIconUrl(skill.ep));
    showStars(box.at("starNode"), skill.star);
}

// A move leaves the mask as it is; a phase other than began or moved hides it.
void showWhilePressed(const Node& mask, const Touch& touch) {
    if (touch.phase != Touch::Phase::moved) mask.visible(touch.phase == Touch::Phase::began);
}

}  // namespace game::servant
