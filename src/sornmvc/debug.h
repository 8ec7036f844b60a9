// Development builds write down what goes to the game server and what comes back, without its secrets.
#pragma once
#include "sornmvc/package.h"
#include "sornmvc/timers.h"

/// JSON under a tag: "send" for a request, "server" for a reply. Only the console below listens.
inline constexpr Command<std::string, std::string> zz{"zz"};

/// Two presses of Z within a second switch it on and off, each F7 logs all touches from then on.
class DebugConsole : public Proxy {
public:
    DebugConsole();
    void release(std::string_view key);  // for whoever owns the keyboard
    void ouput(const std::string& tag, const std::string& json) const;

    // A second log, of all that goes over HTTP. Builds that want it tell these.
    void sent(const std::string& body) const;
    void received(const std::string& answer) const;
    void failed(int status) const;

private:
    Timer second_{1000, 1};
    int presses_ = 0;
    bool isOn_ = false;
};

void initDebug(Package& package);  // does nothing in other builds

/// One value a line, seven levels deep. Tokens, passwords, receipts, identity and phone numbers show as ***.
std::string readable(std::string_view json);
