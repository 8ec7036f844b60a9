/*
 * The court is wired once in the constructor: effects, fixed texts, doors and signals. After that
 * only the bubbles and the ranks change, and updateHomeUI sets them from the flags of HomeProxy
 * and from what other features keep. It runs with the drawing of the screen and again whenever
 * upCan is raised, so it has to bear repeated calls.
 */
#include "game/home/backyard_view.h"
#include "game/guide/guide.h"
#include "game/marks/marks.h"
#include "game/marry/marry.h"
#include "game/wife/wife.h"
#include "game/xingQin/xingQin.h"
#include "gameui/effects.h"
#include "gameui/switches.h"

namespace game::home {

BackyardView::BackyardView() : MainScreen("backyard") {
    for (const char* house : {"b3", "b4", "b5", "btnCefeng"}) darkenWhileHeld(find(house));
    for (const char* bubble : {"dlgImg3", "dlgImg4", "dlgImg5", "dlgImg6"})
        repeScale(find(bubble), {1, 0.85f, 0.85f}, {1, 0.765f, 0.765f});
    repeatScale3(at("outImg"), 1.1f, 0.95f);
    at("dlgImg3/Text_1").text(lang("home.dlgmes3"));
    at("dlgImg5/Text_1").text(lang("home.dlgmes5"));

    openDoors();
    // Asked for only when the switch is on and this layout has the button at all.
    if (isSwitchedOn("wife_weifen") && find("btnCefeng")) wife::getWifeCefengInfo();
    draws([this] { updateHomeUI(); });
    listen(proxy<HomeProxy>().upCan, [this] { updateHomeUI(); });
}

void BackyardView::openDoors() {
    on("outHome", [] {
        player::showHomePage(player::residence);
        guide::goStep();
    });
    leaveBy("outHome");
    on("wife", [] {
        showWifeView();
        guide::goStep();
    });
    on("child", showSonView);
    on("marry", [] { player::enterFeature(marry::marryView); });
    on("cefeng", wife::showCefengView);
}

void BackyardView::updateHomeUI() const {
    const auto& home = proxy<HomeProxy>();
    const bool hasRanks = isSwitchedOn("wife_weifen");
    for (const char* part : {"btnCefeng", "s6", "n6"}) find(part).visible(hasRanks);
    at("dlgImg4/Text_1").text(lang(isSwitchedOn("isChangeTalk") ? "home.cdlgmes" : "home.dlgmes4"));
    at("dlgImg4").visible(home.wifeCan);
    // Either reason is enough, so the bubble stays while the other one holds.
    at("dlgImg3").visible(home.sonCan || xingQin::isXQCG());
    at("dlgImg5").visible(proxy<marks::MarkProxy>().getVal("homeTip/marry") > 0);
    find("dlgImg6").visible(hasRanks && proxy<wife::WifeProxy>().hasUpWife());
}

}  // namespace game::home
