#include "gameui/twilight.h"
#include <algorithm>
#include <ranges>
#include "engine/action.h"
#include "engine/last_look.h"
#include "gameui/colours.h"
#include "sornmvc/stage.h"

using engine::inTurn;

static constexpr double seconds = 0.2, patience = 0.15;  // for a dialog that is due
static constexpr float full = 255;

namespace {
struct Light : Proxy {
    Node held;
    Node closing;  // of the dialog that closes last,
    Node waiting;  // of one that has come meanwhile,
    Node left;     // and of one that has gone
    Node newest;   // of those that stay
    Node veil;
    Node window;  // of the overlay, that has gone last
    std::function<bool()> isDue = [] { return false; };
};
}  // namespace

void growDark(const Node& dark, float from, double delay) {
    const Node node = dark.name(twilight).opacity(std::max(from, 1.0f));  // at 0 it would cover nothing
    if (delay > 0) node.run(inTurn({engine::wait(delay), engine::fadeIn(seconds)}));
    else node.run(engine::fadeIn(seconds));
}

void fadeAway(const Node& dark, double delay) {
    dark.name(twilight).stopActions().run(inTurn({engine::wait(delay), engine::fadeOut(seconds), engine::remove()}));
}

void showDark(const Node& dark) { dark.stopActions().visible(true).opacity(0).run(engine::fadeIn(seconds)); }

void hideDark(const Node& dark, double delay) {
    dark.run(inTurn({engine::wait(delay), engine::fadeOut(seconds), engine::hide()}));
}

static void leave(Light& light, Kept dark) {
    light.left.remove();
    light.left = stage().root.add(std::move(dark));
    fadeAway(light.left, light.isDue() ? patience : 0);
}

void comeDark(const Node& dark) {
    auto& light = proxy<Light>();
    const bool isNewScreen = light.veil.opacity() == full;
    const float left = isNewScreen ? full : light.left.opacity();  // nobody is to see it in the light
    if (!isNewScreen)
        for (const Node& look : light.left.children()) fadeAway(dark.add(look.detach()));
    light.left.remove();
    light.newest = dark;
    if (!light.closing || light.waiting) return growDark(dark, left);
    light.closing.stopActions();
    dark.opacity(1);
    light.waiting = dark;
}

void holdDark(const Node& dark) { proxy<Light>().held = dark; }

void closeDark(const Node& dark) {
    auto& light = proxy<Light>();
    light.closing = dark;
    for (const Node& look : dark.parent().children())  // of a screen behind it, which will be seen
        if (look.name() == twilight && look != dark) fadeAway(look);
    if (dark == light.newest) light.newest = {};
    if (dark != light.held && !light.isDue()) dark.stopActions().run(engine::fadeOut(seconds));
}

/// A dialog goes, and the scene is not to shine through the dark that has just come: that takes this opacity.
static Node lendDark(float opacity) {
    auto& light = proxy<Light>();
    Node next = std::exchange(light.waiting, {});
    if (!next) next = light.newest;
    if (!next || next == light.closing) return {};
    growDark(next.stopActions(), std::max(next.opacity(), opacity));
    return next;
}

void leaveBehind(const Node& body) {
    if (const Node dark = proxy<Light>().newest) fadeAway(dark.parent().add(engine::lastLook(body)).order(-2), seconds);
}

void leaveDark(const Node& dark, const Node& body, bool isInFront) {
    auto& light = proxy<Light>();
    for (Node* mark : {&light.closing, &light.waiting, &light.newest})
        if (*mark == dark) *mark = {};
    if (const Node next = lendDark(dark.opacity())) {
        const Node over = isInFront ? next.parent() : next;  // the dialog that stays, or the dark of the one that comes
        if (body.opacity() > 0) fadeAway(over.add(engine::lastLook(body)));
        return;
    }
    if (!isInFront || dark.opacity() < 1) return;
    if (light.left.opacity() > full / 2) return;  // it lay in the dark of another one, who has gone with it
    leave(light, dark.detach());
    light.left.add(engine::lastLook(body));
}

void expectDialog(std::function<bool()> isDue) { proxy<Light>().isDue = std::move(isDue); }

/// How far a view has darkened those behind it.
static float shadeOf(const Node& view) {
    float shade = view.name() == twilight ? view.opacity() : 0;
    for (const Node& part : view.children())
        if (part.name() == twilight) shade = std::max(shade, part.opacity());
    return shade;
}

bool isDark() {
    const auto views = stage().root.children();
    return !views.empty() && shadeOf(views.back()) > full / 2;
}

float howDark() {
    constexpr float share = static_cast<float>(dimmed.a) / full;
    float light = 1;
    const auto views = stage().root.children();
    for (const Node& view : std::views::reverse(views)) {
        const float shade = shadeOf(view);
        if (shade == 0) break;  // it hides what lies behind it
        light *= 1 - share * shade / full;
    }
    return 1 - light;
}

void leaveWindow(const Node& box) {
    Node& window = proxy<Light>().window;
    window = box.parent().add(group()).place(0, 0).order(-1);
    window.add(engine::lastLook(box));
    fadeAway(window);
}

void changeSoftly() {
    auto& light = proxy<Light>();
    for (const Node& seen : {light.window, light.veil}) seen.remove();
    light.veil = stage().guide.add(engine::lastFrame()).order(-1);
    fadeAway(light.veil);
}

void showSoftly(const Node& part, bool isShown) {
    if (part.visible() == isShown) return;
    changeSoftly();
    part.visible(isShown);
}

void changeScreen(bool wasDark) {
    constexpr Point middle{screenSize.w / 2, screenSize.h / 2};
    auto& light = proxy<Light>();
    light.veil.remove();
    const bool isDue = light.isDue();
    if (isDue) {
        leave(light, engine::create(panel(screenSize, dimmed)));
        light.left.place(middle.x, middle.y);
    }
    if (!isDue || !wasDark) changeSoftly();
}
