/*
 * Fills the two tabs of the sale window, the packages and the levels, and the player's progress
 * above them. Each draw goes through refill, which reads the proxy, the configuration and the
 * player's totals afresh, so nothing is kept here between draws. A tap on a package leaves through
 * the command buyDiamond.
 */
#include "game/charge/charge_view.h"
#include <algorithm>
#include "gameui/alternate_layouts.h"
#include "gameui/colours.h"
#include "gameui/pictures.h"
#include "sc/player.h"
#include "sornmvc/format.h"
#include "sornmvc/latest.h"

namespace game::charge {

// The place in the list picks the picture: place 0 shows heap 1, place 5 shows heap 6, and those
// after it stay at 6.
static void fillPackage(const Node& box, const wire::Srshop& package, std::size_t place) {
    constexpr ArtPaths heap{"charge/heap*.png"};
    constexpr std::size_t largestHeap = 6;
    const Node panel = box.at("panel");
    panel.at("heap").image(heap(std::min(place + 1, largestHeap)));
    panel.at("diamond").text(lang("charge.diamond", package.diamond));
    panel.at("price/rmb").text(lang("charge.rmb", package.rmb));
    panel.at("double").visible(package.beishu == 2);
    panel.at("plain").visible(package.beishu != 2);
    // The package is copied into the handler, since the tap comes long after this call has ended.
    panel.onTap([package] { buyDiamond(package.rmb, package.diamond, package.dc); });
}

static void fillPrivileges(const Node& box, const row::Vip& level) {
    const bool isOwn = level.vip == sc::user().user.vip;
    // The order is that of the texts "charge.vipInfo1" to "charge.vipInfo13" and of the nodes
    // "line1" to "line13". A value put in between shifts the ones after it onto other texts. The
    // repeated shenji fills six lines that differ in their text.
    const Id values[] = {level.recharge, level.prob_sum_prob100, level.tili,   level.jingli, level.free_zy,
                         level.sonpow,   level.shenji,           level.shenji, level.shenji, level.shenji,
                         level.shenji,   level.shenji,           level.qingjia};
    const auto line = [&](std::size_t number) {
        return box.at("line" + toText(number)).colour(isOwn ? "gold" : "wood");
    };
    for (std::size_t i = 1; i <= std::size(values); ++i)
        line(i).text(lang("charge.vipInfo" + toText(i), values[i - 1]));
    if (level.recharge == 0) line(1).text(level.vip ? lang("charge.vipReached", level.vip) : lang("charge.vipForAll"));
    line(std::size(values) + 1).visible(level.tiaoguo == 1);
    box.at("own").visible(isOwn);
    box.at("title").image(getVipIconUrl(level.vip)).opacity(isOwn ? 255 : 200);
}

ChargeView::ChargeView()
    : Screen(alternateLayout("charge/chargeView"), "closeEvent"),
      packages_(*this, "packages", alternateLayout("charge/chargeItem"), fillPackage),
      privileges_(*this, "privileges", alternateLayout("charge/chargeVipItem"), fillPrivileges) {
    // The order of these two calls gives the tabs their numbers: 1 is the packages, 2 the levels,
    // which the handler below relies on.
    tabs_.addBtn(at("chargeBtn"), at("packages"));
    tabs_.addBtn(at("vipBtn"), at("privileges"));
    tabs_.onCut([this](int tab) {
        if (tab == 2) scrollToOwnLevel();
    });
    tabs_.cut(1);

    draws([this] { refill(); });
}

void ChargeView::refill() {
    packages_.show(proxy_.generalList);
    const auto& levels = conf().vip.rows();
    at("header/cash").text(toText(sc::user().user.cash));
    privileges_.show({levels.begin(), levels.end()});
    showProgress();
}

void ChargeView::showProgress() const {
    const auto& user = sc::user().user;
    const auto steps = latest(sc::order().vipexp, &wire::Svipexp::level);  // from level 0 on
    at("header/badge").image(getVipIconUrl(user.vip));
    const Node progress = at("header/progress").visible(!steps.empty());
    // Besides hiding the bar, this guards the clamp below, whose upper bound would be -1 with no
    // steps.
    if (steps.empty()) return;

    // The level serves as the index, so steps must run from 0 without gaps. With levels 0 to 9, a
    // player at 3 sees step 4, and one at 9 stays at step 9.
    const auto& next = steps[static_cast<std::size_t>(std::clamp<Id>(user.vip + 1, 0, std::ssize(steps) - 1))];
    // Whole percents, rounded down: 150 of 400 gives 37. More than enough stays at 100, and a step
    // that costs nothing counts as full instead of dividing by zero.
    const Id percent = next.recharge > 0 ? std::min<Id>(user.cashbuy * 100 / next.recharge, 100) : 100;
    progress.at("bar").as<Bar>().percent(static_cast<double>(percent));
    progress.at("share").text(outOf(user.cashbuy, next.recharge));
    const Colour white = *readColour("white"), gold = *readColour("gold");
    progress.at("need").as<RichText>().runs(
        {{lang("charge.info1", std::max<Id>(next.recharge - user.cashbuy, 0)), 20, white},
         {lang("charge.info2", next.level), 20, gold},
         {lang("charge.info3"), 20, white}});
}

// Rows stand in the order of the configuration, so the level is taken as the row's index. A
// negative level goes to the first row.
void ChargeView::scrollToOwnLevel() const {
    constexpr double seconds = 1;
    privileges_.toRow(static_cast<std::size_t>(std::max<Id>(sc::user().user.vip, 0)), seconds);
}

}  // namespace game::charge
