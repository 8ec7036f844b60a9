/*
 * Shows the player's grown children in two lists, unmarried and married, with the chosen one in
 * detail above them. Each refill takes both lists from ChildProxy, pulls the chosen rows back into
 * range and draws the details from the list of the current tab; a tap on a row only changes an
 * index and refills. Rows are mere positions, so before a child is acted on or renamed its place
 * is handed to MarryProxy, and act() and tellProposed() read the child back through current().
 * News arrives by signals, and by a timer that watches the count of weddings.
 */
#include "game/marry/marry_view.h"
#include <algorithm>
#include "game/help/help.h"
#include "game/player/player.h"
#include "gameui/parts/attribute_lines.h"
#include "gameui/parts/countdown.h"
#include "gameui/rich_text.h"
#include "gameui/switches.h"
#include "gameui/things.h"
#include "sornmvc/format.h"
#include "sornmvc/here.h"

namespace game::marry {

using child::Child;
namespace State = wire::SomState;

static bool hasBonuses() { return isSwitchedOn("friendSys"); }

// ---- the rows

static void drawColumns(const Node& row, const std::string& name, Id honor, const std::string& total, Id sex) {
    const Colour colour = child::colourOf(sex);
    row.at("txt_name").text(name).colour(colour);
    row.at("txt_identity").text(lang("look.identity") + "\n" + child::honorName(honor)).colour(colour);
    row.at("txt_att").text(lang("servant.txtAttr") + "\n" + total).colour(colour);
}

// A proposal that has timed out keeps the waiting badge in its row, while the countdown in
// showUnmarried() is for State::request alone.
static void drawUnmarried(const Node& box, const Child& own) {
    drawColumns(box.at("box1"), own.name, own.honor, shortNumber(child::totalEp(own)), own.sex);
    box.at("head").image(child::headIcon(own));
    box.at("waits").visible(own.state == State::request || own.state == State::timeout);
    box.at("refused").visible(own.state == State::pass);
}

static void drawMarried(const Node& box, const Child& own) {
    // With the bonuses switched on, points and bonus are added and cut short: 11000 and 599 make
    // 11599, shown as 1.15万. Switched off, the bonus is left out and parseNum writes the points
    // alone.
    const auto total = [](std::int64_t points, std::int64_t bonus) {
        return hasBonuses() ? shortNumber(points + bonus) : parseNum(points);
    };
    const auto& spouse = own.spouse;
    const Id otherSex = own.sex == child::boy ? child::girl : child::boy;
    drawColumns(box.at("own"), own.name, own.honor, total(child::totalEp(own), own.myqjadd), own.sex);
    drawColumns(box.at("spouse"), spouse.sname, spouse.honor, total(child::totalEp(spouse), own.fqjadd), otherSex);
    box.at("Image_8/txt_time").text(timeYMD(own.sptime));
    box.at("Image_8/txt_otherName").text(lang("marry.sName", spouse.fname));
}

/// Fills a row that can be chosen.
static auto choosable(void (*draw)(const Node&, const Child&), std::size_t& chosen, std::function<void()> changed) {
    // The index is held by reference: each fill compares the row with its present value, and a tap
    // writes straight into it. It must therefore outlive the list. A tap redraws no other row by
    // itself; the refill behind changed() is what takes the mask off the old one.
    return [draw, &chosen, changed](const Node& box, const Child& own, std::size_t row) {
        draw(box, own);
        box.at("Image_mask").visible(row == chosen);
        box.at("back").onTap([&chosen, changed, row] {
            chosen = row;
            const auto tell = changed;  // it fills this row anew, and replaces this handler
            tell();
        });
    };
}

MarryView::MarryView()
    : Screen("marry.marryView", "closeEvent"),
      unmarried_(*this, "listView1", "marry/noMarryItem",
                 choosable(drawUnmarried, noMarryIndex_, [this] { refill(); })),
      married_(*this, "listView2", "marry/marryItem", choosable(drawMarried, marryIndex_, [this] { refill(); })) {
    // Asks once on opening. weddings_ already starts at the count of that moment, so the timer
    // below asks again only for a later rise.
    meipo();
    openButtons();
    listen(marriages_.closeBringUpView, [this] { tellProposed(); });
    listen(marriages_.upBackItem, [] {
        const auto& item = sc::son().win.backitem;
        // The reply may name no item; an id of 0 then keeps the popup away.
        if (item.id != 0)
            popup(lang("marry.okInfo", getSomeByKindAndId(1, item.id).name, item.count), {{lang("marry.sure")}});
    });
    marks::showMark(*this, at("bar/btn_request/imgRed"), "homeTip/marry/tiqin");
    timers.every(1, [this] {  // whoever waits here for an answer sees the wedding, too
        const int weddings = proxy<marks::MarkProxy>().getVal("homeTip/marry/ok");
        // The front test comes first on purpose: while another view covers this one the exchange
        // does not run, so a rise in the meantime is still noticed on return. With 2 stored and 3
        // reported, the exchange yields 2 and stores 3: one request, and none a second later. A
        // fall is stored too, so the next rise counts from there.
        if (frontView() == this && weddings > std::exchange(weddings_, weddings)) meipo();
    });

    tabs_.addBtn(at("bar/btn_noMarry"), at("listView1"));
    tabs_.addBtn(at("bar/btn_marry"), at("listView2"));
    tabs_.onCut([this](int tab) {
        showsMarried_ = tab == 2;
        refill();
    });
    tabs_.cut(1);
    draws([this] { refill(); });
}

void MarryView::openButtons() {
    on("helpEvent", [] { help::showHelp("marry"); });
    on("marryEvent", [this] { act(); });
    on("reNameEvent", [this] {
        // reName takes no argument and works on the chosen child, so the choice must be set first.
        pinChoice();
        reName();
    });
    on("requestEvent", [] { game::marry::request(true); });
    on("childEvent", [] {
        child::childView.show();
        marryView.hide();
    });
}

void MarryView::close() {
    PanelUI::close();
    player::showHomePage(player::innerCourt);
}

void MarryView::refill() {
    const auto fill = [](List<Child>& list, std::size_t& chosen, child::Children all) {
        // If the last of three rows was chosen (2) and one child leaves, min(2, 1) picks the new
        // last row. The empty case stands apart because size() - 1 would wrap round to a huge
        // number. This must precede the move below, which gives the children away.
        chosen = all.empty() ? 0 : std::min(chosen, all.size() - 1);
        list.show(std::move(all));
    };
    fill(unmarried_, noMarryIndex_, children_.adultList1());
    fill(married_, marryIndex_, children_.adultList2());
    showDetails();
}

// ---- the chosen child

/// A label, and its value in a colour of its own.
static std::string entry(std::string_view label, const std::string& value) { return "#J" + lang(label) + "#G" + value; }

static void write(const Node& box, const std::string& text) {
    createRichText(box, formatRichText(text, 25)).spacing(10);
}

// All parts are reset before the test for an empty list, so that no trace of an earlier child
// stays behind when the last one has gone. refill() calls this after clamping, which keeps the
// index used below in range.
void MarryView::showDetails() const {
    const auto& list = (showsMarried_ ? married_ : unmarried_).data();
    at("single").visible(!list.empty() && !showsMarried_);
    at("couple").visible(!list.empty() && showsMarried_);
    at("Image_40").visible(false);
    at("idTxt").text("");
    const Node info = at("txt_info").visible(list.empty());
    info.at("text").text(lang(showsMarried_ ? "marry.marryInfo" : "marry.info"));
    info.at("next").visible(!showsMarried_);
    if (list.empty()) return;

    const Child& own = list[showsMarried_ ? marryIndex_ : noMarryIndex_];
    at("idTxt").text(lang("child.childId") + toText(own.id));
    if (showsMarried_) return showMarried(own);
    showUnmarried(own);
}

static std::string talkOf(const Child& own) {
    // A tquid of 0 marks a proposal open to anybody, so there is no family whose name and id could
    // be told.
    if (own.tquid == 0) return lang("marry.talk1") + lang("marry.talk3") + lang("marry.talk4");
    return lang("marry.talk1") + own.spouse.fname + lang("marry.talk2", own.spouse.fuid);
}

void MarryView::showUnmarried(const Child& own) const {
    const bool waits = own.state == State::request;
    at("Image_40").visible(waits).at("text").text(talkOf(own));
    const std::string figure = child::adultIcon(own);
    at("single/Image_noMarry").image(own.state == State::pass ? child::looking(figure, "sulk") : figure);
    write(at("single/mother/lines"), entry("child.mNameFor", child::motherName(own)) + "\n" +
                                         entry("marry.mLoveFor", toText(child::motherLove(own))));

    const Node sheet = at("single/Image_41");
    sheet.at("btn_name").text(own.name);
    sheet.at("nan").visible(own.sex == child::boy);
    sheet.at("nv").visible(own.sex == child::girl);
    sheet.at("txt_identity").text(lang("marry.identity", child::honorName(own.honor)));
    showAttributes(sheet.at("gAttr"), attributesOf(own.ep));
    // Follows the same split as act(): State::loser offers to seek a match, and the other states
    // to withdraw. Change both together.
    sheet.at("btn_red").text(lang(own.state == State::loser ? "marry.marryState1" : "marry.marryState2"));

    // Only a waiting child has a deadline to count down to. The others pass none, and keep the
    // fixed text that is set below.
    const auto end = waits ? std::optional(own.tqcd.next) : std::nullopt;
    const Node state = sheet.at("txt_state").visible(own.state != State::loser);
    if (!waits) state.text(lang(own.state == State::pass ? "marry.state2" : "marry.state3"));
    countDown(state, {.end = [end] { return end; }, .key = "marry.state1", .over = ""});
}

void MarryView::showMarried(const Child& own) const {
    at("Image_40").visible(true).at("text").text(lang("marry.talk5"));
    at("couple/Image_27").image(child::adultIcon(own));
    at("couple/Image_marry").image(child::adultIcon(own.spouse));
    std::string lines = entry("marry.sName2", asTyped(own.spouse.fname)) + "\n" +
                        entry("marry.shijian", timeYMD(own.sptime)) + "\n" +
                        entry("marry.sAdd2", toText(child::totalEp(own.spouse)));
    // The first piece continues the spouse's line, which was left without a line break for it;
    // only then does the child's own line begin. Without bonuses the child's own total is not
    // listed at all.
    if (hasBonuses())
        lines += "#E+" + toText(own.fqjadd) + "\n" + entry("marry.myPro", toText(child::totalEp(own))) + "#E+" +
                 toText(own.myqjadd);
    write(at("couple/sheet/lines"), lines);
}

/// The dialogs go on with this child, even if another one moves into its row meanwhile.
void MarryView::pinChoice() const { setNoMarryId(static_cast<Id>(noMarryIndex_) + 1); }

// Pins the row, then reads the child back, which is null if it is gone. State::loser goes on to
// seek and the other states withdraw at once, except that a proposal still waiting for its answer
// is withdrawn only after the player has confirmed.
void MarryView::act() const {
    pinChoice();
    const Child* own = marriages_.current();
    if (!own) return;
    if (own->state != State::request) return select(own->state == State::loser ? seek : withdraw);
    popup(lang("marry.okCancleInfo"), {{lang("marry.sure"), [] { select(withdraw); }}, {lang("marry.cancle")}});
}

void MarryView::tellProposed() const {
    const Child* own = marriages_.current();
    // The signal says only that a proposal has gone out. Its details come from the pinned child,
    // and nothing is shown unless that child is now waiting.
    if (!own || own->state != State::request) return;
    const bool isOpen = own->tquid == 0;
    const std::string whom = isOpen ? lang("marry.talk3") : asTyped(own->spouse.fname);
    const std::string end = lang(isOpen ? "marry.windowInfo3" : "marry.windowInfo2");
    showWindow8(panel_, formatRichText(lang("marry.windowInfo1") + "#F" + whom + "#n" + end, 28, {255, 255, 255}));
}

}  // namespace game::marry
