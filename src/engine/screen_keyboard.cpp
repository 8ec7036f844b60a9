/*
 * Asks SDL whether the platform offers a keyboard on the screen.
 */
#include "engine/screen_keyboard.h"
#include <SDL_keyboard.h>

namespace engine {

bool hasScreenKeyboard() { return SDL_HasScreenKeyboardSupport() == SDL_TRUE; }

}  // namespace engine
