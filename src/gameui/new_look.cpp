/*
 * Fills the view with the name and the player's figure and starts a timed entrance of its parts.
 * The delays all count from the same moment, so the entries overlap, and the last of them is done
 * after 2.5 seconds.
 */
#include "gameui/new_look.h"
#include "engine/action.h"
#include "gameui/portraits.h"
#include "sc/player.h"

/// One part after the other comes to light.
static constexpr struct {
    std::string_view path;
    double delay, seconds;
} appearances[] = {{"imgBg", 0, 0.5},
                   {"gContentR", 0.4, 0.5},
                   {"imgContentBg", 0.4, 0.5},
                   {"gBack/gContent/lb_jobname", 0.6, 0.8},
                   {"gBack/imgRoleBg", 0.8, 0.8},
                   {"imgMask", 0.8, 0.8},
                   {"effects", 1, 1.5}};

Node showNewLook(PanelUI& view, std::string_view name) {
    using namespace engine;
    view.on("close", [&view] { view.close(); });
    command("game.home.skinSuccess");
    view.at("gBack/gContent/lb_jobname").text(lang("ch.desc1", name));
    // One full turn takes 12 seconds.
    view.at("gBack/imgRoleBg").run(forever(turnBy(12, -360)));
    // The opacity drops to 0 at once, so that a part stays unseen while it waits.
    for (const auto& [path, delay, seconds] : appearances)
        view.at(path).opacity(0).run(inTurn({engine::wait(delay), fadeIn(seconds)}));
    const Node figure = view.at("gBack/gContent/surfacePanel");
    getRoleImg(figure, figureOf(sc::user().user));
    return figure;
}
