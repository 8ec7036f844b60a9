// What the rebel hunt pays, who leads it, and what it sells.
#include "conf/conf.h"
#include "game/activity/activity.h"
#include "game/bag/bag.h"
#include "game/player/player.h"
#include "game/rebel/views.h"
#include "game/time/time.h"
#include "gameui/parts/countdown.h"
#include "gameui/parts/event_rows.h"
#include "gameui/parts/event_shop.h"
#include "gameui/parts/prize_screen.h"

namespace game::rebel {

namespace {

// ---- tiers

/// Resources are no items and have no details, but for the gold that a union may spend.
void tellsOfAllowance(const Node& icon, const Reward& reward) {
    constexpr Id allowance = 51;
    if (reward.kind != resource) return;
    icon.at("btn").touchable(reward.id == allowance);
    if (reward.id != allowance) return;
    const Thing thing{0, lang("rebel.name"), lang("rebel.explain"), lang("rebel.icon"), lang("rebel.source")};
    icon.at("btn").image(thing.icon).onTap([thing] { thingInfoView.show(thing); });
}

TierListSpec tiersOf(std::function<std::vector<RankTier>()> tiers, std::string row = TierListSpec().row) {
    TierListSpec spec{.tiers = std::move(tiers), .row = std::move(row), .title = TierTitle::numerals};
    spec.grid.more = tellsOfAllowance;
    return spec;
}

std::vector<RankTier> killTiers() {
    std::vector<RankTier> tiers;
    for (const auto& row : conf().rebelBoss.rows())
        tiers.push_back({.member = rewards(row.get_prob), .leader = rewards({row.get}), .name = row.name});
    return tiers;
}

std::string placeText(Id place) { return place > 0 ? lang("activity.myrank", place) : lang("rebel.no_rank"); }

struct RebelRankReward : PrizeScreen {
    RebelRankReward()
        : PrizeScreen({.layout = "rebel.rankReward",
                       .tabs = {{.tiers = tiersOf([] { return rankTiers(sc::peacekingdom().rwd.my); }),
                                 .myRank = [] { return placeText(sc::peacekingdom().myScore.myScorerank); },
                                 .ranking = [] { personRankView.show(); }},
                                {.tiers = tiersOf([] { return rankTiers(sc::peacekingdom().rwd.club); }),
                                 .myRank = [] { return placeText(sc::peacekingdom().myclubRid.rid); },
                                 .ranking = [] { unionRankView.show(); }},
                                {.tiers = tiersOf(killTiers, "rebel/itemListReward2")}}}) {
        Countdown(*this, "timeBg/time",
                  {.end = fixedEnd(activity::entryOf(eventId).eTime),
                   .key = "rebel.activity_time",
                   .over = lang("rebel.activity_time", lang("activity.end")),
                   .atEnd = [] { time::adok("rebel_activity_338"); }});
    }
};

// ---- rankings

OwnLine ownLineOf(Id type) {
    const auto& rebels = proxy<RebelProxy>();
    OwnLine line{"-", "-", "-"};
    if (type == personalRank && rebels.hasMyScore) line = ownLine(sc::peacekingdom().myScore);
    if (type == unionRank && rebels.hasMyClubRank) line = ownLine(sc::peacekingdom().myclubRid);
    return {type == unionRank ? lang("rebel.union", line.name) : lang("boss.name1") + line.name, line.place,
            lang("rebel.score", line.value)};
}

template <Id Type> struct RankView : RankScreen<Screen> {
    static constexpr bool ofUnions = Type == unionRank;

    RankView()
        : RankScreen(
              {.layout = "rebel.rankView",
               .tabs = {{.list = {.rows = rows},
                         .own = [] { return ownLineOf(Type); },
                         .request = [] { csGetRank(Type); },
                         .heads = ofUnions ? Texts{lang("rebel.rank_title")} : Texts()}},
               .refillOn = {ofUnions ? &proxy<RebelProxy>().updateUnionRank : &proxy<RebelProxy>().updatePersonRank}}) {
        at("heading").image(ArtPaths{"rebel/*.png"}(ofUnions ? 2 : 3));
    }

    static std::vector<RankRow> rows() {
        return ofUnions ? rankRows(sc::peacekingdom().clublist) : rankRows(sc::peacekingdom().scoreRank);
    }
};

// ---- the shop

template <class Row> Offer limited(Offer offer, const Row& row, const std::vector<wire::TptgShopList>& taken) {
    offer.id = row.id;
    if (!row.is_limit) return offer;
    const auto* count = findById(taken, row.id);
    offer.left = row.limit - (count ? count->num : 0);
    offer.leftText = lang("rebel.limit_gold", *offer.left);
    offer.on = *offer.left > 0;
    return offer;
}

std::vector<Offer> forGold() {
    std::vector<Offer> offers;
    for (const auto& row : conf().rebelShop.rows()) {
        const std::int64_t price = row.pay.empty() ? 0 : row.pay.front().count;
        const Offer offer{.thing = rewardOf(row.get),
                          .price = price,
                          .priceText = lang("rebel.price") + toText(price),
                          .buttonText = lang("rebel.buy_title"),
                          .coin = getResIconUrl(bag::gold)};
        offers.push_back(limited(offer, row, sc::peacekingdom().shop.shop));
    }
    return offers;
}

std::vector<Offer> forPoints() {
    std::vector<Offer> offers;
    for (const auto& row : conf().rebelChargeItems.rows()) {
        const Offer offer{.thing = {.id = row.good.id, .count = row.good.count},
                          .price = row.need_gx,
                          .priceText = lang("rebel.points") + toText(row.need_gx),
                          .buttonText = lang("rebel.charge")};
        offers.push_back(limited(offer, row, sc::peacekingdom().shop.exchange));
    }
    return offers;
}

struct RebelShopView : EventShop {
    RebelShopView()
        : EventShop({.layout = "rebel.shopView",
                     .shop = {.offers = forGold,
                              .cell = "common/offerRow",
                              .purse = [](const Offer&) { return bag::owned(bag::gold); },
                              .tooLittle = [](const Offer&) { tip(lang("activity.nonetips")); },
                              .buy = [](const Offer& offer) { csBuyItem(offer.id); }},
                     .exchange = {.offers = forPoints,
                                  .cell = "common/offerRow",
                                  .purse = [](const Offer&) { return sc::peacekingdom().info.hd_score; },
                                  .tooLittle = [](const Offer&) { tip(lang("rebel.points_no_enough")); },
                                  .buy = [](const Offer& offer) { csChargePoints(offer.id); }},
                     .gold = [] { return toText(bag::owned(bag::gold)); },
                     .points = [] { return toText(sc::peacekingdom().info.hd_score); },
                     .refillOn = {&proxy<RebelProxy>().updateShop, &proxy<RebelProxy>().updateState,
                                  &proxy<player::PlayerProxy>().upUser}}) {
        on("goldBuy", player::goldBuy);
    }
};

}  // namespace

void addPrizeViews(Package& package) {
    package.view<RebelRankReward>(rebelRankReward);
    package.view<RankView<personalRank>>(personRankView);
    package.view<RankView<unionRank>>(unionRankView);
    package.view<RebelShopView>(rebelShopView);
}

}  // namespace game::rebel
