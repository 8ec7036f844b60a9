// The files that come with the game, those that replace them, and the game's own notes.
#pragma once
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

enum class Flush { no, toDisk };  // toDisk: it survives a loss of power, and takes its time

/// Paths are relative, with "/" between the folders; a leading one does not count. A path that tries to leave its
/// folder names no file.
class Files {
public:
    using Path = std::filesystem::path;

    /// Reads from these folders, the first one that has a file counts. Writes only below the writable one.
    Files(std::vector<Path> folders, Path writable) : folders_(std::move(folders)), writable_(std::move(writable)) {}

    bool exists(std::string_view path) const { return !find(path).empty(); }
    Path find(std::string_view path) const;  // where it lies on the disk; empty if there is none
    std::optional<std::string> read(std::string_view path) const;

    // The notes.
    std::optional<std::string> load(std::string_view path) const;
    bool hasNote(std::string_view path) const;  // also one that can't be read
    /// Whole, or the old one stays.
    bool save(std::string_view path, std::string_view content, Flush flush = Flush::no) const;
    bool rename(std::string_view from, std::string_view to) const;
    const Path& writable() const { return writable_; }

private:
    std::vector<Path> folders_;
    Path writable_;
};

}  // namespace engine
