// What the screens of skins ask of each other, and what they draw alike.
#pragma once
#include "game/dress/dress.h"

namespace game::dress {

struct SkinUse {
    Skin skin{};
    bool isLvup = false;  // of a skin that is owned; else the item grants it
};

inline constexpr View<> dressView{"game.dress.DressView"};
inline constexpr View<> dressOwnView{"game.dress.DressOwnView"};
inline constexpr View<Id, Id> dressDetailView{"game.dress.DressDetailView"};  // a kind and a skin
inline constexpr View<Id, Id> dressRankView{"game.dress.DressRankView"};
inline constexpr View<Id> wifeDressView{"game.dress.WifeDressView"};
inline constexpr View<Skin> fullScreenPreView{"game.dress.FullScreenPreView"};
inline constexpr View<SkinUse> dressUseListView{"game.dress.DressUseListView"};
inline constexpr View<Skin> getSkinSuccessView{"game.dress.GetSkinSuccessView"};
inline constexpr View<Id> dressSkillLvupSuccessView{"game.dress.DressSkillLvupSuccessView"};  // of a servant's skin

inline constexpr Command<> showDressOwnView{"game.dress.DressCommand.showDressOwnView"};
inline constexpr Command<Id, Id> showDetailView{"game.dress.DressCommand.showDetailView"};  // a kind and a skin
inline constexpr Command<Id, Id> getRank{"game.dress.DressCommand.getRank"};                // the same
inline constexpr Command<> getServantDressInfo{
    "game.dress.DressCommand.getServantDressInfo"};  // who is first with each
inline constexpr Command<> getWifeDressInfo{"game.dress.DressCommand.getWifeDressInfo"};

inline constexpr Command<Id, Id> heroDress{"game.dress.DressCommand.heroDress"};  // who wears what; 0: the classic look
inline constexpr Command<Id, Id> wifeDress{"game.dress.DressCommand.wifeDress"};
inline constexpr Command<SkinUse> showDressUseListView{"game.dress.DressCommand.showDressUseListView"};
inline constexpr Command<Skin> showGetSkinSuccessView{"game.dress.DressCommand.showGetSkinSuccessView"};
inline constexpr Command<Id> showDressSkillLvupSuccessView{"game.dress.DressCommand.ShowDressSkillLvupSuccessView"};

// These ask first.
inline constexpr Command<SkinUse> useSkinItem{"game.dress.DressCommand.useSkinItem"};
inline constexpr Command<Id> upHeroDynamic{"game.dress.DressCommand.upHeroDynamic"};  // makes an owned skin move
inline constexpr Command<Id> upWifeDynamic{"game.dress.DressCommand.upWifeDynamic"};

/// The player who is first with a skin.
struct Holder {
    std::string name{}, server{};
    std::int64_t score = 0, flower = 0;
    std::vector<wire::SkilInfo> epskill{};
};
std::optional<Holder> getFirstRank(const Skin& skin);
std::string serverOf(Id uid);  // 12区

void showFigure(const Node& image, const Skin& look);    // it moves if it can and may
void showPortrait(const Node& image, const Skin& look);  // still, and as wide as its parent allows
void showNames(const Node& plate, const Skin& look);     // in a common/namePlate

// Each source of screens introduces its own.
void initGallery(Package& package);
void initScenes(Package& package);
void initWardrobe(Package& package);
void initItems(Package& package);

}  // namespace game::dress
