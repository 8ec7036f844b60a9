// The beast, and who has frightened it most.
#include "engine/action.h"
#include "game/activity/activity.h"
#include "game/help/help.h"
#include "game/newYear/newYear.h"
#include "game/player/player.h"
#include "game/time/time.h"
#include "gameui/effects.h"
#include "gameui/parts/event_rows.h"
#include "gameui/parts/marquee.h"
#include "gameui/parts/prizes.h"
#include "gameui/parts/speech_bubble.h"
#include "gameui/parts/steps.h"
#include "gameui/parts/tool_box.h"
#include "gameui/pictures.h"
#include "gameui/placing.h"
#include "sc/new_year.h"
#include "sornmvc/format.h"

namespace game::newYear {

using engine::inTurn, engine::moveBy, engine::scaleTo;

static constexpr Command<> yanhua{"game.activity.yanhua"}, baozu{"game.activity.baozu"};  // sounds
static constexpr ArtPaths actnew{"actnew/*.png"};

// Built anew at each call, so the counts are those now in the bag.
static std::vector<Tool> tools() {
    const auto& bag = sc::newyear().bag;
    return {{firecrackers, lang("activity.nybaozu"), actnew("baozu"), bag.baozu},
            {fireworks, lang("activity.nyyanhua"), actnew("yanhua"), bag.yanhua}};
}

// Two wordings serve the whole log: an entry for firecrackers takes the first, one for another
// item the second.
static Texts winners() {
    Texts lines;
    for (const auto& use : sc::newyear().rwdLog)
        lines.push_back(lang(use.uitem == firecrackers ? "activity.nylog1" : "activity.nylog2", use.name,
                             prizeName({.id = use.item})));
    return lines;
}

// The spec holds functions instead of values, so the tool box reads the beast's state when it
// needs it. The percentage is the plain difference of the two numbers: with cfg.boss at 100 and hp
// at 30 it is 70.
static ToolBossSpec beastSpec() {
    return {.tools = {.tools = tools,
                      .play = [](Id tool, int) { activity::newActPlay(beast, tool, 0); },
                      .tooFew = [] { offerShop(beast); }},
            .percent = [] { return static_cast<double>(sc::newyear().cfg.boss) - sc::newyear().bossinfo.hp; },
            .back = [] { return sc::newyear().bossinfo.cd.next; },
            .still = "isShake"};
}

namespace {
// Using a tool runs through doAction to use(), which gathers timed steps from launch() or light()
// and plays them as one locked sequence. The last step puts back what the others have moved or
// scaled, so new effects on the beast should end before it or be undone there.
class NewYearView : public Screen {
public:
    explicit NewYearView(Id event);

private:
    void use(Id tool);
    std::vector<Step> launch(bool stays);
    std::vector<Step> light(bool stays);
    void bang(const Node& animation, float speed);
    void shake() const;
    void showHurt() const;

