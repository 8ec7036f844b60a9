// Entering the game, and asking for the time.
#include <algorithm>
#include "server/book.h"
#include "server/schema.h"

namespace server::entry {

// Brings the clock, the switches and the changes of the atLogin rules into the state before
// sending it, so the client gets them at once. Sending goes field by field. It leaves out the
// notes and whatever heldBack names, be it a whole section or one section.field.
static void sendAll(Player& player) {
    const auto isHeldBack = [](const std::string& path) { return std::ranges::count(Book::get().heldBack, path) > 0; };
    // A copy that only supplies the names; what is sent is read from the player.
    const Value state = player[""];
    for (std::size_t i = 0; i < state.names.size(); ++i) {
        const std::string& section = state.names[i];
        if (section == notesSection || isHeldBack(section)) continue;
        for (const std::string& field : state.items[i].names)
            if (!isHeldBack(section + "." + field)) player[section][field].send();
    }
}

static void tellTime(Player& player) { player["system.sys"] = {{"time", player.now()}}; }

static void login(Player& player) {
    tellTime(player);
    player["derail.list.switch"] = Book::get().switchesWith(player.notes("switches"));
    for (const Rule& rule : Book::get().atLogin) rule(player);
    sendAll(player);
}

void init(Rules& rules) {
    rules.on("guide.login", login);
    rules.on("user.adok", tellTime);  // what has ended by now is told with any reply
}

}  // namespace server::entry
