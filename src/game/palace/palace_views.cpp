/*
 * Draws the throne room, its dialogs, and the greeting and salary parts that other palace screens
 * share. PalaceView splits the titles into plaques of at most two holders, lists them in a strip
 * and shows the selected one on the stages. refill rebuilds the plaques, select changes the choice
 * with a slide, and both end in showPlaque, which copies the plaque to shown_. The stages read
 * shown_ when refilled, so it has to be set before them.
 */
#include "game/palace/palace_views.h"
#include <algorithm>
#include "conf/conf.h"
#include "conf/player.h"
#include "engine/action.h"
#include "gameui/chance.h"
#include "gameui/effects.h"
#include "gameui/names.h"
#include "gameui/parts/attribute_lines.h"
#include "gameui/parts/claim.h"
#include "gameui/parts/part.h"
#include "gameui/pictures.h"
#include "gameui/switches.h"
#include "sc/household.h"
#include "sc/player.h"
#include "sornmvc/format.h"

namespace game::palace {

constexpr ArtPaths getUserTitle4IconUrl{"player/court/jobbt/*d.png"};  // court title button, pressed

// ---- what both palaces show

static void showGreeting(PanelUI& view) {
    const Node panel = view.at("greeting"), button = panel.at("qingAnBtn"), stamp = panel.at("greetedImg");
    view.draws([=] {
        const auto& rank = officeOf(sc::user().user.level);
        panel.at("guanText").text(lang("palace.myGuan", rank.name));
        panel.at("salaryText").text(lang("palace.salary", rank.qingAn));
        panel.at("goldText").text(toText(rank.qingAn));
        // Type 0 shows the button and type 1 the stamp; with another value neither is seen.
        button.visible(sc::huanggong().qingAn.type == 0);
        showStamp(stamp, sc::huanggong().qingAn.type == 1);
    });
}

/// That it has been collected is shown only to one who has just done so.
static void showSalary(PanelUI& view, const std::function<void(const Node& salary)>& pulse) {
    constexpr Id ready = 1, collected = 2;
    const Node collect = view.at("getImg").onTap(forKingRwd), done = view.at("gotImg");
    pulse(collect);
    view.draws([=] {
        const bool isReady = sc::chenghao().wyrwd.get == ready;
        collect.visible(isReady);
        // When the salary is not ready, the mark is left as it is: hiding it here would wipe out
        // what the listener below has just shown.
        if (isReady) done.visible(false);
    });
    view.listen(proxy<PalaceProxy>().upKingReveice, [=] { done.visible(sc::chenghao().wyrwd.get == collected); });
}

// The nodes of both parts must exist in the view's layout. The pulse is given to the salary button
// once, here, and not at each redraw.
void showAudience(PanelUI& view, const std::function<void(const Node& salary)>& pulse) {
    showGreeting(view);
    showSalary(view, pulse);
    for (const char* arrow : {"lastBtn", "nextBtn"}) repeatScale(view.at(arrow));
}

void showPastKing(const Node& box, Id number, std::string_view name, std::int64_t since) {
    box.at("rankText").text(toText(number));
    box.at("nameText").text(name);
    box.at("timeText").text(timeStamp(since));
}

// ---- the throne room

bool PalaceView::Plaque::iAmHere() const { return findById(kings, sc::user().user.uid) != nullptr; }

PalaceView::PalaceView()
    : Screen("palace.palace"),
      strip_(*this, "ListView", "palace/palace1", [this](const Node& box, const Plaque& plaque, std::size_t index) {
          // The board depends on selected_, so the strip has to be shown again after each change
          // of choice, as select and refill do.
          const ArtPaths board = index == selected_ ? getUserTitle4IconUrl : getUserTitle3IconUrl;
          box.at("btn").image(board(plaque.id)).onTap([this, index] { select(index); });
          box.at("part").visible(plaque.part > 0).at("number").text(toText(plaque.part));
      }) {
    showAudience(*this, repeatScale);
    if (isSwitchedOn("isChangeTalk")) at("greeting/qingAnBtn").text(lang("rank.no_mobai"));
    on("qingAnEvent", [] { qingAn(0, 0); });
    on("lastEvent", [this] { page(-1); });
    on("nextEvent", [this] { page(1); });
    // shown_ is read at the tap, so the declaration is for the title on view then.
    on("editEvent", [this] { reNameView.show(shown_.chid); });
    on("kingListEvent", showKingHistory);
    draws([this] { refill(); });
    // refill makes sure that selected_ names a row, so this has to stay after draws.
    strip_.toRow(*selected_);
}

/// The place of one holder on a plaque of so many.
StageSpec PalaceView::slot(std::size_t holder, std::size_t of) {
    // A stage stays empty unless the plaque has just as many holders as it is made for. That check
    // also keeps the index valid: the second of two is read only when there are two.
    const auto holders = [=, this]() -> std::vector<Holder> {
        if (shown_.kings.size() != of) return {};
        const auto& king = shown_.kings[holder];
        const std::string_view pose = of == 1 ? "reading" : holder == 0 ? "tablet" : "speech";
        return {{figureOf(king), king.name, getUserTitle2IconUrl(shown_.chid), king.xuanyan, king.id, pose}};
    };
    const auto more = [=, this](const Holder* king) {
        constexpr int few = 72;
        constexpr float moreRoom = 64;              // above the bubble
        // This also runs while two holders are shown, as the single stage is empty then; nothing
        // is seen of it, because showPlaque hides holders/one.
        if (of == 1 && !king && !plaques_.empty())  // a vacant title is shown, too
            at("holders/one/title").visible(true).image(getUserTitle2IconUrl(shown_.chid));
        if (of == 1 || !king) return;  // two stand smaller, their words make up for it
        const Node bubble = at(holder == 0 ? "holders/two/left" : "holders/two/right").at("bubble");
        const bool areFew = displayLength(king->words) <= few;
        // The size is worked out from the laid-out one, so that the extra room does not pile up
        // with each refill. Words of display length 72 keep the bubble and font 30; at 73 it grows
        // by 64 and the font drops to 26.
        for (const Node& part : {bubble, bubble.at("text")}) {
            const Size size = part.laidOut().size;
            part.size({size.w, size.h + (areFew ? 0 : moreRoom)});
        }
        bubble.at("text").as<engine::Label>().fontSize(areFew ? 30 : 26);
    };
    const auto tap = [=, this](const Holder&) { showKingView(shown_.kings[holder]); };
    return {.holders = holders, .tap = tap, .more = more};
}

void PalaceView::refill() {
    plaques_.clear();
    for (const Title& title : PalaceProxy::kingsInfo()) {
        if (title.kings.empty()) plaques_.push_back({title.id, title.chid});
        for (std::size_t i = 0; i < title.kings.size(); ++i) {
            // Only titles with more than two holders are numbered. Five holders make three
            // plaques: the first two in part 1, the next two in part 2, the last alone in part 3.
            // Each even index opens a plaque, and the odd one after it joins. A vacant title gets
            // one empty plaque.
            const int part = title.kings.size() > 2 ? static_cast<int>(i) / 2 + 1 : 0;
            if (i % 2 == 0) plaques_.push_back({title.id, title.chid, {}, part});
            plaques_.back().kings.push_back(title.kings[i]);
        }
    }
    // The choice is kept by position, and made anew only if there is none or the list has become
    // too short. It comes before strip_.show, which marks the selected row.
    if (!selected_ || *selected_ >= plaques_.size()) selected_ = firstChoice();
    strip_.show(plaques_);
    showPlaque();
}

/// The player's own, else any that somebody holds.
std::size_t PalaceView::firstChoice() const {
    // The first plaque with the player on it ends the search. If nobody holds anything the answer
    // is 0, also for an empty list, which is why page and showPlaque check for that themselves.
    std::vector<std::size_t> held;
    for (std::size_t i = 0; i < plaques_.size(); ++i) {
        if (plaques_[i].iAmHere()) return i;
        if (!plaques_[i].kings.empty()) held.push_back(i);
    }
    return held.empty() ? 0 : anyOf(held);
}

void PalaceView::select(std::size_t plaque) {
    using namespace engine;
    constexpr double sliding = 0.15;  // seconds, each way
    if (plaque == selected_) return;
    // A slide still under way is stopped first. If its showPlaque had not run yet nothing is lost,
    // as the new slide shows the newest choice.
    const Node holders = at("holders").stopActions();
    // The side is picked while selected_ still holds the old row: a later plaque sends the holders
    // off to the right, an earlier one to the left. They return from the same side.
    const Point rest = holders.laidOut().place, away{rest.x + (plaque > selected_ ? 1 : -1) * screenSize.w, rest.y};
    // The content changes while the holders are out of sight, 0.15 seconds in. selected_ is set
    // just below, before that call comes, so showPlaque finds the new row; until then shown_ is
    // still the old plaque.
    holders.run(inTurn({moveTo(sliding, away), call([this] { showPlaque(); }), moveTo(sliding, rest)}));
    selected_ = plaque;
    strip_.show(plaques_);
}

void PalaceView::page(int way) {
    if (plaques_.empty()) return;
    // The cast to a signed type lets a step back from row 0 give -1 instead of a huge unsigned
    // number, before numberRound brings it into the range of rows.
    select(numberRound(static_cast<Id>(*selected_) + way, 0, std::ssize(plaques_) - 1));
    strip_.toRow(*selected_, 1);
}

void PalaceView::showPlaque() {
    if (plaques_.empty()) return;
    // A copy, taken first, because the edit button, the stages and the vacant seat below all
    // depend on it.
    shown_ = plaques_[*selected_];
    at("editBtn").visible(shown_.iAmHere());
    at("holders/two").visible(shown_.kings.size() == 2);
    // All three are refilled each time, so those that do not fit the number of holders are emptied
    // of the previous ones.
    for (PersonStage* stage : {&alone_, &left_, &right_}) stage->refill();

    const Node one = at("holders/one").visible(shown_.kings.size() < 2);
    one.place(0, shown_.kings.empty() ? at("holders/vacantSeat").place().y : 0);  // his robe lies there, and waits
    one.at("vacant/titleName").image(getUserTitle1IconUrl(shown_.chid)).as<Picture>().natural();
}

// ---- the dialogs

void KingHistoryView::fill(const Node& box, const Line& line) {
    // A line is one of three things: a title if it has a chid, a past holder if it has a king, and
    // the column headings if it has neither.
    const Node title = box.at("titleImg").visible(line.chid != 0);
    if (line.chid != 0) title.image(getUserTitle1IconUrl(line.chid)).as<Picture>().natural();
    box.at("columns").visible(line.chid == 0 && !line.king);
    box.at("king").visible(line.king.has_value());
    if (line.king) showPastKing(box.at("king/box"), line.king->rid, line.king->name, line.king->num);
}

KingHistoryView::KingHistoryView() : Dialog("palace.palace2") {
    std::vector<Line> lines;
    for (const Title& title : PalaceProxy::kingsInfo()) {
        if (title.pastKings.empty()) continue;
        lines.push_back({.chid = title.chid});
        // The empty line becomes the column headings. A title with two past holders thus takes
        // four lines; one without any is left out altogether.
        lines.emplace_back();
        for (const auto& king : title.pastKings) lines.push_back({.king = king});
    }
    showOrEmpty(lines_, std::move(lines));
}

KingDetailView::KingDetailView(const wire::FuserData& king) : Dialog("palace.palace5") {
    const auto& ep = king.ep;
    const std::string lines[] = {
        lang("rank.no", king.id),       lang("rank.guanpin") + "：" + officeOf(king.level).name,
        lang("rank.slText", sumOf(ep)), lang("rank.zjText", king.exp),
        lang("rank.wlText", ep.e1),     lang("rank.zlText", ep.e2),
        lang("rank.zzText", ep.e3),     lang("rank.mlText", ep.e4),
        lang("rank.qmText", king.love)};
    // The order of the array is the order on the sheet: the first text goes to line1, the ninth to
    // line9, so a new text needs a node of its own.
    for (int number = 1; const std::string& line : lines) at("sheet/line" + toText(number++)).text(line);
    at("nameText").text(king.name);
    if (king.chenghao > 0) at("titleImg").visible(true).image(getUserTitle2IconUrl(king.chenghao));
    if (king.vip > 0) at("vipImg").visible(true).image(getVipIconUrl(king.vip));
    getRoleImg(at("niche/figure"), figureOf(king), "reading");
    repeatRotateCircle(at("niche/dragon"));
}

ReNameView::ReNameView(Id title) : Dialog("palace.palace6", "cancle") {
    // The dialog closes as soon as the request is on its way; the tip that confirms it comes
    // later, from the command.
    on("ok", [this, title] {
        setKingDec(title, words_.typed());
        reNameView.hide();
    });
}

}  // namespace game::palace
