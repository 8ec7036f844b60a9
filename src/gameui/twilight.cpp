#include "gameui/twilight.h"
#include <algorithm>
#include "engine/action.h"
#include "engine/last_look.h"
#include "sornmvc/stage.h"

using engine::inTurn;

static constexpr double seconds = 0.2;

namespace {
struct Light : Proxy {
    Node held;
    Node closing;  // of the dialog that closes last,
    Node waiting;  // of one that has come meanwhile,
    Node left;     // and of one that has gone
    Node veil;
};
}  // namespace

void growDark(const Node& dark, float from, double delay) {
    const Node node = dark.name(twilight).opacity(std::max(from, 1.0f));  // at 0 it would cover nothing
    if (delay > 0) node.run(inTurn({engine::wait(delay), engine::fadeIn(seconds)}));
    else node.run(engine::fadeIn(seconds));
}

void fadeAway(const Node& dark) {
    dark.name(twilight).stopActions().run(inTurn({engine::fadeOut(seconds), engine::remove()}));
}

void comeDark(const Node& dark) {
    auto& light = proxy<Light>();
    const float left = light.left.opacity();
    light.left.remove();
    if (!light.closing) return growDark(dark, left);
    light.closing.stopActions();
    dark.opacity(1);
    light.waiting = dark;
}

void holdDark(const Node& dark) { proxy<Light>().held = dark; }

void closeDark(const Node& dark) {
    auto& light = proxy<Light>();
    light.closing = dark;
    if (dark != light.held) dark.stopActions().run(engine::fadeOut(seconds));
}

void leaveDark(const Node& dark, const Node& body, bool isInFront) {
    auto& light = proxy<Light>();
    if (dark == light.closing) light.closing = {};
    if (const Node next = std::exchange(light.waiting, {}); next && next != dark) return growDark(next, dark.opacity());
    if (!isInFront || dark.opacity() < 1) return;
    light.left.remove();
    light.left = stage().root.add(dark.detach());
    light.left.add(engine::lastLook(body));
    fadeAway(light.left);
}

void changeScreen() {
    constexpr Colour mist{0xF3, 0xE8, 0xD0, 150};
    Node& veil = proxy<Light>().veil;
    veil.remove();
    veil = stage().guide.add(panel(screenSize, mist)).place(screenSize.w / 2, screenSize.h / 2).order(-1);
    fadeAway(veil);
}
