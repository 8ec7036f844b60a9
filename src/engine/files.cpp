/*
 * Finds and reads files in a list of folders, and loads, renames and saves them in one writable
 * folder. Each path that a caller gives goes through guarded() first, and an empty result means
 * that nothing is touched. read() takes the first match from find(), while load() looks in the
 * writable folder only; both end in readWhole().
 */
#include "engine/files.h"
#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>
#include <fstream>
#include <sstream>
#include "engine/folders.h"

namespace engine {

/// The path without its leading slashes; empty if it must not be followed.
static std::string_view guarded(std::string_view path) {
    using namespace std::string_view_literals;
    // Joining a path that begins with "/" to writable_ would replace the folder instead of going
    // into it. A path of slashes alone becomes empty.
    path.remove_prefix(std::min(path.find_first_not_of('/'), path.size()));
    // The sv keeps the zero in the set; a plain literal would end before it.
    if (path.find_first_of("\\\0"sv) != path.npos) return {};
    // Only a whole part ".." counts: "a/../b" is refused, "a..b" is not.
    const bool climbs =
        path == ".." || path.starts_with("../") || path.ends_with("/..") || path.find("/../") != path.npos;
    return climbs ? std::string_view() : path;
}

static std::optional<std::string> readWhole(const std::filesystem::path& path) {
    std::error_code none;
    // Folders end here, and so does the empty path that find() gives when it has no match.
    if (!std::filesystem::is_regular_file(path, none)) return std::nullopt;
    std::ifstream file(path, std::ios::binary);
    std::ostringstream content;
    if (file.peek() != std::ifstream::traits_type::eof()) content << file.rdbuf();
    // An empty file gives an empty text and not nullopt: peek() then sets only the end flag, which
    // fail() does not count.
    if (file.fail() || content.bad()) return std::nullopt;  // it could not even be opened
    return std::move(content).str();
}

Files::Path Files::find(std::string_view path) const {
    const std::string_view name = guarded(path);
    if (name.empty()) return {};
    // The order of the folders decides: a file in an earlier one hides its namesakes in later
    // ones.
    for (const Path& folder : folders_) {
        std::string file = folder;  // asked often, and paths are slow to join
        file.append(file.empty() ? "" : "/").append(name);
        if (struct stat facts; stat(file.c_str(), &facts) == 0 && S_ISREG(facts.st_mode)) return file;
    }
    return {};
}

std::optional<std::string> Files::read(std::string_view path) const { return readWhole(find(path)); }

std::optional<std::string> Files::load(std::string_view path) const {
    const Path name = guarded(path);
    return name.empty() ? std::nullopt : readWhole(writable_ / name);
}

bool Files::hasNote(std::string_view path) const {
    const Path name = guarded(path);
    std::error_code error;
    // Does not follow links, so one that leads nowhere counts as there. So does an entry that
    // can't be examined for some other reason than being absent.
    return !name.empty() && symlink_status(writable_ / name, error).type() != std::filesystem::file_type::not_found;
}

bool Files::rename(std::string_view from, std::string_view to) const {
    if (guarded(from).empty() || guarded(to).empty()) return false;
    std::error_code error;
    std::filesystem::rename(writable_ / guarded(from), writable_ / guarded(to), error);
    return !error;
}

/// A file or a folder.
static bool flushToDisk(const std::filesystem::path& path) {
    // Reading rights are enough for fsync, and a folder can't be opened for writing.
    const int handle = open(path.c_str(), O_RDONLY);
    if (handle < 0) return false;
    const bool isThere = fsync(handle) == 0;
    close(handle);
    return isThere;
}

bool Files::save(std::string_view path, std::string_view content, Flush flush) const {
    const Path name = guarded(path);
    if (name.empty()) return false;
    // In the same folder as the target, so that the rename stays within one file system and swaps
    // the file in one step.
    const Path target = writable_ / name, fresh = target.string() + ".new";
    std::error_code error;
    makeOwnFolder(target.parent_path());
    std::ofstream file(fresh, std::ios::binary);
    using Rights = std::filesystem::perms;
    std::filesystem::permissions(fresh, Rights::owner_read | Rights::owner_write, error);  // while it is still empty
    if (error) return false;
    file << content;
    // Writes out what is still buffered, so only after this does the stream show whether all of it
    // was written.
    file.close();
    if (!file || (flush == Flush::toDisk && !flushToDisk(fresh))) return false;
    std::filesystem::rename(fresh, target, error);
    // The content went to disk before the rename, so the new name can't outlive a crash without
    // it. If this last flush fails, the file still counts as saved.
    if (!error && flush == Flush::toDisk) flushToDisk(target.parent_path());  // the new name
    return !error;
}

}  // namespace engine
