// The sources of this package, and what they share.
#pragma once
#include "game/draws/draws.h"
#include "gameui/parts/prizes.h"
#include "gameui/parts/reward_dialog.h"
#include "sc/wheel.h"

namespace game::draws {

void addEggs(Package& package);
void addWheel(Package& package);
void addWheelRecords(Package& package);
void addMoneyTree(Package& package);
void addDiceBoard(Package& package);
void addDiceTasks(Package& package);

/// The prize in a slot, from 1; none if there is no such slot.
std::optional<Reward> prizeAt(const std::vector<wire::Szplist>& prizes, Id slot);
/// What another player has won, by its slots.
std::string winnings(const std::vector<wire::Szplist>& prizes, const std::vector<wire::ZPzmdlist>& won);

const wire::Szphdrwd& wheelOf(Id wheel);
std::vector<wire::Szplog> zp5log();                 // who has won what, the newest first
std::string prizeNameOf(const wire::Szplog& draw);  // empty for a slot that is not there
void showWheelScores(const Node& place);            // into "curScore" and "totalScore"

void showGold(const PanelUI& view);
void swellUnderFinger(const Node& button);                   // its badge, "vipImg"
void bindFreeGoes(Package& package, const wire::CdNum& cd);  // they are counted down
/// Once more costs this much gold; none: the wheels have tickets.
RewardDialogSpec drawResult(std::vector<Reward> prizes, Id count, std::function<bool()> again, Price price = {});

}  // namespace game::draws
