// The street in which the thieves are chased.
#include <ranges>
#include "conf/conf.h"
#include "conf/item.h"
#include "engine/action.h"
#include "game/activity/activity.h"
#include "game/help/help.h"
#include "game/robbery/robbery_views.h"
#include "game/sound/sound.h"
#include "game/time/time.h"
#include "gameui/chance.h"
#include "gameui/dialog.h"
#include "gameui/effects.h"
#include "gameui/parts/countdown.h"
#include "gameui/parts/hp_bars.h"
#include "gameui/parts/marquee.h"
#include "gameui/parts/prizes.h"
#include "gameui/parts/rules.h"
#include "gameui/parts/steps.h"
#include "gameui/parts/tool_box.h"
#include "gameui/pictures.h"
#include "sornmvc/process.h"

namespace game::robbery {

namespace {

// While this flag is set, showResult leaves out the chase and goes directly to its outcome.
constexpr const char* skipsChase = "closeRobberyAni";  // on the device

// Asked afresh at each use; it decides the title of the street and the picture and story of the
// intro.
bool hasOtherLook() { return activity::entryOf(eventId).pindex == activity::looks::chase; }

Texts logLines() {
    Texts lines;
    // Entries whose item is not in the configuration are left out. The spaces at the end keep
    // neighbouring entries apart in the running line.
    for (const auto& entry : sc::treasure().rwdLog)
        if (const auto* item = conf().item.find(entry.item))
            lines.push_back(entry.name + lang("robbery.log1") + item->name + "  ");
    return lines;
}

/// They run to the left for a second: the thief in front, and behind him those who gain on him.
void addRunners(const Node& row, Id type) {
    // The stride is a tenth of the way covered in the one second: the thief's 5 gives 50 to the
    // left, a fast pursuer's 24 gives 240. That difference is how they gain on him.
    const auto run = [&](const std::string& movement, Point place, float stride) {
        const Node runner = row.add(animation("robbery-runner")).scale(1.7f).place(place.x, place.y);
        runner.as<Animation>().play(movement);
        runner.run(engine::moveBy(1, {-10 * stride, 0}));
    };
    constexpr int draws = 6;
    const int candidates = static_cast<int>(type == onePursuit ? roll(3, 4) : roll(5, 8));
    // Each pursuer gets a slot, and at most six stay. Of 8 candidates two are removed at random,
    // which leaves gaps in the row; the 3 or 4 of a single pursuit all remain.
    std::vector<int> slots;
    for (int slot = 1; slot <= candidates; ++slot) slots.push_back(slot);
    while (std::ssize(slots) > draws) slots.erase(slots.begin() + process().random.between(0, std::ssize(slots) - 1));
    // The last slot comes first, and as isFast flips before use, that runner is fast, the next
    // slow, and so on. Slot 1 starts about 180 behind the thief, slot 3 about 340.
    for (bool isFast = false; const int slot : slots | std::views::reverse) {
        isFast = !isFast;
        run("run" + toText(roll(1, 4)), {80 * static_cast<float>(slot) + roll(100, 110), roll(0, 10)},
            isFast ? roll(23, 25) : roll(17, 19));
    }
    run("thief", {0, 0}, 5);
}

// A pursuit starts in clubs_, goes through pursue to the server and comes back as
// updateFightResult. showResult then plays the chase or skips it. The buttons are blocked on the
// way, so each path has to end in allowPursuit(true), either directly or through resetStage.
class RobberyView : public Screen {
public:
    RobberyView() : Screen("robbery.robberyView") {
        on("rankEvent", [] { showRobberyRankView(totalTab); });
        on("rankRwdEvent", showRobberyRankRwdView);
        on("shopEvent", showRobberyShopView);
        on("exchangeEvent", showRobberyExchangeView);
        on("preRwd", showRobberyBossRwdView);
        on("helpEvent", [] { help::showHelp("robbery"); });
        // The intro is a view of its own and would otherwise stay open over the next screen.
        whenGone([] { robberyIntroView.hide(); });
        auto& robbery = proxy<RobberyProxy>();
        listen(robbery.updateFightResult, [this] { showResult(); });
        // Raised when the win dialog goes; this is what frees the buttons after a won pursuit.
        listen(robbery.resetFight, [this] {
            showBoss();  // he may have been chased off by others
            resetStage();
        });

        at("CheckBox").as<CheckBox>().checked(process().store.flag(skipsChase)).onChange([](bool isTicked) {
            process().store.set(skipsChase, isTicked ? 1 : 0);
        });
        at("title").visible(!hasOtherLook());
        at("otherTitle").visible(hasOtherLook());
        for (const char* bubble : {"start/bubble", "failure"}) repeatScale2(at(bubble));
        resetStage();
        showBoss();
        // Whether the boss is here is not part of this redraw: showBoss and its countdown see to
        // that.
        draws([this] {
            const auto& info = state_.cfg.info;
            at("date").text(lang("robbery.date", dateRange(info.sTime, info.eTime, DateForm::hours)));
            showScore();
            showStrength();
        });
        runLines(at("racePanel"), {.lines = logLines, .key = "RobberyView_Run_Text", .runOut = 100});
        // The clubs rest until the boss's full strength is known, which showStrength also needs as
        // the base of its percentage.
        restUntil(*this, [this] { return state_.cfg.boss > 0; }, {"tools/useBt", "tools/useBt2"});
        greyAfterEnd(*this, state_.cfg.info, {"tools/useBt", "tools/useBt2"});
    }

private:
    std::vector<Tool> clubs() const {
        constexpr ArtPaths picture{"robbery/club*.png"};
        return {{lowClub, "木棍", picture(lowClub), state_.bag.baozu},
                {highClub, "狼牙棒", picture(highClub), state_.bag.yanhua}};
    }

