// What the rules of the festivals of the seasons share.
#pragma once
#include "server/rules/activity.h"

namespace server::seasons {

using Action = std::function<void(Player& player, const Spot& section)>;

/// Opens an event for the veteran. Its section is filled when it is first needed, and sent with "Info".
struct Event {
    Event(Rules& rules, const Activity& activity, const char* section, Action fill);
    void on(const char* word, Action rule) const;
    void onPlay(const char* word, Action rule) const;  // refused in the last day, when only the results are shown

    Rules& rules;
    Id id;
    std::function<Spot(Player&)> section;
};

Items draw(Player& player, Id times);        // of the first eight of activity::things
Items sumUp(const Items& items);             // each thing once
List winners(const char* member = nullptr);  // names for a log, with a small number under that member

void tellDailyRanks(Player& player, const Spot& section, Id score);
/// For exchanges whose rows stay as they are, while the player has a counter for each.
void exchangeCounted(Player& player, const Spot& section);
void claimOnce(Player& player, const Spot& claimed, bool isEarned, const Items& prize);
List toolRows(Id first, Id second);
Item buyTools(Player& player, const Spot& rows);  // pays and floats them; the caller stores them

}  // namespace server::seasons
