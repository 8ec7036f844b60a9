/*
 * Fills a list with things on offer and checks a tap against the present offers before it buys.
 * draw() takes the offers from the spec, fill() dresses a cell and binds its button, and buy()
 * asks the spec again. So a price that changed since the cell was drawn leads to a redraw, not to
 * a purchase.
 */
#include "gameui/parts/offers.h"
#include "gameui/early_tap.h"
#include "gameui/effects.h"
#include "gameui/icons.h"
#include "gameui/parts/part.h"
#include "sornmvc/latest.h"

Offers::Offers(const Site& site, std::string_view path, OffersSpec spec)
    : spec_(std::move(spec)),
      list_(site, path, spec_.cell, [this](const Node& box, const Offer& offer) { fill(box, offer); }),
      drawing_(site, [this] { draw(); }) {}

void Offers::draw() { showOrEmpty(list_, latest(spec_.offers(), &Offer::id)); }

/// Coin and price stand together around the place where the layout has the price.
static void showPrice(const Node& box, const Offer& offer) {
    const Node price = box.find("costText").text(offer.priceText.empty() ? toText(offer.price) : offer.priceText);
    const Node coin = box.find("coin").visible(!offer.coin.empty());
    const float width = coin.visible() ? coin.laidOut().size.w : 0;
    // Taken from the layout, not from the present place, or each refill of a cell would shift the
    // price further. With the middle at 100, a coin of 30 and a price of 80, the price stands at
    // 115 and the coin at 60.
    const Point middle = price.laidOut().place;
    price.place(middle.x + width / 2, middle.y);
    if (coin.visible()) coin.image(offer.coin).size(coin.laidOut().size).place(middle.x - price.size().w / 2, middle.y);
}

void Offers::fill(const Node& box, const Offer& offer) {
    const Thing thing = thingOf(offer.thing);
    const Node place = box.find("propIcon"), icon = place.find("icon") ? place.find("icon") : thingIcon(place, thing);
    setThing(icon, thing);
    setBright(icon, offer.bright);
    box.find("nameText").text(thing.name);
    box.find("explainText").text(thing.explain);
    showPrice(box, offer);

    const Node badge = box.find("cntBg").visible(offer.left.has_value());
    if (offer.left)
        badge.find("cntText").text(offer.leftText.empty() ? lang("shop.limitBuy", *offer.left) : offer.leftText);

    const Node button = box.find("exchangeBtn");
    // Must be read before the first text is set, since an offer's own words would otherwise pass
    // for the layout's.
    if (!caption_) caption_ = button.text();
    // buy() gets a copy of its own, because a redraw inside it may replace this handler and the
    // offer it holds.
    button.text(offer.buttonText.empty() ? *caption_ : offer.buttonText).onTap([this, offer] { buy(Offer(offer)); });
    buttonClickEnabled(button, offer.on);
    // Without a limit `left` is empty, which differs from 0, so the button stays bright.
    button.as<engine::Button>().bright(offer.on && offer.bright && offer.left != 0);
    if (spec_.more) spec_.more(box, offer);
}

void Offers::buy(const Offer& offer) const {
    const auto offers = latest(spec_.offers(), &Offer::id);
    const Offer* now = findById(offers, offer.id);
    if (!now || now->price != offer.price || now->priceText != offer.priceText)
        return drawing_();  // he has not read it
    notePaysPoints();       // if it is not gold
    // Without a purse the price is not compared here, and `buy` follows at once.
    if (!spec_.purse || spec_.purse(offer) >= offer.price) return spec_.buy(offer);
    if (spec_.tooLittle) spec_.tooLittle(offer);
}
