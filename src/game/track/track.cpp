/*
 * Brings the four differently shaped records of the server into one `State` and sends the player's
 * requests for all four tracks. `visit` alone picks the record, and `stateOf`, `newsOf` and
 * `askToMove` go through it. A step runs from `goStep` to `askToMove` and, once granted, to
 * `move`; there the shown screen plays the movement and calls `showStepRwd` afterwards, or `move`
 * calls it at once. The flag `isGoing`, shared by the tracks, holds back a second step by ticket
 * while one is out. `add` registers the views and commands of one track.
 */
#include "game/track/track.h"
#include <set>
#include "game/activity/activity.h"
#include "game/bag/bag.h"
#include "game/seasons/seasons.h"
#include "gameui/keys.h"
#include "gameui/parts/prizes.h"
#include "sc/contests.h"
#include "sc/tracks.h"
#include "sornmvc/numbers.h"

namespace game::track {

// Lambdas all over this code keep references to these entries, which hold because the table lives
// as long as the program. The boats leave `help` and `ticket` at their defaults, so whatever uses
// those must stay away from them, as `add` does with "buyItem".
static constexpr Track tracks[] = {
    // both outings are one screen, in another season
    {.id = rainyOuting,
     .type = activity::types::outing,
     .kind = Kind::outing,
     .package = "qingMing",
     .commands = "QingMingCommand",
     .opening = "showQingMingView",
     .view = "QingMingView",
     .layout = "activity.qingMing.qingMingView",
     .backdrop = "rain",
     .help = "qingMing",
     .ticket = 371,
     .points = "activity.score332",
     .tenMore = "activity.qingMingTip4"},
    {.id = springOuting,
     .type = activity::types::outing,
     .kind = Kind::outing,
     .package = "zbmz",
     .commands = "ZbmzCommand",
     .opening = "showQingMingView",
     .view = "ZbmzView",
     .layout = "activity.qingMing.qingMingView",
     .backdrop = "spring",
     .help = "qingMing",
     .ticket = 374,
     .points = "activity.score332",
     .tenMore = "activity.qingMingTip4"},
    {.id = dam,
     .type = activity::types::dam,
     .kind = Kind::dam,
     .package = "laborDay",
     .commands = "LaborDayCommand",
     .opening = "showView",
     .view = "LaborDayView",
     .layout = "activity.laborDay.laborDayView",
     .backdrop = "dam",
     .help = "laborDay",
     .ticket = 372,
     .points = "act.dam.leftPoints",
     .tenMore = "act.dam.ten"},
    {.id = boats,
     .type = activity::types::boat,
     .kind = Kind::boat,
     .package = "dragonBoat",
     .commands = "DragonBoatCommand",
     .opening = "showDragonBoatView",
     .view = "DragonBoatView",
     .layout = "activity.duanwuView",
     .backdrop = "river",
     .points = "activity.newactc",
     .tenMore = "activity.dragonten"}};

// The id must be one of the table's, for the result of the search is dereferenced as it is.
const Track& trackOf(Id event) { return *std::ranges::find(tracks, event, &Track::id); }

/// A key only looks at its text.
static Key keep(std::string text) {
    static std::set<std::string> texts;
    // A `std::set` does not move its elements when others are added, so the text under an earlier
    // `Key` stays where it is. The same text asked for twice gives the same element.
    return *texts.insert(std::move(text)).first;
}

// For the package "laborDay" and the name "RewardPreView" this is "game.laborDay.RewardPreView".
// The two outings share a layout, but their packages keep their keys apart.
Key Track::keyOf(std::string_view name) const { return keep("game." + toText(package) + "." + toText(name)); }
Key Track::commandOf(std::string_view method) const { return keyOf(toText(commands) + "." + toText(method)); }

// ---- the state

/// Calls `look` with the record of the event, its last draw and its log.
static auto visit(const Track& track, const auto& look) {
    // `look` is compiled for all four records and has to return the same type for each. An id that
    // matches none of the three tests is read as the boats'.
    if (track.id == rainyOuting) return look(sc::qmhuodong().qingming, sc::qmhuodong().win, sc::qmhuodong().qmzmd);
    if (track.id == springOuting) return look(sc::xjhuodong().xijiao, sc::xjhuodong().win, sc::xjhuodong().xjzmd);
    if (track.id == dam) return look(sc::xlhbhuodong().xiuliheba, sc::xlhbhuodong().win, sc::xlhbhuodong().hbzmd);
    return look(sc::slzhuodong().sailongzhou, sc::slzhuodong().win, sc::slzhuodong().slzzmd);
}

// Serves both outings, as the overloads for the dam and the boats are preferred for their own
// records. It expects `state.drops` to be filled already, in the order of `cfg.drop`.
static void readOwn(State& state, const auto& outing) {
    const auto& set = outing.cfg.set;
    state.progress = outing.bu;
    state.tickets = outing.quan;
    state.ten = set.ten;
    state.raises = outing.free;
    state.toNextRaise = set.juli;
    // The server counts in ten-thousandths: 250 becomes 2.5 per cent. The cast comes before the
    // division, or the fraction would be lost.
    state.raise = static_cast<double>(set.up_10000) / 100;
    state.tiers = outing.cfg.rank;
    for (std::size_t i = 0; i < state.drops.size(); ++i) state.drops[i].isRaised = outing.cfg.drop[i].add > 0;
}

static void readOwn(State& state, const wire::Sxiuliheba& dam) {
    state.progress = dam.num;
    state.tickets = dam.quan;
    state.ten = dam.cfg.set.ten;
    // Here `bu` is the work done on the current dam, whereas in an outing's record `bu` is the
    // progress itself.
    state.repaired = dam.bu;
    state.damSize = dam.hp;
}

static void readOwn(State& state, const wire::Ssailongzhou& boat) {
    state.progress = boat.cons;
    // For the boats `ten` is an amount of gold. Tickets, raises and repairs keep their zeros.
    state.ten = boat.cfg.set.tenPrice;
}

// Makes a full copy at each call. Callers that must follow the server call it again instead of
// keeping the result.
State stateOf(const Track& track) {
    return visit(track, [](const auto& record, const auto& win, const auto&) {
        const auto& cfg = record.cfg;
        State state{.start = cfg.info.sTime,
                    .end = cfg.info.eTime,
                    .points = record.leftcons,
                    .price = cfg.set.price,
                    .shop = cfg.shop.list};
        for (const auto& box : cfg.baoxiang) {
            const Claim claim = reportedClaim(box.isGet);
            state.boxes.push_back({box.id, box.jifen, claim, rewards(box.items)});
        }
        for (const auto& drop : cfg.drop) state.drops.push_back({drop.id, prizeOf(drop)});
        for (const auto& step : win) state.won.push_back(prizeOf(step));
        // Has to come after the drops, because the outings' version marks those of them that are
        // raised.
        readOwn(state, record);
        return state;
    });
}

static Reward foundOf(const auto& step) { return rewardOf(step.items); }
// A step of the boats is itself the reward; those of the other tracks carry theirs in `items`.
static Reward foundOf(const wire::slzitem& step) { return {step.kind, step.itemId, step.count}; }

static std::string lineOf(const Track& track, const auto& entry) {
    constexpr int luckyMultiple = 3;
    std::string things;
    for (const auto& step : entry.list) things += thingOf(foundOf(step)).name + "*" + toText(foundOf(step).count) + " ";
    if (track.kind == Kind::dam) return lang("act.dam.zmd", entry.name, things);
    // Three or more finds in an entry take the text for ten strokes, one or two that for a single
    // one.
    if (track.kind == Kind::boat)
        return lang(entry.list.size() > 2 ? "activity.ten339" : "activity.one339", entry.name, things);
    // Not every kind of entry has `is_baoji`; for those without it this test is left out when
    // compiling. Only the first step decides, and an empty list falls through to the ordinary
    // line.
    if constexpr (requires { entry.list[0].is_baoji; })
        if (!entry.list.empty() && entry.list[0].is_baoji == 1)
            return lang("activity.logTip332_2", entry.name, luckyMultiple, things);
    return lang("activity.logTip332_1", entry.name, things);
}

Texts newsOf(const Track& track) {
    return visit(track, [&](const auto&, const auto&, const auto& log) {
        Texts lines;
        for (const auto& entry : log) lines.push_back(lineOf(track, entry));
        return lines;
    });
}

// ---- commands

static TrackProxy& signals() { return proxy<TrackProxy>(); }

static cs::Request ask(const Track& track, std::string_view word, const cs::Fields& fields = {}) {
    return newCS(activity::actionOf(track.id, word), fields);
}

// `win`, which is given to the request here, is also what `stateOf` turns into `won`; `move` reads
// it there once the step is granted.
static cs::Request askToMove(const Track& track, std::string_view word, const cs::Fields& fields) {
    auto request = ask(track, word, fields);
    return visit(track, [&](const auto&, const auto& win, const auto&) { return request.take(win); });
}

/// The dam's own record has its end a day late.
bool endTip(const Track& track) {
    const std::int64_t now = proxy<ServerClock>().second, listed = activity::entryOf(track.id).eTime;
    // The earlier of the two ends decides. With an own end of 200 and a listed one of 100 the
    // event is over at 101, though not yet at 100. A listed end of 0 means that there is none, and
    // the record's own end decides alone.
    const bool isOver = now > stateOf(track).end || (listed != 0 && now > listed);
    if (isOver) tip(lang("hunt.rank.shootActivityClose"));
    return isOver;
}

/// "Again" in a result may have followed the player out: then there is nothing that moves.
static void move(const Track& track, Advance advance) {
    advance.won = stateOf(track).won;  // while he moves, the next round may begin
    // The screen that hears `moveBg` calls `showStepRwd` itself after the movement. Calling it
    // here as well would show the result twice.
    if (session().isShown(track.keyOf(track.view))) signals().moveBg(advance);
    else showStepRwd(track, advance);
}

// The `Advance` carries only the strokes: `goldFor` does not look at `withGold` for the boats, and
// raises exist only on outings.
static void row(const Track& track, Id strokes) {
    const auto granted = [&track, strokes] { move(track, {strokes}); };
    askToMove(track, "Hua", {{"num", strokes}}).then(granted).send();
}

/// Of the tickets for so many steps; those that he has go first.
static std::int64_t lacking(const State& state, Id steps) {
    // If ten steps take 10 tickets and he has 4, he lacks 6; for one step 1 - 4 is below zero and
    // becomes 0.
    return std::max<std::int64_t>(0, (steps == 10 ? state.ten : 1) - state.tickets);
}

void goStep(const Track& track, Id steps, bool withGold) {
    if (endTip(track)) return;
    if (track.kind == Kind::boat) return row(track, steps);
    if (signals().isGoing) return;
    const State state = stateOf(track);
    // Worked out before the request, since the reply may already bring a new `toNextRaise`. With 7
    // still to go, ten steps earn the raise and one step does not.
    const Advance advance{steps, withGold, track.kind == Kind::outing && state.toNextRaise <= steps};
    // Without the tick for gold a lack of tickets leads to the shop, and no step is requested.
    if (!withGold && lacking(state, steps) > 0) return seasons::askToBuy([&track, steps] { buyItem(track, steps); });
    // The gold covers just the missing tickets. With enough of them the price is 0 and this test
    // lets him pass.
    if (withGold && goldFor(track, advance)() > sc::user().user.cash) return tip(lang("activity.nonetips"));

    const auto granted = [&track, advance] { move(track, advance); };
    // Set only after the checks above, because a return between here and `send` would leave it set
    // and block the following steps.
    signals().isGoing = true;
    askToMove(track, "Zou", {{"num", steps}, {"type", Id{withGold}}})
        .then(granted)
        .end([] { signals().isGoing = false; })
        .send();
}

// Returns a function, not a number, so that a dialog which stays open can ask again as tickets and
// prices change. It is empty when tickets alone are used. It keeps its own copy of `advance`, as
// the caller's may be gone by then.
Price goldFor(const Track& track, const Advance& advance) {
    if (track.kind != Kind::boat && !advance.withGold) return {};
    return [&track, advance] {
        const State state = stateOf(track);
        if (track.kind == Kind::boat) return advance.steps == 1 ? state.price : state.ten;
        // At 20 gold for one, with 10 tickets needed and 4 there, this is 20 * 6 = 120.
        return product(state.price, lacking(state, advance.steps));
    };
}

// A single step by ticket or gold only lets its awards float up. Ten steps, and each result of the
// boats, get a dialog whose "again" runs through `goStep` and so through its checks once more.
void showStepRwd(const Track& track, const Advance& advance) {
    const bool isBoat = track.kind == Kind::boat;
    if (advance.steps == 1 && !isBoat) floatAwards();
    else
        activity::showComPreRwd({.rewards = advance.won,
                                 .again = [&track, advance] { goStep(track, advance.steps, advance.withGold); },
                                 .price = goldFor(track, advance),
                                 .btnTxt = lang(advance.steps == 1 ? "activity.dragonone" : track.tenMore),
                                 .baoji = !isBoat});
    // Last, after the awards have been shown. On the dam and the boats `earnsRaise` stays false,
    // so there the list of drops does not open by itself.
    if (advance.earnsRaise) showRawardView(track);
}

void buyItem(const Track& track, Id steps) {
    if (endTip(track)) return;
    // Buying uses neither `isGoing` nor `move`: it adds tickets, and the step has to be started
    // anew.
    const auto buy = [&track](Id count) { ask(track, "Buy", {{"num", count}}).then(floatAwards).send(); };
    const auto price = [&track] { return stateOf(track).price; };
    bag::showBuySingleView({.item = track.ticket, .price = price, .count = lacking(stateOf(track), steps), .buy = buy});
}

void showRawardView(const Track& track) {
    if (!endTip(track)) track.show("RewardPreView");
}

// On `upPro` the open `RaiseView` drops its choice.
void incPro(const Track& track, Id drop) { ask(track, "Up", {{"id", drop}}).then(tells(&TrackProxy::upPro)).send(); }

void getBoxRwd(const Track& track, Id box) {
    // `claimed` is what the dialog of the box closes on; the awards float after it.
    ask(track, "Get", {{"id", box}}).then(tells(&TrackProxy::claimed)).then(floatAwards).send();
}

void exchangeRwd(const Track& track, Id row) { ask(track, "exchange", {{"id", row}}).then(floatAwards).send(); }

// The view opens only when the reply is there, so its lists are not those of an earlier visit.
// `view` is kept until then without a copy of its text and must therefore come from a literal.
static void fetchAndShow(const Track& track, std::string_view word, std::string_view view) {
    ask(track, word).then([&track, view] { track.show(view); }).send();
}

void showExchangeView(const Track& track) { fetchAndShow(track, "shop", "ExchangeView"); }
// The words are easily confused: "Ranking" fetches the list of players, "Rank" the rewards for the
// places.
void showRankView(const Track& track) { fetchAndShow(track, "Ranking", "RankView"); }
void showRewardRankView(const Track& track) { fetchAndShow(track, "Rank", "RewardRankView"); }

static void open(const Track& track) {
    // A flag left over from an earlier visit would make `goStep` return without a word, so opening
    // the screen clears it.
    signals().isGoing = false;
    track.show(track.view);
}

// The types of the command's arguments are deduced from the function pointer, so key and function
// cannot disagree. A lambda does not convert during deduction, which is why "showBoxPreView" puts
// a `+` before its own.
template <class... A>
static void addCommand(Package& package, const Track& track, std::string_view method, void (*run)(const Track&, A...)) {
    package.command(Command<A...>{track.commandOf(method)},
                    [&track, run](A... arguments) { run(track, arguments...); });
}

static void add(Package& package, const Track& track) {
    addScreen(track);
    addDialogs(track);
    activity::onInfo(track.type, track.id, [&track](Id) { open(track); });
    // The boats are also registered for their type alone, without an id.
    if (track.kind == Kind::boat) activity::onInfo(track.type, [&track](Id) { open(track); });
    addCommand(package, track, track.opening, open);
    addCommand(package, track, "goStep", goStep);
    addCommand(package, track, "showRawardView", showRawardView);
    addCommand(
        package, track, "showBoxPreView", +[](const Track& own, Id box) { own.show("BoxPreView", box); });
    addCommand(package, track, "getBoxRwd", getBoxRwd);
    addCommand(package, track, "showExchangeView", showExchangeView);
    addCommand(package, track, "exchangeRwd", exchangeRwd);
    // From here on the commands depend on the kind: boats have no tickets to buy, and only outings
    // have raises and rankings.
    if (track.kind != Kind::boat) addCommand(package, track, "buyItem", buyItem);
    if (track.kind != Kind::outing) return;
    addCommand(package, track, "incPro", incPro);
    addCommand(package, track, "showRankView", showRankView);
    addCommand(package, track, "showRewardRankView", showRewardRankView);
}

void initQingMing(Package& package) { add(package, trackOf(rainyOuting)); }
void initZbmz(Package& package) { add(package, trackOf(springOuting)); }
void initLaborDay(Package& package) { add(package, trackOf(dam)); }
void initDragonBoat(Package& package) { add(package, trackOf(boats)); }

}  // namespace game::track
