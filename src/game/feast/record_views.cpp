// What has come of banquets: the results of one, the records of all, and the ranking.
#include <algorithm>
#include "conf/conf.h"
#include "conf/player.h"
#include "game/feast/feast_views.h"
#include "gameui/names.h"
#include "gameui/parts/part.h"
#include "gameui/pictures.h"
#include "gameui/rankings.h"
#include "sc/player.h"
#include "sornmvc/format.h"

namespace game::feast {

// The minus comes from toText, so only the plus is added: 5 gives "+5", -5 gives "-5", and 0 gives
// "+0".
static std::string withSign(std::int64_t number) { return (number < 0 ? "" : "+") + toText(number); }
// One pair of colours for each background, both split at zero: 0 counts as a gain here, as it does
// in withSign.
static const char* onPaper(std::int64_t number) { return number < 0 ? "blood" : "pine"; }
static const char* onWood(std::int64_t number) { return number < 0 ? "coral" : "jade"; }
static void showTotal(const Node& label, std::int64_t number) { label.text(withSign(number)).colour(onWood(number)); }

// ---- the results of one banquet

static void fillResult(const Node& box, const wire::yhnewlist& guest, std::size_t row) {
    // The sign alone tells a troublemaker here, not the type as in the hall. A negative number
    // shows the mark, overturns the table and turns name and points red.
    const std::int64_t brought = isRevised() ? guest.ep : guest.score;
    box.find("indexText").text(toText(row + 1));
    box.at("trouble").visible(brought < 0);
    box.at("table").image(brought < 0 ? "assetsRes/res/stage/backdrop/table/collapse1.png"
                                      : "assetsRes/res/feast/seat1.png");
    box.at("nameText").text(guest.name).colour(onPaper(brought));
    box.at("scoreText").text(withSign(brought)).colour(onPaper(brought));
}

// Works on result_, a copy taken when the dialog is built, so it can go on showing the results
// after the proxy has dropped them. Without results the copy is a default one, and the list is
// shown as empty.
ResultDialog::ResultDialog(const std::string& layout, std::string_view row)
    : Dialog(ofThisTavern(layout)), guests_(*this, "guests/listView", row, fillResult) {
    find("room").image(roomOf(result_.oldtype));
    find("jars").visible(result_.oldtype == officialFeast);
    showOrEmpty(guests_, result_.list);
}

void ResultDialog::close() {
    // This is what makes the report appear once: with guestwin empty, the next visit to the
    // player's own banquet shows only the hall, until the server sends new results.
    proxy<FeastProxy>().guestwin.reset();
    Dialog::close();
}

FeastMesView::FeastMesView() : ResultDialog("feast.feastMesView", "feast/item/feastMesItem") {
    // Both taverns show the number of guests and a total, but the total is allep in the revised
    // one and allscore in the old. Only the old one counts the troublemakers.
    at("numText").text(toText(result_.maxnum));
    if (!isRevised()) at("badText").text(toText(result_.bad));
    showTotal(at("totalText"), isRevised() ? result_.allep : result_.allscore);
}

OverView::OverView() : ResultDialog("feast.overView", "feast/item/overItem") {
    if (result_.oldtype == homeFeast) at("headImg").image("assetsRes/res/stage/backdrop/hint/6.png");
    // The text differs by tavern as layouts do: "feast.allpeople" or "feast.allpeople2".
    at("peopleText").text(lang(ofThisTavern("feast.allpeople"), result_.maxnum));
    if (isRevised()) at("epText").text(lang("feast.allep") + ":" + toText(result_.allep));
    // The score stands in two places and is the same in both taverns; what the revised one adds
    // has its own line above.
    for (const char* points : {"scoreText1", "scoreText2"}) showTotal(at(points), result_.allscore);
}

void OverView::close() {
    // The base drops the results and closes the dialog, then the command closes the hall behind
    // it, as the banquet is over. FeastMesView does not override this, so after interim results
    // the hall stays open.
    ResultDialog::close();
    closeDinnerView();
}

// ---- the records

static void fillHistory(const Node& box, const wire::SyhOld& banquet, std::size_t row) {
    // The kind serves as a suffix for the picture and for the text: an official banquet uses seat
    // 2 and "feast.hmes2" or "feast.hismes2". The plain "feast.hismes" below is a text of its own
    // and takes the points twice.
    const std::string kind = banquet.id == officialFeast ? "2" : "1", points = withSign(banquet.score);
    box.at("indexText").text(toText(row + 1));
    box.at("table").image(ArtPaths{"feast/seat*.png"}(kind));
    box.at("mesText").text(isRevised() ? lang("feast.hmes" + kind, banquet.num, banquet.ep)
                                       : lang("feast.hismes" + kind, banquet.num, banquet.bad));
    box.at("timeText").text(timeStamp(banquet.ctime));
    box.at("resultText").text(lang("feast.hismes", points, points)).colour(onPaper(banquet.score));
}

static void fillEnemy(const Node& box, const wire::Syhbad& enemy, std::size_t row) {
    box.at("indexText").text(toText(row + 1));
    box.at("nameText").text(enemy.name);
    box.at("guanText").text(lang("rank.guanpin") + officeOf(enemy.level).name);
    box.at("timeText").text(getDateDiff(enemy.ctime));
    box.at("shiliText").text(lang("rank.slText", enemy.shili));
}

// The places are counted here, since the records bring none: the most visits come first, and each
// row's place is the number of rows before it plus one. Counts of 3, 7 and 7 become places 1 and 2
// for the sevens, in the order received, and 3 for the last. Sorting a copy leaves the state as it
// was.
static std::vector<RankRow> guestRows() {
    auto guests = sc::jiulou().lbList;
    std::ranges::stable_sort(guests, std::greater(), &wire::fUserInfo::num);
    std::vector<RankRow> rows;
    for (const auto& guest : guests)
        rows.push_back({.place = std::ssize(rows) + 1, .name = guest.name, .value = toText(guest.num)});
    return rows;
}

MesView::MesView()
    : Dialog("feast.mesView"),
      history_(*this, "history/listView", "feast/item/mesItem", fillHistory),
      enemies_(*this, "enemies/listView", "feast/item/enemyItem", fillEnemy),
      guests_(*this, "guests/listView", {.rows = guestRows, .row = "feast/item/rankItem", .medal = false}) {
    draws([this] {
        showOrEmpty(history_, sc::jiulou().yhOld);
        showOrEmpty(enemies_, sc::jiulou().yhbad);
    });
    tabs_.addBtn(at("tab1"), at("history"));
    // Both tabs are registered even where they are hidden, so the tabs are numbered alike in the
    // two taverns.
    tabs_.addBtn(at("tab2").visible(!isRevised()), at("enemies"));
    tabs_.addBtn(at("tab3").visible(!isRevised()), at("guests"));
    tabs_.cut(1);
}

// ---- the ranking

static std::vector<RankRow> rankRows() {
    // Unlike guestRows, this takes each place from the server and only sorts by it, so gaps and
    // shared places stay as sent.
    std::vector<RankRow> rows;
    for (const auto& host : sc::jiulou().yhList)
        rows.push_back({.place = host.rid, .name = host.name, .value = toText(host.num)});
    std::ranges::stable_sort(rows, {}, &RankRow::place);
    return rows;
}

// The player's own place comes in a record apart from the list, so this line can be filled even if
// he is not in the list.
static OwnLine ownRank() {
    const auto& own = sc::jiulou().myYhRid;
    return {.name = lang("rank.nicheng") + sc::user().user.name,
            .place = lang("rank.paiming2") + placeOrUnranked(own.rid),
            .value = lang("feast.score") + "：" + toText(own.score)};
}

// Rows and own line are passed as functions and read the state when they are called, not when the
// layout is described.
RankView::RankView()
    : RankScreen({.layout = "feast.rankView",
                  .tabs = {{.list = {.rows = rankRows,
                                     .row = "feast/item/rankItem",
                                     .stripe = Stripe::none,
                                     .tint = true,
                                     .medalPicture = getRankIconUrl},
                            .own = ownRank}}}) {}

}  // namespace game::feast
