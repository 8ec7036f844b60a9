/*
 * Shows the union's construction works and the shop that takes contribution. Both dialogs draw
 * from sc::club() and the config tables and leave every change to the server. The one thing shown
 * ahead of an answer is the gold, which is lowered on screen and then redrawn from the real
 * amount.
 */
#include "game/unionConstruction/unionConstruction_views.h"
#include "gameui/switches.h"
#include "sc/player.h"

namespace game::unionConstruction {

// ---- construction

constexpr Id gold = 1;

// Only the first entry of the pay list counts as the price. Work that costs nothing gives an empty
// reward, since front() must not be called on an empty list.
static Reward priceOf(const row::Construction& work) {
    return work.pay.empty() ? Reward{} : rewardOf(work.pay.front());
}

static void fillWork(const Node& box, const row::Construction& work) {
    const Reward price = priceOf(work);
    const Thing thing = thingOf(price);
    // Holds the id of the work already done. Any id above 0 takes the build button from every row,
    // and the row with that id shows the status instead.
    const Id built = sc::club().memberInfo.dcid;
    const bool hasQuota = work.cash_quota > 0 && isSwitchedOn("isClubLimitLowNo");
    box.at("title").text(work.msg);
    box.at("effect").text(lang("union.effect", work.exp, work.fund, work.gx) +
                          (hasQuota ? lang("union.gold_contribution", work.cash_quota) : ""));
    box.at("icon").image(thing.icon);
    // Gold and other payments use separate nodes, and exactly one of the two is visible.
    box.at("gold").visible(price.id == gold).at("price").text(toText(price.count));
    box.at("cost").visible(price.id != gold).text(thing.name + "x" + toText(price.count));
    box.at("buildBtn").visible(built <= 0);
    box.at("status").visible(built == work.id);
}

UnionConstructionView::UnionConstructionView()
    : Dialog("union.union18"), works_(*this, "listView", "union/union19", fillWork) {
    works_.on("buildEvent", [this](const row::Construction& work) { build(work); });
    draws([this] {
        works_.show(conf().construction.rows());
        showGold();
    });
}

/// The gold goes at once; what the server has really taken shows when it has answered.
void UnionConstructionView::build(const row::Construction& work) {
    const Reward price = priceOf(work);
    // Lowered only if he can afford it, so the number cannot drop below zero: 100 with a price of
    // 30 shows 70. The stored cash is not touched.
    if (price.id == gold && price.count <= sc::user().user.cash) showGold(price.count);
    // The request may end after the dialog has closed, so the call runs only while it lives. It
    // puts back the real amount, which also undoes the early deduction if nothing was taken.
    dayGongXian(work.id, whileAlive([this] { showGold(); }));
    command("game.all.sealsomething");
}

void UnionConstructionView::showGold(Id spent) const { at("goldText").text(toText(sc::user().user.cash - spent)); }

// ---- the shop

static std::vector<Offer> goods() {
    // Built afresh from the server's list at each call. A line is open once its lock is 0 or less,
    // and that governs both on and bright.
    std::vector<Offer> offers;
    for (const auto& line : sc::club().shopList)
        offers.push_back({.id = line.id,
                          .thing = {.id = line.item.id, .count = line.item.count},
                          .price = line.payGX,
                          .left = line.num,
                          .priceText = lang("union.gx", line.payGX),
                          .on = line.lock <= 0,
                          .bright = line.lock <= 0});
    return offers;
}

static void buy(const Offer& offer) {
    // Sold out goods are answered here with a tip, and no request is sent.
    if (offer.left > 0) buyGoods(offer.id);
    else tip(lang("union.noCnt"));
}

static void showLock(const Node& box, const Offer& offer) {
    // An offer does not carry the lock's number, so the line is looked up again by id; if it has
    // gone from the list, 0 is shown.
    const auto* line = findById(sc::club().shopList, offer.id);
    box.at("lock").visible(!offer.on).at("text").text(lang("union.unlock", line ? line->lock : 0));
}

UnionConvertView::UnionConvertView()
    : Dialog("union.union13"),
      offers_(*this, "scrollView", {.offers = goods, .cell = "union/union14", .buy = buy, .more = showLock}) {
    // The offers have their own source in goods, so only the contribution has to be drawn here.
    draws([this] { showContribution(); });
}

void UnionConvertView::showContribution() const {
    at("gBack/scoreText").text(lang("union.perGx", sc::club().memberInfo.leftgx, sc::club().memberInfo.allgx));
}

}  // namespace game::unionConstruction
