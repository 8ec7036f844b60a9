/*
 * Holds the table of looks and the animations a used tool sets off. Each of these functions may
 * start something at once, such as the flight of the tool, and returns a Script with the steps to
 * be played later, the moment for the awards to float and the end. FestivalView adds its own steps
 * to that and plays the whole, so the steps run after the function has returned and must hold
 * copies of what they need. The rest finds the row for a festival and the picture for a stage of
 * its target.
 */
#include "game/festivalBoss/looks.h"
#include "engine/action.h"
#include "game/activity/activity.h"
#include "gameui/effects.h"
#include "gameui/pictures.h"
#include "gameui/placing.h"

namespace game::festivalBoss {

using engine::inTurn, engine::scaleTo;

using namespace activity::festivals;

// The truant has two stages, the others three. A share of 51 is stage 1 for the truant and 50 is
// stage 2; for the others 61 gives 1, 60 gives 2 and 30 gives 3. The higher the share, the lower
// the stage, so a target losing health moves up through the stages.
Id stageOf(Id event, double percent) {
    if (event == truant) return percent > 50 ? 1 : 2;
    return percent > 60 ? 1 : percent > 30 ? 2 : 3;
}

void showTarget(const Node& screen, Id event, Id stage, bool isHit) {
    // The stars take the festival, the state and the stage, in that order. Any festival but the
    // truant's uses the pictures of the beast.
    constexpr ArtPaths target{"activity/actnpc/***.png"};
    screen.find("prisoner").image(target(event == truant ? truant : beast, isHit ? "beated" : "normal", stage));
}

// ---- what a tool does

static std::function<void()> playing(const Node& animation, float speed) {
    // Node and speed are copied, since the step is run long after this call.
    return [=] { playOnce(animation).speed(speed); };
}

static std::function<void()> sound(std::string name) {
    // The key is put together now, the command given when the step is due.
    return [key = "game.activity." + name] { command(key); };
}

static Script blow(const Use& use) {
    // One movement for each slot, so there must be as many as toolCount.
    constexpr std::string_view movements[] = {"tengman", "pibian", "langyabang", "laotie"};
    // The fields are copied one by one and not the Use, which refers to the tool box and lives no
    // longer than the call. The stage is the one before the hit, so the beaten picture matches the
    // target as it was struck.
    const auto showing = [screen = use.screen, event = use.event, stage = use.stage](bool isHit) {
        return [=] { showTarget(screen, event, stage, isHit); };
    };
    use.tools.fly(use.tool, use.screen.find("center"));
    return {.steps = {{0, playing(use.screen.find(movements[use.slot]), 0.8f)},
                      {0.3, sound("arm" + toText(std::max<Id>(1, use.slot)))},
                      {0.4, sound(use.event == truant ? "man1" : "woman" + toText(use.slot + 1))},
                      {0.4, showing(true)},
                      {1.4, showing(false)}},
            .floatAt = 0.4,
            .end = 1.7};
}

// No times are given here, so the defaults of Script hold: the awards float at 1 s and the script
// ends at 1.5 s.
static Script rocket(const Use& use) {
    use.tools.fly(use.tool, use.screen.find("center"));
    return {{{ToolBox::flight, sound("yanhua")}, {0.6, playing(use.screen.find("yanhua"), 0.8f)}}};
}

static Script fireworks(const Use& use) { return {{{0.3, playing(use.screen.find("yanhua"), 0.8f)}}}; }

static Script brush(const Use& use) {
    const Node brush = use.screen.find("shuazi");
    // The strokes are measured from the place in the layout and not from where the brush is now,
    // so repeated use does not carry it away.
    const Point first = brush.laidOut().place;
    return {.steps = {{0.3, playing(brush, 2)},
                      {0.9, [=] { brush.place(first.x + 70, first.y - 80); }},
                      {0.9, playing(brush, 2)},
                      {1.5, [=] { putBack(brush).visible(false); }}},
            .floatAt = 1.5,
            .end = 1.6};
}

static Script intoThePot(const Use& use) {
    constexpr ArtPaths ingredient{"actnew/*.png"};
    constexpr Id firstPicture = 73;
    constexpr float fall = 269;
    // Slot 2 shows actnew/75.png. A fall still under way is stopped first, or it would go on
    // moving and fading the node together with the new one.
    const Node falling = use.screen.find("luoImg").stopActions().image(ingredient(firstPicture + use.slot));
    // The last fall left the picture 269 lower and faded out, so place, visibility and opacity are
    // all restored.
    putBack(falling).visible(true).opacity(255);
    // Half a second of falling and half a second of fading fill the one second of the script,
    // which has no steps of its own.
    falling.run(inTurn({engine::moveBy(0.5, {0, -fall}), engine::fadeOut(0.5)}));
    return {.steps = {}, .end = 1};
}

static Script planting(const Use& use) {
    use.tools.fly(use.tool, use.screen.find("center"));
    // The tree swells to 1.2 and returns to 1 in 0.3 s, beginning when the flight of the tool is
    // over.
    const auto grow = [tree = use.screen.find("tree_0")] { tree.run(inTurn({scaleTo(0.15, 1.2f), scaleTo(0.15, 1)})); };
    return {{{ToolBox::flight, grow}}};
}

static Script tipping(const Use& use) {
    use.tools.fly(use.tool, use.screen.find("center"));
    return {{{ToolBox::flight, playing(use.screen.find("zashua"), 2)}}};
}

// ---- the festivals

// clang-format off
static constexpr Look all[] = {
    {.event = beast, .view = "game.activity.ActPopView7", .layout = "activity.actPopView7", .firstTool = 256,
     .hit = blow, .log = "activity.logtxt", .finish = "activity.awdtips", .dates = DateForm::years,
     .isHealth = true, .keepsBar = false, .showsCap = true, .namesFromShop = true},
    {.event = truant, .view = "game.activity.ActPopView7", .layout = "activity.penalizeView", .firstTool = 271,
     .hit = blow, .log = "activity.logtxt2", .finish = "activity.awdtips2", .dates = DateForm::years,
     .isHealth = true, .keepsBar = false, .showsCap = true, .namesFromShop = true},
    {.event = beast, .view = "game.activity.XinGuanView", .layout = "activity.xinGuanView", .firstTool = 256,
     .hit = rocket, .log = "activity.logtxt3", .finish = "activity.awdtips3", .dates = DateForm::years,
     .isForReview = true, .isHealth = true},
    {.event = truant, .view = "game.activity.LaiFuView", .layout = "activity.laiFuView", .firstTool = 271,
     .hit = brush, .log = "activity.logtxt4", .finish = "",
     .isForReview = true, .isHealth = true, .keepsBar = false, .showsCap = true},
    {.event = fireworksFair, .view = "game.activity.NewActPopView7", .layout = "activity.newActPopView7",
     .firstTool = 290, .hit = rocket, .log = "activity.logtxt3", .finish = "activity.awdtips3", .dates = DateForm::years},
    {.event = doubleNinth, .view = "game.activity.DoubleNinthView", .layout = "activity.chongyang", .firstTool = 300,
     .hit = fireworks, .log = "activity.logtxt3", .finish = "activity.awdtips4"},
    {.event = thanksDay, .view = "game.activity.ThanksDayView", .layout = "activity.thanksView", .firstTool = 320,
     .hit = brush, .log = "activity.logtxt4", .finish = "activity.awdtips5"},
    {.event = laba, .view = "game.activity.LaBaDayView", .layout = "activity.labaView", .firstTool = 333,
     .hit = intoThePot, .log = "activity.logtxt5", .finish = "activity.awdtips6", .tellsStart = false},
    {.event = arborDay, .view = "game.activity.ArbordayView", .layout = "activity.arbordayView", .firstTool = 351,
     .hit = planting, .log = "activity.logtxt5", .finish = "activity.awdtips7", .tellsStart = false},
    {.event = foolsDay, .view = "game.activity.FoolsdayView", .layout = "activity.foolsdayView", .firstTool = 361,
     .hit = tipping, .log = "activity.foolsTip", .finish = "activity.awdtips8", .tellsStart = false}};
// clang-format on

std::span<const Look> looks() { return all; }

// Where hasTwoLooks is false, the row is taken whatever forReview says; otherwise both must fit.
// The reference is to the static table and may be kept.
const Look& lookOf(Id event, bool forReview) {
    for (const Look& look : all)
        if (look.event == event && (!hasTwoLooks(event) || look.isForReview == forReview)) return look;
    // The second call ends the search, since the beast has a row for either value of forReview.
    return lookOf(beast, forReview);
}

}  // namespace game::festivalBoss
