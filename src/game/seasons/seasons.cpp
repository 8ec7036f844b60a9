/*
 * Builds the ranking, prize and shop screens that seasonal events share, out of specs and data
 * their callers hand in. Ranks and Tiers draw any such spec; DailyRanks and DailyTiers first turn
 * one DailyRanking into it and then ask the server for the lists. Exchange and ToolShop do the
 * same for offers, paid in points or in gold. Many of the closures hold references to standings,
 * tiers and shop rows and read them when called, so that data must outlive the screens.
 */
#include "game/seasons/seasons.h"
#include "game/activity/activity.h"
#include "game/player/player.h"
#include "gameui/parts/count_picker.h"
#include "gameui/pictures.h"
#include "sornmvc/format.h"
#include "sornmvc/latest.h"

namespace game::seasons {

std::string scene(std::string_view name) { return ArtPaths{"seasons/*.jpg"}(name); }

// Buttons are named "tab1", "tab2" and so on by position, the same names under which Ranks places
// the captions. A lone tab gets no button name.
static RankScreenSpec withButtons(RankScreenSpec spec) {
    spec.layout = "seasons.rankView";
    if (spec.tabs.size() > 1)
        for (int number = 1; RankTab & tab : spec.tabs) tab.button = "tab" + toText(number++);
    return spec;
}

Ranks::Ranks(RankScreenSpec spec, const Texts& captions, std::string_view backdrop)
    : RankScreen(withButtons(std::move(spec))) {
    at("scene").image(scene(backdrop));
    // The pitch is measured before the loop below moves a tab.
    const float pitch = at("tab2").place().x - at("tab1").place().x;
    // With three captions and a pitch of 120 each tab moves by 120 * (4 - 3) / 2 = 60; with four
    // nothing moves.
    const float shift = pitch * (4 - static_cast<float>(captions.size())) / 2;  // fewer than four stand in the middle
    for (int number = 1; const auto& caption : captions) {
        const Node tab = at("tab" + toText(number++)).text(caption).visible(true);
        tab.place(tab.place().x + shift, tab.place().y);
    }
}

Tiers::Tiers(TiersSpec spec) : Screen("seasons.tiersView"), spec_(std::move(spec)) {
    at("scene").image(scene(spec_.backdrop));
    at("note").visible(!spec_.note.empty()).at("words").text(spec_.note);
    const auto showOwn = [this] { at("myRank").text(tab_->own()); };
    // A tab without a caption is hidden but still added, so that button numbers keep matching
    // positions in spec_.tabs.
    for (int number = 1; const TierTab& tab : spec_.tabs)
        tabs_.addBtn(at("tab" + toText(number++)).text(tab.caption).visible(!tab.caption.empty()));
    tabs_.onCut([this, showOwn](int number) {
        // The pointer leads into spec_.tabs, so that list must not change while the screen lives.
        tab_ = &spec_.tabs[number - 1];
        tiers_.show({.tiers = tab_->tiers, .title = spec_.title});
        showOwn();
    });
    // This needs at least one tab, and must come before draws(showOwn) and the ranking button,
    // because both go through tab_.
    tabs_.cut(1);
    on("rankEvent", [this] { tab_->ranking(); });
    draws(showOwn);
    countDown(at("cdTxt"), spec_.time);
}

// ---- by the day

static std::vector<RankRow> rowsOf(const std::vector<wire::fUserInfo>& players, bool hasServers) {
    std::vector<RankRow> rows;
    for (const auto& one : players) {
        const std::string server = "【" + player::serverOf(one.uid) + "】";
        rows.push_back(
            {.place = one.rid, .name = one.name, .value = toText(one.num), .extra = hasServers ? server : ""});
    }
    return rows;
}

// The ranking by total once more, with the players' blessings in place of their scores. Swapping
// them by index works because rowsOf() makes exactly one row for each player, in the same order.
static RankTab blessingBoard(const DailyRanking& ranking) {
    const auto blessings = [&players = ranking.standings.total] {
        auto rows = rowsOf(players, true);
        for (std::size_t i = 0; i < rows.size(); ++i) rows[i].value = players[i].num4;
        return rows;
    };
    return {.list = {.rows = blessings, .row = "seasons/blessingRow", .medal = false},
            .own =
                [&own = ranking.standings.ownTotal, score = ranking.score] {
                    OwnLine line = ownLine(own);
                    // The own line still holds a score, so the score's name is put before it under
                    // a heading that speaks of blessings.
                    line.value = score + "：" + line.value;  // not what the rows show
                    return line;
                },
            .heads = {"昵称", "", "祝福语"}};
}

// The tabs stand as total, day, past days and, if there are any, blessings. DailyRanks lists its
// captions in the same order, and a change here must be made there too.
static RankScreenSpec ranksOf(const DailyRanking& ranking, Id first) {
    const Texts heads{"昵称", ranking.hasServers ? "区服" : "", ranking.score};
    // Rows and own line are read through references at each call, while the server flag is copied.
    const auto board = [&](const std::vector<wire::fUserInfo>& players, const wire::XgMyScore& own) {
        return RankTab{.list = {.rows = [&players, servers = ranking.hasServers] { return rowsOf(players, servers); }},
                       .own = [&own] { return ownLine(own); },
                       .heads = heads};
    };
    const auto pastDays = [ranking] {
        std::vector<RankDay> days;
        for (const auto& day : latest(ranking.standings.past, &wire::NewYearHisList::id))
            days.push_back({timeFormatCN(day.id), rowsOf(day.list, ranking.hasServers)});
        return days;
    };
    const Standings& now = ranking.standings;
    RankScreenSpec spec{.tabs = {board(now.total, now.ownTotal),
                                 board(now.day, now.ownDay),
                                 {.list = {.days = pastDays}, .heads = heads}}};
    if (ranking.hasBlessings) spec.tabs.push_back(blessingBoard(ranking));
    // A tab that does not exist falls back to dayTab: 4 is accepted only with blessings, and 0
    // never.
    spec.first = static_cast<int>(first >= 1 && first <= std::ssize(spec.tabs) ? first : dayTab);
    return spec;
}

// The fourth caption hangs on hasBlessings, as the fourth tab in ranksOf() does, so the two counts
// agree.
DailyRanks::DailyRanks(const DailyRanking& ranking, Id tab)
    : Ranks(ranksOf(ranking, tab),
            ranking.hasBlessings ? Texts{"总榜", "日榜", "历史", "祝福榜"} : Texts{"总榜", "日榜", "历史"},
            ranking.backdrop) {
    // When this flag is off, the lists must have been asked for earlier; DailyTiers then asks for
    // the history as well.
    if (ranking.asksAtOpening)
        for (const Id kind : {today, allDays, history}) ranking.ask(kind);
}

// The end and its wording both come from picked(), which reckons anew from the server's clock at
// each call, so the text changes along with the phase. An entry with id 0 gives no event window,
// and pickEnd() then has only the day's end to go by.
static CountdownSpec settlementOf(const DailyRanking& ranking) {
    const auto picked = [event = ranking.event, dayEnd = ranking.dayEnd] {
        const auto& entry = activity::entryOf(event);
        const auto window = entry.id ? std::optional(EventWindow{entry.eTime, entry.showTime}) : std::nullopt;
        return pickEnd(proxy<ServerClock>().second, dayEnd(), window);
    };
    const auto text = [picked](const std::string& time) {
        return lang(picked().isDisplay ? "qixi.dayEndCountTime2" : "qixi.dayEndCountTime") + time;
    };
    return {.end = [picked] { return picked().second; }, .text = text, .atEnd = ranking.dayOver, .late = false};
}

// Each tab takes the number of its ranking along, because the day comes first here. The button
// opens ranking.view at that number. A rank of 0 or less reads as no rank.
static TiersSpec tiersOf(const DailyRanking& ranking) {
    const auto tab = [&](const char* caption, const std::vector<wire::Scbhdrwd>& tiers, const wire::XgMyScore& own,
                         Id rankTab) {
        const auto line = [&own] {
            return own.myScorerank > 0 ? lang("robbery.myRank", own.myScorerank) : lang("robbery.noRank");
        };
        return TierTab{caption, [&tiers] { return rankTiers(tiers); }, line,
                       [view = ranking.view, rankTab] { view.show(rankTab); }};
    };
    return {.backdrop = ranking.backdrop,
            .tabs = {tab("每日奖励", ranking.tiers.everyday, ranking.standings.ownDay, dayTab),
                     tab("总榜奖励", ranking.tiers.total, ranking.standings.ownTotal, totalTab)},
            .title = TierTitle::numerals,
            .time = settlementOf(ranking)};
}

DailyTiers::DailyTiers(const DailyRanking& ranking) : Tiers(tiersOf(ranking)) {
    ranking.ask(today);
    ranking.ask(allDays);
    if (!ranking.asksAtOpening) ranking.ask(history);
}

// ---- shops

Exchange::Exchange(const ExchangeSpec& spec)
    : Dialog("seasons.exchangeView"),
      offers_(*this, "scrollView",
              {.offers = spec.offers, .buy = [exchange = spec.exchange](const Offer& offer) { exchange(offer.id); }}) {
    // The points function is copied, since it is called at later drawings, when spec may be gone.
    const auto showPoints = [this, points = spec.points] { at("gBack/scoreText").text(points()); };
    draws(showPoints);
}

// Joins the rows on sale with the player's own counters. The caller's price is a text key, filled
// with what the row needs.
std::vector<Offer> offersOf(const std::vector<wire::ExchangeList>& rows, std::string_view price,
                            const std::vector<wire::QxUserExchange>& counters) {
    std::vector<Offer> offers;
    for (const auto& row : rows) {
        const auto* taken = findById(counters, row.id);
        // A limit of 5 with 2 taken leaves 3. Without a counter nothing has been taken, so all 5
        // are left and the offer stays on.
        const std::int64_t left = row.limit - (taken ? taken->num : 0);
        offers.push_back({.id = row.id,
                          .thing = rewardOf(row.items),
                          .left = row.is_limit == 1 ? std::optional(left) : std::nullopt,
                          .priceText = lang(price, row.need),
                          .on = !taken || left > 0,
                          .bright = row.is_limit != 1 || row.limit != 0});
    }
    return offers;
}

// The rows are held by reference and read at each call, so they must outlive the shop.
static OffersSpec toolsOf(const std::vector<wire::Shopxg>& rows, Command<Id, Id> buy) {
    const auto offers = [&rows] {
        std::vector<Offer> tools;
        for (const auto& row : rows)
            tools.push_back(
                {.id = row.id, .thing = rewardOf(row.items), .price = row.need.count, .coin = getResIconUrl(1)});
        return tools;
    };
    const auto choose = [&rows, buy](const Offer& offer) {
        // Looked up by id rather than kept as a pointer, since the list may be replaced while the
        // picker is open. A row that is gone has no price.
        const auto price = [&rows, id = offer.id] {
            const auto* row = findById(rows, id);
            return row ? std::optional(row->need.count) : std::nullopt;
        };
        const auto done = [buy, id = offer.id](Id count) { buy(id, count); };
        askCount({.thing = offer.thing, .price = price, .done = done});
    };
    return {.offers = offers,
            .cell = "common/offerRow",
            .purse = [](const Offer&) { return sc::user().user.cash; },
            .tooLittle = [](const Offer&) { tip(lang("robbery.noItem", lang("redPacket.yb"))); },
            .buy = choose};
}

ToolShop::ToolShop(const std::vector<wire::Shopxg>& rows, Command<Id, Id> buy)
    : Dialog("seasons.shopView"), offers_(*this, "listView1", toolsOf(rows, buy)) {
    player::followGold(*this, "gold/txtGold");
    on("buyGold", player::goldBuy);
}

// Asks with the same text the treasure hunt uses when clubs run short.
void askToBuy(std::function<void()> yes) { newPopup("#D" + lang("activity.yxuptips"), sureOrCancel(std::move(yes))); }

}  // namespace game::seasons
