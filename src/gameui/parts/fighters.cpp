/*
 * Lists the player's servants for a fight and asks before one is revived. `fighters` joins each
 * servant with his state in this fight, works out his power and sorts. `fighterPicker` turns that
 * into rows with buttons, and hands over functions rather than finished rows, so each call reads
 * the states and the order afresh. The direction of sorting lies in a proxy under the name
 * `order`, shared by all specs that use the same name.
 */
#include "gameui/parts/fighters.h"
#include <algorithm>
#include <set>
#include <tuple>
#include "conf/conf.h"
#include "conf/hero.h"
#include "gameui/close_after.h"
#include "gameui/icons.h"
#include "gameui/rich_text.h"
#include "sc/family.h"
#include "sc/player.h"
#include "sornmvc/numbers.h"

namespace {

struct FightOrders : Proxy {
    // A name not in here sorts the strongest first, which is thus the rule until someone turns it
    // round.
    std::set<std::string> weakestFirst;
};

bool isStrongestFirst(const FightersSpec& spec) { return !proxy<FightOrders>().weakestFirst.contains(spec.order); }

std::int64_t powerOf(const wire::HeroInfo& servant) {
    constexpr std::int64_t perAptitudeAndLevel = 5000;
    // An aptitude of 10 at level 20 with 3000 in `aep.e1` gives 5000 * 10 * 20 + 3000 = 1003000.
    return product(perAptitudeAndLevel, servant.zz.e1, servant.level) + servant.aep.e1;
}

std::string powerText(std::int64_t own, std::int64_t raised, BonusText form) {
    // For 800 raised to 1000, `apart` and `apartIfAny` write "800+200", any other form "1000".
    // Without a raise `apart` still writes "800+0", `apartIfAny` just "800".
    const bool isApart = form == BonusText::apart || (form == BonusText::apartIfAny && raised != own);
    return isApart ? toText(own) + "+" + toText(raised - own) : toText(raised);
}

PersonRow rowOf(const Fighter& fighter, BonusText form) {
    // Neither this lookup nor that of the name is checked: the fighter must come from `fighters`,
    // which takes only servants who are owned and in the tables.
    const auto& servant = *findById(sc::hero().heroList, fighter.id);
    return {.id = fighter.id,
            .face = servantFace(fighter.id),
            .name = conf().hero.find(fighter.id)->name,
            .lines = {{lang("fight.lv"), toText(servant.level)},
                      {lang("fight.forceZz"), toText(servant.zz.e1)},
                      {lang("fight.fight"), powerText(powerOf(servant), fighter.power, form)}}};
}

struct RevivalQuestion : Dialog {
    RevivalQuestion(const std::function<bool()>& isTired, const std::function<void()>& revive, const RevivalSpec& spec)
        : Dialog("common.dialogover") {
        constexpr Id orderOfBattle = 124;
        // The item is missing from the list if he has none; the count is then 0, while the
        // question still names a price of 1.
        const auto* owned = findById(sc::item().itemList, orderOfBattle);
        const Thing thing = thingOf({.id = orderOfBattle, .count = owned ? owned->count : 0});
        thingIcon(at("iconBox"), thing).at("btn").touchable(false);
        const std::string price = "#G" + lang("bag.has", thing.name, 1) + "#D";
        const std::string question = spec.words.empty() ? lang(spec.question, price) : spec.words;
        at("question").as<RichText>().runs(formatRichText(question, 26));
        at("gOk").onTap([this, revive] {
            close();
            revive();
        });
        closeAfter(*this, isTired);
    }
};

}  // namespace

void setStrongestFirst(const std::string& order, bool isFirst) {
    auto& flipped = proxy<FightOrders>().weakestFirst;
    if (isFirst) flipped.erase(order);
    else flipped.insert(order);
}

std::vector<Fighter> fighters(const FightersSpec& spec) {
    const auto states = spec.states();
    const int bonus = spec.bonus ? spec.bonus() : 0;
    std::vector<Fighter> list;
    for (const auto& servant : sc::hero().heroList) {
        // Also keeps out servants unknown to the tables, for whom `rowOf` would have no name to
        // read.
        if (servant.banish == 1 || !conf().hero.find(servant.id)) continue;
        const FightState* state = findById(states, servant.id);
        // Who has no state yet gets a fresh one with his id, so the code below need not ask.
        list.push_back({servant.id, withBonus(powerOf(servant), bonus), state ? *state : FightState{servant.id}});
    }
    // The sort is ascending, so powers are negated to put the strongest first: 500 and 300 become
    // -500 and -300.
    const std::int64_t sign = isStrongestFirst(spec) ? -1 : 1;
    std::ranges::sort(list, {}, [&](const Fighter& one) {
        if (spec.listing == Listing::byCounter) {
            // Asks the states again, since the filled-in one cannot be told from one that was
            // sent; without a state the counter is 1.
            const Id counter = findById(states, one.id) ? one.state.f : 1;
            // False sorts before true: within a counter, those with `h` at 0 come last, except at
            // counter 1, where power alone decides. The id settles equal powers, so the order does
            // not jump between drawings.
            return std::tuple(counter, one.state.h == 0 && counter != 1, sign * one.power, one.id);
        }
        const Id revivals = spec.listing == Listing::leastRevivedFirst ? one.state.f : 0;
        // By power, the first two keys are the same for everybody and drop out. Least revived
        // first goes by `f`, then puts those with `h` at 0 behind the others.
        return std::tuple(revivals, spec.listing != Listing::byPower && one.state.h == 0, sign * one.power, one.id);
    });
    return list;
}

PersonPickerSpec fighterPicker(const FightersSpec& spec, std::function<void(Id)> choose,
                               std::function<void(Id)> revive) {
    const auto rows = [spec, choose = std::move(choose), revive = std::move(revive)] {
        std::vector<PersonRow> list;
        for (const Fighter& fighter : fighters(spec)) {
            auto& buttons = list.emplace_back(rowOf(fighter, spec.bonusText)).buttons;
            const Id id = fighter.id;
            // Choosing closes the picker after the call; reviving leaves that call unused, so the
            // list stays open.
            if (fightButton(fighter.state) == FightButton::choose)
                buttons.push_back({lang(spec.chooseKey), [=](const Call& close) { choose(id), close(); }});
            if (fightButton(fighter.state) == FightButton::revive)
                buttons.push_back({.text = lang(spec.reviveKey), .run = [=](const Call&) { revive(id); }, .red = true});
        }
        return list;
    };
    const auto sorts = [spec] {
        const bool isDown = isStrongestFirst(spec);
        // The label names the present order, or with `namesNextOrder` the one that a tap will
        // bring: strongest first then reads "fight.fightUp".
        return std::vector<PickSort>{{lang(isDown != spec.namesNextOrder ? "fight.fightDown" : "fight.fightUp"),
                                      [=] { setStrongestFirst(spec.order, !isDown); }}};
    };
    return {
        .layout = "fight.servantListView", .header = spec.header ? spec.header() : "", .rows = rows, .sorts = sorts};
}

void askRevival(const std::function<bool()>& isTired, const std::function<void()>& revive, const RevivalSpec& spec) {
    showPart<RevivalQuestion>(spec.view, isTired, revive, spec);
}
