/*
 * Shows the nursery, the naming dialog and the card of an examined child. Drawing the nursery runs
 * refill(), which copies the young children, lists the owned seats plus one more, and then updates
 * the details, the progress and the buttons for the chosen seat. Lessons are animated by comparing
 * the child's record with the progress shown last, while signals from the proxy add the effects of
 * a risen level. The red and the one-key button change their meaning with the state of the
 * children, so drawing also stores what a tap on them will send.
 */
#include "game/child/child_views.h"
#include <algorithm>
#include <numeric>
#include "conf/child.h"
#include "conf/row_up_to.h"
#include "conf/vip.h"
#include "game/bag/bag.h"
#include "game/help/help.h"
#include "game/marry/marry.h"
#include "game/player/player.h"
#include "game/sound/sound.h"
#include "game/sys/sys.h"
#include "game/vip/vip.h"
#include "game/wife/wife.h"
#include "game/xingQin/xingQin.h"
#include "gameui/alternate_layouts.h"
#include "gameui/colours.h"
#include "gameui/effects.h"
#include "gameui/parts/attribute_lines.h"
#include "gameui/parts/countdown.h"
#include "gameui/switches.h"
#include "gameui/twilight.h"
#include "sornmvc/format.h"

namespace game::child {

constexpr ArtPaths getChildHonorNameIconUrl{"child/rongyuName/*.png"};  // honour name

namespace State = wire::SomState;

static constexpr Id rowsInView = 5, mostSeats = 100;  // whatever the server says

// A count of -1 becomes 0 and one of 250 becomes 100, so the list that refill() builds from it has
// between 1 and 101 rows.
static Id ownedSeats() { return std::clamp<Id>(sc::son().base.seat, 0, mostSeats); }
static Id mostVitality() { return vip::getVipConf().sonpow; }
// An unnamed child shows a fixed text in place of its name field.
static std::string nameOf(const Child& child) { return child.state == State::tName ? lang("child.tName") : child.name; }

ChildView::ChildView()
    : Screen("child.childView"),
      seats_(*this, "listView", "child/childItem", [this](const Node& box, Id seat) { fillSeat(box, seat); }) {
    xingQin::sendXQCGlist();
    on("helpEvent", [] { help::showHelp("child"); });
    on("redEvent", [this] { redBtn(redState_); });
    on("yellowEvent", foster);
    on("oneKeyEvent", [this] { oneKey(oneKeyState_); });
    // The name button serves both cases: a child still without a name takes the same path as the
    // red button, any other is renamed. It relies on redState_, which showAction() sets even while
    // the red button is hidden.
    on("reName", [this] {
        if (redState_ == giveName) redBtn(giveName);
        else reName();
    });
    on("roleMusicEvent", [this] { speak(); });
    seats_.on("childInfo", [this](Id seat) { tapSeat(seat); });

    listen(children_.fosterBack, [this] { fosterBack(); });
    listen(children_.upTypeFunc, [this](Lesson lesson, Id seat) { upTypeFunc(lesson, seat); });

    at("txt_info/text").text(lang(milder("child.info")));
    draws([this] { refill(); });
    // With five owned seats the extra one makes six rows, more than fit, so the list moves to the
    // chosen seat. Rows count from 0 and seats from 1.
    if (ownedSeats() + 1 > rowsInView) seats_.toRow(currentIndex_ - 1, 1);
}

void ChildView::close() {
    PanelUI::close();
    // After a birth the gallery of the wives still lies below, and leads there itself.
    if (!wife::wifeListView.isShown()) player::showHomePage(player::innerCourt);
}

void ChildView::leaveStage() {
    sound::stopSay();
    Screen::leaveStage();
}

// Seats count from 1, the copied list from 0. The result is null for an empty seat, and otherwise
// points into minors_, so it must not be kept beyond the next refill().
const Child* ChildView::childAt(Id seat) const {
    return seat >= 1 && seat <= std::ssize(minors_) ? &minors_[seat - 1] : nullptr;
}

// ---- the seats

void ChildView::refill() {
    // The copy has to be renewed first, because the rows, the details and the seat bar all read
    // it.
    minors_ = children_.minorList();
    // Three owned seats give the numbers 1 to 4, and the fourth row is the one for sale.
    std::vector<Id> numbers(ownedSeats() + 1);
    std::iota(numbers.begin(), numbers.end(), 1);
    seats_.show(std::move(numbers));
    // Repeated at every refill, so that commands for the chosen child follow the seat shown here.
    setCurrentMinorId(currentIndex_);
    showDetails();
    showSeatBar();
}

static void drawInRow(const Node& row, const Child& child) {
    // A child that is away shows only the mark for that: both the call for a name and the one for
    // the exam are held back.
    const bool isNew = child.state == State::tName, isReady = child.state == State::Student;
    const bool isAway = child.isxingqin == 1 && isSwitchedOn("isXingQin");
    const Colour colour = colourOf(child.sex);
    const std::string vitality = lang("child.activity") + "\n" + outOf(child.power, mostVitality());
    row.at("talent").image(getChildTalentIconUrl(child.talent));
    row.at("name").text(nameOf(child)).colour(isNew ? *readColour("crimson") : colour);
    row.at("level").text(lang("servant.txtLv") + "\n" + outOf(child.level, topLevel(child))).colour(colour);
    row.at("power").text(isReady ? lang("child.waitExam") : vitality).colour(colour);
    row.at("nameImg").visible(isNew && !isAway);
    row.at("upImg").visible(isReady && !isAway);
    row.at("img_xqing").visible(isAway);
}

// Exactly one of the three boxes is visible. With three owned seats and two children, seats 1 and
// 2 show a child, seat 3 is free and seat 4 is for sale.
void ChildView::fillSeat(const Node& box, Id seat) const {
    const bool isOwned = seat <= ownedSeats();
    const Child* child = isOwned ? childAt(seat) : nullptr;
    box.at("Image_mask").visible(isOwned && seat == currentIndex_);
    box.at("box1").visible(child);
    box.at("box2").visible(isOwned && !child);
    box.at("box3").visible(!isOwned);
    if (child) drawInRow(box.at("box1"), *child);
}

// Empty when the table has no row for the seat after the last owned one.
static std::optional<std::int64_t> priceOfNextSeat() {
    const auto* offer = conf().seat.find(ownedSeats() + 1);
    return offer ? std::optional(offer->cash) : std::nullopt;
}

void ChildView::tapSeat(Id seat) {
    if (seat <= ownedSeats()) {
        // The exchange yields the seat chosen before, so the soft change plays only when another
        // seat is tapped. The refill follows in both cases and moves the mask.
        if (std::exchange(currentIndex_, seat) != seat) changeSoftly();
        return refill();
    }
    // A seat without a row in the table can't be bought, so the player gets a message and no
    // question about gold.
    if (conf().seat.find(seat)) bag::thingSure(bag::gold, lang("child.buySeat"), priceOfNextSeat, buyseat);
    else tip(lang("child.seatFull"));
}

void ChildView::showSeatBar() {
    constexpr Id oneKeyFrom = 5;  // seats
    const Children growing = children_.minorActList();
    // The check for an empty list is needed because none_of is true for no children at all.
    // Vitalities of 0 and 0 offer to restore all, while 0 and 1 still offer to foster all.
    const bool areTired = !growing.empty() && std::ranges::none_of(growing, [](auto& one) { return one.power > 0; });
    oneKeyState_ = areTired ? restoreAll : fosterAll;

    const Node button = at("Image_1/btn_oneKey").visible(ownedSeats() >= oneKeyFrom);
    paintButton(button, areTired ? "red" : "green");
    button.text(lang(areTired ? "child.onekeyrecover" : "child.onekeyplay"));
    at("Image_1/txt_oneKey").visible(!button.visible());
    at("Image_1/txt_total").text(lang("child.now", minors_.size(), ownedSeats()));
}

// ---- the chosen child

static Node addLamp(const Node& pips, Id place) {
    // Places count from 0: the lamp at place 3 stands three lamp widths from the left edge.
    const Node lamp = pips.add(loadBox("child/activityItem"));
    return lamp.place(static_cast<float>(place) * lamp.size().w, 0);
}

void ChildView::showDetails() {
    const Child* child = chosen();
    details_.visible(child);
    at("txt_info").visible(!child);
    if (!child) return;
    // Reached only with a child in the seat, so the greeting waits for the first child shown and
    // is then spoken once for this screen, not at every redraw.
    if (!std::exchange(hasSpoken_, true)) speak();

    const bool isInfant = child->state <= State::baby;
    details_.at("Image_child").visible(isInfant);
    details_.at("Image_minor").image(isInfant ? "" : minorIcon(*child)).visible(!isInfant);
    const auto* line = conf().music.find(children_.musicOf(child->id));
    // Infants and older children have separate bubbles, and at most one is visible. Without a row
    // for the line both stay hidden and their texts are emptied.
    const auto say = [&](const char* bubble, bool isHis) {
        details_.at(bubble).visible(line && isHis).at("text").text(line ? line->say : "");
    };
    say("Image_talk", !isInfant);
    say("infantTalk", isInfant);
    details_.at("mother/txt_name").text(lang("child.mNameFor") + motherName(*child));
    details_.at("mother/txt_love").text(lang("marry.mLoveFor") + toText(motherLove(*child)));

    sheet_.at("btn_name").text(nameOf(*child));
    sheet_.at("nan").visible(child->sex == boy);
    sheet_.at("nv").visible(child->sex == girl);
    showAttributes(sheet_.at("gAttr"), attributesOf(child->ep));
    showProgress(*child);
    showAction(*child);
}

// Levels below 1 are looked up as level 1.
static std::int64_t expFor(Id level) { return rowUpTo(conf().lvUp, std::max<Id>(1, level)).exp; }

void ChildView::showProgress(const Child& child) {
    const bool isReady = child.state == State::Student;
    const Node vitality = sheet_.at("vitality").visible(!isReady), pips = vitality.at("box");
    const Node time = vitality.at("txt_time").visible(child.power <= 0);
    // Set before the comparison below, because the end of the countdown is no part of Progress and
    // may change while all else stays the same.
    countDown(time, {.end = fixedEnd(child.cd.next), .key = "child.huolihuifu", .over = ""});

    // The new state is stored at once and the old one kept for the comparison, so each change is
    // animated a single time.
    const Progress before =
        std::exchange(progress_, {child.id, child.level, child.exp, child.power, mostVitality(), isReady});
    if (progress_ == before) return;  // it may still be moving
    const std::int64_t need = expFor(child.level);
    sheet_.at("txt_level").text(lang("child.lv", child.level, topLevel(child)));
    // Steps still running from an earlier lesson are dropped first, as they would write over the
    // values set here.
    sheet_.at("exp/loadingBar").onStep({}).as<Bar>().percent(isReady ? 100 : percent(child.exp, need, 100));
    sheet_.at("exp/progressText").onStep({}).text(isReady ? lang("child.max") : lang("child.exp", child.exp, need));
    pips.clear();
    // With a vitality of 2 out of 5, lamps 0 and 1 are lit and 2 to 4 are grey.
    for (Id pip = 0; pip < progress_.mostPower; ++pip) addLamp(pips, pip).grey(pip >= child.power);
    // After a change to another child the difference is no lesson, so nothing runs. The first
    // child shown is also left still, since the stored id starts at 0.
    if (before.child == child.id) showLesson(before);
}

/// The bar and its number run to where they are now, and the vitality that it has cost flies off.
void ChildView::showLesson(const Progress& before) const {
    constexpr double speed = 2.5, flying = 0.5;
    constexpr int steps = 24;  // as long as the bar
    const auto lit = [this](std::int64_t power) { return std::clamp<Id>(power, 0, progress_.mostPower); };
    // A fall from 5 to 3 sends copies of lamps 3 and 4 flying, over the grey ones already drawn.
    // When vitality has been restored the range is empty and nothing flies.
    for (Id pip = lit(progress_.power); pip < lit(before.power); ++pip) {
        const auto fly = engine::together({engine::scaleTo(flying, 2), engine::fadeOut(flying)});
        addLamp(sheet_.at("vitality/box"), pip).run(engine::inTurn({fly, engine::remove()}));
    }
    // showProgress() has already put the bar at its new value, which is read here as the goal
    // before the bar is set back to its start.
    const auto bar = sheet_.at("exp/loadingBar").as<Bar>();
    const double now = bar.percent(), past = percent(before.exp, expFor(before.level), 100);
    const bool hasRisen = before.level < progress_.level;
    // After a rise the bar may well stand lower than before, so a smaller value ends the animation
    // only if the level is unchanged.
    if (before.isReady || (!hasRisen && now <= past)) return;
    loadingTo(bar.percent(past), now, speed);
    const Node words = sheet_.at("exp/progressText");
    // Counting starts from 0 after a rise, since the old experience belonged to the level before.
    const std::int64_t from = hasRisen ? 0 : before.exp, more = progress_.exp - from, need = expFor(progress_.level);
    if (progress_.isReady) return;
    // Multiplying before dividing keeps the whole numbers exact at the end: from 20 to 68, step 1
    // shows 22, step 12 shows 44 and step 24 shows 68. Then the step removes itself.
    words.onStep([=, step = 0]() mutable {
        words.text(lang("child.exp", from + more * ++step / steps, need));
        if (step == steps) words.onStep({});
    });
}

// The yellow button needs a growing child with vitality left; otherwise the red one takes its
// place. A growing child without vitality falls through to restore.
void ChildView::showAction(const Child& child) {
    const bool learns = isGrowing(child) && child.power > 0;
    redState_ = child.state == State::tName ? giveName : child.state == State::Student ? examine : restore;
    const char* caption = redState_ == giveName ? "child.setName" : redState_ == examine ? "child.exam" : "child.reset";
    sheet_.at("btn_yellow").visible(learns);
    sheet_.at("btn_red").visible(!learns).text(lang(caption));
}

void ChildView::speak() const {
    // An empty seat or a line number without a row leaves the child silent.
    const auto* line = chosen() ? conf().music.find(children_.musicOf(chosen()->id)) : nullptr;
    if (line) sound::say("son/k" + toText(line->mp3) + ".mp3");
}

// ---- after a lesson

void ChildView::fosterBack() {
    // Only a chosen child listed among the risen ones gets the effects. Experience without a new
    // level is shown by the redraw alone.
    const auto* risen = chosen() ? findBy(sc::son().win.upsonep, &wire::Supsonep::sid, chosen()->id) : nullptr;
    if (!risen) return;
    // Gains are numbered from 1 in the order of the attributes, and that number picks the text.
    for (int kind = 0; const auto gain : attributesOf(risen->ep))
        gains_.add(lang("child.addEp" + toText(++kind), gain));
    const Node particle = details_.at("particle").visible(true);
    // Without this, the alarm of an earlier rise would hide the particles of a new one too soon.
    sparkle_.stop();
    sparkle_ = particle.after(2, [particle] { particle.visible(false); });
    playOnce(details_.at("upLevelAct"));
    childUp();
}

void ChildView::upTypeFunc(Lesson lesson, Id seat) const {
    // Rows count from 0, so seat 1 is row 0. If the list has no box for it, no text is shown.
    const Node box = seats_.boxOf(seat - 1);
    if (!box || lesson == Lesson::none) return;
    const bool hasRisen = lesson == Lesson::risen;
    floatText(box, lang(hasRisen ? "child.upLevel" : "child.addExp"),
              {.points = hasRisen ? 40.0f : 28.0f, .rise = 30, .colour = {255, 226, 120}});
}

// ---- names

static void handOver(Id purpose, const std::string& name) {
    // The purpose decides which feature receives the name; an unknown one is only logged.
    if (purpose == namesNewborn || purpose == renamesMinor) ok(purpose, name);
    else if (purpose == renamesPlayer) bag::reNameOk(name);
    else if (purpose == renamesAdult) marry::ok(name);
    else sornWarn("ReNameView: no purpose " + toText(purpose) + ", the name goes nowhere");
}

ReNameView::ReNameView(Id purpose)
    : TextPrompt({.title = lang(purpose == namesNewborn ? "child.setName" : "child.rename"),
                  .hint = lang(purpose == renamesPlayer ? "child.tipmes1" : "child.tipmes2"),
                  .note = purpose == renamesMinor || purpose == renamesAdult ? lang("child.renameCosts") : "",
                  .dice = [](const auto&) { randName(); },
                  .done =
                      [purpose](const std::string& name, const auto& close) {
                          handOver(purpose, name);
                          close();
                      }}) {
    auto& children = proxy<ChildProxy>();
    children.namedId = children.currentMinorId;  // another one may move into its seat meanwhile
    // The listener stands before the first randName(), so that a name announced through this
    // signal reaches the field. The dice take the same way.
    listen(proxy<sys::SysProxy>().upName, [this](const std::string& name) { put(name); });
    randName();
}

// ---- the exam

ChildExamView::ChildExamView() : Dialog("child.kejuView") {
    // Set before the child is looked up, so the dialog can be closed even when no child is found
    // and the card stays unfilled.
    closeOn("HIT");
    const auto& children = proxy<ChildProxy>();
    const Child* child = children.getChildById(children.kejuId);
    if (!child) return;
    at("hero").image(adultIcon(*child));
    at("Name").text(child->name);
    at("mother").text(lang("child.mName", motherName(*child)));
    showAttributes(at("gAttr"), attributesOf(child->ep));
    stampAction(at("honor").image(getChildHonorNameIconUrl(child->honor)));
}

}  // namespace game::child
