// Its state is only told, never kept: a client that hears of it at the login asks for more at once.
#include "server/rules/activity.h"
#include "server/rules/charge.h"

namespace server::anniversary {

static constexpr Id event = 427, costumePrice = 600, costume = 1211;
// Days needed for the boxes of the first list; the second list needs twice as many. Boxes are
// numbered from 1, hence the `box - 1` below.
static constexpr Id boxDays[] = {1, 2, 3, 5, 7, 10, 14};

static Spot notes(Player& player, const std::string& what) { return player.notes("anniversary." + what); }
// List 2 and box 3 give "box23". The keys stay distinct as long as a list has fewer than ten
// boxes. The result is the stored place itself, so `openBox` can also write to it.
static Spot isOpened(Player& player, Id list, Id box) { return notes(player, "box" + toText(10 * list + box)); }
// `box` must be within 1 and the number of boxes, as it is used as an index. Box 7 of list 2 needs
// 14 * 2 = 28 days.
static bool isReached(Player& player, Id list, Id box) { return boxDays[box - 1] * list <= notes(player, "days"); }
// Box 3 of list 2 holds 300 gold and three of each other item; only the gold doubles with the
// list.
static Items contentOf(Id list, Id box) {
    return {{gold, 50 * box * list}, {71, box}, {76, box}, {93, box}, {121, box}};
}

// Worked out afresh from all the notes, so call it after every change to the days, the total, the
// boxes or the costume.
static void showNews(Player& player) {
    bool waits = notes(player, "total") >= costumePrice && !notes(player, "hasCostume");
    for (Id box = 1; box <= std::ssize(boxDays); ++box)
        for (const Id list : {1, 2}) waits = waits || (isReached(player, list, box) && !isOpened(player, list, box));
    activity::setNews(player, event, waits);
}

/// The treasure is an event of its own. Its page stays while that shows its results, and names the day before.
static void tellPages(Player& player) {
    constexpr Id treasure = 2, itsEvent = 422;
    List pages;
    for (Id id = 1; id <= 5; ++id) {
        // Only page 2 takes its times from the other event, and its end from `showTime` instead of
        // `eTime`.
        const Spot entry = player.activity(id == treasure ? itsEvent : event);
        pages.push_back({{"id", id},
                         {"type", id == 1 ? 0 : 1},
                         {"sTime", toText(Id(entry["sTime"]))},
                         {"eTime", toText(Id(entry[id == treasure ? "showTime" : "eTime"]))}});
    }
    player["anniversary.info"].tell(pages);
}

// Numbers go out as text here, apart from the state and the contents.
static List boxesOf(Player& player, Id list) {
    List boxes;
    for (Id box = 1; box <= std::ssize(boxDays); ++box)
        boxes.push_back({{"id", toText(box)},
                         {"need", toText(boxDays[box - 1] * list)},
                         {"type", prizeState(isReached(player, list, box), bool(isOpened(player, list, box)))},
                         {"items", contentOf(list, box).value()}});
    return boxes;
}

static void tellBoxes(Player& player) {
    player["oldPlayerBack.cfg"].tell({{"rwd", boxesOf(player, 1)}, {"lastrwd", boxesOf(player, 2)}, {"day", 36}});
}

static void openBox(Player& player) {
    const Id list = player.arg("type") == 2 ? 2 : 1, box = player.arg("id");
    // The range is tested before `isReached`, which would otherwise read outside `boxDays` for an
    // id from the request.
    if (box < 1 || box > std::ssize(boxDays) || !isReached(player, list, box)) refuse("登录天数不足");
    // Asking again for an open box grants nothing, but is answered with the present state like the
    // first time.
    if (!isOpened(player, list, box)) player.grant(contentOf(list, box));
    isOpened(player, list, box) = 1;
    showNews(player);
    tellBoxes(player);
}

static void tellCostume(Player& player) {
    player["anniversary.leiji"].tell(
        {{"total", Id(notes(player, "total"))}, {"money", costumePrice}, {"rwd", Id(notes(player, "hasCostume"))}});
}

// As with the boxes, the note decides whether anything is granted, so a repeated request can't
// bring a second costume.
static void claimCostume(Player& player) {
    if (notes(player, "total") < costumePrice) refuse("充值不足");
    if (!notes(player, "hasCostume")) player.grant(costume, 1);
    notes(player, "hasCostume") = 1;
    showNews(player);
    tellCostume(player);
}

// `what` is "days" or "total". Nothing grows after the end, but what was reached can still be
// claimed.
static void count(Player& player, const char* what, Id more) {
    if (activity::hasEnded(player, event)) return;
    notes(player, what) += more;
    showNews(player);
}

// Everything earned and not fetched is sent first, since the notes that prove it are removed
// afterwards.
static void beginAnew(Player& player, Id) {
    for (const Id list : {1, 2})
        for (Id box = 1; box <= std::ssize(boxDays); ++box)
            if (isReached(player, list, box) && !isOpened(player, list, box))
                activity::sendOn(player, contentOf(list, box));
    const bool hasEarned = notes(player, "total") >= costumePrice;
    if (hasEarned && !notes(player, "hasCostume")) activity::sendOn(player, {{costume}});
    // This has to be known before the notes go. It covers both the costume claimed and the one
    // just sent, and is written back below, so a later round doesn't grant it again.
    const Id hasCostume = notes(player, "hasCostume") || hasEarned;  // it stays his
    player.notes("anniversary").remove();
    notes(player, "hasCostume") = hasCostume;
}

void init(Rules& rules) {
    // That makes 26 days. The last box needs 28, of which a veteran is given 2 at the start.
    rules.activity({.id = event, .type = 37, .days = 2 * boxDays[std::ssize(boxDays) - 1] - 2});  // for the last box
    // The number in this name must be that of `event`.
    rules.hear("anew.427", beginAnew);
    rules.on("huodong.hd427Info", tellPages);
    rules.on("huodong.hd428Info", tellBoxes);
    rules.on("huodong.hd428Rwd", openBox);
    rules.on("huodong.hd429Info", tellCostume);
    rules.on("huodong.hd429Rwd", claimCostume);
    rules.hear(charge::recharged, [](Player& player, Id bought) { count(player, "total", bought); });
    rules.onNewDay([](Player& player) { count(player, "days", 1); });
    rules.veteran([](Player& player) {
        count(player, "days", 2);
        // Converted to gold, the unit in which purchases arrive and in which `costumePrice` is
        // compared.
        count(player, "total", charge::yuanSoFar * charge::goldForAYuan);
    });
}

}  // namespace server::anniversary
