// Three channels in which the strangers talk now and then, and the blacklist.
#include "server/rules/chat.h"
#include "server/rules/rank.h"
#include "server/rules/union.h"

namespace server::chat {

// Keeps chat channels as lists of lines in the player's state and has strangers talk in them. A
// line of theirs follows from its id, so addPage can make up older pages on demand, while
// breakSilence adds new lines after a pause. The handlers build a Channel with its list, texts and
// speaker and hand it to these functions. The time in lastPulled holds back trimming and chatter
// while older lines are being read.
constexpr Id horn = 270, page = 10;

static Spot lastPulled(Player& player) { return player.notes("chat.lastPulled"); }

/// Always the same for an id.
static Value strangersLine(Player& player, const Channel& channel, Id id, Id time) {
    const List texts = player.data(channel.texts).rows();
    // The speaker's number runs from 2 to 10, and nine ids in a row get nine different ones: id 1
    // gives 7, id 2 gives 3.
    return {{"id", id},
            {"type", 1},
            {"time", time},
            {"msg", inTurn(texts, id - 1)},
            {"user", channel.speaker(id * 5 % 9 + 2)}};
}

void addPage(Player& player, const Channel& channel, Id before) {
    const Spot lines = player[channel.lines];
    // The page is dated backwards from the line it ends before, four minutes a line; without that
    // line, from now.
    const Id end = lines.row(before) ? Id(lines.row(before)["time"]) : player.now();
    for (Id id = std::max(lines.firstKept(), before - page); id < before; ++id)
        if (channel.speaker && !lines.row(id))
            lines.append(strangersLine(player, channel, id, end - (before - id) * 4 * minute));
    lines.send();
}

void tellHistory(Player& player, const Channel& channel) {
    lastPulled(player) = player.now();
    addPage(player, channel, std::min(player.arg("id"), player[channel.lines].nextId()));
}

/// Whoever reads the older lines keeps them meanwhile.
static void add(Player& player, const Spot& lines, const Value& line) {
    constexpr Id most = 10 * page;
    // One fewer, as the new line is appended next and makes a hundred.
    if (player.now() - lastPulled(player) > 10 * minute) lines.keepLast(most - 1);
    lines.append(line);
}

void say(Player& player, const Channel& channel) {
    const std::string words = typed(player, "msg", "大人还没说话呢");
    const Spot lines = player[channel.lines];
    add(player, lines,
        {{"id", lines.nextId()}, {"type", 1}, {"time", player.now()}, {"msg", words}, {"user", player.card()}});
}

void breakSilence(Player& player, const Channel& channel, Id seconds) {
    const Spot lines = player[channel.lines];
    // An empty list reads as time 0, which makes the silence far longer than the limits used here.
    const Id newest = lines.row(lines.nextId() - 1)["time"], silence = player.now() - newest, most = page / 2;
    if (!channel.speaker || silence <= seconds) return;
    const bool isNew = newest == 0;  // he reads of what they talk here
    if (isNew) addPage(player, channel, most);
    // After three hours of silence four lines come, dated 90, 60 and 30 minutes ago and now. The
    // divisor is one above the largest count, so the first still falls after the newest old line.
    for (Id later = isNew ? 0 : std::min(silence / hour, most); later >= 0; --later)  // also while he was away
        add(player, lines, strangersLine(player, channel, lines.nextId(), player.now() - later * silence / (most + 1)));
}

// ---- the three of the chat window

static Channel ofServer() { return {"chat.sev", "chat.sev", rank::neighbour}; }
static Channel ofAll() { return {"chat.kuafu", "chat.kuafu", rank::foreigner}; }

static Channel ofUnion(Player& player) {
    const List others = union_::comrades(player);
    if (others.empty()) return {"chat.club", "chat.club"};
    // The list is captured by value since the channel outlives this function; the player is
    // captured by reference, so he must outlive the channel. The remainder fits the number to the
    // list, which isn't empty here.
    return {"chat.club", "chat.club", [&player, others](Id number) {
                return rank::cardOf(player, others[number % std::ssize(others)].whole("id"));
            }};
}

static void chatter(Player& player, Id seconds) {
    breakSilence(player, ofServer(), seconds);
    breakSilence(player, ofUnion(player), 2 * seconds);
    breakSilence(player, ofAll(), 3 * seconds);
}

static void block(Player& player) {
    const Id uid = player.arg("buid");
    const Spot blocked = player["chat.blacklist"];
    if (uid == player.user()["uid"]) refuse("不能屏蔽自己");
    if (!blocked.find("id", uid)) blocked.append(rank::cardOf(player, uid));
    blocked.send();
}

static void release(Player& player) {
    player["chat.blacklist"].removeIf([&](const Spot& entry) { return entry["id"] == player.arg("buid"); });
}

void init(Rules& rules) {
    rules.on("chat.sev", [](Player& player) { say(player, ofServer()); });
    rules.on("chat.club", [](Player& player) {
        if (!player["club.memberInfo.cid"]) refuse("大人还没有加入帮会");
        say(player, ofUnion(player));
    });
    rules.on("chat.kuafu", [](Player& player) {
        say(player, ofAll());
        player.pay(horn, 1);
    });
    rules.on("chat.sevhistory", [](Player& player) { tellHistory(player, ofServer()); });
    rules.on("chat.clubhistory", [](Player& player) { tellHistory(player, ofUnion(player)); });
    rules.on("chat.kuafuhistory", [](Player& player) { tellHistory(player, ofAll()); });
    rules.hear("anything", [](Player& player, Id) {
        if (lastPulled(player) != player.now()) chatter(player, 2 * minute);  // older lines come alone
    });
    rules.hear("user.adok", [](Player& player, Id) {  // without a label the open window asks
        if (player.text("label").empty()) chatter(player, 14);
    });
    rules.on("chat.addblacklist", block);
    rules.on("chat.subblacklist", release);

    rules.newcomer([](Player& player) {
        for (const Channel& channel : {ofServer(), ofAll()}) addPage(player, channel, 3 * page + 4);
    });
    rules.veteran([](Player& player) { player.give({{horn, 5}}); });
    // Has to run once the union has its members: without comrades the channel has no speaker and
    // addPage adds nothing.
    rules.veteran(
        [](Player& player) {
            player["chat.club"] = List{};
            addPage(player, ofUnion(player), 2 * page + 1);
        },
        Rules::late, "union");
}

}  // namespace server::chat
