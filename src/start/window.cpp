#include "start/window.h"
#include <algorithm>
#include "engine/reach.h"
#include "gameui/dialog.h"
#include "gameui/early_tap.h"
#include "gameui/keys.h"
#include "gameui/pictures.h"
#include "platform/platform.h"
#include "sc/player.h"
#include "sornmvc/app_active.h"
#include "sornmvc/debug.h"
#include "sornmvc/here.h"
#include "sornmvc/keys.h"
#include "sornmvc/process.h"
#include "sornmvc/stage.h"

static bool liesIn(Node node, const auto& isIt) {
    while (node && !isIt(node)) node = node.parent();
    return static_cast<bool>(node);
}

static bool liesInList(const Node& node) {
    return liesIn(node, [](const Node& above) { return static_cast<bool>(above.as<Scroll>()); });
}

static std::vector<Node> inputsInReach() {
    auto inputs = engine::controlsInReach();
    std::erase_if(inputs, [](const Node& node) { return !node.as<Edit>(); });
    return inputs;
}

static void goToNextInput() {
    auto& keyboard = process().keyboard;
    const auto inputs = inputsInReach();
    if (inputs.empty()) return;
    const auto now = std::ranges::find(inputs, keyboard.focused());
    keyboard.focus(now == inputs.end() || now + 1 == inputs.end() ? inputs.front() : now[1]);
}

static PanelUI* frontPanel() { return dynamic_cast<PanelUI*>(frontView()); }

/// One of the game, or what a stand-in SDK asks above all of it.
static bool isPopup(const Node& node) { return node == stage().top || node.name() == "shellPopup"; }

static bool isGreen(const Node& button) { return engine::normalPicture(button) == getBtnIconUrl("green"); }

/// On the screens that fill the stage a green button may spend gold, so there it wants a finger, or somebody who types.
/// Whoever has not entered the game yet has none to spend.
static bool isAsked(const std::vector<Node>& controls) {
    const auto* panel = frontPanel();
    const bool hasEntered = sc::user().user.uid != 0;
    return (panel && (!panel->fillsStage() || !hasEntered)) ||
           std::ranges::any_of(controls, [&](const Node& node) { return node.as<Edit>() || liesIn(node, isPopup); });
}

namespace {
struct Form : Proxy {
    Node offered{};  // an input that was still empty
};
}  // namespace

/// A form leads to its first empty input. Whoever leaves that empty all the same has filled in what he wants.
static bool goToEmptyInput() {
    const auto inputs = inputsInReach();
    const auto empty = std::ranges::find_if(inputs, [](const Node& input) { return input.text().empty(); });
    if (inputs.size() < 2 || empty == inputs.end()) return false;
    if (std::exchange(proxy<Form>().offered, *empty) == *empty) return false;
    process().keyboard.focus(*empty);
    return true;
}

/// The search that a dialog offers, or its green button. Those in lists belong to their rows.
static void agree() {
    const auto controls = engine::controlsInReach();
    if (!isAsked(controls) || isTooEarly()) return;
    const auto search = std::ranges::find(controls, "findBtn", [](const Node& node) { return node.name(); });
    if (search != controls.end()) return engine::tap(*search);
    std::vector<Node> green;
    for (const Node& node : controls)
        if (isGreen(node) && !liesInList(node)) green.push_back(node);
    if (green.size() == 1) engine::tap(green.front());
}

static void goBack() { command("game.baner.BanerCommand.exitGame"); }

/// What is open on top: a popup is refused, or read if it leaves no choice. So is a dialog without another way out.
static void closeFront() {
    auto controls = engine::controlsInReach(), choices = controls;
    std::erase_if(choices, [](const Node& node) { return !liesIn(node, isPopup); });
    const auto refusal = std::ranges::find_if_not(choices, isGreen);
    if (!choices.empty()) return engine::tap(refusal == choices.end() ? choices.front() : *refusal);
    PanelUI* const panel = frontPanel();
    if (panel && panel->leave()) return;
    std::erase_if(controls, liesInList);
    if (panel && !panel->fillsStage() && controls.size() == 1) engine::tap(controls.front());
    else goBack();
}

static void releaseKey(std::string_view key) {
    if (key == "Back") goBack();
    if (key == "Escape") closeFront();
    if (key == "Tab") goToNextInput();
    if (key == "Return" && !goToEmptyInput()) agree();
    proxy<DebugConsole>().release(key);
}

static void changeFocus(bool active) {
    auto& app = proxy<AppActiveProxy>();
    if (active) app.applicationOnActive();
    else app.applicationOnDeactive();
}

namespace {
struct Farewell : Proxy {
    bool isAsked = false;
};
}  // namespace

/// Asks first. Whoever insists while the question is open gets his way, also when the game can't be reached just now.
static void closeWindow() {
    bool& isAsked = proxy<Farewell>().isAsked;
    const auto leave = [] { platform().doExitApplication(); };
    if (std::exchange(isAsked, true)) return leave();
    urgentPopup(lang("login.isExit"), sureOrCancel(leave, [&isAsked] { isAsked = false; }));
}

void connectWindow() {
    auto& system = process().system;
    system.onKey = releaseKey;
    system.onFocus = changeFocus;
    system.onClose = closeWindow;
}
