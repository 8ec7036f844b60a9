#include "engine/log.h"
#include <iostream>
#include <set>

namespace engine {

struct Log {
    std::function<void(const std::string&)> reader = [](const std::string& line) { std::clog << line << '\n'; };
    std::set<std::string> said;
};

static Log& theLog() {
    static Log log;
    return log;
}

void log(const std::string& line) {
    if (theLog().said.insert(line).second) theLog().reader(line);
}

void sendLogTo(std::function<void(const std::string& line)> reader) { theLog() = {std::move(reader), {}}; }

}  // namespace engine
