/*
 * Turns commands and server messages into signals for the overlay, and gathers gained rewards
 * until somebody asks for them to float. Rewards that arrive with a reply are only collected by
 * addAwards; floatAwards and its variants empty that list to the overlay later. Questions, urgent
 * popups and the lock go through GamePopupProxy, whose two flags keep the leaving question and the
 * notice of a lost login from being stacked. A full disk is reported by two paths, a timer and a
 * refusal of the server, which share one flag.
 */
#include "game/popups/popups.h"
#include "conf/conf.h"
#include "conf/item.h"
#include "conf/reward_kinds.h"
#include "game/popups/fight_view_popup.h"
#include "game/popups/popup_view.h"
#include "game/set/set.h"
#include "game/universe/universe.h"
#include "gameui/parts/reward_dialog.h"
#include "platform/receipts.h"
#include "sc/common.h"
#include "sc/system.h"
#include "sornmvc/popup.h"
#include "sornmvc/process.h"

namespace game::popups {

// Titles and event items are turned into plain items before they are looked up, and the Award
// keeps the new kind. Whatever filters by kind later therefore treats them as items too.
static Award awardOf(Reward reward) {
    if (reward.kind == reward::title || reward.kind == reward::eventItem) reward.kind = reward::item;
    const Thing thing = thingOf(reward);
    const auto* counter = reward.kind == reward::resource ? conf().enumItem.find(reward.id) : nullptr;
    // A resource whose entry in enumItem has the icon 0 gets an empty icon and so floats as a
    // text. A resource without an entry keeps the icon of its thing.
    return {reward, thing.name, counter && counter->icon == 0 ? "" : thing.icon};
}

void AwardProxy::addAwards(const Rewards& rewards) {
    constexpr Id leaderOfOfficials = 44;
    for (const Reward& reward : rewards) {
        // Servants and wives go into a list of their own, so neither floatAwards nor dropAwards
        // touches them. Whoever tells their stories has to empty newHeroWife himself.
        const bool isPerson = reward.kind == reward::servant || reward.kind == reward::wife;
        if (isPerson) newHeroWife.push_back(awardOf(reward));
        else awards.push_back(awardOf(reward));
        if (reward.kind == reward::servant) setNewHero(reward.id, true);
        if (reward.kind == reward::wife) setNewWife(reward.id, true);
        if (reward.kind == reward::servant && reward.id == leaderOfOfficials)
            command("game.welfare.WelfareCommand.isGetGuanqun");
    }
}

// Adding an id twice or removing an absent one changes nothing, so callers needn't look first.
static void set(std::set<Id>& ids, Id id, bool isIn) {
    if (isIn) ids.insert(id);
    else ids.erase(id);
}

void AwardProxy::setNewHero(Id servant, bool isNew) {
    set(newHero_, servant, isNew);
    // Fires even if the set was already in the wanted state.
    upServantTip();
}

// No signal goes out for wives; whoever shows them has to ask newWife().
void AwardProxy::setNewWife(Id wife, bool isNew) { set(newWife_, wife, isNew); }

namespace {
// The line break stands only between two titles that both hold text, so a single title gets no
// empty line.
struct RewardPreviewView : RewardDialog {
    explicit RewardPreviewView(const RewardPreview& preview)
        : RewardDialog(
              {.layout = "window.window10",
               .text = preview.title1 + (preview.title1.empty() || preview.title2.empty() ? "" : "\n") + preview.title2,
               .rewards = preview.reward,
               .grid = {.glows = true, .fill = true},
               .grow = 1}) {}
};
}  // namespace

// The proxy is looked up when a question is asked, not when the command is registered.
static auto asks(Signal<ThingSure> GamePopupProxy::*window) {
    return [window](const Thing& thing, const std::string& text, Id count, const std::function<void()>& action) {
        (proxy<GamePopupProxy>().*window)({thing, text, count, action});
    };
}

static void askToLeave(const std::string& question, const std::function<void()>& yes) {
    auto& popups = proxy<GamePopupProxy>();
    // While one question stands, a further one is dropped together with its action. Both answers
    // free the flag.
    if (std::exchange(popups.isLeaving, true)) return;
    const auto answered = [&popups] { popups.isLeaving = false; };
    const auto agree = [=] {
        // The flag falls before the action runs, so the action itself may ask again.
        answered();
        yes();
    };
    popups.showLeaving(lang(question), sureOrCancel(agree, answered));
}

static void addWindows(Package& package) {
    package.command(confirmLeaving, askToLeave);
    package.view<FightViewPopup>(fightViewPopup);
    package.view<RewardPreviewView>(rewardPreviewView, showRewardPreview);
    package.command(thingSure, asks(&GamePopupProxy::upThingPopup));
    package.command(newThingSure, asks(&GamePopupProxy::newUpThingPopup));
    package.command(newBlackThingSure, asks(&GamePopupProxy::upBlackThingPopup));
    package.command(showFightView, [](const wire::FightWin& battle) {
        // With 0 or 1 members there is no battle to show, and nothing opens.
        if (battle.members.size() >= 2) fightViewPopup.show(battle);
    });
    package.bind(sc::msgwin().fight, showFightView);
}

namespace {
struct Disk {
    bool isTold = false;
};
}  // namespace

/// He would play a whole evening that nobody remembers. Once is enough, whether we notice it or the server.
static void tellFullDisk() {
    if (!std::exchange(lasting<Disk>().isTold, true)) popup(lang("popup.fullDisk"), {{lang("common.sure")}});
}

static void watchDisk() {
    if (process().store.isStuck() || receipts().isStuck()) tellFullDisk();
}

static void tellRefusal(const wire::errrMsg& error) {
    constexpr Id loginIsOver = 401;  // the account has entered on another device
    constexpr Id diskIsFull = 507;   // where the server keeps its players
    // The order matters: a full disk and a lost login each have their own popup and return before
    // the tip and universe::errorCode, which are for the other codes.
    if (error.type == diskIsFull) return tellFullDisk();
    if (error.type != loginIsOver) {
        tip(error.msg);
        return universe::errorCode(error.type);
    }
    auto& isTold = proxy<GamePopupProxy>().isLoginOver;
    // Several requests may be refused in a row; until the button is pressed only the first opens a
    // popup.
    if (std::exchange(isTold, true)) return;
    urgentPopup(error.msg, {{lang("common.sure"), [&isTold] {
                                 isTold = false;  // if the channel's SDK doesn't answer the logout, he can try again
                                 set::reGame();
                             }}});
}

void init(Package& package) {
    addWindows(package);
    package.layer<PopupView>(popupView);
    package.command(ka, [](double seconds) {
        // Noted before the signal, so that listeners of showKa already find the new step.
        proxy<PopupProxy>().lockedAt = session().loop.clock().step();
        proxy<GamePopupProxy>().showKa(seconds);
    });
    package.command(urgentPopup,
                    [](const auto& text, const auto& buttons) { proxy<GamePopupProxy>().showUrgent(text, buttons); });
    package.command(addAwards, [](const Rewards& rewards) { proxy<AwardProxy>().addAwards(rewards); });
    package.command(floatAwards, [] { proxy<AwardProxy>().floatAwards(); });
    package.command(dropAwards, [] { proxy<AwardProxy>().initAwards(); });
    package.command(floatOtherAwards, [] {
        // Titles and event items go as well, since awardOf has made items of them.
        std::erase_if(proxy<AwardProxy>().awards, [](const Award& award) { return award.kind == reward::item; });
        floatAwards();
    });
    package.command(floatThese, [](const Rewards& rewards) {
        // These join the common list, so whatever was still waiting there floats along with them.
        proxy<AwardProxy>().addAwards(rewards);
        floatAwards();
    });
    package.command(addMiracles, [](const auto& win) { proxy<GamePopupProxy>().showMiracle(win); });

    package.bind(sc::msgwin().items, [](const auto& items) { addAwards(rewards(items)); });
    package.bind(sc::fuli().win, addMiracles);
    package.bind(sc::system().errror, tellRefusal);
    popupView.show();
    session().timers.every(10, watchDisk);
}

}  // namespace game::popups
