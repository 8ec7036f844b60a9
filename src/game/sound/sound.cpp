/*
 * Turns the sound commands into playback and wires the lists of sound_list.h to views and
 * commands. Effects are fired and forgotten, while SoundProxy keeps the one voice that may speak
 * and the path of the music, so that either can be stopped or started again. Each shown or hidden
 * view makes the music be chosen anew. init() registers the handlers first and then sends commands
 * to them.
 */
#include "game/sound/sound.h"
#include <algorithm>
#include "game/dress/dress.h"
#include "game/servant/servant.h"
#include "game/set/set.h"
#include "game/sound/sound_list.h"
#include "game/wife/wife.h"
#include "gameui/switches.h"
#include "sornmvc/app_active.h"
#include "sornmvc/process.h"

namespace game::sound {

static std::string file(std::string_view name) { return std::string(name) + ".mp3"; }

static void playEffect(const std::string& path) {
    constexpr int sameTouch = 4;  // steps: a button and the view that it opens click once
    const auto now = process().clock.step();
    // Each click moves clickedAt, also one that is swallowed. Clicks at steps 10, 13 and 16
    // therefore sound once, as each follows the one before by 3; a click at step 20 sounds again.
    if (path == "general/dianj.mp3" && now - std::exchange(proxy<SoundProxy>().clickedAt, now) < sameTouch) return;
    process().sound.effect("music/" + path);
}

// ---- music

static void playMusic(const std::string& path) {
    auto& last = proxy<SoundProxy>().musicPath;
    const bool isNew = !path.empty() && path != last;
    // Remembered even while the music is off, so that a later empty path starts the music of the
    // present place.
    if (isNew) last = path;
    const bool isOn = proxy<set::SetProxy>().soundType == set::on && proxy<AppActiveProxy>().isActive;
    // Asking for the path that already plays does nothing, so moving between two views with the
    // same music does not restart it. An empty path does restart it.
    if (isOn && !last.empty() && (isNew || path.empty())) process().sound.music("music/" + last);
}

static void changeView() {
    const auto here = std::ranges::find_if(places, [](const auto& place) { return session().isShown(place.key); });
    // If no listed view is shown, the present music goes on.
    if (here != std::end(places)) music("bmusic/" + file(here->file));
}

// ---- voices

static void speak(const std::string& path) {
    // Must come before the new handle is stored: afterwards the old voice could no longer be
    // reached to stop it.
    stopSay();
    proxy<SoundProxy>().sayHandel = process().sound.effect("music/" + path, true);
}

/// Of the outfit that somebody wears, if it has any.
static std::string wordsOfDress(Id kind, Id wearer, const char* folder) {
    const std::string words = file(folder + toText(dress::getWorn(kind, wearer)));
    // An empty result tells the caller to fall back to the person's usual voice. Outfit 5 of a
    // servant is looked for as "skin/s5.mp3".
    return process().files.exists("music/" + words) ? words : "";
}

std::string voiceOfServant(Id servant) {
    constexpr Id shiLang = 10;  // has two voices
    const std::string own = file("disciple/" + toText(servant)), other = file("disciple/" + toText(servant) + "-1");
    const bool hasOther = servant == shiLang && isSwitchedOn("shiLangSoundControl");
    return hasOther && process().files.exists("music/" + other) ? other : own;
}

static void forServantSay(Id servant) {
    const std::string inDress = wordsOfDress(dress::servantSkin, servant, "skin/s");
    say(!inDress.empty() ? inDress : voiceOfServant(servant));
}

static void forWifeSay(Id wife) {
    // Nothing is said then, but a voice that speaks already is not cut off either.
    if (isSwitchedOn("isChangeTalk")) return;
    const std::string inDress = wordsOfDress(dress::wifeSkin, wife, "skin/w");
    say(!inDress.empty() ? inDress : file("beauty/" + toText(wife)));
}

// ---- what sounds by itself

static auto addsSound(std::map<std::string, std::string>& paths, Handlers& heard) {
    return [&paths, &heard](const std::string& key, const std::string& path) {
        const auto [entry, isNew] = paths.insert_or_assign(key, path);
        // Only a new key adds a listener. It refers to the value in the map, which std::map never
        // moves, so a path given later is heard through the same listener; erasing the entry would
        // leave that reference dangling.
        if (isNew) heard.listen(key, [&latest = entry->second] { sound(latest); });
    };
}

static void listenToCommands(Package& package) {
    for (const auto& [key, name] : soundingCommands) addCommandSound(std::string(key), file(name));
    package.onCommand("game.battle.attack", [] { sound(file("struggle/f" + toText(process().random.between(1, 7)))); });
    package.command(servant::showServantDetail, forServantSay);
    package.command(dress::heroDressGetSuccSound, forServantSay);
    for (const auto& key : {wife::openXxoo, wife::wifeInfo, dress::wifeDressGetSuccSound})
        package.command(key, forWifeSay);
}

static void listenToViews(Package& package) {
    const std::string click = file("general/dianj");
    process().touches.onClick = session().whileAlive([click] { sound(click); });
    for (const auto view : clickingViews) addViewShowSound(std::string(view), click);
    // Shows and hides share viewSoundPath, so a key that is also in clickingViews would get no
    // listener here.
    addViewHideSound("game.city.CityView", click);
    for (const auto& [view, words] : speakingViews) package.onShow(view, [words] { say(file(words)); });
    for (const auto view : voicedViews) package.onHide(view, stopSay);
    // Hiding counts as well, because it may uncover a place with other music.
    for (const auto& change : {showView, hideView}) package.command(change, [](const auto&) { changeView(); });
}

void init(Package& package) {
    auto& state = proxy<SoundProxy>();
    package.command(sound, playEffect);
    package.command(say, speak);
    package.command(stopSay, [&state] { state.sayHandel.stop(); });
    package.command(music, playMusic);
    package.command(addViewShowSound, addsSound(state.viewSoundPath, session().views));
    package.command(addViewHideSound, addsSound(state.viewSoundPath, session().hides));
    package.command(addCommandSound, addsSound(state.commandSoundPath, session().commands));
    // Both calls send the add commands, so the handlers above have to be registered by now.
    listenToCommands(package);
    listenToViews(package);
}

void initActive(Package&) {
    auto& state = proxy<SoundProxy>();
    auto& focus = proxy<AppActiveProxy>();
    state.listen(focus.background, [] {
        process().sound.stopMusic();
        process().sound.volume(0);
    });
    state.listen(focus.foreground, [] { set::setMusic(set::storedChoice("soundType")); });
}

}  // namespace game::sound
