// Where the score is spent, and where it is ranked.
#include "conf/boss.h"
#include "conf/conf.h"
#include "game/boss/boss_views.h"
#include "gameui/rankings.h"
#include "sc/player.h"
#include "sornmvc/format.h"

namespace game::boss {

// ---- the exchange

/// The price goes by the purchases that are left. The server decides whether he may buy.
static std::vector<Offer> getScoreChange() {
    constexpr Id purchases = 10;
    std::vector<Offer> offers;
    for (const auto& row : conf().scoreChange.rows()) {
        const auto* bought = findById(sc::wordboss().shop.buys, row.id);
        // After 3 purchases 7 are left, after 12 it is 0 and not -2. A row without purchases
        // starts from its own buymax.
        const Id left = bought ? std::max<Id>(0, purchases - bought->num) : row.buymax;
        // The column's name is made from what is left: 7 reads score7. Where the table has no such
        // cell the result is null, and the offer says that it is sold out instead of naming a
        // price.
        const Id* price = conf().scoreChange.AnyTable::cell<Id>(row.id, "score" + toText(left));
        offers.push_back({.id = row.id,
                          .thing = {.id = row.itemid},
                          .left = left,
                          .priceText = price ? lang("boss.need") + toText(*price) : lang("boss.soldOut"),
                          .leftText = lang("boss.changeNum") + toText(left)});
    }
    return offers;
}

BossChangeView::BossChangeView()
    : Dialog("boss.scoreChangeView", "closeEvent"),
      offers_(*this, "scrollView",
              {.offers = getScoreChange, .cell = "boss/scoreChangeItem", .buy = [](const Offer& offer) {
                   // Only the row's id is sent, neither price nor count.
                   changeProp(offer.id);
               }}) {
    // The score is written again at each draw, so it follows a purchase once the record has
    // changed.
    draws([this] { at("gBack/scoreText").text(lang("boss.changeScore", sc::wordboss().shop.score)); });
}

// ---- the rankings

static std::vector<RankRow> rowsOf(const std::vector<wire::fUserInfo>& players,
                                   std::string (*write)(std::int64_t) = toText) {
    // Place and order are taken as they come; nothing is sorted or counted here. What num means
    // depends on the list, so the caller chooses how it is written: a plain number by default, a
    // time for the kills.
    std::vector<RankRow> rows;
    for (const auto& player : players)
        rows.push_back({.place = player.rid, .name = player.name, .value = write(player.num)});
    return rows;
}

/// The first three keep the colours of their places.
static void markOwnRow(const Node& box, const RankRow& row) {
    constexpr Id medals = 3;

    // The own row is known by its name, as the rows carry no id. Place 2 keeps its colour, place 4
    // is marked, and so is a place of 0.
    if (row.name != sc::user().user.name || (row.place >= 1 && row.place <= medals)) return;
    for (const char* text : {"nameText", "infoText"}) box.at(text).colour("blood");
}

// The caption is a key for lang() and not the text itself. A place that is no rank is put into
// words by placeOrUnranked().
static OwnLine ownLine(Id place, std::string_view caption, std::int64_t value) {
    return {lang("boss.name1") + sc::user().user.name, placeOrUnranked(place), lang(caption) + toText(value)};
}

static OwnLine myScore() {
    const auto& mine = sc::wordboss().myScore;
    return ownLine(mine.myScorerank, "boss.rankScore", mine.myScore);
}

static OwnLine myDamage() {
    const auto& mine = sc::wordboss().ge2danMyDmg;
    return ownLine(mine.g2dmyrank, "boss.totalHurt1", mine.g2dmydamage);
}

// Two tabs over two lists of the record: the scores, with the player's own line below, and the
// kills, which have no such line and mark no row. Opening it asks for the ranking.
BossRankView::BossRankView()
    : RankScreen({.layout = "boss.rankView",
                  .tabs = {{.button = "btnScore",
                            .box = "gScore",
                            .list = {.rows = [] { return rowsOf(sc::wordboss().scoreRank); },
                                     .row = "boss/rankItem",
                                     .tint = true,
                                     .more = markOwnRow},
                            .own = myScore},
                           {.button = "btnKill",
                            .box = "gKill",
                            .list = {.rows = [] { return rowsOf(sc::wordboss().g2dkill, timeStamp); },
                                     .row = "boss/rankItem",
                                     .medal = false},
                            .drawn =
                                [this] {
                                    // The name comes from the first entry of the same list that
                                    // fills the rows; a dash stands for an empty list.
                                    const std::string killer = getKillerName();
                                    at("gKill/txtKiller").text(lang("boss.killName1", killer.empty() ? "-" : killer));
                                }}},
                  .opened = openRank}) {}

// A single list without tab buttons. It asks for nothing when it opens and shows the hurtRank that
// the record holds, the same rows as the log of the dinner fight.
BossHurtRankView::BossHurtRankView()
    : RankScreen({.layout = "boss.bossHurtRankView",
                  .tabs = {{.list = {.rows = [] { return rowsOf(sc::wordboss().hurtRank); },
                                     .row = "boss/bossHurtRankItem",
                                     .tint = true,
                                     .more = markOwnRow},
                            .own = myDamage}}}) {}

}  // namespace game::boss
