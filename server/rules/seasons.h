// What the rules of the festivals of the seasons share.
#pragma once
#include "server/rules/activity.h"

namespace server::seasons {

Items draw(Player& player, Id times);        // of the first eight of activity::things
List winners(const char* member = nullptr);  // names for a log, with a small number under that member

void tellDailyRanks(Player& player, const Spot& section, Id score);
/// Tells them to whoever asks with this word. The points stand at that path; those of all days pay for their places.
void addDailyRanks(const activity::Event& event, const char* word, const char* points);
/// For exchanges whose rows stay as they are, while the player has a counter for each.
void exchangeCounted(Player& player, const Spot& section);
void payForTry(Player& player, const Spot& section);  // with gold or with a free one, as the request says
void claimOnce(Player& player, const Spot& claimed, bool isEarned, const Items& prize);
List toolRows(Id first, Id second);
Item buyTools(Player& player, const Spot& rows);  // pays and floats them; the caller stores them

}  // namespace server::seasons
