// What is heard. Places have their music and events their sounds by the lists in sound_list.h; features ask for the
// rest. Files lie below music/.
#pragma once
#include "engine/sound.h"
#include "sornmvc/package.h"

namespace game::sound {

inline constexpr Command<std::string> sound{"sound"};  // once: "general/up1.mp3"
inline constexpr Command<std::string> say{"say"};      // a voice; the one before falls silent
inline constexpr Command<> stopSay{"stopSay"};
inline constexpr Command<std::string> music{"music"};  // again and again; "": the last one from its beginning

struct SoundProxy : Proxy {
    std::string musicPath;     // also while the music is off or the player away
    engine::Effect sayHandel;  // the voice that speaks
};

std::string voiceOfServant(Id servant);  // whatever he wears; for `say`

void init(Package& package);
void initActive(Package& package);  // silence while the player is away

}  // namespace game::sound
