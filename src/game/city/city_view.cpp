/*
 * Runs the main screen of the capital. One table ties each building's number to the event its
 * house raises, the switch it may need and the function that enters it. The constructor binds
 * these events and the signals of other features, then registers draw(), which passes switches,
 * unlocked features and battles on to the scene.
 */
#include "game/city/city_view.h"
#include <algorithm>
#include "game/boss/boss.h"
#include "game/cell/cell.h"
#include "game/dress/dress.h"
#include "game/exile/exile.h"
#include "game/feast/feast.h"
#include "game/fight/fight.h"
#include "game/government/government.h"
#include "game/guide/guide.h"
#include "game/imperialCollege/imperialCollege.h"
#include "game/imperialTask/imperialTask.h"
#include "game/mail/mail.h"
#include "game/marks/marks.h"
#include "game/nun/nun.h"
#include "game/set/set.h"
#include "game/taofa/taofa.h"
#include "game/trade/trade.h"
#include "game/union/union.h"
#include "game/yamen/yamen.h"
#include "gameui/effects.h"
#include "gameui/switches.h"
#include "sc/ranking.h"

namespace game::city {

static void enterHome() { player::showHomePage(player::residence); }

static void enterFight() {
    player::enterFeature(fight::fightView);
    fight::checkGuide();
    guide::goStep();
}

namespace {

/// A building is there while its switch is on, if it has one.
struct Building {
    // The same number finds the building's nodes in the scene and its entry among the closed
    // features.
    Id number;
    // An empty needs means no switch, and draw() then leaves the building's switch state alone.
    std::string_view event, needs;
    void (*enter)();
};
// The lambdas capture nothing, so they convert to plain function pointers and the table can be
// constexpr.
constexpr Building buildings[] = {
    {1, "inHomeEvent", "", enterHome},
    {2, "fightEvent", "", enterFight},
    {5, "inYamenEvent", "", [] { yamen::showMainView(); }},
    {6, "inBossEvent", "", [] { boss::inBossView(); }},
    {8, "inCellEvent", "", [] { cell::showCellView(); }},
    {10, "inPalaceEvent", "", [] { enterPalace(); }},
    {11, "inUnionEvent", "", [] { union_::enterUnion(); }},
    {13, "inFeastEvent", "", [] { feast::showFeastView({}); }},
    {14, "inTaoFaEvent", "taofa", [] { taofa::showTaoFa(); }},
    {21, "inHuntEvent", "exile", [] { exile::getExileInfo(); }},
    {22, "governmentEvent", "hanlin", [] { government::showGovernmentView(); }},
    {24, "dressEvent", "dress", [] { dress::showDressView(); }},
    {25, "inTradeEvent", "silkroad", [] { trade::showTradeView(); }},
    {26, "inNunEvent", "nun", [] { nun::showNunView(); }},
    {27, "inImperialTaskEvent", "junJiChu", [] { imperialTask::getTaskList(); }},
    {28, "inCollegeEvent", "impCollege", [] { imperialCollege::enter(); }},
};

}  // namespace

CityView::CityView() : MainScreen("mapView") {
    for (const char* arrow : {"leftImg", "rightImg"}) repeatScale3(at(arrow));
    repeatScale3(find("outImg"), 1.1f, 0.95f);
    scene_.setRLNode(at("leftImg"), at("rightImg"));
    marks::showMark(*this, at("gLittleBtns/gMail/imgRed"), "mail");

    openBuildings();
    followState();
    draws([this] { draw(); });
    // The listeners are in place by now, so a signal to open the effect sent from here reaches the
    // scene.
    if (isSwitchedOn("cityScence")) set::setCityScenceEff(set::storedChoice("cityScenceEffType"));
}

void CityView::openBuildings() {
    for (const Building& building : buildings) {
        // Whether the building is closed is asked at the tap, not when the screen is built, so a
        // feature unlocked meanwhile opens at once. The captured reference stays valid because the
        // table is static.
        on(building.event, [&building] {
            if (const auto* closed = proxy<universe::UniverseProxy>().getClosed(building.number))
                tip(closed->row.errmsg);
            else building.enter();
        });
    }
    leaveBy("inHomeEvent");
    on("emailEvent", mail::mailView);
    on("setEvent", set::setView);
}

void CityView::followState() {
    auto& city = proxy<CityProxy>();
    listen(proxy<player::PlayerProxy>().upHorseEffect,
           [this](Id effect) { find("particleNode/particle2").visible(effect == 2); });
    listen(city.scrollToBuildingOne, [this](Id building) { scene_.moveToTargetBuilding(building); });
    listen(city.openCityScenceEffect, [this] { scene_.showCityEffect(true); });
    listen(city.closeCityScenceEffect, [this] { scene_.showCityEffect(false); });
}

void CityView::draw() {
    constexpr Id tavern = 13;
    // The tavern has no switch in the table; the feast itself decides whether it is there.
    scene_.dealSystem(tavern, !feast::isShut());
    for (const Building& building : buildings)
        if (!building.needs.empty()) scene_.dealSystem(building.number, isSwitchedOn(building.needs));
    // Features of other screens are skipped, as their numbers mean nothing here. The scene ignores
    // an unchanged state, so repeated draws don't restart the movement of the boards.
    for (const auto& func : proxy<universe::UniverseProxy>().sysFuncIds())
        if (func.row.uiParent == "city") scene_.sysFuncOpen(func);
    constexpr Id fights = 2;
    const auto& bosses = sc::wordboss();
    // One boss in battle is enough. This comes last because the calls above can make the
    // battlefield's board visible again, and a running battle has to hide it.
    scene_.showBattle(bosses.menggu.state == fights || bosses.ge2dan.state == fights);
}

}  // namespace game::city
