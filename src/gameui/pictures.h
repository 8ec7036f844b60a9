// Where the pictures live: getServantFullIconUrl(7) is the path of a servant's full figure.
#pragma once
#include "sornmvc/keys.h"

/// A family of pictures. Each "*" of the pattern stands for an argument: a number or a name.
struct ArtPaths {
    std::string_view pattern;  // below assetsRes/res/
    template <class... A> std::string operator()(const A&... names) const { return fill({toText(names)...}); }

private:
    std::string fill(const Texts& names) const;
};

// Things, windows and places
inline constexpr ArtPaths getResIconUrl{"resIcon/*.png"};                 // resource icon
inline constexpr ArtPaths getTitleIconUrl{"headline/headline*.png"};      // window title picture
inline constexpr ArtPaths getBtnIconUrl{"btn/*.png"};                     // button picture
inline constexpr ArtPaths getMiracleImgUrl{"hint/mystical/*.png"};        // miracle picture
inline constexpr ArtPaths getFuncPreivewIbgUrl{"funcPreview/ibg_*.jpg"};  // feature preview background

// Servants
inline constexpr ArtPaths getServantFullIconUrl{"disciple/whole/*.png"};       // full figure
inline constexpr ArtPaths getServantHalfIconUrl{"disciple/part/*.png"};        // head
inline constexpr ArtPaths getServantHalfIconUrl2{"disciple/part2/*.png"};      // head for the circular frame
inline constexpr ArtPaths getServantSeniorIconUrl{"disciple/statusBg/*.png"};  // rank frame
inline constexpr ArtPaths getServantHonorIconUrl{"disciple/duty/*.png"};       // duty picture
inline constexpr ArtPaths getServantBookIconUrl{"ep/*.png"};                   // book attribute icon

// Wives, children and other figures
inline constexpr ArtPaths getWifeNameIconUrl{"beauty/title/*.png"};     // name picture
inline constexpr ArtPaths getWifeIconUrl{"beauty/dress/*.png"};         // full figure, dressed
inline constexpr ArtPaths getWifeHeadIconUrl{"beauty/headIcon/*.png"};  // head
inline constexpr ArtPaths getChildTalentIconUrl{"child/talent/*.png"};  // talent picture
inline constexpr ArtPaths getNpcHeadUrl{"plat/npcpart/*.png"};          // non-player head
inline constexpr ArtPaths getNpcBodyUrl{"plat/npcwhole/*.png"};         // non-player half figure

// Titles and offices of players
inline constexpr ArtPaths getUserTitle2IconUrl{"player/court/headline/*.png"};      // court title, vertical
inline constexpr ArtPaths getUserTitle3IconUrl{"player/court/jobbt/*.png"};         // court title button
inline constexpr ArtPaths getOfficeNameIconUrl{"government/compellation/*.png"};    // office name
inline constexpr ArtPaths getOfficeName1IconUrl{"government/compellation1/*.png"};  // second office name

// Events
inline constexpr ArtPaths getActTitleUrl{"activity/*/title*.png"};   // activity title
inline constexpr ArtPaths getGraveRankImg{"gravekeeper/rank*.png"};  // tomb ranking badge

// Outfits
inline constexpr ArtPaths getServantfullDressImgUrl{"dress/servantfull/*.png"};  // servant dress, full figure
inline constexpr ArtPaths getWifefullDressImgUrl{"dress/wifefull/*.png"};        // wife dress, full figure

// Those with a rule of their own

inline constexpr std::string_view defaultIcon =
    "assetsRes/res/material/material63.png";           // for things without a picture
std::string getIconUrl(Id icon);                       // of an item; 0: the default
std::string getRankIconUrl(Id place);                  // for the first three
std::string getAcademySkImgUrl(Id skill);              // the frame of a skill of the academy
std::string getSkinImgUrl(Id scene);                   // the residence
std::string getRewardIcon1Url(Id gift, Id state = 1);  // a chest: 1 closed, 2 open, 3 empty
std::string getChildMinorIconUrl(Id picture, Id sex);
std::string getChildAdultIconUrl(Id picture, Id sex);
std::string getChildHeadIconUrl(Id picture, Id sex);
std::string getUserTitle1IconUrl(Id title);  // the tag beside a player's name
std::string getVipIconUrl(Id vip);
std::string getVIPIcon(Id vip);  // the small tag
bool isOpenNoDress();            // may the player see the other pictures of wives?
std::string getWifeIconUrl1(Id wife);
std::string getWifenodressDressImgUrl(Id dress);
