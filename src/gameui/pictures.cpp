/*
 * Turns ids into paths below assetsRes/res/, without checking that the picture exists. Patterns go
 * through `fill`; the functions with a rule of their own compute a name and hand it to `art`. Some
 * of these also ask a switch or the player's data, so the same id can give another path later.
 */
#include "gameui/pictures.h"
#include <algorithm>
#include "gameui/switches.h"
#include "sc/player.h"

std::string ArtPaths::fill(const Texts& names) const {
    std::string path = "assetsRes/res/";
    auto name = names.begin();
    for (const char sign : pattern) {
        if (sign == '*' && name != names.end()) path += *name++;
        else path += sign;
    }
    return path;
}

static std::string art(const std::string& path) { return "assetsRes/res/" + path; }

std::string getIconUrl(Id icon) {
    return icon == 0 ? std::string(defaultIcon) : art("package/itemicon/" + toText(icon) + ".png");
}
std::string getRankIconUrl(Id place) { return art("extra/extra" + toText(90 + place) + ".png"); }
std::string getAcademySkImgUrl(Id skill) {
    // Five skills share a frame: 1 to 5 have box 1, 6 to 10 box 2, and from 16 on it is box 4.
    return art("academy/box/" + toText(std::clamp<Id>((skill + 4) / 5, 1, 4)) + ".png");
}
std::string getSkinImgUrl(Id scene) {
    // The number has two digits after the 2: scene 7 is "207.jpg", scene 12 is "212.jpg".
    return art("homeSkin/2" + std::string(scene < 10 ? "0" : "") + toText(scene) + ".jpg");
}

std::string getRewardIcon1Url(Id gift, Id state) {
    constexpr const char* states[] = {"default", "open", "empty"};
    // The files count from 0, so gift 3 in state 2 is "case2_open.png". A gift below 1 shares
    // case1 with gift 2.
    const Id picture = gift < 1 ? 1 : gift - 1;
    return art("imperialCollege/box/case" + toText(picture) + "_" + states[std::clamp<Id>(state, 1, 3) - 1] + ".png");
}

/// Children without a sex have no picture.
static std::string childPicture(const std::string& folder, Id picture, Id sex) {
    if (sex != 1 && sex != 2) return {};
    return art(folder + (sex == 1 ? "/boy/" : "/girl/") + toText(picture) + ".png");
}
std::string getChildMinorIconUrl(Id picture, Id sex) { return childPicture("child/weichengnian", picture, sex); }
std::string getChildAdultIconUrl(Id picture, Id sex) { return childPicture("child/chengnian", picture, sex); }
std::string getChildHeadIconUrl(Id picture, Id sex) { return childPicture("imperialCollege", picture, sex); }

std::string getUserTitle1IconUrl(Id title) {
    return art("player/headline/" + toText(title) + (isSwitchedOn("isShowNewTitle") ? "_1.png" : ".png"));
}
std::string getVipIconUrl(Id vip) {
    return art("vip/vip" + toText(vip) + (sc::user().banben.vipver == 1 ? "_1.png" : ".png"));
}
std::string getVIPIcon(Id vip) { return art("role/t_v" + toText(vip == 9 || vip == 10 ? vip : 0) + ".png"); }

bool isOpenNoDress() {
    const auto& player = sc::user().user;
    // 0 or no number opens them to every player who has a uid, 1 closes them to all, and from 2 on
    // it is the lowest vip level that sees them.
    const Id least = proxy<GobalSwitchProxy>().getNumber("isHideNoDress").value_or(0);
    return player.uid != 0 && (least == 0 || (least > 1 && player.vip >= least));
}
std::string getWifeIconUrl1(Id wife) {
    return art((isOpenNoDress() ? "beauty/nodress/" : "beauty/dress/") + toText(wife) + ".png");
}
std::string getWifenodressDressImgUrl(Id dress) {
    return art((isOpenNoDress() ? "dress/wifenodress/" : "dress/wifefull/") + toText(dress) + ".png");
}
