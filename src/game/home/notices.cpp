/*
 * Reads the texts of notices and shows them on a board of folding rows. readItems splits a text
 * into items, from which formatStr makes markup for the newer notices and readRuns makes runs for
 * the older ones. Each view adds its rows, fills their bodies and only then calls open, which
 * measures those bodies. open keeps the open row and the start of each row, and the next call
 * glides from there.
 */
#include "game/home/notices.h"
#include <algorithm>
#include "engine/action.h"
#include "game/home/home.h"
#include "gameui/colours.h"
#include "gameui/literal.h"
#include "gameui/some.h"
#include "gameui/twilight.h"
#include "sc/chat.h"

namespace game::home {

// ---- the texts

namespace {
// Empty means not given; the readers choose their own defaults.
struct Item {
    std::string text{}, size{}, colour{};  // as they are written
};
}  // namespace

static std::string wordsOf(const Literal& field) { return field.number() ? toText(*field.number()) : field.text(); }

/// None unless it is a list of texts, numbers, and groups of those.
static std::optional<std::vector<Item>> readItems(std::string_view list) {
    // Anything that is no literal, no list or an empty list yields none, and the callers then show
    // the text as it stands.
    const auto whole = Literal::read(list);
    const auto entries = whole ? whole->list() : std::nullopt;
    if (!entries || entries->empty()) return std::nullopt;
    std::vector<Item> items;
    for (const Literal& entry : *entries) {
        // Lone numbers are dropped, so a list of nothing else gives no items, which is not the
        // same as none.
        if (entry.number()) continue;
        const auto fields = entry.isTable() ? entry.list() : std::vector{entry};
        // An empty group or a deeper nesting rejects the whole text, not just this entry.
        if (!fields || fields->empty() || std::ranges::any_of(*fields, &Literal::isTable)) return std::nullopt;
        // Later fields may be missing: a group of Hi and 30 has the text Hi, the size 30 and no
        // colour.
        const auto field = [&](std::size_t i) { return i < fields->size() ? wordsOf((*fields)[i]) : ""; };
        items.push_back({field(0), field(1), field(2)});
    }
    return items;
}

std::string formatStr(const std::string& text) {
    std::string markup;
    // The braces make a list of the bare entries. A group of Hi and 30 becomes a div with
    // fontsize=30 around Hi.
    for (const Item& item : readItems("{" + text + "}").value_or(std::vector<Item>{{text}})) {
        const std::string colour = item.colour.empty() ? "" : "fontcolor=" + item.colour + " ";
        markup += "<div " + colour + (item.size.empty() ? "" : "fontsize=" + item.size) + ">" + item.text + "</div>";
    }
    return markup;
}

Runs readRuns(const std::string& text) {
    constexpr std::string_view opening = "return";
    constexpr double usual = 25, smallest = 1, largest = 200;
    // Here the list has to follow the word "return"; a text without it is one plain run.
    const auto items = text.starts_with(opening) ? readItems(text.substr(opening.size())) : std::nullopt;
    Runs runs;
    for (const Item& item : items.value_or(std::vector<Item>{{text}})) {
        double size = usual;
        // Written as a negation so that a value that is not a number fails, too. No size, 0 or 300
        // all give 25.
        if (!fromText(item.size, size) || !(size >= smallest && size <= largest)) size = usual;
        runs.push_back({item.text, static_cast<float>(size), readColour(item.colour).value_or(Colour{0, 0, 0})});
    }
    return runs;
}

// ---- the boards

Board::Board() : Dialog("gonggaoView") {}

void Board::close() {
    proxy<HomeProxy>().isFirst = false;
    Dialog::close();
}

static constexpr double folding = 0.25;

static void fold(const Node& row, bool opens) {
    const Node body = row.at("mesbg");
    row.at("arrow").mirror(false, opens);
    // A fade still under way is stopped first; the body is hidden only after its own fade, in half
    // the time of the glide.
    if (opens) showDark(body);
    else body.stopActions().run(engine::inTurn({engine::fadeOut(folding / 2), engine::hide()}));
}

Node Board::addRow(std::string_view layout, std::function<void(std::size_t row)> tapped) {
    // The number is taken before the row is added, so it equals its place in rows_. Rows must not
    // be removed or reordered later.
    const auto tell = [row = rows_.size(), tapped = std::move(tapped)](const ControlEvent&) { tapped(row); };
    return rows_.emplace_back(area_.content().add(loadBox(layout, tell)).anchor(0, 1));
}

/// The row that he has tapped stays under his finger, the others glide.
void Board::open(std::optional<std::size_t> row) {
    // When a row is only closed, that row is the one under his finger.
    const auto last = std::exchange(open_, row), tapped = row ? row : last;
    std::vector<float> starts;
    float length = 0;
    for (std::size_t i = 0; i < rows_.size(); ++i) {
        starts.push_back(length);
        // Only the open row counts with its body. Three rows of 60 with a body of 200 in the
        // second start at 0, 60 and 320, and the length is 380.
        length += rows_[i].size().h + (i == row ? rows_[i].at("mesbg").size().h : 0);
    }
    constexpr float garden = 210;  // it needs so much room below the rows
    find("garden").visible(area_.size().h - length >= garden);
    // Never shorter than the area, which keeps few rows at the top and the upper bound of the
    // clamp below from going under 0.
    length = std::max(length, area_.size().h);
    const auto before = std::exchange(starts_, starts);
    // If a body of 200 closes above the tapped row, its start moves by -200, and the offset goes
    // from 250 to 50 to match.
    const float offset = area_.offset(), shift = before.empty() || !tapped ? 0 : starts[*tapped] - before[*tapped];
    const float goal = std::clamp(offset + shift, 0.0f, length - area_.size().h);
    area_.contentSize({area_.size().w, length}).to(goal);
    for (std::size_t i = 0; i < rows_.size(); ++i) {
        // Places count from the bottom, starts from the top. The way is what a row seems to move
        // on the screen after scrolling; for the tapped one it is 0 unless the clamp cut in.
        const float home = length - starts[i], way = before.empty() ? 0 : starts[i] - before[i] - (goal - offset);
        // At the first layout there is nothing to glide from, so the bodies are shown or hidden
        // directly.
        if (before.empty()) rows_[i].at("mesbg").visible(i == row);
        if ((i == row) != (i == last)) fold(rows_[i], i == row);
        // A glide still running is stopped, or a quick second tap would leave two moves at work on
        // one row.
        rows_[i].stopActions().place(0, home + way).run(engine::easeOut(2, engine::moveTo(folding, {0, home})));
    }
}

static Node addMarkup(const Node& place, const std::string& markup, float points, float widest) {
    return place.add(richText({}, {widest, 0}))
        .as<RichText>()
        .style(points, {255, 255, 255})
        .markup(markup)
        .place(0, 0);
}

NewNoticeView::NewNoticeView() {
    constexpr float margins = 70, bodyWidth = 500, titleWidth = 475;  // the title ends before the arrow
    for (const auto& notice : some(sc::notice().listNew)) {
        // A tap on the open row closes it, so here all rows may be folded.
        const Node row =
            addRow("newGonggaoItem", [this](std::size_t i) { open(open_ == i ? std::nullopt : std::optional(i)); });
        addMarkup(row.at("title"), formatStr(notice.header) + formatStr(notice.title), 25, titleWidth).anchor(0, 0.5f);
        const Node sheet = row.at("mesbg"),
                   body = addMarkup(sheet.at("body"), formatStr(notice.body), 22, bodyWidth).anchor(0, 1);
        // The sheet gets its height from the finished text, and before open, which adds it to the
        // length.
        sheet.size({sheet.size().w, body.as<RichText>().textSize().h + margins});
    }
    open(0);
}

NoticeView::NoticeView() {
    for (const auto& notice : some(sc::notice().list)) {
        const Node row = addRow("gonggaoItem", [this](std::size_t i) { open(i); });
        Runs title = readRuns(notice.title);
        // Keeps the first run alone, and supplies an empty one if the text gave none.
        title.resize(1);
        row.at("TitleSecond").add(richText(std::move(title))).anchor(0, 0.5f).place(0, 0);
        createRichText(row.at("mesbg/content"), readRuns(notice.body));
    }
    // Here a tap always names a row, so one stays open.
    open(0);
}

}  // namespace game::home
