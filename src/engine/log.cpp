/*
 * Passes a line to one replaceable reader, unless the set of lines already said contains it.
 */
#include "engine/log.h"
#include <SDL_log.h>
#include <iostream>
#include <set>

namespace engine {

struct Log {
    std::function<void(const std::string&)> reader = [](const std::string& line) { std::clog << line << '\n'; };
    std::set<std::string> said;
    Reader kind = Reader::lenient;
};

static Log& theLog() {
    static Log log;
    return log;
}

void log(const std::string& line) {
    if (theLog().said.insert(line).second) theLog().reader(line);
}

bool hasLogged(const std::string& line) { return theLog().said.contains(line); }

// Goes past both the set and the reader, so repeats come through. The "%s" keeps a percent sign in
// the line from being read as a format.
void trail(const std::string& line) { SDL_Log("%s", line.c_str()); }

void nag(const std::string& line) {
    if (isReaderStrict()) log(line);
}

void hearNags() { theLog().kind = Reader::strict; }

bool isReaderStrict() { return theLog().kind == Reader::strict; }

void sendLogTo(std::function<void(const std::string& line)> reader, Reader kind) {
    // The whole state is replaced, so the set starts empty and an earlier hearNags no longer
    // counts.
    theLog() = {std::move(reader), {}, kind};
}

}  // namespace engine
