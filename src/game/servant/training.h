// What the servants' own screens ask of each other. All requests are about the servant `detailId`.
#pragma once
#include "game/servant/servant.h"

namespace game::servant {

inline constexpr View<> servantDetailView{"game.servant.ServantDetailView"};
inline constexpr View<> servantInfoView{"game.servant.ServantInfoView"};
inline constexpr View<Id> bookUpLvView{"game.servant.BookUpLvView"};  // of an aptitude skill
inline constexpr View<> servantAdvance{"game.servant.ServantAdvance"};
inline constexpr View<> servantAdvSuc{"game.servant.ServantAdvSuc"};
inline constexpr View<Id> servantGetView{"game.servant.ServantGetView"};
inline constexpr View<> servantTujianView{"game.servant.ServantTujianView"};

inline constexpr Command<> sortById{"game.servant.ServantCommand.sortById"};
inline constexpr Command<> sortByLevel{"game.servant.ServantCommand.sortByLevel"};
inline constexpr Command<> sortByAbility{"game.servant.ServantCommand.sortByAbility"};
inline constexpr Command<> sortByProperty{"game.servant.ServantCommand.sortByProperty"};
inline constexpr Command<Id> markServantAdvance{"game.servant.ServantCommand.markServantAdvance"};
inline constexpr Command<> refreshServant{"game.servant.ServantCommand.refreshServant"};
inline constexpr Command<> showTujian{"game.servant.ServantCommand.showTujian"};

inline constexpr Command<> info{"game.servant.ServantCommand.info"};
inline constexpr Command<bool> setTenLvUp{"game.servant.ServantCommand.setTenLvUp"};
inline constexpr Command<> lvUp{"game.servant.ServantCommand.lvUp"};
inline constexpr Command<> showAdvance{"game.servant.ServantCommand.showAdvance"};
inline constexpr Command<> advancement{"game.servant.ServantCommand.advancement"};
inline constexpr Command<Id> upPkSkill{"game.servant.ServantCommand.upPkSkill"};
inline constexpr Command<Id> upGhSkill{"game.servant.ServantCommand.upGhSkill"};

// An aptitude skill is chosen, and then tried with the book of its attribute, with experience, or with that of its
// stars.
inline constexpr Command<Id> upZzSkill{"game.servant.ServantCommand.upZzSkill"};
inline constexpr Command<> btnUp1{"game.servant.ServantCommand.btnUp1"};
inline constexpr Command<> btnUp2{"game.servant.ServantCommand.btnUp2"};
inline constexpr Command<> btnUp3{"game.servant.ServantCommand.btnUp3"};

// Only sounds
inline constexpr Command<> servantLvUp{"game.servant.servantLvUp"};
inline constexpr Command<> servantStaUp{"game.servant.servantStaUp"};
inline constexpr Command<> bookSuccess{"game.servant.bookSuccess"};
inline constexpr Command<> bookFail{"game.servant.bookFail"};

inline Id bookOf(Id attribute) { return 60 + attribute; }  // the item
inline std::string dotOf(Id servant, const std::string& below = {}) { return "servant/" + toText(servant) + below; }
std::string aptitudeName(Id attribute);  // 武力资质
std::string quoted(const std::string& skill);
void showWhilePressed(const Node& mask, const Touch& touch);

// Each source of screens introduces its own.
void initList(Package& package);
void initDetail(Package& package);
void initDialogs(Package& package);

}  // namespace game::servant
