// What both events have: a shop for their two tools, and the prizes that each tool may bring.
#include <algorithm>
#include "game/lover/lover.h"
#include "game/newYear/newYear.h"
#include "game/player/player.h"
#include "gameui/parts/count_picker.h"
#include "gameui/parts/offers.h"
#include "gameui/parts/prizes.h"
#include "gameui/pictures.h"
#include "gameui/tabs.h"
#include "sc/events.h"
#include "sc/new_year.h"
#include "sornmvc/format.h"

namespace game::newYear {

static constexpr View<> actTipsView{"game.activity.ActTipsView"};  // where flour comes from

// The beast's shop comes row by row from the server, while the other event has two fixed offers.
// Flour has neither price nor coin, since buy() answers it with a hint instead of a sale.
static std::vector<Offer> offersOf(Id event) {
    constexpr Id ofEvents = 11;  // a kind
    const std::string gold = getResIconUrl(1);
    if (event != beast)
        return {{.id = flour, .thing = {ofEvents, flourItem}, .buttonText = lang("activity.yxbuy")},
                {.id = filling,
                 .thing = {ofEvents, fillingItem},
                 .price = sc::yxhuodong().yuanxiao.cfg.need.one,
                 .coin = gold}};
    std::vector<Offer> offers;
    for (const auto& row : sc::newyear().shop)
        offers.push_back({.id = row.id, .thing = rewardOf(row.items), .price = row.need.count, .coin = gold});
    return offers;
}

static void buy(Id event, const Offer& offer) {
    if (event != beast && offer.id == flour) return actTipsView.show();
    // The row's id is copied out of the offer, which is a reference and may be gone when the
    // player confirms the count.
    const auto send = [event, row = offer.id](Id count) {
        if (event == beast) shopXyBuyProp(row, count);
        else buyYxPro(count);
    };
    // Looks the offer up again at each call, so a changed price is noticed. A row that has left
    // the shop yields no price at all.
    const auto price = [event, row = offer.id] {
        const auto offers = offersOf(event);
        const Offer* now = findById(offers, row);
        return now ? std::optional(now->price) : std::nullopt;
    };
    askCount({.thing = offer.thing, .price = price, .done = send}, lover::addItemView);
}

// The beast's lists are counted from 1: tool 2 reads lists[1]. A tool beyond the lists, as when
// the settings have not come yet, gets no prizes. For the lanterns, whatever is not flour is
// treated as filling.
static std::vector<Reward> prizesFor(Id event, int tool) {
    const auto& cooking = sc::yxhuodong().yuanxiao.cfg;
    if (event == lanterns) return prizesOf(tool == flour ? cooking.mrwd : cooking.xrwd);
    const auto& lists = sc::newyear().cfg.boss_rwd;
    return tool <= std::ssize(lists) ? prizesOf(lists[static_cast<std::size_t>(tool - 1)].list) : std::vector<Reward>();
}

namespace {
// One dialog serves both events; the event is captured by the functions handed to offers_, which
// build the rows and handle the purchase. The cost is hidden in rows without a coin, which is the
// case for flour.
class ActSpShopView : public Dialog {
public:
    explicit ActSpShopView(Id event)
        : Dialog("activity.actShopView_1"),
          offers_(
              *this, "listView1",
              {.offers = [event] { return offersOf(event); },
               .cell = "common/offerRow",
               .buy = [event](const Offer& offer) { buy(event, offer); },
               .more = [](const Node& box, const Offer& offer) { box.at("costText").visible(!offer.coin.empty()); }}) {
        player::followGold(*this, "imgGoldBg/txtGold");
        on("buyGold", player::goldBuy);
    }

private:
    Offers offers_;
};

struct ActTipsView : Dialog {
    ActTipsView() : Dialog("activity.tipsView") { closeOn("HIT"); }
};

class LanternRwdView : public Dialog {
public:
    explicit LanternRwdView(Id event) : Dialog("activity.lanternRwdView") {
        const bool isCooking = event == lanterns;
        tabs_.addBtn(at("box/tab1").text(isCooking ? prizeName({.id = flourItem}) : lang("activity.nybaozu")));
        tabs_.addBtn(at("box/tab2").text(isCooking ? prizeName({.id = fillingItem}) : lang("activity.nyyanhua")));
        tabs_.onCut([this, event](int tab) { refill(prizesFor(event, tab)); });
        // Comes after onCut(), so that choosing the first tab also fills the grid.
        tabs_.cut(1);
    }

private:
    // Fits the grid to its prizes. The rim is what the grid has beyond its list: with a rim of 40
    // and cells 100 high, three lines make 340, and nine are cut to five and make 540. No prizes
    // still count as one line, 140, which leaves room for the notice that there is nothing.
    void refill(const std::vector<Reward>& prizes) const {
        constexpr int most = 5;  // lines; the others are scrolled to
        const Node grid = at("box/grid"), area = grid.at("rwdListView");
        const float line = prizeGrid().cell.h, rim = grid.size().h - area.size().h;
        const int lines = std::clamp(linesOf(prizes.size(), prizeGrid()), 1, most);
        grid.size({grid.size().w, rim + static_cast<float>(lines) * line});
        // Placed after the resizing, because the box is arranged by the grid's new height.
        stack(at("box"), {grid});
        showIcons(area, prizes, prizeGrid());
        showEmpty(area, prizes.empty());
    }

    TabFM tabs_;
};
}  // namespace

void addDialogs(Package& package) {
    package.view<ActSpShopView>(actSpShopView);
    package.view<ActTipsView>(actTipsView);
    package.view<LanternRwdView>(lanternRwdView);
}

}  // namespace game::newYear
