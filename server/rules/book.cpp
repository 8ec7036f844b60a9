// The academy: a study takes a minute and a half.
#include "conf/school.h"
#include "server/rules/home.h"
#include "server/rules/nationalDay.h"
#include "server/rules/prizes.h"
#include "server/rules/servant.h"

namespace server::book {

// Seats servants at the desks of school.list and pays out their experience once the study time has
// run. A desk row holds the servant in hid, 0 when it is free, and a timer in cd. seat fills both,
// isOver reads both, and collect pays and then empties the desk for the next one. The single and
// the collective requests share these three, and school.base.desk sets how many desks may be used.
constexpr Id term = 90, mostDesks = 10;

static bool isSeated(Player& player, Id servant) { return bool(player["school.list"].find("hid", servant)); }

static void seat(Player& player, Id number, Id servant) {
    const Spot desk = player["school.list"].row(number);
    if (number < 1 || number > player["school.base.desk"]) refuse("还没有这张书案");
    if (desk["hid"]) refuse("这张书案已经有人了");
    servant::servantOf(player, servant);
    if (isSeated(player, servant)) refuse("该门客已经在读书了");
    desk["hid"] = servant;
    desk["cd"].start(term, "school");
    player.did("book.seated");
}

// A free desk has no running time either, so the servant is checked too.
static bool isOver(const Spot& desk) { return desk["hid"] && desk["cd"].left() == 0; }

static void collect(Player& player, const Spot& desk) {
    const Id gain = withStick(player, nationalDay::learning, home::withStudy(player, 100));
    // The servant's id is read here and must be used before the desk is emptied below. At a gain
    // of 100 he gets 200 book and 100 skill experience.
    player.grant({{desk["hid"], 2 * gain, reward::bookExperience}, {desk["hid"], gain, reward::skillExperience}});
    player.grant(prizes::findAt(player, "书院", 20));
    desk.update({{"hid", 0}, {"cd", {{"next", 0}}}});
}

static void collectAll(Player& player) {
    const auto desks = player["school.list"].rows();
    if (std::ranges::none_of(desks, isOver)) refuse("还没有人读完");
    for (const Spot& desk : desks)
        if (isOver(desk)) collect(player, desk);
}

/// Those of the study set first, then whoever is at home and can still learn, then the others.
static void seatAll(Player& player) {
    std::vector<Id> waiting;
    // saveSet keeps the ids as text, so they are parsed into the new element.
    for (const Spot& entry : player["school.record"].rows()) fromText(entry["hid"].text(), waiting.emplace_back());
    for (const bool learns : {true, false})
        for (const Spot& servant : player["hero.heroList"].rows())
            if (servant::canLearn(servant) == learns) waiting.push_back(servant["id"]);
    // Checked afresh for each desk, so a servant seated a moment ago or listed twice isn't taken
    // again, nor one of the set who has since left or been banished.
    const auto isFree = [&player](Id id) {
        const Spot servant = player["hero.heroList"].row(id);
        return servant && !servant["banish"] && !isSeated(player, id);
    };
    bool hasSeated = false;
    for (Id number = 1; number <= player["school.base.desk"]; ++number) {
        const auto next = std::ranges::find_if(waiting, isFree);
        if (player["school.list"].row(number)["hid"] || next == waiting.end()) continue;
        seat(player, number, *next);
        hasSeated = true;
    }
    if (!hasSeated) refuse("再没有谁可以入座了");
}

static void saveSet(Player& player) {
    List set;
    for (const Value& entry : player.request["hids"].rows()) set.push_back({{"hid", toText(entry.whole("hid"))}});
    if (std::ssize(set) > player["school.base.desk"]) refuse("书案不够这么多人坐");
    player["school.record"] = set;
}

static void buyDesk(Player& player) {
    // A place in the state, not a copy: the price is read at the present count, and the row below
    // is the new desk's. With 3 desks, school[3] is paid and desk 4 added.
    const Spot desks = player["school.base.desk"];
    if (desks >= mostDesks) refuse("书院里再也摆不下了");
    player.pay(gold, conf().school[desks].cash);
    desks += 1;
    player["school.list"].row(desks)["hid"] = 0;
}

void init(Rules& rules) {
    rules.on("school.start", [](Player& player) { seat(player, player.arg("id"), player.arg("hid")); });
    rules.on("school.over", [](Player& player) {
        const Spot desk = player["school.list"].row(player.arg("id"));
        if (!isOver(desk)) refuse("这一卷还没有读完");
        collect(player, desk);
    });
    rules.on("school.allover", collectAll);
    rules.on("school.allstart", seatAll);
    rules.on("school.setinfo", [](Player& player) { player["school.record"].send(); });
    rules.on("school.set", saveSet);
    rules.on("school.buydesk", buyDesk);
}

}  // namespace server::book
