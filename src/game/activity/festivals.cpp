// The eight boss festivals: their sections, their play, and their steps for buyers.
#include <algorithm>
#include "game/activity/sections.h"
#include "game/player/player.h"
#include "game/time/time.h"
#include "gameui/colours.h"
#include "gameui/dialog.h"
#include "gameui/parts/event_rows.h"
#include "sc/boss_festivals.h"
#include "sc/new_year.h"
#include "sc/wheel.h"

namespace game::activity {

// Brings the festivals' separate server sections into one Festival shape, picked by event id, so
// the views and commands here work on that shape alone. The steps for buyers run in a circle:
// ActChargeView reads its rows through stepsOf, and a claim goes out again through
// getActChargeRwd. Reading and claiming both pass the id through withRecharge, which keeps them on
// the same section. The bindings refresh the claim flag for two sections and hand the end time of
// two others to the TimeProxy.
bool isNewerFestival(Id event) {
    using namespace festivals;
    constexpr Id newer[] = {doubleNinth, fireworksFair, thanksDay, laba, arborDay, foolsDay};
    return std::ranges::count(newer, event) > 0;
}

// The values reach Festival by position, so their order here must follow its declaration.
template <class Section> static Festival lookInto(const Section& section) {
    Festival look{section.cfg.info,  section.cfg.story, section.cfg.play_time, section.cfg.boss,
                  section.boss.boss, section.score,     section.bag,           section.rwdLog,
                  section.win,       section.shop,      section.exchange.list, section.cfg.rwd,
                  section.scoreRank, section.clublist,  section.myScore,       section.myclubRid};
    // Decided when the template is compiled: a section without leiji skips this block and leaves
    // recharge and leiji at their defaults. One that has leiji must have cfg.recharge too, or it
    // won't compile.
    if constexpr (requires { section.leiji; }) {
        look.recharge = section.cfg.recharge;
        look.leiji = section.leiji;
    }
    return look;
}

Festival festival(Id event) {
    switch (event) {
        case festivals::doubleNinth:
            return lookInto(sc::doubleNinth());
        case festivals::truant:
            return lookInto(sc::penalize());
        case festivals::fireworksFair:
            return lookInto(sc::nationalDay());
        case festivals::thanksDay:
            return lookInto(sc::ThanksDay());
        case festivals::laba:
            return lookInto(sc::LabaDay());
        case festivals::arborDay:
            return lookInto(sc::zshuodong());
        case festivals::foolsDay:
            return lookInto(sc::baixi());
        // An id without a case of its own lands here as well, so the function always returns some
        // festival.
        default:
            return lookInto(sc::xghuodong());
    }
}

// An empty step list gives false, so a festival without such steps never reports a claim.
bool Festival::canClaimRecharge() const {
    return std::ranges::any_of(recharge, [&](const auto& step) {
        return claimState(step.id, leiji.rwd, step.money, leiji.total) == Claim::ready;
    });
}

// Events outside the list share the steps of doubleNinth: laba stays laba, while fireworksFair
// becomes doubleNinth.
static Id withRecharge(Id event) {
    using namespace festivals;
    constexpr Id others[] = {thanksDay, laba, arborDay, foolsDay};
    return std::ranges::count(others, event) > 0 ? event : doubleNinth;
}

static std::vector<ClaimRow> stepsOf(Id event) {
    const Festival state = festival(withRecharge(event));
    return rechargeRows(state.recharge, state.leiji);
}

namespace {
class ActChargeView : public PanelUI {
public:
    // The list is given functions instead of data, so the rows are worked out from the section at
    // the moment it asks. Pressing a locked step leads to goldBuy.
    explicit ActChargeView(Id event)
        : PanelUI("activity.actChargeView", dimmed),
          steps_(*this, "listView",
                 {.rows = [event] { return stepsOf(event); },
                  .lockedText = lang("activity.noget"),
                  .claim = [event](Id step) { getActChargeRwd(step, event); },
                  .locked = [](Id) { player::goldBuy(); }}) {
        closeOn("close");
    }

private:
    ClaimList steps_;
};
}  // namespace

// Only the tool travels in the request; the stage stays on this side and is used by doAction
// afterwards.
static void play(Id event, Id tool, Id stage) {
    const auto act = [=] { proxy<ActivityProxy>().doAction(tool, stage); };
    newCS(actionOf(event, "play"), {{"id", tool}}).take(sc::newyear().fight).then(act).send();
}

static void bindSections(Package& package) {
    package.bind(sc::doubleNinth(), [](const auto&) {
        proxy<ActivityProxy>().canActCharge = festival(festivals::doubleNinth).canClaimRecharge();
    });
    package.bind(sc::ThanksDay(), [](const auto&) {
        proxy<ActivityProxy>().canActCharge = festival(festivals::thanksDay).canClaimRecharge();
    });
    const auto followEnd = [](const auto& section) { proxy<time::TimeProxy>().checkTime(section.cfg.cd); };
    package.bind(sc::zshuodong(), followEnd);
    package.bind(sc::baixi(), followEnd);
}

void addFestivals(Package& package) {
    package.view<ActChargeView>(actChargeView);
    package.command(newActPlay, play);
    package.command(getActBossRwd, [](Id event) { newCS(actionOf(event, "Rwd")).then(floatAwards).send(); });
    package.command(getActChargeRwd, [](Id step, Id event) {
        // The same mapping as in stepsOf, so the claimed step belongs to the section that its row
        // came from.
        newCS(actionOf(withRecharge(event), "getRwd"), {{"id", step}}).then(floatAwards).send();
    });
    package.command(setShopSelect, [](Id tool) { proxy<ActivityProxy>().select = tool; });
    bindSections(package);
}

}  // namespace game::activity
