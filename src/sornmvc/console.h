// The developer's console. It takes lines from standard input or the command line: `show game.mail.MailView`.
#pragma once
#include <map>
#include "sornmvc/session.h"

/// Each part of the client adds its own commands when a session starts.
class Console : public Proxy {
public:
    using Run = std::function<void(const Texts& arguments)>;
    Console();

    void add(std::string name, std::string help, Run run);
    void run(const std::string& line);
    void read();  // the lines that wait on standard input

private:
    struct Row {
        std::string help;
        Run run;
    };
    std::map<std::string, Row> rows_;
    std::string begun_;  // a line that has not ended yet
};
