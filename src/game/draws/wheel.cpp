// Two wheels around one axle, each with tickets of its own. Angles count clockwise from the pointer at the top.
#include <cmath>
#include <numbers>
#include "cs/huodong.h"
#include "engine/action.h"
#include "game/activity/activity.h"
#include "game/draws/games.h"
#include "game/lover/lover.h"
#include "game/player/player.h"
#include "gameui/build.h"
#include "gameui/colours.h"
#include "gameui/effects.h"
#include "gameui/parts/count_picker.h"
#include "gameui/parts/free_button.h"
#include "gameui/parts/marquee.h"
#include "gameui/parts/steps.h"
#include "gameui/rich_text.h"
#include "gameui/text_values.h"

namespace game::draws {

static constexpr View<Id, Id, std::vector<Reward>> comRewordView{"game.activity.ComRewordView"};  // wheel, draws
static constexpr Id event = 290;

namespace {
// What sets one wheel apart from the other. The angles are not derived from `slots`: angleOf and
// turnOf have 36 degrees for ten slots and 60 for six written into them, so a change of `slots`
// must be made there too.
struct Disc {
    std::string_view name;  // its nodes begin with it
    std::string_view tickets, paidText;
    Id ticket;
    Id slots;
    float radius, scale;  // of its prizes
    double seconds;       // of a spin
};
}  // namespace

// Any id but `outer` gets the inner disc; wheelOf, ticketsOf and the angles choose in the same
// way.
static const Disc& discOf(Id wheel) {
    static constexpr Disc outside{"wai", "proBg1/txtGold", "activity.waitips", 349, 10, 265, 0.78f, 4};
    static constexpr Disc inside{"nei", "proBg2/txtGold", "activity.neitips", 350, 6, 122, 0.76f, 3};
    return wheel == outer ? outside : inside;
}
static std::string nodeOf(Id wheel, std::string_view part) { return std::string(discOf(wheel).name) += part; }

// Where a slot sits on the disc at rest. Outer slots run clockwise, with slot 1 at -18 and slot 2
// at 18, so the pointer starts on the border between them. Inner slots run the other way from -60,
// which puts slot 6 at -360, under the pointer.
static Id angleOf(Id wheel, Id slot) { return wheel == outer ? 36 * (slot - 1) - 18 : -60 * slot; }

/// The degrees that bring a slot under the pointer, from the one that stands there; 0: it has not turned yet.
static Id turnOf(Id wheel, Id from, Id to) {
    // Five full turns and the difference. From 4 to 1 is 1800 - 180 = 1620. A start of 0 needs no
    // case of its own, since slot 6 is on top at rest and 0 and 6 differ by a whole turn.
    if (wheel != outer) return 1800 + 60 * (to - from);
    // Slot 1 counts as the one after 10. That changes the result by a full turn only, not where
    // the disc stops.
    const Id ahead = to == 1 ? 11 : to;
    // Three full turns and the rest. From rest, slot 1 needs 36 * (12 - 11) - 18 = 18 degrees,
    // which undoes its -18; slot 2 needs 342. Later the start is the middle of a slot, so the half
    // step falls away: from 3 to 5 is 1080 - 72 = 1008.
    return 1080 + (from == 0 ? 36 * (12 - ahead) - 18 : 36 * (from - ahead));
}

const wire::Szphdrwd& wheelOf(Id wheel) {
    const auto& cfg = sc::zphuodong().zhuanpan.cfg;
    return wheel == outer ? cfg.wairwd : cfg.neirwd;
}

static std::int64_t ticketsOf(Id wheel) {
    return wheel == outer ? sc::zphuodong().zhuanpan.lowquan : sc::zphuodong().zhuanpan.higquan;
}

// The price is that of one ticket and is looked up through the wheel when asked for. Buying does
// not draw: the player has to spin again afterwards.
static void offerTickets(Id wheel, std::int64_t proposed) {
    constexpr Id ofEvents = 11;  // a kind
    askCount({.thing = {ofEvents, discOf(wheel).ticket},
              .start = proposed,
              .price = [wheel] { return wheelOf(wheel).need; },
              .done = [wheel](std::int64_t count) { buyZpPro(count, wheel); }},
             lover::addItemView);
}

// Tells whether a draw was asked for. The result dialog uses this as its "again", so false means
// that the player was offered tickets instead. The offer starts at 10, whatever is in hand.
static bool drawTen(Id wheel) {
    const bool canPay = ticketsOf(wheel) >= wheelOf(wheel).needTen;
    if (canPay) zpPlay(10, wheel);
    else offerTickets(wheel, 10);
    return canPay;
}

static FreeButtonSpec singleSpin(Id wheel) {
    const auto spin = [wheel](bool isFree) {
        if (isFree || ticketsOf(wheel) > 0) zpPlay(1, wheel);
        else offerTickets(wheel, 1);
    };
    return {.next = [wheel] { return wheelOf(wheel).cd.next; },
            .isFree = [wheel] { return wheelOf(wheel).cd.num > 0 && wheelOf(wheel).cd.next == 0; },
            .freeText = lang("activity.canfree"),
            .paidText = lang(discOf(wheel).paidText),
            .time = nodeOf(wheel, "time"),
            .tap = spin};
}

static Texts winners() {
    Texts lines;
    for (const auto& winner : sc::zphuodong().zpzmd)
        lines.push_back(lang(winner.type == outer ? "activity.zptips1" : "activity.zptips2", winner.name,
                             winnings(wheelOf(winner.type).list, winner.list)));
    return lines;
}

// Reads the shared `win`, so it has to be called before another answer replaces it. Slots that the
// wheel does not have are left out.
static std::vector<Reward> won(Id wheel) {
    std::vector<Reward> prizes;
    for (const auto& slot : sc::zphuodong().win)
        if (const auto prize = prizeAt(wheelOf(wheel).list, slot.id)) prizes.push_back(*prize);
    return prizes;
}

namespace {
class DoubleTwelveView : public Screen {
public:
    explicit DoubleTwelveView(Id id);

private:
    void setUp(Id wheel);
    void showFree() const;
    void showCounters() const;
    void spin(Id wheel, Id draws);

