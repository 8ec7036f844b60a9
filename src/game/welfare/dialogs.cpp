/*
 * Fills three welfare dialogs: the monthly and yearly cards, the first gift and the offer for
 * followers. The first two leave their main button to showClaim, whose state callback asks
 * claimOf, and they refill through draws(). The offer is filled once in its constructor, from
 * sc::fuli().wxqq. showTalents and itemsAmong are helpers, and readMessage turns the offer's
 * literal into styled runs.
 */
#include <algorithm>
#include "conf/reward_kinds.h"
#include "game/charge/charge.h"
#include "game/player/player.h"
#include "game/servant/servant.h"
#include "game/welfare/welfare_views.h"
#include "gameui/effects.h"
#include "gameui/icons.h"
#include "gameui/literal.h"
#include "gameui/parts/claim.h"
#include "gameui/pictures.h"
#include "platform/platform.h"

namespace game::welfare {

constexpr ArtPaths getServantFuSpIconUrl{"disciple/info/*.png"};  // speciality picture
constexpr ArtPaths getWelTitleUrl{"activity/guanqun/*.png"};      // follow-welfare picture

Claim claimOf(Id entry) { return reportedClaim(proxy<WelfareProxy>().stateOf(entry)); }

void showTalents(const Node& box, Id servant) {
    const row::Hero& hero = conf().hero[servant];
    const bool hasOneSign = servant == 1 || servant == 43;
    box.at("name").text(hero.name);
    box.at("zzbg/rs").text(toText(servant::getTotalZZ(servant)));
    // Servants 1 and 43 have a single sign, spEpImg, so the loop ends after their first
    // speciality. For the others speciality 0 goes to ep1Img, 1 to ep2Img and so on.
    for (std::size_t i = 0; i < hero.spec.size() && (i == 0 || !hasOneSign); ++i) {
        const Node sign = box.find(hasOneSign ? "spEpImg" : "ep" + toText(i + 1) + "Img");
        sign.visible(true).image(getServantFuSpIconUrl(hero.spec[i]));
    }
}

std::vector<Reward> itemsAmong(const std::vector<wire::ItemInfo>& gifts) {
    auto items = rewards(gifts);
    std::erase_if(items, [](const Reward& gift) { return gift.kind != reward::item; });
    return items;
}

// ---- the cards

WelfareCardView::WelfareCardView(Id card) : Dialog("welfare.welfare9") {
    // The tab's number is handed to showCard as the card, so the month has to be added first and
    // the year second.
    tabs_.addBtn(at("gback/monthBt"), pane_.at("month"));
    tabs_.addBtn(at("gback/yearBt"), pane_.at("year"));
    tabs_.onCut([this](int tab) { showCard(tab); });
    tabs_.cut(card == yearly ? 2 : 1);
    draws([this] { showCard(tabs_.getId()); });
}

void WelfareCardView::showCard(int card) {
    const auto& sale = proxy<charge::ChargeProxy>();
    // May be empty; then the price is hidden and the button has no purchase behind it.
    const auto package = card == monthly ? sale.moonthObj : sale.yearObj;
    const Id id = Entry::ofCard(card);
    const Entry* entry = proxy_.getInfoBuySortList(id);
    const bool isOwned = claimOf(id) != Claim::locked;

    const Node price = pane_.at(card == monthly ? "month/moneym" : "year/moneyy").visible(package && !isOwned);
    if (package) price.text(lang("welfare.cardPrice", package->rmb, package->diamond));
    at("timeImg").visible(isOwned).at("leftdays").text(toText(entry ? entry->time : 0));

    ClaimSpec spec{.lockedText = lang("shop.buy"), .overText = lang("charge.underWay"), .stamp = "finishImg"};
    // A card whose payment is still running reads as locked. It is shown as over, so the button
    // says that it is under way instead of offering the card a second time.
    spec.state = [id, tier = package ? package->dc : 0] {
        const bool isPaid = claimOf(id) == Claim::locked && channel().isBeingPaid(tier);
        return isPaid ? Claim::over : claimOf(id);
    };
    spec.claim = [card] { mooncardRecvAchieve(card); };
    if (package) spec.locked = [package] { charge::buyDiamond(package->rmb, package->diamond, package->dc); };
    const std::string look = isOwned ? "btn3" : "btn21";
    const Node button = pane_.at("getBt");
    button.as<engine::Button>().images(getBtnIconUrl(look + "c"), getBtnIconUrl(look + "d"));
    showClaim(button, spec);
}

// ---- the first gift

WelfareFirstView::WelfareFirstView() : Dialog("welfare.welfare10") {
    constexpr Id featured = 47;
    constexpr float apart = 104;
    showTalents(at("changeImg"), featured);
    // Rewards that are not items are left out before x is counted, so they leave no gap: the icons
    // stand at 0, 104, 208 and so on.
    for (float x = 0; const Reward& gift : itemsAmong(conf().shouchongReward[1].rwd)) {
        loop(thingIcon(at("gifts").add(group()).place(x, 0), thingOf(gift)).scale(0.8f), "frame", 1.3f);
        x += apart;
    }

    draws([this] { showGift(); });
}

void WelfareFirstView::showGift() const {
    showClaim(at("Button_2"), {.state = [] { return claimOf(Entry::firstGift); },
                               .claim = fchoRecvAchieve,
                               .locked = player::goldBuy,
                               .lockedText = lang("welfare.recharge"),
                               .stamp = "finishImg"});
}

// ---- the offer for followers

static engine::Run runOf(const Literal& segment) {
    constexpr double usual = 25, largest = 100;
    const Literal *text = segment.at("1"), *size = segment.at("2"), *colour = segment.at("3");
    engine::Run run{.text = text ? text->text() : ""};
    // A missing or unreadable size becomes 25; 300 is cut to 100 and 0 raised to 1.
    run.points = static_cast<float>(std::clamp(size ? size->number().value_or(usual) : usual, 1.0, largest));
    const auto rgb = colour ? colour->numbers() : std::vector<Id>();
    const auto share = [&](std::size_t i) { return static_cast<std::uint8_t>(std::clamp<Id>(rgb[i], 0, 255)); };
    // The count is checked before share() reads rgb. With other than three numbers the run keeps
    // its default colour; a share of 300 becomes 255.
    if (rgb.size() == 3) run.colour = {share(0), share(1), share(2)};
    return run;
}

Runs readMessage(std::string_view message) {
    const auto segments = Literal::read(message);
    Runs runs;
    // Segments are numbered from 1 without gaps: with the keys 1, 2 and 4 the reading ends after
    // two runs. A message that can't be read gives no runs at all.
    while (const Literal* segment = segments ? segments->at(toText(runs.size() + 1)) : nullptr)
        runs.push_back(runOf(*segment));
    return runs;
}

WelfareWxqqView::WelfareWxqqView() : Dialog("welfare.welfare13") {
    constexpr float rewardRow = 100;
    const auto& offer = sc::fuli().wxqq.wx;
    const Node content = at("content"), host = at("gType/wei");
    // Without gifts their row of 100 is free, and the text moves up into it.
    if (offer.items.empty()) content.place(content.place().x, content.place().y + rewardRow);
    at("garden").visible(offer.items.empty());
    createRichText(content, readMessage(offer.msg));
    // All gifts share one row; the 1 keeps perLine above 0 when there are none.
    const int count = std::max(static_cast<int>(offer.items.size()), 1);
    showIcons(at("box"), rewards(offer.items),
              {.perLine = count, .cell = {104, rewardRow}, .glows = true, .scale = 0.8f});
    if (offer.index != 0) at("tImg").image(getWelTitleUrl(offer.index));
    at("copyBtn").onTap([] { platform().setClipText(sc::fuli().wxqq.wx.num); });

    // Must come before the host is filled, as showTalents looks the servant up without checking.
    if (!conf().hero.find(offer.host.id)) {
        sornPrint("the offer for followers names no servant " + toText(offer.host.id) + ", his place stays empty");
        return;
    }
    host.visible(true).at("roleImg").image(getServantFullIconUrl(offer.host.id));
    showTalents(host.at("topImg"), offer.host.id);
}

}  // namespace game::welfare
