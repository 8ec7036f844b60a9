// What the rebel hunt pays, who leads it, and what it sells.
#include "conf/conf.h"
#include "conf/rebel.h"
#include "conf/reward_kinds.h"
#include "game/activity/activity.h"
#include "game/bag/bag.h"
#include "game/player/player.h"
#include "game/rebel/rebel_views.h"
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
    // The one resource whose icon reacts to a touch. All other resources lose their touch here,
    // while rewards of another kind return early and keep what the grid gave them.
    constexpr Id allowance = 51;
    if (reward.kind != reward::resource) return;
    const Node button = icon.at("btn").touchable(reward.id == allowance);
    if (reward.id == allowance) button.image(lang("rebel.icon"));
    // The score gets its own picture but remains untouchable, since its id 47 is not the
    // allowance.
    if (reward.id == score) button.image("assetsRes/res/package/extra/47.png");
}

// Wraps a source of tiers for a tab. The default row is taken from a fresh TierListSpec, so
// callers without a row of their own follow the common one. The source stays a function, so ranks
// and rewards are read when the list is drawn.
TierListSpec tiersOf(std::function<std::vector<RankTier>()> tiers, std::string row = TierListSpec().row) {
    TierListSpec spec{.tiers = std::move(tiers), .row = std::move(row), .title = TierTitle::numerals};
    spec.grid.more = tellsOfAllowance;
    return spec;
}

// Makes one tier per row of the boss table, in table order. The list get_prob goes to the members'
// side; the single reward get is wrapped into a list of one for the leader's side.
std::vector<RankTier> killTiers() {
    std::vector<RankTier> tiers;
    for (const auto& row : conf().rebelBoss.rows())
        tiers.push_back({.member = rewards(row.get_prob), .leader = rewards({row.get}), .name = row.name});
    return tiers;
}

// A place of 0 or less means unranked. Place 12 gives the rank text with 12, place 0 the text for
// no rank.
std::string placeText(Id place) { return place > 0 ? lang("activity.myrank", place) : lang("rebel.no_rank"); }

// Describes three tabs: the player's rank, the union's rank and the rewards for kills. The last
// has neither an own rank nor a ranking to open, so those fields stay unset.
PrizeScreenSpec rebelPrizes() {
    // The lambdas below outlive this function. That works because state is a reference to the
    // server state, which they capture, and not a local copy; making it a plain auto would leave
    // them dangling.
    const auto& state = sc::peacekingdom();
    return {.layout = "rebel.rankReward",
            .tabs = {{.tiers = tiersOf([&] { return rankTiers(state.rwd.my); }),
                      .myRank = [&] { return placeText(state.myScore.myScorerank); },
                      .ranking = showPersonRankView},
                     {.tiers = tiersOf([&] { return rankTiers(state.rwd.club); }),
                      .myRank = [&] { return placeText(state.myclubRid.rid); },
                      .ranking = showUnionRankView},
                     {.tiers = tiersOf(killTiers, "rebel/itemListReward2")}}};
}

struct RebelRankReward : PrizeScreen {
    RebelRankReward() : PrizeScreen(rebelPrizes()) {
        // The end is read from the activity entry through a function, so a changed eTime is picked
        // up. The label sent at the end has the number of eventId written into it, so a change of
        // eventId has to be carried over here.
        countDown(at("timeBg/time"), {.end = [] { return activity::entryOf(eventId).eTime; },
                                      .key = "rebel.activity_time",
                                      .over = lang("rebel.activity_time", lang("activity.end")),
                                      .atEnd = [] { time::adok("rebel_activity_338"); }});
    }
};

// ---- rankings

OwnLine unknownLine() { return {"-", "-", "-"}; }

// Sets up the ranking of players. It reads the same scoreRank as the list in the camp, while the
// player's own line comes from myScore.
RankScreenSpec playersRanking() {
    auto& rebels = proxy<RebelProxy>();
    // Before the server has sent the score, the name, place and value are dashes; real zeros would
    // look like a result. The words around name and value are added in both cases.
    const auto own = [&rebels] {
        const OwnLine line = rebels.hasMyScore ? ownLine(sc::peacekingdom().myScore) : unknownLine();
        return OwnLine{lang("boss.name1") + line.name, line.place, lang("rebel.score", line.value)};
    };
    return {
        .layout = "rebel.rankView",
        .tabs = {{.list = {.rows = [] { return rankRows(sc::peacekingdom().scoreRank); }}, .own = own, .request = [] {
                      csGetRank(personalRank);
                  }}}};
}

