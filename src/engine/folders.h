// Where the game lies on this machine, and where it keeps what a player would miss.
#pragma once
#include <filesystem>

namespace engine {

std::filesystem::path programFolder();
/// The one that has res/muta: the working folder, or else the nearest above the program. So a game starts from
/// anywhere.
std::filesystem::path packagedFolder();
/// The user's own folder for a game of this name: no build and no clean-up reaches it.
std::filesystem::path notesFolder(const char* game);
/// What is made of the way there is for its owner alone.
void makeOwnFolder(const std::filesystem::path& folder);

}  // namespace engine
