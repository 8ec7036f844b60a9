/*
 * Builds the academy's hall and the two pickers opened from it. The hall is a shared seat
 * component that gets its rules from hall(), and BookView adds the scene hint and the one-key
 * buttons. Both pickers take their servants from candidates() and their basic rows from rowOf();
 * one sends a servant to a given desk, the other edits the saved study set.
 */
#include "game/book/book_views.h"
#include <algorithm>
#include <tuple>
#include "game/bag/bag.h"
#include "game/player/player.h"
#include "game/servant/servant.h"
#include "gameui/alternate_layouts.h"
#include "gameui/dress.h"
#include "gameui/switches.h"

namespace game::book {

using servant::ServantProxy, servant::ServantRecord;

// ---- the hall

static Seat deskAt(int number) {
    const auto* desk = findById(sc::school().list, number);
    // A desk that is not in the list counts as an empty seat.
    return desk ? Seat{desk->hid, desk->cd.next} : Seat{};
}

static void drawStudent(const Node& desk, int number) {
    const auto* student = proxy<ServantProxy>().getServantById(deskAt(number).who);
    desk.at("taken/name").text(student ? student->name : "");
    // Name and figure are set in both cases, so a desk that has been vacated loses its former
    // student.
    const Node figure = desk.find("role").visible(student);
    if (student) setServantImg(figure, student->id, student->dress);
}

// Number, seats, price and purchase are passed as functions, so they read the school data when
// they are called and not when the hall is built.
static SeatHallSpec hall() {
    return {.owned = BookProxy::getDeskNum,
            .at = deskAt,
            .draw = drawStudent,
            .price = BookProxy::getNeedCash,
            .buy = [](const Price& price) { bag::thingSure(bag::gold, lang("book.buyDesk"), price, buyDesk); },
            .choose = showChooseView,
            .finished = over,
            .all = allOver,
            .time = {.over = lang("book.over")},
            .endsGreen = true};
}

/// One look of the residence helps those who study, as long as it lasts.
static bool hasHelpfulScene() {
    constexpr Id scene = 3;
    const auto* held = findById(sc::user().changjing.list, scene);
    // An end of 0 means that no end is set; otherwise the help lasts up to and including that
    // second.
    return held && held->cd.num == 0 && (held->cd.next == 0 || held->cd.next >= proxy<ServerClock>().second);
}

BookView::BookView() : Screen(alternateLayout("book/bookView")), desks_(*this, hall()) {
    on("oneKeyStudyEvent", oneKeyStudy);
    on("studyMemberEvt", getStudySetInfo);
    draws([this] { draw(); });
}

void BookView::draw() const {
    find("tips").visible(hasHelpfulScene());
    const bool isUnlocked = BookProxy::isOneKeyUnlocked();
    // The switch hides the whole group, so the VIP level matters only when it is on.
    const Node group = find("onekeyStudyNode").visible(isSwitchedOn("oneKeyStudy"));
    group.at("oneKeyStudy").grey(!isUnlocked);
    group.at("setMember").visible(isUnlocked);
    group.at("Image_3").visible(!isUnlocked);
}

void BookView::close() {
    PanelUI::close();
    player::showHomePage(player::residence);
}

// ---- who may study

/// Those with battle skills to learn first, of them the free ones, of them the best. Who knows everything is left out.
static servant::Servants candidates(bool (ServantRecord::*hasAllAptitudes)() const) {
    auto servants = proxy<ServantProxy>().getUnexileServantList();
    // Someone drops out only when both kinds are full. The callers choose the second check, and it
    // differs between the two pickers.
    std::erase_if(servants,
                  [=](const auto& servant) { return servant.getPkSkillIsFull() && (servant.*hasAllAptitudes)(); });
    std::ranges::sort(servants, {}, [](const auto& servant) {
        // false sorts before true, and the minus puts the highest totalEp first: a free servant
        // with 300 still precedes a busy one with 900. The id settles ties, since
        // std::ranges::sort does not keep equal elements in order.
        return std::tuple(servant.getPkSkillIsFull(), BookProxy::getLearnState(servant.id), -servant.totalEp,
                          servant.id);
    });
    return servants;
}

static PersonRow rowOf(const ServantRecord& servant) {
    const std::string colon = lang("imperialTask.maoHao");
    PersonRow row{.id = servant.id, .face = servantFace(servant.id), .name = servant.name};
    row.lines.emplace_back(lang("book.earning1") + colon, toText(servant.zzexp));
    if (servant.getPkSkillIsFull()) row.lines.emplace_back("", lang("book.pkMaxTip"));
    else row.lines.emplace_back(lang("book.earning2") + colon, toText(servant.pkexp));
    // The flag is copied because the row is used after the servant it was built from is gone.
    row.more = [isFull = servant.getPkSkillIsFull()](const Node& box) {
        box.find("line2/value").colour(isFull ? "red" : "ink");
    };
    return row;
}

static std::vector<PersonRow> studentsFor(Id desk) {
    std::vector<PersonRow> rows;
    for (const auto& servant : candidates(&ServantRecord::getEpSkillIsFull2)) {
        // Holds the ids by value, as the list of candidates ends with the loop while the button is
        // pressed later.
        const auto seat = [student = Student{servant.id, desk}](const Call& close) {
            start(student);
            close();
        };
        PersonRow& row = rows.emplace_back(rowOf(servant));
        // Someone who already sits at a desk gets a mark in place of the button, so he cannot be
        // picked for a second one.
        if (BookProxy::getLearnState(servant.id)) row.mark = lang("book.dispatched");
        else row.buttons = {{lang("book.dispatch"), seat}};
    }
    return rows;
}

BookChooseView::BookChooseView(Id desk)
    : PersonPicker({.layout = "book.bookChooseView", .rows = [desk] { return studentsFor(desk); }}) {}

// Servants who are studying appear here like the others, because the set concerns later rounds.
static std::vector<PersonRow> regulars() {
    std::vector<PersonRow> rows;
    for (const auto& servant : candidates(&ServantRecord::getEpSkillIsFull)) rows.push_back(rowOf(servant));
    return rows;
}

static SeveralSpec savedSet() {
    std::vector<Id> saved;
    for (const auto& entry : sc::school().record)  // they come back as texts
        if (Id id = 0; fromText(entry.hid, id) && !std::ranges::count(saved, id)) saved.push_back(id);
    return {.most = BookProxy::getDeskNum(),
            .chosen = saved,
            .order = SeveralSpec::Order::rows,
            .leaveQuestion = "book.giveupSaveTip",
            .done = studySet};
}

// The saved set is read once, here in the constructor. getStudySetInfo therefore asks the server
// first and opens the window afterwards.
StudySetChooseView::StudySetChooseView()
    : PersonPicker({.layout = "book.bookBatchChooseView", .rows = regulars, .several = savedSet()}) {}

}  // namespace game::book
