// What the rules of the festivals of the seasons share.
#pragma once
#include "server/rules/activity.h"

namespace server::seasons {

Items draw(Player& player, Id times);        // of the first eight of activity::things
List winners(const char* member = nullptr);  // names for a log, with a small number under that member

/// The rankings of each day and of all days. Both pay for their places by letter.
struct DailyRanks {
    Id event;
    const char* points;        // their path in the section
    Id topOfDay;               // what the first has each day
    Id lead;                   // of the long-time player, half of it from yesterday
    bool beginsDaily = false;  // the points do
    Id title = 0;              // of the first of all days

    /// What he has written, for the ranking of all days.
    std::string (*blessingOf)(Player& player, Id uid) = nullptr;

    Id start(Player& player) const;  // his points
    void tell(Player& player, const Spot& section) const;
    void addTo(const activity::Event& event, const char* word) const;  // tells them to whoever asks with this word
};
/// For exchanges whose rows stay as they are, while the player has a counter for each.
void exchangeCounted(Player& player, const Spot& section);
void payForTry(Player& player, const Spot& section);  // with gold or with a free one, as the request says
void claimOnce(Player& player, const Spot& claimed, bool isEarned, const Items& prize);
List toolRows(Id first, Id second);
Item buyTools(Player& player, const Spot& rows);  // pays and floats them; the caller stores them

}  // namespace server::seasons
