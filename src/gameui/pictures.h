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
inline constexpr ArtPaths getResIconUrl{"resIcon/*.png"};                   // resource icon
inline constexpr ArtPaths getYamenSkillUrl{"package/tribunalskill/*.png"};  // court-hall shop icon
inline constexpr ArtPaths getTitleIconUrl{"headline/headline*.png"};        // window title picture
inline constexpr ArtPaths getBtnIconUrl{"btn/*.png"};                       // button picture
inline constexpr ArtPaths getDiscountImageUrl{"extra/extra_zhe*.png"};      // discount badge
inline constexpr ArtPaths getAchieveIconUrl{"extra/chengjiu*.png"};         // achievement icon
inline constexpr ArtPaths getAchieveTipIconUrl{"hint/hint*.png"};           // state picture of achievements and tasks
inline constexpr ArtPaths getDailyTaskIconUrl{"hint/duty/*.png"};           // daily task icon
inline constexpr ArtPaths getMiracleImgUrl{"hint/mystical/*.png"};          // miracle picture
inline constexpr ArtPaths getNum23IconUrl{"figure/23/*.png"};               // prisoner number picture
inline constexpr ArtPaths getUnionBossFightImgUrl{"stage/union/unionboss/boss*.png"};  // union boss in battle
inline constexpr ArtPaths getUnionBossImgUrl{"stage/union/unionboss/boss*.png"};       // union boss
inline constexpr ArtPaths getAffairsBgUrl{"beijing/shiye/*.png"};                      // government affair background
inline constexpr ArtPaths junJiChuSetNeedProperty{"imperialTask/*.png"};               // imperial task requirement icon
inline constexpr ArtPaths junJiChuSetNeedBgProperty{"imperialTask/event/*.png"};       // imperial task event background
inline constexpr ArtPaths getFuncPreivewSysnameUrl{"funcPreview/f*.png"};              // feature preview name picture
inline constexpr ArtPaths getFuncPreivewIbgUrl{"funcPreview/ibg_*.jpg"};               // feature preview background
inline constexpr ArtPaths getPalaceAHengUrl{"palaceA/hname/h*.png"};  // palace building name, horizontal

// Servants
inline constexpr ArtPaths getServantFullIconUrl{"disciple/whole/*.png"};           // full figure
inline constexpr ArtPaths getServantHalfIconUrl{"disciple/part/*.png"};            // head
inline constexpr ArtPaths getServantHalfIconUrl2{"disciple/part2/*.png"};          // head for the circular frame
inline constexpr ArtPaths getServantAdvantageIconUrl{"servant/spec*.png"};         // what he is good at
inline constexpr ArtPaths getServantNameIconUrl2{"disciple/compellation2/*.png"};  // second name picture
inline constexpr ArtPaths getServantSeniorIconUrl{"disciple/statusBg/*.png"};      // rank frame
inline constexpr ArtPaths getServantHonorIconUrl{"disciple/duty/*.png"};           // duty picture
inline constexpr ArtPaths getServantSkillIconUrl{"disciple/skill/*.png"};          // skill icon
inline constexpr ArtPaths getServantFuSpIconUrl{"disciple/info/*.png"};            // speciality picture
inline constexpr ArtPaths getServantBookIconUrl{"ep/*.png"};                       // book attribute icon
inline constexpr ArtPaths getServantAptitudeIconUrl{"disciple/aptitude/*.png"};    // attribute of a skill
inline constexpr ArtPaths getServantExileBgUrl{"exile/1.png"};                     // frame of one in exile
inline constexpr ArtPaths getServantSpIconUrl{"hint/hint*.png"};                   // speciality hint

