// The screens of the duel, and what they share.
#pragma once
#include "game/manDuel/manDuel.h"
#include "gameui/dialog.h"
#include "gameui/parts/tier_list.h"
#include "gameui/pictures.h"

namespace game::manDuel {

inline constexpr ArtPaths getServantWifeTitle{"activity/manDuel/title*.png"};    // duel title
inline constexpr ArtPaths getServantWifeStarbg{"activity/manDuel/m_bg2_*.jpg"};  // duel start background

inline std::string ofSide(std::string_view name, int side) { return std::string(name) + toText(side + 1); }  // a node

void showFigure(const Node& image, std::string_view path);  // in its own shape, as high as the layout has it
void showCandidates(const Node& site);                      // in figure1, figure2, name1 and name2
TierListSpec teamRewards(const std::string& row);
void closeWithDuel(PanelUI& view);  // once the next two are to meet

void addMainViews(Package& package);
void addStartViews(Package& package);
void addResultViews(Package& package);

}  // namespace game::manDuel
