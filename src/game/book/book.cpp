/*
 * Turns the academy's commands into server requests and answers questions about its desks from the
 * school data the client holds. init ties the views, commands and data together. Requests that
 * need a check or a list built first go through fillDesks and saveSet, while loadDeskList looks
 * after the countdowns and the mark on the home screen.
 */
#include "game/book/book.h"
#include <algorithm>
#include "conf/conf.h"
#include "conf/school.h"
#include "cs/school.h"
#include "game/book/book_views.h"
#include "game/home/home.h"
#include "game/time/time.h"
#include "gameui/keys.h"
#include "sc/player.h"

namespace game::book {

constexpr Id oneKeyFrom = 3;  // the VIP level

Id BookProxy::getLearningNums() {
    return std::ranges::count_if(sc::school().list, [](const auto& desk) { return desk.hid != 0; });
}

// A free desk has hid 0, so asking for servant 0 would find one.
bool BookProxy::getLearnState(Id servant) { return findBy(sc::school().list, &wire::deskData::hid, servant); }

std::optional<std::int64_t> BookProxy::getNeedCash() {
    // The row is looked up by the present number of desks, so with three desks the third row names
    // the price of the fourth.
    const auto* row = conf().school.find(getDeskNum());
    return row ? std::optional(row->cash) : std::nullopt;
}

bool BookProxy::isOneKeyUnlocked() { return sc::user().user.vip >= oneKeyFrom; }

static void fillDesks() {
    if (!BookProxy::isOneKeyUnlocked()) return tip(lang("book.onekeyStudyLimitMsg", oneKeyFrom));
    // A desk whose study has ended still counts as taken, so it has to be collected before it can
    // be filled.
    if (BookProxy::getLearningNums() >= BookProxy::getDeskNum()) return tip(lang("book.onekeyStudySetFull"));
    newCS(cs::school::allstart{}).send();
}

static void saveSet(const std::vector<Id>& servants, const std::function<void()>& done) {
    std::vector<cs::Fields> hids;
    // The server takes a list of objects: 7 and 9 become {hid: 7} and {hid: 9}.
    for (const Id servant : servants) hids.push_back({{"hid", servant}});
    newCS(cs::school::set{.hids = hids}).then([] { tip(lang("book.saveSetSuccess")); }).then(done).send();
}

static void loadDeskList(const std::vector<wire::deskData>& desks) {
    for (const auto& desk : desks) proxy<time::TimeProxy>().checkTime(desk.cd);
    // The mark shows when a desk is free or has no end time pending. An empty list gives false.
    home::setIsCan("laoshi",
                   std::ranges::any_of(desks, [](const auto& desk) { return desk.hid == 0 || desk.cd.next == 0; }));
}

void init(Package& package) {
    package.view<BookView>(bookView);
    package.view<BookChooseView>(bookChooseView, showChooseView);
    package.view<StudySetChooseView>(studySetChooseView, showStudySetChooseView);
    package.command(start, [](const Student& student) {
        newCS(cs::school::start{.hid = student.servant, .id = student.desk}).send();
    });
    package.command(over, [](Id desk) { newCS(cs::school::over{.id = desk}).then(floatAwards).send(); });
    package.command(allOver, [] { newCS(cs::school::allover{}).then(floatAwards).send(); });
    package.command(buyDesk, [] { newCS(cs::school::buydesk{}).send(); });
    package.command(oneKeyStudy, fillDesks);
    package.command(getStudySetInfo, [] { newCS(cs::school::setinfo{}).then(showStudySetChooseView).send(); });
    package.command(studySet, saveSet);
    package.bind(sc::school().list, loadDeskList);
}

}  // namespace game::book
