/*
 * Gives out the sign-in reward, the gift for a first payment, the daily gold of cards and the VIP
 * packs, and decides when a miracle doubles a gain. Gifts, cards and packs share one path: a
 * payment makes a row claimable, and take lets it be claimed once. A new day counts the sign-in,
 * renews the miracles and works out afresh how long each card still runs. Packs with somebody whom
 * the player already has are settled by post, before he can pay for them.
 */
#include "server/rules/welfare.h"
#include "conf/qiandao.h"
#include "conf/vip.h"
#include "server/rules/charge.h"

namespace server::welfare {

enum State : Id { notBought, claimable, claimed };

/// False when he has it already, and has missed the answer.
static bool take(const Spot& gift, const char* whyNot) {
    // The state is read before it is overwritten, so a repeated claim returns false and its caller
    // grants nothing.
    const Id state = gift["type"];
    if (state == notBought) refuse(whyNot);
    gift["type"] = Id(claimed);
    return state != claimed;
}

static void signIn(Player& player) {
    const Spot today = player["fuli.qiandao"];
    if (today["qiandao"]) return today.send();
    today["qiandao"] = 1;
    // The count of days starts at 1 and the rows at 0. It moves on only after a day with a
    // sign-in: signed on day 3, tomorrow is 4; missed, it stays 3.
    player.grant(inTurn(conf().qiandaoReward.rows(), today["days"] - 1).rwd);
}

static void claimFirstGift(Player& player) {
    if (take(player["fuli.fchofuli"], "首次充值后才能领取")) player.grant(conf().shouchongReward[1].rwd);
}

static void claimCard(Player& player) {
    const Id card = player.arg("id");
    if (take(player["fuli.mooncard"].row(card), "还没有这张卡")) player.grant(gold, card == 1 ? 100 : 200);
}

static void claimPack(Player& player) {
    const auto* pack = conf().vipReward.find(player.arg("id"));
    if (!pack) refuse("没有这个礼包");
    if (!take(player["fuli.vipfuli"].row(pack->id), "VIP等级不足")) return;
    player.pay(gold, pack->cost);
    player.grant(pack->rwd);
}

static void openGifts(Player& player, Id) {
    const auto open = [](const Spot& gift) {
        // Only an untouched gift is opened. One that has been claimed stays so, however often he
        // pays.
        if (!gift["type"]) gift["type"] = Id(claimable);
    };
    open(player["fuli.fchofuli"]);
    for (const auto& pack : conf().vipReward.rows())
        if (pack.id <= Id(player.user()["vip"])) open(player["fuli.vipfuli"].row(pack.id));
}

/// Nobody pays for a servant or a wife whom he has. The rest of such a pack is free.
static void withdrawPacks(Player& player) {
    const auto isAtHome = [&](const Item& one) { return player.hasAtHome(one); };
    for (const Spot& offer : player["fuli.vipfuli"].rows()) {
        Items rest = conf().vipReward[offer["id"]].rwd;
        // The copy in rest loses whoever is at home. If nobody was removed, the pack stays on
        // offer with its price.
        if (offer["type"] != Id(claimable) || std::erase_if(rest, isAtHome) == 0) continue;
        // Without this the same pack would be posted again at the next deed, as this runs after
        // each one and at login.
        offer["type"] = Id(claimed);
        player.post("贵人礼包", "礼包中的贵人早已在大人府上。其余礼物分文不取，随信奉上。", rest);
    }
}

static Spot purchaseOf(Player& player, Id card) { return player.notes("welfare.cards").row(card); }

static void extendCard(Player& player, Id id) {
    const Spot card = player["fuli.mooncard"].row(id);
    // A renewal adds to what is left: 5 days and 30 more make 35, counted from today. A card
    // already claimed today stays claimed, since only a type of 0 is changed.
    card["days"] += id == 1 ? 30 : 365;
    if (!card["type"]) card["type"] = Id(claimable);
    purchaseOf(player, id).update({{"days", card["days"]}, {"since", player.today()}});
}

/// Counted from the purchase: a clock that was wrong for a day takes no card away, and gives none.
static Id daysLeft(Player& player, const Spot& card) {
    const Spot purchase = purchaseOf(player, card["id"]);
    // A card without a noted purchase starts from the days it shows, as of the last noted day.
    if (!purchase) purchase.update({{"days", card["days"]}, {"since", player.notes("day")}});
    const Id today = player.today(), since = purchase["since"], other = purchase["other"];
    // Say the purchase was on day 10 and today is 8. Then since becomes 8 and other keeps 10. If
    // the next day is 11, the 10 was right and comes back; if it is 9, the 8 stays and other is
    // cleared.
    if (since > today) purchase.update({{"since", today}, {"other", since}});  // the next day tells which one was wrong
    else purchase.update({{"since", other != 0 && other <= today ? other : since}, {"other", 0}});
    return std::max<Id>(0, purchase["days"] - daysBetween(purchase["since"], today));
}

Id factor(Player& player, Miracle miracle) {
    constexpr Id every = 5;
    const Spot times = player["fuli.shenji"].row(miracle)["times"];
    // Each call counts as an occasion, so callers must ask once per gain. The count runs on over
    // days, and a fifth occasion beyond the day's limit is lost, not kept for later.
    if ((player.notes("welfare.occasions").row(miracle)["count"] += 1) % every != 0) return 1;
    if (times >= vipOf(player).shenji) return 1;
    times += 1;
    player["fuli.win.shenji"].append({{"id", Id(miracle)}});
    return 2;
}

static void beginDay(Player& player) {
    const Spot today = player["fuli.qiandao"];
    today.update({{"days", today["days"] + today["qiandao"]}, {"qiandao", 0}});
    for (const Spot& miracle : player["fuli.shenji"].rows()) miracle["times"] = 0;
    for (const Spot& card : player["fuli.mooncard"].rows()) {
        const Id days = daysLeft(player, card);
        // Yesterday's claim is forgotten while days remain. At 0 the card falls back to notBought
        // and take refuses it.
        card.update({{"days", days}, {"type", Id(days > 0 ? claimable : notBought)}});
    }
}

void init(Rules& rules) {
    rules.on("fuli.qiandao", signIn);
    rules.on("fuli.fcho", claimFirstGift);
    rules.on("fuli.mooncard", claimCard);
    rules.on("fuli.vip", claimPack);
    rules.hear(charge::recharged, openGifts);
    rules.hear(charge::cardBought, extendCard);
    rules.onLogin(withdrawPacks);
    rules.hear("anything", [](Player& player, Id) { withdrawPacks(player); });
    rules.onNewDay(beginDay);
}

}  // namespace server::welfare
