/*
 * Builds the menu of a relative, the question panel, and the lists and results of visits in both
 * directions. A choice travels through `curMate`: a row's button writes the chosen child, guest or
 * wife there and then opens the next step, and the command behind "yes" reads it when it sends the
 * request. So the choice has to be written before the next step is called.
 */
#include "game/xingQin/dialogs.h"
#include <algorithm>
#include "conf/conf.h"
#include "game/child/child.h"
#include "game/friend/friend.h"
#include "game/qixi/qixi.h"
#include "game/wife/wife.h"
#include "gameui/close_after.h"
#include "gameui/colours.h"
#include "gameui/dress.h"
#include "gameui/effects.h"
#include "gameui/names.h"
#include "gameui/parts/attribute_lines.h"
#include "gameui/parts/countdown.h"
#include "gameui/rich_text.h"

namespace game::xingQin {

static XinQinProxy& visits() { return proxy<XinQinProxy>(); }

static std::string relativeName(Id uid) {
    const auto* relative = proxy<friend_::FriendProxy>().getFriendById(uid);
    return relative ? relative->name : "";
}

template <class Record> static Face youngFace(const Record& who) {
    constexpr ArtPaths heads{"child/head/*/*.png"};
    return pictureFace(heads(who.sex == child::girl ? "girl" : "boy", who.cpoto));
}

HudongView::HudongView() : Dialog("xingQing.hudong") {
    constexpr Id leastMarriages = 10;
    on("visitEvt", [this] { visitRelative([this] { close(); }); });
    on("interviewEvt", [] {
        hudongView.hide();
        sendJJlist();
    });
    on("xingQinEvt", [this] {
        if (visits().curMate.relative.num2 < leastMarriages) return tip(lang("xq.desc11"));
        close();
        showChildView();
    });
    draws([this] {  // one visit a day
        const auto* relative = proxy<friend_::FriendProxy>().getFriendById(visits().curMate.relative.uid);
        // A relative missing from the friend list leaves the button enabled; otherwise `num3` has
        // to be 0.
        buttonClickEnabled(at("visit/btn"), !relative || relative->num3 == 0);
    });
}

// A number without a branch, such as onlyTells, leads to nothing more once the panel has closed.
static void agreeTo(Id index) {
    if (index == receives) sendDoJJlist();
    if (index == recalls) sendDoZHlist();
    // Only builds that advertise another game have that package.
    if (index == leavesRecommendation) command("game.gameRecommendation.GameRecommendationCommand.closeView");
    if (index == writesBlessing) qixi::qixiWriteZhufu();
}

// Parity picks the buttons: recalls (2) shows btn1 and btn2, onlyTells (1) shows btn3 alone. Both
// confirming events share one handler, so the number alone decides what follows.
DoIntervieView::DoIntervieView(const std::string& text, Id index) : PanelUI("window.window16", dimmed) {
    const bool asks = index % 2 == 0;
    at("lb_desc").text(text);
    for (const char* button : {"btn1", "btn2"}) at(button).visible(asks);
    at("btn3").visible(!asks);
    closeOn("cancel");
    for (const char* event : {"sure", "center_sure"})
        on(event, [this, index] {
            close();
            agreeTo(index);
        });
    if (index != recalls) return;
    // The id is copied when the panel opens, so a later change of `zhsid` does not change whom it
    // watches. He counts as away while the recall list, which keeps only `isxingqin == 1`, still
    // has him.
    closeAfter(*this, [child = visits().curMate.zhsid] {  // until he comes home by himself
        return std::ranges::count(visits().getChildRecallList(), child, &wire::SonInfo::id) > 0;
    });
}

// ---- his own children

static PersonRow travellerRow(const child::Child& own) {
    // Copies the id, because `own` belongs to a temporary list that is gone once the rows are
    // built.
    const auto send = [id = own.id](const Call&) {
        visits().curMate.sid = id;
        showUseItemView();
    };
    const auto* last = visits().visitOf(own.id);
    // Only the end time is kept, since the pointer from visitOf is good only until the next reply.
    // A child who has made no visit gets 0, so he has nothing to wait for.
    const auto rest = [end = last ? last->cd.next : 0](const Node& box) {
        const auto look = [box](std::int64_t left) {
            box.at("btn1").visible(left == 0);
            box.at("mark").visible(left > 0);
        };
        countDown(box.at("mark"), {.end = [end] { return end; }, .over = "", .look = look});
    };
    return {.face = youngFace(own),
            .name = own.name,
            .lines = {{lang("xq.prop"), toText(child::totalEp(own))}},
            .buttons = {{lang("xq.title"), send}},
            .more = rest};
}

static PersonRow absentRow(const child::Child& own) {
    // `zhsid` has to be set before the question opens, because the panel's constructor reads it.
    const auto recall = [id = own.id, name = own.name](const Call&) {
        visits().curMate.zhsid = id;
        showDoIntervieView(lang("xq.desc5_1", name), recalls);
    };
    const auto* visit = visits().visitOf(own.id);
    return {.face = youngFace(own),
            .name = own.name,
            .lines = {{lang("marry.sName2"), visit ? relativeName(visit->fuid) : ""}},
            .buttons = {{lang("xq.recall"), recall, true}}};
}

template <class Record> static auto rowsOf(const std::vector<Record>& people, PersonRow (*row)(const Record&)) {
    std::vector<PersonRow> rows;
    for (const Record& person : people) rows.push_back(row(person));
    return rows;
}

ChildListView::ChildListView()
    : PersonPicker({.title = lang("xq.title"), .header = lang("xq.desc13"), .empty = lang("xq.noXQChild"), .rows = [] {
                        return rowsOf(visits().getChildXingQinList(), travellerRow);
                    }}) {}

RecallListView::RecallListView()
    : PersonPicker(
          {.title = lang("xq.recall"), .header = lang("xq.recallHint"), .empty = lang("xq.noRecallChild"), .rows = [] {
               return rowsOf(visits().getChildRecallList(), absentRow);
           }}) {}

// Shows the last visit and hands the rest back to showXQSuccessView when it goes. Given A, B and C
// it shows C, then the command gets A and B and shows B, then A; an empty list ends the chain.
XinQinSuccessView::XinQinSuccessView(Visits list) : PanelUI("child.kejuView", dimmed) {
    const wire::Xq_success visit = list.empty() ? wire::Xq_success{} : list.back();
    if (!list.empty()) list.pop_back();
    closeOn("HIT");
    // Set up before the early return below, so that an unknown child does not break the chain. The
    // capture has to follow pop_back, or the same visit would come up again and again.
    whenGone([list] { showXQSuccessView(list); });
    at("tip146_1").image("assetsRes/res/xingQing/2.png");
    at("honor").visible(false);

    const auto* own = proxy<child::ChildProxy>().getChildById(visit.sid);
    if (!own) return;
    at("hero").image(own->honor > 0 ? child::adultIcon(*own) : child::minorIcon(*own)).as<Picture>().natural();
    at("Name").text(own->name);
    at("mother").text(lang("xq.desc6", wifeName(visit.wid)));
    const Attributes gains = attributesOf(visit);
    // The child's `ep` is taken to hold the gains already, so they are subtracted to get the old
    // values: 120 now with a gain of 20 is shown as 100 and 20.
    Attributes before = attributesOf(own->ep);
    for (std::size_t i = 0; i < before.size(); ++i) before[i] -= gains[i];
    showAttributes(at("gAttr"), before, gains);
}

// ---- those of the relative

static PersonRow guestRow(const wire::Xq_jiejian& guest) {
    // The guest is copied whole: the next sendJJlist replaces the list, while his name, portrait,
    // `fuid` and `sid` are needed later.
    const auto pick = [guest](const Call&) {
        visits().curMate.guest = guest;
        intervieListView.hide();
        showWifeListView();
    };
    return {.face = youngFace(guest),
            .name = guest.name,
            .lines = {{lang("marry.sName2"), relativeName(guest.fuid)}},
            .buttons = {{lang("xq.choose"), pick}}};
}

static PersonRow hostessRow(const wire::WifeInfo& wife) {
    // The list stays open behind the question, so after a refusal another wife can be picked.
    const auto ask = [id = wife.id](const Call&) {
        visits().curMate.jjwifeid = id;
        showDoIntervieView(lang("xq.desc5", visits().curMate.guest.name), receives);
    };
    return {.face = wifeFace(wife.id),
            .name = wifeName(wife.id),
            .lines = {{lang("xq.desc8") + "：", toText(wife.love)}},
            .buttons = {{lang("xq.interview"), ask}}};
}

IntervieListView::IntervieListView()
    : PersonPicker({.title = lang("xq.interview"),
                    .header = lang("xq.interviewHint"),
                    .empty = lang("xq.noInterviewChild"),
                    .rows = [] { return rowsOf(sc::xingqin().jiejianlist, guestRow); }}) {}

WifeListView::WifeListView()
    : PersonPicker(
          {.title = lang("xq.chooseWife"), .rows = [] { return rowsOf(visits().getWifeXingQinList(), hostessRow); }}) {
    draws([this] { find("header").text(lang("xq.desc9", visits().getWifeXingQinList().size())); });
    listen(visits().closeWifeListView, [this] { close(); });
}

IntervieSuccView::IntervieSuccView() : Dialog("xingQing.succScene") {
    const auto& result = sc::xingqin().jiejianres;
    const auto& guest = visits().curMate.guest;
    if (const auto* wife = proxy<wife::WifeProxy>().getWifeById(result.wid))
        setWifeImg(at("Image_1/wife"), wife->id, wife->dress());
    greet(at("Image_1/wife"));
    at("Image_1/guest").image(getChildMinorIconUrl(guest.cpoto, guest.sex));
    // The gain is the difference of the two totals: 130 before and 150 after gives 20, and the new
    // total follows it.
    const std::string story = "#C" + lang("xq.desc1", wifeName(result.wid)) + "#I" +
                              asTyped(relativeName(result.fuid)) + "#C" + lang("xq.desc2", asTyped(guest.name)) +
                              lang("xq.desc3") + "#I" + toText(result.ep_hou - result.ep_qian) + "#C" +
                              lang("xq.desc4", result.ep_hou);
    createRichText(at("pnl_desc"), formatRichText(story));
    on("HIT", [this] {
        // A further tap while the scene is closing would send the request again. That request
        // brings back the list of guests, for the next one to be received.
        if (isClosing) return;
        close();
        sendJJlist();
    });
}

}  // namespace game::xingQin
