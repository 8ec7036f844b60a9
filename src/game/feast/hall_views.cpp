// The hall of a banquet, and what greets, asks and thanks its guests.
#include <algorithm>
#include "engine/action.h"
#include "game/feast/feast_views.h"
#include "game/help/help.h"
#include "game/player/player.h"
#include "game/servant/servant.h"
#include "gameui/effects.h"
#include "gameui/parts/countdown.h"
#include "gameui/parts/steps.h"
#include "gameui/pictures.h"
#include "gameui/portraits.h"
#include "gameui/some.h"
#include "sc/banquet_revised.h"
#include "sc/player.h"
#include "sornmvc/format.h"

namespace game::feast {

constexpr ArtPaths headlineOf{"stage/backdrop/headline/*.png"}, overturnedTable{"stage/backdrop/table/collapse*.png"};

// Every kind but the official one gets picture 1, so 0, which stands for no banquet, still yields
// a valid room.
std::string roomOf(Id kind) { return ArtPaths{"feast/card*.jpg"}(kind == officialFeast ? 2 : 1); }

/// The seats do not tell of ranks: every guest wears the same robe.
static Figure figureOf(const wire::xwInfo& guest) { return {std::max<Id>(1, guest.sex), std::max<Id>(1, guest.job)}; }
// Only the level is raised to at least 1; sex and job go in as they are, unlike those of a guest.
static Figure figureOf(const wire::SyhInfo& host) { return {host.sex, host.job, std::max<Id>(1, host.level)}; }

// ---- the hall

static void fillGuest(const Node& box, const wire::xwInfo& guest, std::size_t row) {
    // Trouble is one past the gifts, so types 1 to 4 have a text each, such as "feast.gift2" for
    // type 2. Anything else leaves the line empty instead of asking for a text that belongs to no
    // gift. In the revised tavern the line names the servant and his points, and the type only
    // decides the colour.
    const bool isTrouble = guest.type == trouble;
    const bool hasGift = guest.type >= 1 && guest.type <= trouble;
    const std::string deed = isRevised() ? lang("feast.diapatch", conf().hero[guest.hid].name, guest.ep)
                             : hasGift   ? lang("feast.gift" + toText(guest.type))
                                         : "";
    // The row counts the guests and not the seats: if only seats 1 and 4 are taken, they are
    // listed as 1 and 2.
    box.at("nameText").text(toText(row + 1) + "." + guest.name).colour(isTrouble ? "crimson" : "wood");
    box.at("infoText").text(deed).colour(isTrouble ? "crimson" : "ink");
}

DinnerView::DinnerView()
    : Screen(ofThisTavern("feast.dinnerView")), guests_(*this, "guestList", "feast/item/visitorItem", fillGuest) {
    if (isRevised()) on("helpEvent", [] { help::showHelp("dinner"); });
    // The command closeDinnerView ends here: it raises the proxy's signal, and the hall closes
    // itself.
    listen(proxy<FeastProxy>().closeDinnerView, [this] { close(); });
    draws([this] { draw(); });
    // The end is read through banquet_, a reference into the proxy, so it follows whatever the
    // bindings store there later.
    countDown(at("gTop/timeText"), {.end = [this] { return banquet_.ltime.next; }, .over = ""});
}

void DinnerView::draw() {
    // With id 0 neither line applies, and the title keeps the picture of the layout.
    if (banquet_.id == homeFeast) at("titleImg").image(headlineOf(5));
    if (banquet_.id == officialFeast) at("titleImg").image(headlineOf(4));
    const Node top = at("gTop");
    addRoundHeadImg(top.at("host"), figureOf(banquet_));
    top.at("nameText").text(banquet_.name);
    top.at("idText").text(toText(banquet_.uid));
    top.at("seatText").text(outOf(banquet_.num, banquet_.maxnum));
    top.at("scoreText").text(toText(isRevised() ? banquet_.ep : banquet_.score));

    // Empty seats are removed from a copy, because showTables needs them in place to number the
    // chairs.
    auto guests = banquet_.list;
    std::erase_if(guests, [](const wire::xwInfo& seat) { return seat.uid == 0; });
    at("noGuestText").visible(guests.empty());
    guests_.show(std::move(guests));
    // While no banquet is loaded, the kind of the player's own decides which tables are laid. If
    // he holds none either, the kind is 0 and showTables leaves the hall empty.
    showTables(banquet_.id != 0 ? banquet_.id : proxy<FeastProxy>().feastType);
}

static void showGuest(const Node& seat, const wire::xwInfo& guest, Id kind) {
    addRoundHeadImg(seat.at("head"), figureOf(guest));
    const Node name = seat.at("plate").visible(true).at("Text").text(guest.name);
    if (guest.type != trouble) return;
    seat.at("table").image(overturnedTable(kind));
    name.colour("crimson");
}

// The number is the seat's position from 1, empty ones included. It travels unchanged through the
// choice of a gift or servant to the request, where it is xwid.
static void offerSeat(const Node& seat, Id host, Id number) {
    repeatUpAndDown(seat.at("join").visible(true), 0.8, 8);
    seat.onTap([=] { showChooseView(host, number); });
}

void DinnerView::showTables(Id kind) const {
    // Rows of the previous draw go first, even when there is nothing to lay, so no old tables
    // remain.
    const auto tables = at("deskList").as<engine::List>().clearRows();
    if (kind != homeFeast && kind != officialFeast) return;
    const bool isHome = kind == homeFeast;
    const Id perTable = isHome ? 10 : 5;
    if (!isHome) tables.append(loadBox("feast/item/bottomItem2"));

    Node table;
    // Goes through all seats in order and starts a new table at each slot 1. Official tables have
    // 5 places, so number 6 opens the second table and number 7 gets its slot 2; at home, with 10
    // places, number 12 is slot 2 of the second table. The host himself is offered no seat.
    for (Id number = 1; const auto& guest : some(banquet_.list)) {
        const Id slot = (number - 1) % perTable + 1;
        if (slot == 1) table = tables.append(loadBox(isHome ? "feast.item.deskItem" : "feast.item.deskItem2"));
        const Node seat = table.at("seat" + toText(slot));
        if (guest.uid != 0) showGuest(seat, guest, kind);
        else if (banquet_.uid != sc::user().user.uid) offerSeat(seat, banquet_.uid, number);
        // Has to run for taken and empty seats alike, or every later chair would be offered under
        // a wrong number.
        ++number;
    }
}

// ---- arriving

GotoView::GotoView() : Dialog("feast.gotoView") {
    constexpr float gap = 10;
    constexpr double shown = 1.6;  // seconds
    joinSound();
    at("room").image(roomOf(proxy<FeastProxy>().presentInfo.id));
    // Centres the pieces of the sentence as one line. The name is set first because its width
    // counts. With a width of 400 and pieces of 100, 60 and 80, x starts at 200 - 10 - 120 = 70,
    // the pieces stand at 70, 180 and 250, and the last ends at 330, again 70 from the edge.
    // Taking off one whole gap is half of the two gaps between three pieces; another number of
    // pieces would need another amount.
    const Node line = at("sentence");
    line.at("name").text(proxy<FeastProxy>().presentInfo.name);
    float x = line.size().w / 2 - gap;
    for (const Node& words : line.children()) x -= words.size().w / 2;
    for (const Node& words : line.children()) x += words.place(x, words.place().y).size().w + gap;
    // Nobody has to tap: the greeting goes away by itself and uncovers the hall.
    play(*this, {{shown, [this] { close(); }}});
}

SucView::SucView(Id kind) : Dialog("feast.sucView") {
    at("room").image(roomOf(kind));
    at("noText").text(lang("feast.noText", sc::user().user.uid));
    at("sucText").text(lang(kind == officialFeast ? "feast.suc2" : "feast.suc1"));
}

// ---- taking a seat

ChooseView::ChooseView(Id host, Id seat) : Dialog("feast.chooseView") {
    player::followGold(*this, "cashText", toText);
    // Trouble is the last of the four choices and takes the same way as a gift. The tags in the
    // layout must therefore equal the types that the server expects. The dialog stays until join
    // reports through closeChooseView that the guest is seated.
    for (Id gift = 1; gift <= trouble; ++gift)
        body_.tagged(static_cast<int>(gift)).onTap([=] { joinFeast(host, seat, gift); });
    listen(proxy<FeastProxy>().closeChooseView, [this] { close(); });
}

static std::vector<PersonRow> envoys(Id host, Id seat) {
    const auto isDispatched = [](const servant::ServantRecord& one) {
        return findBy(sc::boite().heroList, &wire::BoiteHeroList::hid, one.heroid) != nullptr;
    };
    auto servants = proxy<servant::ServantProxy>().getUnexileServantList();
    // False sorts before true, so those not yet dispatched come first, and the negative sign puts
    // the strongest at the head of each group. Free servants with 300 and 500 and a dispatched one
    // with 900 appear as 500, 300, 900. Equal ones keep their order.
    std::ranges::stable_sort(servants, {}, [&](const auto& one) { return std::pair(isDispatched(one), -one.totalEp); });

    std::vector<PersonRow> rows;
    for (const auto& one : servants) {
        const auto dispatch = [=, id = one.heroid](const Call& close) {
            joinFeast(host, seat, id);
            close();
        };
        // A dispatched servant keeps his button; only the mark and his place in the list set him
        // apart.
        rows.push_back({.id = one.heroid,
                        .face = servantFace(one.heroid),
                        .name = one.name,
                        .mark = isDispatched(one) ? lang("book.dispatched") : "",
                        .lines = {{lang("feast.servantProp") + "：", toText(one.totalEp)}},
                        .buttons = {{lang("book.dispatch"), dispatch}}});
    }
    return rows;
}

ChooseView2::ChooseView2(Id host, Id seat)
    : PersonPicker({.layout = "feast.chooseView2", .row = "feast/item/chooseItem2", .rows = [=] {
                        return envoys(host, seat);
                    }}) {
    listen(proxy<FeastProxy>().closeChooseView, [this] { close(); });
}

AwardView::AwardView() : Dialog("feast.awardView") {
    const auto& banquet = proxy<FeastProxy>().presentInfo;
    const Figure figure = figureOf(banquet);
    // The box starts invisible, as does the host below, or their fading in would not show.
    const Node host = at("hostPanel"), box = at("boxImg").opacity(0);
    getRoleImg(host.at("figure"), figure, "toast");
    host.at("officeImg").image(getOfficeName1IconUrl(figure.level));
    host.at("nameText").text(banquet.name);
    host.opacity(0).run(engine::fadeIn(1));
    // The host appears during the first second, the box during the next, and then the awards
    // float. For a gift in the old tavern this is the only place that shows them, as join leaves
    // it to this dialog.
    play(*this, {{1, [box] { box.run(engine::fadeIn(1)); }}, {2, floatAwards, Keep::onTime}});
}

}  // namespace game::feast
