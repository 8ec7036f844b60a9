// Things for gold, points or items, side by side or in rows. Prices and remainders are the feature's.
//
//   Offers offers_{*this, "scrollView", {.offers = exchangeRows, .buy = [](const Offer& offer) { exchange(offer.id);
//   }}};
//
// The place is a `list`; a node "empty" beside it shows while nothing is offered. `use common/offers title=…` is a
// whole dialog with both, and with the line "gBack/scoreText". Cells are `use common/offerCell` (206 × 266, three to a
// line) or `use common/offerRow` (604 × 140): "nameText", "propIcon", "costText", "exchangeBtn", "cntBg" with
// "cntText", and if they have them "explainText" and "coin".
#pragma once
#include <optional>
#include "gameui/list.h"
#include "gameui/parts/part.h"
#include "gameui/things.h"

struct Offer {
    Id id = 0;
    Reward thing{};
    std::int64_t price = 0;
    std::optional<std::int64_t> left{};   // none: unlimited, no badge
    std::string priceText{}, leftText{};  // empty: the number, "限购：3"
    std::string buttonText{}, coin{};     // empty: as the cell has it, no picture before the price
    bool on = true, bright = true;        // the button; the icon
};

struct OffersSpec {
    std::function<std::vector<Offer>()> offers{};
    std::string cell = "activity/excItem";                  // "common/offerRow" makes rows
    std::function<std::int64_t(const Offer&)> purse{};      // compared before buying; none: the server decides
    std::function<void(const Offer&)> tooLittle{};          // a tip, or the question that leads to the recharge screen
    std::function<void(const Offer&)> buy{};                // sends, asks first, or opens the CountPicker
    std::function<void(const Node&, const Offer&)> more{};  // what only these cells draw; the icon is "propIcon/icon"
};

class [[nodiscard]] Offers {
public:
    Offers(const Site& site, std::string_view path, OffersSpec spec);
    void refill() const { drawing_(); }

private:
    void draw();
    void fill(const Node& box, const Offer& offer);
    void buy(const Offer& offer) const;

    const OffersSpec spec_;
    List<Offer> list_;
    std::optional<std::string> caption_{};  // that the layout gives to the button, before any cell is used again
    const Drawing drawing_;
};
