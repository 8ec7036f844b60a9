// Brings the writable folder up to date before a game begins: what lies there takes the place of packaged files.
#pragma once
#include <filesystem>
#include <functional>
#include <string>

/// What an updater tells while it works.
struct UpdateNews {
    enum class Event {
        noManifest,     // there is none here
        manifestLost,   // the other side's cannot be fetched
        manifestWrong,  // or not be read
        newVersion,
        upToDate,
        progress,
        fileDone,
        fileFailed,
        finished,
        failed,
        notUnpacked,
    };
    Event event;
    double percent = 0;   // of the files
    std::string asset{};  // the file, or "@version" and "@manifest"
    std::string message{};
};

class Updater {
public:
    virtual ~Updater() = default;
    virtual void start(std::function<void(const UpdateNews&)> tell) = 0;
};

/// Copies from a folder whose "manifest" holds a version and then the files, one a line. The manifest here holds the
/// path of that folder and the version that we have.
class FolderUpdater : public Updater {
public:
    FolderUpdater(std::filesystem::path manifest, std::filesystem::path target)
        : manifest_(std::move(manifest)), target_(std::move(target)) {}
    void start(std::function<void(const UpdateNews&)> tell) override;

private:
    std::filesystem::path manifest_, target_;
};

/// Runs the updater, which must live as long as it works. Each file goes out as the command `loading`. At the end comes
/// `noUpHd` if nothing was to be done, else `upComHd`: true when every file has arrived.
void hotUp(Updater& updater, std::function<void()> noUpHd, std::function<void(bool)> upComHd);
