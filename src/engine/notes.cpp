/*
 * Keeps trying to get notes onto the disk, and settles which process may use a folder. A Writer
 * puts its retries and its delayed writes on one timer, so at most one write is pending. Turn and
 * Lock both hold a flock on an open descriptor: the first waits for it, the second gives up at
 * once and reads who has it.
 */
#include "engine/notes.h"
#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>
#include <cerrno>
#include <fstream>
#include "engine/folders.h"
#include "engine/log.h"

namespace engine {

Writer::~Writer() {
    // A running timer means that something is still unwritten, be it new or a failed try.
    if (next_.running()) write_();
}

void Writer::now() {
    constexpr double pause = 5;
    next_.stop();
    // With only the timer calling, tries come 5 seconds apart, so the ninth failure in a row,
    // which makes isStuck() true, comes about 40 seconds after the first.
    failures_ = write_() ? 0 : failures_ + 1;
    if (failures_ > 0) next_ = timers_.after(pause, [this] { now(); });
}

void Writer::soon() {
    if (!next_.running()) next_ = timers_.after(1, [this] { now(); });
}

void Writer::dontWait() {
    if (next_.running()) now();
}

bool putAside(const Files& files, const std::string& note) {
    if (!std::ifstream("/dev/null")) return false;  // now no file can be opened, so this one may be well
    std::string name;
    for (int number = 1; name.empty() || files.hasNote(name); ++number)
        name = note + ".unreadable" + std::to_string(number);
    log(note + " can't be read, it is kept as " + name);
    return files.rename(note, name);
}

Turn::Turn(const Files::Path& folder) {
    std::error_code error;
    std::filesystem::create_directories(folder, error);
    folder_ = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (folder_ >= 0) flock(folder_, LOCK_EX);  // some disks know no locks
}

Turn::~Turn() {
    if (folder_ >= 0) close(folder_);
}

static std::string wordIn(int file) {
    char word[20];
    const auto size = pread(file, word, sizeof word, 0);
    return size > 0 ? std::string(word, size) : "unknown";
}

Lock::Lock(const Files::Path& folder) {
    if (folder.empty()) return;
    makeOwnFolder(folder);
    file_ = open((folder / "lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    if (file_ < 0) return;                                               // whoever can't write there spoils nothing
    if (flock(file_, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK) {  // some disks know no locks
        owner_ = wordIn(file_);
        return;
    }
    const std::string own = std::to_string(getpid());
    // Emptied first, or 87 written over 1234 would read 8734.
    const bool isNamed = ftruncate(file_, 0) == 0 && pwrite(file_, own.data(), own.size(), 0) > 0;
    if (!isNamed) log(folder.string() + "/lock can't tell whose it is");
}

Lock::~Lock() {
    // Closing gives up the lock; the file itself stays.
    if (file_ >= 0) close(file_);
}

}  // namespace engine
