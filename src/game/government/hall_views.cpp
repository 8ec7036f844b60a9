/*
 * Draws the hall of open rooms and the dialogs around it: opening a room, finding one, questions,
 * news and skills. The views read sc::hanlin() and the tables and send the player's wishes as
 * commands; what comes back reaches them through their draws functions or the proxy's signals. The
 * news popup reads timInfo and fangInfo from the proxy and clears what it has told. The room cards
 * and the search result run countdowns of their own towards the end of a room.
 */
#include "game/government/hall_views.h"
#include <algorithm>
#include "cs/hanlin.h"
#include "game/bag/bag.h"
#include "game/help/help.h"
#include "game/servant/servant.h"
#include "gameui/dress.h"
#include "gameui/parts/countdown.h"
#include "gameui/pictures.h"
#include "gameui/portraits.h"
#include "gameui/switches.h"
#include "sornmvc/latest.h"

namespace game::government {

static GovernmentProxy& academy() { return proxy<GovernmentProxy>(); }

// ---- the hall

/// Of the guests the server tells no more than how many, so no two tables in view seat the same.
static void seatPeople(const Node& box, const wire::fUserInfo& room, std::size_t table) {
    constexpr ArtPaths people{"academy/role/*.png"};
    constexpr Id faces = 16, seats = 3;
    constexpr float figureHeight = 600;
    const Node host = box.at("mainRole");
    // The figure is fitted to the height of its place: one 300 high gives a scale of 0.5.
    getRoleImg(host, figureOf(room)).scale(host.size().h / figureHeight);
    for (Id seat = 1; seat <= seats; ++seat) {
        // Tables count from 0 and take three faces each: table 2 shows pictures 7, 8 and 9. After
        // the sixteenth the row starts again, so table 5 shows 16, 1 and 2.
        const auto guest = static_cast<Id>(table) * seats + seat - 1;
        // A seat shows either a guest or the sign to join. With num2 at 1, seat 1 is taken and
        // seats 2 and 3 are free.
        box.at("role" + toText(seat)).image(people(guest % faces + 1)).visible(seat <= room.num2);
        box.at("add" + toText(seat)).visible(seat > room.num2);
    }
}

/// A room ends without a word of the server. Whoever sits in one hears of it there, with what he has earned.
static void askForRooms() {
    if (sc::hanlin().info.ruid == 0) newCS(cs::hanlin::listinfo{}).poll();
}

static void fillCard(const Node& box, const wire::fUserInfo& room, std::size_t table) {
    box.at("clickBase/nameLab").text(room.name);
    box.at("clickBase/guanpinLab").text(getGuan(room.level));
    countDown(box.at("clickBase/timeLab"),
              {.end = fixedEnd(room.num), .over = "0", .atEnd = askForRooms, .late = false});
    seatPeople(box, room, table);
    // Only the uid is kept for the tap, as the room's data may be replaced by then.
    box.onTap([host = room.uid] { comein(host); });
}

GovernmentView::GovernmentView()
    : Screen("academy.academyView"), rooms_(*this, "scrollView", "academy/academyDeskItem", fillCard) {
    on("skillEvent", showGovernmentSkill);
    on("addDeskEvent", showGovernmentAddDesk);
    on("findEvent", showGovernmentFindDesk);
    on("helpEvent", [] { help::showHelp("government"); });
    listen(academy().closeGovernmentView, [this] { close(); });

    draws([this] {
        // Without any room the garden and the figure in it stand in for the hall.
        const bool isQuiet = sc::hanlin().ting.empty();
        at("scene").image(isQuiet ? "assetsRes/res/academy/garden.jpg" : "assetsRes/res/academy/hall.jpg");
        at("roleImg").visible(isQuiet);
        rooms_.show(latest(sc::hanlin().ting, &wire::fUserInfo::uid));
    });
    // The end is a function, so a ctime that changes while the hall is open is followed. The plate
    // is seen only while time is left.
    countDown(at("rest/cdLab"), {.end = [] { return sc::hanlin().info.ctime; },
                                 .text = [](const std::string& time) { return lang("government.cdTime") + time; },
                                 .look = [plate = at("rest")](std::int64_t left) { plate.visible(left > 0); }});
}

GovernmentAddDesk::GovernmentAddDesk() : Dialog("academy.academyAddDesk") {
    constexpr Id token = 133;
    const Node card = at("box/imgBg");
    card.at("Image_14").image(getSomeByKindAndId(1, token).icon);
    // The rank and the tokens are read at each drawing, so the count follows a token that is
    // gained while the dialog is open.
    draws([card] {
        const Id rank = sc::user().user.level;
        card.at("infoBg/guanpinLab").text(getGuan(rank));
        card.at("singleIncome").text(lang("government.singleIncome2", singleInCome(rank)));
        card.at("itemNum").text(lang("government.costItem") + "(" + toText(bag::owned(token)) + "/1)");
    });
    closeOn("cancelEvent");
    on("addDeskEvent", [this] {
        // Only with the switch on is a missing token noticed here; otherwise the request goes out
        // and the server answers it. The dialog closes in either case.
        if (isSwitchedOn("jiulouRevision") && bag::owned(token) <= 0) tip(lang("rebel.no_enough_item"));
        else opendesk();
        close();
    });
}

static bool showFound(const Node& result, const wire::fUserInfo& room) {
    // An empty name means that no room was found; false tells the search part so.
    if (room.name.empty()) return false;
    result.at("line1").text(lang("government.master") + room.name + "（" + getGuan(room.level) + "）");
    result.at("line2").text(lang("government.curNum") + toText(room.num2));
    result.at("line3").text(lang("government.singleIncome3", singleInCome(room.level)));
    countDown(result.at("line4"), {.end = fixedEnd(room.num),
                                   .text = [](const std::string& time) { return lang("government.lastTime") + time; },
                                   .over = ""});
    return true;
}

GovernmentFindDesk::GovernmentFindDesk()
    : Dialog("academy.findView"),
      find_(*this, "find",
            {.placeholder = lang("find.textfield"),
             .hides = true,
             .find = findDesk,
             .go =
                 [this](const std::string& host) {
                     comeinTyped(host);  // what was found names nobody
                     close();
                 },
             .found = [](const Node& result) { return showFound(result, sc::hanlin().win.find); }}) {
    // Closes the circle of a search: findDesk sends the request, its answer emits showInfo, and
    // the refill calls showFound with the new win.find.
    listen(academy().showInfo, [this] { find_.refill(); });
}

// ---- questions and news

GovernmentMessageView::GovernmentMessageView(const std::string& message, const Call& yes)
    : Dialog("academy.academyPopView", "cancel") {
    at("infoLab").text(message);
    at("cancelBtn").visible(static_cast<bool>(yes));
    // Without a question there is nothing to cancel, so the one button left moves under the middle
    // of the words.
    if (!yes) at("sureBtn").place(at("infoLab").place().x, at("sureBtn").place().y);
    on("sure", [this, yes] {
        // The deed is done before the dialog closes; an empty call means that the words were only
        // to be read.
        if (yes) yes();
        close();
    });
}

static std::string wordsOf(Id news) {
    // A bonus is added only if there is one: 120 with a bonus of 30 reads "120+30", without it
    // "120".
    const auto earned = [](const auto& stay) {
        return toText(stay.score) + (stay.jc_score > 0 ? "+" + toText(stay.jc_score) : "");
    };
    // News that is no longer there is replaced by an empty one, so the words can still be put
    // together.
    const auto ended = academy().fangInfo.value_or(wire::HanLinWinFang());
    const auto lost = academy().timInfo.value_or(wire::HanLinWinTim());
    // The time comes in seconds and is told in full minutes: 3600 gives 60.
    if (news == roomEnded) return lang("government.fang", ended.time / 60, earned(ended));
    return lang("government.tim", lost.fuser.name, lost.time / 60, earned(lost));
}

GovernmentPopView::GovernmentPopView(Id news) : GovernmentMessageView(wordsOf(news), {}) {
    // The base class has already put the words into the dialog, so the news can go now and will
    // not be told a second time.
    if (news == roomEnded) academy().fangInfo.reset();
    else academy().timInfo.reset();
    // Agreeing drops the other news as well, even if it was never shown.
    on("sure", [] {
        academy().fangInfo.reset();
        academy().timInfo.reset();
    });
}

// ---- skills

static constexpr ArtPaths attributeSign{"academy/sign/*.png"};

static void fillLevel(const Node& box, const row::GovernmentSkill& level) {
    // Divides the rows in three. With level 4 learned, rows up to 4 carry the mark of what is
    // done, row 5 shows its price and the button, and the rows from 6 on are dimmed as not yet
    // open.
    const Id next = sc::hanlin().info.level + 1;
    const std::string& skill = conf().epSkill[level.skillId].name;
    box.at("skillIcom/typeImg").image(getAcademySkImgUrl(level.skillId));
    box.at("skillIcom/sign").image(attributeSign(conf().epSkill[level.skillId].ep));
    box.at("skillIcom/text1").text(skill);
    box.at("lvLab").text("LV." + toText(level.id));
    box.at("infoLab").text(lang("government.skillInfo", skill));
    box.at("expLab").text(toText(level.costExp) + lang("government.exp"));
    for (const char* name : {"getBtn", "expLab", "upLab"}) box.at(name).visible(level.id == next);
    box.at("getImg").visible(level.id < next);
    box.at("unOpenImg").visible(level.id > next);
    const float light = level.id > next ? 190 : 255;  // any darker, and ink on paper cannot be read
    box.tint(light, light, light);
}

GovernmentSkill::GovernmentSkill()
    : Dialog("academy.academySkill"), levels_(*this, "listView", "academy/skillItem", fillLevel) {
    // The row is not passed on, because only the next level shows the button and the command
    // learns just that one.
    levels_.on("learnEvent", [](const auto&) { upSkill(); });
    draws([this] { refill(); });
    // Opens the list at the last learned level, so the next one is close by: level 4 gives row 3.
    // A level beyond the table stops at its last row, and level 0 leaves the list at its top.
    const Id learned = std::min<Id>(sc::hanlin().info.level, std::ssize(levels_.data()));
    if (learned > 0) levels_.toRow(static_cast<std::size_t>(learned - 1));
}

void GovernmentSkill::refill() {
    at("expLab").text(lang("government.exp") + toText(sc::hanlin().info.exp));
    levels_.show(conf().governmentSkill.rows());
}

static std::vector<SummaryCell> raisedSkills() {
    std::vector<SummaryCell> cells;
    for (const auto& raised : sc::hanlin().win.upskill) {
        // The picture's address is made here and copied into the cell, since the cell's function
        // may run after this loop has ended.
        const std::string head = servantIcon(raised.heroid, servant::getCurrentDressedSkin(raised.heroid));
        cells.push_back({.face = [head](const Node& image) { image.image(head); },
                         .name = conf().hero[raised.heroid].name,
                         .first = "《" + conf().epSkill[raised.skillid].name + "》",
                         .second = "LV+" + toText(raised.lv)});
    }
    return cells;
}

// The cells are gathered once, so win.upskill must be filled before this opens; the upSkill
// command shows it only after its answer.
UpSkillView::UpSkillView() : SummaryGrid({.layout = "academy.upSkillView", .cells = raisedSkills()}) {}

}  // namespace game::government
