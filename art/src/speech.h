// Voices: nobody says a word, but everybody says it in his own way.
#pragma once
#include <string>
#include "tone.h"

namespace art {

/// What a man, woman or child with this number says; two syllables if it cries out.
Samples speak(const std::string& who, int number, bool cries);

}  // namespace art
