/*
 * Turns the commands of the child windows into requests, and the server's list of children into
 * the marks on the home screen. The proxy holds what the steps share: the child chosen by seat,
 * the one being named, the one sent to the exam and the seat to open at. Seats count from 1, while
 * the lists behind them count from 0. Lessons for one child and for all take the same way through
 * teach and differ in what is called afterwards.
 */
#include "game/child/child.h"
#include <algorithm>
#include "cs/guide.h"
#include "cs/son.h"
#include "game/bag/bag.h"
#include "game/child/child_views.h"
#include "game/home/home.h"
#include "game/time/time.h"
#include "gameui/keys.h"
#include "sornmvc/text.h"

namespace game::child {

namespace State = wire::SomState;

static constexpr Id vitalityPill = 73;

static ChildProxy& children() { return proxy<ChildProxy>(); }

// The times and the mark for "son" are worked out from the proxy's own lists, the two marriage
// marks from the list handed in. The whole is redone for each new list, so a mark also goes out
// again when no child calls for it.
static void loadChildList(const Children& list) {
    auto& time = proxy<time::TimeProxy>();
    for (const Child& child : children().minorActList()) time.checkTime(child.cd);
    for (const Child& child : children().adultList1()) time.checkTime(child.tqcd);
    mark(findBy(list, &Child::state, State::pass) ? 1 : 0, "homeTip/marry/pass");
    mark(findBy(list, &Child::state, State::ok) ? 1 : 0, "homeTip/marry/ok");
    home::setIsCan("son", std::ranges::any_of(children().minorList(), [](const Child& one) { return one.power > 0; }));
}

static void takeStep(Id step) {
    // Copied now, so that a confirmation given later still restores this child, even if another
    // seat has been chosen by then.
    const Id id = children().currentMinorId;
    if (step == giveName) reNameView.show(namesNewborn);
    if (step == restore)
        bag::thingSure(vitalityPill, lang("child.resetActivity"), always(1),
                       [id] { newCS(cs::son::onfood{.id = id}).send(); });
    if (step == examine) {
        // Noted before the request goes out, so that it is there when the answer opens the exam
        // window.
        children().kejuId = id;
        newCS(cs::son::keju{.id = id}).then(childExamView).send();
    }
}

// The callback is a plain function pointer, so a lambda given here cannot capture. What it needs
// it must read from the proxy or from sc::son().win.
static void teach(const cs::Action& lesson, void (*tell)()) { newCS(lesson).take(sc::son().win).then(tell).send(); }

// Reads the result of a lesson for all. A child listed in upsonep has risen, another that is still
// growing has learned, and the rest had none. They are reported too, so that the seat keeps step
// with minorList: the third child is seat 3 whatever the first two did.
static void parseSonEpList() {
    for (Id seat = 0; const Child& child : children().minorList()) {
        const bool hasRisen = findBy(sc::son().win.upsonep, &wire::Supsonep::sid, child.id);
        children().upTypeFunc(hasRisen ? Lesson::risen : isGrowing(child) ? Lesson::learned : Lesson::none, ++seat);
    }
}

static void doForAll(Id what) {
    if (what == fosterAll) teach(cs::son::allplay{}, parseSonEpList);
    // The amount is a function that counts the children in minorActList when it is called, where a
    // single child takes a fixed 1.
    if (what == restoreAll)
        bag::thingSure(
            vitalityPill, lang("child.oneKeyResetAct"), [] { return std::ssize(children().minorActList()); },
            [] { newCS(cs::son::allfood{}).send(); });
}

// Both requests name the child in namedId, which must be set before this is called. A purpose
// other than these two sends nothing.
static void sendName(Id purpose, const std::string& name) {
    const Id id = children().namedId;
    if (purpose == namesNewborn) newCS(cs::son::sonname{.name = name, .id = id}).send();
    if (purpose == renamesMinor) newCS(cs::son::rname{.name = name, .id = id}).send();
}

// Seat 1 is the first minor. A seat without a child, such as 4 of 3 or 0, leaves the earlier
// choice in force.
static void chooseSeat(Id seat) {
    const Children minors = children().minorList();
    if (seat >= 1 && seat <= std::ssize(minors)) children().currentMinorId = minors[seat - 1].id;
}

// Does nothing for a child who is not among the minors, or while the window is already open.
static void openAt(Id child) {
    const Children minors = children().minorList();
    const auto found = std::ranges::find(minors, child, &Child::id);
    if (found == minors.end() || childView.isShown()) return;
    // Set before the window is shown, as a seat counted from 1: the second child gives 2.
    children().opensAt = found - minors.begin() + 1;
    childView.show();
}

// The single lesson reads currentMinorId when its command runs, so chooseSeat must have been
// called first for the child that is meant.
void init(Package& package) {
    package.view<ChildView>(childView);
    package.view<ReNameView>(reNameView);
    package.view<ChildExamView>(childExamView);
    package.command(redBtn, takeStep);
    package.command(setCurrentMinorId, chooseSeat);
    package.command(randName, [] { newCS(cs::guide::randName{}).send(); });
    package.command(ok, sendName);
    package.command(reName, [] { reNameView.show(renamesMinor); });
    package.command(foster,
                    [] { teach(cs::son::play{.id = children().currentMinorId}, [] { children().fosterBack(); }); });
    package.command(oneKey, doForAll);
    package.command(buyseat, [] { newCS(cs::son::buyseat{}).send(); });
    package.command(openChild, openAt);

    package.bind(sc::son().sonList, loadChildList);
    package.bind(sc::son().qList,
                 [](const auto& proposals) { mark(proposals.empty() ? 0 : 1, "homeTip/marry/tiqin"); });
}

}  // namespace game::child
