/*
 * Draws rankings as plain rows, as rows under dates, or in tabs with cards for the first places
 * and a line for the player. RankList asks its spec for rows at each drawing and fills an inner
 * list that it makes the first time. RankTabs keeps the number of the chosen tab, 0 until one is
 * chosen. Choosing a tab replaces the RankList, fills the cards and the own line, and last calls
 * the tab's request; later draws refill the same RankList.
 */
#include "gameui/parts/rank_list.h"
#include <algorithm>
#include "gameui/fit_text.h"
#include "gameui/list.h"
#include "gameui/parts/title_badge.h"
#include "gameui/rankings.h"

// ---- a row

static void showRank(const Node& box, Id place, const RankListSpec& spec) {
    const Node medal = box.find("rankImage"), text = box.find("rankText"), plate = box.find("rankbg");
    // In a row with a plate, the plate is shown or hidden in place of the bare text.
    const Node number = plate ? plate : text;
    std::vector<Node> tinted;
    if (spec.tint) tinted = {box.find("nameText"), box.find("infoText"), box.find("guanText"), box.find("area")};
    showPlace(place, medal, number, tinted);
    for (const Id i : {1, 2, 3}) box.find("plaque" + toText(i)).visible(spec.medal && i == place);
    // This and the next line follow showPlace so that the spec has the last word on what is
    // visible.
    if (!spec.medal) medal.visible(false);
    if (!spec.medal || spec.number) number.visible(true);
    if (!spec.numberKey.empty()) text.text(lang(spec.numberKey, place));
    if (!spec.medalPicture || !medal.visible()) return;
    // For place 2 the picture goes into the medal's "img2" if there is one, otherwise onto the
    // medal itself.
    const Node one = medal.find("img" + toText(place));
    (one ? one : medal).image(spec.medalPicture(place));
}

/// Where the value shares its line with a column on its left, it keeps clear of that.
static void showValue(const Node& box, const std::string& words) {
    constexpr float gap = 6;
    // The scale goes back to 1 first, as a box that is used again may still be shrunk from a
    // longer value.
    const Node value = box.find("infoText").text(words).scale(1), middle = box.find("guanText");
    const bool isUsed = box.find("guanImage").visible() || !middle.text().empty();
    // The middle column is measured from its centre, hence half its width: value at 400, middle at
    // 200 and 80 wide leave 400 - 200 - 40 - 6 = 154.
    const float room = value.place().x - middle.place().x - middle.size().w / 2 - gap;
    if (isUsed && middle.place().y == value.place().y && room > 0) fitText(value, words, room);
}

static void showTexts(const Node& box, const RankRow& row, const RankListSpec& spec, bool isTaken) {
    box.find("nameText").text(row.name);
    const bool hasArea = static_cast<bool>(box.find("area").text(row.server));
    // A row without an "area" node puts the server above the extra text, with a line break only if
    // both are there.
    const std::string server = hasArea ? "" : row.server, between = server.empty() || row.extra.empty() ? "" : "\n";
    showTitleBadge(box.find("guanImage"), row.title, box.find("guanText"), server + between + row.extra);
    showValue(box, row.value);
    if (spec.tap) box.onTap([tap = spec.tap, row] { tap(row); }).touchable(isTaken);
    if (spec.more) spec.more(box, row);
}

static void fillRow(const Node& box, const RankRow& row, const RankListSpec& spec) {
    // Place 3 has its background under Stripe::odd and none under the opposite stripe.
    box.find("bg").visible(spec.stripe != Stripe::none && (row.place % 2 == 1) == (spec.stripe == Stripe::odd));
    showRank(box, row.place, spec);
    // Places that showRows only fills up have neither uid nor name, so they take no tap.
    showTexts(box, row, spec, row.uid != 0 || !row.name.empty());
}

static std::string layoutOfRows(const RankListSpec& spec) {
    return !spec.row.empty() ? spec.row : spec.tint ? "common/rankRowPlate" : "common/rankRow";
}

// ---- the list

/// With neither, the day above it had no places.
struct RankDayLine {
    std::optional<std::string> date{};
    std::optional<RankRow> row{};
};

// The area is a node of the view and stays when a tab replaces its RankList, so each inner list
// takes the kit's scroll listener off as it goes.
struct RankList::Rows : List<RankRow> {
    using List::List;
    ~Rows() { area().onScroll({}, Scroll::Listener::kit); }
};

struct RankList::Days : List<RankDayLine> {
    using List::List;
    ~Days() { area().onScroll({}, Scroll::Listener::kit); }
};

static void fillDayLine(const Node& box, const RankDayLine& line, const RankListSpec& spec) {
    box.at("dateImg").visible(line.date.has_value()).at("datetxt").text(line.date.value_or(""));
    box.at("nobody").visible(!line.date && !line.row);
    const Node place = box.at("place").visible(line.row.has_value());
    if (!line.row) return;
    // A box may be filled again for another line, so the row loaded into it the first time is
    // reused; loading at each filling would pile rows up.
    const auto known = place.children();
    const Node row = known.empty() ? place.add(loadBox(layoutOfRows(spec))).place(0, 0) : known.front();
    fillRow(row, *line.row, spec);
}

RankList::RankList(const Site& site, std::string_view path, RankListSpec spec)
    : area_(site.at(path).as<engine::List>()), spec_(std::move(spec)), drawing_(site, [this] {
          if (spec_.days) showDays();
          else showRows();
      }) {}

// The body runs before the members are destroyed, so the rows leave the area while the inner list
// that fills them still stands.
RankList::~RankList() { area_.clearRows(); }

