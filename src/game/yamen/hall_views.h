// What the sources of the hall's screens share.
#pragma once
#include "game/yamen/hall.h"
#include "gameui/parts/twins.h"
#include "gameui/rich_text.h"

namespace game::yamen {

inline constexpr Id envoyToken = 123, challengeToken = 125, chaseOrder = 131;
inline constexpr Id oneKeyVip = 6;
enum Stage : Id { idle, cooling, asksLeave, needsEnvoy, noEnvoys, firstFight = 11, lastFight = 15 };  // info.state

void addSortieViews(HallProxy& hall);
void addFightViews(HallProxy& hall);
void addResultViews(HallProxy& hall);
void addLogViews(HallProxy& hall);

/// "派出某某说倒了": how a sortie went. Empty for a kind or an end that nobody knows.
std::string deedOf(Id ftype, Id win, Id servant);
/// A kill in white with colour codes, the loser in that of this code. The streak stands before the word of a chase.
std::string killText(const wire::Yamen20log& kill, char loser, const std::string& streak = {});
inline constexpr Id longStreak = 3;
void writeLight(const Node& box, std::string_view coded);  // on dark ground
std::string hpShare(std::int64_t hp, std::int64_t full);   // 66.66%

}  // namespace game::yamen