    void showScore() const {
        at("curGx").text(lang("robbery.curGx", state_.score.score));
        at("totalGx").text(lang("robbery.totalGx", state_.score.hdscore));
    }

    // The same percentage feeds the bar and the text, so the two agree.
    void showStrength() const {
        const double left = hpPercent(state_.bossinfo.hp, static_cast<double>(state_.cfg.boss));
        showHp(at("here/hp"), left);
        at("here/hpTxt").text(toText(left) + "%");
    }

    // He is here when nothing is left of his cooldown.
    bool isHere() const { return secondsLeft(state_.bossinfo.cd.next, proxy<ServerClock>().second, 0) == 0; }

    void showPresence(bool isHere) const {
        at("here").visible(isHere);
        at("start").visible(isHere);
        at("cover").visible(!isHere);
        at("away").visible(!isHere);
    }

    // The cooldown is copied, so both callbacks keep the time and label of this call even if a
    // reply replaces bossinfo. A next of 0 means no wait and gives no end. When the time is up he
    // appears at once, before the label is handed to time::adok.
    void showBoss() const {
        const wire::CdLabel back = state_.bossinfo.cd;
        showStrength();
        showPresence(isHere());
        const auto comeBack = [this, back] {
            showPresence(true);
            time::adok(back.label);
        };
        const auto end = [back] { return back.next == 0 ? std::nullopt : std::optional(back.next); };
        countDown(at("away/cdTime"), {.end = end, .key = "union.endcool", .over = "", .atEnd = comeBack});
    }

    void allowPursuit(bool isAllowed) const {
        for (const char* button : {"tools/useBt", "tools/useBt2"}) {
            buttonClickEnabled(at(button), isAllowed);
            // Enabling a button undoes its greying, so the end of the event has to be set on it
            // again.
            if (isAllowed) greyAfter(state_.cfg.info.eTime, at(button));
        }
    }

    // The type is kept for the reply, as addRunners chooses the number of pursuers by it. Any
    // number of uses but 1 counts as five pursuits.
    void pursue(Id club, int uses) {
        type_ = uses == 1 ? onePursuit : fivePursuits;
        csPlay(type_, club, [this] { allowPursuit(false); });
    }