void RankList::showRows() {
    if (!rows_) {
        area_.clearRows();
        rows_ = std::make_unique<Rows>(area_, "", layoutOfRows(spec_),
                                       [this](const Node& box, const RankRow& row) { fillRow(box, row, spec_); });
    }
    auto rows = spec_.rows ? spec_.rows() : std::vector<RankRow>();
    // Fills up to `filled`: after a last place of 3 with `filled` 5 come 4 and 5, and an empty
    // list starts at 1. A last place below 0 counts as 0.
    for (Id place = rows.empty() ? 1 : std::max<Id>(rows.back().place, 0) + 1; place <= spec_.filled; ++place)
        rows.push_back({place});
    // Asked before the rows are moved away on the next line.
    showEmpty(area_, rows.empty());
    rows_->show(std::move(rows));
}

void RankList::showDays() {
    if (!days_)
        days_ =
            std::make_unique<Days>(area_.clearRows(), "", "common/rankDay",
                                   [this](const Node& box, const RankDayLine& line) { fillDayLine(box, line, spec_); });
    // Days are flattened into one list: a day with two rows gives three lines, one without rows
    // gives its date and an empty line.
    std::vector<RankDayLine> lines;
    for (const RankDay& day : spec_.days()) {
        lines.push_back({.date = day.date});
        for (const RankRow& row : day.rows) lines.push_back({.row = row});
        if (day.rows.empty()) lines.emplace_back();
    }
    showOrEmpty(*days_, std::move(lines));
}

// ---- the screen

RankTabs::RankTabs(PanelUI& view, RankScreenSpec spec)
    : site_(view), spec_(std::move(spec)), drawing_(site_, [this] { draw(); }) {
    const auto nodeAt = [&](const std::string& path) { return path.empty() ? Node() : site_.at(path); };
    for (const RankTab& tab : spec_.tabs) tabs_.addBtn(nodeAt(tab.button), nodeAt(tab.box));
    tabs_.onCut([this](int number) { choose(number); });
}

// `opened` may choose a tab itself, so current_ is looked at again before the first one is cut. On
// later draws the own line is renewed only if the tab has `ownLive`.
void RankTabs::draw() {
    if (current_ != 0) {
        list_->refill();
        return drawRest(tab().ownLive);
    }
    if (spec_.opened) spec_.opened();
    if (current_ == 0) cut(spec_.first);
}

// Tabs count from 1, so this is valid only after a tab has been chosen.
const RankTab& RankTabs::tab() const { return spec_.tabs[static_cast<std::size_t>(current_ - 1)]; }

// The tab's own box goes first, so tabs can each have a node of the same name or share one of the
// view.
Node RankTabs::find(std::string_view name) const {
    const Node inBox = site_.at(tab().box).find(name);
    return inBox ? inBox : site_.find(name);
}

/// Where nobody has a line of his own, the list reaches down to the edge.
static void makeRoom(const Node& table, const Node& own, bool isShown) {
    constexpr float gap = 8;
    // The visibility of the own line tells whether room was made already, so repeated calls do not
    // add up.
    if (!own || own.visible() == isShown) return;
    const float more = (own.size().h + gap) * (isShown ? -1.0f : 1.0f);
    const Point place = table.place();
    table.size({table.size().w, table.size().h + more}).place(place.x, place.y - more / 2);
    own.visible(isShown);
}

void RankTabs::choose(int number) {
    current_ = number;
    constexpr std::string_view columns[] = {"name", "extra", "value"};
    for (std::size_t i = 0; i < std::min(tab().heads.size(), std::size(columns)); ++i)
        find("head").at(columns[i]).text(tab().heads[i]);

    // Works on a copy, so that the tab's own `rows` still gives everybody and drawRest can fill
    // the cards from it.
    RankListSpec list = tab().list;
    if (list.rows)
        list.rows = [this] {
            auto rows = tab().list.rows();
            // With three cards and ten rows the list begins at the fourth; with only two rows both
            // are taken out and nothing is left.
            rows.erase(rows.begin(), rows.begin() + std::min<std::ptrdiff_t>(tab().cards, std::ssize(rows)));
            return rows;
        };
    makeRoom(find("table"), find("myInfo"), static_cast<bool>(tab().own));
    // emplace destroys the former RankList first, which clears the shared area before the new one
    // uses it.
    list_.emplace(Site(site_.view, find("listView")), "", std::move(list));
    find("listView").as<Scroll>().to(0);
    drawRest(true);
    // Last, so that what is known already is on show before an answer comes.
    if (tab().request) tab().request();
}

void RankTabs::drawRest(bool withOwn) {
    const auto rows = tab().cards > 0 && tab().list.rows ? tab().list.rows() : std::vector<RankRow>();
    for (Id place = 1; place <= tab().cards; ++place) {
        const bool isTaken = place <= std::ssize(rows);  // by position: of two who share a place neither is lost
        const RankRow nobody{.place = place, .name = "-", .value = "-"};
        const Node card = find("btnRank" + toText(place));
        showTexts(card, isTaken ? rows[place - 1] : nobody, tab().list, isTaken);
        card.find("vacant").visible(!isTaken);
    }
    // The list has only those after the cards. If the cards hold everybody it is empty and shows
    // its notice, which is hidden again here because there are people.
    if (!rows.empty()) showEmpty(find("listView"), false);
    if (withOwn) showOwn();
    if (tab().drawn) tab().drawn();
}

void RankTabs::showOwn() const {
    const Node info = find("myInfo");
    const auto own = tab().own ? tab().own() : std::nullopt;
    // A tab without `own` has had the line hidden by makeRoom; if `own` gives nothing, the texts
    // stay as they are.
    if (!own) return;
    info.find("name").text(own->name);
    info.find("rank").text(own->place);
    info.find("score").text(own->value);
    info.find("area").text(own->server);
}
