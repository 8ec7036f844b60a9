// The in-laws: a visit a day, and letters that they answer.
#include "server/rules/children.h"
#include "server/rules/rank.h"

namespace server::friend_ {

constexpr Id page = 6;  // messages

static Spot relatives(Player& player) { return player["friends.qjlist"]; }

static Spot askedRelative(Player& player) {
    const Spot relative = relatives(player).find("uid", player.arg("fuid"));
    if (!relative) refuse("此人不是大人的亲家");
    return relative;
}

/// Later marriages are counted at the wedding.
static void addRelative(Player& player, Id uid, Id goodwill) {
    // `tip` marks a relative without goodwill as new, until `visit` clears it.
    const Id weddings = child::weddingsWith(player, uid);
    relatives(player).append(
        rank::cardOf(player, uid).with({{"num", goodwill}, {"num2", weddings}, {"tip", Id(goodwill == 0)}}));
}

/// A marriage with another family makes it a new relative.
static void tellRelatives(Player& player) {
    Id power = 0;
    for (const Spot& one : player["son.sonList"].rows()) {
        // Just married children count towards the power. Several may have married into the same
        // family, so a family is looked up before it is added, and has one row.
        if (one["state"] != Id{child::State::huen}) continue;
        power += totalOf(one["ep"]);
        const Id family = one["spouse.fuid"];
        if (family != 0 && !relatives(player).find("uid", family)) addRelative(player, family, 0);
    }
    player["friends.sonshili.num"] = power;
    relatives(player).send();
    player["friends.sonshili"].send();
}

// A `fuid` of 0 visits all relatives at once. Those already visited today, marked by `num3`, are
// skipped, and the request is refused just when nobody was left to visit.
static void visit(Player& player) {
    const Id only = player.arg("fuid") == 0 ? 0 : Id(askedRelative(player)["uid"]);
    bool isFirst = false;
    for (const Spot& relative : relatives(player).rows()) {
        if ((only != 0 && relative["uid"] != only) || relative["num3"]) continue;
        relative.update({{"num", relative["num"] + 1}, {"num3", 1}, {"tip", 0}});
        isFirst = true;
    }
    if (!isFirst) refuse("今日已经登门拜访过了");
    relatives(player).send();
}

// ---- letters

static Spot talkWith(Player& player, Id uid) { return player["friends.fllist"].row(uid); }
static Spot askedTalk(Player& player) { return talkWith(player, askedRelative(player)["uid"]); }

/// What the two have written before this message, by turns and an hour apart.
static void addPage(Player& player, Id uid, Id before) {
    const List texts = player.data("friend.letters").rows();
    const Spot messages = talkWith(player, uid)["sllist"], next = messages.row(before);
    const Id until = next ? Id(next["time"]) : player.now();
    for (Id id = std::max(messages.firstKept(), before - page); id < before; ++id)
        if (!messages.row(id))
            messages.append({{"id", id},
                             {"uid", id % 2 == 1 ? uid : Id(player.user()["uid"])},
                             {"time", until - (before - id) * hour},
                             {"msg", inTurn(texts, id - 1)}});
}

static void add(Player& player, const Spot& talk, Id sender, const Value& text) {
    const Spot messages = talk["sllist"];
    messages.append({{"id", messages.nextId()}, {"uid", sender}, {"time", player.now()}, {"msg", text}});
    // Keeps the newest 120 messages, twenty pages.
    messages.keepLast(20 * page);
}

static void markRead(Player& player, Id uid) {
    const Spot unread = player["friends.sltip"];
    if (unread.find("fuid", uid)) unread.removeIf([uid](const Spot& row) { return row["fuid"] == uid; });
}

// The relative's answer is written when the player reads, not when he writes: if the last message
// is not the relative's own, an answer is added first. Reading again adds nothing, as the last
// message is then his.
static void read(Player& player) {
    const Id uid = player.arg("fuid");
    const Spot talk = askedTalk(player), messages = talk["sllist"];
    if (!talk) talk = {{"id", uid}, {"sllist", List()}};
    // `last` is 0 in a talk without messages, which therefore gets no answer.
    if (const Id last = messages.nextId() - 1; last > 0 && messages.row(last)["uid"] != uid) {
        const List answers = player.data("friend.answers").rows();  // by turns, so that nobody repeats himself
        // A letter and its answer raise `last` by two, so halving it moves on by one answer each
        // time. With five answers, message 16 gets number 16 / 2 % 5 = 3, counted from 0.
        add(player, talk, uid, answers[last / 2 % std::ssize(answers)]);
    }
    markRead(player, uid);
    player["friends.fllist"].send();
}

static void write(Player& player) {
    add(player, askedTalk(player), player.user()["uid"], typed(player, "msg", "信里一个字也没有"));
    player["friends.fllist"].send();
}

/// Each morning another one has something to tell.
static void sendNews(Player& player) {
    const auto all = relatives(player).rows();
    if (all.empty()) return;
    // The number of the day picks the writer, so the relatives take turns in the order of the
    // list. The check for an empty list above also keeps this from dividing by zero.
    const Id morning = player.today() / day, writer = all[morning % std::ssize(all)]["uid"];
    add(player, talkWith(player, writer), writer, inTurn(player.data("friend.news").rows(), morning));
    // Removes an older unread mark of the same writer, so that he has one row in `sltip` however
    // many mornings go unread.
    markRead(player, writer);
    player["friends.sltip"].append({{"fuid", writer}});
}

static void addInLaws(Player& player) {
    // Goodwill falls from 150 for the first to 0 for the sixth, who thus appears as a new
    // relative.
    for (Id number = 1; number <= 6; ++number) addRelative(player, stranger(number).whole("uid"), 180 - 30 * number);
    const Id writer = stranger(2).whole("uid");
    // Adds messages 10 to 15. The last is odd and so the relative's, which fits the unread mark
    // set below and keeps `read` from answering at once.
    addPage(player, writer, 2 * page + 4);
    addPage(player, stranger(1).whole("uid"), 4);
    player["friends.sltip"].append({{"fuid", writer}});
}

void init(Rules& rules) {
    rules.on("friends.qjlist", tellRelatives);
    rules.on("friends.qjvisit", visit);
    rules.on("friends.ffchat", read);
    rules.on("friends.frchat", read);
    rules.on("friends.fschat", write);
    rules.on("friends.fssub", [](Player& player) {
        // `askedTalk` refuses anyone who is not a relative, so nothing is removed for a wrong
        // `fuid`. The unread mark goes along with the talk.
        askedTalk(player).remove();
        markRead(player, player.arg("fuid"));
        player["friends.fllist"].send();
    });
    rules.on("friends.fhistory", [](Player& player) {
        // The number comes from the request. Without the cap a large one would make `addPage`
        // invent messages after the newest.
        addPage(player, player.arg("fuid"), std::min(player.arg("id"), askedTalk(player)["sllist"].nextId()));
        player["friends.fllist"].send();
    });
    rules.onNewDay([](Player& player) {
        for (const Spot& relative : relatives(player).rows()) relative["num3"] = 0;
        sendNews(player);
    });
    rules.veteran(addInLaws, Rules::late);
}

}  // namespace server::friend_
