/*
 * Draws the road with its carts and the list of those who can travel. ExileView describes its
 * seats in a SeatHallSpec; the hall gets every seat from seatAt and passes finished carts through
 * put to ExileLayerUI. The road is declared before the hall, so it is already built whenever put
 * runs. What the player chooses leaves as a command, and the questions and requests follow there.
 */
#include "game/exile/exile_views.h"
#include <algorithm>
#include <cmath>
#include <tuple>
#include "game/servant/servant.h"
#include "gameui/dress.h"
#include "gameui/rich_text.h"

namespace game::exile {

using servant::ServantProxy;

// ---- the road

constexpr float stretch = 1500;  // the width of a picture of the country
constexpr int seatsAStretch = 6;

ExileLayerUI::ExileLayerUI(const Node& place)
    : world_(place, place.size(), 0, 0),
      front_(world_.addItem(1).order(0)),
      back_(world_.addItem(1.4f).order(-1)),
      bands_{{front_.add(group()), "assetsRes/res/exile/layer01.png", 1},
             {back_.add(group()).place(0, place.size().h - 420), "assetsRes/res/exile/layer02.jpg", 0.5f}} {
    // The front band moves by 1 a step, so after 1499 it comes to 1500, which fmod turns into 0.
    // The back band moves by 0.5 and needs 3000 steps for the same way.
    for (const Band& band : bands_)  // all stretches look alike, so a band only has to jump back by one
        band.node.onStep(
            [band] { band.node.place(std::fmod(band.node.place().x + band.speed, stretch), band.node.place().y); });
    lengthen(1);
}

// Only ever makes the road longer. Each band has one picture more than there are stretches, placed
// at -1500, to fill the gap that opens on the left as the band moves right: 2 stretches have
// pictures at -1500, 0 and 1500. Counting from the children already there adds just the missing
// ones.
void ExileLayerUI::lengthen(int stretches) {
    if (stretches <= stretches_) return;
    stretches_ = stretches;
    for (const Band& band : bands_)
        for (auto i = std::ssize(band.node.children()); i <= stretches; ++i)
            band.node.add(picture(band.picture)).anchor(0, 0).place(static_cast<float>(i - 1) * stretch, 0);
    world_.resetComp(static_cast<float>(stretches) * stretch - screenSize.w);
}

/// Two carts to a column, the odd ones in the upper lane. A place is that of the cart's tail.
void ExileLayerUI::addCart(Kept cart, int seat) {
    constexpr float column = 490, upperLane = 545, lowerLane = 195;
    // Rounds up, so seat 6 still fits the first stretch and seat 7 asks for a second. Three
    // columns take 1470 of the 1500 units, so the last cart of a stretch never passes its end.
    lengthen((seat + seatsAStretch - 1) / seatsAStretch);
    const Node node = front_.add(std::move(cart)).anchor(1, 0.5f);
    // Seats 1 and 2 both stand at 490, seat 3 at 980, and seat 7 at 1960.
    node.place(column * static_cast<float>((seat + 1) / 2), seat % 2 ? upperLane : lowerLane);
    node.at("free/number").text(toText(seat));
    node.at("mache").as<Animation>().speed(1.2f);
    world_.addBtn(node.at("button"), {}, [](bool) {});
}

// ---- the screen

/// Somebody whom the player does not own leaves it free.
static Seat seatAt(int number) {
    // The seat counts as taken only if both the entry and its servant are found.
    const auto* seat = findById(sc::banish().list, number);
    return seat && proxy<ServantProxy>().getServantById(seat->hid) ? Seat{seat->hid, seat->cd.next} : Seat{};
}

static void drawPassenger(const Node& cart, int number) {
    // Call this only for a seat that seatAt reports as taken, since the servant is used without a
    // check.
    const auto& servant = *proxy<ServantProxy>().getServantById(seatAt(number).who);
    cart.at("taken/name").text(toText(number) + "." + servant.name);
    setServantImg(cart.at("taken/window/role"), servant.id, servant.dress);
}

// Running and finished journeys share one command, because recall itself works out whether gold is
// due.
SeatHallSpec ExileView::hall() {
    return {.seat = "exile/carHeadItem",
            .owned = [] { return sc::banish().base.desk; },
            .at = seatAt,
            .draw = drawPassenger,
            .header = [](int, int owned) { return lang("exile.exileSeats", owned); },
            .price = ExileProxy::getNeedCash,
            .buy = [](const Price&) { plusSeats(); },
            .choose = showExileServantChooseView,
            .running = recall,
            .finished = recall,
            .time = {.over = lang("exile.freeCallB"), .form = TimeForm::twoUnits},
            .put = [this](Kept cart, int seat) { road_.addCart(std::move(cart), seat); }};
}

ExileView::ExileView() : Screen("exile.exileTopView") {
    createRichText(at("info/introNode"), formatRichText(lang("exile.ruleInfo"))).spacing(10);
}

// ---- who travels

/// Those who will be missed least come first.
static std::vector<PersonRow> travellersFor(Id seat) {
    auto servants = proxy<ServantProxy>().getUnexileServantList();
    // Level decides first, then rTotalZz, and the id settles what is still equal, so the order
    // does not depend on that of the source list. Level 9 comes before level 10, whatever their
    // totals.
    std::ranges::sort(servants, {},
                      [](const auto& servant) { return std::tuple(servant.level, servant.rTotalZz, servant.id); });
    std::vector<PersonRow> rows;
    for (const auto& servant : servants) {
        // Closing travels along as Journey::begun, so it hangs on the request and not on the tap:
        // whoever declines the question still has the list before him.
        const auto send = [id = servant.id, seat](const Call& close) { banish({id, seat, close}); };
        rows.push_back({.id = servant.id,
                        .face = servantFace(servant.id),
                        .name = servant.name,
                        .lines = {{lang("servant.lv"), toText(servant.level)},
                                  {lang("servant.totalZz"), toText(servant.rTotalZz)}},
                        .buttons = {{lang("exile.exileaAction"), send}}});
    }
    return rows;
}

constexpr int daysAway = 100;

ExileServantChooseView::ExileServantChooseView(Id seat)
    : PersonPicker({.title = "门客游学", .header = lang("exile.exileLong", daysAway), .rows = [seat] {
                        return travellersFor(seat);
                    }}) {}

}  // namespace game::exile
