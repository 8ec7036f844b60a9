// Servants for tokens, the vote for the fairest, and the gift for binding a phone.
#include "server/rules/activity.h"

namespace server::activityGifts {

using namespace activity;

// ---- servants

namespace {
// `record` is the path of the section that gets the offer, and `token` what the servants cost,
// except where tokenOf names another.
struct Exchange {
    Id id, type;
    const char* record;
    Id token;
    std::vector<Id> servants;
};
}  // namespace

// The id decides between 10, 15 and 20: servant 48 costs 10, 46 costs 15 and 47 costs 20.
static Id priceOf(Id servant) { return 10 + servant % 3 * 5; }
// In event 272 the odd servants 53 and 55 cost item 137, while 52 and 54 cost the event's own
// token.
static Id tokenOf(const Exchange& event, Id servant) { return event.id == 272 && servant % 2 == 1 ? 137 : event.token; }

static void tellServants(Player& player, const Exchange& event) {
    List rows;
    for (const Id servant : event.servants)
        rows.push_back(Value{{"id", servant}, {"need", priceOf(servant)}, {"itemid", tokenOf(event, servant)}}.loose());
    player[event.record].tell({{"cfg", {{"info", player.info(event.id)}, {"rwd", rows}}}});

    // Noted in the round of the event, so further visits bring no more. The gift is the event's
    // own token, also in 272, where some servants cost the other one.
    const Spot hasTokens = player.round(event.id)["hasTokens"];  // his first visit brings some
    if (!hasTokens) player.give({{event.token, 24}});
    hasTokens = 1;
}

static void invite(Player& player, const Exchange& event) {
    const Id servant = player.arg("id");
    // The id comes from the request; without this check he could name a servant whom the event
    // doesn't offer.
    if (std::ranges::count(event.servants, servant) == 0) refuse("没有这位门客");
    // Checked before the payment, so a repeated request costs nothing.
    if (const Spot owned = player["hero.heroList"].row(servant)) return owned.send();  // he has missed the first answer
    player.pay(tokenOf(event, servant), priceOf(servant));
    player.grant({{.id = servant, .kind = reward::servant}});
}

static void addExchange(Rules& rules, const Exchange& event) {
    rules.activity({.id = event.id, .type = event.type});
    rules.on(actionOf(event.id, "Info"), [event](Player& player) { tellServants(player, event); });
    rules.on(actionOf(event.id, "Rwd"), [event](Player& player) { invite(player, event); });
}

// ---- the vote

static constexpr Id beautyVote = 340, phoneGift = 344, ticket = 373;

/// Others vote all day long, too.
static void countVotes(Player& player) {
    const Id hours = hoursOfOthers(player, beautyVote);
    // Each candidate gets a roll of her own, meant for a whole day and cut down to the hours
    // passed: a roll of 120 over 2 hours adds 10 votes.
    for (const Spot& tally : player["jrtphuodong.jrlist"].rows()) tally["count"] += player.roll(40, 180) * hours / 24;
}

static void tellVote(Player& player) {
    const std::vector<Id> candidates{2, 5, 9, 11, 14, 18};
    const Spot section = player["jrtphuodong"];
    if (!section["jrlist"]) {
        // Each tally starts at the candidate's own id, from 2 to 18, so they differ from the
        // beginning.
        for (const Id wife : candidates) section["jrlist"].append({{"id", wife}, {"count", wife}});
        // Added to the count, not set, so tickets that he already has are kept.
        section["jiarentoupiao.ticket_num"] += 12;
    }
    // Comes after the list is set up: hoursOfOthers moves its mark, and without rows the votes of
    // those hours would be lost.
    countVotes(player);
    section["jiarentoupiao.cfg"] = {
        {"info", player.info(beautyVote)}, {"heroId", candidates}, {"set", {{"itemId", ticket}}}};
}

static void vote(Player& player) {
    const Spot section = player["jrtphuodong"], tickets = section["jiarentoupiao.ticket_num"];
    const Spot tally = section["jrlist"].row(player.arg("id"));
    const Id count = player.arg("num");
    refuseAfterEnd(player, beautyVote);
    // One refusal covers an unknown candidate, a count below 1 and too few tickets, all before a
    // ticket is taken.
    if (!tally || count < 1 || count > tickets) refuse("艾草环不足");
    tickets.take(count);
    tally.update({{"count", tally["count"] + count}, {"time", player.now()}});
    List gifts{{{"id", 93}, {"count", count}}};
    // Every three tickets of one vote bring an extra thing: 7 tickets give seven of 93 and two of
    // 106. With fewer than three the row is left out, as its count would be 0.
    if (count >= 3) gifts.push_back({{"id", 106}, {"count", count / 3}, {"tip", 1}});
    player.grant(Value(gifts));
    section["win"].tell(gifts);
}

// ---- the phone. No message is sent, so any code will do once one has been asked for.

static void bindPhone(Player& player) {
    if (!player.notes("activityGifts.hasCode")) refuse("请先获取验证码");
    player["dxhuodong.user.state"] = 1;
    // Once bound, the dot shows that the gift is waiting; if he has it already, the dot goes out.
    setNews(player, phoneGift, !player["dxhuodong.user.lq"]);
}

static void claimPhoneGift(Player& player) {
    const Spot user = player["dxhuodong.user"];
    if (!user["state"]) refuse("请先绑定手机");
    // A repeated claim gets the state again and no second gift.
    if (user["lq"]) return user.send();
    user["lq"] = 1;
    // The gift is read from the section, where hd344Info has put it.
    player.grant(player["dxhuodong.rwd"]);
    setNews(player, phoneGift, false);
}

void init(Rules& rules) {
    addExchange(rules, {270, 5, "jchuodong.jianchen", 130, {46, 47, 48, 45}});
    addExchange(rules, {271, 6, "jghuodong.jinguo", 129, {43, 29, 30, 31, 32}});
    addExchange(rules, {272, 12, "njhuodong.nvjiang", 138, {52, 53, 54, 55}});
    addExchange(rules, {273, 47, "wzljhuodong.wuzilj", 139, {42, 44, 49, 56, 57}});

    rules.activity({.id = beautyVote, .type = 35});
    // Tickets thus have one count: what is granted as item 373 lands where `vote` takes it from.
    rules.counts(1, ticket, "jrtphuodong.jiarentoupiao.ticket_num");
    rules.on("huodong.hd340Info", tellVote);
    rules.on("huodong.hd340Ticket", vote);
    // Only the tallies are emptied; tellVote sets them up again at the next visit and adds the 12
    // tickets of the new round.
    rules.hear("anew.340", [](Player& player, Id) { player["jrtphuodong.jrlist"] = List{}; });

    rules.activity({.id = phoneGift, .type = 42, .isForNewcomers = true});
    rules.on("huodong.hd344Info", [](Player& player) {
        player["dxhuodong.rwd"] = Items{{gold, 200}, {71, 3}, {72, 3}, {73, 3}, {77, 2}, {121, 5}}.value();
    });
    rules.on("huodong.hd344send", [](Player& player) {
        const Spot wait = player["dxhuodong.cd"];
        player.notes("activityGifts.hasCode") = 1;
        // While the countdown runs it is sent again as it is, so asking repeatedly doesn't
        // lengthen the wait.
        if (wait.left() > 0) wait.send();
        else wait.start(minute - 1, "dxhuodong");
    });
    rules.on("huodong.hd344Validate", bindPhone);
    rules.on("huodong.hd344GetRwd", claimPhoneGift);
}

}  // namespace server::activityGifts
