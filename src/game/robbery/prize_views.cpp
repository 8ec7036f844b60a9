// Who leads the treasure hunt, what it pays, and what it sells.
#include "game/bag/bag.h"
#include "game/player/player.h"
#include "game/robbery/robbery_views.h"
#include "gameui/parts/count_picker.h"
#include "gameui/parts/event_rows.h"
#include "gameui/parts/offers.h"
#include "gameui/parts/prize_screen.h"
#include "gameui/pictures.h"
#include "sornmvc/format.h"

namespace game::robbery {

namespace {

// The spec keeps references to rows and own and reads them when a lambda is called, not when the
// tab is built. Both must therefore outlive the screen; rankingsFrom() passes fields of
// sc::treasure(). The numbers tab and type belong to two different orders: tab names the nodes,
// type goes to the server.
RankTab rankTab(Id tab, Id type, const std::vector<wire::fUserInfo>& rows, const wire::XgMyScore& own) {
    return {.button = "tab" + toText(tab),
            .box = "box" + toText(tab),
            .list = {.rows = [&rows] { return rankRows(rows); }},
            .own = [&own] { return ownLine(own); },
            .request = [type] { csRank(type); }};
}

// The two numberings cross here. Tab 1 (totalTab) asks the server for type 2 (allDays), and tab 2
// (dayTab) asks for type 1 (today). The order of this list must follow the tab numbers, since
// .first picks the opening tab by them.
RankScreenSpec rankingsFrom(Id tab) {
    const auto& state = sc::treasure();
    return {.layout = "robbery.rankView",
            .tabs = {rankTab(totalTab, allDays, state.totalRankList, state.mytotalRankRid),
                     rankTab(dayTab, today, state.dayRankList, state.mydayRankRid),
                     {.button = "tab3",
                      .box = "box3",
                      .list = {.days = [&] { return rankDays(state.historyRankList); }},
                      .request = [] { csRank(pastDays); }}},
            .first = static_cast<int>(tab)};
}

struct RobberyRankView : RankScreen<Screen> {
    explicit RobberyRankView(Id tab) : RankScreen(rankingsFrom(tab)) {}
};

// A rank of 3 gives the text "robbery.myRank" with 3 in it, while 0 or less gives
// "robbery.noRank". The ranking button opens RobberyRankView at rankTab, which is that screen's
// number and not the position of this tab.
PrizeTab prizeTab(Id rankTab, const std::vector<wire::Scbhdrwd>& tiers, const wire::XgMyScore& own) {
    return {
        .tiers = {.tiers = [&tiers] { return rankTiers(tiers); }, .title = TierTitle::numerals},
        .myRank =
            [&own] { return own.myScorerank > 0 ? lang("robbery.myRank", own.myScorerank) : lang("robbery.noRank"); },
        .ranking = [rankTab] { showRobberyRankView(rankTab); }};
}

// The day's prizes come first here, the reverse of the ranking screen. That is why each tab
// carries its own number: the first one leads to tab 2 there, the second to tab 1.
struct RobberyRankReward : PrizeScreen {
    RobberyRankReward()
        : PrizeScreen({.layout = "robbery.rankReward",
                       .tabs = {prizeTab(dayTab, sc::treasure().cfg.rwd.everyday, sc::treasure().mydayRankRid),
                                prizeTab(totalTab, sc::treasure().cfg.rwd.total, sc::treasure().mytotalRankRid)}}) {
        at("timeBg").visible(false);
    }
};

// ---- shops

std::vector<Offer> goods() {
    std::vector<Offer> offers;
    // Each price is shown with the gold icon, and the shop's purse counts bag::gold, so the rows
    // are taken to be priced in gold.
    for (const auto& row : sc::treasure().shop)
        offers.push_back({.id = row.id,
                          .thing = rewardOf(row.items),
                          .price = row.need.count,
                          .buttonText = lang("rebel.buy_title"),
                          .coin = getResIconUrl(bag::gold)});
    return offers;
}

// The price is for one piece and is looked up by id at each call, so it follows a list that was
// replaced while the picker is open. Once the row is gone there is no price. The thing shown is
// fixed when the spec is built.
CountSpec howManyOf(Id offer) {
    const auto price = [offer] {
        const auto* row = findById(sc::treasure().shop, offer);
        return row ? std::optional(row->need.count) : std::nullopt;
    };
    const auto* row = findById(sc::treasure().shop, offer);
    const auto buy = [offer](std::int64_t count) { csBuy(offer, count); };
    return {.thing = row ? rewardOf(row->items) : Reward(), .price = price, .done = buy};
}

struct ItemChooseView : CountPicker {
    explicit ItemChooseView(Id offer) : CountPicker(howManyOf(offer)) {}
};

// Choosing an offer sends nothing yet. It opens the count picker, and only that picker's done runs
// csBuy with the chosen number.
class RobberyShopView : public Dialog {
public:
    RobberyShopView() : Dialog("robbery.shopView") {
        on("goldBuy", player::goldBuy);
        player::followGold(*this, "goldBox/txtGold", toText);
    }

private:
    Offers goods_{*this,
                  "listView",
                  {.offers = goods,
                   .cell = "common/offerRow",
                   .purse = [](const Offer&) { return bag::owned(bag::gold); },
                   .tooLittle = [](const Offer&) { tip(lang("robbery.noItem", lang("redPacket.yb"))); },
                   .buy = [](const Offer& offer) { askCount(howManyOf(offer.id)); }}};
};

std::vector<Offer> prizes() {
    std::vector<Offer> offers;
    // Only a row with is_limit 1 shows what is left. With limit 0 such a row shows 0 and is not
    // bright, while a row with is_limit 0 stays bright whatever its limit.
    for (const auto& row : sc::treasure().exchange.list)
        offers.push_back({.id = row.id,
                          .thing = rewardOf(row.items),
                          .price = row.need,
                          .left = row.is_limit == 1 ? std::optional(row.limit) : std::nullopt,
                          .priceText = lang("robbery.gx_title", row.need),
                          .bright = row.is_limit != 1 || row.limit != 0});
    return offers;
}

/// By the stock alone, and it still works: the server decides.
void dimButton(const Node& cell, const Offer& offer) {
    // A row that has left the list dims the button too.
    const auto* row = findById(sc::treasure().exchange.list, offer.id);
    cell.find("exchangeBtn").as<engine::Button>().bright(row && row->limit > 0);
}

// Unlike the shop it asks for no count: a choice sends csExchange at once. The score is read again
// at each drawing.
class RobberyExchangeView : public Dialog {
public:
    RobberyExchangeView() : Dialog("robbery.exchangeView") {
        draws([this] { at("gBack/scoreText").text(lang("robbery.gx_title", sc::treasure().score.score)); });
    }

private:
    Offers prizes_{*this,
                   "scrollView",
                   {.offers = prizes, .buy = [](const Offer& offer) { csExchange(offer.id); }, .more = dimButton}};
};

class RobberyBossRwd : public Dialog {
public:
    RobberyBossRwd() : Dialog("robbery.bossRwdView", "closeEvent") {
        closeOn("HIT");
        for (const char* tab : {"tab1", "tab2"}) tabs_.addBtn(at(tab));
        // Tabs count from 1 and the prize lists from 0, hence the subtraction. The handler is set
        // before cut(1), so that it is there when the first tab is picked.
        tabs_.onCut([this](int tab) { show(static_cast<std::size_t>(tab - 1)); });
        tabs_.cut(1);
    }

private:
    // Both tabs share one grid. A position past the end, such as 1 when there is a single list,
    // counts as an empty list and shows the empty notice.
    void show(std::size_t position) const {
        const auto& lists = sc::treasure().cfg.boss_rwd;
        std::vector<Reward> list;
        if (position < lists.size())
            for (const auto& entry : lists[position].list) list.push_back(rewardOf(entry.items));
        showIcons(at("grid"), list, {.cell = {137, 126}, .glows = true});
        showEmpty(at("grid"), list.empty());
    }

    TabFM tabs_{};
};

}  // namespace

// Each view is tied to the command that opens it, except ItemChooseView, which has none.
void addPrizeViews(Package& package) {
    package.view<RobberyRankView>(robberyRankView, showRobberyRankView);
    package.view<RobberyRankReward>(robberyRankReward, showRobberyRankRwdView);
    package.view<RobberyShopView>(robberyShopView, showRobberyShopView);
    package.view<ItemChooseView>(itemChooseView);
    package.view<RobberyExchangeView>(robberyExchangeView, showRobberyExchangeView);
    package.view<RobberyBossRwd>(robberyBossRwd, showRobberyBossRwdView);
}

}  // namespace game::robbery
