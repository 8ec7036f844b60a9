// How what the game writes down gets onto the disk, whatever becomes of the disk meanwhile.
#pragma once
#include "engine/clock.h"
#include "engine/files.h"

namespace engine {

/// A full disk passes, and so does a shortage of open files. So what could not be written is tried again every few
/// seconds, and a last time at the end.
class Writer {
public:
    Writer(Clock& clock, std::function<bool()> write) : write_(std::move(write)), timers_(clock) {}  // false: not yet
    Writer(const Writer&) = delete;
    ~Writer();

    void now();
    void soon();                                    // within a second: what changes often is written once
    void dontWait();                                // now, if something is to be written soon
    bool isStuck() const { return failures_ > 8; }  // no shortage lasts that long: a full disk, or a forbidden folder

private:
    const std::function<bool()> write_;
    Timers timers_;
    Alarm next_;
    int failures_ = 0;  // since it last went well
};

/// Renames a note that nobody can read, so that a person can still save what is in it, and says so. False: it is still
/// there.
bool putAside(const Files& files, const std::string& note);

/// Whoever takes one for the same folder waits until it is over: for a note that several processes read and write anew.
class Turn {
public:
    explicit Turn(const Files::Path& folder);
    Turn(const Turn&) = delete;
    ~Turn();

private:
    int folder_;
};

/// One process at a time has a folder. The system takes it back when that ends, however it ends.
class Lock {
public:
    explicit Lock(const Files::Path& folder);  // an empty path is everybody's
    Lock(const Lock&) = delete;
    ~Lock();

    bool isOurs() const { return owner_.empty(); }
    const std::string& owner() const { return owner_; }  // the id of the process that has it

private:
    int file_ = -1;
    std::string owner_;
};

}  // namespace engine
