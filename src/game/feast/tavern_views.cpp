// The tavern and what is done at its counter: holding a banquet, finding one, spending points.
#include "conf/boite.h"
#include "conf/conf.h"
#include "conf/feast.h"
#include "engine/action.h"
#include "game/bag/bag.h"
#include "game/feast/feast_views.h"
#include "game/player/player.h"
#include "gameui/effects.h"
#include "gameui/icons.h"
#include "gameui/parts/countdown.h"
#include "gameui/pictures.h"
#include "gameui/some.h"
#include "gameui/switches.h"
#include "sornmvc/config.h"
#include "sornmvc/format.h"
#include "sornmvc/latest.h"

namespace game::feast {

// The star is the place of the argument: a discount of 7 gives extra/extra_zhe7.png.
constexpr ArtPaths getDiscountImageUrl{"extra/extra_zhe*.png"};  // discount badge

// ---- the tavern

static void popInAndOut(const Node& welcome, double delay) {
    using namespace engine;
    // One round is 0.2 s to grow, 2 + delay on show, 0.1 s to shrink and 1 + delay hidden. That is
    // 3.3 s for a delay of 0 and 3.36 s for 0.03, so the two welcomes slowly drift out of step
    // instead of popping together.
    welcome.scale(0).run(forever(inTurn({ease(Curve::backIn, scaleTo(0.2, 1)), wait(2 + delay),
                                         ease(Curve::backOut, scaleTo(0.1, 0)), wait(1 + delay)})));
}

// The rows of the list are made once, here, while showStatus is handed to draws and may run again.
// What it shows must therefore be read afresh from the proxy and sc, as it does.
FeastView::FeastView() : Screen("feast.feastView") {
    auto& tavern = proxy<FeastProxy>();
    on("rankEvent", rank);
    on("exchangeEvent", showExchangeView);
    on("mesEvent", showMesView);
    on("findEvent", showFindView);
    on("holdEvent", [&tavern] {
        // A feastType of 0 means that the player holds no banquet, so the button offers to hold
        // one. With any other type it leads to his own banquet, which goes by his uid. showStatus
        // words the button by the same test, and the two must agree.
        if (tavern.feastType == 0) showHoldView();
        else goto_(sc::user().user.uid);
    });

    at("rankButton").visible(config().appHide != "1");
    at("attendance").visible(!isRevised());
    for (const char* name : {"exchangeButton", "mesButton", "holdImg"}) repeatUpAndDown(at(name));
    for (const auto& [welcome, delay] : {std::pair("welImg1", 0.0), {"welImg3", 0.03}})
        popInAndOut(at("holdingNode").at(welcome), delay);
    draws([this] { showStatus(); });
    showBanquets();
}

// The count of visits is written only where the constructor has left its node visible, so both
// lines depend on isRevised in the same way.
void FeastView::showStatus() const {
    const bool isHolding = proxy<FeastProxy>().feastType != 0;
    at("holdingNode").visible(isHolding);
    at("offPanel").visible(isHolding);
    at("holdImg/text").text(lang(isHolding ? "feast.tiptxt" : "feast.nohold"));
    at("holdButton").text(lang(isHolding ? "feast.toOwn" : "feast.holdOne"));
    const auto& visits = sc::jiulou().jlfy;
    if (!isRevised()) at("attendance/cntText").text(outOf(visits.fynum, visits.fymax));
}

// Cards are appended and none is removed, so a second call on the same list would show the
// banquets twice. That is why this is not among the draws.
void FeastView::showBanquets() const {
    const auto cards = at("scrollView").as<engine::List>();
    const auto banquets = latest(proxy<FeastProxy>().feastList, &wire::SjyInfo::uid);
    for (const auto& banquet : some(banquets)) {
        const char* card = banquet.type == officialFeast ? "feast/item/officialItem" : "feast/item/familyItem";
        const Node button = cards.append(loadBox(card)).at("btn");
        // The uid is copied into the handler, since the list of banquets is local and gone by the
        // time of a tap.
        button.onTap([host = banquet.uid] { goto_(host); }).at("nameText").text(banquet.name);
    }
    showEmpty(cards, banquets.empty());
}

// ---- holding a banquet

static void showCosts(const Node& side, const auto& kind) {
    // The layout has two places, item1 and item2. Further things in pay are not shown, and with
    // fewer than two the loop ends early and leaves the other place as it was laid out.
    constexpr std::size_t slots = 2;
    side.at("goldText").text(toText(kind.cost));
    for (std::size_t i = 0; i < std::min(slots, kind.pay.size()); ++i) {
        const auto& need = kind.pay[i];
        const std::int64_t owned = bag::owned(need.id);
        const Node slot = side.at("item" + toText(i + 1));
        thingIcon(slot.at("place"), getSomeByKindAndId(1, need.id));
        // Owning 3 of 5 is written in coral, and 5 of 5 in jade: having just enough counts as
        // enough.
        slot.at("cntText").text("(" + outOf(owned, need.count) + ")").colour(owned >= need.count ? "jade" : "coral");
    }
}

// Both buttons only send a request with the kind of banquet. The dialog stays until closeHoldView
// is raised, so a tap by itself does not close it.
HoldView::HoldView() : Dialog("feast.holdView") {
    auto& tavern = proxy<FeastProxy>();
    on("homeEvent", [] { holdFeast(homeFeast); });
    on("officeEvent", [] { holdFeast(officialFeast); });
    on("checkBox", [](const ControlEvent& box) { setIsOpen(box.checked); });
    listen(tavern.closeHoldView, [] { holdView.hide(); });

    // The box starts from the value in the proxy, and a change goes out through setIsOpen, not
    // into the proxy from here.
    at("isOpen").as<CheckBox>().checked(tavern.isOpen);
    player::followGold(*this, "cashText", toText);
    draws([this] {
        at("isOpen").visible(isSwitchedOn("jyOpen"));
        for (const Id kind : {homeFeast, officialFeast}) {
            const Node side = at(kind == homeFeast ? "home" : "office");
            // The two tables are read in separate calls, and showCosts takes its row as auto, so
            // the rows need no common type, merely a cost and a pay with id and count.
            if (isRevised()) showCosts(side, conf().feastNew[kind]);
            else showCosts(side, conf().feast[kind]);
        }
    });
}

// ---- finding one

static void search(const std::string& host) {
    // The last result goes before the new request does. Otherwise showFound would still find it
    // and show the former host as the answer to the new search.
    proxy<FeastProxy>().fuser.reset();
    find(host);
}

// The answer tells the search part whether there is a result to show. With an empty fuser nothing
// is written, so the texts of an earlier result stay in the nodes and false must keep them from
// being shown.
static bool showFound(const Node& result) {
    const auto& found = proxy<FeastProxy>().fuser;
    if (!found) return false;
    result.at("line1").text(found->fname);
    result.at("line2").text(found->yhname);
    result.at("line3").text(lang("feast.seats", outOf(found->xiwei, found->maxXiWei)));
    return true;
}

// This is read from the proxy anew at each call, so after another search the countdown follows the
// new banquet. Between search and answer there is no end to give.
static std::optional<std::int64_t> endOfFound() {
    const auto& found = proxy<FeastProxy>().fuser;
    return found ? std::optional(found->ltime.next) : std::nullopt;
}

// The part does the typing and the buttons, and these functions give it its content: search sends
// the request, upFindUser reports the answer, and showFound then fills the first three lines.
FindView::FindView()
    : Dialog("feast.findView"),
      find_(*this, "find",
            {.placeholder = lang("find.textfield"),
             .hides = true,
             .goesByInput = true,
             .find = search,
             .go = gotoTyped,
             .found = showFound}) {
    listen(proxy<FeastProxy>().upFindUser, [this] {
        // The fourth line belongs to the countdown alone; showFound leaves it untouched.
        find_.refill();
        countDown(at("find/result/line4"), {.end = endOfFound, .key = "feast.timeLeft", .over = ""});
    });
    listen(proxy<FeastProxy>().closeFindView, [] { findView.hide(); });
}

// ---- the points shop

static std::vector<Offer> offers() {
    // Bought goods stay in the list, but no longer bright. The id is that of the offer and not of
    // the thing, and exchangeProp and showBadges both rely on it.
    std::vector<Offer> offers;
    for (const Good& good : FeastProxy::shopInfo().goods)
        offers.push_back({.id = good.id,
                          .thing = good.item,
                          .price = good.price,
                          .priceText = lang("feast.jf", good.price),
                          .bright = !good.isBought});
    return offers;
}

static void showBadges(const Node& box, const Offer& offer) {
    // The shop is kept in a local because good points into its goods and must not outlive them.
    const Shop shop = FeastProxy::shopInfo();
    const Good* good = findById(shop.goods, offer.id);
    // Discounts from 5 to 9 have a badge, both ends included; 4 or 10 hides it, as does an offer
    // that is no longer in the shop.
    const Node discount = box.find("discountImg").visible(good && good->discount >= 5 && good->discount <= 9);
    // A visible badge implies that good is not null, so this test also guards the access.
    if (discount.visible()) discount.image(getDiscountImageUrl(good->discount));
    if (isRevised() || !offer.bright) setCount(box.find("propIcon/icon"), "");
}

static OffersSpec shopSpec() {
    OffersSpec spec{.offers = offers,
                    .cell = "feast/item/propsItem",
                    .tooLittle = [](const Offer&) { tip(lang("rebel.points_no_enough")); },
                    .buy = [](const Offer& offer) { exchangeProp(offer.id); },
                    .more = showBadges};
    // Without this the purse of the spec keeps its default. It reads the score at each call, so
    // points spent a moment ago are taken into account.
    if (isRevised()) spec.purse = [](const Offer&) { return FeastProxy::shopInfo().score; };
    return spec;
}

ExchangeView::ExchangeView() : Dialog(ofThisTavern("feast.exchangeView")), goods_(*this, "scrollView", shopSpec()) {
    draws([this] { showScore(); });
    // All below concerns the refreshing of the shop: its button, the count of refreshes and the
    // time until the next. In revised mode none of it is bound, so the nodes it names are not
    // looked up either.
    if (isRevised()) return;

    on("refresh", shopRefresh);
    draws([this] { showRefreshes(); });
    countDown(at("timeText"), {.end = [] { return sc::jiulou().jlShop.ltime.next; }, .over = ""});
}

void ExchangeView::showScore() const {
    at("gBack/scoreText").text(lang("feast.score2") + "：" + toText(FeastProxy::shopInfo().score));
}

void ExchangeView::showRefreshes() const {
    at("freshText").text(outOf(sc::jiulou().jlShopfresh.fnum, sc::jiulou().jlShopfresh.fmax));
}

}  // namespace game::feast
