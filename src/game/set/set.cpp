/*
 * Carries out the settings: it logs out, switches sound and city effects, and sends gift codes and
 * the wish for secrecy. A switch goes to three places: `SetProxy` for the screens, the device's
 * store for `storedChoice`, and the part of the game that obeys it. Leaving runs from `reStart`,
 * which asks, through `reGame`, which logs out, to `reGame2`, which restarts the session.
 */
#include "game/set/set.h"
#include "cs/recode.h"
#include "cs/user.h"
#include "game/city/city.h"
#include "game/popups/popups.h"
#include "game/set/set_views.h"
#include "game/sound/sound.h"
#include "game/story/story.h"
#include "gameui/keys.h"
#include "platform/platform.h"
#include "sc/player.h"
#include "sornmvc/app_active.h"
#include "sornmvc/process.h"

namespace game::set {

// Only a stored `off` switches something off; any other number counts as `on`.
Id storedChoice(std::string_view key) { return process().store.number(key) == off ? off : on; }

static void logOut() {
    channel().doLogout();
    if (!channel().bySdkLogout) reGame2();  // else the channel says when
}

static void useSound(Id choice) {
    proxy<SetProxy>().soundType = choice;
    process().store.set("soundType", choice);
    auto& speaker = process().sound;
    // Sound that is switched on while the app is inactive stays at volume 0.
    speaker.volume(choice == on && proxy<AppActiveProxy>().isActive ? 1 : 0);
    if (choice == on) sound::music("");
    else speaker.stopMusic();
}

static void useCityEffects(Id choice) {
    proxy<SetProxy>().cityScenceEffType = choice;
    process().store.set("cityScenceEffType", choice);
    auto& capital = proxy<city::CityProxy>();
    if (choice == on) capital.openCityScenceEffect();
    else capital.closeCityScenceEffect();
}

// The request for secrecy carries no wanted state. What holds is the status that the server sends,
// where 0 means secret.
void init(Package& package) {
    package.view<SetView>(setView);
    package.view<CdkeyView>(cdkeyView);
    package.command(reStart, [] { popups::confirmLeaving("login.isLogout", reGame); });
    package.command(reGame, logOut);
    package.command(reGame2, [] { session().restart(); });
    package.command(setMusic, useSound);
    package.command(setCityScenceEff, useCityEffects);
    package.command(setPlayerSecret,
                    [] { newCS(cs::user::setFuserHwStatus{}).end(tells(&SetProxy::upSecret)).send(); });
    package.bind(sc::user().fuserStatus, [](const auto& given) { proxy<SetProxy>().isSecret = given.status == 0; });
    package.command(exchange, [](const std::string& code) {
        newCS(cs::recode::exchange{.key = code}).then(story::check).then(floatAwards).send();
    });
}

}  // namespace game::set
