// Three channels in which the strangers talk now and then, and the blacklist.
#include "server/rules/rank.h"

namespace server::chat {

constexpr Id horn = 270, page = 10;

static Spot linesOf(Player& player, const std::string& channel) { return player["chat." + channel]; }

/// Always the same for an id.
static Value strangersLine(Player& player, const std::string& channel, Id id, Id time) {
    const List texts = player.data("chat." + channel).rows();
    const Id any = id * 5 % 9 + 1, number = channel == "club" ? 2 * any + 1 : any;  // the odd ones are in his union
    return {{"id", id},
            {"type", 1},
            {"time", time},
            {"msg", texts[(id - 1) % texts.size()]},
            {"user", channel == "kuafu" ? rank::foreigner(number) : rank::neighbour(number)}};
}

/// The page that ends before this line.
static void addPage(Player& player, const std::string& channel, Id before) {
    const Spot lines = linesOf(player, channel);
    const Id end = lines.row(before) ? Id(lines.row(before)["time"]) : player.now();
    for (Id id = std::max<Id>(1, before - page); id < before; ++id)
        if (!lines.row(id)) lines.append(strangersLine(player, channel, id, end - (before - id) * 4 * minute));
    lines.send();
}

static bool isInUnion(Player& player) { return player["club.memberInfo.cid"] > 0; }

static void say(Player& player, const std::string& channel) {
    if (player.text("msg").empty()) refuse("大人还没说话呢");
    if (channel == "club" && !isInUnion(player)) refuse("大人还没有加入帮会");
    if (channel == "kuafu") player.pay(horn, 1);
    const Spot lines = linesOf(player, channel);
    lines.append({{"id", lines.nextId()},
                  {"type", 1},
                  {"time", player.now()},
                  {"msg", player.text("msg")},
                  {"user", player.card()}});
}

/// While the window is open, somebody breaks the silence of each channel.
static void chatter(Player& player, Id) {
    if (!player.text("label").empty()) return;
    for (Id silence = 0; const std::string channel : {"sev", "club", "kuafu"}) {
        silence += 14;
        const Spot lines = linesOf(player, channel);
        const Id id = lines.nextId();
        if ((channel != "club" || isInUnion(player)) && lines.row(id - 1)["time"] + silence < player.now())
            lines.append(strangersLine(player, channel, id, player.now()));
    }
}

static void block(Player& player) {
    const Id uid = player.arg("buid");
    const Spot blocked = player["chat.blacklist"];
    if (uid == player.user()["uid"]) refuse("不能屏蔽自己");
    if (!blocked.find("id", uid)) blocked.append(rank::cardOf(player, uid));
    blocked.send();
}

static void release(Player& player) {
    const Spot blocked = player["chat.blacklist"];
    blocked.removeIf([&](const Spot& entry) { return entry["id"] == player.arg("buid"); });
    blocked.send();
}

void init(Rules& rules) {
    for (const std::string channel : {"sev", "club", "kuafu"}) {
        rules.on("chat." + channel, [channel](Player& player) { say(player, channel); });
        rules.on("chat." + channel + "history", [channel](Player& player) {
            addPage(player, channel, std::min(player.arg("id"), linesOf(player, channel).nextId()));
        });
    }
    rules.hear("user.adok", chatter);
    rules.on("chat.addblacklist", block);
    rules.on("chat.subblacklist", release);

    rules.newcomer([](Player& player) {
        for (const char* channel : {"sev", "kuafu"}) addPage(player, channel, 3 * page + 4);
    });
    rules.veteran([](Player& player) {
        addPage(player, "club", 2 * page + 1);
        player.give({{horn, 5}});
    });
}

}  // namespace server::chat