    FreeButton outside_{*this, "waiOneBtn", singleSpin(outer)}, inside_{*this, "neiOneBtn", singleSpin(inner)};
    // A wheel that has not been spun yet reads as 0 here, which is the start that turnOf takes for
    // a disc at rest.
    std::map<Id, Id> underPointer_;  // by wheel
    // What setUp laid out last, by wheel, to tell whether the icons have to be made again.
    std::map<Id, std::vector<std::optional<Reward>>> prizes_;
};

// "Again" draws ten whatever `draws` says, which fits because spin opens this dialog for ten only.
struct ComRewordView : RewardDialog {
    ComRewordView(Id wheel, Id draws, const std::vector<Reward>& prizes)
        : RewardDialog(drawResult(prizes, draws, [wheel] { return drawTen(wheel); })) {}
};
}  // namespace

DoubleTwelveView::DoubleTwelveView(Id id) : Screen("activity.doubleTwelve") {
    for (const Id wheel : {outer, inner}) {
        draws([this, wheel] { setUp(wheel); });
        at(nodeOf(wheel, "TenBtn")).onTap([wheel] { drawTen(wheel); });
        on(wheel == outer ? "low" : "high", [wheel] { offerTickets(wheel, 1); });
    }
    at("scoreBt").onTap([id] { activity::openExcView(id); });
    at("rank").onTap(showZpRank);
    on("moreEvent", zpLogView);
    on("buyGold", player::goldBuy);
    draws([this] { showCounters(); });
    runLines(at("racePanel"), {.lines = winners});

    listen(proxy<DrawsProxy>().spin, [this](Id wheel, Id draws) { spin(wheel, draws); });
    restOutOfTime(*this, sc::zphuodong().zhuanpan.cfg.info, {"waiOneBtn", "waiTenBtn", "neiOneBtn", "neiTenBtn"});
}

/// A round window cuts the frame off an icon. Around a top prize runs a ring, whose size an edition may choose.
static void makeRound(const Node& icon, bool isTop) {
    const Size size = icon.size();
    const Node window = icon.add(loadBox("activity/roundPrize")).place(size.w / 2, size.h / 2).order(-1);
    const Node count = icon.at("txt");
    icon.at("btn").mask(window.at("stencil"));
    // An icon 100 wide with a count 30 wide puts the count at x = 65, so a label anchored at its
    // right edge is centred.
    count.place((size.w + count.size().w) / 2, count.place().y);
    if (isTop) loop(window.at("ring"), "tongyongyuan", static_cast<float>(toNumber("num1", 0.6).value_or(0.6)));
}

void DoubleTwelveView::setUp(Id wheel) {
    const Disc& disc = discOf(wheel);
    std::vector<std::optional<Reward>> all;
    for (Id slot = 1; slot <= disc.slots; ++slot) all.push_back(prizeAt(wheelOf(wheel).list, slot));
    // The new prizes are stored and the old ones compared in one step, so icons are rebuilt only
    // after a change. The first call gets past this, because `all` has an entry for each slot,
    // even an empty one, while the stored list is still empty.
    if (std::exchange(prizes_[wheel], all) == all) return;
    const Node prizes = at(nodeOf(wheel, "Img/prizes")).clear();
    for (Id slot = 0; const auto& prize : all) {
        const auto degrees = static_cast<float>(angleOf(wheel, ++slot));
        const float angle = degrees * std::numbers::pi_v<float> / 180;
        const Node place = prizes.add(group()).name(nodeOf(wheel, toText(slot))).scale(disc.scale).turn(degrees);
        // Sine gives x and cosine gives y because the angle starts at the top and runs clockwise.
        // Outer slot 2, at 18 degrees and radius 265, lands near (82, 252).
        place.place(disc.radius * std::sin(angle), disc.radius * std::cos(angle));
        const Node icon = prize ? thingIcon(place, thingOf(*prize)) : unknownPrize(place);
        const bool isTop = prize && prize->tip == 1;
        if (wheel == inner) makeRound(icon, isTop);
        else if (isTop) loop(icon, "frame", 1.3f);
    }
}

// Only the outer wheel has this line. It hangs on `free` and the waiting time, whereas the button
// goes by cd.num.
void DoubleTwelveView::showFree() const {
    const auto& outside = wheelOf(outer);
    at("waicount")
        .visible(outside.cd.next == 0 && outside.free > 0)
        .text(lang("activity.freezp", outside.cd.num, outside.free));
}

void DoubleTwelveView::showCounters() const {
    at("datetxt").text(eventDates(sc::zphuodong().zhuanpan.cfg.info));
    showFree();
    showWheelScores(body_);
    showGold(*this);
    for (const Id wheel : {outer, inner}) {
        const std::int64_t ten = wheelOf(wheel).needTen;
        at(nodeOf(wheel, "TenBtn/need")).text(ten > 0 ? "X" + toText(ten) : "");
        at(discOf(wheel).tickets).text(toText(ticketsOf(wheel)));
    }
    // This part comes last because it returns when nobody has drawn yet; anything added below it
    // would be skipped then.
    const auto draws = zp5log();
    if (draws.empty()) return;
    const std::string line = "#A" + lang("activity.splogs") + "#F" + asTyped(draws.front().name) + "#A" +
                             lang("activity.splogs1") + "#I" + prizeNameOf(draws.front()) + "...";
    createRichText(at("Panel"), formatRichText(line, 24, *readColour("sand")));
}

void DoubleTwelveView::spin(Id wheel, Id draws) {
    showFree();  // the time until the next one runs already
    const Disc& disc = discOf(wheel);
    const auto& win = sc::zphuodong().win;
    // Ten draws stop at the tenth prize and a single one at the first. If that entry is missing
    // the slot is 0 and the disc stays still, but the prizes are still told after the usual time.
    const Id slot = draws == 10 ? (win.size() >= 10 ? win[9].id : 0) : (win.empty() ? 0 : win[0].id);
    if (slot >= 1 && slot <= disc.slots) {
        // The exchange hands turnOf the old slot and notes the new one before the disc moves. The
        // turn is relative, so a slot noted without turning would put later spins off.
        const auto degrees = static_cast<float>(turnOf(wheel, std::exchange(underPointer_[wheel], slot), slot));
        at(nodeOf(wheel, "Img")).run(engine::easeInOut(2.5f, engine::turnBy(disc.seconds, degrees)));
    }
    // Worked out now rather than when the disc stops, since `win` may have changed by then.
    const auto tell = [=, prizes = won(wheel)] {
        if (draws == 10) comRewordView.show(wheel, draws, prizes);
        else floatAwards();
    };
    playLocked(*this, {{disc.seconds, tell, Keep::atOnce}});
}

void addWheel(Package& package) {
    package.view<DoubleTwelveView>(doubleTwelveView);
    package.view<ComRewordView>(comRewordView);
    activity::onInfo(activity::types::wheel, event, doubleTwelveView);
    package.command(zpPlay, [](Id draws, Id wheel) {
        // The commands take the count first and the wheel second, while the signal and the result
        // view take the wheel first. Both are plain ids, so the compiler would not notice a swap.
        const auto spin = [=] { proxy<DrawsProxy>().spin(wheel, draws); };
        newCS(cs::huodong::hd290Yao{.num = draws, .type = wheel}).take(sc::zphuodong().win).then(spin).send();
    });
    package.command(buyZpPro, [](Id count, Id wheel) {
        const auto tell = [] { tip(lang("lover.buy_success")); };
        newCS(cs::huodong::hd290Buy{.num = count, .type = wheel}).then(tell).send();
    });
    // Each wheel has a free go and a waiting time of its own, so each needs its own binding.
    for (const Id wheel : {outer, inner}) bindFreeGoes(package, wheelOf(wheel).cd);
}

}  // namespace game::draws