// Wives, children and other figures
inline constexpr ArtPaths getWifeNameIconUrl{"beauty/title/*.png"};              // name picture
inline constexpr ArtPaths getWifeIconUrl{"beauty/dress/*.png"};                  // full figure, dressed
inline constexpr ArtPaths getWifeBgIconUrl{"beauty/backdrop/*.jpg"};             // backdrop
inline constexpr ArtPaths getWifeHeadIconUrl{"beauty/headIcon/*.png"};           // head
inline constexpr ArtPaths getChildShadowIconUrl{"child/childshadow/*.png"};      // silhouette
inline constexpr ArtPaths getChildHonorNameIconUrl{"child/rongyuName/*.png"};    // honour name
inline constexpr ArtPaths getChildHonorTitleIconUrl{"child/rongyuTitle/*.png"};  // honour title
inline constexpr ArtPaths getChildTalentIconUrl{"child/talent/*.png"};           // talent picture
inline constexpr ArtPaths getChildHonorIconUrl{"imperialCollege/child/*.png"};   // academy child picture
inline constexpr ArtPaths getImperialBgUrl{"imperialCollege/cb*.png"};           // imperial college background
inline constexpr ArtPaths getFindRoleImgUrl{"look/npc/*.png"};                   // visit figure
inline constexpr ArtPaths getFindSceneImgUrl{"look/for/*.jpg"};                  // visit scene
inline constexpr ArtPaths getFindTitleIconUrl{"look/houseName1/*.png"};          // visit building name
inline constexpr ArtPaths getFindNameIconUrl{"look/npcName/*.png"};              // visit figure name
inline constexpr ArtPaths getPriImgUrl{"extraHuman/criminal/human*c.png"};       // prisoner
inline constexpr ArtPaths getPriHitedImgUrl{"extraHuman/criminal/human*d.png"};  // prisoner being beaten
inline constexpr ArtPaths getNpcHeadUrl{"plat/npcpart/*.png"};                   // non-player head
inline constexpr ArtPaths getNpcBodyUrl{"plat/npcwhole/*.png"};                  // non-player half figure
inline constexpr ArtPaths getNpcNameImgUrl{"plat/naccompellation1/*.png"};       // non-player name, red
inline constexpr ArtPaths getNpcName2ImgUrl{"plat/npccompellation/*.png"};       // non-player name, green

// Titles and offices of players
inline constexpr ArtPaths getUserTitle2IconUrl{"player/court/headline/*.png"};      // court title, vertical
inline constexpr ArtPaths getUserTitle3IconUrl{"player/court/jobbt/*.png"};         // court title button
inline constexpr ArtPaths getUserTitle4IconUrl{"player/court/jobbt/*d.png"};        // court title button, pressed
inline constexpr ArtPaths getOfficeNameIconUrl{"government/compellation/*.png"};    // office name
inline constexpr ArtPaths getOfficeName1IconUrl{"government/compellation1/*.png"};  // second office name
inline constexpr ArtPaths getUpTitleIconUrl{"government/risejob/*.png"};            // promotion picture

