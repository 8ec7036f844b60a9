// From the icon of an event to its screen.
#include "game/activity/sections.h"
#include "game/player/player.h"
#include "game/story/story.h"
#include "gameui/keys.h"
#include "wire/request.h"

namespace game::activity {

namespace {
// Holds the ways in that the events register from their init. A second registration under the same
// key replaces the first.
struct Dispatch : Proxy {
    // Fills the id's place in the key when a way in serves a whole type, so one map holds both
    // kinds.
    static constexpr Id anyId = -1;
    std::map<Id, std::function<void()>> atOnce;                      // by type
    std::map<std::pair<Id, Id>, std::function<void(Id)>> afterInfo;  // by type and id
};
}  // namespace

void onInfo(Id type, Id id, std::function<void(Id)> open) { proxy<Dispatch>().afterInfo[{type, id}] = std::move(open); }
void onInfo(Id type, std::function<void(Id)> open) { onInfo(type, Dispatch::anyId, std::move(open)); }
void onOpen(Id type, std::function<void()> open) { proxy<Dispatch>().atOnce[type] = std::move(open); }

static void openScreen(Id type, Id id) {
    const auto& rows = proxy<Dispatch>().afterInfo;
    // The function gets the real id even when it was found under anyId, so one function can serve
    // several events.
    for (const Id key : {id, Dispatch::anyId})
        if (const auto row = rows.find({type, key}); row != rows.end()) return row->second(id);
    const std::string view = "game.activity.ActPopView" + toText(type);
    // A type with neither an entry nor a view of that name opens nothing.
    if (session().views.knows(view)) show(view, {toText(id)});
}

static void askInfo(Id id, Id type) {
    std::vector<Id> asked;
    // Recharge events are asked for together, in one request for all that are open. Only this
    // branch can leave the list empty and lead to the tip.
    if (type != types::recharge) asked.push_back(id);
    else
        for (const auto& event : proxy<ActivityProxy>().openActivities(type)) asked.push_back(event.id);
    if (asked.empty()) return tip(lang("activity.opentips"));

    auto request = newCS();
    for (const Id event : asked) {
        const std::string action = actionOf(event, "Info");
        request.set(cs::isDeclared(action) ? action : "huodong");  // some events fetch their state once they are open
    }
    const auto open = [id, type] {
        // An opener may decide to show nothing. The home page is hidden only if the number of
        // screens has grown, say from 1 to 2.
        const auto before = session().shown().size();
        openScreen(type, id);
        if (type == types::bossFestival && session().shown().size() > before) player::hideHomePage();
    };
    request.then(open).send();
}

static void claim(Id event, Id row) {
    const auto tell = [] {
        proxy<ActivityProxy>().claimed();
        story::check();
        floatAwards();
    };
    // Row 0 sends no id at all. The signal, the story check and the floating awards wait for the
    // reply.
    newCS(actionOf(event, "Rwd"), row == 0 ? cs::Fields() : cs::Fields{{"id", row}}).then(tell).send();
}

void addDispatch(Package& package) {
    package.command(openActView, [](Id type, Id id) {
        const auto& rows = proxy<Dispatch>().atOnce;
        // A way in without a request goes first. Otherwise getActInfo takes over, and it expects
        // the id before the type.
        if (const auto row = rows.find(type); row != rows.end()) row->second();
        else getActInfo(id, type);
    });
    package.command(getActInfo, askInfo);
    package.command(getActRwd, claim);
}

}  // namespace game::activity
