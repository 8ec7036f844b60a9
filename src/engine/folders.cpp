/*
 * Looks for folders by asking the system and the disk anew at each call, and makes missing ones
 * from the top down.
 */
#include "engine/folders.h"
#include <SDL_filesystem.h>
#include <sys/stat.h>
#include <cerrno>
#include <memory>

namespace engine {

std::filesystem::path programFolder() {
    std::error_code unknown;  // then it is the working folder
    return std::filesystem::read_symlink("/proc/self/exe", unknown).parent_path();
}

std::filesystem::path packagedFolder() {
    const auto isIt = [](const std::filesystem::path& folder) {
        std::error_code no;
        return exists(folder / "res/muta", no);
    };
    if (isIt(".")) return ".";
    // Climbs as far as the root, which is returned even without res/muta; so is an empty path when
    // the program's place is unknown.
    auto folder = programFolder();
    while (folder.has_relative_path() && !isIt(folder)) folder = folder.parent_path();
    return folder;
}

std::filesystem::path notesFolder(const char* game) {
    const std::unique_ptr<char, decltype(&SDL_free)> folder(SDL_GetPrefPath("", game), SDL_free);
    return folder ? std::filesystem::path(folder.get()) : programFolder() / "notes";
}

// Climbs only while a parent is missing, so folders already there keep their rights. With only a
// there, a/b/c makes b, then c.
void makeOwnFolder(const std::filesystem::path& folder) {
    if (folder.empty() || mkdir(folder.c_str(), S_IRWXU) == 0 || errno != ENOENT) return;
    makeOwnFolder(folder.parent_path());
    mkdir(folder.c_str(), S_IRWXU);
}

}  // namespace engine
