/*
 * Paints one tutorial step into a box as large as the screen and watches the touches on it. The
 * dark, the frame, the hand and the guard are worked out from the same hole, whose x and y are its
 * lower left corner, so they agree on where the player may tap. The drawing functions and the
 * guard do not call one another. A caller that empties the box must lift the dark first, since the
 * panels do their fading outside it.
 */
#include "game/guide/guide_ui.h"
#include "conf/guide.h"
#include "conf/guidesay.h"
#include "engine/action.h"
#include "gameui/build.h"
#include "gameui/twilight.h"
#include "sornmvc/stage.h"

namespace game::guide {

static Rect holeOf(const row::GuideStep& step) {
    return {static_cast<float>(step.x), static_cast<float>(step.y), static_cast<float>(step.width),
            static_cast<float>(step.height)};
}

// hx and hy count from the corner of the hole, not of the screen: a hole at x 200 with hx 50 puts
// the fingertip at 250. An hx of 10000 means no hand, whatever hy holds.
static std::optional<Point> handOf(const row::GuideStep& step) {
    constexpr Id none = 10000;
    if (step.hx == none) return std::nullopt;
    return Point{static_cast<float>(step.x + step.hx), static_cast<float>(step.y + step.hy)};
}

// The strips below and above span the whole width, those at the sides are just as high as the
// hole. So no two of them overlap, which would show as a darker patch.
static std::array<Rect, 4> around(const Rect& hole) {
    const float right = hole.x + hole.w, top = hole.y + hole.h;
    return {{{0, 0, screenSize.w, hole.y},
             {0, top, screenSize.w, screenSize.h - top},
             {0, hole.y, hole.x, hole.h},
             {right, hole.y, screenSize.w - right, hole.h}}};
}

void drawDark(const Node& box, const row::GuideStep& step) {
    constexpr double seeingGains = 2;  // what the last step has brought rises on the screen, and is not to be veiled
    const Node all = box.add(group()).anchor(0, 0).place(0, 0).order(-1).name(darkness);
    for (const Rect& dark : around(holeOf(step)))
        growDark(all.add(panel({dark.w, dark.h}, {0, 0, 0, 160})).anchor(0, 0).place(dark.x, dark.y), 0, seeingGains);
}

void liftDark(const Node& box) {
    const Node all = box.find(darkness);
    // The panels move to the layer that holds the box, so that clearing or hiding the box cannot
    // cut their fading short. If the box is hidden they go at once.
    if (box.visible())
        for (const Node& dark : all.children()) fadeAway(stage().guide.add(dark.detach()).order(-1));
    all.remove();
}

void drawLight(const Node& box, const row::GuideStep& step) {
    constexpr Rect opening{29, 32, 210, 90};  // in the picture of the frame
    constexpr double fading = 0.2;            // the last screen, which still shows the hand that he has followed
    const Rect hole = holeOf(step);
    const Node light = box.add(loadBox("guide/light")), frame = light.at("frame");
    light.opacity(0).run(engine::inTurn({engine::wait(fading), engine::fadeIn(0.1)}));
    light.place(hole.x, hole.y);
    // Keeps the thickness of the border: a hole 300 wide makes the frame 90 wider than its
    // picture, whose opening is 210 wide.
    frame.size({hole.w + frame.size().w - opening.w, hole.h + frame.size().h - opening.h});
    frame.place(-opening.x, -opening.y);
    const auto tip = handOf(step);
    if (!tip) return;
    const Node hand = light.at("hand").place(tip->x - hole.x, tip->y - hole.y).visible(true);
    const bool isAtRight = tip->x + hand.size().w > screenSize.w, isAtFoot = tip->y < hand.size().h;
    hand.scale(isAtRight ? -1 : 1, isAtFoot ? -1 : 1);  // it comes from where there is room
}

void drawWords(const Node& box, const row::Guidesay& words, float height) {
    const Node sheet = box.add(loadBox("guide/words")).place(screenSize.w / 2, height);
    sheet.at("say").text(words.say);
    sheet.at("txt").text(words.txt);
}

void guard(const Node& box, const row::GuideStep& step, int taps, std::function<void()> click) {
    using engine::Answer;
    const Rect hole = holeOf(step);
    const Point tip = handOf(step).value_or(Point{hole.x + hole.w / 2, hole.y + hole.h / 2});
    const Node node = box.add(group()).anchor(0, 0).place(0, 0);
    for (const Rect& wall : around(hole))
        node.add(group({wall.w, wall.h})).anchor(0, 0).place(wall.x, wall.y).touchable(true).order(-1);
    node.add(group()).name("fingertip").place(tip.x, tip.y);
    node.onAnyTouch([node, hole, click = std::move(click), left = std::make_shared<int>(taps)](const Touch& touch) {
        const bool isInside = hole.holds(touch.start);  // in our own units, however the stage is squeezed
        if (touch.phase == Touch::Phase::moved) return Answer::keep;
        if (touch.phase == Touch::Phase::ended) {
            // A touch counts by where it began, even if it ends outside. With taps at 5 the fifth
            // one removes the guard, while dark and frame stay. The count must start at 1 or more,
            // or it never meets the 0 tested here.
            if (isInside && --*left == 0) node.remove();
            if (click) click();
        }
        return isInside ? Answer::share : Answer::keep;
    });
}

}  // namespace game::guide
