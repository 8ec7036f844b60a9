/*
 * Draws one academy room with its host and three seats, and plays a debate over a seat whose
 * result is already known when it starts. The room reads its state anew from the desk in
 * sc::hanlin() on each redraw and tap, and taps only ask questions whose answers send commands.
 * Its countdown keeps the incomes current and enters the room again at the end. In the debate,
 * speak() shows a line and schedules spoken(), which logs it and starts the next one. After the
 * last line the chain stops and the result popup opens.
 */
#include "game/government/room_views.h"
#include <algorithm>
#include "conf/conf.h"
#include "conf/government.h"
#include "conf/item.h"
#include "engine/action.h"
#include "gameui/dress.h"
#include "gameui/effects.h"
#include "gameui/fit_text.h"
#include "gameui/parts/countdown.h"
#include "gameui/parts/duel.h"
#include "gameui/parts/part.h"
#include "gameui/parts/steps.h"
#include "gameui/portraits.h"
#include "gameui/switches.h"
#include "gameui/titles.h"
#include "sornmvc/format.h"
#include "sornmvc/latest.h"

namespace game::government {

using engine::Action, engine::Curve, engine::call, engine::ease, engine::inTurn, engine::together, engine::wait;
using engine::moveBy, engine::scaleTo;

// Seats are numbered from 1 to 3, as Guest::rid and the nodes role1 to role3 are; locked is a
// value of Guest::type.
static constexpr Id seats = 3, locked = 1;

static const wire::HanLindesk& room() { return sc::hanlin().desk; }
// Null means that the seat is free, and the callers test for it.
static const Guest* guestAt(Id seat) { return findBy(room().desks, &Guest::rid, seat); }
// Either source is enough: the type in the room's data, or the uid that the proxy holds as its
// locked guest.
static bool isLocked(const Guest& guest) {
    return guest.type == locked || guest.uid == proxy<GovernmentProxy>().lockedGuest;
}
static bool isAnyLocked() { return std::ranges::any_of(latest(room().desks, &Guest::rid), isLocked); }
static bool titlesCount() { return proxy<GobalSwitchProxy>().isHanlinPk() > 0; }

// ---- the room

/// Of the host or a guest, until now. The share is the part of his title's bonus that he gets.
template <class Person> static void showIncome(const Node& place, const Person& person, Id row::GovernmentAdd::*share) {
    // Income stops growing when the room ends, even if the clock runs on. With num2 at 1000, the
    // end at 4600 and the clock at 5000, 3600 seconds count and not 4000.
    const std::int64_t seconds = std::min(proxy<ServerClock>().second, room().master.num) - person.num2;
    std::string income = lang("government.totalIncome") + toText(totalIncome(room().master.num3, seconds));
    if (proxy<GobalSwitchProxy>().isAddGovernment()) {
        // A person without a known title is looked up as type 0, and a missing bonus row shows as
        // +0%.
        const auto* title = conf().fashion.find(person.chenghao);
        const auto* bonus = conf().governmentAdd.find(title ? title->type : 0);
        income += "+" + toText(bonus ? bonus->*share : 0) + "%";
    }
    fitText(place.at("info/income"), income, place.at("info").size().w - 28);
}

template <class Person> static void drawPerson(const Node& place, const Person& person, const std::string& rank) {
    getRoleImg(place.at("figure"), figureOf(person));
    place.at("info/rank").text(rank);
    place.at("info/name").text(person.name);
}

// The tests go from the plainest refusal to the finest: a free seat is offered, a protected or
// locked guest is refused, and only then does canFight() decide between a challenge and the reason
// against it.
static void tapSeat(Id number) {
    const Guest* guest = guestAt(number);
    // The question keeps this copy, not the guest pointer, because the guests may change while the
    // dialog is open. A free seat has guest 0.
    const Place place{.guest = guest ? guest->uid : 0, .host = room().master.uid, .seat = number};
    if (!guest) return showGovernmentMessageView(lang("government.message5"), [place] { sitdown(place); });
    if (guest->num > 0 || isLocked(*guest)) return tip(lang("government.message1"));
    switch (canFight(*guest)) {
        case Challenge::allowed:
            return showGovernmentMessageView(lang("government.message4"), [place] { ti(place); });
        case Challenge::rankTooLow:
            return tip(lang("government.message2"));
        case Challenge::alreadySeated:
            return tip(lang("government.message3"));
        case Challenge::titleTooLow:
            return tip(lang("government.message6"));
    }
}

// The guest can have left between the drawing of the button and the tap, so the seat is looked up
// again.
static void askToLock(Id number) {
    const Guest* guest = guestAt(number);
    if (!guest) return;
    const Place place{.guest = guest->uid, .host = room().master.uid, .seat = number};
    confirm("government.lock_tip", {guest->name}, [place] { locking(place); });
}

// These are the values of HanLinLog::type, so their order and the start at 1 must stay.
enum Happening : Id { opened = 1, satDown, wonSeat, lostDebate, lockedSeat };

// The income in the opening entry is worked out from the host's present num3, not from the entry.
// An unknown type gives an empty text.
static std::string deedOf(const wire::HanLinLog& entry) {
    switch (entry.type) {
        case opened:
            return lang("government.addDesk", singleInCome(room().master.num3));
        case satDown:
            return lang("government.sitdown");
        case wonSeat:
            return lang("government.tiAccess", entry.name2);
        case lostDebate:
            return lang("government.tiFail", entry.name2);
        case lockedSeat:
            return lang("government.locking");
        default:
            return "";
    }
}

static void fillLog(const Node& box, const wire::HanLinLog& entry) {
    // Only a won seat stands out in colour.
    const std::string stamp = timeStamp(entry.time), colour = entry.type == wonSeat ? "coral" : "white";
    box.at("lab1").text(entry.name1).colour(colour);
    box.at("lab2").text(deedOf(entry)).colour(colour);
    // Keeps what follows the first space, so "05-01 12:30" would become "12:30". Without a space
    // find() gives npos, npos + 1 wraps to 0, and the whole stamp stays.
    box.at("lab3").text(stamp.substr(stamp.find(' ') + 1)).colour(colour);
}

GovernmentInside::GovernmentInside()
    : Screen("academy.academyInside"), log_(*this, "listView", "academy/academyLogItem", fillLog) {
    // The handlers keep only the seat number and look up the guest when tapped, so they are set
    // once and stay right after each redraw.
    for (Id number = 1; number <= seats; ++number) {
        seatAt(number).at("touch").onTap([number] { tapSeat(number); });
        seatAt(number).at("taken/lockBtn").onTap([number] { askToLock(number); });
    }
    draws([this] { refill(); });
    const auto line = [](const std::string& time) { return lang("government.lastTime") + time; };
    // The end is read through a function, so a room that is entered anew brings its own time. The
    // look hook renews the incomes without a full redraw.
    countDown(at("timeLab"), {.end = [] { return room().master.num; },
                              .text = line,
                              .over = line("0"),
                              .look = [this](std::int64_t) { showIncomes(); },
                              .atEnd = [] { comein(room().master.uid); },  // the server closes the room
                              .late = false});
}

// Free seats are skipped; drawSeat() has hidden their "taken" part.
void GovernmentInside::showIncomes() const {
    showIncome(at("host"), room().master, &row::GovernmentAdd::master);
    for (Id number = 1; number <= seats; ++number)
        if (const Guest* guest = guestAt(number))
            showIncome(seatAt(number).at("taken"), *guest, &row::GovernmentAdd::member);
}

/// Who sits in a room has nothing to do in the hall.
void GovernmentInside::close() {
    if (sc::hanlin().info.ruid > 0) closeGovernmentView();
    Screen::close();
}

void GovernmentInside::refill() {
    const auto& host = room().master;
    drawPerson(at("host"), host, getGuan(host.num3));
    at("host/info/rate").text(lang("government.singleIncome1", singleInCome(host.num3)));
    for (Id number = 1; number <= seats; ++number) drawSeat(number);
    showIncomes();
    refillLog();
}

// Jumps to the end only when the number of entries has changed. Otherwise each redraw would pull a
// player who is reading older entries back down.
void GovernmentInside::refillLog() {
    const std::size_t before = log_.data().size();
    showOrEmpty(log_, room().log);
    if (log_.data().size() != before) log_.area().toEnd();
}

// "free" and "taken" exclude each other. The owner of the room sees free seats without the offer
// to sit down.
void GovernmentInside::drawSeat(Id number) const {
    const Guest* guest = guestAt(number);
    seatAt(number).at("free").visible(!guest).at("offer").visible(!isDeskOwner());
    const Node taken = seatAt(number).at("taken").visible(guest);
    if (!guest) return;

    // A title takes the place of the rank only if the switch is on and this title is one to be
    // shown.
    const bool showsTitle = titlesCount() && getIsShowChengHao(guest->chenghao);
    const std::string rank = showsTitle ? conf().fashion[guest->chenghao].name : getGuan(guest->level);
    drawPerson(taken, *guest, rank);
    // A lock outranks protection: a guest with both shows only the locked mark. The challenge mark
    // also needs canFight(), the same test that a tap on the seat makes.
    const bool isProtected = guest->num > 0, isOpen = guest->type == 0 && !isProtected && !isLocked(*guest);
    taken.at("protected").visible(isProtected && !isLocked(*guest));
    taken.at("challenge").visible(isOpen && canFight(*guest) == Challenge::allowed);
    taken.at("locked").visible(isLocked(*guest));
    // The button goes from all seats as soon as one guest is locked, so the owner is offered one
    // lock at a time.
    taken.at("lockBtn").visible(isDeskOwner() && !isAnyLocked());
}

// ---- the debate

GovernmentFightView::GovernmentFightView() : Screen("academy.academyFightView") {
    // The first two line numbers serve to pair the persons with their sides: fuser1 gets role1 and
    // fuser2 gets role2.
    for (int line = 1; const auto& person : {debate_.fuser1, debate_.fuser2}) {
        const Node side = speakerOf(line++);
        // The bubble starts at nothing, since speak() lets it grow from there.
        side.at("talk").scale(0);
        side.at("infoBg/lvLab").text(getGuan(person.level));
        side.at("infoBg/nameLab").text(person.name);
        getRoleImg(side.at("rolePanel"), figureOf(person), "speech");
    }
    at("role1/rolePanel/role/robe").mirror(true);  // his hand is towards the other
    listen(proxy<GovernmentProxy>().closeFightView, [this] { close(); });
    timers.after(0.02, [this] { speak(1); });
}

// The number is part of the text key. A won debate uses winLab1 to winLab4 for the speakers and
// winLab5 for the closing words; a lost one uses failLab1 to failLab5 and then failLab6.
std::string GovernmentFightView::wordsOf(int line) const {
    return lang((isWon_ ? "government.winLab" : "government.failLab") + toText(line));
}

// Forward is towards the other speaker: +50 for the odd lines on role1, -50 for the even ones on
// role2. The step back has the opposite sign, so each pair of steps ends where it began.
void GovernmentFightView::step(int line, bool isForward, double delay) const {
    const float way = (line % 2 == 1) == isForward ? 50 : -50;
    const Action move = together({scaleTo(0.2, isForward ? 0.7f : 0.6f), moveBy(0.2, {way, 0})});
    speakerOf(line).at("rolePanel").run(inTurn({wait(delay), move}));
}

// The times here depend on each other. From the second line on, the step waits 1.1 and takes 0.2,
// and the bubble starts at 1.3, when the speaker has arrived.
void GovernmentFightView::speak(int line) {
    step(line, true, line == 1 ? 0 : 1.1);
    const Node bubble = speakerOf(line).at("talk");
    ::speak(speakerOf(line).at("rolePanel/role/head"));
    bubble.at("talkLab").text(wordsOf(line));
    const double before = line == 1 ? 0.3 : 1.3;
    bubble.run(inTurn(
        {wait(before), ease(Curve::backOut, scaleTo(0.5, 0.75f)), wait(0.3), ease(Curve::backIn, scaleTo(0.05, 0))}));
    // 0.85 is the bubble's own time, 0.5 + 0.3 + 0.05, so spoken() comes just as it has vanished:
    // at 1.15 for the first line and at 2.15 for the others. A change to the bubble must change
    // this too.
    play(*this, {{before + 0.85, [this, line] { spoken(line); }}});
}

void GovernmentFightView::spoken(int line) {
    const bool isChallenger = line % 2 == 1, isLast = line == (isWon_ ? 4 : 5);
    write((isChallenger ? debate_.fuser1 : debate_.fuser2).name + "：", wordsOf(line));
    step(line, false, isLast ? 0 : 0.2);
    if (isLast) {
        laughOrSulk(at("role1/rolePanel/role"), figureOf(debate_.fuser1), isWon_);
        laughOrSulk(at("role2/rolePanel/role"), figureOf(debate_.fuser2), !isWon_);
        // The closing words have the number after the last line, and stand in the log without a
        // speaker.
        const auto end = [this, line] {
            write(wordsOf(line + 1), "");
            showGovernmentResultView(isWon_);
        };
        return play(*this, {{1, end}});
    }
    playOnce(at(isChallenger ? "biwu2" : "biwu1"));
    flush(at(line == 1 ? "role1" : "role2/rolePanel"));
    // Speaking and logging call each other in turn until isLast returns early above.
    speak(line + 1);
}

void GovernmentFightView::write(const std::string& first, const std::string& second) const {
    const Node line = at("listView").as<engine::List>().append(loadBox("academy/academyLogItem"));
    if (second.empty()) line.at("lab1").size({670, 26});  // nobody speaks: the words have the whole line
    line.at("lab1").text(first);
    line.at("lab2").text(second);
}

// The text key ends in 1 or 0 after the titles switch, as in government_win_1. Closing the popup
// also closes the debate behind it.
static ResultSpec outcome(bool isWon) {
    return {.layout = isWon ? "academy.winPop" : "academy.failPop",
            .lines = {lang((isWon ? "government_win_" : "government_fail_") + toText(titlesCount() ? 1 : 0))},
            .who = ownOutcome(isWon),
            .closed = closeGovernmentFightView};
}

GovernmentResultView::GovernmentResultView(bool isWon) : ResultPopup(outcome(isWon)) {}

}  // namespace game::government
