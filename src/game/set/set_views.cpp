/*
 * Draws the settings panel and the dialog for gift codes, and passes taps on as commands. The
 * panel changes no setting itself: ticks are drawn from `SetProxy`, which the commands and the
 * server's replies fill in.
 */
#include "game/set/set_views.h"
#include "game/baner/baner.h"
#include "gameui/colours.h"
#include "gameui/switches.h"
#include "platform/server_info.h"
#include "sc/player.h"
#include "sornmvc/config.h"

namespace game::set {

/// The boxes of the settings are ticked to switch something off.
static Id choiceOf(const ControlEvent& box) { return box.checked ? off : on; }

SetView::SetView() : PanelUI("defaultUI.setting", dimmed) {
    closeOn("closeEvent");
    on("changeEvent", reStart);
    on("callEvent", baner::customer);
    on("giftEvent", cdkeyView);
    on("checkBox", [](const ControlEvent& box) { setMusic(choiceOf(box)); });
    on("checkBoxCityScencEff", [](const ControlEvent& box) { setCityScenceEff(choiceOf(box)); });
    // Unlike the two boxes above, this one does not pass on its tick.
    on("checkBoxPlayerSecret", setPlayerSecret);
    listen(proxy<SetProxy>().upSecret, [this] { fillSecret(); });  // a refusal takes the tick back
    fillTexts();
    draws([this] { fillChoices(); });
    fillSecret();
}

void SetView::fillTexts() const {
    const auto& user = sc::user().user;
    at("txt_name").text(lang("set.name", user.name));
    at("txt_id").text(lang("set.id", user.uid));
    at("txt_server").text(lang("set.server", serverinfo().name));
    at("txt_version").text(lang("set.version", serverinfo().ver));
}

void SetView::fillChoices() const {
    const auto& settings = proxy<SetProxy>();
    // A tick means off, so a choice that is still `never` shows no tick.
    at("checkBox_sound").as<CheckBox>().checked(settings.soundType == off);
    at("gBtn").visible(config().appHide != "1");

    // Only some layouts have these.
    for (const auto name : {"checkBox_cityScenceEff", "txt_cityScenceEff", "rectLine4_cityScenceEff"})
        find(name).visible(isSwitchedOn("cityScence"));
    // `find` is used for nodes that a layout may lack, `at` for those that the code counts on.
    find("checkBox_cityScenceEff").as<CheckBox>().checked(settings.cityScenceEffType == off);
    for (const auto name : {"checkBox_playerSecret", "txt_playerSecret"})
        find(name).visible(isSwitchedOn("isShowUerInfo"));
}

void SetView::fillSecret() const {
    const auto& isSecret = proxy<SetProxy>().isSecret;
    // Until the server has told the state, the box stays as it is.
    if (isSecret) find("checkBox_playerSecret").as<CheckBox>().checked(*isSecret);
}

CdkeyView::CdkeyView() : Dialog("defaultUI.duihuan") {
    // The code is read at the tap, so it is what the field holds then, and it is sent on
    // unchanged.
    on("exchange", [this] { exchange(at("inputPanel").text()); });
}

}  // namespace game::set
