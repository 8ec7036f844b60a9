// What is heard. Places have their music and events their sounds by the lists in sound_list.h; features ask for the
// rest. Files lie below music/.
#pragma once
#include <map>
#include "engine/sound.h"
#include "sornmvc/package.h"

namespace game::sound {

inline constexpr Command<std::string> sound{"sound"};  // once: "general/up1.mp3"
inline constexpr Command<std::string> say{"say"};      // a voice; the one before falls silent
inline constexpr Command<> stopSay{"stopSay"};
inline constexpr Command<std::string> music{"music"};  // again and again; "": the last one from its beginning

// From now on this view or command makes that sound. A key sounds at one moment only; given again, it
// takes the new sound.
using AddSound = Command<std::string, std::string>;
inline constexpr AddSound addViewShowSound{"game.sound.SoundCommand.addViewShowSound"};
inline constexpr AddSound addViewHideSound{"game.sound.SoundCommand.addViewHideSound"};
inline constexpr AddSound addCommandSound{"game.sound.SoundCommand.addCommandSound"};

struct SoundProxy : Proxy {
    std::string musicPath;         // also while the music is off or the player away
    engine::Effect sayHandel;      // the voice that speaks
    std::int64_t clickedAt = -60;  // the step
    std::map<std::string, std::string> commandSoundPath, viewSoundPath;  // by the key
};

std::string voiceOfServant(Id servant);  // whatever he wears; for `say`

void init(Package& package);
void initActive(Package& package);  // silence while the player is away

}  // namespace game::sound
