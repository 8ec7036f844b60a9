// What festivals sell: things for their points, and tools for gold or silver.
#include "conf/conf.h"
#include "conf/item.h"
#include "game/activity/sections.h"
#include "game/player/player.h"
#include "game/shop/shop.h"
#include "gameui/dialog.h"
#include "gameui/icons.h"
#include "gameui/parts/offers.h"
#include "gameui/parts/part.h"
#include "gameui/pictures.h"
#include "sc/events.h"
#include "sc/new_year.h"
#include "sc/wheel.h"
#include "sornmvc/format.h"

namespace game::activity {

// Sells festival goods in two dialogs: one trades points for things, the other takes gold or
// silver for tools. Both are opened with an event id, and read the records of that event on each
// draw, so they show new balances and limits after a purchase. Buying ends in the commands
// exchangeProp and shopBuyProp, which build the request's name from the event, send the row id and
// float the awards from the reply. In the tool shop some rows lead to other screens instead of
// being sold.
static constexpr View<Id> actExchangeView{"game.activity.ActExchangeView"}, actShopView{"game.activity.ActShopView"};
static constexpr View<Id> actNewExchangeView{"game.activity.ActNewExchangeView"};

// ---- for points

static std::int64_t pointsOf(Id event) {
    // Three events keep their points in records of their own, and every other id falls through to
    // festival(event). offersOf splits the events in the same way, so the two must change
    // together.
    if (event == wheel) return sc::zphuodong().total.fenshu;
    if (event == lanterns) return sc::yxhuodong().yuanxiao.leftCons;
    return event == newYear ? sc::newyear().score.score : festival(event).score.score;
}

static std::vector<Offer> offersOf(Id event) {
    const auto& list = event == wheel      ? sc::zphuodong().zhuanpan.cfg.shop.list
                       : event == newYear  ? sc::newyear().exchange.list
                       : event == lanterns ? sc::yxhuodong().yuanxiao.cfg.shop.list
                                           : festival(event).exchange;
    std::vector<Offer> offers;
    // An empty left means no limit, while 0 means sold out. With is_limit 1 and limit 0 the offer
    // has 0 left and is dim; with is_limit 0 it has no number and stays bright.
    for (const auto& row : list)
        offers.push_back({.id = row.id,
                          .thing = rewardOf(row.items),
                          .left = row.is_limit == 1 ? std::optional(row.limit) : std::nullopt,
                          .priceText = lang(event == newYear ? "activity.nyextp" : "feast.jf", row.need),
                          .bright = row.is_limit != 1 || row.limit != 0});
    return offers;
}

namespace {
class ActExchangeView : public Dialog {
public:
    explicit ActExchangeView(Id event)
        : Dialog("activity.exchangeView"),
          offers_(*this, "scrollView",
                  {.offers = [event] { return offersOf(event); },
                   .buy = [event](const Offer& offer) { exchangeProp(event, offer.id); }}) {
        at("title").visible(event != newYear);
        at("imgTitle1").visible(event == newYear);
        // The event is captured by value, since this runs on later draws, after the constructor's
        // parameter is gone.
        const auto showPoints = [this, event] {
            const std::string points = lang(event == newYear ? "activity.nyextp1" : "activity.score");
            at("gBack/scoreText").text(points + "：" + toText(pointsOf(event)));
        };
        draws(showPoints);
    }

private:
    Offers offers_;
};

// ---- tools

class ActShopView : public Dialog {
public:
    explicit ActShopView(Id event);

private:
    static constexpr Id gold = 1, silver = 2;
    // Both are compared with row.id, not with the position in the list, so sorting the rows
    // doesn't matter.
    static constexpr Id firstDear = 3, forBuyers = 4;  // rows

    void fill(const Node& box, const wire::Shopxg& row) const;
    void choose(const wire::Shopxg& row);
    void buy(const wire::Shopxg& row) const;