    ToolBoss boss_{*this, "boss", beastSpec()};
    const Node beast_ = at("boss/gBack/bossPnl");
    const Node bubble_ = at("boss/gBack/bubble");
};
}  // namespace

NewYearView::NewYearView(Id event) : Screen("activity.newYearView") {
    at("scene").scale(1.04f);  // while it shakes, nothing shows beyond its edges
    repeatScale(at("shop").onTap([event] { actSpShopView.show(event); }));
    at("rank").onTap([event] { activity::forNewRanMes(1, event); });
    at("scoreBt").onTap([event] { activity::openExcView(event); });
    at("rankBt").onTap([event] { activity::openRewardView(event); });
    on("preRwd", [event] { lanternRwdView.show(event); });
    on("nyGuide", [] { help::showHelp("newYear"); });
    on("add", player::goldBuy);
    player::followGold(*this, "imgGoldBg/txtGold");
    runLines(at("racePanel"), {.lines = winners});
    sayAgain(bubble_, {.hold = 4});
    draws([this] {
        at("datetxt").text(eventDates(sc::newyear().cfg.info));
        at("curScore").text(lang("activity.nysctp2", sc::newyear().score.score));
        at("totalScore").text(lang("activity.nysctp1", sc::newyear().score.hdscore));
    });

    // The button in the tool box sends the request; the show starts here, when the use is
    // reported.
    listen(proxy<activity::ActivityProxy>().doAction, [this](Id tool, Id) { use(tool); });
    listen(proxy<time::TimeProxy>().upTime["newyear"], [this] { boss_.refill(); });
    // A boss value above 0 shows that the event's settings have arrived; until then the button
    // rests.
    restUntil(*this, [] { return sc::newyear().cfg.boss > 0; }, {"boss/gBack/tools/useBt"});
    greyAfterEnd(*this, sc::newyear().cfg.info, {"boss/gBack/tools/useBt"});
}

void NewYearView::use(Id tool) {
    // Later than the last bang, which comes at 1.3 seconds with fireworks and at 0.4 with
    // firecrackers.
    constexpr double end = 1.5;
    const bool stays = sc::newyear().fight.state <= 0;
    shake();
    say(bubble_, lang(stays ? "activity.nydlg1" : "activity.nydlg2"), {.hold = 1});
    // A beast that leaves shrinks to nothing within one second, and boss_ is held until finish
    // lets it go. The remaining half second passes before finish brings the beast back at full
    // size.
    if (!stays) {
        boss_.hold(true);
        beast_.run(scaleTo(1, 0));
    }
    // The beast may be in the middle of a quake or a scaling here, so its place, its actions and
    // its scale are all reset. The hurt is shown for a beast that stays, not for one that has just
    // left.
    const auto finish = [this, stays] {
        putBack(beast_).stopActions().scale(1);
        boss_.hold(false);
        if (stays) showHurt();
    };
    auto steps = tool == fireworks ? launch(stays) : light(stays);
    steps.push_back({end, floatAwards, Keep::onTime});
    steps.push_back({end, finish});
    playLocked(*this, std::move(steps));
}

// The node and the scale are captured by value, because the step runs long after this call has
// returned.
static std::function<void()> ducking(const Node& beast, float scale) {
    return [=] { beast.run(scaleTo(0.5, scale)); };
}

std::vector<Step> NewYearView::launch(bool stays) {
    yanhua();
    playOnce(at("xinnianyanhua")).speed(1.2f);
    std::vector<Step> steps;
    // The beast ducks when it stays; if it leaves, use() is already shrinking it to 0, and a
    // second scaling would fight with that one. It rises again from 1.1 seconds, and finish sets
    // the full size at 1.5.
    if (stays) steps = {{0.5, ducking(beast_, 0.8f)}, {1.1, ducking(beast_, 1)}};
    // Five bangs, a tenth of a second apart: the first at 0.9 seconds, the fifth at 1.3.
    for (int i = 1; i <= 5; ++i) steps.push_back({0.8 + 0.1 * i, [this, i] { bang(at("boom" + toText(i)), 1.2f); }});
    return steps;
}

std::vector<Step> NewYearView::light(bool stays) {
    baozu();
    playOnce(at("baozhu")).speed(1);
    std::vector<Step> steps;
    if (stays) steps = {{0, ducking(beast_, 0.8f)}, {1, ducking(beast_, 1)}};
    // Two bangs, at 0.2 and 0.4 seconds, while the beast is down.
    for (int i = 1; i <= 2; ++i) steps.push_back({0.2 * i, [this, i] { bang(at("banger" + toText(i)), 1); }});
    return steps;
}

void NewYearView::bang(const Node& animation, float speed) {
    playOnce(animation).speed(speed);
    shake();
}

void NewYearView::shake() const {
    // The moves add up to nothing on both axes, 10 - 20 + 10, so a quake that runs to its end
    // leaves the node where it was. It lasts 0.4 seconds, longer than the gap between two bangs,
    // so quakes overlap; being relative moves, they still cancel out. One that is stopped halfway
    // does not, hence putBack() in finish.
    const auto quake = inTurn({moveBy(0.05, {0, 10}), moveBy(0.1, {0, -20}), moveBy(0.05, {0, 10}),
                               moveBy(0.05, {10, 0}), moveBy(0.1, {-20, 0}), moveBy(0.05, {10, 0})});
    beast_.run(quake);
    // The beast shakes in any case, the scene unless the player has chosen stillness.
    if (!boss_.isStill()) at("scene").run(quake);
}

void NewYearView::showHurt() const {
    const Id hurt = sc::newyear().fight.hurt;
    // A hurt of 1 borrows the picture of 2, so both show 102, while 3 shows 103. The same node
    // serves each time: the last run has moved it up, faded it and hidden it, and all of that is
    // undone before the next begins.
    const Node grade = at("hurtImg").stopActions().image(actnew(100 + (hurt == 1 ? 2 : hurt)));
    putBack(grade).visible(true).opacity(255);
    // The rise takes half a second and the fade a whole one; the node is hidden after the longer
    // of the two.
    grade.run(inTurn({engine::together({moveBy(0.5, {0, 100}), engine::fadeOut(1)}), engine::hide()}));
}

// ---- the rankings

static std::vector<RankDay> pastDays() { return rankDays(sc::newyear().historyRankList); }

// The first two tabs share one box and differ in their rows, their own line and the number they
// request. The third has a box of its own, lists whole days and has no own line. A first tab other
// than 2 or 3 becomes 1, so 0 or 7 opens the daily ranking.
static RankScreenSpec ranksFrom(Id tab) {
    const auto asking = [](Id number) { return [number] { activity::forNewRanMes(number, beast); }; };
    return {.layout = "activity.nyRankView",
            .tabs = {{.button = "btnDay",
                      .box = "dayImg",
                      .list = {.rows = [] { return rankRows(sc::newyear().dayRankList); }},
                      .own = [] { return ownLine(sc::newyear().mydayRankRid); },
                      .request = asking(1)},
                     {.button = "btnTotal",
                      .box = "dayImg",
                      .list = {.rows = [] { return rankRows(sc::newyear().totalRankList); }},
                      .own = [] { return ownLine(sc::newyear().mytotalRankRid); },
                      .request = asking(2)},
                     {.button = "btnHty", .box = "history", .list = {.days = pastDays}, .request = asking(3)}},
            .first = tab == 2 || tab == 3 ? static_cast<int>(tab) : 1};
}

namespace {
// The second id is ignored; the requests name the beast themselves.
struct NyRankView : RankScreen<Screen> {
    NyRankView(Id tab, Id) : RankScreen(ranksFrom(tab)) {}
};
}  // namespace

void addBeast(Package& package) {
    package.view<NewYearView>(newYearView);
    package.view<NyRankView>(activity::nyRankView);
}

}  // namespace game::newYear
