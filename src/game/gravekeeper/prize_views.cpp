// What the tomb raid pays, who leads it, and what it sells.
#include "conf/reward_kinds.h"
#include "game/activity/activity.h"
#include "game/bag/bag.h"
#include "game/gravekeeper/gravekeeper_views.h"
#include "game/player/player.h"
#include "gameui/parts/countdown.h"
#include "gameui/parts/event_rows.h"
#include "gameui/parts/event_shop.h"
#include "gameui/parts/prize_screen.h"
#include "gameui/parts/thing_info_view.h"
#include "gameui/pictures.h"
#include "gameui/rankings.h"
#include "sornmvc/format.h"
#include "sornmvc/latest.h"

namespace game::gravekeeper {

/// A resource has no details.
void tellsInTombLook(const Node& icon, const Reward& reward) {
    // The reward is copied into the handler, because a tap can come long after the caller's
    // reference is gone. Resources get the handler too, but touchable(false) keeps taps from it.
    icon.at("btn").onTap([reward] { bag::thingInfoNew(thingOf(reward)); }).touchable(reward.kind != reward::resource);
}

namespace {

struct ThingInfoNewView : ThingInfoView {
    explicit ThingInfoNewView(const Thing& thing) : ThingInfoView(thing, "gravekeeper.propDetailNewBox") {
        // The f matters: 90 / 115 between integers would be 0, while this gives about 0.78.
        at("iconBox").scale(90.0f / 115);
    }
};

// ---- tiers

std::vector<RankTier> killTiers() {
    constexpr Id tombScore = 53;
    std::vector<RankTier> tiers;
    // Pointers rather than copies, so that the comparison below can tell by address which of the
    // two lists a row came from.
    for (const auto* drops : {&sc::tomb().drop, &sc::tomb().bxdrop})
        for (const wire::TombDrop& drop : latest(*drops, &wire::TombDrop::npc)) {
            // nameOf gives an empty name for an npc without a row in tombBoss, and such a tier is
            // left out at the end of the loop body.
            RankTier tier{.name = nameOf(drop.npc)};
            for (const auto& [items] : drop.kill) tier.member.push_back(rewardOf(items));
            // Only rows of drop set their score as the leader's prize; tiers from bxdrop keep the
            // default one.
            if (drops == &sc::tomb().drop) tier.leader = {{reward::resource, tombScore, drop.score}};
            if (!tier.name.empty()) tiers.push_back(std::move(tier));
        }
    return tiers;
}

PrizeTab prizeTab(Id ranking, std::function<std::vector<RankTier>()> tiers, std::string row = TierListSpec().row) {
    // The rank is looked up at each call, so it isn't frozen when the tab is built. Anything but
    // unionRank counts as personal.
    const auto myRank = [ranking] {
        return ranking == unionRank ? placeOrUnranked(sc::tomb().myclubRid.rid, "grave.unionrank")
                                    : placeOrUnranked(sc::tomb().myScore.myScorerank, "grave.myrank");
    };
    return {
        .tiers = {.tiers = std::move(tiers),
                  .row = std::move(row),
                  .title = TierTitle::words,
                  .grid = {.perLine = 5, .cell = {124, 128}, .glows = true, .scale = 0.9f, .more = tellsInTombLook}},
        .myRank = myRank,
        .ranking = [ranking] { showRankView(ranking); }};
}

std::optional<std::int64_t> endOfEvent() {
    const auto& event = activity::entryOf(eventId);
    // An entry with id 0 stands for no event, and then there is no end to count down to.
    return event.id != 0 ? std::optional(event.cd.next) : std::nullopt;
}

// Three tabs on one screen: personal tiers, union tiers and the prizes for kills. The third
// borrows personalRank for the player's place and for the ranking it opens, and replaces the
// default row layout with its own.
struct GraverewardView : PrizeScreen {
    GraverewardView()
        : PrizeScreen({.layout = "gravekeeper.graveRewardView",
                       .tabs = {prizeTab(personalRank, [] { return rankTiers(sc::tomb().rwd.my); }),
                                prizeTab(unionRank, [] { return rankTiers(sc::tomb().rwd.club); }),
                                prizeTab(personalRank, killTiers, "gravekeeper/graveRewardItem3")}}) {
        countDown(at("timeBg/time"), {.end = endOfEvent, .key = "rebel.activity_time", .over = ""});
    }
};

// ---- rankings

RankTab rankingOf(bool ofUnions) {
    const auto rows = [ofUnions] { return ofUnions ? rankRows(sc::tomb().clublist) : rankRows(sc::tomb().scoreRank); };
    const auto own = [ofUnions] {
        // The place is passed on unchanged, while name and value get a label in front. These are
        // plain concatenations, so any gap between them must come from the texts.
        const OwnLine line = ofUnions ? ownLine(sc::tomb().myclubRid) : ownLine(sc::tomb().myScore);
        return OwnLine{lang(ofUnions ? "grave.unionname" : "grave.name") + line.name, line.place,
                       lang("grave.hdscore") + line.value};
    };
    return {.list = {.rows = rows, .medalPicture = getGraveRankImg},
            .own = own,
            .heads = {lang(ofUnions ? "grave.unionname1" : "grave.name1")}};
}

// The type picks the single list and exactly one of the two titles; any value other than unionRank
// shows the personal ranking.
struct GraverankView : RankScreen<Dialog> {
    explicit GraverankView(Id type)
        : RankScreen({.layout = "gravekeeper.graveRankView", .tabs = {rankingOf(type == unionRank)}}) {
        at("title").visible(type != unionRank);
        at("unionTitle").visible(type == unionRank);
    }
};

// ---- the shop

std::vector<Offer> offersOf(const std::vector<wire::TombShopInfo>& rows, bool isForGold) {
    std::vector<Offer> offers;
    // With is_limit 1 and limit 3 an offer has 3 left and is on; at limit 0 it is off. With any
    // other is_limit, left stays empty and the offer is on even at limit 0.
    for (const auto& row : rows)
        offers.push_back({.id = row.id,
                          .thing = rewardOf(row.items),
                          .price = row.need.count,
                          .left = row.is_limit == 1 ? std::optional(row.limit) : std::nullopt,
                          .priceText = isForGold ? "" : lang("grave.score", row.need.count),
                          .leftText = lang("grave.limit", row.limit),
                          .coin = isForGold ? getResIconUrl(bag::gold) : "",
                          .on = row.is_limit != 1 || row.limit > 0});
    return offers;
}

EventShopSpec tombShop() {
    const auto details = [](const Node& box, const Offer& offer) {
        tellsInTombLook(box.find("propIcon/icon"), offer.thing);
    };
    const auto offerGold = [](const Offer&) { popup(lang("shop.noCash"), sureOrCancel(player::goldBuy)); };
    // The halves differ in what pays: mall takes the gold in the bag, exchange takes hd_score, the
    // same number that points displays. Offers and purses are functions, so each call reads the
    // state as it is then. A purchase passes on just the row's id, not the price.
    return {.layout = "gravekeeper.graveShopView",
            .shop = {.offers = [] { return offersOf(sc::tomb().shop.mall, true); },
                     .cell = "common/offerRow",
                     .purse = [](const Offer&) { return bag::owned(bag::gold); },
                     .tooLittle = offerGold,
                     .buy = [](const Offer& offer) { requestBuyShop(offer.id); },
                     .more = details},
            .exchange = {.offers = [] { return offersOf(sc::tomb().shop.exchange, false); },
                         .purse = [](const Offer&) { return sc::tomb().info.hd_score; },
                         .tooLittle = [](const Offer&) { tip(lang("grave.gotoget")); },
                         .buy = [](const Offer& offer) { requestExchangeShop(offer.id); },
                         .more = details},
            .points = [] { return lang("grave.myscore", sc::tomb().info.hd_score); }};
}

struct GraveshopView : EventShop {
    GraveshopView() : EventShop(tombShop()) {
        on("goldBuy", player::goldBuy);
        player::followGold(*this, "box1/goldBox/txtGold");
    }
};

}  // namespace

void addPrizeViews(Package& package) {
    package.view<ThingInfoNewView>(thingInfoNewView);
    package.view<GraverewardView>(graverewardView, showRewardView);
    package.view<GraverankView>(graverankView, showRankView);
    package.view<GraveshopView>(graveshopView, showShopView);
}

}  // namespace game::gravekeeper