    const Id event_;
    // Members are initialised in the order of their declaration, so this has to stay below event_,
    // which it reads.
    const bool hasLinks_ = !isNewerFestival(event_);  // some of its tools are to be had elsewhere
    List<wire::Shopxg> list_{*this, "listView1", "activity/actShopItem",
                             [this](const Node& box, const wire::Shopxg& row) { fill(box, row); }};
};
}  // namespace

ActShopView::ActShopView(Id event) : Dialog("activity.actShopView"), event_(event) {
    const auto refill = [this] { showOrEmpty(list_, festival(event_).shop); };
    at("proTips").visible(event == festivals::arborDay || event == festivals::foolsDay);
    on("goldBuy", player::goldBuy);
    list_.on("buy", [this](const wire::Shopxg& row) { choose(row); });
    draws(refill);
    player::followGold(*this, "imgGoldBg/txtGold");
}

/// The power of a tool is the points that it brings.
static std::string pointsOfTool(Id tool) {
    // A tool that is unknown or has no power gets an empty text instead of a promise of 0 points.
    const auto* item = conf().item.find(tool);
    return item && item->power > 0 ? lang("activity.scoretips", item->power) : "";
}

void ActShopView::fill(const Node& box, const wire::Shopxg& row) const {
    const Thing thing = getSomeByKindAndId(row.items.kind, row.items.id);
    // With links, every row shows its effect; in a newer festival rows 1 and 2 do, and from row 3
    // on just the name is left.
    const bool isTool = hasLinks_ || row.id < firstDear, isLink = hasLinks_ && row.is_limit == 0;
    thingIcon(box.at("proImg"), thing);
    const Node name = box.at("name").text(thing.name + (row.max > 0 ? lang("actShopView.storageLimit", row.max) : ""));
    // A name without effect texts moves to the height of the picture. Otherwise it goes back to
    // its laid-out height, as the box may have been moved for another row.
    name.place(name.place().x, isTool ? name.laidOut().place.y : box.at("proImg").place().y);
    box.at("effText").visible(isTool).text(pointsOfTool(row.items.id));
    box.at("eff").visible(isTool).text(thing.explain);
    box.at("mesTip").visible(isLink).text(lang(row.id == forBuyers ? "activity.shoptips2" : "activity.shoptips"));
    box.at("costText").visible(!isLink).at("cashText").text(toText(row.need.count));
    // Whatever isn't gold gets the picture of silver.
    box.at("costText/costImg").image(getResIconUrl(row.need.id == gold ? gold : silver));
    box.at("limTxt").visible(row.is_limit == 1).text(lang("shop.limitBuy", row.limit));
    const Node button = box.at("btn").text(lang(isLink ? "activity.gotoBtn" : "shop.buy"));
    button.as<engine::Button>().bright(row.is_limit != 1 || row.limit > 0);
}

void ActShopView::choose(const wire::Shopxg& row) {
    constexpr Id dailyRecharge = 260, giftPacks = 2;
    // Row 4 of a festival with links leads to the recharge event, and another row with is_limit 0
    // leads to the gift packs. A row such as 1 with is_limit 1 is bought here, as is every row of
    // a newer festival.
    if (!hasLinks_ || (row.id != forBuyers && row.is_limit != 0)) return buy(row);
    if (row.id == forBuyers) openActView(types::recharge, dailyRecharge);
    else shop::actGetShopList(giftPacks);
    // Reached just when another screen takes over; after a purchase the shop stays open.
    close();
}

void ActShopView::buy(const wire::Shopxg& row) const {
    const auto& user = sc::user().user;
    // Gold comes first because a lack of it can be mended at once, by an offer to buy some.
    if (row.need.id == gold && user.cash < row.need.count) return confirm("shop.noCash", player::goldBuy);
    // Silver has to suffice, and a currency that is neither gold nor silver ends here too. A price
    // of 500 silver with 499 in hand gives the tip.
    if (row.need.id != gold && (row.need.id != silver || user.coin < row.need.count))
        return tip(lang("activity.buytips"));
    // Event and row id are copied, not the row or the dialog, since the answer may come when both
    // are gone.
    const auto send = [event = event_, id = row.id] { shopBuyProp(event, id); };
    const auto price = [event = event_, id = row.id] {
        const auto* now = findById(festival(event).shop, id);
        return now ? std::optional(now->need.count) : std::nullopt;
    };
    // The wording names no amount, so the price passed in is left unused.
    const auto ask = [](std::int64_t, const auto& agree) { confirm("activity.surebuy", agree); };
    // Rows 1 and 2 are sent at once, and from id 3 on the player must agree first.
    if (row.id >= firstDear) askAt(price, ask, send);  // which stands in the row
    else send();
}

// Two view names open the same exchange dialog, each through its own command; the event id decides
// how it looks.
void addShops(Package& package) {
    package.view<ActExchangeView>(actExchangeView, openExcView);
    package.view<ActExchangeView>(actNewExchangeView, openNewExcView);
    package.view<ActShopView>(actShopView, openActShopView);
    package.command(exchangeProp, [](Id event, Id row) {
        newCS(actionOf(event, "exchange"), {{"id", row}}).then(floatAwards).send();
    });
    package.command(shopBuyProp, [](Id event, Id row) {
        newCS(actionOf(event, "buy"), {{"id", row}}).then(floatAwards).send();
    });
}

}  // namespace game::activity
