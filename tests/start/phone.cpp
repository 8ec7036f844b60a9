// The smallest shell of a phone, as docs/phone.md shows it. tools/phone builds and starts it.
#include "velk.h"

int main(int, char** words) {
    Velk game({.painted = words[1], .writable = std::filesystem::temp_directory_path() / "velk_phone"});
    game.start();
    while (game.frame() && process().clock.step() < 60) {
    }
    return session().shown().empty() ? 1 : 0;
}
