/*
 * Takes typed lines apart at white space and runs the command whose name comes first, inside a
 * session event. Input is polled without waiting and gathered in a buffer, so a line may arrive in
 * pieces over several calls.
 */
#include "sornmvc/console.h"
#include <poll.h>
#include <unistd.h>
#include <iterator>
#include <sstream>
#include "sornmvc/keys.h"

Console::Console() {
    add("show", "KEY ARGUMENTS  shows a view", [](const Texts& words) {
        if (!words.empty()) show(words[0], Texts(words.begin() + 1, words.end()));
    });
}

// A name that is there already gets the new help and the new deed.
void Console::add(std::string name, std::string help, Run run) {
    rows_[std::move(name)] = {std::move(help), std::move(run)};
}

void Console::run(const std::string& line) {
    std::istringstream words(line);
    std::string name;
    if (!(words >> name)) return;
    const auto row = rows_.find(name);
    if (row != rows_.end()) {
        using Words = std::istream_iterator<std::string>;
        const Texts arguments(Words(words), Words{});
        return session().event([&] { row->second.run(arguments); });
    }
    sornPrint("there is no " + name + ", but");
    for (const auto& [known, content] : rows_) sornPrint("  " + known + " " + content.help);
}

void Console::read() {
    pollfd input{STDIN_FILENO, POLLIN, 0};
    char text[4096];
    while (poll(&input, 1, 0) > 0 && (input.revents & POLLIN)) {
        const auto size = ::read(STDIN_FILENO, text, sizeof text);
        if (size <= 0) return;
        begun_.append(text, static_cast<std::size_t>(size));
    }
    for (std::size_t end; (end = begun_.find('\n')) != std::string::npos;) {
        const std::string line = begun_.substr(0, end);
        // The line leaves the buffer before it runs, so a command that fails is not run again by
        // the next call.
        begun_.erase(0, end + 1);
        run(line);
    }
}
