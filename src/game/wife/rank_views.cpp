/*
 * Shows the consort ranks as a board with folding rows, one wife's progress to the next rank, the
 * list of ranks to choose from, and the outcome. A tap on a holder opens `WifeOrderDetail`, from
 * there `WifeWeifenList`, whose choice is confirmed in `CommonDialog` before `cefeng` is sent.
 * Success comes back through `updateCefengSuccess`, to which the board listens, and opens
 * `WifeWeifenResult`. Holders are asked of the proxy at each drawing, needs and bonuses of the
 * table. A larger rank id means a higher rank, and sorting, places and promotion all rest on that.
 */
#include "game/wife/rank_views.h"
#include "game/help/help.h"
#include "gameui/dress.h"
#include "gameui/effects.h"
#include "gameui/parts/part.h"
#include "gameui/parts/rules.h"
#include "sornmvc/format.h"

namespace game::wife {

using Rank = row::WifeWeifen;

static constexpr int highRanks = 3;  // they show their empty seats, too, and are never folded

// Sorts a copy, so the table keeps its own order.
static std::vector<Rank> highestFirst() {
    auto ranks = conf().wifeWeifen.rows();
    std::ranges::sort(ranks, std::greater(), &Rank::id);
    return ranks;
}

// 1250 becomes 12.5. Dividing as a double keeps the fraction that whole numbers would lose.
static std::string inPercent(std::int64_t hundredths) { return toText(static_cast<double>(hundredths) / 100) + "%"; }
static std::string effectOf(const Rank& rank) { return lang("wife.effect_tip") + inPercent(rank.bonus); }

static std::string conditionOf(const Rank& rank) {
    return toText(rank.love) + lang("pop.qmd") + "，" + toText(rank.flower) + lang("wife.attr4");
}

// A `num` of 0 means that the seats have no limit: two holders give "(2)" there, and "(2/6)" in a
// rank of six seats.
static std::string seatsOf(const Rank& rank) {
    return "(" + toText(wives().holdersOf(rank.id).size()) + (rank.num == 0 ? "" : "/" + toText(rank.num)) + ")";
}

// ---- the board

static void fillHolder(const Node& icon, const WifeRecord& wife, bool isHighest) {
    icon.grey(wife.isInNunnery()).at("default_icon").visible(false);
    setWifeHeadImg(icon.at("icon").visible(true), wife.id, wife.dress());
    icon.at("identity1").visible(isHighest);
    icon.at("identity1_bg").visible(isHighest);
    icon.at("identity1_text").visible(isHighest).at("ntxt").text(wife.wname);
    icon.at("nameBg").visible(!isHighest).at("name").text(wife.wname);
    repeatUpAndDown(icon.at("upTip").visible(wives().canRise(wife)), 0.6, 8);
    // The handler keeps values instead of the record, which a new wife list would destroy.
    // `isAway` is therefore as it was when the icon was drawn.
    icon.onTap([id = wife.id, isAway = wife.isInNunnery()] {
        if (isAway) tip(lang("nun.inNunning"));
        else wifeOrderDetail.show(id);
    });
}

/// In lines that stand in the middle. The area becomes as high as they are.
static void showHolders(const Node& area, const Rank& rank, int place) {
    const auto holders = wives().holdersOf(rank.id);
    // A high rank with 2 seats and 1 holder gets 2 icons, the second one empty. Lower ranks get
    // one icon for each holder.
    const int seats = static_cast<int>(std::max<Id>(std::ssize(holders), place <= highRanks ? rank.num : 0));
    // The place sets the width of a line: one icon for the highest rank, two for the second, three
    // from there on. The division rounds up, so 7 seats in threes need (7 + 2) / 3 = 3 lines.
    const int perLine = std::min(place, 3), lines = (seats + perLine - 1) / perLine;
    const float scale = place == 1 ? 1.3f : place == 2 ? 1.2f : 1;
    // Taken from the area while it still has the height of a single line; after the resizing
    // below, the cells would come out too high.
    const Size cell{area.size().w / 3 * scale, area.size().h * scale};
    area.size({area.size().w, cell.h * static_cast<float>(lines)}).visible(seats > 0);
    for (int seat = 0; seat < seats; ++seat) {
        const int line = seat / perLine, inLine = std::min(perLine, seats - line * perLine);
        // The distance from the middle, in cells. A full line of three gives -1, 0 and 1, a line
        // of two -0.5 and 0.5. Of 7 seats the last line holds one, which gets 0 and stands in the
        // centre.
        const float fromMiddle = static_cast<float>(seat % perLine) - static_cast<float>(inLine - 1) / 2;
        const Node icon = area.add(loadBox("wife/order/itemIcon")).scale(scale);
        // Heights are counted from the bottom, so the first of three lines lies at 2.5 cells and
        // the last at 0.5.
        icon.place(area.size().w / 2 + fromMiddle * cell.w, (static_cast<float>(lines - line) - 0.5f) * cell.h);
        const auto* wife = seat < std::ssize(holders) ? wives().getWifeById(holders[seat]) : nullptr;
        if (wife) fillHolder(icon, *wife, place == 1);
    }
}

WifeOrderView::WifeOrderView() : Screen("wife.order.order") {
    on("helpEvent", [] { help::showHelp("weifen"); });
    // Ranks without holders start folded. The set has to be filled before the first drawing, which
    // reads it.
    for (const Rank& rank : conf().wifeWeifen.rows())
        if (wives().holdersOf(rank.id).empty()) folded_.insert(rank.id);
    listen(wives().updateCefengSuccess, wifeWeifenResult);
    draws([this] { refill(); });

    const auto ranks = highestFirst();
    // The board starts at the highest rank that somebody holds, or at the top if nobody holds one.
    // The position found serves as the row number because `drawRows()` appends in this same order.
    const auto held = std::ranges::find_if(ranks, [](const Rank& rank) { return !wives().holdersOf(rank.id).empty(); });
    board_.toRow(held == ranks.end() ? 0 : static_cast<int>(held - ranks.begin()));
}

void WifeOrderView::refill() {
    drawRows();
    std::int64_t total = 0;
    // The bonus counts once for each holder: 150 with two holders and 50 with three make 450,
    // shown as +4.5%.
    for (const Rank& rank : conf().wifeWeifen.rows()) total += rank.bonus * std::ssize(wives().holdersOf(rank.id));
    at("bottom/effect/num").text("+" + inPercent(total));
}

void WifeOrderView::drawRows() {
    board_.clearRows();
    for (int place = 0; const Rank& rank : highestFirst()) board_.append(rowOf(rank, ++place));
}

Kept WifeOrderView::rowOf(const Rank& rank, int place) {
    // A lower rank without holders can't be opened, so it has neither arrow nor tap. Once it gains
    // a holder it is still folded, but now shows the arrow and answers to taps. High ranks ignore
    // the set altogether.
    const bool isFolded = place > highRanks && folded_.contains(rank.id);
    const bool canFold = place > highRanks && !wives().holdersOf(rank.id).empty();
    Kept box = loadBox("wife/order/itemOrder");
    const Node header = box->at("btn"), middle = box->at("middle"), bottom = box->at("bottom");
    header.at("name").image(getWeifenName(rank.id));
    header.at("title").text(seatsOf(rank));
    header.at("arrow").visible(isFolded && canFold);
    if (canFold)
        header.onTap([this, id = rank.id] {
            // `erase` returns 0 if the rank wasn't folded, so one line serves both directions.
            if (!folded_.erase(id)) folded_.insert(id);
            // Has to stay last: it clears the rows, and with them the header that this handler
            // belongs to.
            drawRows();
        });
    bottom.at("condition/num").text(conditionOf(rank));
    bottom.at("effect/num").text(effectOf(rank));
    box->at("right1").visible(place == 1);
    if (place == 1) box->at("bg1").opacity(255);
    if (isFolded) middle.visible(false);
    else showHolders(middle, rank, place);
    // Only after `showHolders()`, since that changes the height of the middle part.
    stack(*box, {header, middle, bottom});
    return box;
}

// ---- one wife

static void showProgress(const Node& line, std::int64_t value, std::int64_t need) {
    // The bar stops at 100 while the text keeps the true numbers, such as 120 of 100. A need of 0
    // counts as full, so `percent()` isn't asked to divide by it.
    const bool isFull = value >= need;
    line.at("loadingBar")
        .image(isFull ? "assetsRes/res/wife/28.png" : "assetsRes/res/wife/28_1.png")
        .as<Bar>()
        .percent(isFull ? 100 : percent(value, need));
    line.at("hpVal").text(outOf(value, need));
}

WifeOrderDetail::WifeOrderDetail(Id id) : Dialog("wife.order.orderDetail") {
    on("cefeng", [id] { wifeWeifenList.show(id); });
    draws([this, id] {
        const auto* wife = wives().getWifeById(id);
        const auto* rank = conf().wifeWeifen.find(wives().rankOf(id));
        // `rankOf()` gives 0 for a wife without a holding. If the table has no such row, or she is
        // no longer among the wives, nothing is drawn.
        if (!wife || !rank) return;
        // The next rank is the one whose id is larger by 1. At the top there is none, and she is
        // measured against the needs of her own rank.
        const auto* above = conf().wifeWeifen.find(rank->id + 1);
        const Rank& next = above ? *above : *rank;
        showProgress(at("qinmiHp"), wife->love, next.love);
        showProgress(at("meiliHp"), wife->flower, next.flower);
        at("effect/num").text(effectOf(*rank));
        setWifeHeadImg(at("box/icon"), id, wife->dress());
        at("name").text(wife->wname);
        at("bg/rank").image(getWeifenName(rank->id));
    });
}

WifeWeifenList::WifeWeifenList(Id id)
    : Dialog("wife.order.weifenList"),
      wife_(id),
      held_(wives().rankOf(id)),
      ranks_(*this, "ListView_1", "wife/order/itemWeifen",
             [this](const Node& box, const Rank& rank) { fill(box, rank); }) {
    ranks_.on("choose", [this](const Rank& rank) { choose(rank); });
    ranks_.show(highestFirst());
}

void WifeWeifenList::fill(const Node& box, const Rank& rank) const {
    const auto* wife = wives().getWifeById(wife_);
    box.at("name").text(rank.name);
    box.at("num").text(seatsOf(rank));
    box.at("sign").image("assetsRes/res/wife/rankSign" + toText(rank.id) + ".png");
    box.at("love").text(toText(rank.love));
    box.at("charm").text(toText(rank.flower));
    // Tells only whether she qualifies; free seats are checked apart, in `choose()`.
    box.at("button").as<engine::Button>().bright(wife && wife->qualifiesFor(rank));
    box.at("tip").visible(rank.id == held_);
}

void WifeWeifenList::choose(const Rank& rank) const {
    constexpr Colour ink{44, 44, 44}, blood{94, 8, 8};
    if (rank.id == held_) return;
    // A rank without a limit passes. One with 2 seats and 2 holders ends here with a tip, before
    // anything is asked or sent.
    if (rank.num > 0 && std::ssize(wives().holdersOf(rank.id)) >= rank.num) return tip(lang("wife.tip1"));
    // Goes into the answer by value, as the question outlives this call. The rank she leaves is
    // noted now, because after the change the proxy would name the new one.
    const Conferral conferral{.wife = wife_, .from = held_, .to = rank.id};
    showCommonConfirm({{.text = lang("wife.cefengAsk"), .colour = ink},
                       {.text = conf().wife[wife_].wname, .colour = blood},
                       {.text = lang("wife.cefengAs"), .colour = ink},
                       {.text = rank.name, .colour = blood}},
                      {{lang("login.sure"), [conferral] { cefeng(conferral); }}, {lang("login.cancle")}});
}

WifeWeifenResult::WifeWeifenResult(const Conferral& conferral) : Dialog("wife.order.cefengResult") {
    // "fail" is the panel for a lower rank, not for a refusal: this dialog follows only a change
    // that went through.
    const bool isUp = conferral.to > conferral.from;
    const Node panel = at(isUp ? "win" : "fail").visible(true);
    // The side is the first half of the node names, as in "curWeifen" and "nextEffect".
    for (const auto& [side, rank] : {std::pair<std::string, Id>("cur", conferral.from), {"next", conferral.to}}) {
        panel.at(side + "Weifen").image(getWeifenName(rank));
        panel.at(side + "Effect").text(lang("common.text", inPercent(conf().wifeWeifen[rank].bonus)));
    }
    const auto* wife = wives().getWifeById(conferral.wife);
    if (!isUp || !wife) return;
    setWifeImg(panel.at("box/body"), wife->id, wife->dress());
    feel(panel.at("box/body"), "glad");
    repeatRotateCircle(panel.at("rays"));
}

CommonDialog::CommonDialog(const Question& question) : Dialog("wife.order.dialog") {
    at("Text_1").text(question.text);
    at("box").as<RichText>().runs(question.runs);
    const auto offer = [this](std::string_view button, const PopupButton& answer) {
        at(button).at("name").text(answer.text);
        at(button).onTap([this, run = answer.run] {
            // Closes before the answer runs, so that an answer which asks a further question
            // doesn't find this dialog still open. An answer without a function, such as the
            // cancel of `choose()`, only closes.
            PanelUI::close();
            if (run) run();
        });
    };
    // With any other number of answers neither button gets a text or a handler.
    if (question.answers.size() != 2) return;
    offer("sureBtn", question.answers[0]);
    offer("cancelBtn", question.answers[1]);
}

}  // namespace game::wife
