/*
 * Fills the marriage dialogs from the player's children and the lists the server sent, and turns
 * taps into commands. The dialogs keep little themselves: what was picked lives in MarryProxy,
 * from where the next dialog on the road reads it. Three of them share PayChoice, which watches
 * the honour of the match and closes when it falls to 0. The wedding view at the end turns through
 * jieHunList and empties it when the last page is done.
 */
#include "game/marry/dialogs.h"
#include "conf/child.h"
#include "conf/conf.h"
#include "engine/action.h"
#include "game/bag/bag.h"
#include "game/child/child.h"
#include "game/player/player.h"
#include "game/popups/popups.h"
#include "gameui/colours.h"
#include "gameui/early_tap.h"
#include "gameui/effects.h"
#include "gameui/parts/countdown.h"
#include "sornmvc/latest.h"

namespace game::marry {

constexpr ArtPaths getChildShadowIconUrl{"child/childshadow/*.png"};      // silhouette
constexpr ArtPaths getChildHonorTitleIconUrl{"child/rongyuTitle/*.png"};  // honour title

static MarryProxy& marriages() { return proxy<MarryProxy>(); }
static child::ChildProxy& children() { return proxy<child::ChildProxy>(); }

/// On that day both wear red, whatever they have won.
template <class Record> static std::string inWeddingRobes(const Record& who) {
    constexpr Id wedding = 8;  // after the seven honours
    return child::withFace(getChildAdultIconUrl(wedding, who.sex), child::idOf(who));
}

// Takes a getter such as &MarryProxy::candidate and gives back a function that asks it anew at
// each call. Null becomes 0, the sign on which PayChoice closes.
template <class Record> static auto honorOf(const Record* (MarryProxy::*who)() const) {
    return [who]() -> Id {
        const auto* one = (marriages().*who)();
        return one ? one->honor : 0;
    };
}

// Serves own children and other players' alike; the name and the father are passed in because the
// records hold them under different fields.
template <class Record> static PersonRow rowOf(const Record& who, const std::string& name, const std::string& father) {
    return {.face = pictureFace(child::headIcon(who)),
            .name = name,
            .lines = {{lang("marry.bringUp6", ""), father},
                      {lang("look.identity"), child::honorName(who.honor)},
                      {lang("servant.txtAttr"), toText(child::totalEp(who))}}};
}
static PersonRow rowOf(const child::Child& own) { return rowOf(own, own.name, sc::user().user.name); }

/// Whoever comes to woo is in love.
static PersonRow rowOf(const wire::SoneMarryDate& other) {
    // Three arguments pick the template above, so this doesn't call itself.
    PersonRow row = rowOf(other, other.sname, other.fname);
    row.face = pictureFace(child::looking(child::headIcon(other), "love"));
    return row;
}

// The offer's two ids are copied into the button, so a tap still works when the list that other
// came from has been replaced.
static PickButton buttonFor(std::string_view key, Command<Offer> command, const wire::SoneMarryDate& other) {
    return {lang(key), [command, offer = Offer{other.fuid, other.sonuid}](const Call&) { command(offer); }};
}

// Hides itself before the road begins, so that it doesn't lie under the dialog that follows.
MarrySelectView::MarrySelectView() : Dialog("marry.selectView", "closeEvent") {
    for (const auto& [event, road] : {std::pair("getEvent", getMarry), {"bringUpEvent", bringUpMarry}})
        on(event, [road] {
            marrySelectView.hide();
            road();
        });
}

// The price is read once, for the honour at opening, while the amounts owned are redrawn. What pay
// does is up to the derived dialog: two hide at once, and the proposal stays open until it is
// answered.
PayChoice::PayChoice(std::string_view layout, const std::function<Id()>& honor, std::function<void(Id way)> pay)
    : Dialog(layout, "closeEvent") {
    on("selectEvent1", [pay] { pay(withGold); });
    on("selectEvent2", [pay] { pay(withItem); });
    const Node gold = at("Image_17/Image_icon1"), item = at("Image_17/Image_icon2");
    gold.at("icon").image(getSomeByKindAndId(1, bag::gold).icon);
    draws([label = gold.at("owned")] { label.text(lang("marry.bringUp3", sc::user().user.cash)); });

    listen(drawing, [this, honor] {
        if (honor() == 0) close();  // that match has gone
    });
    const auto* price = conf().adult.find(honor());
    // An honour without a price locks both buttons, and the return below comes before price is
    // used.
    for (const Node& way : {gold, item}) buttonClickEnabled(way.at("btn"), price);
    if (!price) return;
    const Thing gift = getSomeByKindAndId(1, price->itemid);
    gold.at("price").text(lang("marry.bringUp1", price->zhaoqin));
    item.at("icon").image(gift.icon);
    item.at("price").text(lang("marry.bringUp2", gift.name));
    draws([=] { item.at("owned").text(lang("marry.bringUp3", bag::owned(price->itemid))); });
}

// For the choices that need no further input: the dialog goes first, then the command runs with
// the way chosen.
static auto closeAndPay(View<> choice, Command<Id> pay) {
    return [=](Id way) {
        choice.hide();
        pay(way);
    };
}

// ---- the matchmaker

MarryGetView::MarryGetView() : Dialog("marry.getMarryView", "closeEvent") {
    constexpr std::int64_t freshPrice = 100;
    if (const auto* own = marriages().current()) fillPerson(at("Image_15"), rowOf(*own));
    player::followGold(*this, "Image_9/txt_money", toText);
    countDown(at("txt_timeValue"), {.end = [] { return sc::son().cList.otime.next; }, .over = ""});
    on("freshEvent", [] { bag::thingSure(bag::gold, lang("marry.fresh"), always(freshPrice), rstzhaoqin); });
    draws([this] { refill(); });
}

// Runs at each drawing, so a fresh list from the server replaces the rows while the dialog stays
// open.
void MarryGetView::refill() {
    std::vector<PersonRow> rows;
    // Two entries are the same child when both the player's and the child's id agree. findOffer()
    // compares the same pair, so a tapped row can be found again.
    const auto child = [](const auto& one) { return std::pair(one.fuid, one.sonuid); };
    for (const auto& other : latest(sc::son().cList.list, child))
        rows.emplace_back(rowOf(other)).buttons = {buttonFor("marry.marryState1", marry, other)};
    // Must be read before the rows are moved into the list.
    at("empty").visible(rows.empty());
    candidates_.show(std::move(rows));
}

MarrySelectTypeView::MarrySelectTypeView()
    : PayChoice("marry.selectMarryTypeView", honorOf(&MarryProxy::candidate),
                closeAndPay(marrySelectTypeView, selectMarryItem)) {}

// ---- proposing

MarryBringUpView::MarryBringUpView()
    : PayChoice("marry.bringUpMarryView", honorOf(&MarryProxy::current), [this](Id way) { send(way); }) {
    on("checkEvent1", [this] { setNamed(true); });
    on("checkEvent2", [this] { setNamed(false); });
    // Sending doesn't close this dialog. propose() rings the signal as its follow-up, so a refused
    // entry leaves the text standing to be corrected.
    listen(marriages().closeBringUpView, [] { marryBringUpView.hide(); });
    // Brings the boxes and the text field into line with isNamed_.
    setNamed(true);

    const auto* own = marriages().current();
    const Node card = at("Image_50");
    // The unknown partner is of the other sex: a boy's silhouette for a daughter, a girl's for a
    // son and also when no child is chosen.
    other_.at("window/figure").image(getChildShadowIconUrl(own && own->sex == child::girl ? child::boy : child::girl));
    card.at("window/figure").image(own ? child::adultIcon(*own) : getChildShadowIconUrl(child::boy));
    if (!own) return;
    card.at("honor").image(getChildHonorTitleIconUrl(own->honor));
    card.at("name").text(own->name);
    card.at("total").text(lang("marry.total", child::totalEp(*own)));
    card.at("father").text(lang("marry.bringUp6", sc::user().user.name));
}

// The ticked box can't be touched, so it can't be cleared and exactly one of the two stays ticked.
// Each switch also drops what had been typed.
void MarryBringUpView::setNamed(bool isNamed) {
    isNamed_ = isNamed;
    other_.at("checkBox1").as<CheckBox>().checked(isNamed).touchable(!isNamed);
    other_.at("checkBox2").as<CheckBox>().checked(!isNamed).touchable(isNamed);
    addressee_.text(isNamed ? "" : " ").touchable(isNamed);  // the blank keeps the hint away
}

// The field holds a blank when nobody is named, so its text must not be passed on then. An empty
// string goes out instead, which propose() turns into uid 0.
void MarryBringUpView::send(Id way) const {
    if (isNamed_ && addressee_.text().empty()) return tip(lang("marry.bringUp10"));
    selectItem(way, isNamed_ ? addressee_.text() : "");
}

// ---- answering

static std::vector<PersonRow> proposals() {
    std::vector<PersonRow> rows;
    for (const auto& other : sc::son().qList) {
        PersonRow& row = rows.emplace_back(rowOf(other));
        // Without a price for this honour the row merely lacks that line; it can still be
        // answered.
        if (const auto* price = conf().adult.find(other.honor))
            row.lines.emplace_back(lang("marry.price"), lang("marry.bringUp1", price->zhaoqin) + "/" +
                                                            getSomeByKindAndId(1, price->itemid).name);
        row.buttons = {buttonFor("marry.request3", choose, other), buttonFor("marry.request2", refuse, other)};
        // Refusing has to stay the last button, as back() is the one painted red.
        row.buttons.back().red = true;
    }
    return rows;
}

BringUpRequestView::BringUpRequestView() : PersonPicker({.layout = "marry.bringUpRequestView", .rows = proposals}) {
    player::followGold(*this, "Image_9/txt_money", toText);
    on("oneKeyEvent", oneKey);
}

static std::vector<PersonRow> matches() {
    std::vector<PersonRow> rows;
    // matches() builds a new vector at each call, so the button keeps the child's id and no
    // reference.
    for (const auto& own : marriages().matches())
        rows.emplace_back(rowOf(own)).buttons = {
            {lang("marry.marryState1"), [id = own.id](const Call&) { agree(id); }}};
    return rows;
}

// Nothing to sort, no button. Otherwise one button stands for both directions: its label follows
// isDown, and a tap flips it through setSort.
static std::vector<PickSort> orders() {
    if (marriages().matches().empty()) return {};
    return {{lang(marriages().isDown ? "marry.request5" : "marry.request6"), setSort}};
}

MySonListView::MySonListView()
    : PersonPicker(
          {.layout = "marry.mySonListView", .empty = lang("marry.request4"), .rows = matches, .sorts = orders}) {
    player::followGold(*this, "Image_9/txt_money", toText);
}

// Shares its layout with MarrySelectTypeView, but watches the proposal instead of the candidate,
// and its payment ends in accept().
BringUpSelectTypeView::BringUpSelectTypeView()
    : PayChoice("marry.selectMarryTypeView", honorOf(&MarryProxy::proposal),
                closeAndPay(bringUpSelectTypeView, selectBringUpItem)) {}

// ---- the wedding

MarryEffectView::MarryEffectView() : PanelUI("marry.marryEffectView", dimmed) {
    // With two weddings, the first touch shows page 1 and the second makes page_ 2, which ends it.
    // The list has to be emptied then: askForWeddings() opens this view whenever something is left
    // in it, and takeWeddings() skips what it still holds.
    on("HIT", [this] {
        if (++page_ < marriages().jieHunList.size()) return showPage();
        marriages().jieHunList.clear();
        close();
    });
    // New weddings are added at the end of the list, so the current page keeps its number and is
    // merely drawn again.
    listen(marriages().upJieHun, [this] { showPage(); });
    showPage();
}

void MarryEffectView::showPage() {
    awaitNewTap();
    const auto& weddings = marriages().jieHunList;
    // Null when the page lies past the end, as with an empty list, or when the child is not known.
    // The page then shows "nobody", and no prizes float.
    const auto* own = page_ < weddings.size() ? children().getChildById(weddings[page_].sid) : nullptr;
    for (const char* card : {"Image_8/own", "Image_8/spouse"}) at(card).visible(own != nullptr);
    at("Image_8/nobody").visible(!own);
    if (!own) return;
    const auto introduce = [](const Node& card, const std::string& name, const std::string& father, Id total) {
        card.at("name").text(name);
        card.at("father").text(lang("marry.bringUp6", father));
        card.at("total").text(lang("marry.total", total));
    };
    introduce(at("Image_8/own"), own->name, sc::user().user.name, child::totalEp(*own));
    introduce(at("Image_8/spouse"), own->spouse.sname, own->spouse.fname, child::totalEp(own->spouse));
    at("Image_icon1").image(inWeddingRobes(*own));
    at("Image_icon2").image(inWeddingRobes(own->spouse));
    walkIn();
    // The prizes are worked out now and kept in the callback, which no longer needs the list.
    whenEntering([prizes = rewards(weddings[page_].items)] { popups::floatThese(prizes); });
}

/// The two come in from the sides; then the sign of their luck sinks down, and their names appear.
void MarryEffectView::walkIn() const {
    using namespace engine;
    // For half a second the two come in; from 0.5 to 1.0 the sign sinks, and from 0.5 to 1.1 the
    // names fade in.
    const auto arrive = [this](std::string_view path, Point from, double delay) {
        const Node node = at(path).stopActions().visible(false);
        // Home is taken from the layout and not from where the node is now. A page turned in the
        // middle of a move would otherwise make the halfway point the new home, and the figures
        // would drift.
        const Point home = node.laidOut().place;
        node.place(home.x + from.x, home.y + from.y).run(inTurn({wait(delay), engine::show(), moveTo(0.5, home)}));
    };
    arrive("Image_icon1", {-350, 0}, 0);
    arrive("Image_icon2", {350, 0}, 0);
    arrive("Image_love", {0, 200}, 0.5);
    at("Image_8").stopActions().opacity(0).run(inTurn({wait(0.5), fadeIn(0.6)}));
}

}  // namespace game::marry
