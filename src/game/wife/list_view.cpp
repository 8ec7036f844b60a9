/*
 * Draws the gallery of wives and fiancees with its controls for random visits, and the two views
 * that may follow a visit. The random button sends `randomf`. The answer comes back as a signal of
 * the proxy: `scrollToWife` for one visit, which runs the list to her card and then shows it
 * large, or `showYjXxoo` for many, which opens the summary grid. Who was visited is read from
 * `xxooId` in the proxy, so it must be set before the signal fires. The one-key choice is kept in
 * the process store, not in the screen.
 */
#include "game/wife/list_view.h"
#include "conf/vip.h"
#include "engine/action.h"
#include "game/bag/bag.h"
#include "game/guide/guide.h"
#include "game/help/help.h"
#include "game/player/player.h"
#include "game/popups/popups.h"
#include "game/vip/vip.h"
#include "gameui/alternate_layouts.h"
#include "gameui/colours.h"
#include "gameui/dress.h"
#include "gameui/fit_text.h"
#include "gameui/pictures.h"
#include "sc/player.h"
#include "sornmvc/process.h"

namespace game::wife {

using engine::inTurn, engine::scaleTo;

static constexpr Id vigourPill = 71;
static constexpr std::string_view oneKeyChoice = "lastOneWife";

static bool mayUseOneKey() { return sc::user().user.vip >= 3; }
// Below VIP 3 a choice still in the store counts for nothing, so the button, its text and the
// visit itself all fall back to the single visit.
static bool isOneKey() { return mayUseOneKey() && process().store.flag(oneKeyChoice); }
static bool isNew(Id wife) { return proxy<popups::AwardProxy>().newWife().contains(wife); }

static Stock vigour() { return {sc::wife().jingLi.num, vip::getVipConf().jingli, sc::wife().jingLi.next}; }

// ---- cards

static void fillCard(const Node& box, const WifeRecord& wife) {
    // The gallery and `WifeItemView` both fill their cards here, so both layouts need all of these
    // nodes.
    setWifebackdropImg(box.at("window/Image_role"), wife.id, wife.dress());
    setWifeImg(box.at("window/figure"), wife.id, wife.dress());
    box.at("imgRoleNameBg/Image_name").image(getWifeNameIconUrl(wife.id));
    constexpr float room = 120;  // up to the next sign
    fitText(box.at("txt_love"), toText(wife.love), room);
    fitText(box.at("txt_charm"), toText(wife.flower), room);
}

static void fillWife(const Node& box, const WifeRecord& wife) {
    fillCard(box, wife);
    // The whole card turns grey for a wife in the nunnery, while the tag on it keeps its own
    // colours.
    box.grey(wife.isInNunnery()).at("exileTag").ownColours(true).visible(wife.isInNunnery());
    // Blinking is stopped and the opacity put back first; otherwise a box filled again in the
    // middle of a fade would keep a half-transparent mark, or run two blinks at once.
    const Node sign = box.at("mark").visible(isNew(wife.id)).stopActions().opacity(255);
    if (isNew(wife.id)) sign.run(engine::forever(inTurn({engine::fadeOut(1), engine::fadeIn(1)})));
}

// An origin that isn't listed here gives an empty text. Only "shili" and "vip" put the condition
// from the table into theirs.
static std::string howToWin(const row::Wife& wife) {
    if (wife.from == "juqing") return lang("wife.juqing");
    if (wife.from == "xf") return lang("wife.findGet");
    if (wife.from == "shili") return lang("wife.powerGet", wife.condition);
    if (wife.from == "vip") return lang("wife.vipGet", wife.condition);
    return wife.from == "huodong" ? lang("wife.huodongGet") : "";
}

static void fillFiancee(const Node& box, const row::Wife& wife) {
    setWifebackdropImg(box.at("window/Image_role"), wife.wid);
    setWifeImg(box.at("window/figure"), wife.wid);
    box.at("txt_info").text(wife.wname + "：" + wife.info);
    box.at("txt_condition").text(howToWin(wife));
}

// ---- the gallery

WifeListView::WifeListView()
    : Screen("wife.wifeListView"),
      wives_(*this, "wives/listView", "wife/wifeItem", fillWife),
      fiancees_(*this, "fiancees/listView", "wife/fianceeItem", fillFiancee),
      vigour_({*this, at("Image_11")}, {.stock = vigour,
                                        .act = "visits/btn_random",
                                        .refill = "visits/btn_reset",
                                        .text = "txt_vigor",
                                        .key = "wife.vigor",
                                        .timeKey = "wife.time"}) {
    on("helpEvent", [] { help::showHelp("wife"); });
    on("checkBox", [this](const ControlEvent& box) {
        process().store.set(oneKeyChoice, box.checked ? 1 : 0);
        showOneKey();
    });
    on("randomEvent", [this] {
        // What `busy_.start()` returns goes along as the callback of the command, so it runs after
        // a refusal as well as after a visit.
        randomf(isOneKey(), busy_.start());
        guide::goStep();
    });
    on("resetEvent", [] { bag::thingSure(vigourPill, lang("wife.resetVigor"), always(1), reset); });
    wives_.on("wifeInfo", [this](const WifeRecord& wife) { open(wife); });
    listen(wives().scrollToWife, [this] { scrollToWife(); });
    listen(wives().showYjXxoo, showMoreXxoo);
    addTabs();
    draws([this] { upList(); });
}

void WifeListView::close() {
    // Set before the screen closes, so that what closing brings up already finds him in the inner
    // court.
    proxy<player::PlayerProxy>().isInHome = player::innerCourt;
    Screen::close();
    openBirth();  // at a visit that he hasn't watched
}

void WifeListView::addTabs() {
    const auto add = [this](std::string_view button, const std::string& art, std::string_view page) {
        at(button).as<engine::Button>().images(getBtnIconUrl(milder(art + "c")), getBtnIconUrl(milder(art + "d")));
        tabs_.addBtn(at(button), at(page));
    };
    add("btn_wife", "btn111", "wives");
    add("btn_flancee", "btn110", "fiancees");
    // The handler is in place before the first cut, so that cut also settles whether the visit
    // controls show.
    tabs_.onCut([this](int tab) { visits_.visible(tab == 1); });
    tabs_.cut(1);
}

void WifeListView::upList() {
    constexpr float card = 370;
    const auto own = wives().wifeSortList();
    const Node list = at("wives/listView");
    // With exactly one wife the list is 370 wide; with none or several it takes the width of the
    // screen.
    list.size({own.size() == 1 ? card : screenSize.w, list.size().h});  // the first one stands in the middle
    showOrEmpty(wives_, own);
    showOrEmpty(fiancees_, wives().flanceeSortList());
    showOneKey();
}

// Without the VIP level the box is hidden, the text names the requirement and the button offers a
// random visit. With it, the button's text follows the box.
void WifeListView::showOneKey() const {
    visits_.at("checkBox").visible(mayUseOneKey()).as<CheckBox>().checked(isOneKey());
    visits_.at("txt_oneKey").text(lang(mayUseOneKey() ? "wife.oneKey" : "wife.oneKeyReq"));
    visits_.at("btn_random/txt_random").text(lang(isOneKey() ? "wife.oneKey" : "wife.random"));
}

void WifeListView::scrollToWife() {
    constexpr double secondsACard = 0.2;
    const auto& list = wives_.data();
    // Counted from 1, while rows count from 0. From place 2 to place 7 the list passes 5 cards in
    // 1 second and stops at row 5, the sixth card, with hers beside it. For the first wife `place
    // - 2` is -1, hence the lower bound of 0. `std::exchange` stores the new place for the next
    // run as it hands out the old one.
    const auto place = std::ranges::find(list, wives().xxooId, &WifeRecord::id) - list.begin() + 1;
    const double seconds = secondsACard * static_cast<double>(std::abs(place - std::exchange(lastVisited_, place)));
    wives_.toRow(static_cast<std::size_t>(std::max<std::ptrdiff_t>(0, place - 2)), seconds);  // her neighbour, then she
    // `busy_.start()` is called now and only its result waits for the end of the run, so the
    // scrolling has a hold of its own, apart from that of the request.
    play(*this, {{seconds, showWifeItem}, {seconds, busy_.start()}});
}

void WifeListView::open(const WifeRecord& wife) {
    if (wife.isInNunnery()) return tip(lang("nun.inNunning"));
    wifeInfo(wife.id);
    // Her first opening takes the new mark away, and the list is drawn again to show it. Since
    // `upList()` refills the list that `wife` may belong to, nothing reads her after it.
    if (!isNew(wife.id)) return;
    proxy<popups::AwardProxy>().setNewWife(wife.id, false);
    upList();
}

// ---- one visit, and many

WifeItemView::WifeItemView() : PanelUI("wife.wifeItem", dimmed) {
    const Node box = at("box");
    body_.scale(1.3f);
    on("wifeInfo", [] {});  // her card only passes by
    box.at("extraImg").visible(false);
    // Without a record the card stays unfilled, but the view still goes on to the scene.
    if (const auto* wife = wives().getWifeById(wives().xxooId)) fillCard(box, *wife);
    const auto goOn = [this] {
        openXxoo(wives().xxooId);
        close();
    };
    // The two halves last 1 second together, which is when `goOn` runs.
    box.run(inTurn({scaleTo(0.5, 0.8f), scaleTo(0.5, 1)}));
    play(*this, {{1, goOn}});
}

static std::vector<SummaryCell> visited() {
    std::vector<SummaryCell> cells;
    for (const auto& visit : sc::wife().win.yjxo) {
        const auto* wife = wives().getWifeById(visit.wifeid);
        auto& cell = cells.emplace_back(SummaryCell{.first = lang("wife.expHead") + "+" + toText(visit.exp)});
        if (visit.shenji == 1) cell.second = lang("wife.shenji");
        // Somebody who is not among his wives still gets a cell with the gains, but without name
        // or face.
        if (!wife) continue;
        cell.name = wife->wname;
        // Takes id and dress by value, because the record may be gone by the time the face is
        // drawn: each new wife list clears the old records.
        cell.face = [id = wife->id, dress = wife->dress()](const Node& image) { setWifeHeadImg(image, id, dress); };
    }
    return cells;
}

static void leaveSummary() {
    dropAwards();
    // A child from the many visits is shown only now, when the summary has been left.
    openBirth();
}

MoreXxooView::MoreXxooView()
    : SummaryGrid({.layout = "wife.moreXxooView", .cells = visited(), .closed = leaveSummary}) {}

}  // namespace game::wife