// Events
inline constexpr ArtPaths getActivityIconUrl{"activity/act*.png"};              // activity entry icon
inline constexpr ArtPaths getActivityTitleUrl{"activity/type*.png"};            // activity entry name
inline constexpr ArtPaths getNewActivityIconUrl{"activityNew/act*.png"};        // new-style entry icon
inline constexpr ArtPaths getNewActivityTitleUrl{"activityNew/type*.png"};      // new-style entry name
inline constexpr ArtPaths getCsActivityIconUrl{"check/activity/act*.png"};      // entry icon of the store-review skin
inline constexpr ArtPaths getCsActivityTitleUrl{"check/activity/type*.png"};    // entry name of the store-review skin
inline constexpr ArtPaths getActTitleUrl{"activity/*/title*.png"};              // activity title
inline constexpr ArtPaths getActTitle2Url{"activity/*/title_*.png"};            // activity title, second set
inline constexpr ArtPaths getActBgUrl{"activity/*/bg*.jpg"};                    // activity background
inline constexpr ArtPaths getActRankImgUrl{"activity/rank*.png"};               // activity ranking badge
inline constexpr ArtPaths getfourWiseMenTitleUrl{"activity/5/title_*.png"};     // title of activity folder 5
inline constexpr ArtPaths getWelTitleUrl{"activity/guanqun/*.png"};             // follow-welfare picture
inline constexpr ArtPaths getHeroinesBtnImgUrl{"activity/12/btn*.png"};         // heroines event button
inline constexpr ArtPaths getHeroinesBtnPressImgUrl{"activity/12/btn*_p.png"};  // heroines event button, pressed
inline constexpr ArtPaths getNationalIcon{"activity/nationalDay/*.png"};        // National Day picture
inline constexpr ArtPaths getHouseHoldBuildBg{"activity/houseHold/placebg/*.jpg"};  // construction site
/// Finished construction overlay.
inline constexpr ArtPaths getHouseHoldBuildOverBg{"activity/houseHold/placebg/*_over.png"};
inline constexpr ArtPaths getHouseHoldBuildTitle{"activity/houseHold/place/*.png"};     // construction site name
inline constexpr ArtPaths getHouseHoldBuildTitle2{"activity/houseHold/title/*.png"};    // construction title
inline constexpr ArtPaths getServantWifeTitle{"activity/manDuel/title*.png"};           // duel title
inline constexpr ArtPaths getServantWifePaiQianTitle{"activity/manDuel/PaiQian*.png"};  // duel dispatch title
inline constexpr ArtPaths getServantWifeBest{"activity/manDuel/best*.png"};             // duel best badge
inline constexpr ArtPaths getServantWifeTotalTitle{"activity/manDuel/s2_*.png"};        // duel total title
inline constexpr ArtPaths getServantWifebg{"activity/manDuel/item_mask*.png"};          // duel item mask
inline constexpr ArtPaths getServantWifeStarbg{"activity/manDuel/m_bg2_*.jpg"};         // duel start background
inline constexpr ArtPaths getServantWifefightbg{"activity/manDuel/m_bg1_*.jpg"};        // duel fight background
inline constexpr ArtPaths getActDiceImgUrl{"actnew/se*.png"};                           // adventure dice face
inline constexpr ArtPaths getSevenDaysAImgUrl{"sevenDays/a*.png"};                      // seven-day event, set a
inline constexpr ArtPaths getSevenDaysBImgUrl{"sevenDays/b*.png"};                      // seven-day event, set b
inline constexpr ArtPaths getSevenDaysCImgUrl{"sevenDays/c*.png"};                      // seven-day event, set c
inline constexpr ArtPaths getSevenDaysDImgUrl{"sevenDays/d*.png"};                      // seven-day event, set d
inline constexpr ArtPaths getSevenDaysEImgUrl{"sevenDays/e*.png"};                      // seven-day event, set e
inline constexpr ArtPaths getSevenDaysFImgUrl{"sevenDays/f*.png"};                      // seven-day event, set f
inline constexpr ArtPaths getFightingBoss{"gravekeeper/bossicon/*.png"};                // tomb boss icon
inline constexpr ArtPaths getFightingBossImg{"gravekeeper/boss/*.png"};                 // tomb boss
inline constexpr ArtPaths getBoxState{"gravekeeper/box/*_*.png"};                       // tomb chest in a state
inline constexpr ArtPaths getGraveRankImg{"gravekeeper/rank*.png"};                     // tomb ranking badge

// Outfits
inline constexpr ArtPaths getServantfullDressImgUrl{"dress/servantfull/*.png"};  // servant dress, full figure
inline constexpr ArtPaths getServantheadDressImgUrl{"dress/servanthead/*.png"};  // servant dress, head
/// Servant dress, head for the circular frame.
inline constexpr ArtPaths getServantheadDressImgUrl2{"dress/servanthead2/*.png"};
inline constexpr ArtPaths getWifefullDressImgUrl{"dress/wifefull/*.png"};                    // wife dress, full figure
inline constexpr ArtPaths getWifeheadDressImgUrl{"dress/wifehead/*.png"};                    // wife dress, head
inline constexpr ArtPaths getWifebackdropDressImgUrl{"dress/wifebackdrop/*.jpg"};            // wife dress backdrop
inline constexpr ArtPaths getWifeFrontViewBgUrl{"dress/scenceBg/wife/*/skinBg*_front.png"};  // by step and dress
inline constexpr ArtPaths getDressQualityImgUrl{"dress/ui/q*.png"};                          // dress quality badge

// Nothing uses these today
inline constexpr ArtPaths getFeastDeskTopUrl{"stage/backdrop/backdrop/bd*1u.png"};  // banquet table top
inline constexpr ArtPaths getFoodImageUrl{"stage/backdrop/table/edibles*.png"};     // banquet dish
inline constexpr ArtPaths getAcademyImgUrl{"academy/bg/*.jpg"};                     // academy room background
inline constexpr ArtPaths getPalaceAShuUrl{"palaceA/bname/*.png"};                  // palace building name, second form
inline constexpr ArtPaths getServantNameIconUrl{"disciple/compellation/*.png"};     // name picture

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