// Sets up the ranking of unions in the same layout as that of the players, but with its own flag,
// list and request type, and with a column heading of its own.
RankScreenSpec unionsRanking() {
    auto& rebels = proxy<RebelProxy>();
    // Depends on hasMyClubRank, not hasMyScore: the two answers arrive separately, and one may be
    // there without the other.
    const auto own = [&rebels] {
        const OwnLine line = rebels.hasMyClubRank ? ownLine(sc::peacekingdom().myclubRid) : unknownLine();
        return OwnLine{lang("rebel.union", line.name), line.place, lang("rebel.score", line.value)};
    };
    return {.layout = "rebel.rankView",
            .tabs = {{.list = {.rows = [] { return rankRows(sc::peacekingdom().clublist); }},
                      .own = own,
                      .request = [] { csGetRank(unionRank); },
                      .heads = {lang("rebel.rank_title")}}}};
}

struct PersonRankView : RankScreen<Screen> {
    PersonRankView() : RankScreen(playersRanking()) {}
};

struct UnionRankView : RankScreen<Screen> {
    // The layout is shared with the players' ranking, so the picture of the heading has to be
    // exchanged after the base has built the screen.
    UnionRankView() : RankScreen(unionsRanking()) { at("heading").image("assetsRes/res/rebel/2.png"); }
};

// ---- the shop

template <class Row> Offer limited(Offer offer, const Row& row, const std::vector<wire::TptgShopList>& taken) {
    // Set before the early return, because the buy callbacks send this id for unlimited offers
    // too.
    offer.id = row.id;
    // An unlimited row leaves left unset, which differs from 0: nothing is then written about a
    // rest, and the offer is not switched off.
    if (!row.is_limit) return offer;
    const auto* count = findById(taken, row.id);
    // The server's list holds what was taken already, and a row missing from it counts as 0. With
    // a limit of 5 and 2 taken, 3 are left and the offer is on; with 5 taken, 0 are left and it is
    // off.
    offer.left = row.limit - (count ? count->num : 0);
    offer.leftText = lang("rebel.limit_gold", *offer.left);
    offer.on = *offer.left > 0;
    return offer;
}

// Joins the shop table with the counts of what the player has bought. The result is built anew at
// each call, so a purchase shows in the rest as soon as the counts have changed.
std::vector<Offer> forGold() {
    std::vector<Offer> offers;
    for (const auto& row : conf().rebelShop.rows()) {
        // A row without pay costs 0; without this check, front() on an empty list would be
        // undefined behaviour. Of several payments the first alone sets the price.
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

// The counterpart of forGold for points. The limits must be compared with shop.exchange and not
// shop.shop, because the two tables number their rows independently of each other.
std::vector<Offer> forPoints() {
    std::vector<Offer> offers;
    for (const auto& row : conf().rebelChargeItems.rows()) {
        // The kind is not given, so the reward keeps the default kind of its type.
        const Offer offer{.thing = {.id = row.good.id, .count = row.good.count},
                          .price = row.need_gx,
                          .priceText = lang("rebel.points") + toText(row.need_gx),
                          .buttonText = lang("rebel.charge")};
        offers.push_back(limited(offer, row, sc::peacekingdom().shop.exchange));
    }
    return offers;
}

// Binds both halves of the shop to their purse and their command: gold from the bag with
// csBuyItem, hd_score with csChargePoints. The purses are functions, so each check uses the
// present amount. The points shown come from the same hd_score that the check uses, so the two
// cannot differ.
EventShopSpec rebelShop() {
    return {.layout = "rebel.shopView",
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
            .points = [] { return toText(sc::peacekingdom().info.hd_score); }};
}

struct RebelShopView : EventShop {
    RebelShopView() : EventShop(rebelShop()) {
        on("goldBuy", player::goldBuy);
        // Keeps the gold in the box up to date while the shop is open, since purchases here and
        // the goldBuy button change it.
        player::followGold(*this, "box1/goldBox/txtGold", toText);
    }
};

}  // namespace

void addPrizeViews(Package& package) {
    package.view<RebelRankReward>(rebelRankReward, showRankRewardView);
    package.view<PersonRankView>(personRankView, showPersonRankView);
    package.view<UnionRankView>(unionRankView, showUnionRankView);
    package.view<RebelShopView>(rebelShopView, showShopView);
}

}  // namespace game::rebel
