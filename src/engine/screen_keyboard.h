// Where there are no keys, a keyboard covers half of the game while somebody types.
#pragma once

namespace engine {

bool hasScreenKeyboard();

}  // namespace engine
