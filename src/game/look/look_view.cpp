/*
 * Shows the streets, sends the player out and plays what the rides brought. The button runs
 * `find`; its result comes back as a signal, findHd for one ride or oneKeyFind for many, and both
 * handlers read `rides_.win`. One ride moves the map to the person's building and then opens its
 * outcome, while many rides float by as lines of text before the summary. showRides() sets the
 * mode that the next request will use, so it runs on each draw and after a change of the box.
 */
#include "game/look/look_view.h"
#include "conf/vip.h"
#include "engine/action.h"
#include "game/bag/bag.h"
#include "game/help/help.h"
#include "game/home/home.h"
#include "game/look/people_views.h"
#include "game/look/relief_view.h"
#include "game/player/player.h"
#include "game/vip/vip.h"
#include "gameui/colours.h"
#include "gameui/effects.h"
#include "gameui/parts/steps.h"
#include "gameui/switches.h"
#include "gameui/twilight.h"
#include "sornmvc/process.h"

namespace game::look {

static constexpr Id staminaPill = 72, oneKeyFromVip = 2, firstBuilding = 2, lastBuilding = 12;
static constexpr float mapLength = 1750, mapStart = 1197;
static constexpr std::string_view oneKeyChoice = "lastOneLook";

LookView::LookView()
    : Screen("look.look"),
      map_(at("map"), {screenSize.w, screenSize.h - 500}, mapLength, mapStart),
      stamina_({*this, bottom_}, {.stock =
                                      [] {
                                          const auto& stamina = sc::xunfang().xfInfo;
                                          return Stock{stamina.num, vip::getVipConf().tili, stamina.next};
                                      },
                                  .act = "btnFind",
                                  .refill = "btnUse",
                                  .text = "tiliValText"}) {
    on("findEvent", look::find);
    on("useItemEvent", [] { bag::thingSure(staminaPill, lang("look.useItem"), always(1), useItem); });
    // The choice is stored first because showRides() reads it back from the store.
    on("checkBoxEvent", [this](const ControlEvent& box) {
        process().store.set(oneKeyChoice, box.checked ? 1 : 0);
        showRides();
    });
    on("addLuckEvent", showRelief);
    on("helpEvent", [] { help::showHelp("look"); });
    on("goldBuy", player::goldBuy);
    on("showPlayerView", player::showPlayerView);
    listen(rides_.findHd, [this] { findHd(); });
    listen(rides_.oneKeyFind, [this] { oneKeyFind(); });

    at("gTop/chatPanel").visible(false);
    repeatScale(bottom_.at("addLuckButton"));
    buildMap();
    draws([this] {
        player::drawTopBar(at("gTop"));
        showRides();
    });
}

void LookView::buildMap() {
    // The layout is loaded under a temporary group. Its two parts are detached and handed to the
    // map before the group is removed, or they would go with it.
    const Node drawn = load(at("map").add(group()), "look.lookUI");
    map_.addItem(1.43f).add(drawn.at("box3").detach());
    const Node streets = map_.addItem(1).add(drawn.at("box1").detach());
    drawn.remove();
    for (Id id = firstBuilding; id <= lastBuilding; ++id) {
        const Node building = streets.at("b" + toText(id));
        map_.addBtn(
            building, [id] { showList(id); }, [building](bool isDown) { building.scale(isDown ? 1.2f : 1); });
        repeatUpAndDown(streets.at("n" + toText(id)));
    }
    if (isSwitchedOn("isHideForCheck")) streets.at("n9").image("assetsRes/res/look/houseName/9_1.png");
}

void LookView::showRides() {
    const bool mayUseOneKey = vip::getVipConf().vip >= oneKeyFromVip, hasStamina = sc::xunfang().xfInfo.num > 0;
    // Both conditions count: below VIP level 2 a stored choice stays in the store but has no
    // effect.
    rides_.oneKeyLook = mayUseOneKey && process().store.flag(oneKeyChoice);
    bottom_.at("oneKeyText").visible(mayUseOneKey).at("CheckBox").as<CheckBox>().checked(rides_.oneKeyLook);
    bottom_.at("txtTipContent").visible(!mayUseOneKey);
    // Missing stamina goes before the mode, so the button offers recovery even while the box is
    // ticked.
    bottom_.at("txtBtnTip")
        .text(lang(!hasStamina         ? "look.recover"
                   : rides_.oneKeyLook ? "look.autoLook"
                                       : "look.look"));
    showStars(bottom_);
    home::setIsCan("xunfang", hasStamina);
}

void LookView::findHd() {
    using engine::scaleTo;
    const Id building = conf().look[rides_.win.front().npcid].build;
    const auto* place = conf().lookBuild.find(building);
    // A building without a place on the map has nowhere to travel to, so the outcome opens at
    // once.
    if (!place) return showAimView();
    // The position is held within 0 to 1750, and the result is the travel time in seconds. The
    // bounce of the name takes 0.4 seconds, which fits into the 0.9 between the end of the travel
    // and the outcome: a way of 1.2 seconds opens it at 2.1.
    const double way = map_.moveTo(std::clamp(static_cast<float>(place->pos), 0.0f, mapLength), [this, building] {
        at("map").find("n" + toText(building)).run(engine::inTurn({scaleTo(0.2, 1.5f), scaleTo(0.2, 1)}));
    });
    playLocked(*this, {{way, [this] { map_.hurry(); }}, {way + 0.9, showAimView}});
}

void LookView::oneKeyFind() {
    const Colour white{255, 255, 255}, coral = *readColour("coral"), jade = *readColour("jade");
    const auto& rides = rides_.win;
    showDark(at("oneKeyPanel"));
    // The colour test leans on the order of Outcome: from metBeauty upwards a line is jade, a loss
    // is coral, and the rest are white.
    for (const auto& ride : rides)
        outcomes_.add(outcomeOf(ride), {}, ride.type == lost ? coral : ride.type >= metBeauty ? jade : white);
    const auto end = [this] {
        hideDark(at("oneKeyPanel"));
        ridesView.show();
    };
    // The time grows by 0.2 seconds a ride, the same as the pause set for `outcomes_`. Ten rides
    // give 0.2 * 10 + 1.6 = 3.6 seconds until the summary.
    playLocked(*this, {{0.2 * static_cast<double>(rides.size()) + 1.6, end}});
}

}  // namespace game::look