    // Without the chase a win opens its dialog, which resets the street on closing, while a
    // failure frees the buttons here, as no later step would.
    void showResult() {
        const bool isWon = state_.fight.state != 0;
        showBoss();
        floatAwards();
        if (!process().store.flag(skipsChase)) chase(isWon);
        else if (isWon) showRobberyWinView();
        else allowPursuit(true);
    }

    void chase(bool isWon) {
        using namespace engine;
        // Chases 0 and 1 give 1, chases 2 and 3 give -1, and chase 4 starts over with 1.
        const float way = chases_++ % 4 < 2 ? 1 : -1;  // twice to the left, twice to the right
        for (const char* prompt : {"start", "failure"}) at(prompt).visible(false);
        // The stage is mirrored by its scale and starts from its laid-out place, not its current
        // one, so repeated chases do not drift. It starts 375 to one side and the move by 400
        // below carries it past the middle: with way 1 from +375 to -25, with way -1 from -375 to
        // +25.
        stage_.stopActions().visible(true).scale(way, 1).place(stage_.laidOut().place.x + 375 * way, stage_.place().y);
        addRunners(stage_.at("runners").clear(), type_);
        // The street slides against the stage, which makes the run look longer. Its target is
        // absolute, for the same reason.
        at("street").stopActions().run(moveTo(1, {at("street").laidOut().place.x + 375 * way, at("street").place().y}));
        const auto brawl = [this] {
            stage_.at("runners").clear();
            stage_.at("brawl").visible(true);
            sound::say("general/fight.mp3");
        };
        // After a win the stage stays as it is until the dialog goes and raises resetFight. After
        // a failure the prompt is shown and the street resets by itself.
        const auto settle = [this, isWon] {
            stage_.at("brawl").visible(false);
            floatAwards();
            if (isWon) return showRobberyWinView();
            at("failure").visible(true);
            play(*this, {{1, [this] { resetStage(); }}});
        };
        stage_.run(moveBy(1, {-400 * way, 0}));
        // The brawl begins at 1, when the one-second moves of the runners, stage and street are
        // over.
        play(*this, {{1, brawl}, {2, settle}});
    }

    // Running moves are stopped first, or they would pull the stage and street away again. The
    // prompt to start returns only if the boss is still here.
    void resetStage() const {
        stage_.stopActions().visible(false).at("brawl").visible(false);
        at("street").stopActions().run(engine::moveTo(0.3, at("street").laidOut().place));
        at("failure").visible(false);
        at("start").visible(isHere());
        allowPursuit(true);
    }

    // Stands before clubs_, since members are built in this order and the tool list reads state_
    // through clubs().
    const wire::SC_NewYear& state_ = sc::treasure();
    const Node stage_ = at("stage");
    Id type_ = onePursuit;
    int chases_ = 0;
    ToolBox clubs_{*this,
                   "tools",
                   {.tools = [this] { return clubs(); },
                    .uses = {1, 5},
                    .play = [this](Id club, int uses) { pursue(club, uses); },
                    .noneTip = lang("robbery.no_choose_item")}};
};

struct RobberyIntroView : Dialog {
    RobberyIntroView() : Dialog("robbery.introView") {
        closeOn("HIT");
        // The layout already shows the usual look; the lines below change it only for the other
        // one.
        if (!hasOtherLook()) return;
        at("stage/thief").image(ArtPaths{"robbery/thief*.png"}(2));  // with the sack in his hand
        at("stage/sack").visible(false);
        at("story").text(lang("activity.robberyTip"));
    }
};

struct RobberyWinView : Dialog {
    RobberyWinView() : Dialog("robbery.winView") {
        repeatRotateCircle(at("light"));
        // However the dialog goes, resetFight is raised. Without it the stage would stay and the
        // clubs would remain blocked after a win.
        whenGone(tells(&RobberyProxy::resetFight));
    }
};

}  // namespace

void addChaseViews(Package& package) {
    package.view<RobberyView>(robberyView);
    package.view<RobberyIntroView>(robberyIntroView, showRobberyIntroView);
    package.view<RobberyWinView>(robberyWinView, showRobberyWinView);
}

}  // namespace game::robbery
