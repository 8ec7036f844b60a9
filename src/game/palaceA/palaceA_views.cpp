/*
 * Draws the map of the halls, a single hall, the dialog of past holders and the popularity ranking
 * from the palace data. A tapped building opens the hall of its title, where readKings copies the
 * present holders into kings_ and the stage asks for them through the callbacks of stageSpec. What
 * the stage hands back is a Holder, which kingOf traces to its King by id. The history is gathered
 * at the moment of the tap, while the ranking gets functions that read the data when called.
 */
#include "game/palaceA/palaceA_views.h"
#include <algorithm>
#include "conf/conf.h"
#include "conf/palace.h"
#include "game/palace/palace.h"
#include "game/player/player.h"
#include "game/rank/rank.h"
#include "gameui/effects.h"
#include "gameui/parts/part.h"
#include "gameui/pictures.h"
#include "gameui/rankings.h"
#include "sornmvc/format.h"
#include "sornmvc/process.h"

namespace game::palaceA {

constexpr ArtPaths getPalaceAHengUrl{"palaceA/hname/h*.png"};  // palace building name, horizontal

constexpr Id emperor = 22;  // his title shines

// ---- the map

PalaceLocationView::PalaceLocationView() : Screen("palaceA.palaceLocation") {
    constexpr Id lastTitle = 50;
    const Node map = find("build_box");
    for (Id title = 1; title <= lastTitle; ++title) {
        const Node building = map.find("b" + toText(title));
        // The titles are tried by number, and a number without a building in the layout is passed
        // over. A building that is added therefore needs both nodes, "b" and "n" with the same
        // number, the latter with a "biaoqian" inside.
        if (!building) continue;
        darkenWhileHeld(building.onTap([title] { showPalaceView(title); }));
        // The label tells that the title has at least one present holder whose card is known.
        map.find("n" + toText(title)).at("biaoqian").visible(!getKingListWithWid(title).empty());
    }
    imageViewClickAction(find("popular"));
    on("popularEvt", showPopularRankView);
}

// ---- a hall

PalaceView::PalaceView(Id title) : Screen("palaceA.palace"), title_(title) {
    palace::showAudience(*this, [](const Node& salary) { repeatScale3(salary, 0.8f, 0.65f); });
    // With nobody on the stage the greeting goes out with uid 0.
    on("qingAnEvent", [this] { palace::qingAn(title_, stage_.shown() ? stage_.shown()->uid : 0); });
    on("lastEvent", [this] { stage_.step(-1); });
    on("nextEvent", [this] { stage_.step(1); });
    on("editEvent", [this] { palace::reNameView.show(title_); });
    on("kingListEvent", [this] { showHistoryKingView(getHistoryList(title_), title_); });
    draws([this] { readKings(); });
    showTitle();
}

// Runs while stage_ is being constructed, so it may use just title_ and kings_, which are declared
// earlier. The callbacks keep `this` and read kings_ when called, which lets a later refill see a
// new list.
StageSpec PalaceView::stageSpec() {
    const auto holders = [this] {
        std::vector<Holder> all;
        for (const King& king : kings_)
            all.push_back({figureOf(king), king.name + "（" + player::serverOf(king.id) + "）", "", king.xuanyan,
                           king.id, "speech"});
        return all;
    };
    // The hall opens on a random holder: with three of them the bounds are 0 and 2. An empty list
    // is caught first, since its upper bound would be -1.
    const Id first = kings_.empty() ? 0 : process().random.between(0, std::ssize(kings_) - 1);
    return {.holders = holders,
            .first = static_cast<std::size_t>(first),
            .tap = [this](const Holder& holder) { palace::showKingView(kingOf(holder)); },
            .more = [this](const Holder* holder) { showBeside(holder); }};
}

// The holder must be one that was made from the present kings_, because the search result is used
// as found. Holder::uid was filled from King::id, hence the comparison of the two.
const King& PalaceView::kingOf(const Holder& holder) const { return *std::ranges::find(kings_, holder.uid, &King::id); }

void PalaceView::showTitle() const {
    at("hallName").image(getPalaceAHengUrl(title_)).as<Picture>().natural();
    at("holder/vacant/titleName").image(getUserTitle1IconUrl(title_)).as<Picture>().natural();
    body_.tagged(188).visible(title_ == emperor);

    // The board's picture goes by the id of the configuration row, not by the title, so the row is
    // looked up by its chid. A title without a row gets a warning and keeps the rest of its hall,
    // which is drawn above.
    const auto& rows = conf().palace.rows();
    const auto row = std::ranges::find(rows, title_, &row::Palace::chid);
    if (row == rows.end()) return sornWarn("palace.tsv: no title " + toText(title_) + ", its hall has no board");
    at("holder/board").image(getUserTitle3IconUrl(row->id)).at("crown").visible(title_ == emperor);
}

// A null holder means a vacant title: the edit button and the popularity are hidden, and kingOf is
// not asked. The edit button is for the player's own declaration, so it needs his uid.
void PalaceView::showBeside(const Holder* holder) const {
    at("editBtn").visible(holder && holder->uid == sc::user().user.uid);
    const Node popularity = at("holder/popularText").visible(holder != nullptr);
    if (holder) popularity.text(lang("palaceA.renqiZhi", kingOf(*holder).num));
}

void PalaceView::readKings() {
    // The list must be replaced before the refill, as the stage's callback builds its holders from
    // kings_.
    kings_ = getKingListWithWid(title_);
    stage_.refill();
}

HistoryKingView::HistoryKingView(const Kings& kings, Id title)
    : Dialog("palaceA.palace2"),
      kings_(*this, "listView", "palace/palace4", [](const Node& box, const King& king, std::size_t row) {
          // Rows count from 0 and places from 1, so the newest holder, in row 0, is number 1.
          palace::showPastKing(box, static_cast<Id>(row) + 1, king.name, king.since);
      }) {
    at("titleImg").image(getUserTitle1IconUrl(title)).as<Picture>().natural();
    body_.tagged(163).visible(title == emperor);
    showOrEmpty(kings_, kings);
}

// ---- the ranking

static std::vector<RankRow> popularRows() {
    // An entry without a card is left out, but the others keep the place the server gave them: if
    // the second has no card, the list reads 1, 3, 4.
    const auto& palace = sc::huanggong().infov2;
    std::vector<RankRow> rows;
    for (const auto& entry : palace.rank_list)
        if (const auto* card = findById(palace.user, entry.uid))
            rows.push_back({.place = entry.rid,
                            .uid = card->id,
                            .name = card->name,
                            .value = parseNum(entry.num),
                            .server = player::serverOf(card->id)});
    return rows;
}

static OwnLine ownPopularity() {
    const auto& own = sc::huanggong().infov2.my_popular;
    return {.name = lang("rank.nicheng") + sc::user().user.name,
            .place = lang("activity.ranktips", placeOrUnranked(own.rid)),
            .value = lang("palaceA.renqiZhi", own.num)};
}

static RankListSpec popularList() {
    // The number is written from the fourth place on: place 3 hides "rankText", place 4 shows it.
    return {.rows = popularRows,
            .row = "ranking/ranking1",
            .stripe = Stripe::none,
            .tap = [](const RankRow& row) { rank::showRoleView(row.uid, rank::Card::cross); },
            .more = [](const Node& box, const RankRow& row) { box.find("rankText").visible(row.place > 3); }};
}

PopularRankView::PopularRankView()
    : RankScreen({.layout = "palaceA.popularRankView", .tabs = {{.list = popularList(), .own = ownPopularity}}}) {}

}  // namespace game::palaceA
